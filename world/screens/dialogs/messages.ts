import { buttonTones } from '../../art/draw/colour';
import type { ChildDef, ComponentDef, FollowDef, TextChild } from '../../format/screen';
import {
  type Box,
  button,
  buttonFace,
  buttonTitle,
  component,
  iconButton,
  type More,
  makeButton,
  on,
  paragraph,
  popup,
  screenHeight,
  screenWidth,
  sinks,
  stretch,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** A sentence that grows with its lines, about its middle. Its window grows with it. */
const growing = (name: string, words: string, y: number, more: More<TextChild> = {}): TextChild => ({
  ...paragraph(words, { x: 48, y, width: 560, height: 43 }, { name, size: 28, bold: true, align: 'center' }),
  pivot: [0, 0.5],
  anchor: true,
  fit: 'height',
  ...more,
});

/** Alone in the middle, or at the right of the other button; seen from the screen's corner. */
const yesPlace = { controller: 'DlgStyle', set: { OK: { x: 219 }, YesNo: { x: 370 } } };
const buttonBox = (x: number): Box => ({ x, y: 176, width: 282, height: 96 });

const { amber, leaf } = buttonTones;
const yes = { width: 282, height: 96 };

/** Green where there is nothing to do but agree, as on all other messages. */
const yesButton = makeButton('MessageYesButton', 'amber', {
  ...yes,
  title: null,
  controllers: [{ name: 'tone', pages: ['choice', 'agree'] }],
  children: [
    ...buttonFace('button_leaf', yes.width, yes.height)
      .slice(0, 2)
      .map((face) => ({ ...face, pages: [...face.pages!, { controller: 'tone', show: ['agree'] }] })),
    buttonTitle(
      'amber',
      { x: 16, y: 4, width: yes.width - 32, height: yes.height - 16 },
      {
        pages: [
          sinks(4),
          { controller: 'tone', set: { choice: { outline: amber.text }, agree: { outline: leaf.text } } },
        ],
      },
    ),
  ],
});

const messageBox = popup({
  name: 'MessageBox',
  title: '提示',
  titleName: 'title',
  height: 314,
  fits: 'text:msg',
  controllers: [{ name: 'DlgStyle', pages: ['OK', 'YesNo'] }],
  children: [
    { ...growing('msg', '确定吗？', 112), type: 'richtext' },
    component(yesButton.name, { name: 'btn', title: '确定', ...buttonBox(187), pages: [yesPlace] }),
    iconButton('btn3', '确定', 'teal', 'icon_video', buttonBox(187), { pages: [yesPlace] }),
    button('btn2', '取消', 'coral', buttonBox(36), { pages: on('DlgStyle', 'YesNo') }),
  ],
});

const told = (name: string, text: string, titleName?: string): ComponentDef =>
  popup({
    name,
    title: '提示',
    titleName,
    height: 314,
    fits: `text:${text}`,
    close: false,
    children: [growing(text, '知道了吗？', 112), button('sys_closeButton', '知道了', 'leaf', buttonBox(187))],
  });

const upper: FollowDef[] = [{ y: 'top' }];

/** What the program writes, on the screen of a phone. Only the button shows at first. */
const consoleParts: ChildDef[] = [
  {
    type: 'graph',
    name: 'contentBg',
    shape: 'rect',
    fill: '#2A1426E6',
    corner: 24,
    x: 12,
    y: 200,
    width: 696,
    height: 860,
    visible: false,
    follow: stretch,
  },
  component('LogPanel', {
    name: 'contentPanel',
    x: 28,
    y: 216,
    width: 664,
    height: 740,
    visible: false,
    follow: stretch,
  }),
  button(
    'clearBtn',
    '清空',
    'coral',
    { x: 480, y: 966, width: 200, height: 80 },
    { visible: false, follow: [{ y: 'bottom' }] },
  ),
  button('toggleBtn', '日志', 'lagoon', { x: 8, y: 560, width: 116, height: 76 }, { follow: upper }),
];

const log: ComponentDef[] = [
  {
    name: 'LogPanel',
    width: 664,
    height: 740,
    overflow: 'scroll',
    scroll: { direction: 'vertical' },
    children: [
      paragraph(
        '',
        { x: 0, y: 0, width: 664, height: 30 },
        { name: 'msg', size: 22, colour: '#FFF4DC', fit: 'height', touchable: false, leading: 2 },
      ),
    ],
  },
  { name: 'LogDlg', width: screenWidth, height: screenHeight, opaque: false, children: consoleParts },
];

export const messageComponents: ComponentDef[] = [
  yesButton,
  messageBox,
  told('MessageDlg', 'content'),
  told('SimpleMessageBox', 'msg', 'title'),
  told('HelpTipDlg', 'Text_Content', 'Text_Title'),
  ...log,
];

export const messageStates: ScreenStates = {
  MessageBox: {
    DlgStyle: 'YesNo',
    msg: '升级石角沃恩围栏需要消耗<color=#A8452F>40</color>钻石',
    btn: '确 定',
    btn2: '取 消',
    btn3: false,
  },
  MessageDlg: { content: '背包里的化石已经堆成小山啦！\n先去把沃恩复活，再来挖吧。' },
  SimpleMessageBox: { title: '公告', msg: '公园今晚打扫卫生，沃恩们要早点睡。' },
  HelpTipDlg: { Text_Title: '人气是什么？', Text_Content: '人气越高，来的游客越多，门票也就越多。' },
  LittleTips: { text: '公园等级不足，赶紧去升级公园吧' },
  LogDlg: { contentBg: true, contentPanel: true, clearBtn: true, 'contentPanel/msg': '"ready" 1 {"a":1}\n"park" 12\n' },
};
