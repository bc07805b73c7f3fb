import type { Sprite } from '../../engine/tree/Sprite';
import type { GObject } from '../../kit/GObject';
import type { EffectTween } from './EffectTween';
import { UIOpCom } from './UIOpCom';

/** What an effect moves. */
export type Target = GObject | Sprite;

/**
 * An effect that moves its object: from the moment it is shown, unless "auto" is off, and whenever one of its start events
 * comes; until its end, a stop event, or the object is hidden. At its own end it fires.
 */
export abstract class UIOpTween<T extends EffectTween> extends UIOpCom {
  private _tween: T | null = null;

  override onInject(name: string): boolean {
    if (!this.enabled) return false;
    if (this._tween && !this._tween.complete) {
      if (this.isStopEvent(name)) this._stop();
    } else if (this.isStartEvent(name)) {
      this._start();
    }
    return false;
  }

  override onDispose(): void {
    this._stop();
  }

  protected override onEnabled(): void {
    if (!this.pars || this.pars.singlePar('auto', true)) this._start();
  }

  protected override onDisabled(): void {
    this._stop();
  }

  /** Begins the motion; null when there is nothing to move. */
  protected abstract _play(target: Target): T | null;

  /** Ends it before its time; `rude` sets the target back to its rest. */
  protected abstract _end(tween: T, rude: boolean): void;

  private _start(): void {
    this._stop();
    const target = this.ui ?? this.sprite;
    this._tween = target && this._play(target);
    this._tween?.setComplete(this.triggerEvents, this);
  }

  private _stop(): void {
    const tween = this._tween;
    this._tween = null;
    if (tween) this._end(tween, this.pars?.singlePar('rude', true) !== false);
  }
}
