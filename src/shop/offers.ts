import type { ShopItem } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { Player } from '../data/player/Player';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { ttt } from '../foundation/text';
import type { GObject } from '../kit/GObject';
import { ItemFly } from '../park/home/ItemFly';
import { MessageTip } from '../ui/dialogs/MessageTip';
import type { Promote } from './promotions/FreePromote';

/** The reward point that pays for an offer, by the type of what it sells. */
const rewardPoints: Record<string, string | undefined> = {
  [ItemBag.MoneyType]: 'BuyCoin',
  [ItemBag.DiamondType]: 'BuyDiamond',
  [ItemBag.PackageType]: 'FreePower',
};

const typeOf = ({ id }: ShopItem): string => ItemBag.me.fetchItemBase(id).type;

export function promoteOf(offer: ShopItem): Promote | undefined {
  const point = rewardPoints[typeOf(offer)];
  return point ? Cfg.FreePromoteCfg[point] : undefined;
}

/** What a purchase in the shop brings: a purse holds more parts the higher the park level. */
export function amountOf({ id, number }: ShopItem): number {
  if (id !== ItemBag.MoneyBagId) return number;
  const bands = Cfg.ShopCoinsNum;
  const levels = TableServer.missionTable.missionDic.size / bands.length;
  return bands[Math.min(bands.length - 1, Math.floor(Player.level / levels))];
}

/** As the player counts it: a purse holds coins. */
export function shownAmount({ id }: ShopItem, amount: number): number {
  return id === ItemBag.MoneyBagId ? ItemBag.me.goldCoinPartToNum(amount) : amount;
}

/** Gives the player what was bought. Coins and diamonds fly from there to the money bar; without a place they are just there. */
export function deliver(offer: ShopItem, amount: number, from: GObject | null): void {
  const { id } = offer;
  const type = typeOf(offer);
  if (type === ItemBag.MoneyType) {
    if (from) ItemFly.flyCoin(shownAmount(offer, amount), from);
    else ItemBag.me.addItem(id, amount);
    ItemBag.me.cionBuyTimesToday += 1;
  } else if (type === ItemBag.DiamondType) {
    if (from) ItemFly.flyDiamond(amount, from);
    else ItemBag.me.addItem(id, amount);
    ItemBag.me.diamondBuyTimesToday += 1;
  } else {
    // What has an effect is used by that.
    ItemBag.me.addItem(id, amount);
  }
}

export function tellSuccess(offer: ShopItem, amount: number): void {
  const names: Record<string, string | undefined> = {
    [ItemBag.MoneyType]: ttt('金币'),
    [ItemBag.PackageType]: ttt('体力'),
  };
  const name = names[typeOf(offer)] ?? ItemBag.me.fetchItemBase(offer.id).name;
  MessageTip.popSuccessTip(ttt('成功获得{0}x{1}', name, shownAmount(offer, amount)));
}
