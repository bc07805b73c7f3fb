import { Promise5T2 } from '../../foundation/Promise5';
import { TimerServer } from '../../foundation/TimerServer';
import { type ShareInfo, type ShareResult, Sharer } from '../Sharer';
import { type Ends, type HostCard, wxObject } from './MiniGameHost';

type Shared = (success: boolean, result?: ShareResult) => void;

/** A share that the host has got and that has not ended yet. */
export interface PendingShare extends HostCard, Ends {
  cancel: () => void;
  /** The game's own verdict, where it has one. */
  custom_call?: Shared;
  /** Seconds of the device's clock: the game's own doesn't know how long a player was away. */
  shareStartTick: number;
}

/** Shares through a host that has friends. Each share ends once, by whoever is first: the host or the game. */
export abstract class HostSharer extends Sharer {
  protected _lastShare: PendingShare | null = null;
  private _timer: number | null = null;

  /** Whether the host's own answers decide. */
  get _verOfHasCB(): boolean {
    return false;
  }

  override do(info: ShareInfo): Promise5T2<boolean, ShareResult | undefined> {
    // Nobody else will tell those who wait for the share before.
    this._lastShare?.cancel();
    return new Promise5T2((resolve) => {
      const complete: Shared = (success, result) => {
        if (this._lastShare !== share) return;
        this._lastShare = null;
        resolve(success, result);
      };
      const share: PendingShare = {
        ...this._getShareObj(info),
        ...this._answers(complete),
        cancel: () => complete(false),
        shareStartTick: Date.now() / 1000,
      };
      this._lastShare = share;
      this._send(share);
    });
  }

  override setInfoGetter(getter: () => ShareInfo): void {
    try {
      wxObject()?.onShareAppMessage?.(() => this._getShareObj(getter()));
    } catch (error) {
      console.error('onShareAppMessage:', error);
    }
  }

  _getShareObj({ msg, imgUrl, userData }: ShareInfo): HostCard {
    const query = userData ? Sharer.obj2url(userData) : '';
    return { title: msg, imageUrl: imgUrl, ...(query && { query }) };
  }

  /** What ends the share beside the player's cancelling. */
  protected abstract _answers(complete: Shared): Pick<PendingShare, 'success' | 'fail' | 'custom_call'>;

  protected abstract _shareAppMessage(share: PendingShare): void;

  /** The game's own verdict, once the player is back. */
  protected abstract _decide(share: PendingShare): void;

  /** The player is back: so many seconds later the game decides, if the host hasn't done so. */
  protected _decideSoon(seconds: number): void {
    TimerServer.me.destroy(this._timer);
    // The next frame may be as long as the player was away, and would end any wait at once.
    this._timer = TimerServer.me.nextFrame(this, () => {
      this._timer = TimerServer.me.delay(seconds, this, () => {
        this._timer = null;
        if (this._lastShare) this._decide(this._lastShare);
      });
    });
  }

  protected _awaySince({ shareStartTick }: PendingShare): number {
    return Date.now() / 1000 - shareStartTick;
  }

  protected _simulated(shareDur: number): ShareResult {
    return { shareTickets: [Sharer.simulateShareTicket], shareDur, simulate: true };
  }

  private _send(share: PendingShare): void {
    console.log('分享：', share);
    // A return from before is none from this share.
    this._timer = TimerServer.me.destroy(this._timer);
    try {
      this._shareAppMessage(share);
    } catch (error) {
      console.error('shareAppMessage:', error);
      share.cancel();
    }
  }
}
