/** Red, green, blue and alpha from 0 to 1. */
export type Colour = readonly [red: number, green: number, blue: number, alpha: number];

/** From "#rrggbb" or "#rrggbbaa". */
export function parseColour(text: string): Colour {
  const part = (at: number) => Number.parseInt(text.slice(at, at + 2) || 'ff', 16) / 255;
  return [part(1), part(3), part(5), part(7)];
}
