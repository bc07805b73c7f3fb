import type { Pt } from '../../art/draw/shapes';
import { gauge, lawnRise, lawnSize, pathFoot } from '../../art/hopscotch/board';
import { hopAreaSize, pathPicture, rings } from '../../art/hopscotch/rings';
import type { ChildDef, ComponentDef, TrackDef } from '../../format/screen';
import { hopPicture, itemPicture, soundFile, ui, vornPicture } from '../../names';
import { item } from '../../tables/items';
import { sideGames } from '../../tables/sidegames';
import { ordinary } from '../../tables/species';
import {
  type Beat,
  type Box,
  brightFigure,
  buttonFace,
  buttonTitle,
  component,
  image,
  middle,
  on,
  pageHead,
  picture,
  rulesPopup,
  screenHeight,
  screenWidth,
  shift,
  signAt,
  sway,
  title,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const stone = { width: 112, height: 96 };
/** The board stands a little below the middle, since title and money are above. */
const board: Box = { x: 0, y: 424, ...hopAreaSize };

const block: ComponentDef = {
  name: 'HopBlock',
  ...stone,
  pivot: [0.5, 0.5],
  anchor: true,
  opaque: false,
  controllers: [{ name: 'bg', pages: ['blue', 'gray', 'green', 'red'], page: 1 }],
  children: [
    ...['blue', 'gray', 'green', 'red'].map((page) =>
      image(`hop_${page}`, { x: 0, y: 0, ...stone }, { pages: on('bg', page) }),
    ),
    picture('icon', { x: 31, y: 12, width: 50, height: 50 }, { url: ui(itemPicture(item.coin)) }),
    brightFigure('', { x: 6, y: 10, width: 100, height: 56 }, { name: 'jumpEffect', size: 42, visible: false }),
    component('IncomeFlyer', { name: 'incomeAnim', x: -18, y: -34, scale: 0.8 }),
  ],
  transitions: [
    {
      name: 'freshTrans',
      tracks: [track(undefined, 'scaleX', [0, 0.1, 'backOut'], [0.35, 1])],
    },
    {
      // Somebody lands on it.
      name: 'sink',
      tracks: [shift(undefined, 'y', [0, 0, 'quadOut'], [0.06, 9, 'backOut'], [0.26, 0])],
    },
  ],
};

const figure = { width: 120, height: 130, feet: 118 };
const body: Box = { x: 6, y: 4, width: 108, height: 108 };

/** A cub for a counter. It stands with its feet on the stone, though its place lies higher. */
const chess: ComponentDef = {
  name: 'HopChess',
  width: figure.width,
  height: figure.height,
  pivot: [0.5, (figure.feet - 30) / figure.height],
  anchor: true,
  opaque: false,
  children: [
    image('hop_foot', { x: 10, y: figure.feet - 22, width: 100, height: 40 }, { name: 'foot' }),
    picture('cub', body, { url: ui(vornPicture(1, 1, 'icon')), valign: 'bottom', pivot: [0.5, 1] }),
  ],
  transitions: [
    {
      name: 'jump',
      tracks: [
        sway('cub', 'y', [body.y, body.y - 46, body.y], 0.3),
        sway('foot', 'y', [figure.feet - 22, figure.feet - 60, figure.feet - 22], 0.3),
        sway('cub', 'scaleY', [0.86, 1.1, 0.9, 1], 0.34),
        sway('cub', 'scaleX', [1.1, 0.94, 1.08, 1], 0.34),
      ],
      sounds: [{ at: 0.28, sound: soundFile('hop') }],
    },
    { name: 'idle', tracks: [sway('cub', 'scaleY', [1, 1.04, 1], 1.6), sway('cub', 'scaleX', [1, 0.98, 1], 1.6)] },
  ],
};

const { minRot, maxRot } = sideGames.HopscotchCfg.pointer;
const numbers = ['1-2', '3-4', '5-6'].map((words, i): ChildDef => {
  const angle = ((i - 1) * (maxRot - minRot) * Math.PI) / 540;
  const [x, y] = [gauge.hub.x + Math.sin(angle) * 116, gauge.hub.y - Math.cos(angle) * 116];
  return brightFigure(words, { x: x - 40, y: y - 22, width: 80, height: 44 }, { size: 30 });
});

const hasDice = on('hasRestDice', 'yes');
const noDice = on('hasRestDice', 'no');
const pill: Box = { x: 85, y: 204, width: 170, height: 50 };

const panel: ComponentDef = {
  name: 'HopPanel',
  width: gauge.width,
  height: 256,
  opaque: false,
  controllers: [{ name: 'hasRestDice', pages: ['yes', 'no'] }],
  children: [
    image('hop_dial', { x: 0, y: 0, width: gauge.width, height: gauge.height }),
    ...numbers,
    component('HopNeedle', { name: 'pointer', x: gauge.hub.x, y: gauge.hub.y }),
    image('pill_dark', pill),
    picture(
      '',
      { x: pill.x - 4, y: pill.y - 8, width: 64, height: 64 },
      { url: ui(hopPicture('dice')), pages: hasDice },
    ),
    brightFigure(
      'x3',
      { ...pill, x: pill.x + 58, width: 100 },
      { name: 'diceNum', size: 32, outline: undefined, pages: hasDice },
    ),
    picture('', { x: pill.x + 4, y: pill.y, width: 50, height: 50 }, { url: ui('icon_video'), pages: noDice }),
    title(
      '',
      { ...pill, x: pill.x + 54, width: 108 },
      { name: 'buyText', size: 26, outline: undefined, fit: 'shrink', pages: noDice },
    ),
  ],
  transitions: [
    { name: 'roll', auto: { times: -1 }, tracks: [sway('pointer', 'rotation', [minRot, maxRot, minRot], 2)] },
  ],
};

const needle: ComponentDef = {
  name: 'HopNeedle',
  width: 60,
  height: 160,
  pivot: [0.5, 130 / 160],
  anchor: true,
  opaque: false,
  children: [image('hop_needle', { x: 0, y: 0, width: 60, height: 160 })],
};

/** Its face lies below the dial, but a press on the dial throws, too: there the player looks, and there the guide points. */
const face: Box = { x: 60, y: 278, width: 220, height: 96 };
const rollButton: ComponentDef = {
  name: 'HopRollButton',
  kind: 'button',
  width: gauge.width,
  height: face.y + face.height,
  controllers: [{ name: 'button', pages: ['up', 'down', 'disabled'] }],
  children: [
    ...buttonFace('button_amber', face.width, face.height).map((part) => ({
      ...part,
      x: face.x,
      y: face.y,
      follow: undefined,
    })),
    buttonTitle('amber', { x: face.x + 16, y: face.y + 4, width: 188, height: 80 }, { follow: undefined }),
  ],
};

/** To the side to which the walk goes on; on the way up and down, to the middle of the board. */
function facing(ring: readonly Pt[], i: number): string {
  const [x] = ring[i];
  const [next] = ring[(i + 1) % ring.length];
  return String(Math.sign(next - x) || (x > board.width / 2 ? -1 : 1));
}

const jumpArea = (lv: number): ComponentDef => {
  const ring = rings[lv - 1];
  const [[startX, startY]] = ring;
  return {
    name: `HopArea${lv}`,
    width: board.width,
    height: board.height,
    opaque: false,
    children: [
      image(pathPicture(lv), { x: 0, y: 0, width: board.width, height: board.height + pathFoot }),
      ...ring.map(([x, y], i): ChildDef => component(block.name, { name: `block${i}`, x, y, data: facing(ring, i) })),
      component(chess.name, { name: 'chess', x: startX, y: startY - 28, touchable: false }),
    ],
  };
};

const seats = [
  { x: 168, y: 62, size: 118, leaps: 0.5 },
  { x: 356, y: 102, size: 136, leaps: 1.5 },
  { x: 548, y: 66, size: 124, leaps: 3.1 },
];
/** Known before there are dice; the first of all is the counter. */
const friends = ordinary.slice(1, 6);

/** They look on from the meadow below the board, which is long on tall phones, and can't stand still for long. */
const onlookers = (lv: number): ComponentDef => ({
  name: `HopFriends${lv}`,
  width: screenWidth,
  height: 110,
  opaque: false,
  children: seats.flatMap(({ x, y, size }, i): ChildDef[] => [
    image('ground_shadow', { x: x - size * 0.42, y: y - 13, width: size * 0.84, height: 22 }),
    picture(
      `friend${i}`,
      { x: x - size / 2, y: y - size, width: size, height: size },
      {
        url: ui(vornPicture(friends[(lv * seats.length + i) % friends.length].id, 1, 'icon')),
        valign: 'bottom',
        pivot: [0.5, 1],
      },
    ),
  ]),
  transitions: [
    {
      name: 'watch',
      auto: { times: -1 },
      tracks: seats.flatMap(({ y, size, leaps }, i) => leap(`friend${i}`, y - size, leaps)),
    },
  ],
});

/** Ducks, and jumps for joy twice; then it looks on until all have had their turn. */
function leap(child: string, rest: number, from: number): TrackDef[] {
  const moments = [0, from, from + 0.1, from + 0.26, from + 0.42, from + 0.58, from + 0.74, 4.6];
  const beats = (...values: readonly number[]) => values.map((value, i): Beat => [moments[i], value, 'sineInOut']);
  return [
    track(child, 'y', ...beats(rest, rest, rest, rest - 26, rest, rest - 18, rest, rest)),
    track(child, 'scaleY', ...beats(1, 1, 0.88, 1.06, 0.9, 1.04, 1, 1)),
  ];
}

const dice: Box = { x: 280, y: board.y + 186, width: 160, height: 160 };

const screen = (lv: number): ComponentDef => ({
  name: `HopscotchDlg${lv}`,
  width: screenWidth,
  height: screenHeight,
  children: [
    image('hop_lawn', { x: 0, y: -lawnRise, ...lawnSize }, { follow: middle }),
    // More grass, for folded phones.
    {
      type: 'graph',
      shape: 'rect',
      fill: '#89B34C',
      ...{ x: 0, y: lawnSize.height - lawnRise - 1, width: screenWidth, height: 160 },
      follow: middle,
    },
    component(`HopFriends${lv}`, { x: 0, y: 1160, touchable: false, follow: middle }),
    component(`HopArea${lv}`, { name: 'jumpArea', ...board, follow: middle }),
    component(panel.name, { name: 'powerPanel', x: (screenWidth - gauge.width) / 2, y: board.y + 146, follow: middle }),
    component(rollButton.name, {
      name: 'rollButton',
      title: '掷骰子',
      x: (screenWidth - gauge.width) / 2,
      y: board.y + 146,
      follow: middle,
    }),
    { type: 'loader', name: 'effectLoader', ...dice, fit: 'fit', follow: middle, visible: false, touchable: false },
    pageHead,
    title('跳格子', { x: 210, y: 98, width: 300, height: 80 }, { size: 44 }),
    signAt('help', 'helpBtn', 520, 112),
    signAt('close', 'closeBtn', 616, 112),
  ],
});

const boards = [...new Set(sideGames.HopscotchLevelCfg.randomLvPool)].sort();

export const hopscotchComponents: ComponentDef[] = [
  block,
  chess,
  needle,
  panel,
  rollButton,
  ...boards.map(onlookers),
  ...boards.map(jumpArea),
  ...boards.map(screen),
  rulesPopup('HopscotchRuleDlg', '跳格子说明', 'cub', [
    '每天有三颗骰子，棋盘也天天换。',
    '指针摆到哪一格的时候掷骰子，\n就在那一格里出点数。',
    '停在哪块石头上，就拿走上面的奖励。\n路过有些石头，也有小礼物。',
    '绿石头再往前走，红石头往后退。\n骰子用完了，还可以再领。',
  ]),
];

export const hopscotchStates: ScreenStates = Object.fromEntries(
  boards.map((lv) => [
    `HopscotchDlg${lv}`,
    Object.assign(
      { 'powerPanel/buyText': '购买2个' },
      ...sideGames.HopscotchLevelCfg[`lv${lv}`].spBlock.map(({ block: index, reward: [{ id, stayNum }] }) => {
        const row = sideGames.HopscotchCfg.rewards.find((one) => one.id === id)!;
        const at = `jumpArea/block${index}`;
        if (row.type === 2 && row.itemId > 1) {
          const isForward = row.itemId === 2;
          return {
            [`${at}/bg`]: isForward ? 'green' : 'red',
            [`${at}/icon`]: false,
            [`${at}/jumpEffect`]: `${isForward ? '+' : '-'}${stayNum}`,
          };
        }
        return { [`${at}/bg`]: row.type ? 'gray' : 'blue', [`${at}/icon`]: row.icon };
      }),
    ),
  ]),
);
