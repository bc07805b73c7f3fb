import type { ComponentDef, PageLook } from '../../format/screen';
import { ui } from '../../names';
import {
  anchor,
  button,
  component,
  framedList,
  grow,
  image,
  line,
  on,
  paragraph,
  popup,
  rewardCell,
  ribbonLine,
  title,
  track,
} from '../pieces/index';

const rewardRow = (name: string, y: number, pages?: PageLook[]) =>
  framedList(
    name,
    ui('BattleReward'),
    { x: 26, y, width: 604, height: 224 },
    {
      flow: 'row',
      gap: [4, 0],
      align: 'center',
      valign: 'middle',
      scroll: undefined,
      pages,
    },
  );

/** Jumps into the picture once, when the window has come. */
const jump = (child: string) => ({
  name: 'jump',
  auto: { times: 1 },
  tracks: [...grow(child, [0, 0], [0.18, 0.3, 'quadOut'], [0.38, 1.22, 'backOut'], [0.68, 1])],
});

/** Around the cup, one after the other. */
const glints = [
  [4, 30, 42],
  [164, 8, 30],
  [184, 78, 38],
].map(([x, y, size], i) => ({ name: `glint${i}`, box: { x, y, width: size, height: size }, at: 0.5 + i * 0.12 }));

const prize: ComponentDef = {
  name: 'BattlePrize',
  width: 200,
  height: 200,
  opaque: false,
  children: [
    image('rays', { x: -60, y: -60, width: 320, height: 320 }, { name: 'light', pivot: [0.5, 0.5], alpha: 0.9 }),
    image('cup_won_large', { x: 20, y: 20, width: 160, height: 160 }, { name: 'cup', pivot: [0.5, 0.8] }),
    ...glints.map(({ name, box }) => image('sparkle', box, { name, pivot: [0.5, 0.5] })),
  ],
  transitions: [
    jump('cup'),
    {
      name: 'glint',
      auto: { times: 1 },
      tracks: glints.flatMap(({ name, at }) => grow(name, [0, 0], [at, 0, 'backOut'], [at + 0.35, 1])),
    },
    { name: 'turn', auto: { times: -1 }, tracks: [track('light', 'rotation', [0, 0, 'linear'], [20, 360])] },
  ],
};

const levelEnd = popup({
  name: 'LevelEndDlg',
  width: 656,
  height: 600,
  close: false,
  controllers: [{ name: 'state', pages: ['lost', 'won'] }],
  behind: [],
  // After a win, the window comes only when the vorns have cheered: the cup jumps then.
  transitions: [{ name: 'present', auto: { times: 1 }, tracks: [track('prize', 'visible', [0, false], [0.5, true])] }],
  children: [
    // Won.
    component('BattlePrize', {
      name: 'prize',
      x: 198,
      y: -164,
      width: 200,
      height: 200,
      scale: 1.3,
      touchable: false,
      pages: on('state', 1),
    }),
    title(
      '胜利！',
      // The sign at the end is as wide as a letter, and empty at its right.
      { x: 145, y: 92, width: 400, height: 90 },
      { size: 66, colour: '#FFD23F', outline: '#8E1F2C', pages: on('state', 1) },
    ),
    ...rewardRow('rewardList', 204, on('state', 1)),
    button('getBtn', '领取', 'leaf', { x: 178, y: 456, width: 300, height: 100 }, { pages: on('state', 1) }),
    // Lost.
    image('cup_ahead_large', { x: 248, y: -56, width: 160, height: 160 }, { pages: on('state', 0) }),
    title(
      '差一点点！',
      { x: 113, y: 112, width: 460, height: 84 },
      { size: 58, colour: '#FFE1D8', outline: ribbonLine, pages: on('state', 0) },
    ),
    image('card', { x: 26, y: 204, width: 604, height: 224 }, { pages: on('state', 0) }),
    paragraph(
      '对手受的伤会留下来，再战一次更容易赢。\n沃恩累倒了？点空位就能让它复活。\n克制对方、等级更高的沃恩更容易赢。',
      { x: 78, y: 240, width: 500, height: 170 },
      { size: 26, bold: true, leading: 18, pages: on('state', 0) },
    ),
    button('backBtn', '整队再战', 'amber', { x: 178, y: 456, width: 300, height: 100 }, { pages: on('state', 0) }),
  ],
});

const chapterEnd = popup({
  name: 'ChapterEndDlg',
  title: '联赛冠军',
  width: 656,
  height: 680,
  close: false,
  children: [
    component('BattlePrize', { x: 228, y: 52, width: 200, height: 200, touchable: false }),
    line(
      '全部关卡都赢下来了，冠军奖励归你！',
      { x: 58, y: 244, width: 540, height: 40 },
      { align: 'center', size: 26 },
    ),
    ...rewardRow('rewardList', 292),
    button('getBtn', '领取', 'leaf', { x: 178, y: 530, width: 300, height: 100 }),
    anchor('effectNode', 328, 160),
  ],
});

export const resultComponents: ComponentDef[] = [
  rewardCell('BattleReward', { icon: 'n0', words: 'n1', width: 140 }),
  prize,
  levelEnd,
  chapterEnd,
];
