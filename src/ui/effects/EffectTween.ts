import type { Listener } from '../../foundation/EventDispatcher';

/** A motion over many frames whose end is told once. */
export abstract class EffectTween {
  private _done: Listener | null = null;
  private _doneCaller: unknown = null;

  /** Whether nothing moves any more. */
  abstract get complete(): boolean;

  /** Called with the tween when it is complete; at once when it is already. */
  setComplete(done: Listener | null, caller?: unknown): void {
    this._done = done;
    this._doneCaller = caller;
    if (this.complete) this._tellComplete();
  }

  /** Forgets whom to tell, and tells them unless `notify` is off. */
  protected _tellComplete(notify = true): void {
    const [done, caller] = [this._done, this._doneCaller];
    this._done = null;
    this._doneCaller = null;
    if (notify) done?.call(caller, this);
  }
}
