import type { EaseFunction } from '../engine/time/ease';
import { Tween } from '../engine/time/Tween';
import type { EventDelegate } from '../foundation/EventDelegate';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { arrays } from '../foundation/ferrun/arrays';
import { FreeList } from '../foundation/ferrun/FreeList';
import { Tuple3 } from '../foundation/ferrun/Tuple';
import { Handler } from '../foundation/Handler';
import { TimerServer } from '../foundation/TimerServer';

/**
 * Timers, tweens and subscriptions that end with whoever started them. All callbacks run on the owner.
 * Durations are seconds. What ends or removes something answers null, so that the field is cleared in the same statement.
 */
export class UIOwner extends EventDispatcher {
  private _timers: number[] | null = null;
  private _tweens: Tween[] | null = null;
  private _events: FreeList<Tuple3<EventDispatcher, string, Listener>> | null = null;
  private _delegates: EventDelegate[] | null = null;

  /** Calls every `interval` seconds, `loops` times; below 0 without end. The timer's id comes as last argument. */
  addTimer(interval: number, loops: number, callback: Listener, ...args: unknown[]): number {
    const id = TimerServer.me._timer(interval, loops, this, callback, args);
    this._timers ??= [];
    this._timers.push(id);
    return id;
  }

  addDelayTimer(interval: number, callback: Listener, ...args: unknown[]): number {
    return this.addTimer(interval, 1, callback, ...args);
  }

  addEndlessTimer(interval: number, callback: Listener, ...args: unknown[]): number {
    return this.addTimer(interval, -1, callback, ...args);
  }

  /** Calls once a frame. */
  addFrameTimer(loops: number, callback: Listener, ...args: unknown[]): number {
    return this.addTimer(0, loops, callback, ...args);
  }

  addNextFrameTimer(callback: Listener, ...args: unknown[]): number {
    return this.addTimer(0, 1, callback, ...args);
  }

  /** Ends the timer, also one that somebody else has started. */
  clearTimer(id: number | null | undefined): null {
    if (id) {
      arrays.remove(this._timers, id);
      TimerServer.me.destroy(id);
    }
    return null;
  }

  clearAllTimers(): void {
    const timers = this._timers;
    this._timers = null;
    for (const id of timers ?? []) TimerServer.me.destroy(id);
  }

  /** Whether a timer of this owner will still call that function. */
  hasTimer(callback: Listener): boolean {
    return this._timers?.some((id) => TimerServer.me.getTimerCallback(id) === callback) ?? false;
  }

  /** Moves numeric properties to the given values. `done` doesn't run when the tween is cleared before its end. */
  tweenTo(
    target: object,
    props: Record<string, number>,
    duration: number,
    ease?: EaseFunction | null,
    delay?: number | null,
    done?: Listener | null,
    ...args: unknown[]
  ): Tween {
    return this._keepTween(Tween.to(target, props, duration * 1000, this._tweenOptions(ease, delay, done, args)));
  }

  /** Sets the values at once and moves back to the present ones. */
  tweenFrom(
    target: object,
    props: Record<string, number>,
    duration: number,
    ease?: EaseFunction | null,
    delay?: number | null,
    done?: Listener | null,
    ...args: unknown[]
  ): Tween {
    return this._keepTween(Tween.from(target, props, duration * 1000, this._tweenOptions(ease, delay, done, args)));
  }

  clearTween(tween: Tween | null | undefined): null {
    if (tween) {
      arrays.remove(this._tweens, tween);
      tween.clear();
    }
    return null;
  }

  clearAllTweens(): void {
    const tweens = this._tweens;
    this._tweens = null;
    for (const tween of tweens ?? []) tween.clear();
  }

  /** Listens until the owner ends. Without a sender, a type or a function it does nothing. */
  addEvent(dispatcher: EventDispatcher | null | undefined, type: string, callback: Listener | null | undefined): void {
    if (!dispatcher || !type || !callback) return;
    this._events ??= new FreeList();
    this._events.push(new Tuple3(dispatcher, type, callback));
    dispatcher.on(type, this, callback);
  }

  /** Stops listening to that sender; without a function for all of the type, without a type for everything. */
  removeEvent(dispatcher: EventDispatcher, type?: string | null, callback?: Listener | null): void {
    let found = false;
    this._events?.removeIf(({ value1, value2, value3 }) => {
      if (value1 !== dispatcher || (type && value2 !== type) || (callback && value3 !== callback)) return false;
      found = true;
      dispatcher.off(value2, this, value3);
      return true;
    });
    if (!found && type && callback) dispatcher.off(type, this, callback);
  }

  clearAllEvents(): void {
    const events = this._events;
    this._events = null;
    events?.foreach_safe(({ value1: dispatcher, value2: type, value3: callback }) => {
      dispatcher.off(type, this, callback);
    });
  }

  addDelegate(delegate: EventDelegate | null | undefined, callback: Listener | null | undefined): void {
    if (!delegate || !callback) return;
    this._delegates ??= [];
    if (!this._delegates.includes(delegate)) this._delegates.push(delegate);
    delegate.addIfNotExist(this, callback);
  }

  removeDelegate(delegate: EventDelegate | null | undefined, callback: Listener | null | undefined): void {
    if (delegate && callback) delegate.remove(this, callback);
  }

  clearAllDelegates(): void {
    const delegates = this._delegates;
    this._delegates = null;
    for (const delegate of delegates ?? []) delegate.remove(this);
  }

  private _keepTween(tween: Tween): Tween {
    // Whoever lives as long as the park must not hold on to everything that has ever moved.
    this._tweens = this._tweens?.filter((one) => one.running) ?? [];
    this._tweens.push(tween);
    return tween;
  }

  private _tweenOptions(
    ease: EaseFunction | null | undefined,
    delay: number | null | undefined,
    done: Listener | null | undefined,
    args: unknown[],
  ) {
    return { ease, delay: (delay ?? 0) * 1000, done: done ? Handler.create(this, done, args) : null };
  }
}
