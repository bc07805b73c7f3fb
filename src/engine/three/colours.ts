/** "#rrggbb" or "#rrggbbaa" as four numbers from 0 to 1. */
export function parseColour(text: string): [number, number, number, number] {
  const part = (at: number) => Number.parseInt(text.slice(at, at + 2) || 'ff', 16) / 255;
  return [part(1), part(3), part(5), part(7)];
}
