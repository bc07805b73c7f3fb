import { speciesOf } from '../art/creatures/species';
import { bonelessSpecies, type FossilKind, fossilId } from '../art/fossils/sizes';

/** What is special about a species. Its looks and its name stand with the art; all else follows from formulas. */
export interface Species {
  id: number;
  /** 1 shield beats 2 claw, claw beats 3 wing, wing beats shield. */
  battleType: 1 | 2 | 3;
  /** Bones of its skeleton: one skull, trunks and tails. */
  bones: readonly [skull: number, trunk: number, tail: number];
  /** Who moves first in a fight. Around 100. */
  speed: number;
  /** Only holy species: the skill they fight with. */
  skill?: string;
}

/** In the order in which players meet them: two for each dig level, then the holy ones of the fishing waters. */
export const species: readonly Species[] = [
  { id: 1, battleType: 1, bones: [1, 1, 1], speed: 100 },
  { id: 2, battleType: 2, bones: [1, 1, 1], speed: 94 },
  { id: 3, battleType: 3, bones: [1, 2, 1], speed: 106 },
  { id: 4, battleType: 1, bones: [1, 2, 2], speed: 92 },
  { id: 5, battleType: 2, bones: [1, 3, 2], speed: 90 },
  { id: 6, battleType: 3, bones: [1, 3, 3], speed: 110 },
  { id: 7, battleType: 1, bones: [1, 4, 3], speed: 98 },
  { id: 8, battleType: 2, bones: [1, 4, 4], speed: 93 },
  { id: 9, battleType: 3, bones: [1, 5, 4], speed: 108 },
  { id: 10, battleType: 1, bones: [1, 6, 5], speed: 102 },
  { id: 100, battleType: 2, bones: [1, 2, 1], speed: 105, skill: '100' },
  { id: 101, battleType: 3, bones: [1, 2, 1], speed: 107, skill: '101' },
  { id: 102, battleType: 1, bones: [1, 2, 1], speed: 96, skill: '102' },
  { id: 103, battleType: 2, bones: [1, 2, 1], speed: 99, skill: '103' },
  { id: 104, battleType: 3, bones: [0, 0, 0], speed: 110, skill: '110' },
];

export const nameOf = (id: number) => speciesOf(id).name;
export const isHoly = (id: number) => id >= 100;
export const ordinary = species.filter((one) => !isHoly(one.id));
export const holy = species.filter((one) => isHoly(one.id));
export const boneless = bonelessSpecies;
/** The holy species that nobody digs up: it comes with the seventh day, the golden egg and the New-Year market. */
export const stormSpecies = 104;

/** The id of a species at a level: 10011 is the first of all. */
export const vornId = (id: number, level: number) => 10000 + id * 10 + level;

/** Fossil ids of a species with the number of slots that its skeleton has for them. */
export function skeleton(one: Species): [fossil: number, slots: number][] {
  return one.bones
    .map((slots, i): [number, number] => [fossilId(one.id, (i + 1) as FossilKind), slots])
    .filter(([, slots]) => slots > 0);
}
