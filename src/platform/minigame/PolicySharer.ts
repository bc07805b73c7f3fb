import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { random } from '../../foundation/random';
import { GameDataKey } from '../../foundation/storageKeys';
import { Platform } from '../Platform';
import { HostSharer, type PendingShare } from './HostSharer';
import { wxObject } from './MiniGameHost';

/** Seconds after the return; the game has woken up by then. */
const verdictDelay = 0.2;
const forcedFailures = 2;

/**
 * For hosts that don't say whether a card was sent. The game decides when the player comes back: by the time away, and so
 * that players don't learn that every share counts.
 */
export abstract class PolicySharer extends HostSharer {
  /** The game is to be seen again. */
  _onShow(): void {
    if (!this._verOfHasCB) this._decideSoon(verdictDelay);
  }

  protected override _answers(complete: (success: boolean) => void): Pick<PendingShare, 'custom_call'> {
    return { custom_call: complete };
  }

  protected override _shareAppMessage(share: PendingShare): void {
    wxObject()!.shareAppMessage(share);
  }

  protected override _decide(share: PendingShare): void {
    const successes = read(GameDataKey.ShareSucNum);
    const forced = read(GameDataKey.ForceShareFailNum);
    const away = this._awaySince(share);
    const isForced = successes > 0 && forced < forcedFailures;
    const isAccepted = !isForced && this._isAccepted(away, successes);
    if (isForced) console.log('强制分享失败', forced);
    share.custom_call?.(isAccepted, this._simulated(away));
    write(GameDataKey.ShareSucNum, isAccepted ? successes + 1 : 0);
    if (isForced) write(GameDataKey.ForceShareFailNum, forced + 1);
  }

  private _isAccepted(away: number, successes: number): boolean {
    const { failTime, sucRate, sucFailNum } = Cfg.SharePolicyCfg;
    if (!AppSetting.isReview && away < failTime) {
      console.log('拒绝分享：', away);
      return false;
    }
    return successes < sucFailNum && (successes === 0 || random() * 100 <= sucRate);
  }
}

function read(key: string): number {
  return Platform.inst.getLocalStorage(key, 0);
}

function write(key: string, count: number): void {
  Platform.inst.setLocalStorage(key, count);
}
