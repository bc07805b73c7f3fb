import {
  type Area,
  areaPicture,
  type BuildingKind,
  type BuildingStage,
  buildingPicture,
  habitatsOfArea,
  img,
} from '../names';
import type { ConfigSections, LevelPicture, PageEntry, PageTheme } from './types';

/** Pages are drawn higher than the screen: what lies above is sky. */
const pageWidth = 720;
const pageHeight = 1600;
/** Where visitors walk, seen from the page's top. They keep up to 55 to either side. */
const road = 1320;

/** The park's parts in the order in which they open. Each begins with the gate or a store, five habitats follow. */
const areas: { name: string; area: Area; opening: string }[] = [
  { name: '大门广场', area: 'meadow', opening: 'gate' },
  { name: '沙漠区', area: 'desert', opening: 'gift' },
  { name: '雪原区', area: 'snow', opening: 'ice' },
];

/** Each habitat of an area has a look of its own. */
const habitatTheme = (area: Area, n: number) => `theme_${area}${n ? n + 1 : ''}`;

/** What a habitat gets beside its garland as it grows: children of its page, and where their pictures stand. */
const finery = [
  { name: 'flags', theme: 'flags' },
  { name: 'lamps', theme: 'lamps' },
  { name: 'board.crown', theme: 'crowns' },
  { name: 'balloons', theme: 'balloons' },
];

const layout = areas.flatMap(({ name, area, opening }, i): PageEntry[] => {
  const first: PageEntry = {
    type: i === 0 ? 1 : 3,
    name,
    card: img(areaPicture(area)),
    theme: `theme_${opening}`,
    element: [{ name: i === 0 ? 'ticketLobby.build.icon' : 'store.build.icon', theme: `stages_${opening}` }],
    construct: `construct_${area}`,
    path: i === 0 ? 'path_gate' : 'path',
    stop: i === 0 ? undefined : 'stop_store',
    enter: i === 0 ? undefined : 'enter_store',
  };
  const habitats = Array.from(
    { length: habitatsOfArea },
    (_, n): PageEntry => ({
      type: 2,
      theme: habitatTheme(area, n),
      element: [{ name: 'garland', theme: `garlands_${area}` }, ...finery],
      construct: `construct_${area}`,
      path: 'path',
      stop: 'stop_habitat',
    }),
  );
  return [first, ...habitats];
});

const habitatNames: Record<Area, [res: string, name: string]> = {
  meadow: ['MeadowPage', '草地围栏'],
  desert: ['DesertPage', '沙漠围栏'],
  snow: ['SnowPage', '雪原围栏'],
};
const habitatThemes = Object.fromEntries(
  areas.flatMap(({ area }) =>
    Array.from({ length: habitatsOfArea }, (_, n): [string, PageTheme] => {
      const [res, name] = habitatNames[area];
      return [habitatTheme(area, n), { res: `${res}${n ? n + 1 : ''}`, name }];
    }),
  ),
);

/** Flags come with the second stage, lamps with the third, a second storey with the fourth. */
const stages = (kind: BuildingKind, ...from: [number, number, number]): LevelPicture[] =>
  [1, ...from].map((minLv, i, all) => ({
    minLv,
    maxLv: (all[i + 1] ?? 1000) - 1,
    res: img(buildingPicture(kind, (i + 1) as BuildingStage)),
  }));

/** A picture that is there from a level on. */
const from = (minLv: number, picture: string): LevelPicture[] => [{ minLv, maxLv: 1000, res: img(picture) }];

const point = (x: number, flag = 1) => ({ x, y: road, flag });
const drift = (speed: number) => ({
  horizontal: { min: -60, max: 60 },
  vertical: { min: -8, max: 8 },
  speed: { min: speed, max: 2 * speed },
});

export const pages: Pick<ConfigSections, 'SceneCfg'> = {
  SceneCfg: {
    building: {
      layout,
      defaultWidth: pageWidth,
      defaultHeight: pageHeight,
      construct_default: { type: 4, theme: 'theme_construction' },

      theme_gate: { res: 'GatePage', name: '售票厅' },
      theme_gift: { res: 'GiftPage', name: '纪念品店' },
      theme_ice: { res: 'IcePage', name: '冷饮店' },
      ...habitatThemes,
      construct_meadow: { type: 4, theme: 'theme_construction' },
      construct_desert: { type: 4, theme: 'theme_construction_desert' },
      construct_snow: { type: 4, theme: 'theme_construction_snow' },
      theme_construction: { res: 'ConstructionPage', name: '施工中' },
      theme_construction_desert: { res: 'DesertConstructionPage', name: '施工中' },
      theme_construction_snow: { res: 'SnowConstructionPage', name: '施工中' },

      stages_gate: stages('lobby', 4, 8, 12),
      stages_gift: stages('gift', 5, 10, 15),
      stages_ice: stages('ice', 5, 10, 15),

      // Something new with each star.
      garlands_meadow: from(6, 'garland_meadow'),
      garlands_desert: from(6, 'garland_desert'),
      garlands_snow: from(6, 'garland_snow'),
      flags: from(11, 'habitat_flags'),
      lamps: from(16, 'habitat_lamps'),
      crowns: from(21, 'habitat_crown'),
      balloons: from(26, 'habitat_balloons'),

      // Visitors come in from far off the screen: the queue begins at the ticket window, and may reach back to there.
      path_gate: [[point(-450), point(60), point(330, 8), point(660)]],
      path: [[point(60), point(360), point(660)]],
      stop_habitat: [
        [
          // Nobody stops before the sign: it is the habitat's door.
          { left: 300, right: 470 },
          { left: 480, right: 660 },
        ],
      ],
      stop_store: [[{ left: 390, right: 560 }]],
      // A detour along the shop's counter.
      enter_store: [
        [
          { x: 200, y: road - 40 },
          { x: 290, y: road - 95 },
          { x: 430, y: road - 95 },
          { x: 520, y: road - 40 },
        ],
      ],
    },
    cloudsAnim: { cloud_1: drift(6), cloud_2: drift(9) },
    moneyAddInterval: 1,
    habitatMoneyAddInterval: 5,
  },
};
