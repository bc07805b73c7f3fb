/*
 * Sets a progress bar's value at once the first time and by a tween from then on. `_target` holds
 * the value aimed at, not the one shown, so setting the same value again midway leaves the running
 * tween alone.
 */
import type { Tween } from '../../engine/time/Tween';
import type { UiProgress } from '../../kit/UiProgress';
import { UIWrapperBase } from '../UIWrapperBase';

const glideSeconds = 0.3;

/** A bar that glides to each new value; only the first one stands at once. */
export class MoveProgressBar extends UIWrapperBase {
  private _target: number | null = null;
  private _tween: Tween | null = null;

  set value(value: number) {
    if (value === this._target) return;
    if (this._target === null) {
      this.setValueWithoutAnim(value);
      return;
    }
    this._target = value;
    this.clearTween(this._tween);
    this._tween = this.tweenTo(this._bar, { value }, glideSeconds);
  }

  set max(max: number) {
    this._bar.max = max;
  }

  setValueWithoutAnim(value: number): void {
    // A tween still running would overwrite the value set below.
    this._tween = this.clearTween(this._tween);
    this._target = value;
    this._bar.value = value;
  }

  private get _bar(): UiProgress {
    return this.root.asProgress as UiProgress;
  }
}
