import { light, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, leaf, type Pt, points } from '../draw/shapes';
import { dot, lineOf, oval, plain } from '../draw/svg';
import { build, planks } from './parts';

const wood = '#DFA365';
const hay = '#F0C95F';

const band = (x: number): Part => ({
  outline: points(`${x - 10} -78, ${x + 10} -78, ${x + 9} 0, ${x - 9} 0`),
  corner: 4,
  colour: '#8FB7C4',
  over: [-64, -14].map((y) => dot(x, y, 3.6, tone.ink, 0.55)).join(''),
  shadow: [-3, 0],
  light: [3, 0],
});

/** A crate with straw, whose foot stands at 0, 0. */
export function crate(): string {
  const straw = Array.from({ length: 19 }, (_, i): Part => {
    const t = i / 18;
    return {
      outline: leaf(-70 + t * 140, -74, -150 + t * 120 + ((i * 37) % 24) - 12, 28 + ((i * 17) % 12), 13, 0, 0.3),
      colour: i % 2 ? hay : shade(hay, 0.45),
      shadow: [-1, -3],
    };
  });
  const front: Part = {
    outline: points('-84 -80, 84 -80, 76 0, -76 0'),
    corner: 8,
    colour: wood,
    inside: planks(-90, -80, 180, 80, wood, 3),
    shadow: [-9, -6],
    light: [4, 5],
  };
  return (
    build(...straw) +
    build(front, band(-52), band(52)) +
    build({ outline: blob(0, -40, 21, 21), colour: '#FFD27A', shadow: [-3, -4], light: [2, 3] }) +
    lineOf(curl(0, -39, 12, 1.9, 60), '#B8702C', 4)
  );
}

/** The egg that stands in it; its lower end at 0, 0. */
export function boxedEgg(): string {
  const colour = '#FFF0D0';
  const spots: readonly (readonly [number, number, number])[] = [
    [-30, -92, 12],
    [14, -116, 10],
    [34, -76, 13],
    [-12, -56, 11],
    [-44, -52, 8],
  ];
  const egg: Pt[] = blob(0, -66, 58, 68, [
    [-90, 0.06, 40],
    [90, -0.04, 60],
  ]);
  return build({
    outline: egg,
    colour,
    inside:
      spots.map(([x, y, r], i) => oval(x, y, r * 1.15, r, i % 2 ? '#8ED0C6' : '#F9B48A')).join('') +
      `<ellipse cx="-24" cy="-106" rx="8" ry="14" fill="#fff" opacity=".75" transform="rotate(28 -24 -106)"/>`,
    shadow: [-11, -9],
    light: [5, 6],
  });
}

/** What flies when the box bursts. */
export const splinter = (long: boolean) =>
  build({
    outline: long ? points('-34 -8, 30 -10, 36 0, 28 9, -36 8, -28 0') : points('-16 -13, 12 -16, 20 4, 4 15, -18 8'),
    corner: 4,
    colour: wood,
    inside: lineOf('M-40 -1Q0 4 40 -2', shade(wood, 0.6), 3),
    shadow: [-3, -4],
  });

export const eggshell = () =>
  build({
    outline: points('-24 -6, -12 -16, -4 -8, 8 -18, 16 -8, 26 -10, 16 12, 0 18, -16 12'),
    corner: 4,
    colour: '#FFF0D0',
    inside: oval(4, 4, 8, 6, '#8ED0C6'),
    shadow: [-4, -4],
  });

/** A clean burst of light. */
export function burst(radius: number, colour: string): string {
  const rays = 12;
  const star = (r: number, inner: number): Pt[] =>
    Array.from({ length: rays * 2 }, (_, i): Pt => {
      const angle = (i * Math.PI) / rays;
      const k = i % 2 ? r * inner : r * (i % 4 ? 0.84 : 1);
      return [Math.cos(angle) * k, Math.sin(angle) * k];
    });
  const path = (shape: readonly Pt[]) => `M${shape.map(([x, y]) => `${Math.round(x)} ${Math.round(y)}`).join('L')}Z`;
  return plain(path(star(radius, 0.62)), colour) + plain(path(star(radius * 0.72, 0.66)), light(colour, 1.6));
}
