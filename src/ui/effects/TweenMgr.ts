import type { EaseFunction } from '../../engine/time/ease';
import { Tween } from '../../engine/time/Tween';
import { FreeList } from '../../foundation/ferrun/FreeList';
import { Handler } from '../../foundation/Handler';

interface Step {
  values: Record<string, number>;
  ms: number;
  ease?: EaseFunction | null;
}

type Done = (() => void) | null;

/** Motions of one target, one after the other. A chain that has ended goes back to `TweenMgr`, unless told otherwise. */
export class SelfTween {
  private _steps: Step[] = [];
  private _index = 0;
  private _tween: Tween | null = null;

  constructor(
    private _target: object | null,
    private _done: Done = null,
    private _autoRecycle = true,
  ) {}

  /** Adds a motion to these values. */
  to(values: Record<string, number>, ms: number, ease?: EaseFunction | null): this {
    this._steps.push({ values, ms, ease });
    return this;
  }

  start(): void {
    const step = this._steps[this._index];
    if (step && this._target) {
      const done = Handler.create(this, this._next);
      this._tween = Tween.to(this._target, step.values, step.ms, { ease: step.ease, done });
      return;
    }
    this._done?.();
    // Whoever was told may have begun anew with it.
    if (this._autoRecycle && !this._tween) TweenMgr.recycle(this);
  }

  /** Stops where it stands, without a word to anybody, and begins anew without steps. */
  reset(target: object, done: Done = null, autoRecycle = true): this {
    this.clear();
    this._target = target;
    this._done = done;
    this._autoRecycle = autoRecycle;
    return this;
  }

  clear(): void {
    this._tween?.clear();
    this._tween = null;
    this._target = null;
    this._done = null;
    this._index = 0;
    this._steps = [];
  }

  private _next(): void {
    this._index += 1;
    this._tween = null;
    this.start();
  }
}

/** Chains of motions, used again and again. */
export class TweenMgr {
  private static readonly _idle = new FreeList<SelfTween>();

  static get(target: object, done: Done = null, autoRecycle = true): SelfTween {
    return TweenMgr._idle.pop()?.reset(target, done, autoRecycle) ?? new SelfTween(target, done, autoRecycle);
  }

  /** Ends the chain, if it still runs. Harmless for one that is back already. */
  static recycle(chain: SelfTween): void {
    if (TweenMgr._idle.indexOf(chain) >= 0) return;
    chain.clear();
    TweenMgr._idle.push(chain);
  }
}
