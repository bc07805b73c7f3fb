import { speciesOf } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { shade, tone } from '../draw/colour';
import { drawDoll } from '../draw/doll';
import { drawGroups, type Part } from '../draw/parts';
import { blob, curl, leaf, n1, points } from '../draw/shapes';
import { at, lineOf } from '../draw/svg';
import type { Look } from '../people/looks';
import { personDoll } from '../people/person';

/** Who stands behind a counter; to be clipped to the window. Feet at 0, 0. */
export const keeper = (look: Look) => drawDoll(personDoll(look), { skins: { face: 'happy' } });

/** A cuddly vorn, as the shop sells it. */
export const plush = (species: number, scale: number) =>
  at(drawDoll({ ...vornDoll(speciesOf(species), 1), line: 3.4 }, { skins: { eyes: 'happy' } }), 0, 0, scale);

const scoop = (x: number, y: number, r: number, colour: string): Part => ({
  outline: blob(x, y, r, r * 0.88, [
    [-90, 0.1, 30],
    [150, 0.07, 18],
    [30, 0.07, 18],
    [90, 0.06, 16],
  ]),
  colour,
  shadow: [-r * 0.2, -r * 0.3],
  light: [r * 0.14, r * 0.2],
});

/** An ice-cream cone, its tip at 0, 0. */
export function cone(size: number, colours: readonly string[]): string {
  const wafer: Part = {
    outline: points(`${-size * 0.5} ${-size * 1.1}, ${size * 0.5} ${-size * 1.1}, 0 0`),
    corner: size * 0.1,
    colour: '#E9A862',
    inside: [-0.5, 0, 0.5]
      .map((k) =>
        lineOf(
          `M${n1((k - 0.5) * size)} ${n1(-size * 1.2)}l${n1(size)} ${n1(size)}M${n1((k + 0.5) * size)} ${n1(-size * 1.2)}l${n1(-size)} ${n1(size)}`,
          '#C98442',
          size * 0.06,
        ),
      )
      .join(''),
    shadow: [-size * 0.18, 0],
  };
  const heap: readonly (readonly [number, number])[] =
    colours.length > 2
      ? [
          [-0.34, -1.34],
          [0.34, -1.34],
          [0, -1.92],
        ]
      : colours.map((_, i) => [0, -1.38 - i * 0.72] as const);
  const balls = heap.map(([x, y], i) =>
    scoop(x * size, y * size, size * (colours.length > 2 ? 0.46 : 0.56), colours[i]),
  );
  const [x, y] = heap[heap.length - 1];
  const cherry: Part = {
    outline: blob(x * size + 2, (y - 0.62) * size, size * 0.15, size * 0.15),
    colour: tone.red,
    shadow: [-1, -2],
  };
  return drawGroups([[wafer, ...balls, cherry]], 3.4);
}

/** Two loops, two ends and a knot. */
export function bow(size: number, colour: string): string {
  const loop = (angle: number, length: number): Part => ({
    outline: leaf(0, 0, angle, length * size, size * 0.72, 0, 0.95),
    colour,
    inside: `<g opacity=".6">${lineOf(curl(Math.cos((angle * Math.PI) / 180) * size * 0.62, Math.sin((angle * Math.PI) / 180) * size * 0.62, size * 0.2, 1.3, angle), shade(colour, 1), size * 0.07)}</g>`,
    shadow: [-size * 0.07, -size * 0.12],
    light: [size * 0.05, size * 0.08],
  });
  const end = (angle: number): Part => ({
    outline: leaf(0, 0, angle, size * 0.9, size * 0.34, 0, 0.9),
    colour: shade(colour, 0.4),
  });
  const knot: Part = { outline: blob(0, 0, size * 0.24, size * 0.22), colour, shadow: [-2, -3], soft: 0.5 };
  return drawGroups([[end(148), end(32), loop(-156, 1.15), loop(-24, 1.15), knot]], 3.6);
}

/** A postcard, a mug and a key ring fill a shelf. */
export function shelf(x: number, y: number, width: number): string {
  const colours = ['#F0715A', '#FFC83F', '#57B9E2', '#8ED0C6', '#F58FA0'];
  const count = Math.floor(width / 20);
  const things = Array.from({ length: count }, (_, i): Part => {
    const cx = x + 10 + i * 20;
    const high = 12 + ((i * 7) % 9);
    return {
      outline: points(`${cx - 7} ${y}, ${cx - 6} ${y - high}, ${cx + 6} ${y - high}, ${cx + 7} ${y}`),
      corner: 4,
      colour: colours[i % 5],
      bare: true,
    };
  });
  return drawGroups([things], 2) + lineOf(`M${x} ${y + 2}h${width}`, '#C98A5A', 5);
}
