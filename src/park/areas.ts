/** The gate or a store, and the habitats behind it. */
export const pagesOfArea = 6;

/** The first page of the part of the park where that page lies. */
export function areaHeadOf(index: number): number {
  return index - (index % pagesOfArea);
}
