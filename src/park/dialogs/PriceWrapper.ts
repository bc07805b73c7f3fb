import type { ItemCount } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** The price of a step, on the component that has it among its children. Its pill is red while the player can't pay. */
export class PriceWrapper extends UIWrapperBase {
  private _cost: ItemCount | null = null;

  override onInit(): void {
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._refreshPill);
  }

  show(cost: ItemCount, amount = String(cost.num)): void {
    this._cost = cost;
    this.SetIcon('costIcon', ItemBag.me.fetchItemBase(cost.id).icon);
    this.SetText('costNum', amount);
    this._refreshPill();
  }

  private _refreshPill(): void {
    const price = this.GetUIComp('pricePill')?.getController('price');
    if (!price || !this._cost) return;
    const { id, num } = this._cost;
    price.pageName = ItemBag.me.checkItem(id, num, false) ? 'enough' : 'short';
  }
}
