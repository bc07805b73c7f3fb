import { waterLine } from '../../art/fishing/sea';
import type { ChildDef, ComponentDef, PageLook, TrackDef } from '../../format/screen';
import { driftingPicture, fossilPicture, soundFile, ui, vornPicture } from '../../names';
import {
  anchor,
  type Box,
  button,
  component,
  fullScreen,
  image,
  picture,
  screenHeight,
  screenWidth,
  signAt,
  stretch,
  sway,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { afloat, waters } from './water';

/**
 * Where things come from, by the numbers of the markers: the first nine near the surface, five below them, and four at the
 * bottom. What swims keeps between the rows.
 */
const markers: readonly (readonly [x: number, y: number])[] = [
  [225, 526],
  [365, 514],
  [505, 530],
  [635, 516],
  [295, 648],
  [435, 638],
  [572, 650],
  [226, 764],
  [642, 770],
  [362, 772],
  [502, 766],
  [292, 886],
  [432, 896],
  [578, 890],
  [236, 1008],
  [376, 1020],
  [516, 1010],
  [640, 1022],
];

/** The item itself: it turns about its middle, which is what the hook reaches for. */
const item: ComponentDef = {
  name: 'FishingItem',
  width: 96,
  height: 96,
  pivot: [0.5, 0.5],
  anchor: true,
  opaque: false,
  children: [
    image('fish_shine', { x: -27, y: -27, width: 150, height: 150 }, { name: 'light', pivot: [0.5, 0.5] }),
    picture('icon', { x: 7, y: 7, width: 82, height: 82 }, { pivot: [0.5, 0.5] }),
  ],
  transitions: [
    {
      name: 'drift',
      tracks: [
        sway('icon', 'y', [0, -7, 0, 7, 0], 3.2),
        sway('icon', 'rotation', [0, 5, 0, -5, 0], 4.1),
        track('light', 'rotation', [0, 0, 'linear'], [4.1, 90]),
      ],
    },
    { name: 'swim', tracks: [sway('icon', 'rotation', [0, 5, 0, -5, 0], 0.7)] },
  ],
};

const hookSize = { width: 60, height: 72 };
/** What hangs on the hook hangs from here. */
const bite = 60;

const closed = 14;
const open = -16;
const prongs = (from: number, to: number, seconds: number): TrackDef[] =>
  (
    [
      ['right', 1],
      ['left', -1],
    ] as const
  ).map(([child, side]) => track(child, 'rotation', [0, from * side, 'backOut'], [seconds, to * side]));

const hook: ComponentDef = {
  name: 'FishingHook',
  ...hookSize,
  pivot: [0.5, bite / hookSize.height],
  anchor: true,
  opaque: false,
  children: [
    image('fish_prong', { x: 24, y: 8, width: 40, height: 60 }, { name: 'right', pivot: [0.15, 0.1], rotation: open }),
    image(
      'fish_prong',
      { x: -4, y: 8, width: 40, height: 60 },
      { name: 'left', flip: 'x', pivot: [0.85, 0.1], rotation: -open },
    ),
    // Up to the boat, where the line begins that follows it down.
    { type: 'graph', shape: 'rect', fill: '#FFF4DC', x: 28, y: -22, width: 4, height: 24 },
    image('fish_sinker', { x: 14, y: -4, width: 32, height: 34 }),
  ],
  transitions: [
    { name: 'catch', tracks: prongs(open, closed, 0.16), sounds: [{ at: 0.02, sound: soundFile('click') }] },
    { name: 'loosen', tracks: prongs(closed, open, 0.2) },
  ],
};

const boatWidth = 236;
const boat: ComponentDef = {
  name: 'FishingBoat',
  width: boatWidth,
  height: 170,
  pivot: [0.5, 0.8],
  opaque: false,
  children: [
    picture(
      'rower',
      { x: 50, y: -4, width: 136, height: 136 },
      { url: ui(vornPicture(1, 1, 'icon')), valign: 'bottom' },
    ),
    image('fish_hull', { x: 0, y: 78, width: boatWidth, height: 92 }),
  ],
  transitions: [
    { name: 'rock', auto: { times: -1 }, tracks: [sway('rower', 'rotation', [0, 3, 0, -3, 0], 2.4)] },
    // Something hung on the hook.
    { name: 'cheer', tracks: [sway('rower', 'y', [-4, -30, -4, -22, -4], 0.6)] },
  ],
};

const flew = 0.5;
const box: ComponentDef = {
  name: 'FishingBox',
  width: 120,
  height: 100,
  pivot: [0.5, 0.6],
  anchor: true,
  opaque: false,
  children: [
    image('fish_lid', { x: 0, y: 16, width: 120, height: 30 }, { name: 'lid', pivot: [0.06, 0.5] }),
    image('fish_box', { x: 4, y: 30, width: 112, height: 70 }, { name: 'basket', pivot: [0.5, 1] }),
    component('IncomeFlyer', { name: 'incomeAnim', x: 14, y: -46, width: 200, height: 60 }),
  ],
  transitions: [
    {
      name: 'boxOpen',
      sounds: [{ at: 0, sound: soundFile('splash') }],
      tracks: [
        track(
          'lid',
          'rotation',
          [0, 0, 'backOut'],
          [0.2, -72, 'hold'],
          [flew + 0.05, -72, 'bounceOut'],
          [flew + 0.4, 0],
        ),
        ...(['scaleX', 'scaleY'] as const).map(
          (prop): TrackDef =>
            track(
              'basket',
              prop,
              [0, 1, 'hold'],
              [flew, 1, 'quadOut'],
              [flew + 0.08, prop === 'scaleX' ? 1.14 : 0.84, 'backOut'],
              [flew + 0.32, 1],
            ),
        ),
      ],
    },
  ],
};

const layerOf = (name: string): ChildDef => component('anchor', { name, ...fullScreen, follow: stretch });

/** The boat turns where the landing stage begins, and before it leaves the screen. */
const course = { left: 206, right: 618, seconds: 3.1 };
/** It comes out from under the boat. */
const line: Box = { x: course.left - 2, y: waterLine, width: 4, height: 0 };
const sail = (child: string, middle: number) =>
  sway(child, 'x', [course.left - middle, course.right - middle, course.left - middle], 2 * course.seconds);

const sign: Box = { x: 196, y: 96, width: 330, height: 100 };

/** Each water has a light of its own. */
const lights = ['#FFFFFF', '#F2DDEA', '#D2F6DC', '#C9DBFF', '#C8C4F4'];
const lit: PageLook[] = [
  { controller: 'water', set: Object.fromEntries(lights.map((colour, i) => [i + 1, { colour }])) },
];

const screen: ComponentDef = {
  name: 'FishingDlg',
  width: screenWidth,
  height: screenHeight,
  controllers: [{ name: 'water', pages: lights.map((_, i) => String(i + 1)) }],
  children: [
    ...waters(lit),
    ...markers.map(([x, y], i) => anchor(`pos${i}`, x, y, { follow: [{ y: 'scale' }] })),
    anchor('paopao', 360, 800, { follow: [{ y: 'scale' }] }),
    image(
      'fish_waves',
      { x: -60, y: waterLine - 20, width: 960, height: 40 },
      { name: 'farWaves', alpha: 0.6, follow: afloat, pages: lit },
    ),
    { type: 'graph', name: 'line', shape: 'rect', fill: '#FFF4DC', ...line, follow: afloat },
    component(boat.name, {
      name: 'boat',
      x: course.left - boatWidth / 2,
      y: waterLine - 138,
      follow: afloat,
      touchable: false,
    }),
    image(
      'fish_waves',
      { x: 0, y: waterLine - 4, width: 960, height: 40 },
      { name: 'nearWaves', follow: afloat, pages: lit },
    ),
    image('fish_jetty', { x: -34, y: waterLine - 40, width: 160, height: 120 }, { follow: afloat }),
    layerOf('createStaticHook'),
    layerOf('createMoveHook'),
    component(hook.name, {
      name: 'hook',
      x: course.left,
      y: waterLine + 74,
      follow: [{ to: 'line', x: 'left', y: 'bottom' }],
      touchable: false,
    }),
    component(box.name, { name: 'box', x: 58, y: waterLine - 66, follow: afloat, touchable: false }),
    // The sign hangs from somewhere above the screen.
    ...[54, sign.width - 54].map(
      (x): ChildDef => ({
        type: 'graph',
        shape: 'rect',
        fill: '#B97A4B',
        x: sign.x + x - 3.5,
        y: -300,
        width: 7,
        height: 300 + sign.y + 6,
        touchable: false,
      }),
    ),
    image('fish_sign', sign, { name: 'board' }),
    {
      type: 'list',
      name: 'hookList',
      cell: ui('FishingHookMark'),
      x: sign.x + 24,
      y: sign.y + 24,
      width: sign.width - 48,
      height: 60,
      flow: 'row',
      gap: [12, 0],
      align: 'center',
      follow: [{ to: 'board', y: 'top' }],
      touchable: false,
    },
    signAt('close', 'retBtn', 616, 112),
    button('fishBtn', '下钩', 'amber', { x: 210, y: 1140, width: 300, height: 112 }, { follow: [{ y: 'bottom' }] }),
  ],
  transitions: [
    { name: 'boatMove', auto: { times: -1 }, tracks: [sail('boat', boatWidth / 2), sail('line', 2)] },
    {
      name: 'waves',
      auto: { times: -1 },
      tracks: [
        track('nearWaves', 'x', [0, 0, 'linear'], [3, -120]),
        track('farWaves', 'x', [0, -120, 'linear'], [4.4, 0]),
      ],
    },
  ],
};

export const runComponents: ComponentDef[] = [
  item,
  hook,
  boat,
  box,
  {
    name: 'FishingHookMark',
    width: 44,
    height: 56,
    children: [image('fish_hook', { x: 0, y: 0, width: 44, height: 56 })],
  },
  screen,
];

export const runStates: ScreenStates = {
  FishingDlg: { hookList: [{}, {}, {}] },
  FishingItem: { icon: ui(driftingPicture('fish_1')) },
  'FishingItem, bone': { icon: ui(fossilPicture(21001, 'whole')) },
};
