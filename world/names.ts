/** What tables, screens and art agree to call the world's pictures and figures. */

/** The species whose creature rows exist; 100 and above are holy. */
export const speciesIds = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 100, 101, 102, 103, 104] as const;

/** How far a creature has grown: 1 cub, 2 young, 3 adult. */
export type Growth = 1 | 2 | 3;
export function growthOf(species: number, level: number): Growth {
  if (level <= 1) return 1;
  return level <= (species >= 100 ? 2 : 3) ? 2 : 3;
}

/** Address of a picture in the main package. */
export const ui = (picture: string) => `ui://GameUI/${picture}`;
/** Address of a picture that is a file of its own: large ones, and those that few screens show. */
export const img = (picture: string) => `img/${picture}.png`;

export const vornRig = (species: number, growth: Growth) => `rig/vorn_${species}_${growth}`;
export const visitorRig = (name: string) => `rig/visitor_${name}`;

/** Whole figure in a cell, head in a circle, dark outline, and the large portrait of the book. */
export type VornPicture = 'icon' | 'head' | 'dark' | 'portrait';
export const vornPicture = (species: number, growth: Growth, kind: VornPicture) => `vorn_${species}_${growth}_${kind}`;
export const eggPicture = (species: number) => `egg_${species}`;

/** Fossils: whole bone, small head picture, and the same still buried. */
export const fossilPicture = (fossil: number, kind: 'whole' | 'head' | 'dark') => `fossil_${fossil}_${kind}`;
export const fragmentPicture = (fragment: number, kind: 'real' | 'fake') => `fragment_${fragment}_${kind}`;

export const itemPicture = (item: number) => `item_${item}`;
export const functionPicture = (func: string) => `func_${func}`;
