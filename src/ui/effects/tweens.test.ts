import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { pass } from '../fixture';
import { BreathingTween } from './BreathingTween';
import { BubbleTween } from './BubbleTween';
import { MissileTween } from './MissileTween';

let target: { x: number; y: number; rotation: number; alpha: number; scaleX: number; scaleY: number };
const done = vi.fn();

beforeEach(() => {
  target = { x: 0, y: 0, rotation: 0, alpha: 0.3, scaleX: 1, scaleY: 1 };
  done.mockReset();
});

describe('breathing', () => {
  it('rises once for each breath and stays at the top', () => {
    const tween = BreathingTween.breathing(target, 1, 2, 0.2, 0.8);
    tween.setComplete(done);
    const seen = [0, 0.5, 0.5, 0.25, 0.25].map((seconds) => {
      pass(seconds);
      return target.alpha;
    });
    expect(seen).toEqual([0.2, 0.8, expect.closeTo(0.2), expect.closeTo(0.65), 0.8]);
    expect([tween.complete, done.mock.calls]).toEqual([true, [[tween]]]);
    // Who asks later hears at once.
    const late = vi.fn();
    tween.setComplete(late);
    pass(2);
    expect([late.mock.calls.length, done.mock.calls.length]).toEqual([1, 1]);
  });

  it('goes on for ever without a number, up to 1', () => {
    const tween = BreathingTween.breathing(target, 0, 0, undefined, 0);
    pass(0.66);
    expect(target.alpha).toBeCloseTo(1, 1);
    pass(600);
    expect(tween.complete).toBe(false);
    expect(BreathingTween.destroy(tween)).toBeNull();
    expect([target.alpha, tween.complete]).toEqual([1, true]);
  });
});

describe('bubbling', () => {
  it('swells and comes back, and rests in between', () => {
    const tween = BubbleTween.scaleBubble(target, 1, 2, 1, 2, 0.5);
    tween.setComplete(done);
    const seen = [0.8, 0.2, 0.48, 0.82, 0.2].map((seconds) => {
      pass(seconds);
      return target.scaleX;
    });
    expect(seen).toEqual([2, 1, 1, 2, 1]);
    expect(done.mock.calls).toEqual([[tween]]);
  });

  it.each([
    [undefined, undefined, 10, 1],
    [true, false, 10, 0],
    [false, true, expect.closeTo(20), 1],
  ])('ends before its time with %s, %s', (setToRest, notify, x, calls) => {
    const tween = BubbleTween.bubble(target, { x: 10 }, { x: 20 }, 1, 1);
    tween.setComplete(done);
    pass(0.8);
    BubbleTween.destroy(tween, setToRest, notify);
    pass(2);
    expect([target.x, done.mock.calls.length]).toEqual([x, calls]);
  });
});

describe('a flight', () => {
  const fly = (angle: number, speed: number, factor: number, toX = 300, local = false) =>
    MissileTween.missle(target, 0, 0, toX, 0, angle, speed, factor, true, local);

  it('goes straight at its speed, and with a factor comes sooner', () => {
    const slow = fly(0, 100, 1);
    pass(1);
    expect([target.x, target.y, slow.complete]).toEqual([expect.closeTo(100), expect.closeTo(0), false]);
    MissileTween.destroy(slow);
    const fast = fly(0, 100, 2);
    fast.setComplete(done);
    pass(1.48);
    expect([fast.complete, target.x < 300]).toEqual([false, true]);
    pass(0.04);
    expect([done.mock.calls.length, target.x, target.y]).toEqual([1, 300, 0]);
  });

  it('bows to one side, or to the other when it goes left', () => {
    const middles = [300, -300].map((toX) => {
      const tween = fly(90, 100, 1, toX);
      pass(1.5);
      const middle = [Math.round(target.x), Math.round(target.y), Math.round(target.rotation)];
      MissileTween.destroy(tween);
      return middle;
    });
    expect(middles).toEqual([
      [75, 75, 0],
      [-75, 75, 180],
    ]);
  });

  it('carries along what moves meanwhile', () => {
    fly(30, 300, 2, 300, true);
    frameClock.step(100);
    target.y += 50;
    pass(2);
    expect([target.x, target.y]).toEqual([expect.closeTo(300), expect.closeTo(50)]);
  });

  it.each([
    [0, 100, 1],
    [300, 0, 1],
    [300, 100, -1],
  ])('is over at once without a way or a speed', (toX, speed, factor) => {
    target.rotation = 45;
    fly(30, speed, factor, toX).setComplete(done);
    pass(0.02);
    expect([target.x, target.y, target.rotation, done.mock.calls.length]).toEqual([toX, 0, 45, 1]);
  });
});

afterEach(() => pass(10));
