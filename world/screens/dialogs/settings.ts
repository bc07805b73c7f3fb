import type { ChildDef, ComponentDef } from '../../format/screen';
import { button, component, heading, image, line, note, popup, toggleSwitch, typing } from '../pieces/index';
import type { ScreenStates } from '../states';

const settingSwitch: ComponentDef = {
  name: 'SettingSwitch',
  width: 132,
  height: 72,
  opaque: false,
  children: [toggleSwitch('btn', 0, 0)],
};

const row = (name: string, words: string, icon: string, y: number): ChildDef[] => [
  image('card', { x: 26, y, width: 604, height: 96 }),
  image(icon, { x: 46, y: y + 14, width: 64, height: 64 }),
  heading(words, { x: 128, y: y + 14, width: 300, height: 60 }, { size: 34 }),
  component('SettingSwitch', { name, x: 476, y: y + 9 }),
];

/** Looks like a remark, and opens what the support wants to know. */
const versionButton: ComponentDef = {
  name: 'VersionButton',
  kind: 'button',
  width: 240,
  height: 72,
  children: [note('', { x: 0, y: 0, width: 240, height: 72 }, { name: 'title', align: 'center' })],
};

const settings = popup({
  name: 'SettingDlg',
  title: '设置',
  height: 500,
  children: [
    ...row('musicBtn', '音乐和声音', 'icon_music', 66),
    ...row('vibrateBtn', '震动', 'icon_vibration', 174),
    image('field', { x: 26, y: 300, width: 388, height: 84 }),
    typing('cdkInput', '输入礼包码', { x: 50, y: 300, width: 344, height: 80 }),
    button('cdkBtn', '兑换', 'leaf', { x: 428, y: 296, width: 202, height: 92 }),
    component('VersionButton', { name: 'version', x: 208, y: 394 }),
  ],
});

const info = popup({
  name: 'GameInfoDlg',
  title: '游戏信息',
  height: 620,
  children: [
    image('field', { x: 26, y: 66, width: 604, height: 400 }),
    {
      ...typing('info', '', { x: 50, y: 84, width: 556, height: 364 }, { multiline: true, size: 24 }),
      valign: 'top',
      leading: 8,
    },
    line(
      '长按上面的文字就能复制',
      { x: 40, y: 496, width: 576, height: 60 },
      { name: 'n0', align: 'center', visible: false },
    ),
    button('copyBtn', '复制', 'lagoon', { x: 188, y: 480, width: 280, height: 96 }),
  ],
});

const contact = popup({
  name: 'CallUsDlg',
  title: '联系我们',
  height: 450,
  children: [
    image('icon_service', { x: 268, y: 74, width: 120, height: 120 }),
    line(
      '有话想对我们说？来玩家群找我们吧！',
      { x: 40, y: 206, width: 576, height: 44 },
      { align: 'center', fit: 'shrink' },
    ),
    heading(
      'QQ群：{qq=}',
      { x: 40, y: 256, width: 576, height: 56 },
      { name: 'groupId', template: true, align: 'center', size: 36, fit: 'shrink' },
    ),
    button('copyBtn', '复制群号', 'lagoon', { x: 188, y: 326, width: 280, height: 88 }),
  ],
});

export const settingComponents: ComponentDef[] = [settingSwitch, versionButton, settings, info, contact];

export const settingStates: ScreenStates = {
  SettingDlg: { 'musicBtn/btn/button': 'selected', version: 'v1.0.0' },
  CallUsDlg: { groupId: 'QQ群：0123456789' },
  GameInfoDlg: {
    info: '\nOpenID: \n5f3a9c0b27e14d68\nTime: \n2024/03/05 12:30:00\nDelay: \n0.032',
    copyBtn: false,
    n0: true,
  },
};
