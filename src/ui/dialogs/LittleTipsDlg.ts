import type { Tween } from '../../engine/time/Tween';
import { frameClock } from '../../foundation/FrameClock';
import { isNumber } from '../../foundation/values';
import type { GComponent } from '../../kit/GComponent';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';

const usualDuration = 1.5;
const riseDuration = 0.5;
const riseHeight = 100;

type Maybe<T> = T | null | undefined;

/** A text that rises and fades. The next one takes its place, and its callback too. */
export class LittleTipsDlg extends DlgBase {
  private _tip: GComponent | null = null;
  private _tween: Tween | null = null;
  private _callBack: Maybe<() => void> = null;

  constructor() {
    super('LittleTipsDlg', DlgLayer.Top);
  }

  /** Durations are seconds; it starts at a point of the stage, by default its middle. */
  static Play(
    tips: Maybe<string>,
    dur?: Maybe<number>,
    delay?: Maybe<number>,
    startPos?: Maybe<{ x: number; y: number }>,
    callBack?: Maybe<() => void>,
  ): void {
    if (!tips) return;
    const show = () =>
      DlgMgr.fetchDlg(LittleTipsDlg, (dlg) => {
        dlg._callBack = callBack;
        dlg._rise(tips, dur || usualDuration, startPos ?? { x: dlg.screenWidth / 2, y: dlg.screenHeight / 2 });
      });
    if (isNumber(delay)) frameClock.later(delay * 1000, show);
    else show();
  }

  override OnInit(): void {
    this.forbidWxUserBtn = false;
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  private _rise(text: string, duration: number, { x, y }: { x: number; y: number }): void {
    this._tween = this.clearTween(this._tween);
    this._tip ??= this._createTip();
    const tip = this._tip;
    if (!tip) return;
    tip.setXY(x, y);
    tip.alpha = 1;
    this.SetText('text', text, tip);
    this._tween = this.tweenTo(tip, { alpha: 0, y: y - riseHeight }, riseDuration, null, duration, this._gone);
  }

  private _createTip(): GComponent | null {
    const tip = this.loadUIComp('LittleTips');
    tip?.setPivot(0.5, 0.5, true);
    return tip && this.window.addChild(tip);
  }

  private _gone(): void {
    this._tween = null;
    this._tip = null;
    const callBack = this._callBack;
    this._callBack = null;
    this.Close();
    callBack?.();
  }
}
