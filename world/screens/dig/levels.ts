import { campSize } from '../../art/scenery/camp';
import { cliffRise, cliffSize } from '../../art/scenery/ledges';
import type { ChildDef, ComponentDef, PageLook, TransitionDef } from '../../format/screen';
import { cliffPicture, fossilPicture, itemPicture, ui } from '../../names';
import { digLevels } from '../../tables/digging';
import { nameOf, skeleton } from '../../tables/species';
import {
  type Box,
  button,
  buttonFace,
  buttonIcon,
  buttonTitle,
  component,
  fullScreen,
  grow,
  hand,
  image,
  line,
  on,
  page,
  picture,
  popup,
  screenHeight,
  screenWidth,
  stretch,
  title,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Each board shows a cliff's wall without the part that lies over the next one. */
const boardHeight = cliffRise;
const overlap = cliffSize.height - boardHeight;
const most = Math.max(...digLevels.map(({ species }) => species.length));
const closed: PageLook[] = on('lock', 'yes', '敬请期待');

/** A fossil of a species, and its name once the player knows it. */
const speciesButton: ComponentDef = {
  name: 'LedgeSpecies',
  kind: 'button',
  width: 172,
  height: 156,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    { ...buttonIcon({ x: 36, y: 6, width: 100, height: 100 }), follow: undefined },
    title('', { x: 2, y: 108, width: 168, height: 44 }, { name: 'title', size: 30, fit: 'shrink' }),
  ],
};

const sign = { width: 412, height: 236 };

const signBoard: ComponentDef = {
  name: 'LedgeSign',
  ...sign,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'lock', pages: ['yes', 'no', '敬请期待'], page: 1 }],
  children: [
    image('board', { x: 0, y: 14, width: sign.width, height: sign.height - 14 }),
    ...Array.from(
      { length: most },
      (_, i): ChildDef =>
        component('LedgeSpecies', { name: `board${i + 1}`, x: sign.width / 2 + (i - most / 2) * 184 + 6, y: 58 }),
    ),
    image('lock', { x: sign.width - 62, y: -8, width: 76, height: 76 }, { pages: closed }),
    image('pill_dark', { x: 86, y: 0, width: 240, height: 46 }),
    image('icon_level', { x: 74, y: -14, width: 72, height: 72 }),
    title(
      '0',
      { x: 90, y: 2, width: 40, height: 38 },
      { name: 'level', face: 'number', size: 28, colour: '#4A2A38', outline: undefined, fit: 'shrink' },
    ),
    ...(
      [
        ['已开放', ['no']],
        ['公园等级', ['yes']],
        ['敬请期待', ['敬请期待']],
      ] as const
    ).map(([words, show]) =>
      line(
        words,
        { x: 152, y: 4, width: 160, height: 38 },
        { colour: '#FFF4DC', align: 'center', pages: on('lock', ...show) },
      ),
    ),
  ],
  transitions: [
    {
      name: 'bubble',
      tracks: grow(undefined, [0, 0.2, 'backOut'], [0.45, 1]),
    },
  ],
};

const digButton: ComponentDef = {
  name: 'LedgeDigButton',
  kind: 'button',
  width: 212,
  height: 112,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down', 'disabled'] }],
  children: [
    ...buttonFace('button_amber', 212, 112),
    buttonTitle('amber', { x: 16, y: 6, width: 180, height: 52 }),
    image('pill_ink', { x: 58, y: 58, width: 96, height: 36 }, { touchable: false }),
    image(itemPicture(13), { x: 62, y: 57, width: 36, height: 36 }, { touchable: false }),
    title('1', { x: 98, y: 56, width: 46, height: 38 }, { face: 'number', size: 27, outline: undefined }),
    hand('hand', 130, 70),
  ],
  transitions: [
    {
      name: 'scale',
      tracks: grow(undefined, [0, 1, 'sineInOut'], [0.45, 1.1, 'sineInOut'], [0.9, 1]),
    },
  ],
};

/** Where skeletons show over a board; they fill its width. */
const review: Box = { x: 160, y: 36, width: 400, height: 300 };
const reviewPanel: ComponentDef = {
  name: 'LedgeReview',
  width: review.width,
  height: review.height,
  pivot: [0.5, 0.5],
  children: [image('panel', { x: -24, y: -20, width: review.width + 48, height: review.height + 44 })],
  transitions: [
    { name: 'show', tracks: grow(undefined, [0, 0.3, 'backOut'], [0.25, 1]) },
    { name: 'hide', tracks: grow(undefined, [0, 1, 'quadIn'], [0.25, 0]) },
  ],
};

/** The button comes when the sign stands. */
const buttonComes: TransitionDef = {
  name: 'btnBubble',
  tracks: grow('digBtn', [0, 0, 'backOut'], [0.4, 1]),
};

/** The way up leads from side to side. */
function ledge(id: number): ComponentDef {
  const signLeft = id % 2 === 1;
  return {
    name: `Ledge${id}`,
    width: screenWidth,
    height: boardHeight,
    controllers: [{ name: 'lock', pages: ['yes', 'no'], page: 1 }],
    children: [
      image(cliffPicture(id), { x: 0, y: -overlap, ...cliffSize }),
      image(
        cliffPicture(id),
        { x: 0, y: -overlap, ...cliffSize },
        { colour: '#4A2A38', alpha: 0.45, touchable: false, pages: on('lock', 'yes') },
      ),
      component('LedgeSign', { name: 'board', x: signLeft ? 26 : screenWidth - 26 - sign.width, y: 100 }),
      component('LedgeDigButton', {
        name: 'digBtn',
        title: '挖掘',
        x: signLeft ? 470 : 38,
        y: 172,
        pages: on('lock', 'no'),
      }),
      component('LedgeReview', { name: 'puzzleReview', ...review, visible: false }),
    ],
    transitions: [buttonComes],
  };
}

/** The meadow at the foot of the quarry, where the diggers live. */
const foot: ComponentDef = {
  name: 'ledge0',
  width: screenWidth,
  height: 400,
  children: [
    image('near_meadow', { x: 0, y: 0, width: screenWidth, height: 724 }),
    image('dig_camp', { x: 0, y: -40, ...campSize }),
  ],
};

/** Where the head of the page ends. */
const headEnd = 190;

const chooser = page({
  name: 'LedgeChooseDlg',
  title: '选择地层',
  children: [
    { type: 'graph', shape: 'rect', fill: '#8FD3D8', ...fullScreen, follow: stretch },
    component('LedgeArea', {
      name: 'area',
      ...fullScreen,
      y: headEnd,
      height: screenHeight - headEnd,
      follow: stretch,
    }),
    // Nothing to see: it waits for the tap that ends a preview.
    { type: 'graph', name: 'mask', shape: 'rect', fill: '#2A142601', ...fullScreen, visible: false, follow: stretch },
    component('LedgeTips', { name: 'tips', x: 176, y: 1176, visible: false, follow: [{ y: 'bottom' }] }),
    component('btn_side', {
      name: 'missionBtn',
      title: '目标',
      icon: ui('icon_mission'),
      x: 76,
      y: 1154,
      visible: false,
      follow: [{ y: 'bottom' }],
    }),
  ],
});

/** A species that a park target waits for. */
const tips: ComponentDef = {
  name: 'LedgeTips',
  width: 400,
  height: 76,
  children: [
    image('pill_dark', { x: 0, y: 4, width: 400, height: 64 }),
    title('', { x: 20, y: 4, width: 360, height: 60 }, { name: 'n1', size: 30, outline: undefined, fit: 'shrink' }),
  ],
};

const foreshow = popup({
  name: 'LedgeForeshowDlg',
  title: '新的地层',
  height: 480,
  children: [
    image('well_soil', { x: 26, y: 62, width: 604, height: 210 }),
    image('rays', { x: 178, y: 17, width: 300, height: 300 }, { alpha: 0.5 }),
    ...Array.from({ length: most }, (_, i) =>
      picture(`icon${i}`, { x: 328 + (i - most / 2) * 190 + 23, y: 96, width: 144, height: 144 }),
    ),
    line('', { x: 36, y: 276, width: 584, height: 50 }, { name: 'tip', size: 28, align: 'center', fit: 'shrink' }),
    button('button', '查看目标', 'lagoon', { x: 178, y: 346, width: 300, height: 96 }),
  ],
});

export const ledgeComponents: ComponentDef[] = [
  speciesButton,
  signBoard,
  digButton,
  reviewPanel,
  ...digLevels.map(({ id }) => ledge(id)),
  foot,
  {
    name: 'LedgeArea',
    ...fullScreen,
    overflow: 'scroll',
    scroll: { direction: 'vertical' },
    children: [],
  } as ComponentDef,
  tips,
  chooser,
  foreshow,
];

const [{ species }] = digLevels;
const skull = (i: number) => ui(fossilPicture(skeleton(species[i])[0][0], 'dark'));

export const ledgeStates: ScreenStates = {
  Ledge1: {
    'board/level': '0',
    'board/board1': nameOf(species[0].id),
    'board/board1/icon': skull(0),
    'board/board2': '？',
    'board/board2/icon': skull(1),
  },
  LedgeForeshowDlg: { icon0: skull(0), icon1: skull(1), tip: `解锁条件：公园等级达到${digLevels[1].opensAt}级` },
};
