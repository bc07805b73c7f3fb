/*
 * Checks the timer service against a deliberately simple model, then pins single behaviours with
 * fixed examples. In the random test the same plans and steps drive the real server through
 * `frameClock.step` and the model through `pass`, and after each step the logs of calls and the
 * numbers of listed timers must agree. The tests share one server and one frame clock, so ids and
 * time run on from test to test and are taken relative to where a test begins.
 */
import fc from 'fast-check';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from './FrameClock';
import { TimerServer } from './TimerServer';
import { xlaya } from './xlaya';

interface Plan {
  interval: number;
  loops: number;
  /** What the callback does, besides noting its call. */
  doing: { act: 'nothing' | 'endSelf' | 'endOther' | 'start' | 'throw'; of: number };
}

/**
 * Values listed twice are drawn more often. The intervals are seconds of the same size as the
 * frames below, so a timer of 0.01 may be early after 5 ms, exactly due after 10 and long overdue
 * after 70.
 */
const plan: fc.Arbitrary<Plan> = fc.record({
  interval: fc.constantFrom(0, 0, 0.01, 0.02, 0.05),
  loops: fc.constantFrom(-1, 0, 1, 1, 2, 3),
  doing: fc.record({ act: fc.constantFrom('nothing', 'endSelf', 'endOther', 'start', 'throw'), of: fc.nat(20) }),
});

const step = fc.oneof(
  { weight: 3, arbitrary: fc.record({ frame: fc.constantFrom(5, 10, 16, 70) }) },
  { weight: 2, arbitrary: fc.record({ start: fc.nat(20) }) },
  fc.record({ end: fc.nat(20) }),
);

interface SlowTimer {
  id: number;
  plan: Plan;
  /**
   * Milliseconds on the model's clock: the start at first, later the latest call.
   */
  last: number;
  left: number;
}

/** The rules, told slowly: each pass visits the ids upwards, whoever comes or goes meanwhile. */
class SlowTimers {
  timers: SlowTimer[] = [];
  now = 0;

  constructor(
    private _nextId: number,
    private readonly _onCall: (timer: SlowTimer) => void,
  ) {}

  start(it: Plan): void {
    // Zero loops still mean one call, and a negative number means no end.
    const left = it.loops < 0 ? Number.POSITIVE_INFINITY : Math.max(1, it.loops);
    this.timers.push({ id: this._nextId, plan: it, last: this.now, left });
    this._nextId += 1;
  }

  end(id: number): void {
    this.timers = this.timers.filter((t) => t.id !== id);
  }

  pass(elapsed: number): void {
    this.now += elapsed;
    // The next timer is looked up afresh after each callback, so ending one skips nobody and a
    // timer started meanwhile still gets its turn. If the callback of 3 ends 4 and starts 9, the
    // pass goes on with 5 and reaches 9 at its end.
    let visited = 0;
    for (let timer = this._after(visited); timer; timer = this._after(visited)) {
      visited = timer.id;
      // A finished timer stays listed until the following pass, as on the server; otherwise the
      // counts would differ.
      if (!timer.left) this.end(timer.id);
      else if (timer.last + timer.plan.interval * 1000 <= this.now) {
        timer.last = this.now;
        // Counted before the call, so that the callback of the last turn already sees the timer as
        // complete. Infinity stays Infinity.
        timer.left -= 1;
        this._onCall(timer);
      }
    }
  }

  private _after(id: number): SlowTimer | undefined {
    // The first match is the nearest id, because ids only grow and the list keeps the order of
    // starting.
    return this.timers.find((t) => t.id > id);
  }
}

describe('TimerServer', () => {
  const server = TimerServer.me;

  // Finding out the next id uses one up: if the probe gets 7, the next timer gets 8.
  const upcomingId = (): number => {
    const id = server.nextFrame(null, () => {});
    server.destroy(id);
    return id + 1;
  };

  afterEach(() => {
    vi.restoreAllMocks();
    // Ids that no longer run are ignored, so counting down over all of them clears whatever a test
    // left behind.
    for (let id = upcomingId(); id > 0; id -= 1) server.destroy(id);
  });

  it('calls in the same order as the slow rules, whatever callbacks start and end', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Whole milliseconds, so that both clocks add up alike.
    frameClock.now = Math.round(frameClock.now);
    const property = fc.property(fc.array(plan, { minLength: 1, maxLength: 8 }), fc.array(step), (plans, steps) => {
      const called: string[] = [];
      const expected: string[] = [];
      // Both sides number their timers from here, which lets ids be compared directly.
      const firstId = upcomingId();

      const start = (it: Plan): void => {
        server.timer(
          it.interval,
          it.loops,
          null,
          (mark: string, id: number) => {
            // Completeness is read before the plan acts, since a destroyed id would also answer
            // true.
            called.push(`${mark}${id}${server.isTimerComplete(id)}`);
            if (it.doing.act === 'endSelf') server.destroy(id);
            // This may hit the timer itself, one already gone or an id not given out yet; the last
            // two change nothing.
            if (it.doing.act === 'endOther') server.destroy(firstId + it.doing.of);
            // A plan that starts its like on each call would never end.
            if (it.doing.act === 'start' && called.length < 200) start(plans[it.doing.of % plans.length]);
            if (it.doing.act === 'throw') throw new Error('on purpose');
          },
          'call',
        );
      };
      const slow = new SlowTimers(firstId, (timer) => {
        expected.push(`call${timer.id}${!timer.left}`);
        if (timer.plan.doing.act === 'endSelf') slow.end(timer.id);
        if (timer.plan.doing.act === 'endOther') slow.end(firstId + timer.plan.doing.of);
        // Both sides log before they check the limit, so they stop starting timers at the same
        // call.
        if (timer.plan.doing.act === 'start' && expected.length < 200) {
          slow.start(plans[timer.plan.doing.of % plans.length]);
        }
      });

      for (const it of steps) {
        if ('frame' in it) {
          frameClock.step(it.frame);
          slow.pass(it.frame);
        } else if ('start' in it) {
          start(plans[it.start % plans.length]);
          slow.start(plans[it.start % plans.length]);
        } else {
          server.destroy(firstId + it.end);
          slow.end(firstId + it.end);
        }
        expect(called).toEqual(expected);
        // Finished timers waiting for their removal are included on both sides.
        expect(server.timerCount).toBe(slow.timers.length);
      }
      // The next run uses the same server, where leftovers would add to its count.
      for (const timer of slow.timers) server.destroy(timer.id);
    });
    fc.assert(property, { numRuns: 500 });
  });

  it('fires a due timer once after a long gap, and counts the next interval from there', () => {
    const calls: number[] = [];
    const start = frameClock.now;
    const id = server.timer(1, -1, null, () => calls.push(frameClock.now - start));
    // The sums are 999, 1000, 31,000, 31,999 and 32,000. The gap of 30 seconds gives one call, not
    // thirty, and the next is due a full second after it.
    for (const elapsed of [999, 1, 30_000, 999, 1]) frameClock.step(elapsed);
    expect(calls).toEqual([1000, 31_000, 32_000]);
    server.destroy(id);
  });

  it('hands the id over in the very list of arguments it was given', () => {
    const args: unknown[] = ['a'];
    const calls: unknown[] = [];
    const id = server._timer(
      0,
      1,
      'me',
      function (this: unknown, ...got: unknown[]) {
        calls.push(String(this), ...got);
      },
      args,
    );
    // The id is appended on registration, before any pass has run.
    expect(args).toEqual(['a', id]);
    frameClock.step(16);
    expect(calls).toEqual(['me', 'a', id]);
  });

  it('answers for ids that run, and harmlessly for those that do not', () => {
    const method = vi.fn();
    const caller = {};
    const id = server.timer(2.5, 2, caller, method);
    expect([server.getTimerInterval(id), server.getTimerCallback(id), server.getTimerThisObj(id)]).toEqual([
      2.5,
      method,
      caller,
    ]);
    // A call by hand uses up neither of the two loops, so the timer is still incomplete
    // afterwards.
    expect(server.triggerTimer(id)).toBe(id);
    expect([method.mock.calls, server.isTimerComplete(id)]).toEqual([[[id]], false]);
    expect(server.destroy(id)).toBeNull();
    for (const gone of [id, 0, -1, null, undefined, 1e9]) {
      expect([server.isTimerComplete(gone), server.getTimerInterval(gone), server.destroy(gone)]).toEqual([
        true,
        -1,
        null,
      ]);
    }
  });

  it('reports a failing callback as one line of the guard and goes on', () => {
    const lines: string[] = [];
    xlaya.write_error = (line) => lines.push(line);
    xlaya.version = '1.2.3';
    const next = vi.fn();
    server.nextFrame(null, () => {
      throw new Error('no such vorn');
    });
    // Registered after the failing timer, so it is called only if the pass survives the error.
    server.nextFrame(null, next);
    frameClock.step(16);
    xlaya.write_error = null;
    expect(lines).toHaveLength(1);
    // The dot matches no line break, so the pattern also proves that everything after the arrow
    // stays on one line.
    expect(lines[0]).toMatch(/^\[1\.2\.3\] \[G_ERR\] TimerServer Error: no such vorn ->.+$/);
    expect(next).toHaveBeenCalledTimes(1);
  });

  it('does not let a timer that always fails hold up the others in test mode', () => {
    // In test mode the error leaves the guard and ends up here; the mock counts it and stops it
    // from going further.
    const seen = vi.spyOn(frameClock, 'onError').mockReturnValue();
    xlaya.isTest = true;
    const failing = server.frame(-1, null, () => {
      throw new Error('no such vorn');
    });
    const next = vi.fn();
    server.nextFrame(null, next);
    frameClock.step(16);
    xlaya.isTest = false;
    server.destroy(failing);
    expect([seen.mock.calls.length, next.mock.calls.length]).toEqual([1, 1]);
    seen.mockRestore();
  });
});
