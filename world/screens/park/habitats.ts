import { nestFoot, nestSize } from '../../art/buildings/index';
import { boardFace, boardSize } from '../../art/buildings/signs';
import { balloonsSize, crownSize, flagsSize, garlandSize, lampsSize } from '../../art/scenery/festive';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { type Area, ui } from '../../names';
import {
  brightFigure,
  component,
  emptied,
  hand,
  image,
  picture,
  redDot,
  title,
  touchArea,
  track,
} from '../pieces/index';
import { adrift } from './adrift';
import { clouds, frontFence, parkPage, place, prop } from './land';
import { ropeway, wheel } from './landmarks';
import { water } from './water';

/**
 * Where creatures are seen, as far as their feet may go from the back fence to the front one. To the sides each keeps its face in
 * it, so that nobody looks out from behind the sign or stands half outside the page.
 */
const zone = { x: 250, y: 890, width: 464, height: 260 };
/** Between the back fence and the sign, unless the nest is there: nobody stands before that. */
const ledge = { y: 890, height: 74 };

/** Empty until the habitat has grown. */
const finery = (name: string, x: number, y: number, size: { width: number; height: number }): ChildDef => ({
  type: 'loader',
  name,
  x,
  y,
  ...size,
  fit: 'stretch',
  touchable: false,
});

/** The sign of a habitat: who lives there, what that brings, and the till. Code hides the till while it is empty. */
const board: ComponentDef = {
  name: 'HabitatBoard',
  ...boardSize,
  pivot: [0.5, 1],
  opaque: false,
  children: [
    image('habitat_board', { x: 0, y: 0, ...boardSize }, { touchable: false }),
    touchArea('board', boardFace),
    picture('vornIcon', { x: 14, y: 14, width: 68, height: 68 }, { url: ui('vorn_4_1_icon') }),
    title(
      '长颈',
      { x: 90, y: 14, width: 136, height: 38 },
      { name: 'vornName', align: 'left', size: 30, outline: '#7A4330', fit: 'shrink', touchable: false },
    ),
    image('icon_popularity', { x: 88, y: 50, width: 36, height: 36 }, { touchable: false }),
    brightFigure(
      '+128',
      { x: 126, y: 50, width: 100, height: 36 },
      { name: 'popular', align: 'left', size: 26, outline: '#7A4330', fit: 'shrink', touchable: false },
    ),
    component('IncomeBar', { name: 'incomeBtn', x: 12, y: 82, width: 214, height: 72 }),
    // Rises from the sign's upper edge: over its words nobody could read it.
    component('IncomeFlyer', { name: 'incomeAnim', x: 22, y: -34, touchable: false }),
    finery('crown', (boardSize.width - crownSize.width) / 2, -46, crownSize),
    redDot('redPoint', 226, 14),
    hand('hand', 150, 60, { visible: false }),
  ],
  transitions: [emptied],
};

/** Someone in the nest looks out and makes it shake, until there is room in the habitat. */
const waiting: NonNullable<ComponentDef['transitions']> = [
  {
    name: 'trans',
    tracks: [
      track(
        'home',
        'rotation',
        [0, 0, 'sineInOut'],
        [0.1, -2.4, 'sineInOut'],
        [0.24, 2.2, 'sineInOut'],
        [0.38, -1.6, 'sineInOut'],
        [0.5, 0, 'hold'],
        [2.4, 0],
      ),
      track('homeEyes', 'alpha', [0, 1, 'hold'], [1.3, 0, 'hold'], [1.42, 1, 'hold'], [2.4, 0]),
    ],
  },
];

interface Scene {
  sky: ChildDef[];
  /** Middle of the nest's foot. */
  nest: readonly [x: number, y: number];
  behind: ChildDef[];
  /** Low things only, none in the middle: vorns walk behind them, and the newborn appear there. */
  among: ChildDef[];
  front: ChildDef[];
}

/** Water lies before the creatures: they would walk on it as on a carpet. Ice bears them. */
const shore = 1186;

/** Behind the fence, with its till above the heads of those who look at the creatures. */
const boardAt = { x: 14, y: 978 };

/**
 * What is to be seen far away, in the sky of tall phones, on the first, third and fifth page of a part of the park. The others
 * have a heap of clouds.
 */
const horizons: Record<Area, readonly [ChildDef[], ChildDef[], ChildDef[]]> = {
  meadow: [[prop('giant', 566, 606, { flip: true })], [prop('tower', 236, 786)], [wheel(250, 690)]],
  desert: [
    [prop('tower_clay', 236, 786, { flip: true }), ropeway(206, 424)],
    [prop('tower_clay', 236, 786)],
    [prop('giant_clay', 462, 566, { flip: true })],
  ],
  snow: [
    [prop('ice_hotel', 318, 660)],
    [prop('tower_snow', 236, 786, { flip: true }), ropeway(246, 420)],
    [prop('tower_snow', 484, 786, { flip: true })],
  ],
};

function horizon(area: Area, index: number, nestX: number): ChildDef[] {
  const left = nestX > 300;
  return index % 2 ? [prop('cumulus', left ? 200 : 520, 590, { flip: left })] : horizons[area][index / 2];
}

function habitat(name: string, area: Area, { nest: [x, y], ...scene }: Scene, index: number): ComponentDef {
  const home: ChildDef[] = [
    {
      type: 'loader',
      name: 'home',
      url: ui(`nest_${area}`),
      fit: 'stretch',
      x: x - nestFoot.x,
      y: y - nestFoot.y,
      ...nestSize,
      pivot: [0.5, nestFoot.y / nestSize.height],
    },
    image(
      'nest_eyes',
      { x: x - 28, y: y - 52, width: 56, height: 34 },
      { name: 'homeEyes', alpha: 0, touchable: false },
    ),
  ];
  return parkPage({
    name,
    ground: area,
    mirrored: index % 2 === 1,
    ...scene,
    sky: [...horizon(area, index, x), ...scene.sky],
    behind: [
      place('vornZone', zone.x, zone.y, zone.width, zone.height),
      place('vornLedge', x < 300 ? zone.x : 10, ledge.y, x < 300 ? 0 : zone.x - 10, ledge.height),
      ...scene.behind,
      finery('flags', 0, 646, flagsSize),
      finery('balloons', 0, 560, balloonsSize),
      ...home,
    ],
    front: [
      finery('lamps', 0, 1236 - lampsSize.height, lampsSize),
      component('HabitatBoard', { name: 'board', ...boardAt }),
      frontFence(area),
      finery('garland', 0, 1178, garlandSize),
      ...scene.front,
    ],
    transitions: waiting,
  });
}

const meadows: Scene[] = [
  {
    sky: [adrift('balloon_blue', 250, 520), ...clouds([436, 508], [640, 612])],
    nest: [580, 912],
    behind: [
      prop('tree_round', 86, 896, { scale: 1.2 }),
      prop('cycad', 196, 886, { scale: 0.86 }),
      prop('reed', 452, 872, { scale: 0.6 }),
      prop('tree_gold', 676, 884, { scale: 1.1 }),
      ...water('pond', 430, shore),
    ],
    among: [prop('boulder', 556, 1196), prop('bank', 310, 1172), prop('boulders', 640, 1092, { scale: 0.8 })],
    front: [prop('bush', 664, 1226)],
  },
  {
    sky: [prop('sun', 206, 556), ...clouds([470, 500], [610, 600])],
    nest: [150, 908],
    behind: [
      prop('tree_gold', 64, 876, { scale: 0.9 }),
      prop('tree_round', 400, 880, { scale: 0.9 }),
      prop('tree_round', 640, 898, { scale: 1.25, flip: true }),
      ...water('pond_wide', 500, shore),
    ],
    among: [prop('log', 345, 980), prop('bank', 664, 1176, { flip: true }), prop('boulder', 330, 1192)],
    front: [prop('fern', 676, 1228)],
  },
  {
    sky: [adrift('flyers', 280, 500), ...clouds([140, 560], [560, 520])],
    nest: [372, 906],
    behind: [
      prop('cycad', 76, 884, { scale: 0.95 }),
      prop('cycad', 200, 868, { scale: 0.74, flip: true }),
      prop('ammonite', 610, 912, { scale: 0.9 }),
    ],
    among: [prop('trough', 560, 1030), prop('fern', 470, 924), prop('boulders', 215, 930, { scale: 0.8 })],
    front: [prop('bush', 420, 1228), prop('fern', 660, 1228)],
  },
  {
    sky: [prop('sun', 500, 540), ...clouds([250, 520], [90, 610])],
    nest: [600, 908],
    behind: [
      prop('tree_round', 90, 890, { scale: 1.1 }),
      prop('tree_gold', 190, 876, { scale: 0.86 }),
      prop('tree_round', 340, 872, { scale: 0.8, flip: true }),
      ...water('pond', 430, shore),
    ],
    among: [prop('bank', 312, 1172), prop('boulder', 556, 1196), prop('log', 620, 1120), prop('flower_bed', 215, 928)],
    front: [prop('bush', 654, 1230)],
  },
  {
    sky: [adrift('balloon_blue', 560, 500), adrift('balloon', 450, 580, 0.6), ...clouds([640, 600], [400, 650])],
    nest: [140, 910],
    behind: [
      prop('tree_gold', 330, 880, { scale: 1.1 }),
      prop('tree_gold', 440, 868, { scale: 0.8 }),
      prop('cycad', 640, 890, { scale: 0.9 }),
      ...water('pond_wide', 480, shore),
    ],
    among: [
      prop('boulders', 660, 1060, { scale: 0.9, flip: true }),
      prop('fern', 306, 1176),
      prop('trough_flowers', 470, 1140),
    ],
    front: [prop('fern', 664, 1228)],
  },
];

const deserts: Scene[] = [
  {
    sky: [adrift('flyers', 520, 480), ...clouds([150, 520], [610, 600])],
    nest: [580, 910],
    behind: [
      prop('palm', 108, 892, { scale: 1.05 }),
      prop('palm', 214, 872, { scale: 0.76, flip: true }),
      prop('cactus_small', 420, 876, { scale: 0.8 }),
      ...water('oasis', 440, shore),
    ],
    among: [prop('agave', 290, 1180), prop('boulders_clay', 640, 1090)],
    front: [prop('bush_dry', 660, 1230)],
  },
  {
    sky: [prop('sun', 240, 550), ...clouds([500, 500], [90, 620])],
    nest: [140, 908],
    behind: [
      prop('cactus', 330, 884),
      prop('palm', 650, 886, { scale: 1.1, flip: true }),
      prop('ribs', 520, 930, { scale: 0.9 }),
    ],
    among: [prop('agave', 640, 1110), prop('boulders_clay', 262, 930, { scale: 0.7 })],
    front: [prop('agave', 670, 1228)],
  },
  {
    sky: [adrift('balloon', 180, 540), ...clouds([400, 560], [600, 490])],
    nest: [380, 906],
    behind: [
      prop('cactus', 90, 892, { scale: 1.1 }),
      prop('bush_dry', 200, 870),
      prop('palm', 570, 876, { scale: 0.8 }),
      prop('palm', 660, 894, { scale: 1.1, flip: true }),
      ...water('oasis', 520, shore),
    ],
    among: [prop('boulders_clay', 346, 1184, { scale: 0.7 }), prop('agave', 660, 1040), prop('trough', 225, 930)],
    front: [prop('bush_dry', 680, 1230, { scale: 0.7 })],
  },
  {
    sky: [prop('sun', 540, 540), ...clouds([230, 500], [360, 610])],
    nest: [590, 910],
    behind: [
      prop('palm', 102, 890),
      prop('ammonite', 262, 900, { scale: 0.86 }),
      prop('cactus', 420, 878, { scale: 0.9 }),
    ],
    among: [
      prop('flower_bed_desert', 215, 928),
      prop('boulders_clay', 640, 1110, { flip: true }),
      prop('agave', 400, 990),
    ],
    front: [prop('agave', 400, 1228), prop('bush_dry', 670, 1230)],
  },
  {
    sky: [adrift('balloon_blue', 200, 490), adrift('flyers', 130, 590), ...clouds([280, 600], [640, 600])],
    nest: [140, 908],
    behind: [
      prop('palm', 320, 884, { scale: 0.9 }),
      prop('palm', 400, 872, { scale: 0.7, flip: true }),
      prop('cactus', 650, 890, { scale: 1.1 }),
      prop('ribs', 540, 930, { scale: 0.8, flip: true }),
      ...water('oasis', 430, shore),
    ],
    among: [prop('agave', 290, 1180)],
    front: [prop('bush_dry', 650, 1230)],
  },
];

const snows: Scene[] = [
  {
    sky: [adrift('balloon', 560, 470), ...clouds([130, 540], [610, 620])],
    nest: [580, 910],
    behind: [
      prop('fir', 68, 900, { scale: 1.35 }),
      prop('fir', 150, 880, { scale: 1.0 }),
      prop('fir', 420, 872, { scale: 0.86 }),
      prop('ice_pond', 470, 1080),
      prop('snow_vorn', 320, 930),
    ],
    among: [prop('boulders_snow', 640, 1100)],
    front: [prop('bush_snow', 660, 1230)],
  },
  {
    sky: [prop('sun', 220, 540), ...clouds([460, 510], [620, 600])],
    nest: [140, 908],
    behind: [
      prop('fir', 330, 884, { scale: 1.1 }),
      prop('fir', 580, 888, { scale: 1.15 }),
      prop('fir', 660, 906, { scale: 1.4 }),
    ],
    among: [
      prop('crystals', 480, 1000),
      prop('log_snow', 600, 1120),
      prop('crystals', 250, 926, { scale: 0.6, flip: true }),
    ],
    front: [prop('bush_snow', 420, 1230)],
  },
  {
    sky: [adrift('flyers', 520, 500), ...clouds([120, 520], [380, 600])],
    nest: [370, 906],
    behind: [
      prop('fir', 66, 894, { scale: 1.3 }),
      prop('fir', 200, 874, { scale: 0.9 }),
      prop('fir', 640, 896, { scale: 1.3 }),
      prop('ice_pond', 530, 1080),
    ],
    among: [prop('boulders_snow', 215, 930, { scale: 0.8 }), prop('crystals', 650, 1010, { scale: 0.7 })],
    front: [prop('bush_snow', 650, 1230), prop('bush_snow', 420, 1232, { scale: 0.7 })],
  },
  {
    sky: [prop('sun', 520, 540), ...clouds([260, 500], [90, 620])],
    nest: [590, 910],
    behind: [
      prop('fir', 90, 896, { scale: 1.3 }),
      prop('fir', 190, 878),
      prop('fir', 290, 868, { scale: 0.8 }),
      prop('fir', 440, 876, { scale: 0.95 }),
    ],
    among: [
      prop('snow_vorn', 360, 920, { flip: true, scale: 0.9 }),
      prop('crystals', 630, 1110),
      prop('trough', 380, 1000),
    ],
    front: [prop('bush_snow', 400, 1230)],
  },
  {
    sky: [adrift('balloon_blue', 200, 520), adrift('balloon', 300, 590, 0.6), ...clouds([480, 500], [600, 620])],
    nest: [140, 908],
    behind: [
      prop('fir', 340, 880),
      prop('fir', 540, 876, { scale: 0.9 }),
      prop('fir', 650, 900, { scale: 1.35 }),
      prop('ice_pond', 420, 1010),
    ],
    among: [prop('crystals', 600, 1090), prop('boulders_snow', 300, 1120, { scale: 0.8 })],
    front: [prop('bush_snow', 660, 1230)],
  },
];

/** Names of the pages by part of the park: its habitats differ by what stands on them. */
const habitatPages = (area: Area, count = 5) =>
  Array.from(
    { length: count },
    (_, i) => `${{ meadow: 'Meadow', desert: 'Desert', snow: 'Snow' }[area]}Page${i ? i + 1 : ''}`,
  );

const scenes: Record<Area, Scene[]> = { meadow: meadows, desert: deserts, snow: snows };

export const habitatComponents: ComponentDef[] = [
  board,
  ...(['meadow', 'desert', 'snow'] as const).flatMap((area) =>
    scenes[area].map((scene, i) => habitat(habitatPages(area)[i], area, scene, i)),
  ),
];
