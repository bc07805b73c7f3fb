import type { FreePromoteCfg, PromoteEntry, PromoteLine } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { Promise5T3 } from '../../foundation/Promise5';
import { SysDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { isNumber } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { ShareUtil } from '../../link/ShareUtil';
import { StorageEntry } from '../../link/store/StorageEntry';
import { Platform } from '../../platform/Platform';
import type { ShareResult } from '../../platform/Sharer';
import { VideoAdResult } from '../../platform/VideoAd';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { AdvMgr } from '../ads/AdvMgr';
import { pickLine } from './pickLine';

export const FreePromoteResult = {
  /** Only this one earns the reward. */
  Success: 0,
  Failed: 1,
  /** The player has stopped it. */
  Cancel: 2,
  /** Nothing is left for today. */
  Limit: 3,
} as const;
export type FreePromoteResult = (typeof FreePromoteResult)[keyof typeof FreePromoteResult];

export const FreePromoteWay = { None: 0, Adv: 1, Share: 2 } as const;
export type FreePromoteWay = (typeof FreePromoteWay)[keyof typeof FreePromoteWay];

/** An entry of `FreePromoteCfg` as it stands there; a line alone will do, too. */
export type Promote = FreePromoteCfg[string] | null;
type Entry = Partial<PromoteEntry> & PromoteLine;
/** What a screen may change about the next run only. */
export type PromoteArgs = Pick<PromoteLine, 'tips' | 'advChannel' | 'shareID' | 'shareFuncName' | 'shareExtra'>;

/** What was used up in a period. */
interface Counters {
  /** Lines of the entry. */
  index: number;
  /** Shares in the place of a video that failed. */
  shareRC?: number;
  /** Failed videos that were paid all the same. */
  videoFailPass?: number;
}
/** Counters by the names of their entries, and beside them `sucTime`: the successes of all entries together. */
type PromoteRecord = Record<string, Counters | number | undefined>;

interface Outcome {
  result: FreePromoteResult;
  way: FreePromoteWay;
  msg?: ShareResult;
  /** Another run has taken over, and has done the counting. */
  isCounted?: boolean;
}
type Finish = (outcome: Outcome) => void;

/**
 * Pays rewards for a rewarded video or a share: the one way in which a screen gives something for them. How often, and what
 * is asked each time, stands in the entry of `FreePromoteCfg` that the screen names.
 */
export class FreePromote {
  private static _me: FreePromote | null = null;

  static get me(): FreePromote {
    FreePromote._me ??= new FreePromote();
    return FreePromote._me;
  }

  /** Answers the result, the way that was used last, and what the share told. */
  execute(
    promote: Promote | undefined,
    args?: PromoteArgs,
  ): Promise5T3<FreePromoteResult, FreePromoteWay, ShareResult | undefined> {
    return new Promise5T3((resolve) => {
      xlaya.execute('FreePromote', () => {
        const entry = toEntry(promote);
        const line = this.getNextPromote(promote);
        if (!entry || !line) {
          resolve(FreePromoteResult.Limit, FreePromoteWay.Adv, undefined);
          return;
        }
        runLine(entry, { ...line, ...args }, this._mayReplace(entry), args, (outcome) => {
          const result = outcome.isCounted ? outcome.result : this._count(entry, line, outcome);
          resolve(result, outcome.way, outcome.msg);
        });
      });
    });
  }

  /** What the next run asks for; nothing when none is left. */
  getNextPromote(promote: Promote | undefined): PromoteLine | undefined {
    return this.getPromoteLine(promote);
  }

  /** The same for the run after `index` successful ones. */
  getPromoteLine(promote: Promote | undefined, index?: number): PromoteLine | undefined {
    const entry = toEntry(promote);
    return entry && pickLine(entry, isNumber(index) ? index : this._counters(entry).index);
  }

  getNextPromoteWay(promote: Promote | undefined): FreePromoteWay {
    return wayOf(this.getNextPromote(promote));
  }

  /** For the button that starts the next run. */
  getNextPromoteIcon(promote: Promote | undefined): string {
    const { adv, share } = Cfg.FreePromoteCfg;
    const line = this.getNextPromote(promote) ?? adv;
    return line.icon ?? (line.first === 'adv' ? adv : share).icon ?? '';
  }

  /** How many rounds through the entry are left today; -1 when they are not counted. */
  getPromoteRestLoop(promote: Promote | undefined): number {
    const entry = toEntry(promote);
    if (!entry?.loop) return -1;
    const lines = entry.promotes?.length;
    return lines ? entry.loop - Math.floor(this._counters(entry).index / lines) : 0;
  }

  /** Whether what is used up comes back at 18:00, and not only the next day. */
  isTwiceADay(promote: Promote | undefined): boolean {
    return Boolean(toEntry(promote)?.use18Storage);
  }

  /** What was used up in the present period; `use18` for entries that begin anew at 18:00, too. */
  getPromotes(use18 = false): PromoteRecord {
    return storeOf(use18).getValue(SysDataKey.FreePromote) ?? {};
  }

  setPromotes(value: PromoteRecord, use18 = false): void {
    storeOf(use18).setValue(SysDataKey.FreePromote, value);
  }

  /** For tests: as if nothing had been used up today. */
  clear(): void {
    StorageEntry.today.setValue(SysDataKey.FreePromote, {});
    StorageEntry.today18.setValue(SysDataKey.FreePromote, {});
  }

  get defaultAdv(): PromoteLine {
    return Cfg.FreePromoteCfg.adv;
  }

  get defaultShare(): PromoteLine {
    return Cfg.FreePromoteCfg.share;
  }

  private _counters({ name, use18Storage }: Entry): Counters {
    const own = name ? this.getPromotes(use18Storage)[name] : null;
    return { index: 0, ...(own as Counters | undefined) };
  }

  private _mayReplace(entry: Entry): boolean {
    return !isNumber(entry.shareLimit) || (this._counters(entry).shareRC ?? 0) < entry.shareLimit;
  }

  /**
   * Answers how the run ends after all. The record is read now and not when the run began: others may have ended meanwhile,
   * and so may the period.
   */
  private _count(entry: Entry, line: PromoteLine, { result, way }: Outcome): FreePromoteResult {
    const { name, use18Storage } = entry;
    const { Success, Failed } = FreePromoteResult;
    const isLostVideo = result === Failed && way === FreePromoteWay.Adv;
    if (!name || (result !== Success && !isLostVideo)) return result;

    const record = this.getPromotes(use18Storage);
    const counters = this._counters(entry);
    const successes = (record.sucTime as number | undefined) ?? 0;
    if (isLostVideo) {
      const passes = counters.videoFailPass ?? 0;
      if (successes >= (Cfg.FreePromoteCfg.failPass ?? 0) || passes >= (entry.videoFailPass ?? 0)) {
        MessageTip.popInfoTip(ttt('拉取视频失败'));
        return Failed;
      }
      counters.videoFailPass = passes + 1;
      counters.index += 1;
    } else {
      const isReplaced = wayOf(line) === FreePromoteWay.Adv && way === FreePromoteWay.Share;
      if (isReplaced) counters.shareRC = (counters.shareRC ?? 0) + 1;
      counters.index += isReplaced && line.slip ? 2 : 1;
    }
    this.setPromotes({ ...record, [name]: counters, sucTime: successes + 1 }, use18Storage);
    // Not every film is paid with a booking.
    StorageEntry.remote.saveSoon();
    return Success;
  }
}

function toEntry(promote: Promote | undefined): Entry | undefined {
  return promote && typeof promote === 'object' ? promote : undefined;
}

function wayOf(line: PromoteLine | undefined): FreePromoteWay {
  if (line?.first === 'adv') return FreePromoteWay.Adv;
  return line?.first === 'share' ? FreePromoteWay.Share : FreePromoteWay.None;
}

/** Until 18:00 the store that is emptied then, if the entry asks for it. */
function storeOf(use18: boolean | undefined) {
  return use18 && TimeUtil.now.getHours() < 18 ? StorageEntry.today18 : StorageEntry.today;
}

function runLine(
  entry: Entry,
  line: PromoteLine,
  mayReplace: boolean,
  args: PromoteArgs | undefined,
  finish: Finish,
): void {
  const way = wayOf(line);
  if (way === FreePromoteWay.Adv) watch(entry, line, mayReplace, finish);
  else if (way === FreePromoteWay.Share) shareFirst(entry, line, args, finish);
  else finish({ result: FreePromoteResult.Failed, way });
}

function watch(entry: Entry, line: PromoteLine, mayReplace: boolean, finish: Finish): void {
  const { Success, Failed, Cancel } = FreePromoteResult;
  const way = FreePromoteWay.Adv;
  AdvMgr.me.play(line.advChannel).then((end) => {
    if (end === VideoAdResult.Success) finish({ result: Success, way });
    else if (end === VideoAdResult.Cancel) finish({ result: Cancel, way });
    else {
      if (end === VideoAdResult.Loading) MessageTip.popInfoTip(ttt('视频加载中，请稍后再试'));
      else if (replaceVideo(entry, line, mayReplace, finish)) return;
      finish({ result: Failed, way });
    }
  });
}

/** Offers a share when there is no video; answers whether it does. */
function replaceVideo(entry: Entry, line: PromoteLine, mayReplace: boolean, finish: Finish): boolean {
  const { tips } = line;
  if (!isNumber(groupOf(line))) {
    if (tips !== undefined && entry.videoFailPass === undefined) MessageTip.popInfoTip(ttt('加载视频失败'));
    return false;
  }
  if (!mayReplace || Occlude.isOccluded(Cfg.Occ.share)) {
    MessageTip.popInfoTip(ttt('暂无视频可观看！'));
    return false;
  }
  const shareInstead = () => share(line, groupOf(line), finish);
  if (tips === '') {
    shareInstead();
    return true;
  }
  const decline = () => finish({ result: FreePromoteResult.Cancel, way: FreePromoteWay.Share });
  const question = ttt(tips ?? '暂无视频可观看<br/>分享后获得奖励');
  // Without a close button, so that there is always an answer.
  MessageBox.popYesNo(question, null, null, null, null, shareInstead, decline, null, null, null, null, true);
  return true;
}

function shareFirst(entry: Entry, line: PromoteLine, args: PromoteArgs | undefined, finish: Finish): void {
  share(line, groupOf(line) || 1, (outcome) => {
    if (outcome.result === FreePromoteResult.Success) {
      finish(outcome);
      return;
    }
    const text = ttt('分享失败，请分享到30人以上的群');
    Platform.inst.showSystemMessage(text, null, null, null, null, (again) => {
      if (!again) finish(outcome);
      else {
        FreePromote.me
          .execute(entry as Promote, args)
          .then((result, way, msg) => finish({ result, way, msg, isCounted: true }));
      }
    });
  });
}

function share({ shareFuncName = '', shareExtra }: PromoteLine, group: number | undefined, finish: Finish): void {
  ShareUtil.share(
    group,
    shareFuncName,
    null,
    (success, msg) => {
      const result = success ? FreePromoteResult.Success : FreePromoteResult.Failed;
      finish({ result, way: FreePromoteWay.Share, msg });
    },
    shareExtra,
  );
}

/** The cards that the line sends. */
function groupOf({ shareID }: PromoteLine): number | undefined {
  const group = shareID === undefined ? undefined : Cfg.ShareCards[shareID];
  return isNumber(group) ? group : undefined;
}
