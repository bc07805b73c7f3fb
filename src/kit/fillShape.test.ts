/*
 * Checks fill geometry by what the triangles cover, not by their order. A helper builds a shape in
 * a 200 x 100 rectangle and reduces it to its area and the ranges of its corners, which are
 * compared with worked values, first without borders, then with them.
 */
import { describe, expect, it } from 'vitest';
import { type FillMethod, fillShape } from './fillShape';

/** Area and outer rectangle of the triangles, and the same in the picture. */
function measure(method: FillMethod | null, amount: number, nine?: [number, number, number, number]) {
  const shape = fillShape({ width: 200, height: 100, ownWidth: 100, ownHeight: 100, nine, method, amount });
  let area = 0;
  for (let i = 0; i < shape.indices.length; i += 3) {
    const [a, b, c] = [0, 1, 2].map((k) => [
      ...shape.positions.slice(shape.indices[i + k] * 2, shape.indices[i + k] * 2 + 2),
    ]);
    // Half the cross product of two edges; the absolute value keeps the winding out of the sum.
    area += Math.abs((b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1])) / 2;
  }
  const range = (list: Float32Array, from: number) => {
    const side = [...list].filter((_, i) => i % 2 === from);
    // A Float32Array holds 0.1 inexactly, so exact comparison needs the rounding.
    return [Math.min(...side), Math.max(...side)].map((value) => Math.round(value * 1000) / 1000);
  };
  return { area: Math.round(area), x: range(shape.positions, 0), y: range(shape.positions, 1), u: range(shape.uvs, 0) };
}

describe('a filled picture', () => {
  it.each([
    ['right', 0.25, { area: 5000, x: [0, 50], y: [0, 100], u: [0, 0.25] }],
    ['left', 0.25, { area: 5000, x: [150, 200], y: [0, 100], u: [0.75, 1] }],
    ['up', 0.3, { area: 6000, x: [0, 200], y: [70, 100], u: [0, 1] }],
    ['down', 0.3, { area: 6000, x: [0, 200], y: [0, 30], u: [0, 1] }],
    ['ring', 0.5, { area: 10000, x: [100, 200], y: [0, 100], u: [0.5, 1] }],
    ['ring', 0.125, { area: 1250, x: [100, 150], y: [0, 50], u: [0.5, 0.75] }],
    ['ring', 1, { area: 20000, x: [0, 200], y: [0, 100], u: [0, 1] }],
  ] as const)('%s by %f', (method, amount, expected) => {
    expect(measure(method, amount)).toEqual(expected);
  });

  it('keeps its borders, and cuts through them', () => {
    // The cut at 10 falls in the left border, which draws 0 to 0.2 of the picture on 0 to 20: it
    // ends at 0.1, where a plain stretch would give 0.05.
    expect(measure('right', 0.05, [20, 20, 20, 20])).toEqual({ area: 1000, x: [0, 10], y: [0, 100], u: [0, 0.1] });
    expect(measure('right', 0.5, [20, 20, 20, 20]).u).toEqual([0, 0.5]);
  });
});
