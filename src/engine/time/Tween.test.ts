/*
 * Drives tweens by stepping the shared frame clock by hand, then compares the target's values and
 * the order of logged callbacks. The target, the log and the clock are shared between tests, so
 * they are put back around each one. The second suite calls the easing curves directly and checks
 * them against worked values.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { ease } from './ease';
import { Tween } from './Tween';

describe('Tween', () => {
  const target = { x: 0, y: 0 };
  let log: string[];
  const done = (name: string) => Handler.create(null, () => log.push(name));
  // Kept because one test puts its own error handler on the shared clock.
  const onError = frameClock.onError;

  beforeEach(() => {
    log = [];
    Object.assign(target, { x: 0, y: 0 });
  });

  afterEach(() => {
    Tween.clearAll(target);
    // Clearing only marks tweens; this step drops them from the list and takes the loop off the
    // clock.
    frameClock.step(1);
    frameClock.onError = onError;
  });

  it('moves to its values, from where things stand when the motion begins', () => {
    const tween = Tween.to(target, { x: 110, y: 20 }, 100, {
      delay: 50,
      step: () => log.push('step'),
      done: done('done'),
    });
    frameClock.step(40);
    // Still within the delay, so the motion starts from 10: at 100 ms, 50 of its 100 ms are over
    // and x is 10 + 100 / 2 = 60.
    target.x = 10;
    expect(log).toEqual([]);
    frameClock.step(60);
    expect([target, log]).toEqual([{ x: 60, y: 10 }, ['step']]);
    frameClock.step(500);
    expect([target, log, tween.running]).toEqual([{ x: 110, y: 20 }, ['step', 'step', 'done'], false]);
  });

  it('leaves out the steps that it is spared, but not the last one', () => {
    // The step at 20 ms puts off the next to 50, so 40 is skipped; the one at 60 puts it off to
    // 90, so 80 is skipped and 100 ends the motion.
    Tween.to(target, { x: 100 }, 100).interval = 30;
    const places = [20, 20, 20, 20, 20].map((ms) => {
      frameClock.step(ms);
      return target.x;
    });
    expect(places).toEqual([20, 20, 60, 60, 100]);
  });

  it('sets values at once and moves back', () => {
    target.x = 8;
    Tween.from(target, { x: 0 }, 100);
    expect(target.x).toBe(0);
    frameClock.step(50);
    expect(target.x).toBe(4);
  });

  // No elapsed time is less than 0 or NaN, so the first step counts as the last. The second frame
  // shows that the end handler runs only once.
  it.each([
    ['without a duration', 5, 0],
    ['with a duration that is no number', 5, Number.NaN],
    ['to where it stands already', 0, 0],
  ])('also ends %s', (_, x, ms) => {
    Tween.to(target, { x }, ms, { done: done('done') });
    frameClock.step(16);
    frameClock.step(16);
    expect([target.x, log]).toEqual([x, ['done']]);
  });

  it('stops without its end handler, also from the last step, and leaves the others running', () => {
    const stopped = Tween.to(target, { x: 100 }, 100, { done: done('first') });
    Tween.to(target, { y: 100 }, 100, { done: done('second') });
    // The callback may name `last` because it first runs in a later frame, when the constant is
    // set.
    const last = Tween.to({ z: 0 }, { z: 1 }, 100, { done: done('third'), step: () => last.clear() });
    frameClock.step(50);
    stopped.clear();
    frameClock.step(50);
    expect([target, log]).toEqual([{ x: 50, y: 100 }, ['second']]);
    // A repeated clear returns early and does not count the tween twice.
    stopped.clear();
  });

  it('lets an end handler start the next motion of the same target', () => {
    const next = () => {
      // The finished tween has already cleared itself here, so this cannot harm it, and the new
      // tween waits for the next frame.
      Tween.clearAll(target);
      Tween.to(target, { x: 0 }, 100, { done: done('back') });
    };
    Tween.to(target, { x: 100 }, 100, { done: Handler.create(null, next) });
    frameClock.step(100);
    expect(target.x).toBe(100);
    frameClock.step(50);
    expect(target.x).toBe(50);
    frameClock.step(50);
    expect(log).toEqual(['back']);
  });

  it('keeps a broken motion from the others', () => {
    frameClock.onError = () => log.push('error');
    // The setter throws, so the tween is cleared and its error reported once, though two frames
    // pass.
    const broken = Object.defineProperty({}, 'x', { get: () => 0, set: () => void JSON.parse('') });
    Tween.to(broken, { x: 1 }, 100);
    Tween.to(target, { x: 1 }, 10);
    frameClock.step(20);
    frameClock.step(20);
    expect([target.x, log]).toEqual([1, ['error']]);
  });
});

describe('ease', () => {
  it('begins at the start and ends at the end, with every curve', () => {
    for (const curve of Object.values(ease)) {
      expect(curve(0, 10, 90, 400)).toBeCloseTo(10);
      expect(curve(400, 10, 90, 400)).toBeCloseTo(100);
    }
  });

  // For `quadInOut`, u = 0.25 gives 0.5 squared, halved: 0.125 of 100. The two elastic cases agree
  // because amplitude 0.8 counts as 1 with a sine of 1, while amplitude 2 meets a sine of 0.5.
  it.each([
    ['quadIn', ease.quadIn(100, 0, 100, 400), 6.25],
    ['quadOut', ease.quadOut(100, 0, 100, 400), 43.75],
    ['quadInOut', ease.quadInOut(100, 0, 100, 400), 12.5],
    ['circInOut', ease.circInOut(100, 0, 100, 400), 6.699],
    ['sineInOut', ease.sineInOut(100, 0, 100, 400), 14.645],
    ['backIn with its overshoot', ease.backIn(200, 0, 100, 400, 0.6), 5],
    ['backOut with its overshoot', ease.backOut(200, 0, 100, 400, 1.7), 108.75],
    ['elasticOut with amplitude below the change', ease.elasticOut(150, 0, 1, 400, 0.8, 300), 1.0743],
    ['elasticOut with amplitude above the change', ease.elasticOut(150, 0, 1, 400, 2, 300), 1.0743],
  ])('%s', (_, found, expected) => expect(found).toBeCloseTo(expected, 3));
});
