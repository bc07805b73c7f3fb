import { cloud } from '../creatures/ornaments';
import { identity, type Matrix, type Part, within } from '../draw/parts';
import { blob, curl, lerp, move, type Pt, pointAlong, tube, valueAlong } from '../draw/shapes';
import { lineOf } from '../draw/svg';

export const boneColour = '#FFF0D2';
/** Horns, plates and shells keep a warmer tone. */
const hornColour = '#FFDFA6';

export const bone = (outline: readonly Pt[], colour = boneColour): Part => ({
  outline,
  colour,
  shadow: [-2, -3],
  soft: 0.45,
});
export const knuckle = (x: number, y: number, r: number) => bone(blob(x, y, r, r * 0.92, [], 14));

/** Vertebrae along a line. */
export function vertebrae(points: readonly Pt[], radii: readonly number[], count: number, thin = 0.46): Part[] {
  return Array.from({ length: count }, (_, i) => {
    const t = (i + 0.5) / count;
    const [x, y] = pointAlong(points, t);
    return knuckle(x, y, valueAlong(radii, t) * thin + 2);
  });
}

/** Plates, horns and feathers turned to bone. */
export const asBone = (parts: readonly Part[]): Part[] =>
  parts.map(({ outline, corner, matrix, soft }) => ({
    ...bone(outline, hornColour),
    corner,
    matrix,
    soft: soft && 0.6,
  }));

/** Spine and ribs in a box around 0, 0; the ribs hang from the spine's arch. */
export function ribcage(length: number, height: number, count = 5): Part[] {
  const spine = (t: number): Pt => [lerp(-0.46, 0.46, t) * length, (-0.3 - 0.14 * Math.sin(Math.PI * t)) * height];
  const ribs = Array.from({ length: count }, (_, i): Part => {
    const [x, y] = spine((i + 1) / (count + 1));
    const reach = height * (0.62 + 0.12 * Math.sin((Math.PI * (i + 1)) / (count + 1)));
    const w = length * 0.034;
    return bone(
      tube(
        [
          [x, y],
          [x + length * 0.07, y + reach * 0.5],
          [x, y + reach],
        ],
        [w, w * 0.92, w * 0.66],
      ),
    );
  });
  const discs = Array.from({ length: 8 }, (_, i) => {
    const [x, y] = spine(i / 7);
    return knuckle(x, y, length * 0.072);
  });
  return [...ribs, ...discs];
}

/** Thigh, shin and foot in one bone with thick ends, standing at x. */
export function legBone(x: number, height: number, width: number): Part {
  const w = width / 16;
  const edge: Pt[] = [
    [-7, -height],
    [0, -height + 3],
    [7, -height],
    [10, -height + 8],
    [4.5, -height + 13],
    [4.5, -14],
    [17, -8],
    [16, 0],
    [-8, 0],
    [-9, -9],
    [-4.5, -14],
    [-4.5, -height + 13],
    [-10, -height + 8],
  ];
  return bone(edge.map(([px, py]): Pt => [x + px * w, py]));
}

/** The bones of a flipper: a fan of short rods. */
export const fin = (x: number, y: number): Part[] =>
  [0, 1, 2].map((i) =>
    bone(
      tube(
        [
          [x, y],
          [x + 24, y + 8 + i * 7],
          [x + 46 - i * 5, y + 4 + i * 13],
        ],
        [4.4, 4, 3],
      ),
    ),
  );

/** Parts placed in a larger drawing. */
export const moved = (parts: readonly Part[], x: number, y: number, scale: number): Part[] => {
  const matrix: Matrix = [scale, 0, 0, scale, x, y];
  return parts.map((part) => ({ ...part, matrix: within(matrix, part.matrix ?? identity) }));
};

/** A long spine that stands on the back. */
export const rod = (x: number, y: number, rise: number) =>
  bone(
    tube(
      [
        [x, y],
        [x - rise * 0.06, y - rise * 0.5],
        [x - rise * 0.12, y - rise],
      ],
      [4.4, 3.6, 2.6],
    ),
    hornColour,
  );

/** A shell outlasts everything. */
export function ammonite(x: number, y: number, r: number): Part {
  const coil = lineOf(curl(x, y, r * 0.74, 2.2, 100, 0.5), '#C9A06A', 5);
  return { ...bone(move(cloud(r * 1.12, r * 1.04, 12, 0.07), x, y), hornColour), inside: coil };
}
