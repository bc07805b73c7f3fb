import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { TimerServer } from '../../foundation/TimerServer';
import type { GObject } from '../../kit/GObject';
import { guideProgressSlot } from '../../park/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { DigFragmentMgr } from '../DigFragmentMgr';
import type { DigFragCell } from './DigFragCell';
import type { DigFragmentDlg } from './DigFragmentDlg';
import { uncoveredFragments } from './grid';

/** Points at fragments that wait to be picked up: one swells now and then, and beginners get a hand over one. */
export class DigTipWrapper extends UIWrapperBase {
  private _dlg!: DigFragmentDlg;
  private _tip!: GObject;
  private _scaleTimer: number | null = null;
  private _isEnabled = false;
  private _tipDelay: number | null = null;

  override onInit(dlg: DigFragmentDlg): void {
    this._dlg = dlg;
    this._tip = this.GetUIChild('tip')!;
    this._tip.onClick(this, this._onTipClick);
    // The board moves away under it.
    this.addEvent(stage, Event.RESIZE, this.reset);
    const { scaleInterval, tipShowCount } = Cfg.DigCfg;
    this._scaleTimer = TimerServer.me.timer(scaleInterval, -1, this, this._fragScaleCheck);
    this._isEnabled = dlg.dig.digsBefore < tipShowCount;
    this.reset();
  }

  override onDestroy(): void {
    this.stop();
  }

  /** The dig is over. */
  stop(): void {
    this._scaleTimer = TimerServer.me.destroy(this._scaleTimer);
    this._isEnabled = false;
    this.reset();
  }

  /** Takes the hand away; it comes back after a while. */
  reset(): void {
    this._tip.visible = false;
    this._tipDelay = this.clearTimer(this._tipDelay);
    if (this._isEnabled) this._tipDelay = this.addDelayTimer(Cfg.DigCfg.tipShowDelay, this._showTip);
  }

  private _randomOneShowFrag(): DigFragCell | undefined {
    const found = uncoveredFragments(this._dlg.grid);
    return found[_Math.random_range_int(0, found.length)];
  }

  private _fragScaleCheck(): void {
    this._randomOneShowFrag()?.scaleTrans();
  }

  private _showTip(): void {
    const piece = this._randomOneShowFrag();
    if (!piece || this._isGuideBusy()) {
      this.reset();
      return;
    }
    const { x, y } = this._dlg.toWindow(piece.loaderXY);
    this._tip.setXY(x, y);
    this._tip.visible = true;
  }

  private _isGuideBusy(): boolean {
    return DigFragmentMgr.me.isGuiding && guideProgressSlot.use.guidingIdx() < Cfg.SelfTriggerGuideStep.Dig.dragAllFrag;
  }

  private _onTipClick(): void {
    // Just inside the piece's first cell, at whose corner the hand stands.
    const { x, y } = this._tip.localToGlobal(2, 2);
    this.reset();
    this._dlg.act(this._dlg.toBoard(x, y));
  }
}
