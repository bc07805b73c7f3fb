import { dwellerPicture, dwellerSize } from '../../art/digging/dwellers';
import { boardFrame, hallColours } from '../../art/digging/index';
import { bedPicture, bedRim, heapPicture, sandColours } from '../../art/digging/pit';
import type { ChildDef, ComponentDef, FollowDef, TrackDef } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import {
  type Box,
  brightFigure,
  button,
  component,
  fullScreen,
  grow,
  image,
  makeButton,
  middle,
  on,
  picture,
  screenHeight,
  screenWidth,
  shift,
  stretch,
  title,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { cardSize } from './finds';
import { inLayers, layers } from './layers';

const board: Box = { x: 60, y: 324, width: 600, height: 720 };
const atFoot: FollowDef[] = [{ x: 'center', y: 'bottom' }];
/** Upper edge of the tools. */
const tools = 1106;

/** An empty place that code fills. */
const area = (name: string, box: Box, of: string, touchable: boolean): ChildDef =>
  component(of, { name, ...box, touchable, follow: middle });

const belowTool = 110;
const label = (words: string, x: number, y: number, width: number): ChildDef =>
  title(words, { x, y, width, height: 42 }, { size: 27, touchable: false });
const labelAtFoot = (words: string, x: number, width: number): ChildDef => ({
  ...label(words, x, tools + belowTool, width),
  follow: atFoot,
});

const chiselBox = (i: number): Box => ({ x: 36 + i * 70, y: tools + 10, width: 78, height: 78 });
const chisels = [0, 1, 2];

const pulse = (child: string, from: number, to: number): TrackDef[] =>
  grow(child, [from, 1, 'sineInOut'], [from + 0.16, to, 'sineInOut'], [from + 0.36, 1]);

/** Stands in the chisels' place once they are used up. */
const refill = makeButton('DigChiselButton', 'teal', {
  width: 252,
  height: 118,
  title: { x: 16, y: 12, width: 220, height: 84 },
  children: [component('DigFreeMark', { name: 'freeIcon', x: 166, y: -18, touchable: false })],
});

const freeMark: ComponentDef = {
  name: 'DigFreeMark',
  width: 84,
  height: 44,
  opaque: false,
  children: [
    image('pill_red', { x: 0, y: 4, width: 84, height: 36 }),
    title('免费', { x: 4, y: 0, width: 76, height: 42 }, { size: 25, outline: undefined }),
  ],
};

/** How many bombs there are; without any, the way to the shop. Its room reaches out of the bomb, whose middle stays free. */
const bombs: ComponentDef = {
  name: 'DigBombNumber',
  kind: 'button',
  width: 72,
  height: 72,
  controllers: [{ name: 'hasNum', pages: ['yes', 'no'] }],
  children: [
    image('pill_dark', { x: -4, y: 8, width: 52, height: 36 }, { pages: on('hasNum', 'yes') }),
    brightFigure(
      '0',
      { x: -4, y: 7, width: 52, height: 36 },
      { name: 'title', size: 25, outline: undefined, pages: on('hasNum', 'yes') },
    ),
    image('plus', { x: 8, y: 8, width: 38, height: 38 }, { pages: on('hasNum', 'no') }),
  ],
};

const bombButton: ComponentDef = {
  name: 'DigBombButton',
  kind: 'button',
  width: 108,
  height: 108,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    image('stone_cream', { x: 0, y: 0, width: 108, height: 108 }, { pages: on('button', 'up') }),
    image('stone_cream_down', { x: 0, y: 0, width: 108, height: 108 }, { pages: on('button', 'down') }),
    image(itemPicture(4), { x: 16, y: 10, width: 76, height: 76 }, { alpha: 0.3 }),
    // It comes with the bomb: new players have none.
    label('炸药', 0, belowTool, 108),
  ],
};

/** The bomb itself, which the player drags. */
const bomb: ComponentDef = {
  name: 'DigBomb',
  width: 108,
  height: 108,
  children: [
    image(itemPicture(4), { x: 54, y: 54, width: 88, height: 88 }, { name: 'boom', pivot: [0.5, 0.5], anchor: true }),
  ],
  transitions: [
    {
      name: 'scaleTrans',
      tracks: grow(
        'boom',
        [0, 1, 'sineInOut'],
        [0.18, 1.24, 'sineInOut'],
        [0.36, 0.94, 'sineInOut'],
        [0.54, 1.32, 'sineInOut'],
        [0.7, 0.9, 'quadIn'],
        [0.86, 1.5],
      ),
    },
  ],
};

/** A hand over a piece that waits to be taken. */
const tip: ComponentDef = {
  name: 'DigTip',
  width: 120,
  height: 120,
  children: [component('hand', { x: 48, y: 50, scale: 0.9, touchable: false })],
};

const dwellerScale = 0.86;

/** Someone comes up behind the chisels, and stays. */
const dweller: ChildDef = picture(
  'dweller',
  {
    x: 96,
    y: tools - 2 - dwellerSize.edge * dwellerScale,
    width: dwellerSize.width * dwellerScale,
    height: dwellerSize.height * dwellerScale,
  },
  {
    fit: 'stretch',
    touchable: false,
    follow: atFoot,
    pages: inLayers(layers.pages.map((layer) => ({ icon: ui(dwellerPicture(Number(layer))) }))),
  },
);

/** The shovel rests where the dig will be ended. */
const shovel: ChildDef[] = [
  image('dig_shovel', { x: 566, y: tools - 2, width: 78, height: 110 }, { touchable: false, follow: atFoot }),
  image(
    heapPicture('low'),
    { x: 526, y: tools + 58, width: 148, height: 50 },
    { touchable: false, follow: atFoot, pages: inLayers(sandColours.map((colour) => ({ colour }))) },
  ),
];

/** It hangs over the pit wherever there is room above the fossils. */
const lamp: ChildDef[] = [
  image(
    'dig_light',
    { x: -200, y: -330, width: 520, height: 520 },
    { touchable: false, follow: middle, colour: '#FFD98C', alpha: 0.4 },
  ),
  image('dig_lamp', { x: 24, y: -250, width: 80, height: 244 }, { touchable: false, follow: middle }),
];

const around = (rim: number): Box => ({
  x: board.x - rim,
  y: board.y - rim,
  width: board.width + rim * 2,
  height: board.height + rim * 2,
});

const screen: ComponentDef = {
  name: 'DigFragmentDlg',
  width: screenWidth,
  height: screenHeight,
  // On a lower screen the fossils would lie behind the money bar.
  leastHeight: 1270,
  controllers: [layers],
  children: [
    // It takes the taps that hit nothing: the dimmer below would end the dig. On some phones the window ends above a bar.
    image(
      'dig_hall',
      { ...fullScreen, height: screenHeight + 60 },
      {
        follow: stretch,
        pages: inLayers(hallColours.map((colour) => ({ colour }))),
      },
    ),
    ...lamp,
    area('fossilArea', { x: 21, y: 86, width: cardSize.width * 3, height: cardSize.height }, 'DigArea', false),
    image('dig_frame', around(boardFrame), { follow: middle }),
    // Of the other layers' pictures none need to come.
    picture('', around(bedRim), {
      fit: 'stretch',
      touchable: false,
      follow: middle,
      pages: inLayers(layers.pages.map((layer) => ({ icon: ui(bedPicture(Number(layer))) }))),
    }),
    area('digArea', board, 'DigArea', false),
    area('effectArea', board, 'DigArea', false),
    area('ash', board, 'ground_area', true),
    {
      type: 'loader',
      name: 'blockShow',
      url: ui('dig_aim'),
      fit: 'stretch',
      x: board.x - 10,
      y: board.y - 10,
      width: board.width + 20,
      height: board.height + 20,
      visible: false,
      touchable: false,
      follow: middle,
    },
    ...[0, 1, 2, 3].map((i) =>
      image(
        'dig_danger',
        { x: 0, y: 0, width: 120, height: 120 },
        { name: `redBlock${i}`, pivot: [0.5, 0.5], anchor: true, visible: false, touchable: false },
      ),
    ),
    dweller,
    ...shovel,
    image('card', { x: 24, y: tools, width: 240, height: 108 }, { follow: atFoot }),
    ...chisels.map((i) =>
      image('chisel', chiselBox(i), { name: `spent${i}`, pivot: [0.5, 0.5], alpha: 0.25, follow: atFoot }),
    ),
    ...chisels.map((i) => image('chisel', chiselBox(i), { name: `chisel${i}`, pivot: [0.5, 0.5], follow: atFoot })),
    labelAtFoot('凿子', 24, 240),
    component(refill.name, { name: 'getChiselBtn', title: '再来三把', x: 18, y: tools - 4, follow: atFoot }),
    component(bombButton.name, { name: 'boomB', x: 280, y: tools, follow: atFoot }),
    image(
      'dig_crate',
      { x: 452, y: tools + 54, width: 100, height: 100 },
      { name: 'box', pivot: [0.5, 0.5], anchor: true, follow: atFoot },
    ),
    labelAtFoot('收获', 392, 120),
    button('confirmBtn', '收工', 'leaf', { x: 514, y: tools, width: 184, height: 108 }, { follow: atFoot }),
    button('resetBtn', '重来', 'lagoon', { x: 546, y: tools + 100, width: 120, height: 72 }, { follow: atFoot }),
    component(bomb.name, { name: 'boom', x: 280, y: tools - 4, follow: atFoot }),
    // Who presses it means what lies below: the bomb, or the button that a guide may wait for.
    component(bombs.name, { name: 'boomNum', x: 336, y: tools + 62, follow: atFoot, touchable: false }),
    component(tip.name, { name: 'tip', x: 0, y: 0, visible: false }),
  ],
  transitions: [
    {
      name: 'lookOn',
      auto: { times: 1 },
      tracks: [shift('dweller', 'y', [0, 76, 'hold'], [1, 76, 'backOut'], [1.5, 0])],
    },
    { name: 'chiselScale', tracks: chisels.flatMap((i) => pulse(`chisel${i}`, i * 0.1, 1.3)) },
    // The second time there is no refill, only what is left of the chisels.
    {
      name: 'noChisel',
      tracks: ['getChiselBtn', ...chisels.map((i) => `spent${i}`)].flatMap((one) => pulse(one, 0, 1.1)),
    },
    {
      name: 'confirmScale',
      tracks: pulse('confirmBtn', 0, 1.08).map((track) => ({ ...track, keys: [...track.keys, { at: 1, value: 1 }] })),
    },
  ],
};

/** Stays where a stone was. */
const dent: ComponentDef = {
  name: 'DigDent',
  width: 120,
  height: 120,
  opaque: false,
  children: [image('dig_dent', { x: 0, y: 0, width: 120, height: 120 })],
};

export const boardComponents: ComponentDef[] = [
  { name: 'DigArea', width: 600, height: 720, opaque: false, children: [] },
  freeMark,
  refill,
  bombs,
  bombButton,
  bomb,
  tip,
  dent,
  screen,
];

export const boardStates: ScreenStates = {
  DigFragmentDlg: { boom: false, getChiselBtn: false, resetBtn: false, 'boomNum/title': '0' },
};
