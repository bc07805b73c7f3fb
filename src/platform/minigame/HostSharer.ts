import { Promise5T2 } from '../../foundation/Promise5';
import { TimeUtil } from '../../foundation/TimeUtil';
import { type ShareInfo, type ShareResult, Sharer } from '../Sharer';
import { type Ends, type HostCard, wxObject } from './MiniGameHost';

type Shared = (success: boolean, result?: ShareResult) => void;

/** A share that the host has got and that has not ended yet. */
export interface PendingShare extends HostCard, Ends {
  cancel: () => void;
  /** The game's own verdict, where it has one. */
  custom_call?: Shared;
  /** Reading of the device's clock, which goes on while the player is away; the server's time doesn't. */
  shareStartTick: number;
}

/** Shares through a host that has friends. Each share ends once, by whoever is first: the host or the game. */
export abstract class HostSharer extends Sharer {
  protected _lastShare: PendingShare | null = null;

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
        shareStartTick: TimeUtil.localSeconds,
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

  protected _awaySince({ shareStartTick }: PendingShare): number {
    return TimeUtil.localSeconds - shareStartTick;
  }

  protected _simulated(shareDur: number): ShareResult {
    return { shareTickets: [Sharer.simulateShareTicket], shareDur, simulate: true };
  }

  private _send(share: PendingShare): void {
    console.log('分享：', share);
    try {
      this._shareAppMessage(share);
    } catch (error) {
      console.error('shareAppMessage:', error);
      share.cancel();
    }
  }
}
