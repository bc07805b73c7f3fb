import { afterEach, expect, it, vi } from 'vitest';
import { beginGame } from '../../tests/unit/beginGame';
import { frameClock } from '../foundation/FrameClock';
import { TimeUtil } from '../foundation/TimeUtil';
import { Engine } from './Engine';
import { display } from './host/screen';
import { sheets } from './load/sheets';
import { WebGLRenderer } from './pixi';
import { pointer } from './pointer/Pointer';
import { spareTime } from './time/spareTime';
import { Event } from './tree/Event';
import { stage } from './tree/Stage';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A running engine: `frame` draws its next picture, `date` is the device's clock. */
function run() {
  let next: (time?: number) => void = () => {};
  vi.stubGlobal('requestAnimationFrame', (callback: typeof next) => {
    next = callback;
  });
  const start = frameClock.now;
  const date = vi.spyOn(Date, 'now');
  const engine = new Engine();
  void engine.start();
  return { engine, start, date, frame: (time?: number) => next(time) };
}

it.each([
  {
    host: 'a page',
    frames: [
      // Time stamp, device's clock, length of the frame: milliseconds.
      [0, 50, 50],
      [16.7, 67, 17],
      [60_016.7, 60_067, 60_000],
      // Busy for three seconds: the time stamp is that of the picture which should have come.
      [60_033.4, 63_067, 17],
      [63_033.4, 63_084, 3000],
      // The player puts the clock back.
      [63_050.1, 100, 17],
      // Asleep for an hour, or the clock was set: the time stamps know nothing of it.
      [63_066.8, 3_600_117, 17],
    ],
  },
  {
    host: 'a host without time stamps',
    frames: [
      [undefined, 50, 50],
      [undefined, 67, 17],
      [undefined, 3067, 3000],
      [undefined, 100, 0],
      [undefined, 3_600_100, 5000],
    ],
  },
])('$host: believes in no time that the player could have made up, and asks the server for it', ({ frames }) => {
  const { engine, start, date, frame } = run();
  const ask = vi.spyOn(TimeUtil, 'syncServerTime').mockReturnValue();
  const lengths = frames.map(([time, now]) => {
    date.mockReturnValue(start + now!);
    frame(time);
    return Math.round(frameClock.delta);
  });
  engine.stop();
  expect(lengths).toEqual(frames.map(([, , length]) => length));
  expect(ask).toHaveBeenCalled();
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

it('does what nobody waits for in frames that draw nothing, where all others are full', () => {
  const { engine, start, date, frame } = run();
  let spent = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => spent);
  const fill = () => {
    spent += 10;
  };
  frameClock.loop(null, fill);
  const untouched: number[] = [];
  spareTime.use(() => untouched.push(pointer.idle));
  pointer.move(0, 0);
  engine.isCalm = true;
  for (let now = 0; now < 6000; now += 20) {
    date.mockReturnValue(start + now);
    frame(now);
  }
  engine.stop();
  frameClock.clear(null, fill);
  expect(untouched).toEqual([expect.closeTo(5000, -2)]);
});

it('keeps the last picture in a window of another size until the next one can be drawn', async () => {
  beginGame();
  const { engine } = run();
  vi.spyOn(display, 'open').mockReturnValue({ resolution: 1 });
  vi.spyOn(WebGLRenderer.prototype, 'init').mockResolvedValue();
  vi.spyOn(WebGLRenderer.prototype, 'resolution', 'get').mockReturnValue(1);
  const done: string[] = [];
  vi.spyOn(WebGLRenderer.prototype, 'resize').mockImplementation((width) => void done.push(`${width} wide`));
  vi.spyOn(WebGLRenderer.prototype, 'render').mockImplementation(() => void done.push('drawn'));
  await engine.start({ canvas: { addEventListener() {} } as unknown as HTMLCanvasElement });
  const areReady = vi.spyOn(sheets, 'areReady').mockReturnValue(false);
  done.length = 0;
  stage.event(Event.RESIZE);
  engine.render();
  expect(done).toEqual([]);
  areReady.mockReturnValue(true);
  engine.render();
  engine.render();
  expect(done).toEqual([`${stage.width} wide`, 'drawn', 'drawn']);
});
