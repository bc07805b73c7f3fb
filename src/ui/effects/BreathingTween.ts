import { ease } from '../../engine/time/ease';
import { Tween } from '../../engine/time/Tween';
import { Handler } from '../../foundation/Handler';
import { EffectTween } from './EffectTween';

interface Target {
  alpha: number;
}

const usualSeconds = 1.3;

/** Lets something fade in and out, breath after breath. */
export class BreathingTween extends EffectTween {
  private _tween: Tween | null = null;

  private constructor(
    private readonly _target: Target,
    private readonly _seconds: number,
    private _breathsLeft: number,
    private readonly _from: number,
    private readonly _to: number,
  ) {
    super();
  }

  /** Without a number of breaths, or with 0, it never ends. The last breath stays at the top. */
  static breathing(target: Target, seconds?: number, breaths?: number, from = 0, to = 1): BreathingTween {
    const endless = Number.POSITIVE_INFINITY;
    const count = breaths && breaths > 0 ? breaths : endless;
    const tween = new BreathingTween(target, seconds || usualSeconds, count, from, to || 1);
    target.alpha = from;
    tween._rise();
    return tween;
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static destroy(tween: BreathingTween | null | undefined, setToTop = true, notify = true): null {
    if (tween) {
      tween._tween?.clear();
      if (setToTop) tween._target.alpha = tween._to;
      tween._tellComplete(notify);
    }
    return null;
  }

  get complete(): boolean {
    return !this._tween?.running;
  }

  private _rise(): void {
    this._move(this._to, ease.quadOut, this._risen);
  }

  private _risen(): void {
    this._breathsLeft -= 1;
    if (this._breathsLeft > 0) this._move(this._from, ease.linear, this._rise);
    else this._tellComplete();
  }

  private _move(alpha: number, curve: typeof ease.linear, then: () => void): void {
    const done = Handler.create(this, then);
    this._tween = Tween.to(this._target, { alpha }, this._seconds * 500, { ease: curve, done });
  }
}
