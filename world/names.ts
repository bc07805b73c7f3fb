/** What tables, screens and art agree to call the world's pictures and figures. */

/** The species whose creature rows exist; 100 and above are holy. */
export const speciesIds = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 100, 101, 102, 103, 104] as const;

/** How many habitats stand in each part of the park, behind its gate or store. */
export const habitatsOfArea = 5;

/** How far a creature has grown: 1 cub, 2 young, 3 adult. */
export type Growth = 1 | 2 | 3;
export function growthOf(species: number, level: number): Growth {
  if (level <= 1) return 1;
  return level <= (species >= 100 ? 2 : 3) ? 2 : 3;
}

/** What a creature wears, so that everybody sees its level. Cubs wear nothing. */
const outfits = ['scarf', 'garland', 'medal', 'cape', 'crown'] as const;
export type Outfit = (typeof outfits)[number];
/** Holy species have fewer levels; their last one has its crown all the same. */
const holyOutfits: readonly Outfit[] = ['garland', 'medal', 'crown'];
const outfitsOf = (species: number) => (species >= 100 ? holyOutfits : outfits);

export const topLevel = (species: number) => outfitsOf(species).length + 1;
export const outfitOf = (species: number, level: number): Outfit | null => outfitsOf(species)[level - 2] ?? null;
/** What creatures of a growth may wear. */
export const wardrobeOf = (species: number, growth: Growth) =>
  outfitsOf(species).filter((_, i) => growthOf(species, i + 2) === growth);

/** Address of a picture in the main package. */
export const ui = (picture: string) => `ui://GameUI/${picture}`;
/** Address of a picture that is a file of its own: large ones, and those that few screens show. */
export const img = (picture: string) => `img/${picture}.png`;

/** All levels of a growth share a figure. What it wears stands behind a #. */
export function vornRig(species: number, level: number): string {
  const outfit = outfitOf(species, level);
  return `rig/vorn_${species}_${growthOf(species, level)}${outfit ? `#${outfit}` : ''}`;
}
export const visitorRig = (name: string) => `rig/visitor_${name}`;

/**
 * Whole figure in a cell, head in a circle, dark outline, the same under water, and the large portrait of the book; then a smaller
 * one before a fight, one after it has fallen, and cubs that laugh or sleep.
 */
export type VornPicture = 'icon' | 'head' | 'dark' | 'deep' | 'portrait' | 'fierce' | 'dizzy' | 'merry' | 'asleep';
export const vornPicture = (species: number, level: number, kind: VornPicture) => `vorn_${species}_${level}_${kind}`;
/** Clothes don't show in the dark, so levels of one growth look alike there. Only the last one promises its crown. */
export function darkPicture(species: number, level: number): string {
  const isTop = level === topLevel(species);
  const first = [1, 2, 3, 4].find((lower) => growthOf(species, lower) === growthOf(species, level))!;
  return vornPicture(species, isTop ? level : first, 'dark');
}
/** The number of a level, in the look of what is worn then. */
export const levelBadge = (species: number, level: number) => `level_${level}_${outfitOf(species, level) ?? 'bare'}`;
export const eggPicture = (species: number) => `egg_${species}`;

/** The large card on which an explorer is presented, by quality from 1. */
export const qualityPoster = (quality: number) => `quality_poster_${quality}`;

/** Fossils: whole bone, small head picture, and the same still buried. */
export const fossilPicture = (fossil: number, kind: 'whole' | 'head' | 'dark') => `fossil_${fossil}_${kind}`;
export const fragmentPicture = (fragment: number, kind: 'real' | 'fake') => `fragment_${fragment}_${kind}`;

export const itemPicture = (item: number) => `item_${item}`;
export const functionPicture = (func: string) => `func_${func}`;
/** The same item for calendars, the shop and the collection, where it shows large. */
export const itemLargePicture = (item: number) => `item_${item}_large`;
/** The wide picture by which the target page announces a function. */
export const functionBanner = (func: string) => `banner_${func}`;
/** The wide card that leads to a side game. */
export const playPicture = (func: string) => `play_${func}`;
export const lockedPlayPicture = (func: string) => `play_${func}_locked`;

/** What park targets and daily missions ask for. */
export type Goal =
  | 'popularity'
  | 'species'
  | 'grow'
  | 'dig'
  | 'lobby'
  | 'habitat'
  | 'store'
  | 'revive'
  | 'coins'
  | 'diamonds'
  | 'stamina'
  | 'event';
export const goalPicture = (goal: Goal) => `goal_${goal}`;

/** The lobby and the stores grow with their level in four stages. */
export type BuildingKind = 'lobby' | 'gift' | 'ice';
export type BuildingStage = 1 | 2 | 3 | 4;
export const buildingPicture = (kind: BuildingKind, stage: BuildingStage) => `${kind}_${stage}`;
/** The parts of the park: each begins with the gate or a store, and has its own habitats. */
export const areas = ['meadow', 'desert', 'snow'] as const;
export type Area = (typeof areas)[number];
export const areaPicture = (area: Area) => `area_${area}`;
/** A habitat of that part of the park, for its dialog. */
export const areaStage = (area: Area) => `stage_${area}`;

export const battleTypePicture = (type: number, kind: 'icon' | 'badge') => `battle_${type}_${kind}`;
export const skillPicture = (skill: string) => `skill_${skill}`;
export const talentPicture = (effect: number, kind: 'open' | 'grey') => `talent_${effect}_${kind}`;
/** What a talent stands on: not yet to be had, to be had, owned. */
export const talentFrame = (battleType: number, state: 'cant' | 'can' | 'has') => `talent_frame_${battleType}_${state}`;

export const digLevelPicture = (level: number) => `ledge_${level}`;
/** The same ground as a wall across the screen. */
export const cliffPicture = (level: number) => `cliff_${level}`;
/** What bursts when something leaves the ground there. */
export const sandEffect = (level: number) => `sand_${level}`;
export const explorerPicture = (kind: number, part: 'head' | 'body') => `explorer_${kind}_${part}`;
/** What swims or drifts in the fishing water, facing left. */
export type Drifting = 'fish_1' | 'fish_2' | 'fish_3' | 'lantern' | 'bottle' | 'turtle';
export const driftingPicture = (what: Drifting) => `drift_${what}`;
export const hopPicture = (effect: 'start' | 'dice' | 'forward' | 'back') => `hop_${effect}`;

/**
 * The picture fonts and their letters. Blows are counted in "hurt" and "crit", with i, b and d for a beaten type, a critical
 * blow and a block; what a vorn is worth stands in "hurt" over pictures and in "worth" on cream, with 人 for popularity and
 * 战 for fighting power.
 */
const glyphSets = { hurt: '+-0123456789ibd人战', crit: '+-0123456789ibd', worth: '+-0123456789人战' };
export type GlyphSet = keyof typeof glyphSets;
export const glyphPicture = (set: GlyphSet, letter: string) => `${set}_${letter}`;
export const glyphPictures = (Object.keys(glyphSets) as GlyphSet[]).flatMap((set) =>
  [...glyphSets[set]].map((letter) => glyphPicture(set, letter)),
);

/** Files that particles and sounds are asked for by. */
export const effectFile = (effect: string) => `effect/${effect}.json`;
export const soundFile = (sound: string) => `sound/${sound}.wav`;
/** The ways in which a frequent sound is played. */
export const takeNames = (sound: string) => [sound, `${sound}_2`, `${sound}_3`];
export const musicFile = (music: string) => `sound/${music}.mp3`;
