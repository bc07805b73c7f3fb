import { ease } from '../../engine/time/ease';
import type { Tween } from '../../engine/time/Tween';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

const secondsToFollow = 0.5;

/** Hit points over a fighter: the front fill jumps to the new value, the one behind it follows, so that a loss can be seen. */
export class BattleHpBarWrapper extends UIWrapperBase {
  private _max = 1;
  private _target = 0;
  private _isInitialised = false;
  private _tween: Tween | null = null;

  /** To be set before the first value. */
  set max(max: number) {
    this._max = max;
  }

  setValueWithoutAnim(value: number): void {
    this._tween = this.clearTween(this._tween);
    this._target = value;
    this._isInitialised = true;
    this._fill('topBar', value);
    this._fill('bar', value);
  }

  set value(value: number) {
    if (!this._isInitialised) {
      this.setValueWithoutAnim(value);
      return;
    }
    this._fill('topBar', value);
    if (value === this._target) return;
    this._target = value;
    this._tween = this.clearTween(this._tween);
    const bar = this.GetImage('bar');
    if (bar) this._tween = this.tweenTo(bar, { fillAmount: value / this._max }, secondsToFollow, ease.sineInOut);
  }

  private _fill(name: 'topBar' | 'bar', value: number): void {
    const bar = this.GetImage(name);
    if (bar) bar.fillAmount = value / this._max;
  }
}
