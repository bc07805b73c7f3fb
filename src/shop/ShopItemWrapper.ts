import type { ItemCount, ShopItem } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { Reward } from '../data/Reward';
import { RpcServer } from '../data/records/RpcServer';
import { RewardVO } from '../data/rewards';
import { Cfg } from '../foundation/Cfg';
import { TimeUtil } from '../foundation/TimeUtil';
import { ttt } from '../foundation/text';
import { Stat } from '../link/Stat';
import { MessageBox } from '../ui/dialogs/MessageBox';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { guideSlot } from '../ui/services';
import { UIWrapperBase } from '../ui/UIWrapperBase';
import { amountOf, deliver, promoteOf, tellSuccess } from './offers';
import { FreePromote, FreePromoteResult } from './promotions/FreePromote';
import { ShopCostType, ShopMgr } from './ShopMgr';

/** A guide gives the first one away. */
const bomb = 4;

const tracks: Record<string, string | undefined> = {
  [ItemBag.MoneyType]: Stat.TrackName.ShopAdvCoin,
  [ItemBag.DiamondType]: Stat.TrackName.ShopAdvDiamond,
};

/** One offer of the shop, and its purchase. */
export class ShopItemWrapper extends UIWrapperBase {
  private _offer!: ShopItem;
  private _cdTimer: number | null = null;

  override onInit(offer: ShopItem): void {
    this._buyBtn.onClick(this, this._buy);
    this.reset(offer);
  }

  /** Shows another offer, or the same one anew. */
  reset(offer: ShopItem): void {
    this._offer = offer;
    const { name, icon, id } = offer;
    const base = ItemBag.me.fetchItemBase(id);
    const amount = Reward.amount(RewardVO.item(id, amountOf(offer)));
    this.SetText('title', name || base.name);
    this.SetIcon('icon', icon || base.cfg.icon2 || base.icon);
    this.SetText('num', amount);
    this._showButton(true);
  }

  private get _buyBtn() {
    return this.GetButton('buyBtn')!;
  }

  /** The bomb of the guide that shows how to use one. */
  private get _isGift(): boolean {
    return this._offer.id === bomb && guideSlot.use.checkIsGuiding(Cfg.GuideName.UseBoom);
  }

  // The button.

  /** An offer that is sold out for today shows its price when the shop opens, and not how long it still has to wait. */
  private _showButton(isFirst = false): void {
    this._cdTimer = this.clearTimer(this._cdTimer);
    const { costTp, globalID } = this._offer;
    this._buyBtn.getController('way')!.pageName = costTp === ShopCostType.Video ? 'video' : 'item';
    const isWaiting = ShopMgr.me.getItemBuyCDRest(globalID) > 0 && (!isFirst || ShopMgr.me.checkLimit(this._offer));
    this._buyBtn.enabled = !isWaiting;
    this._greySoldOut();
    if (isWaiting) {
      this._cdTimer = this.addEndlessTimer(1, this._showRest);
      this._showRest();
    } else if (costTp === ShopCostType.Item) {
      this._showCost(isFirst);
    } else if (costTp === ShopCostType.Video) {
      this._showPrice(FreePromote.me.getNextPromoteIcon(promoteOf(this._offer)), ttt('免费'));
    }
  }

  /** A press still says when there is more. */
  private _greySoldOut(): void {
    const hasWay = this._offer.costTp !== ShopCostType.Video || FreePromote.me.getNextPromote(promoteOf(this._offer));
    this._buyBtn.greyed = !hasWay || !ShopMgr.me.checkLimit(this._offer);
  }

  private _showRest(): void {
    const rest = ShopMgr.me.getItemBuyCDRest(this._offer.globalID);
    if (rest > 0) this._showNote(TimeUtil.formatTime(rest, Cfg.MiniCfg.TimeFormat.MS));
    else this._showButton();
  }

  private _showCost(isFirst: boolean): void {
    const { costID = 0, costNum } = this._offer;
    if (isFirst && this._isGift) {
      this.bindGuide(Cfg.GuideUIID.buyBoomBtn, this._buyBtn);
      this._showNote(ttt('本次免费'));
      return;
    }
    const price = RewardVO.item(costID, costNum);
    this._showPrice(Reward.icon(price), costNum ? Reward.amount(price) : '');
  }

  private _showPrice(icon: string, text: string): void {
    this._turn('buy');
    this.SetIcon('costIcon', icon, this._buyBtn);
    this.SetText('costNum', text, this._buyBtn);
  }

  private _showNote(text: string): void {
    this._turn('cd');
    this.SetText('cd', text, this._buyBtn);
  }

  private _turn(page: string): void {
    this._buyBtn.getController('c1')!.pageName = page;
  }

  // The purchase.

  private _buy(): void {
    const { id, number, costTp } = this._offer;
    if (costTp === ShopCostType.Recharge) return;
    if (!ShopMgr.me.checkLimit(this._offer)) tellLimit(this._offer);
    else if (id === ItemBag.PowerId && !RpcServer.powerData.hasRoomFor(number)) {
      MessageTip.popLittleTip(ttt('体力快满啦，先去挖几次吧！'));
    } else if (costTp === ShopCostType.Video) this._buyFree();
    else this._buyWithItem();
  }

  private _buyWithItem(): void {
    const offer = this._offer;
    const { name, costID = 0, costNum = 0 } = offer;
    if (this._isGift) this._complete(offer);
    else if (!ItemBag.me.checkItem(costID, costNum, false)) MessageTip.popLittleTip(ttt('数量不足'));
    else if (ItemBag.me.fetchItemBase(costID).type !== ItemBag.DiamondType) this._pay(offer);
    else {
      const question = ttt('购买{0}需要消耗{1}钻石', name, costNum);
      MessageBox.popYesNo(question, null, null, null, this, () => this._payIfStillPossible(offer));
    }
  }

  /** Much may have happened while the player thought about it. */
  private _payIfStillPossible(offer: ShopItem): void {
    const { globalID, costID = 0, costNum = 0 } = offer;
    if (!ShopMgr.me.checkLimit(offer)) tellLimit(offer);
    else if (!ItemBag.me.checkItem(costID, costNum, false)) MessageTip.popLittleTip(ttt('数量不足'));
    else if (ShopMgr.me.getItemBuyCDRest(globalID) <= 0) this._pay(offer);
  }

  private _pay(offer: ShopItem): void {
    const { costID: id = 0, costNum: num = 0 } = offer;
    this._complete(offer, num ? [{ id, num }] : []);
  }

  private _buyFree(): void {
    const offer = this._offer;
    this._buyBtn.enabled = false;
    console.log('shopItemClick');
    FreePromote.me.execute(promoteOf(offer)).then((result) => {
      if (this._shows(offer)) this._buyBtn.enabled = true;
      if (result === FreePromoteResult.Limit) tellLimit(offer);
      if (result !== FreePromoteResult.Success) return;
      const track =
        offer.id === ItemBag.PowerId ? Stat.TrackName.ShopAdvPower : tracks[ItemBag.me.fetchItemBase(offer.id).type];
      if (track) Stat.track(track);
      this._complete(offer);
    });
  }

  private _complete(offer: ShopItem, pay?: readonly ItemCount[]): void {
    const amount = amountOf(offer);
    const mark = () => {
      const isStamina = offer.id === ItemBag.PowerId;
      if (isStamina && offer.costTp === ShopCostType.Video) RpcServer.powerData.powerBuyCountToday += 1;
      if (this._shows(offer) && ShopMgr.me.checkLimit(offer)) ShopMgr.me.startCD(offer);
    };
    if (!deliver(offer, amount, this._shows(offer) ? this.GetUIChild('icon') : null, mark, pay)) return;
    tellSuccess(offer, amount);
    if (!this._shows(offer)) return;
    if (ShopMgr.me.checkLimit(offer)) this._showButton();
    else this._greySoldOut();
  }

  /** Whether the shop is still open, and this cell still there for that offer. */
  private _shows(offer: ShopItem): boolean {
    return this.valid && this._offer === offer;
  }
}

function tellLimit(offer: ShopItem): void {
  const isTwiceADay = offer.costTp === ShopCostType.Video && FreePromote.me.isTwiceADay(promoteOf(offer));
  MessageTip.popInfoTip(isTwiceADay ? ttt('免费次数用完啦，每日0点、18点重置') : ttt(Cfg.ShopItemLimitTip));
}
