/*
 * Lays out the developers' windows: a command line above a list of buttons, a row of fight
 * switches, a list for adding vorns, two diamond buttons and a line of text. Nothing here reacts
 * to a press; the children just carry the names by which they can be reached. Cells and switches
 * are placed by component name, so they are exported beside the windows that use them, and the
 * states at the end fill the same names.
 */
import { buttonTones } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { ui } from '../../names';
import { button, component, framedList, heading, image, line, on, popup, title, typing } from '../pieces/index';
import type { ScreenStates } from '../states';

/**
 * The typing area lies 22 inside its field on the left and right: 42 - 20 = 22, and 460 - 2 * 22 =
 * 416. The list ends at 166 + 794 = 960, which leaves 40 below it.
 */
const panel = popup({
  name: 'GMDlg',
  title: '开发工具',
  width: 680,
  height: 1000,
  fits: 'list',
  children: [
    image('field', { x: 20, y: 68, width: 460, height: 80 }),
    typing('cmdInput', '指令，例如 addItem 1 100', { x: 42, y: 68, width: 416, height: 80 }),
    button('cmdBtn', '执行', 'leaf', { x: 492, y: 64, width: 168, height: 88 }),
    ...framedList(
      'list',
      ui('CommonButton'),
      { x: 16, y: 166, width: 648, height: 794 },
      { follow: [{ y: 'stretch' }], flow: 'wrap-row', align: 'left', gap: [14, 10] },
    ),
  ],
});

/** Stays pressed until the next press. */
const fightSwitch: ComponentDef = {
  name: 'FightSwitch',
  kind: 'button',
  button: 'check',
  width: 156,
  height: 72,
  controllers: [{ name: 'button', pages: ['up', 'selected'] }],
  children: [
    ...(['up', 'selected'] as const).map((page) =>
      image(
        page === 'up' ? 'button_stone' : 'button_leaf',
        { x: 0, y: 0, width: 156, height: 72 },
        { pages: on('button', page) },
      ),
    ),
    title(
      '',
      { x: 10, y: 2, width: 136, height: 60 },
      { name: 'title', size: 28, fit: 'shrink', outline: buttonTones.stone.text },
    ),
  ],
};

/**
 * The first word of each pair becomes the child's name, and so the first part of a path such as
 * 'myHuge/button' in the states.
 */
const fightSwitches = [
  ['myInvincible', '我方无敌'],
  ['otherInvincible', '敌方无敌'],
  ['myHuge', '我方秒杀'],
] as const;

/**
 * Switches 156 wide at steps of 164 stand at 118, 282 and 446, with 8 between them. The last ends
 * at 602, which leaves 118 on the right as on the left; a fourth one would need a new start and
 * step.
 */
const fightPanel: ComponentDef = {
  name: 'battleGMDlg',
  width: 720,
  height: 1280,
  opaque: false,
  children: fightSwitches.map(
    ([name, words], i): ChildDef => component('FightSwitch', { name, title: words, x: 118 + i * 164, y: 258 }),
  ),
};

/**
 * Two of these and a gap of 12 take 592 of the 612 that the list below is given, so there is
 * little room to widen the cell before a row holds just one.
 */
const vornCell: ComponentDef = {
  name: 'DeveloperVornCell',
  width: 290,
  height: 92,
  children: [
    image('card', { x: 0, y: 0, width: 290, height: 92 }),
    heading('', { x: 18, y: 14, width: 138, height: 60 }, { name: 'n3', size: 26, fit: 'shrink' }),
    button('button', '添加', 'leaf', { x: 164, y: 10, width: 112, height: 72 }),
  ],
};

const vorns = popup({
  name: 'GMVornAddDlg',
  title: '增加沃恩',
  height: 1000,
  fits: 'list',
  children: framedList(
    'n1',
    ui('DeveloperVornCell'),
    { x: 22, y: 66, width: 612, height: 894 },
    { follow: [{ y: 'stretch' }], flow: 'wrap-row', align: 'left', gap: [12, 10] },
  ),
});

const bag = popup({
  name: 'GMBagDlg',
  title: '背包测试',
  height: 260,
  children: [
    button('addBtn', '加钻石', 'leaf', { x: 60, y: 100, width: 250, height: 96 }),
    button('rvmBtn', '减钻石', 'coral', { x: 346, y: 100, width: 250, height: 96 }),
  ],
});

/**
 * The line starts empty and is named, so that its text can be set from outside.
 */
const state = popup({
  name: 'Debug',
  title: '调试',
  height: 260,
  children: [line('', { x: 40, y: 90, width: 576, height: 100 }, { name: 'state', align: 'center' })],
});

export const panelComponents: ComponentDef[] = [panel, fightSwitch, fightPanel, vornCell, vorns, bag, state];

/**
 * A list takes one record for each cell, keyed by the cell's children: `title` for a button, `n3`
 * for a vorn. A path with a slash goes into a placed component instead, here to the page of the
 * switch's own `button` controller.
 */
export const panelStates: ScreenStates = {
  GMDlg: {
    list: ['open debug', '打印OpenID', '一键新手', '开启性能面板', '隐藏所有界面', '打印渠道+Android version'].map(
      (words) => ({ title: words }),
    ),
  },
  battleGMDlg: { 'myHuge/button': 'selected' },
  GMVornAddDlg: { n1: ['石角沃恩', '长颈沃恩', '潮歌沃恩'].map((n3) => ({ n3 })) },
};
