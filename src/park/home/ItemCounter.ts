import { ItemBag } from '../../data/items/ItemBag';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { AnimMgr } from '../../walkers/AnimMgr';
import { FlyItemType, ItemFly } from './ItemFly';
import { homeDoorSlot } from './services';
import { swell } from './swell';

/**
 * Shows how much the player has of an item, and counts up as flying icons land on it. What is in the bag has the last word:
 * a flight is credited after its last landing. Until all have ended, only spending lowers the number. A tap opens the shop.
 */
class ItemCounter extends UIWrapperBase {
  /** Ahead of the bag while icons land. */
  private _shown = 0;
  private _inBag = 0;

  constructor(
    private readonly _itemID: number,
    private readonly _format: (num: number) => string,
  ) {
    super();
  }

  override onInit(): void {
    this._showBag();
    this.root.onClick(this, () => homeDoorSlot.use.shop());
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._handleNum);
    this.addEvent(AnimMgr.me, AnimMgr.Event.ItemFlyOnce, this._handleLanded);
    this.addEvent(AnimMgr.me, AnimMgr.Event.ItemFlyEnd, this._handleLanded);
  }

  private _handleNum(id: number): void {
    if (id !== this._itemID) return;
    const wasInBag = this._inBag;
    const ahead = this._shown;
    this._showBag();
    const spent = Math.max(0, wasInBag - this._inBag);
    if (ItemFly.isCarrying(id)) this._show(Math.max(this._inBag, ahead - spent));
  }

  /** The last ones of a flight land without an amount. */
  private _handleLanded(type: FlyItemType, id: number, num = 0): void {
    if (type !== FlyItemType.item || id !== this._itemID) return;
    this._show(this._shown + num);
    swell(this.GetUIChild('icon'));
  }

  private _showBag(): void {
    this._inBag = ItemBag.me.getItemNum(this._itemID);
    this._show(this._inBag);
  }

  private _show(num: number): void {
    this._shown = num;
    this.SetText('title', this._format(num));
  }
}

export class MoneyItemWrapper extends ItemCounter {
  constructor() {
    super(ItemBag.MoneyId, BigIntegerVorn.formatCoin);
  }
}

export class DiamondItemWrapper extends ItemCounter {
  constructor() {
    super(ItemBag.DiamondId, BigIntegerVorn.formatDiamond);
  }
}
