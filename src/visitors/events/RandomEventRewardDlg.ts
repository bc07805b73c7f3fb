import type { ItemCount } from '../../../world/tables/types';
import { book, type Receipt } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardVO } from '../../data/rewards';
import { ShareFunc } from '../../data/serverNames';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { ShareUtil } from '../../link/ShareUtil';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { RandomEventMgr } from './RandomEventMgr';

/** What the player does for the reward; also the page of the window. */
export const EventRewardType = {
  /** Nothing here: the window only tells what has happened. */
  Tell: 0,
  /** A video, or a share in its place. */
  Promote: 1,
  /** It is earned already. */
  Claim: 2,
  /** A share, before the time is over. */
  Share: 3,
} as const;
export type EventRewardType = (typeof EventRewardType)[keyof typeof EventRewardType];

/** Hears whether the reward was paid. */
type Done = ((isPaid: boolean) => void) | null;

/** Shows what an event in the park pays, and pays it. What else follows from that is up to the caller. */
export class RandomEventRewardDlg extends DlgBase {
  /** Closing the window pays. */
  private _isRewardType = false;
  /** What was earned while the window was open is shown when it has gone. */
  private _receipt: Receipt | null = null;
  /** Names the entry of `FreePromoteCfg` that pays for a video. */
  private _freePromote = '';
  private _reward!: ItemCount;
  private _callback: Done = null;
  private _countdown: number | null = null;

  constructor() {
    super('RandomEventRewardDlg');
  }

  /** Without texts and entry, the window speaks for a special guest. One that is open is filled anew. */
  static Show(
    reward: ItemCount,
    callback: Done = null,
    type: EventRewardType = EventRewardType.Tell,
    title = Cfg.CustomerCfg.specialCustomerTips.title,
    content = Cfg.CustomerCfg.specialCustomerTips.content,
    freePromote = 'Customer',
  ): void {
    DlgMgr.fetchDlg(RandomEventRewardDlg, (dlg) => {
      dlg.setShowInfo(reward, callback, type, title, content, freePromote);
    });
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetUIChild('knowButton')?.onClick(this, this.Close);
    this.GetUIChild('getBtn')?.onClick(this, this.Close);
    this.GetUIChild('videoBtn')?.onClick(this, this._handleWatchBtn);
    this.GetUIChild('shareBtn')?.onClick(this, this._handleShareBtn);
  }

  setShowInfo(
    reward: ItemCount,
    callback: Done,
    type: EventRewardType,
    title: string,
    content: string,
    freePromote: string,
  ): void {
    const { id, num } = reward;
    this._reward = reward;
    this._callback = callback;
    this._freePromote = freePromote;
    this._isRewardType = type === EventRewardType.Claim;
    this.SetText('diamondNumText', `X${Reward.amount(RewardVO.item(id, num))}`);
    this.SetText('title', ttt(title));
    this.SetText('desc', ttt(content));
    this.SetIcon('iconLoader', ItemBag.me.fetchItemBase(id).icon);
    this.rootComponent.getController('canGet')!.page = type;
    this.GetUIChild('sys_closeButton')!.visible = type === EventRewardType.Promote;
    this._countdown = this.clearTimer(this._countdown);
    if (type === EventRewardType.Promote) {
      this.GetButton('videoBtn')!.icon = FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg[freePromote]);
    } else if (type === EventRewardType.Share) {
      this._countdown = this.addEndlessTimer(1, this._handleEventTimeChange);
      this._handleEventTimeChange();
    }
  }

  override OnClose(): void {
    const callback = this._callback;
    this._callback = null;
    if (this._isRewardType) this._receipt = this._book(callback);
    else callback?.(false);
    if (this._receipt) GeneralRewardDlg.show(this._receipt);
  }

  private _handleWatchBtn(): void {
    this._earn('videoBtn', (done) => {
      const offer = Cfg.FreePromoteCfg[this._freePromote];
      FreePromote.me.execute(offer).then((result) => done(result === FreePromoteResult.Success));
    });
  }

  private _handleShareBtn(): void {
    this._earn('shareBtn', (done) => {
      ShareUtil.share(Cfg.ShareCards.ShareEvent as number, ShareFunc.Func_ShareEvent, this, done);
    });
  }

  /** What was earned is paid, also when the player has closed the window meanwhile. */
  private _earn(button: string, ask: (done: (hasEarned: boolean) => void) => void): void {
    const callback = this._callback;
    const control = this.GetButton(button)!;
    control.enabled = false;
    ask((hasEarned) => {
      if (!this.closed) control.enabled = true;
      if (!hasEarned) return;
      const receipt = this._book(callback);
      if (this.closed) {
        GeneralRewardDlg.show(receipt);
      } else {
        this._callback = null;
        this._receipt = receipt;
        this.Close();
      }
    });
  }

  private _book(callback: Done): Receipt {
    const { id, num } = this._reward;
    return book({ gain: [RewardVO.item(id, num)], mark: () => callback?.(true) });
  }

  private _handleEventTimeChange(): void {
    const seconds = Math.max(0, (RandomEventMgr.me.urgentShareInfo?.deadTime ?? 0) - TimeUtil.nowTime);
    this.SetText('timeText', TimeUtil.formatTime(seconds, Cfg.MiniCfg.TimeFormat.MS, false));
  }
}
