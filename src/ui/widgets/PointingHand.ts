import { Cfg } from '../../foundation/Cfg';
import { UIWrapperBase } from '../UIWrapperBase';

/** A hand that points at something for a while. */
export class PointingHand extends UIWrapperBase {
  private _timer: number | null = null;

  show(): void {
    this.hide();
    this.visible = true;
    this._timer = this.addDelayTimer(Cfg.DailyMissionCfg.guidHandShowTime, this.hide);
  }

  hide(): void {
    this._timer = this.clearTimer(this._timer);
    this.visible = false;
  }
}
