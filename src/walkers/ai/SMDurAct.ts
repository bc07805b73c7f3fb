import { TimerServer } from '../../foundation/TimerServer';
import { SMAct } from './SMAct';

/** Lasts as long as the state's "dur" says; without one, until somebody ends it. */
export class SMDurAct extends SMAct {
  private _timer: number | null = null;

  protected override onExe(): void {
    this._timer = TimerServer.me.delay(this.rangePar('dur'), this, this._handleTime);
  }

  protected override onComplete(_byCancel: boolean, _success: boolean): void {
    this._timer = TimerServer.me.destroy(this._timer);
  }

  private _handleTime(): void {
    this.complete(true);
  }
}
