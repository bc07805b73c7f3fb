import { drawColours, type Part } from '../draw/parts';
import { dice, type Pt, smooth } from '../draw/shapes';
import { at, oval, plain } from '../draw/svg';

/** Width of a page of the park. What leaves it on one side comes in on the other, since pages stand side by side. */
export const pageWidth = 720;

/** Lit parts without ink line: whatever can't be tapped and doesn't live. */
export const shapes = (parts: readonly Part[]) => drawColours(parts, 0);

/** A wavy height that ends as it began after a page's width; `swings` says how often it rises on the way. */
export function ridge(y: number, height: number, seed: number, swings: readonly number[] = [2, 5]) {
  const random = dice(seed);
  const waves = swings.map((count, i) => ({ count, phase: random() * Math.PI * 2, high: height * 0.6 ** i }));
  return (x: number) =>
    waves.reduce((sum, { count, phase, high }) => {
      return sum + Math.sin((x / pageWidth) * Math.PI * 2 * count + phase) * high;
    }, y);
}

export type Ridge = ReturnType<typeof ridge>;

/** The outline of all that lies below a ridge, down to `bottom`. */
export function under(line: Ridge, bottom: number): string {
  const step = 20;
  const edge: Pt[] = [];
  for (let x = -2 * step; x <= pageWidth + 2 * step; x += step) edge.push([x, line(x)]);
  return `${smooth(edge, false)}V${bottom}H${-2 * step}Z`;
}

export const below = (line: Ridge, bottom: number, colour: string, opacity = 1) =>
  plain(under(line, bottom), colour, opacity);

/** Which places along a page are to be filled. */
export type Keep = (x: number) => boolean;

/** Something that may reach over a page's edge: then it also shows at the other one. */
export function across(x: number, reach: number, svg: string, keep: Keep = () => true): string {
  const copies = [x - pageWidth, x, x + pageWidth].filter((place) => place > -reach && place < pageWidth + reach);
  return copies
    .filter(keep)
    .map((place) => at(svg, place, 0))
    .join('');
}

/** Many small things, strewn evenly enough; `draw` gets the depth, 0 far to 1 near, and dice of its own. */
export function strew(
  count: number,
  seed: number,
  [top, bottom]: readonly [number, number],
  draw: (depth: number, random: () => number, i: number) => string,
): string {
  const random = dice(seed);
  const things = Array.from({ length: count }, (_, i) => {
    // Golden steps keep neighbours apart where plain dice would heap them.
    const x = ((i * 0.618 + random() * 0.14) % 1) * pageWidth;
    const depth = random();
    return { x, depth, svg: draw(depth, random, i) };
  });
  return things
    .sort((a, b) => a.depth - b.depth)
    .map(({ x, depth, svg }) => across(x, 60, at(svg, 0, top + (bottom - top) * depth)))
    .join('');
}

/** The flat shade under whatever stands on the ground. */
export const shadeOn = (width: number, x = 0, y = 1) => oval(x, y, width / 2, width * 0.085, '#23404A', 0.22);
