import type { Listener } from './EventDispatcher';
import { frameClock } from './FrameClock';
import { FreeList } from './ferrun/FreeList';
import { xlaya } from './xlaya';

/** One waiting callback. Its owner knows it by its id only, because the record itself is used again. */
class Timer {
  id = 0;
  intervalMS = 0;
  loopLeft = 0;
  latestTriggerTime = 0;
  method: Listener | null = null;
  caller: unknown = null;
  args: unknown[] | null = null;

  get interval(): number {
    return this.intervalMS * 0.001;
  }

  get complete(): boolean {
    return this.loopLeft === 0;
  }

  trigger(): this {
    xlaya.execute('TimerServer', this._call);
    return this;
  }

  private readonly _call = (): void => {
    if (!this.args?.length) this.args = [this.id];
    this.method?.apply(this.caller, this.args);
  };
}

/** Timers in order of registration, all fired from one pass a frame; what clock they follow is the subclass's. */
export abstract class TimerService {
  private _nextGlobalID = 1;
  private readonly _pool: Timer[] = [];
  protected readonly _timers = new FreeList<Timer>();

  constructor() {
    frameClock.loop(this, this._update);
  }

  /** Calls every `interval` seconds, `loops` times; below 0 without end. The callback gets the timer's id last. */
  timer(interval: number, loops: number, caller: unknown, method: Listener, ...args: unknown[]): number {
    return this._timer(interval, loops, caller, method, args);
  }

  delay(interval: number, caller: unknown, method: Listener, ...args: unknown[]): number {
    return this._timer(interval, 1, caller, method, args);
  }

  /** Calls on each of the next `loops` passes. */
  frame(loops: number, caller: unknown, method: Listener, ...args: unknown[]): number {
    return this._timer(0, loops, caller, method, args);
  }

  /** Calls on the next pass; asked for inside a pass, still in that one. */
  nextFrame(caller: unknown, method: Listener, ...args: unknown[]): number {
    return this._timer(0, 1, caller, method, args);
  }

  /** `timer` with the list of arguments handed over: the id is appended to that very list. */
  _timer(interval: number, loops: number, caller: unknown, method: Listener, args?: unknown[] | null): number {
    const timer = this._pool.pop() ?? new Timer();
    timer.id = this._nextGlobalID++;
    timer.intervalMS = interval * 1000;
    timer.loopLeft = loops < 0 ? Number.POSITIVE_INFINITY : loops || 1;
    timer.latestTriggerTime = this._now();
    args?.push(timer.id);
    timer.method = method;
    timer.caller = caller;
    timer.args = args ?? null;
    this._timers.push(timer);
    return timer.id;
  }

  /** Ends a timer, if it still runs. Answers null, so that its owner clears the field in the same statement. */
  destroy(id: number | null | undefined): null {
    const timer = this._find(id);
    if (timer) {
      this._timers.remove(timer);
      this._gabage(timer);
    }
    return null;
  }

  /** True on the last call already, and for every id that is not running. */
  isTimerComplete(id: number | null | undefined): boolean {
    return this._find(id)?.complete ?? true;
  }

  /** Seconds, or -1 when the timer isn't running. */
  getTimerInterval(id: number | null | undefined): number {
    return this._find(id)?.interval ?? -1;
  }

  getTimerCallback(id: number | null | undefined): Listener | null {
    return this._find(id)?.method ?? null;
  }

  getTimerThisObj(id: number | null | undefined): unknown {
    return this._find(id)?.caller ?? null;
  }

  /** Calls the timer's callback now, without counting it or moving its next turn. */
  triggerTimer<Id extends number | null | undefined>(id: Id): Id {
    this._find(id)?.trigger();
    return id;
  }

  /** Milliseconds; holds still during a pass. */
  protected abstract _now(): number;

  private _update(): void {
    const now = this._now();
    const it = this._timers.it;
    while (it.hasNext()) {
      const timer = it.getNext();
      if (timer.loopLeft <= 0) {
        this._timers.removeAt(it.nextIndex - 1);
        this._gabage(timer);
      } else if (timer.latestTriggerTime + timer.intervalMS <= now) {
        timer.latestTriggerTime = now;
        timer.loopLeft -= 1;
        this._fire(timer);
      }
    }
  }

  /** Test mode lets failures through. One that comes in every frame would then keep all later timers from their turn. */
  private _fire(timer: Timer): void {
    try {
      timer.trigger();
    } catch (error) {
      frameClock.onError(error);
    }
  }

  private _find(id: number | null | undefined): Timer | undefined {
    return id && id > 0 ? this._timers.findFirstIf((timer) => timer.id === id) : undefined;
  }

  private _gabage(timer: Timer): void {
    timer.method = null;
    timer.caller = null;
    timer.args = null;
    this._pool.push(timer);
  }
}

/** The one timer service of the game, on the frame clock. */
export class TimerServer extends TimerService {
  private static _me: TimerServer | null = null;

  static get me(): TimerServer {
    TimerServer._me ??= new TimerServer();
    return TimerServer._me;
  }

  /** How many are listed; a finished one is until the pass after its last call. */
  get timerCount(): number {
    return this._timers.length;
  }

  protected _now(): number {
    return frameClock.now;
  }
}
