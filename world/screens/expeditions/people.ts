import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef, FollowDef, PageLook, TextChild } from '../../format/screen';
import { explorerPicture, img, qualityPoster, ui } from '../../names';
import { explorerCard } from '../dialogs/explorers';
import {
  anchor,
  type Box,
  button,
  heading,
  image,
  line,
  type More,
  on,
  picture,
  popup,
  qualityGround,
  title,
  turningLight,
  videoButton,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Explorers by their quality, from plain to legendary. */
export const qualities = ['普通', '优秀', '稀有', '传说'];
const colours = ['#8A6468', '#398941', '#265795', '#6A4B9C'];

export const qualityPages = { name: 'lvlCtrl', pages: qualities };

/** The word for a quality, on a tag of its colour. */
const qualityTag = (box: Box): ChildDef[] =>
  qualities.flatMap((word, i): ChildDef[] => {
    const pages: PageLook[] = on('lvlCtrl', i);
    return [
      { type: 'graph', shape: 'rect', fill: colours[i], line: tone.ink, lineSize: 4, corner: 22, ...box, pages },
      title(word, box, { size: 28, outline: undefined, pages }),
    ];
  });

/** A head in a frame of its quality's colour. */
/** A cell in the colour of the quality that the controller shows. */
export const qualityGrounds = (controller: string, box: Box, scale?: number) =>
  ['cell', 'cell_quality_2', 'cell_quality_3', 'cell_quality_4'].map((ground, i) =>
    image(ground, box, { scale, pages: on(controller, i) }),
  );

export const headCell = (name: string, size: number): ComponentDef => ({
  name,
  width: size,
  height: size,
  controllers: [qualityPages],
  children: [
    ...qualityGrounds('lvlCtrl', { x: 0, y: 0, width: 132, height: 132 }, size / 132),
    picture('icon', { x: size * 0.13, y: size * 0.1, width: size * 0.74, height: size * 0.74 }),
  ],
});

const whole: Box = { x: 0, y: 0, ...explorerCard };

/** Who belongs to the player; those who are to go get a ring and a cross. */
const card: ComponentDef = {
  name: 'ExplorerCard',
  kind: 'button',
  ...explorerCard,
  pivot: [0.5, 0.5],
  controllers: [qualityPages, { name: 'isFiring', pages: ['正常', '解雇'] }],
  children: [
    ...qualityGround('lvlCtrl', whole, qualities.length),
    picture('icon', { x: 20, y: 14, width: 96, height: 96 }),
    heading('', { x: 6, y: 122, width: 124, height: 36 }, { name: 'name', size: 26, align: 'center', fit: 'shrink' }),
    image('field', { x: 98, y: 6, width: 34, height: 34 }, { pages: on('isFiring', '解雇') }),
    image('check', { x: 99, y: 8, width: 32, height: 27 }, { name: 'selectImg', visible: false }),
  ],
};

/** A figure on the ground of its quality, its name and what it is good at. */
const presented = (y: number): ChildDef[] => [
  picture(
    '',
    { x: 178, y, width: 300, height: 371 },
    {
      pages: [
        {
          controller: 'lvlCtrl',
          set: Object.fromEntries(qualities.map((page, i) => [page, { icon: img(qualityPoster(i + 1)) }])),
        },
      ],
    },
  ),
  picture('icon', { x: 208, y: y + 18, width: 240, height: 316 }),
  ...qualityTag({ x: 258, y: y + 344, width: 140, height: 46 }),
  heading('', { x: 78, y: y + 400, width: 500, height: 56 }, { name: 'nameText', size: 40, align: 'center' }),
  line('', { x: 48, y: y + 456, width: 560, height: 44 }, { name: 'bufTxt', size: 26, align: 'center', fit: 'shrink' }),
];

const details = popup({
  name: 'ExploreDetilDlg',
  title: '探索者',
  height: 710,
  controllers: [qualityPages],
  children: [...presented(74), button('fireBtn', '解雇', 'coral', { x: 198, y: 586, width: 260, height: 92 })],
});

const onPage = (page: string): { pages: PageLook[] } => ({ pages: on('ctrl', page) });

const newcomer = popup({
  name: 'ExplorerUpgradeDlg',
  title: '新伙伴加入',
  height: 760,
  controllers: [qualityPages, { name: 'ctrl', pages: ['雇佣', '升级'] }],
  children: [
    image('rays', { x: 48, y: -18, width: 560, height: 560 }, { name: 'light', pivot: [0.5, 0.5] }),
    ...presented(74),
    anchor('effectNode', 328, 260),
    line(
      '看个视频，请来更厉害的高手！',
      { x: 48, y: 574, width: 560, height: 36 },
      { align: 'center', colour: tone.inkSoft, ...onPage('雇佣') },
    ),
    button('noBtn', '就是你啦', 'leaf', { x: 40, y: 618, width: 270, height: 96 }, onPage('雇佣')),
    videoButton('upgradeBtn', '提升品质', { x: 326, y: 618, width: 290, height: 96 }, onPage('雇佣')),
    button('confirmBtn', '太棒了', 'leaf', { x: 178, y: 610, width: 300, height: 96 }, onPage('升级')),
  ],
  transitions: [turningLight],
});

const firingWord = (name: string, words: string, y: number, more: More<TextChild> = {}) =>
  heading(words, { x: 60, y, width: 536, height: 50 }, { name, size: 34, align: 'center', fit: 'shrink', ...more });
const pages = (...show: string[]): { pages: PageLook[] } => ({ pages: on('ctrl', ...show) });

const besideThanks: FollowDef[] = [{ to: 'moneyTxt', x: 'left', y: 'middle' }];

const farewell = popup({
  name: 'FireDlg',
  title: '确认解雇',
  height: 500,
  controllers: [{ name: 'ctrl', pages: ['单独', '批量', '批量高级'] }],
  children: [
    line(
      '真的要和他说再见吗？',
      { x: 60, y: 84, width: 536, height: 44 },
      { size: 26, align: 'center', ...pages('单独') },
    ),
    firingWord('nameTxt', '', 138, pages('单独')),
    line(
      '',
      { x: 60, y: 188, width: 536, height: 40 },
      { name: 'lvlTxt', align: 'center', colour: tone.inkSoft, ...pages('单独') },
    ),
    line(
      '真的要和他们说再见吗？',
      { x: 60, y: 84, width: 536, height: 44 },
      { size: 26, align: 'center', ...pages('批量', '批量高级') },
    ),
    firingWord('exNum', '', 138, pages('批量', '批量高级')),
    line(
      '',
      { x: 60, y: 188, width: 536, height: 40 },
      { name: 'highLvNum', align: 'center', colour: '#BB2A43', ...pages('批量高级') },
    ),
    image('well', { x: 128, y: 246, width: 400, height: 84 }),
    // One group in the middle, however much it is.
    line('谢礼', { x: 266, y: 246, width: 60, height: 84 }, { size: 26, follow: besideThanks }),
    picture('', { x: 330, y: 258, width: 60, height: 60 }, { url: ui('item_2'), follow: besideThanks }),
    heading(
      '',
      { x: 398, y: 288, width: 0, height: 84 },
      { name: 'moneyTxt', size: 34, fit: 'both', pivot: [0.5, 0.5], anchor: true },
    ),
    button('cancelBtn', '再想想', 'leaf', { x: 48, y: 364, width: 270, height: 96 }),
    button('confirmBtn', '解雇', 'coral', { x: 338, y: 364, width: 270, height: 96 }),
  ],
});

export const peopleComponents: ComponentDef[] = [card, details, newcomer, farewell];

const treasure = {
  icon: img(explorerPicture(4, 'body')),
  nameText: '化石迷',
  bufTxt: '化石机会+11%',
  lvlCtrl: 2,
};

export const peopleStates: ScreenStates = {
  ExploreDetilDlg: treasure,
  ExplorerUpgradeDlg: treasure,
  FireDlg: { ctrl: '批量高级', exNum: '3名', highLvNum: '1名高级探索者', moneyTxt: '16钻石' },
};
