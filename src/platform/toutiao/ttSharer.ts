import { AppSetting } from '../../foundation/AppSetting';
import { TimerServer } from '../../foundation/TimerServer';
import { HostSharer, type PendingShare } from '../minigame/HostSharer';
import { type ShareResult, Sharer } from '../Sharer';
import { ttObject } from './ToutiaoHost';

/** Seconds: shortest time away that counts, and longest wait for a player who doesn't leave. */
const shortest = 3;
const verdictDelay = 0.5;

/** This host may say what became of a share, or not; then the time away decides. */
export class ttSharer extends HostSharer {
  private _bgtimer: number | null = null;

  /** The game is to be seen again, or no longer. */
  _onVisible(visible: boolean): void {
    if (visible) this._decideSoon(verdictDelay);
    else this._bgtimer = TimerServer.me.destroy(this._bgtimer);
  }

  _failed(dur: number): void {
    this._lastShare?.custom_call?.(false, this._simulated(dur));
  }

  protected override _answers(complete: (success: boolean, result?: ShareResult) => void): Partial<PendingShare> {
    const withOwnTicket = (success: boolean, result?: object) =>
      complete(success, { ...result, shareTickets: [Sharer.simulateShareTicket] });
    return {
      success: (result) => withOwnTicket(true, result as object),
      fail: () => complete(false),
      custom_call: withOwnTicket,
    };
  }

  protected override _shareAppMessage(share: PendingShare): void {
    TimerServer.me.destroy(this._bgtimer);
    this._bgtimer = TimerServer.me.delay(shortest, this, () => this._failed(shortest));
    ttObject()!.shareAppMessage(share);
  }

  protected override _decide(share: PendingShare): void {
    const away = this._awaySince(share);
    const isAccepted = AppSetting.isReview || away >= shortest;
    if (!isAccepted) console.log('拒绝分享：', away);
    share.custom_call?.(isAccepted, this._simulated(away));
  }
}
