import { habitatsOfArea } from '../../world/names';

/** The gate or a store, and the habitats behind it. */
export const pagesOfArea = 1 + habitatsOfArea;

/** The first page of the part of the park where that page lies. */
export function areaHeadOf(index: number): number {
  return index - (index % pagesOfArea);
}

/** Which part of the park that page lies in: the first is 0. */
export const areaOf = (index: number): number => Math.floor(index / pagesOfArea);
