import { afterEach, expect, it, vi } from 'vitest';
import { frameClock } from '../foundation/FrameClock';
import { Engine } from './Engine';
import { pointer } from './pointer/Pointer';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A running engine: `frame` draws its next picture, `date` is the device's clock. */
function run() {
  let next: (time: number) => void = () => {};
  vi.stubGlobal('requestAnimationFrame', (callback: typeof next) => {
    next = callback;
  });
  const start = frameClock.now;
  const date = vi.spyOn(Date, 'now');
  const engine = new Engine();
  void engine.start();
  return { engine, start, date, frame: (time: number) => next(time) };
}

it('keeps time through pauses, sleep and late time stamps', () => {
  const { engine, start, date, frame } = run();
  const lengths = [
    // Time stamp and device's clock, both in milliseconds since the start.
    [0, 50],
    [16.7, 67],
    [60_016.7, 60_067],
    // Asleep for an hour: the time stamps know nothing of it.
    [60_033.4, 3_660_083],
    // Busy for three seconds: the time stamp is that of the picture which should have come.
    [60_050.1, 3_663_083],
    [63_050.1, 3_663_100],
    // The player puts the clock back.
    [63_066.8, 100],
    [63_083.5, 117],
  ].map(([time, now]) => {
    date.mockReturnValue(start + now);
    frame(time);
    return Math.round(frameClock.delta);
  });
  engine.stop();
  expect(lengths).toEqual([50, 17, 60_000, 3_600_016, 3000, 17, 0, 17]);
});

it('draws a calm picture half as often until somebody touches it, and loses no time', () => {
  const { engine, start, date, frame } = run();
  let now = 0;
  const second = () => {
    const before = frameClock.frame;
    for (let i = 0; i < 60; i += 1) {
      now += 1000 / 60;
      date.mockReturnValue(start + now);
      frame(now);
    }
    return frameClock.frame - before;
  };
  pointer.move(0, 0);
  engine.isCalm = true;
  const pictures = Array.from({ length: 7 }, second);
  pointer.move(0, 0);
  pictures.push(second());
  engine.isCalm = false;
  engine.stop();
  expect(pictures).toEqual([60, 60, 60, 60, 60, 30, 30, 60]);
  expect(frameClock.now - start).toBeCloseTo(now, 0);
});
