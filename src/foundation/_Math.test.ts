/*
 * Feeds chosen draws to the shared random source, so that each weighted pick and whole number of
 * `_Math` has one exact result, and checks comparisons, curves and angles with fixed numbers. The
 * `Vec2` cases at the end pin that changes land in the vector itself. After each test
 * `setRandomSource` is called without a source, so a used-up list of draws does not serve the next
 * test.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { _Math } from './_Math';
import { setRandomSource } from './random';
import { Vec2 } from './Vec2';

describe('_Math', () => {
  afterEach(() => setRandomSource());

  const drawing = (...draws: number[]): void => setRandomSource(() => draws.shift()!);

  it('picks by weight', () => {
    // The first four draws, scaled by the total weight 4, become 0, 1, 1.04 and 3.96; one that
    // equals a running sum still belongs to that position. The last two, over a total of 2, become
    // 0.8 and 1.2.
    drawing(0, 0.25, 0.26, 0.99, 0.5, 0.4, 0.6);
    expect([1, 2, 3, 4].map(() => _Math.rand_weights(1, 3))).toEqual([0, 0, 1, 1]);
    expect(_Math.rand_weights(0, 0)).toBe(0);
    expect([1, 2].map(() => _Math.rand_weights_by([{ w: 1 }, {}], 'w'))).toEqual([0, 1]);
    setRandomSource(() => 0.5);
    expect([_Math.rand_weights(), _Math.rand_weights_by([], 'w'), _Math.rand_weights_by([1, 9])]).toEqual([-1, -1, 1]);
  });

  it('draws whole numbers inside their bounds', () => {
    // The largest number below 1. Added to 2 it rounds up to 3, so `random_closed_int(2, 2)`
    // answers 2 only through its upper cap.
    const almostOne = 1 - 2 ** -53;
    drawing(0, almostOne, almostOne, 0, almostOne, almostOne, almostOne, almostOne);
    expect([1, 2].map(() => _Math.random_range_int(0, 3))).toEqual([0, 2]);
    expect(_Math.random_range_int(5, 5)).toBe(4);
    expect([1, 2].map(() => _Math.random_closed_int(1, 3))).toEqual([1, 3]);
    expect(_Math.random_closed_int(2, 2)).toBe(2);
    expect([_Math.random_range_int(0, 2.5), _Math.random_closed_int(0, 2.5)]).toEqual([2, 2]);
  });

  it.each<[string, unknown, unknown]>([
    [
      'clamp, edges in either order',
      [_Math.clamp(10, 0, 15), _Math.clamp(0, 10, -5), _Math.clamp(0, 10, 5)],
      [10, 0, 5],
    ],
    [
      'a difference of epsilon is neither',
      [_Math.is_equal(2, 3, 1), _Math.greaterOrEqualThan(3, 2, 1)],
      [false, false],
    ],
    ['fastFakeLn10', [9.99, -5, 10, 999, 1000].map((n) => _Math.fastFakeLn10(n)), [0, 0, 1, 2, 3]],
    ['hermite ends', [_Math.hermite(0, 1, 2, 3, 4), _Math.hermite(1, 1, 2, 3, 4)], [3, 4]],
    ['hermite tangents', [_Math.hermiteD(0, 1, 2, 3, 4), _Math.hermiteD(1, 1, 2, 3, 4)], [1, 2]],
    ['cartesian2polarAngle', _Math.cartesian2polarAngle(-1, 0), 180],
  ])('%s', (_, got, expected) => {
    expect(got).toEqual(expected);
  });

  it('turns a vector from the x axis towards the y axis', () => {
    // The rotation uses a shortened pi, so x ends near 5e-8 instead of 0.
    const turned = _Math.catesianRotate({ x: 2, y: 0 }, 90);
    expect(turned.x).toBeCloseTo(0);
    expect(turned.y).toBeCloseTo(2);
  });
});

describe('Vec2', () => {
  it('changes in place', () => {
    const v = new Vec2(3, 4);
    expect([v.length, v.normalise().scale(2) === v, v.x, v.y]).toEqual([
      5,
      true,
      expect.closeTo(1.2),
      expect.closeTo(1.6),
    ]);
    expect([Vec2.add(v.setTo(1, 2), { x: 3, y: 4 }, v) === v, v.x, v.y]).toEqual([true, 4, 6]);
    expect(new Vec2().normalise().length).toBe(0);
  });
});
