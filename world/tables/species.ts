import { bonelessSpecies, type FossilKind, fossilId } from '../art/fossils/sizes';
import type { Growth } from '../names';

/** What is special about a species. Everything else about its vorns follows from formulas in `creatures.ts`. */
export interface Species {
  id: number;
  name: string;
  /** 1 shield beats 2 claw, claw beats 3 wing, wing beats shield. */
  battleType: 1 | 2 | 3;
  /** Bones of its skeleton: skulls, trunks and tails. The third kind lies only in some digs, so it stays rare. */
  bones: readonly [skull: number, trunk: number, tail: number];
  /** Who moves first in a fight. Around 100. */
  speed: number;
  /** Size of the grown-up figure: height without scale, and width of its shadow. */
  tall: number;
  wide: number;
  /** Only holy species: the skill they fight with. */
  skill?: string;
}

/** In the order in which players meet them: two for each dig level, then the holy ones of the fishing waters. */
export const species: readonly Species[] = [
  { id: 1, name: '嫩叶沃恩', battleType: 1, bones: [1, 1, 1], speed: 100, tall: 170, wide: 130 },
  { id: 2, name: '石角沃恩', battleType: 2, bones: [1, 1, 1], speed: 94, tall: 165, wide: 140 },
  { id: 3, name: '短尾沃恩', battleType: 3, bones: [2, 1, 1], speed: 106, tall: 140, wide: 120 },
  { id: 4, name: '长颈沃恩', battleType: 1, bones: [2, 2, 1], speed: 92, tall: 200, wide: 140 },
  { id: 5, name: '甲背沃恩', battleType: 2, bones: [3, 2, 1], speed: 90, tall: 130, wide: 140 },
  { id: 6, name: '快爪沃恩', battleType: 3, bones: [3, 3, 1], speed: 110, tall: 165, wide: 100 },
  { id: 7, name: '帆背沃恩', battleType: 1, bones: [3, 3, 2], speed: 98, tall: 145, wide: 140 },
  { id: 8, name: '锤尾沃恩', battleType: 2, bones: [4, 3, 2], speed: 93, tall: 130, wide: 150 },
  { id: 9, name: '羽冠沃恩', battleType: 3, bones: [4, 4, 2], speed: 108, tall: 175, wide: 100 },
  { id: 10, name: '巨颚沃恩', battleType: 1, bones: [5, 5, 2], speed: 102, tall: 180, wide: 130 },
  { id: 100, name: '圣焰沃恩', battleType: 2, bones: [2, 1, 1], speed: 105, tall: 180, wide: 130, skill: '100' },
  { id: 101, name: '圣雾沃恩', battleType: 3, bones: [2, 1, 1], speed: 107, tall: 180, wide: 130, skill: '101' },
  { id: 102, name: '圣泉沃恩', battleType: 1, bones: [2, 1, 1], speed: 96, tall: 180, wide: 130, skill: '102' },
  { id: 103, name: '圣霜沃恩', battleType: 2, bones: [2, 1, 1], speed: 99, tall: 180, wide: 130, skill: '103' },
  { id: 104, name: '圣岚沃恩', battleType: 3, bones: [0, 0, 0], speed: 110, tall: 180, wide: 130, skill: '110' },
];

export const isHoly = (id: number) => id >= 100;
export const ordinary = species.filter((one) => !isHoly(one.id));
export const holy = species.filter((one) => isHoly(one.id));
export const boneless = bonelessSpecies;
/** The holy species that nobody digs up: it comes with the seventh day, the golden egg and the New-Year market. */
export const stormSpecies = 104;

export const topLevel = (id: number) => (isHoly(id) ? 4 : 6);
/** The id of a species at a level: 10011 is the first of all. */
export const vornId = (id: number, level: number) => 10000 + id * 10 + level;

/** How large a cub and a young vorn stand beside a grown-up one. */
export const growthSize: Record<Growth, number> = { 1: 0.52, 2: 0.76, 3: 1 };

/** Fossil ids of a species with the number of slots that its skeleton has for them. */
export function skeleton(one: Species): [fossil: number, slots: number][] {
  return one.bones
    .map((slots, i): [number, number] => [fossilId(one.id, (i + 1) as FossilKind), slots])
    .filter(([, slots]) => slots > 0);
}
