import { build, planks } from '../buildings/parts';
import { light, shade, tone } from '../draw/colour';
import { blob, curl, type Pt, points, roundRect, tube } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';

const wood = '#DFA365';

/** The hull, 214 wide, its water line at 0, 0; an old shell is the reel. */
export function hull(): string {
  const side: Pt[] = points('-104 -46, 104 -46, 84 14, 40 26, -40 26, -84 14');
  const reel = build({
    outline: blob(0, -16, 33, 33),
    colour: '#F2A33C',
    shadow: [-4, -6],
    light: [4, 4],
    over: lineOf(curl(0, -15, 21, 2, 60), '#FFF0C8', 6.5),
  });
  return (
    build(
      {
        outline: side,
        corner: 16,
        colour: wood,
        inside: planks(-110, -46, 220, 74, wood, 3),
        shadow: [-8, -10],
        light: [5, 5],
      },
      {
        outline: points('-112 -56, 112 -56, 108 -38, -108 -38'),
        corner: 8,
        colour: tone.coral,
        shadow: [0, -5],
        light: [0, 4],
      },
    ) + reel
  );
}

/** One half of the hook; the other is its mirror. Hangs from 0, 0. */
export const prong = () =>
  build({
    outline: tube(points('2 2, 19 15, 22 33, 8 46, 0 44'), [4.4, 5.6, 5.6, 4.6, 1.6], 18),
    colour: '#C9D8E0',
    shadow: [-2, -2],
    light: [2, 2],
  });

export const sinker = () => build({ outline: blob(0, 0, 11, 12), colour: '#F0A02E', shadow: [-3, -3], light: [2, 2] });

/** What hangs on the sign, one for each cast. */
export const hookMark = () =>
  build({
    outline: tube(points('4 -20, 5 0, 2 14, -9 17, -15 8'), [3.4, 4, 4.4, 4, 2], 18),
    colour: '#C9D8E0',
    shadow: [-2, -2],
  }) + build({ outline: blob(4, -22, 6, 6), colour: '#F0A02E' });

/** A landing stage on piles, 150 wide, its floor at y 0. */
export function jetty(): string {
  const pile = (x: number, height: number) =>
    build({
      outline: points(`${x - 8} 0, ${x + 8} 0, ${x + 7} ${height}, ${x - 7} ${height}`),
      corner: 4,
      colour: '#B97A4B',
      shadow: [-4, 0],
    });
  return (
    pile(18, 88) +
    pile(104, 96) +
    build({
      outline: points('-20 -10, 142 -10, 138 14, -20 14'),
      corner: 6,
      colour: wood,
      inside: lineOf('M24 -12V16M62 -12V16M100 -12V16', shade(wood, 0.6), 3.4),
      shadow: [0, -6],
      light: [0, 4],
    })
  );
}

/** The fish box without its lid; its foot at 0, 0. */
export const basket = () =>
  build({
    outline: points('-48 -56, 48 -56, 41 0, -41 0'),
    corner: 8,
    colour: '#E9B872',
    inside: planks(-50, -56, 100, 56, '#E9B872', 3) + lineOf('M-26 -58L-22 2M26 -58L22 2', shade('#E9B872', 0.5), 4),
    shadow: [-7, -5],
    light: [4, 4],
  });

export const lid = () =>
  build({
    outline: points('-54 -8, 54 -8, 50 9, -50 9'),
    corner: 7,
    colour: tone.teal,
    over: lineOf('M-40 -2H40', light(tone.teal, 1.8), 4, 0.8),
    shadow: [0, -4],
  });

/** The sign over the water on which the casts are counted. */
export function sign(width: number, height: number): string {
  const d = roundRect(8, 16, width - 16, height - 26, 20);
  const rope = (x: number) => lineOf(`M${x} 0V26`, '#B97A4B', 7);
  return (
    rope(54) +
    rope(width - 54) +
    inked(d, wood) +
    inside(
      d,
      planks(8, 16, width - 16, height - 26, wood, 2) + plain(`M0 ${height - 22}H${width}v12H0z`, shade(wood, 0.8)),
    ) +
    lineOf(roundRect(14, 22, width - 28, height - 38, 15), light(wood, 1.4), 4, 0.8)
  );
}
