import { ease } from '../../engine/time/ease';
import { Tween } from '../../engine/time/Tween';
import { Handler } from '../../foundation/Handler';
import { EffectTween } from './EffectTween';

/** Numeric properties of the target. */
export type Values = Record<string, number>;

const usualSeconds = 0.3;
const usualRest = 0.5;

/** Lets properties of something swell and come back, pulse after pulse. */
export class BubbleTween extends EffectTween {
  private _tween: Tween | null = null;

  private constructor(
    private readonly _target: object,
    private readonly _from: Values,
    private readonly _to: Values,
    private readonly _seconds: number,
    private _pulsesLeft: number,
    private readonly _interval: number,
  ) {
    super();
  }

  /** Without a number of pulses, or with 0, it never ends. `interval` is the rest between two of them. */
  static bubble(
    target: object,
    from: Values,
    to: Values,
    seconds?: number,
    pulses?: number,
    interval = usualRest,
  ): BubbleTween {
    const endless = Number.POSITIVE_INFINITY;
    const count = pulses && pulses > 0 ? pulses : endless;
    const tween = new BubbleTween(target, from, to, seconds || usualSeconds, count, Math.max(0, interval));
    Object.assign(target, from);
    tween._swell(0);
    return tween;
  }

  static scaleBubble(
    target: object,
    from: number,
    to: number,
    seconds?: number,
    pulses?: number,
    interval?: number,
  ): BubbleTween {
    const scale = (value: number) => ({ scaleX: value, scaleY: value });
    return BubbleTween.bubble(target, scale(from), scale(to), seconds, pulses, interval);
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static destroy(tween: BubbleTween | null | undefined, setToRest = true, notify = true): null {
    if (tween) {
      tween._tween?.clear();
      if (setToRest) Object.assign(tween._target, tween._from);
      tween._tellComplete(notify);
    }
    return null;
  }

  get complete(): boolean {
    return !this._tween?.running;
  }

  /** Four fifths of a pulse go out, one back. */
  private _swell(rest: number): void {
    this._pulsesLeft -= 1;
    this._move(this._to, this._seconds * 800, this._shrink, rest);
  }

  private _shrink(): void {
    this._move(this._from, this._seconds * 200, this._rest);
  }

  private _rest(): void {
    if (this._pulsesLeft > 0) this._swell(this._interval * 1000);
    else this._tellComplete();
  }

  private _move(values: Values, ms: number, then: () => void, delay = 0): void {
    const done = Handler.create(this, then);
    this._tween = Tween.to(this._target, values, ms, { ease: ease.circIn, delay, done });
  }
}
