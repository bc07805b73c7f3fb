import type { ChildDef, ComponentChild, ComponentDef, TransitionDef } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import {
  anchor,
  brightFigure,
  bubble,
  component,
  grow,
  hand,
  heading,
  image,
  middle,
  on,
  picture,
  screenHeight,
  screenWidth,
  sinks,
  squareButton,
  sway,
  title,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** The large button in the middle: the stamina stands in its title. */
const digButton: ComponentDef = {
  name: 'DigButton',
  kind: 'button',
  width: 140,
  height: 180,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    ...['up', 'down'].map((page) =>
      image(
        page === 'up' ? 'stone_amber' : 'stone_amber_down',
        { x: 0, y: 0, width: 140, height: 140 },
        { pages: on('button', page) },
      ),
    ),
    image('icon_dig', { x: 23, y: 8, width: 94, height: 94 }, { pages: [sinks(8)] }),
    image('pill_dark', { x: 9, y: 98, width: 122, height: 36 }),
    image('item_13', { x: 14, y: 98, width: 34, height: 34 }, { follow: [{ to: 'title', x: 'letters' }] }),
    brightFigure(
      '0/0',
      { x: 50, y: 97, width: 78, height: 36 },
      { name: 'title', size: 24, outline: undefined, fit: 'shrink' },
    ),
    title('挖掘', { x: 0, y: 138, width: 140, height: 42 }, { size: 35 }),
  ],
};

/** Pops up, stays long enough to be read, and goes. */
const showUp: TransitionDef = {
  name: 'scale',
  tracks: grow(undefined, [0, 0, 'backOut'], [0.3, 1, 'hold'], [3.2, 1, 'quadIn'], [3.4, 0]),
};

const tip = (name: string, words: string, aside: number, transitions?: TransitionDef[]): ComponentDef => ({
  name,
  width: 240,
  height: 84,
  opaque: false,
  pivot: [0.5 - aside / 240, 1],
  children: [
    ...bubble(120 - aside, 84, 240, 64, 'bubble_reward', aside),
    heading(words, { x: 12, y: 4, width: 216, height: 58 }, { size: 28, align: 'center', fit: 'shrink' }),
  ],
  transitions,
});

const bottomButton = (name: string, words: string, icon: string, place: number): ComponentChild =>
  component('btn_square', { name, title: words, icon: ui(icon), x: 24 + place * 141, y: 36 });

/** Stands on the earth that each page of the park ends with. */
const bottomPanel: ComponentDef = {
  name: 'HomeBottom',
  width: screenWidth,
  height: 190,
  opaque: false,
  children: [
    bottomButton('parkNavigateBtn', '导航', 'icon_map', 0),
    bottomButton('vornChooseBtn', '沃恩', 'icon_vorn', 1),
    component('DigButton', { name: 'digBtn', x: 290, y: 4 }),
    bottomButton('dailyPlayBtn', '玩法', 'icon_play', 3),
    bottomButton('moreListBtn', '更多', 'icon_more', 4),
    component('ReviveTip', { name: 'vornTips', x: 99, y: -54, scale: 0, touchable: false }),
    component('AreaTip', { name: 'parkTips', x: 14, y: -54, visible: false, touchable: false }),
  ],
};

const missionButton = squareButton('HomeMissionButton', 92, 26, { children: [hand('hand', 50, 50)] });

const eventButton = squareButton('HomeEventButton', 92, 26, {
  controllers: [{ name: 'isTime', pages: ['plain', 'countdown'] }],
  children: [
    image('pill_dark', { x: -10, y: 88, width: 112, height: 34 }, { pages: on('isTime', 'countdown') }),
    title(
      '',
      { x: -4, y: 87, width: 100, height: 34 },
      {
        name: 'time',
        face: 'number',
        size: 23,
        outline: undefined,
        fit: 'shrink',
        pages: on('isTime', 'countdown'),
      },
    ),
    hand('hand', 50, 50),
  ],
});

/** A reward that floats by for a while: the ring around it runs out. */
const rewardBubble: ComponentDef = {
  name: 'RewardBubble',
  kind: 'button',
  width: 148,
  height: 158,
  pivot: [0.5, 0.5],
  children: [
    image('medallion', { x: 10, y: 0, width: 128, height: 128 }),
    image('ring_spent', { x: 10, y: 0, width: 128, height: 128 }),
    image(
      'ring_left',
      { x: 10, y: 0, width: 128, height: 128 },
      { name: 'Image_YellowCircle', fill: { method: 'ring' } },
    ),
    picture('Loader_Icon', { x: 38, y: 26, width: 72, height: 72 }),
    picture('advIcon', { x: 94, y: 74, width: 46, height: 46 }),
    // It floats over vorns as over the sky.
    image('pill_dark', { x: 0, y: 120, width: 148, height: 38 }),
    title(
      '',
      { x: 10, y: 119, width: 128, height: 38 },
      { name: 'Text_Name', size: 25, outline: undefined, fit: 'shrink' },
    ),
  ],
  transitions: [
    {
      name: 'appear',
      tracks: [
        ...grow(undefined, [0, 0.3, 'backOut'], [0.4, 1]),
        sway('Loader_Icon', 'rotation', [0, -12, 10, -6, 0], 0.48, 0.4),
      ],
    },
  ],
};

/** Some hosts have buttons of their own in the upper right corner. */
const belowHost: Pick<ChildDef, 'pages'> = {
  pages: [{ controller: 'platform', set: { wx: { y: 148 }, other: { y: 112 } } }],
};

const rightColumn: ChildDef = {
  type: 'list',
  name: 'rightList',
  cell: ui('btn_side'),
  x: 592,
  y: 148,
  width: 124,
  height: 270,
  align: 'center',
  gap: [0, 12],
  fold: true,
  items: [
    { name: 'redPacketBtn', title: '红包', icon: ui('red_packet') },
    { name: 'newYearBtn', title: '新春', icon: ui('item_301') },
  ],
  ...belowHost,
};

const home: ComponentDef = {
  name: 'MainDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  controllers: [{ name: 'platform', pages: ['wx', 'other'], page: 1 }],
  children: [
    anchor('effectNode', 360, 560, { follow: middle }),
    component('HomeMissionButton', { name: 'missionBtn', title: '目标', icon: ui('icon_mission'), x: 14, y: 202 }),
    component('HomeEventButton', {
      name: 'randomBtn',
      title: '求助',
      icon: ui('goal_event'),
      // Beside the other one: below it, it would hide the heads of tall vorns on short screens.
      x: 126,
      y: 202,
    }),
    component('HomeGmButton', { name: 'gmBtn', title: 'GM', x: 14, y: 480, visible: false }),
    rightColumn,
    // In the sky, which stands as high on every screen: further down it would cover vorns.
    component('RewardBubble', { name: 'RandomRwdBtn', x: 436, y: 148, ...belowHost }),
    component('HomeBottom', { name: 'bottomPanel', x: 0, y: screenHeight - 190, follow: [{ y: 'bottom' }] }),
  ],
};

export const homeComponents: ComponentDef[] = [
  digButton,
  squareButton('HomeGmButton', 76, 26, { face: 'stone_plum', words: { x: 4, y: 10, width: 68, height: 48 } }),
  tip('ReviveTip', '能复活沃恩啦！', 0, [showUp]),
  tip('AreaTip', '新区域开放啦！', 56),
  bottomPanel,
  missionButton,
  eventButton,
  rewardBubble,
  home,
];

export const homeStates: ScreenStates = {
  MainDlg: {
    'bottomPanel/digBtn': '8/10',
    'rightList/redPacketBtn': false,
    'RandomRwdBtn/Text_Name': '大量金币',
    'RandomRwdBtn/Loader_Icon': ui(itemPicture(11)),
    'RandomRwdBtn/advIcon': ui('icon_video'),
  },
};
