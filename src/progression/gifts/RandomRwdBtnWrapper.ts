/*
 * Takes the reward bubble on the home screen from its coming to its going. `show` fills it from
 * the manager's current event and starts the ring; a tap starts a video or a share, whose outcome
 * comes back to `_end`. The end of the ring and the end of a claim lead to the same check, so
 * whichever comes last calls `hide`. Hiding then has the manager plan the next event, which closes
 * the circle.
 */
import type { RandomRwdEvent } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardVO } from '../../data/rewards';
import { ShareFunc } from '../../data/serverNames';
import { ease } from '../../engine/time/ease';
import type { Tween } from '../../engine/time/Tween';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { ShareUtil } from '../../link/ShareUtil';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { RandomRwdMgr } from './RandomRwdMgr';

const secondsToVanish = 0.4;
const marks = { adv: 'randomRwd/视屏提示.png', share: 'randomRwd/分享.png' };

/** The bubble with a random reward: it waits until its ring has run out, and for a video or a share that has begun. */
export class RandomRwdBtnWrapper extends UIWrapperBase {
  private _ringTween: Tween | null = null;
  private _hideTween: Tween | null = null;
  private _isWatching = false;

  override onInit(): void {
    this.root.onClick(this, this._claim);
  }

  show(): void {
    const event = RandomRwdMgr.me.randomRwdCfg;
    if (!event) return;
    // A shrinking that still runs would go on pulling the scale to 0 after it is set to 1 below.
    this._hideTween = this.clearTween(this._hideTween);
    // `hide` plans with the shortened interval: 60 less a `cutDown` of 10 makes the next wait 50,
    // and so on down to `minInterval`.
    RandomRwdMgr.me.cutDownInterval();
    this.root.visible = true;
    this.root.setScale(1, 1);
    this.root.touchable = true;
    this.GetTransition('appear')?.play();
    this._describe(event);
    this._startRing();
  }

  /** Then the next one is on its way. `isInit` is for the start, when there has been none yet. */
  hide(isInit = false, callback?: (() => void) | null, caller?: unknown): void {
    if (isInit) this.root.visible = false;
    // Also tells `_checkTime` that the bubble is going already, so that it isn't hidden, and the
    // next one planned, twice.
    this.root.touchable = false;
    this._hideTween = this.clearTween(this._hideTween);
    const gone = () => callback?.call(caller);
    const size = { scaleX: 0, scaleY: 0 };
    this._hideTween = this.tweenTo(this.root, size, secondsToVanish, ease.quadOut, null, gone);
    if (RpcServer.funcData.isFuncOpen('randomRwd')) RandomRwdMgr.me.planNextRandomEvent();
  }

  hideImmediately(): void {
    this.root.touchable = false;
    this.root.setScale(0, 0);
  }

  private _describe({ itemId, num, type }: RandomRwdEvent): void {
    const { name, icon, cfg } = ItemBag.me.fetchItemBase(itemId);
    const isCoins = itemId === ItemBag.MoneyId || itemId === ItemBag.MoneyBagId;
    this.SetText('Text_Name', isCoins ? ttt('大量金币') : ttt('{0}X{1}', name, num));
    this.SetIcon('Loader_Icon', cfg.icon2 || icon);
    this.SetIcon('advIcon', marks[type]);
  }

  private _startRing(): void {
    const ring = this.GetImage('Image_YellowCircle')!;
    this.clearTween(this._ringTween);
    ring.fillAmount = 1;
    const { existDuration } = Cfg.RandomRwdCfg;
    this._ringTween = this.tweenTo(ring, { fillAmount: 0 }, existDuration, null, null, this._ringRunOut);
  }

  private _ringRunOut(): void {
    // Must be null before the check, which takes a tween here for a ring that still runs.
    this._ringTween = null;
    this._checkTime();
  }

  /** A claim keeps the bubble for as long as it takes. */
  private _checkTime(): void {
    if (!this._ringTween && !this._isWatching && this.root.touchable) this.hide();
  }

  // The claim.

  private _claim(): void {
    // Kept from here to `_end`, so the reward paid is the one tapped, even if the manager has
    // chosen another by then.
    const event = RandomRwdMgr.me.randomRwdCfg;
    if (this._isWatching || !event) return;
    this._isWatching = true;
    this.root.enabled = false;
    if (event.type === 'share') {
      const { RandomRwd_share: group } = Cfg.ShareCards;
      ShareUtil.share(group as number, ShareFunc.Func_RandomRwd, this, (success) => this._end(event, success));
    } else {
      FreePromote.me
        .execute(RandomRwdMgr.me.getPromoteCfg(event.itemId))
        .then((result) => this._end(event, result === FreePromoteResult.Success));
    }
  }

  private _end(event: RandomRwdEvent, isEarned: boolean): void {
    this._isWatching = false;
    this.root.enabled = true;
    if (isEarned) {
      const gain = [RewardVO.item(event.itemId, event.num)];
      GeneralRewardDlg.show(book({ gain, mark: () => RandomRwdMgr.me.gainRandomReward(event) }));
      // A success ends the ring early, so the check below hides the bubble at once. After a
      // failure the ring runs on, and the player may tap again until it is out.
      this._ringTween = this.clearTween(this._ringTween);
    }
    this._checkTime();
  }
}
