import { crowdSize, farSize, groundSize } from '../../art/battle/arena';
import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef, FollowDef } from '../../format/screen';
import { battleTypePicture, itemPicture, ui } from '../../names';
import {
  anchor,
  brightFigure,
  button,
  chip,
  component,
  fullScreen,
  ground,
  grow,
  image,
  on,
  ribbonLine,
  screenHeight,
  screenWidth,
  stretch,
  title,
  track,
} from '../pieces/index';
import { placeAt, type Side } from './fighters';

/** Keeps its share of a taller or lower screen, as the ring and the fighters in it do. */
const share: FollowDef[] = [{ y: 'scale' }];

const horizon = 500;

/** Hangs on a line that moves with the screen, so that it keeps its own height. */
const hung = (name: string, y: number): ChildDef =>
  component(name, { x: 0, y, width: screenWidth, height: 1, touchable: false, follow: share });

const far: ComponentDef = {
  name: 'BattleFar',
  width: screenWidth,
  height: 1,
  opaque: false,
  children: [image('arena_far', { x: 0, y: -farSize.height + 8, ...farSize })],
};

const crowdAt = { x: 0, y: -crowdSize.height, ...crowdSize };
const jump = (name: string, from: number) =>
  track(
    name,
    'y',
    [0, crowdAt.y, 'hold'],
    [from, crowdAt.y, 'quadOut'],
    [from + 0.16, crowdAt.y - 13, 'quadIn'],
    [from + 0.32, crowdAt.y, 'hold'],
    [1.9, crowdAt.y],
  );

/** The public; its two halves jump in turn. */
const crowd: ComponentDef = {
  name: 'BattleCrowd',
  width: screenWidth,
  height: 1,
  opaque: false,
  children: [image('arena_crowd_1', crowdAt, { name: 'one' }), image('arena_crowd_2', crowdAt, { name: 'two' })],
  transitions: [{ name: 'cheer', auto: { times: -1 }, tracks: [jump('one', 0.2), jump('two', 1.1)] }],
};

/** Everything that stands still, in one piece: a heavy blow shakes it. */
const field: ComponentDef = {
  name: 'BattleField',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    image('arena_sky', { x: -20, y: 0, width: screenWidth + 40, height: horizon + 10 }, { follow: share }),
    image(
      'arena_ground',
      { x: -20, y: horizon - 6, width: screenWidth + 40, height: groundSize.height },
      { follow: share },
    ),
    hung('BattleFar', horizon),
    hung('BattleCrowd', 1222),
  ],
  transitions: [
    {
      name: 'shake',
      tracks: [
        track(
          undefined,
          'x',
          [0, 0, 'linear'],
          [0.04, 12, 'linear'],
          [0.1, -9, 'linear'],
          [0.16, 5, 'linear'],
          [0.24, 0],
        ),
      ],
    },
  ],
};

/** Where the fighters stand, from the far row to the near one: the middle one in front, so that no crest hides the bar of another. */
const rows = [680, 856, 1030];
const columns: Record<Side, number[]> = { friend: [156, 272, 152], enemy: [564, 448, 568] };
const ringAt = (side: Side, row: number): ChildDef =>
  image(
    `ring_${side}`,
    { x: columns[side][row] - 92, y: rows[row] - 22, width: 184, height: 46 },
    { touchable: false, follow: share },
  );

const sides: Side[] = ['friend', 'enemy'];
const letters: Record<Side, string> = { friend: 'f', enemy: 'e' };
const places = rows.flatMap((y, row) =>
  sides.map((side) => placeAt(side, `${letters[side]}_${row + 1}`, columns[side][row], y)),
);

// --- Bars

const cup: ComponentDef = {
  name: 'BattleCup',
  width: 63,
  height: 64,
  opaque: false,
  controllers: [{ name: 'state', pages: ['won', 'current', 'ahead'] }],
  children: [
    // What shines around the cup that is fought for.
    image('cup_shine', { x: -1, y: -1, width: 66, height: 66 }, { name: 'n3', ...inMiddle() }),
    image('cup_disc', { x: 3, y: 3, width: 58, height: 58 }, { name: 'n4', ...inMiddle() }),
    image('sparkle', { x: 44, y: -4, width: 24, height: 24 }, { name: 'n5', ...inMiddle() }),
    ...['cup_won', 'cup_now', 'cup_ahead'].map((picture, page) =>
      image(
        picture,
        { x: 9, y: 8, width: 46, height: 46 },
        { name: `cup${page}`, pivot: [0.5, 0.5], pages: on('state', page) },
      ),
    ),
  ],
  transitions: [
    {
      name: 'battle',
      tracks: [
        ...(['n3', 'n4', 'n5'] as const).map((child) => track(child, 'visible', [0, true])),
        ...grow('n3', [0, 0.9, 'sineInOut'], [0.6, 1.24, 'sineInOut'], [1.2, 0.9]),
        ...grow('n5', [0, 0.2, 'sineInOut'], [0.6, 1, 'sineInOut'], [1.2, 0.2]),
      ],
    },
    {
      name: 'lost',
      tracks: ['cup0', 'cup1', 'cup2'].map((child) =>
        track(child, 'rotation', [0, 0, 'linear'], [0.07, -14, 'linear'], [0.2, 14, 'linear'], [0.28, 0]),
      ),
    },
  ],
};

function inMiddle() {
  return { pivot: [0.5, 0.5] as [number, number], visible: false, touchable: false };
}

/** Power of one side, with its name above. */
const power = (name: string, words: string, x: number, colour: string): ChildDef[] => [
  title(words, { x, y: 92, width: 160, height: 32 }, { size: 24, colour, outline: undefined }),
  brightFigure('0', { x, y: 120, width: 160, height: 42 }, { name, size: 33, fit: 'shrink' }),
];

const cupsMiddle = 388;

const topPart: ComponentDef = {
  name: 'BattleTop',
  width: screenWidth,
  height: 186,
  children: [
    // Reaches up under the notch of some phones.
    image('page_head', { x: -20, y: -200, width: screenWidth + 40, height: 386 }),
    chip('money', itemPicture(1), '0', { x: 18, y: 8, width: 164 }),
    chip('diamond', itemPicture(2), '0', { x: 192, y: 8, width: 140 }),
    brightFigure(
      '1',
      { x: 346, y: 18, width: 34, height: 50 },
      { name: 'chapterId', size: 36, align: 'right', colour: tone.gold, outline: undefined },
    ),
    title('级联赛', { x: 377, y: 18, width: 100, height: 50 }, { size: 32, colour: tone.gold, outline: undefined }),
    ...power('n10', '我方战力', 8, '#BFF0E4'),
    ...power('n12', '对方战力', 552, '#FFC9B8'),
    image('bar_trough_thin', { x: 262, y: 119, width: 252, height: 20 }, { name: 'cupLine' }),
    {
      type: 'list',
      name: 'list',
      cell: ui('BattleCup'),
      x: cupsMiddle - 190,
      y: 96,
      width: 380,
      height: 70,
      flow: 'row',
      gap: [0, 0],
      align: 'center',
      touchable: false,
    },
  ],
};

const away = 190;

const bottomPart: ComponentDef = {
  name: 'BattleBottom',
  width: screenWidth,
  height: 132,
  children: [
    image('page_head', { x: -20, y: 0, width: screenWidth + 40, height: 240 }, { flip: 'y' }),
    // Seen during the fight, when the other buttons are gone.
    image('arena_finds', { x: 200, y: 24, width: 500, height: 100 }),
    button('backBtn', '撤退', 'coral', { x: 22, y: 30, width: 150, height: 88 }),
    button('chooseBtn', '一键上阵', 'lagoon', { x: 190, y: 30, width: 220, height: 88 }),
    button('startBtn', '开战', 'amber', { x: 430, y: 26, width: 268, height: 96 }),
  ],
  transitions: [
    {
      name: 't0',
      tracks: [
        track('startBtn', 'y', [0, 26, 'quadIn'], [0.2, 26 + away]),
        track('chooseBtn', 'y', [0, 30, 'hold'], [0.04, 30, 'quadIn'], [0.24, 30 + away]),
      ],
    },
  ],
};

/** Which type beats which, for those who choose their team. */
const typeCircle: ComponentDef = {
  name: 'BattleTypes',
  width: 330,
  height: 52,
  opaque: false,
  children: [
    image('pill_ink', { x: 0, y: 0, width: 330, height: 52 }, { alpha: 0.75 }),
    title('克制', { x: 12, y: 4, width: 64, height: 42 }, { size: 24, colour: tone.gold, outline: undefined }),
    ...[1, 2, 3, 1].flatMap((type, i): ChildDef[] => [
      image(battleTypePicture(type, 'icon'), { x: 84 + i * 62, y: 7, width: 38, height: 38 }),
      ...(i < 3 ? [image('chevron_right', { x: 125 + i * 62, y: 15, width: 17, height: 22 })] : []),
    ]),
  ],
};

// --- The start

const banner = { middle: 332, hidden: { visible: false, touchable: false } };

/** Comes with a star, says which fight it is, and leaves the field to the fighters. */
const startSigns: ChildDef[] = [
  image(
    'clash',
    { x: 230, y: banner.middle - 130, width: 260, height: 260 },
    { name: 'startStar', pivot: [0.5, 0.5], follow: share, ...banner.hidden },
  ),
  image(
    'ribbon',
    { x: 110, y: banner.middle - 52, width: 500, height: 116 },
    { name: 'startRibbon', pivot: [0.5, 0.5], follow: share, ...banner.hidden },
  ),
  title(
    '第1-1关',
    { x: 190, y: banner.middle - 46, width: 340, height: 96 },
    {
      name: 'chapterText',
      size: 50,
      outline: ribbonLine,
      fit: 'shrink',
      pivot: [0.5, 0.5],
      follow: share,
      ...banner.hidden,
    },
  ),
];

const seen = (child: string) => track(child, 'visible', [0, true], [1.1, false]);

const leaves = (child: string) => [seen(child), track(child, 'alpha', [0, 1, 'hold'], [0.92, 1], [1.1, 0])];

const battleDlg: ComponentDef = {
  name: 'BattleDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    component('BattleField', { name: 'field', ...fullScreen, follow: stretch }),
    ground('area', fullScreen, { follow: stretch }),
    ...sides.flatMap((side) => rows.map((_, row) => ringAt(side, row))),
    component('BattleTypes', { name: 'n24', x: 195, y: 194, width: 330, height: 52, touchable: false }),
    ...startSigns,
    ...places,
    anchor('effectNode', 360, 860, { follow: share }),
    component('BattleBottom', {
      name: 'bottomPart',
      x: 0,
      y: screenHeight - 132,
      width: screenWidth,
      height: 132,
      follow: [{ y: 'bottom' }],
    }),
    component('BattleTop', { name: 'topPart', x: 0, y: 0, width: screenWidth, height: 186 }),
  ],
  transitions: [
    {
      name: 'topPart',
      tracks: [
        {
          child: 'topPart',
          prop: 'y',
          // Out of the sign's way and back to where it was: the code says where that is.
          keys: [
            { at: 0, value: 0, label: 'y', ease: 'quadIn' },
            { at: 0.24, value: -190, ease: 'hold' },
            { at: 1.2, value: -190, ease: 'quadOut' },
            { at: 1.45, value: 0, label: 'y' },
          ],
        },
      ],
    },
    {
      name: 'battleStartAnim',
      tracks: [
        ...['startStar', 'startRibbon', 'chapterText'].flatMap(leaves),
        track('n24', 'alpha', [0, 1], [0.12, 0, 'hold'], [0.95, 0], [1.1, 1]),
        ...grow('startStar', [0, 0.2, 'backOut'], [0.26, 1, 'linear'], [1.1, 1.1]),
        track('startStar', 'rotation', [0, -40, 'quadOut'], [0.3, 0, 'linear'], [1.1, 12]),
        track('startRibbon', 'scaleX', [0, 0.1, 'hold'], [0.08, 0.1, 'backOut'], [0.34, 1]),
        ...grow('chapterText', [0, 0, 'hold'], [0.2, 1.7, 'backOut'], [0.44, 1]),
      ],
      sounds: [{ at: 0.2, sound: 'sound/blow_heavy.wav' }],
    },
  ],
};

export const fieldComponents: ComponentDef[] = [far, crowd, field, cup, topPart, bottomPart, typeCircle, battleDlg];
