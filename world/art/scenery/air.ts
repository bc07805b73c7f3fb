import { shade, tone } from '../draw/colour';
import { curl, dice, points } from '../draw/shapes';
import { lineOf, oval, plain } from '../draw/svg';
import { across, shapes } from './land';

/** What hangs in the sky, each about 0, 0. */
export const sun = () =>
  oval(0, 0, 150, 150, '#FFF6D2', 0.16) + oval(0, 0, 108, 108, '#FFF6D2', 0.2) + oval(0, 0, 70, 70, '#FFF3C4', 0.9);

export const cloud = (long: boolean) =>
  shapes([
    {
      outline: long
        ? points('-92 14, -84 0, -60 -6, -44 -22, -18 -24, -2 -14, 22 -32, 50 -24, 62 -8, 88 -2, 94 12, 40 17, -40 17')
        : points('-70 14, -64 -4, -42 -10, -28 -28, -2 -32, 18 -20, 38 -20, 54 -4, 72 2, 70 14, 30 17, -30 17'),
      colour: '#FFFDF0',
      shadow: [-4, -11],
    },
  ]);

/** A heap of clouds as high as a hill. */
export const cumulus = () =>
  shapes([
    {
      outline: points(
        '-168 34, -160 2, -122 -14, -112 -58, -66 -74, -44 -116, 12 -130, 58 -104, 70 -66, 112 -58, 128 -18, 164 -2, 170 34, 60 42, -60 42',
      ),
      colour: '#FFFDF0',
      shadow: [-12, -20],
      inside:
        lineOf('M-96 -30q20 -34 56 -20', '#F1EBDD', 7) +
        lineOf('M-24 -78q34 -26 62 6', '#F1EBDD', 7) +
        lineOf('M36 -16q28 -24 54 0', '#F1EBDD', 7),
    },
  ]);

export function balloon(colour: string): string {
  const strip = plain('M-8 -40Q-22 0 -5 34H5Q22 0 8 -40Z', tone.cream);
  return (
    lineOf('M-9 30L-5 46M9 30L5 46', '#A8724F', 2) +
    shapes([
      { outline: points('0 -34, 26 -22, 31 2, 9 30, -9 30, -31 2, -26 -22'), colour, inside: strip, shadow: [-7, -4] },
      { outline: points('-7 45, 7 45, 6 55, -6 55'), corner: 2, colour: '#C98F5E', shadow: [-2, 0] },
    ]) +
    lineOf(curl(0, -4, 9, 1.5, 60), shade(colour, 0.7), 3.4)
  );
}

/** Far flyers, long dead elsewhere. */
export const flyers = () =>
  [
    [-34, 6, 1],
    [0, -12, 1.25],
    [36, 10, 0.8],
  ]
    .map(([x, y, s]) => {
      const wings = points('-15 -6, -6 -5, 0 0, 6 -6, 16 -9, 9 -1, 2 4, 0 8, -3 3, -9 0');
      return `<g transform="translate(${x} ${y}) scale(${s})">${shapes([{ outline: wings, colour: '#7FA6A8' }])}</g>`;
    })
    .join('');

/** A bank of clouds as wide as the screen, which goes on at its other edge. */
export function cloudBank([face, belly]: readonly [string, string], seed: number): string {
  const random = dice(seed);
  const puffs = Array.from({ length: 11 }, (_, i) => ({
    x: i * 65.5 + random() * 20,
    y: 100 + (random() - 0.5) * 46,
    r: 50 + random() * 22,
  }));
  const all = (tone: string, drop: number) =>
    puffs.map(({ x, y, r }) => across(x, 90, oval(0, y + drop, r, r * 0.8, tone))).join('');
  return all(belly, 14) + all(face, 0);
}
