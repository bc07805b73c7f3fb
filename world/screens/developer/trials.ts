/*
 * Builds the windows in which developers try out life bars, shadows, flying coins, particles,
 * effects and the digging mask. Small helpers return the repeated parts as children: input rows on
 * a dark ground, outlined frames, and pictures with a word below. The effects carry their settings
 * as text in `data` and are linked by the event names within it. The states reach the input rows
 * by the names that the windows gave them.
 */
import type { ChildDef, ComponentDef, GraphChild } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import { placeOf } from '../battle/fighters';
import { type Box, button, component, framedList, image, line, middle, note, popup, typing } from '../pieces/index';
import type { ScreenStates } from '../states';

/** Their names are written in white. */
const inputRows = (y: number, ...names: string[]): ChildDef[] => [
  image('well_dark', { x: 20, y, width: 616, height: names.length * 86 + 10 }),
  ...names.map(
    (name, i): ChildDef => component('InputRow', { name, x: 32, y: y + 8 + i * 86, width: 600, height: 80 }),
  ),
];

/**
 * An outline with a clear fill, unless told otherwise: `more` is spread last, so a caller can
 * replace any default, as those do that ask for an ellipse or for the shape 'none'.
 */
const frame = (name: string, box: Box, more: Partial<GraphChild> = {}): GraphChild => ({
  type: 'graph',
  name,
  shape: 'rect',
  fill: '#00000000',
  line: '#C98A5A',
  lineSize: 3,
  ...box,
  ...more,
});

/**
 * Two input rows make a ground of 2 * 86 + 10 = 182, so the one that begins at 572 ends at 754,
 * within the window's 800. A third row would reach 840 and need a higher window.
 */
const lifeBar = popup({
  name: 'GMHpHeightDlg',
  title: '血条高度',
  height: 800,
  children: [
    image('well_meadow', { x: 28, y: 70, width: 600, height: 490 }),
    component(placeOf.enemy, { name: 'f_1', x: 328, y: 500 }),
    ...inputRows(572, 'vornIDInput', 'hpHeightInput'),
  ],
});

/**
 * The parts stand 12 apart: the meadow ends at 590, the rows run from 602 to 784, and the button
 * begins at 796. Another row pushes the button down by 86.
 */
const shadow = popup({
  name: 'shadowMakerDlg',
  title: '影子宽度',
  height: 920,
  children: [
    image('well_meadow', { x: 28, y: 70, width: 600, height: 520 }),
    frame('vornZone', { x: 68, y: 250, width: 520, height: 310 }, { line: '#FFFFFF88' }),
    ...inputRows(602, 'vornIDInput', 'shadowInput'),
    button('clearBtn', '清空', 'coral', { x: 218, y: 796, width: 220, height: 88 }),
  ],
});

/**
 * The number starts with 500 already typed in. Of the two dots, `from` is filled and seen, as it
 * is the one to drag; `to` has a place of its own but starts hidden.
 */
const flights = popup({
  name: 'ItemFlyTestDlg',
  title: '飞金币',
  height: 560,
  children: [
    line('数量', { x: 40, y: 76, width: 100, height: 80 }),
    image('field', { x: 140, y: 80, width: 470, height: 72 }),
    typing('num', '', { x: 162, y: 80, width: 426, height: 72 }, { text: '500' }),
    button('coinBtn', '飞金币', 'amber', { x: 40, y: 176, width: 280, height: 92 }),
    button('diamondBtn', '飞钻石', 'lagoon', { x: 336, y: 176, width: 280, height: 92 }),
    button('throwBtn', '撒金币', 'amber', { x: 40, y: 280, width: 280, height: 92 }),
    button('popularBtn', '飞人气', 'leaf', { x: 336, y: 280, width: 280, height: 92 }),
    note('拖动圆点，改变起点', { x: 40, y: 476, width: 576, height: 40 }, { align: 'center' }),
    frame('from', { x: 296, y: 394, width: 64, height: 64 }, { shape: 'ellipse', fill: '#E0556B' }),
    frame('to', { x: 540, y: 394, width: 64, height: 64 }, { shape: 'ellipse', visible: false }),
  ],
});

/**
 * The order gives the columns, from left to right, and the first word of each pair is the name of
 * its input.
 */
const numbers = [
  ['widthInput', '宽'],
  ['heightInput', '高'],
  ['rotXInput', 'X'],
  ['rotYInput', 'Y'],
  ['rotZInput', 'Z'],
] as const;

/**
 * The frame's pivot is its anchor, so its x and y are its centre: 340, 266 is the middle of the
 * dark ground (16 + 648 / 2 and 66 + 400 / 2). `particleNode` sits on the same point, so move all
 * three together. The five inputs take 130 each; the last field ends at 54 + 4 * 130 + 88 = 662 of
 * 680.
 */
const particles = popup({
  name: 'ParticleTestDlg',
  title: '粒子系统',
  width: 680,
  height: 1000,
  fits: 'list',
  children: [
    image('well_dark', { x: 16, y: 66, width: 648, height: 400 }),
    frame('frame', { x: 340, y: 266, width: 300, height: 300 }, { pivot: [0.5, 0.5], anchor: true }),
    frame('particleNode', { x: 340, y: 266, width: 1, height: 1 }, { shape: 'none' }),
    ...numbers.flatMap(([name, words], i): ChildDef[] => [
      line(words, { x: 20 + i * 130, y: 482, width: 34, height: 64 }, { align: 'center' }),
      image('field', { x: 54 + i * 130, y: 482, width: 88, height: 64 }),
      typing(name, '0', { x: 64 + i * 130, y: 482, width: 70, height: 64 }),
    ]),
    ...framedList(
      'list',
      ui('CommonButton'),
      { x: 16, y: 562, width: 648, height: 398 },
      { follow: [{ y: 'stretch' }], flow: 'wrap-row', align: 'left', gap: [14, 10] },
    ),
  ],
});

const effect = (picture: string, words: string, place: number, entry: object): ChildDef[] => {
  // Places fill rows of two, counted from 0: place 1 gives 350, 90 and place 2 gives 70, 310.
  // Place 0 is left to the launch button, which stands there by its own numbers.
  const [x, y] = [70 + (place % 2) * 280, 90 + Math.floor(place / 2) * 220];
  // The picture is 120 wide above words 240 wide, so 60 on each side centres it. Its settings
  // travel as JSON after a '#', as those of the launch button do.
  return [
    {
      type: 'loader',
      url: ui(picture),
      fit: 'fit',
      x: x + 60,
      y,
      width: 120,
      height: 120,
      pivot: [0.5, 0.5],
      data: `#${JSON.stringify(entry)}`,
    },
    note(words, { x, y: y + 140, width: 240, height: 40 }, { align: 'center' }),
  ];
};

/**
 * A click on the button sends 'launch', the word that the missile's `startListen` waits for; the
 * two must stay the same.
 */
const fire = { type: 'bind', startListen: 'click', trigger: 'launch' };

/** Each hears of the others: the button lets the last one fly. */
const effects = popup({
  name: 'UIEffectTestDlg',
  title: 'UI效果',
  height: 580,
  children: [
    component('CommonButton', {
      title: '发射导弹',
      x: 90,
      y: 110,
      width: 200,
      height: 80,
      data: `#${JSON.stringify(fire)}`,
    }),
    ...effect(itemPicture(2), '呼吸', 1, { type: 'breath', from: 0.2, to: 1, freq: 1 }),
    ...effect(itemPicture(4), '气泡', 2, {
      type: 'bubble',
      from: { scaleX: 1, scaleY: 1 },
      to: { scaleX: 1.3, scaleY: 1.3 },
      interval: 0.5,
    }),
    ...effect(itemPicture(5), '导弹', 3, {
      type: 'missle',
      auto: false,
      startListen: 'launch',
      moveX: -200,
      moveY: -260,
    }),
  ],
});

/**
 * The hook draws nothing and lies 10 inside the earth on all sides: 560 - 20 = 540 and 400 - 20 =
 * 380.
 */
const earth: ComponentDef = {
  name: 'DeveloperDigMask',
  width: 560,
  height: 400,
  children: [
    image('well_meadow', { x: 0, y: 0, width: 560, height: 400 }),
    frame('upHook', { x: 10, y: 10, width: 540, height: 380 }, { shape: 'none' }),
  ],
};

const digMask = popup({
  name: 'DigMaskTestDlg',
  title: '浮土',
  height: 540,
  children: [component('DeveloperDigMask', { name: 'mask', x: 48, y: 80, width: 560, height: 400, follow: middle })],
});

export const trialComponents: ComponentDef[] = [lifeBar, shadow, flights, particles, effects, earth, digMask];

/**
 * The first part of each path is a name given to `inputRows` above, the second a child within that
 * row. The labels stand here because the rows are all made from the same component.
 */
export const trialStates: ScreenStates = {
  GMHpHeightDlg: {
    'vornIDInput/itemName': '沃恩id:',
    'hpHeightInput/itemName': '血条高度:',
    'hpHeightInput/button': false,
  },
  shadowMakerDlg: {
    'vornIDInput/itemName': '沃恩id:',
    'shadowInput/itemName': '影子宽度:',
    'shadowInput/button': false,
  },
  ParticleTestDlg: { list: ['06_1', '07', '12', 'digPartical'].map((title) => ({ title })) },
};
