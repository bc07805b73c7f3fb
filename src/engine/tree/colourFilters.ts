import { ColorMatrixFilter, canDraw } from '../pixi';

/** Twenty numbers, four rows of five: how each colour channel comes from the four old ones, plus an offset of 0 to 255. */
export type ColourMatrix = readonly number[];

/** The pixi filters for a list of colour matrices; none where nothing can be drawn. */
export function colourFilters(matrices: readonly ColourMatrix[] | null): ColorMatrixFilter[] {
  if (!matrices || !canDraw()) return [];
  return matrices.map((matrix) => {
    const filter = new ColorMatrixFilter({ resolution: 'inherit' });
    // pixi measures colours from 0 to 1, offsets included.
    filter.matrix = matrix.map((value, i) => (i % 5 === 4 ? value / 255 : value)) as typeof filter.matrix;
    return filter;
  });
}
