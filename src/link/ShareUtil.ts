import type { ShareCard } from '../../world/tables/types';
import { AppSetting } from '../foundation/AppSetting';
import { Cfg } from '../foundation/Cfg';
import { Occlude } from '../foundation/Occlude';
import { random } from '../foundation/random';
import { SysDataKey } from '../foundation/storageKeys';
import { smartCall } from '../foundation/values';
import { Platform } from '../platform/Platform';
import { type ShareInfo, type ShareResult, Sharer } from '../platform/Sharer';
import { BGAsk } from './BGAsk';
import { ResMgr } from './ResMgr';
import { Stat } from './Stat';
import { StorageEntry } from './store/StorageEntry';

type GroupID = string | number;
type Shared = (success: boolean, answer: ShareResult) => void;

/** Shown when the configuration has no card for an occasion. */
const defaultCard: ShareCard = { id: 0, title: '快来看看我的沃恩乐园！', image: 'shareImg/1.png' };

/** Sends cards to the player's friends. Whoever opens one brings its query along, and so tells who sent it. */
export class ShareUtil {
  private static _sharedCount = 0;

  /** Whether this build offers no shares. */
  static get occluded(): boolean {
    return Occlude.isOccluded(Cfg.Occ?.share);
  }

  /** Successful shares of this run. */
  static get sharedCount(): number {
    return ShareUtil._sharedCount;
  }

  /** Whether the player has ever begun to share. */
  static get everShared(): boolean {
    return StorageEntry.remote.getValue(SysDataKey.EverShared, false);
  }

  /** Gives the host a card for players who share from its own menu. */
  static init(): void {
    Platform.inst.sharer.setInfoGetter(menuShare);
  }

  /**
   * Shares a card of the group for a function of the game, and calls back with the host's verdict. `extra` joins the card's
   * query; `reward` marks a share that is paid as soon as it is sent.
   */
  static share(
    grpID: GroupID | null | undefined,
    shareFunc: string,
    thisObj?: unknown,
    callback?: Shared | null,
    extra?: Record<string, unknown> | null,
    reward = false,
  ): void {
    Stat.track(Stat.TrackName.OpenShare);
    if (!ShareUtil.everShared) StorageEntry.remote.setValue(SysDataKey.EverShared, true);
    const card = pickCard(grpID);
    const userData = { openid: BGAsk.openID, card_id: card.id, card_func: shareFunc, ...extra };
    const info = { msg: card.title, imgUrl: card.image, userData, reward };
    Platform.inst.sharer.do(info).then((success, result) => {
      const answer = result ?? {};
      if (success) {
        ShareUtil._sharedCount += 1;
        report(card, shareFunc, true, answer, () => smartCall(callback, thisObj, true, answer));
      } else {
        smartCall(callback, thisObj, false, answer);
        report(card, 'unknown', false, answer, () => {});
      }
    });
  }

  /** The groups that got the card; none when the game itself has decided that the share counts. */
  static adjustShareTickets(tickets: string[] | null | undefined): string[] | undefined {
    return !tickets || tickets[0] === Sharer.simulateShareTicket ? undefined : [...tickets];
  }

  static findCard(cardID: ShareCard['id']): ShareCard | undefined {
    return Object.values(Cfg.ShareCards?.pools ?? {})
      .flat()
      .find(({ id }) => id === cardID);
  }
}

function menuShare(): ShareInfo {
  const card = pickCard(Cfg.ShareCards?.defaultGrpID as GroupID | undefined);
  const userData = {
    openid: BGAsk.openID,
    card_id: card.id,
    card_func: 'none',
    card_rank: card.rank ?? '',
    channel_id: Platform.inst.sdkGetData('channelId'),
    user_invite_uid: BGAsk.openID,
  };
  return { msg: card.title, imgUrl: card.image, userData, reward: false };
}

/** One of the group's cards by chance, as this build shows it. */
function pickCard(grpID: GroupID | null | undefined): ShareCard {
  const group = Cfg.ShareCards?.pools?.[String(grpID)] ?? [];
  const card = group[Math.floor(random() * group.length)] ?? defaultCard;
  const { reviewTitle, reviewImg } = AppSetting.isReview ? card : {};
  const image = reviewImg || card.image;
  return {
    ...card,
    title: reviewTitle || card.title,
    image: image.includes('http') ? image : ResMgr.me.verifyPath(image),
  };
}

function report(card: ShareCard, shareFunc: string, success: boolean, answer: ShareResult, done: () => void): void {
  const voucher = card.appendExtra as { card_voucher_unique?: unknown; card_voucher_id?: unknown } | undefined;
  const pars = {
    ShareTickets: ShareUtil.adjustShareTickets(answer.shareTickets),
    ShareCardID: card.id,
    ShareFunc: shareFunc,
    ShareSuccess: success,
    VoucherUnique: voucher?.card_voucher_unique,
    VoucherID: voucher?.card_voucher_id,
    Simulate: answer.simulate,
    ShareDur: answer.shareDur ?? 0,
  };
  Stat.gameShare(pars, done);
}
