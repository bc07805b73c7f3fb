import type { Listener } from './EventDispatcher';

interface Call {
  caller: unknown;
  method: Listener;
  args: unknown[];
  /** Clock reading at which a one-shot is due; frame loops have none. */
  due: number | null;
  /** Runs when all that is not late has run. */
  late: boolean;
  live: boolean;
}

/**
 * The game's one clock and frame loop. Its reading holds for a whole frame and grows by each frame's
 * measured length, never clamped. Tests step a clock by hand.
 */
export class FrameClock {
  /** Milliseconds; starts at the device's time and only moves in `step`. */
  now: number;
  /** Length of the last frame in milliseconds. */
  delta = 0;
  frame = 0;
  /** Milliseconds that nobody has counted: the next frame is so much longer. */
  missed = 0;
  /** What becomes of an exception in a callback; the loop itself always goes on. */
  onError: (error: unknown) => void = (error) => console.error(error);

  private _calls: Call[] = [];
  private _walking = 0;
  private _ended = false;

  constructor(start = Date.now()) {
    this.now = start;
  }

  get deltaSeconds(): number {
    return this.delta / 1000;
  }

  /** Calls the method once per frame, in order of registration; the same pair again changes nothing. */
  loop(caller: unknown, method: Listener, args: unknown[] = []): void {
    this._loop(caller, method, args, false);
  }

  /** Like `loop`, for what moves by itself: runs in each frame after all other callbacks. */
  loopLate(caller: unknown, method: Listener): void {
    this._loop(caller, method, [], true);
  }

  /** Calls once after `ms`; a new request for the same (caller, method) replaces the waiting one. */
  once(ms: number, caller: unknown, method: Listener, args: unknown[] = []): void {
    this._drop((c) => c.due !== null && c.caller === caller && c.method === method);
    this._calls.push({ caller, method, args, due: this.now + ms, late: false, live: true });
  }

  /** Calls once after `ms`, independent of every other request; answers its cancel function. */
  later(ms: number, method: () => void): () => void {
    const call: Call = { caller: null, method, args: [], due: this.now + ms, late: false, live: true };
    this._calls.push(call);
    return () => this._drop((c) => c === call);
  }

  clear(caller: unknown, method: Listener): void {
    this._drop((c) => c.caller === caller && c.method === method);
  }

  clearAll(caller: unknown): void {
    this._drop((c) => c.caller === caller);
  }

  /** One frame: moves the clock and runs what is due. Called by the engine's ticker, or by a test. */
  step(elapsed: number): void {
    this.delta = elapsed + this.missed;
    this.now += this.delta;
    this.missed = 0;
    this.frame += 1;
    this._walking += 1;
    this._run(false);
    this._run(true);
    this._walking -= 1;
    this._sweep();
  }

  private _loop(caller: unknown, method: Listener, args: unknown[], late: boolean): void {
    if (!this._calls.some((c) => c.live && c.due === null && c.caller === caller && c.method === method)) {
      this._calls.push({ caller, method, args, due: null, late, live: true });
    }
  }

  private _run(late: boolean): void {
    // What a callback registers waits for the next frame.
    const count = this._calls.length;
    for (let i = 0; i < count; i += 1) {
      const call = this._calls[i];
      if (!call.live || call.late !== late || (call.due !== null && call.due > this.now)) continue;
      if (call.due !== null) this._end(call);
      try {
        call.method.apply(call.caller, call.args);
      } catch (error) {
        this.onError(error);
      }
    }
  }

  private _drop(matches: (call: Call) => boolean): void {
    for (const call of this._calls) if (call.live && matches(call)) this._end(call);
    this._sweep();
  }

  private _end(call: Call): void {
    call.live = false;
    this._ended = true;
  }

  /** Lets go of what has ended, but never under a walk. */
  private _sweep(): void {
    if (this._walking || !this._ended) return;
    this._ended = false;
    this._calls = this._calls.filter((c) => c.live);
  }
}

/** The clock that the running game shares. */
export const frameClock = new FrameClock();
