import { shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, leaf, type Pt } from '../draw/shapes';
import { lineOf } from '../draw/svg';
import type { HairStyle, Look } from './looks';

const curls = (angles: readonly number[], height: number) => angles.map((angle) => [angle, height, 13] as const);

/** What hangs or stands out behind the head, whose radius is 23.5. */
const behind: Partial<Record<HairStyle, Pt[][]>> = {
  bob: [
    [
      [-28, -6],
      [-16, -26],
      [8, -28],
      [24, -12],
      [20, 8],
      [4, 14],
      [-6, 29],
      [-22, 29],
      [-31, 16],
    ],
  ],
  long: [
    [
      [-25, -12],
      [0, -27],
      [22, -12],
      [18, 8],
      [2, 20],
      [-2, 38],
      [-20, 43],
      [-31, 32],
      [-30, 8],
    ],
  ],
  bun: [blob(-6, -29, 11.5, 11)],
  curly: [blob(-2, -4, 31, 27, curls([0, 40, 80, 120, 160, 200, 240, 280, 320], 0.1))],
  tail: [leaf(-16, -10, 150, 36, 20, -0.5, 0.8)],
  twin: [leaf(-19, -6, 128, 29, 19, 0, 0.9), leaf(21, -6, 50, 29, 19, 0, 0.9)],
};

type Hair = Pick<Look, 'style' | 'hair'>;

export const hairBehind = ({ style, hair }: Hair): Part[] =>
  (behind[style] ?? []).map((outline) => ({
    outline,
    colour: ['bob', 'long', 'curly'].includes(style) ? shade(hair, 0.5) : hair,
    shadow: [-3, -4],
  }));

/** The fringe over the forehead. */
export function fringe({ style, hair }: Hair): Part {
  const straight: Pt[] = [
    [-23, 7],
    [-27, -8],
    [-18, -25],
    [1, -30],
    [19, -25],
    [26, -9],
    [23, -4],
    [14, -12],
    [2, -12],
    [-8, -7],
    [-15, -1],
    [-18, 8],
  ];
  const outline =
    style === 'curly' ? blob(-1, -17, 27, 14, curls([200, 240, 280, 320, 20, 60, 100, 140], 0.13)) : straight;
  return { outline, colour: hair, shadow: [-3, -3], light: [3, 4], soft: 0.3 };
}

/** Seen from behind, hair covers the whole head. */
export function backOfHead({ style, hair }: Hair): Part[] {
  const bumps = style === 'curly' ? curls([20, 60, 100, 140, 180, 220, 260, 300, 340], 0.07) : [];
  const strands = lineOf('M0 -24q-9 14 -6 26M2 -24q10 14 8 24', shade(hair, 0.9), 2.6, 0.6);
  const crown: Part = {
    outline: blob(0, -1, 25.8, 24.9, [[90, -0.04, 30], ...bumps]),
    colour: hair,
    inside: strands,
    shadow: [-4, -6],
    light: [3, 4],
    soft: 0.4,
  };
  // Long hair now lies on the back, in front of everything.
  if (style === 'long' || style === 'bob') {
    const length = style === 'long' ? 42 : 28;
    const fall: Pt[] = [
      [-25, -4],
      [25, -4],
      [26, length - 14],
      [14, length],
      [0, length + 2],
      [-14, length],
      [-26, length - 14],
    ];
    return [{ outline: fall, colour: hair, inside: strands, shadow: [-4, -4], soft: 0.4 }, crown];
  }
  if (style === 'tail')
    return [crown, { outline: leaf(0, -14, 96, 44, 19, 0.1, 0.8), colour: hair, shadow: [-3, -3], soft: 0.4 }];
  if (style === 'bun') return [crown, { outline: blob(0, -26, 11.5, 11), colour: hair, shadow: [-3, -4], soft: 0.4 }];
  return style === 'twin' ? [...hairBehind({ style, hair }), crown] : [crown];
}
