import { frameClock } from '../../foundation/FrameClock';
import type { Handler } from '../../foundation/Handler';
import type { EaseFunction } from './ease';

export interface TweenOptions {
  ease?: EaseFunction | null;
  /** Milliseconds to wait; the start values are read when the motion begins. */
  delay?: number;
  done?: Handler | null;
  /** Runs after every step. */
  step?: (() => void) | null;
}

type Numbers = Record<string, number>;

/** Everything that moves, in the order in which it started. Cleared tweens stay until the next step has passed them. */
let moving: Tween[] = [];
let cleared = 0;

/** Moves numeric properties of any object, setters included. A finished tween stays its owner's object. */
export class Tween {
  readonly target: object;
  /** Milliseconds between two steps at least: what creeps need not move in each frame. */
  interval = 0;
  private readonly _names: string[];
  private readonly _ends: number[];
  private readonly _starts: number[] = [];
  private readonly _startTime: number;
  private readonly _duration: number;
  private readonly _options: TweenOptions;
  private _running = true;
  private _begun = false;
  private _nextStepTime = 0;

  private constructor(target: object, values: Numbers, ms: number, options: TweenOptions) {
    this.target = target;
    this._names = Object.keys(values);
    this._ends = Object.values(values);
    this._startTime = frameClock.now + (options.delay || 0);
    this._duration = ms;
    this._options = options;
    if (!moving.length) frameClock.loopLate(Tween, Tween._stepAll);
    moving.push(this);
  }

  /** Moves the properties to the given values in `ms`. */
  static to(target: object, values: Numbers, ms: number, options: TweenOptions = {}): Tween {
    return new Tween(target, values, ms, options);
  }

  /** Sets the values at once and moves back to the present ones. */
  static from(target: object, values: Numbers, ms: number, options: TweenOptions = {}): Tween {
    const object = target as Numbers;
    const present: Numbers = {};
    for (const name of Object.keys(values)) present[name] = object[name];
    Object.assign(target, values);
    return new Tween(target, present, ms, options);
  }

  /** Stops every tween of the target where it stands. */
  static clearAll(target: object): void {
    for (const tween of moving) if (tween.target === target) tween.clear();
  }

  get running(): boolean {
    return this._running;
  }

  /** Stops where it stands; the end handler never runs. Harmless at any time. */
  clear(): void {
    if (!this._running) return;
    this._running = false;
    cleared += 1;
  }

  private static _stepAll(): void {
    // A tween that an end handler starts waits for the next frame.
    const count = moving.length;
    for (let i = 0; i < count; i += 1) {
      try {
        if (moving[i]._running) moving[i]._step(frameClock.now);
      } catch (error) {
        moving[i].clear();
        frameClock.onError(error);
      }
    }
    if (!cleared) return;
    cleared = 0;
    moving = moving.filter((tween) => tween._running);
    if (!moving.length) frameClock.clear(Tween, Tween._stepAll);
  }

  private _step(now: number): void {
    const elapsed = now - this._startTime;
    // Also a duration that is no number ends at once.
    const ended = !(elapsed < this._duration);
    if (elapsed < 0 || (now < this._nextStepTime && !ended)) return;
    this._nextStepTime = now + this.interval;
    const target = this.target as Numbers;
    if (!this._begun) {
      this._begun = true;
      for (const name of this._names) this._starts.push(target[name]);
    }
    for (let i = 0; i < this._names.length && this._running; i += 1) {
      target[this._names[i]] = ended ? this._ends[i] : this._valueAt(i, elapsed);
    }
    if (!this._running) return;
    this._options.step?.();
    if (!ended || !this._running) return;
    this.clear();
    this._options.done?.run();
  }

  private _valueAt(i: number, elapsed: number): number {
    const start = this._starts[i];
    const change = this._ends[i] - start;
    const { ease } = this._options;
    return ease ? ease(elapsed, start, change, this._duration) : start + (change * elapsed) / this._duration;
  }
}
