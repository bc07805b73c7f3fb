import type { ItemCount, ShopItem } from '../../world/tables/types';
import { book, credit } from '../data/booking';
import { ItemBag } from '../data/items/ItemBag';
import { Player } from '../data/player/Player';
import { Reward } from '../data/Reward';
import { RpcServer } from '../data/records/RpcServer';
import { RewardVO } from '../data/rewards';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { ttt } from '../foundation/text';
import type { GObject } from '../kit/GObject';
import { GeneralRewardDlg } from '../park/home/GeneralRewardDlg';
import { showGains } from '../park/home/showGain';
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

/** What a purchase in the shop brings: whatever holds coin parts grows with the park level, as the list of a purse's parts does. */
export function amountOf({ id, number }: ShopItem): number {
  if (id !== ItemBag.MoneyBagId) return number;
  const bands = Cfg.ShopCoinsNum;
  const levels = TableServer.missionTable.missionDic.size / bands.length;
  const band = bands[Math.min(bands.length - 1, Math.floor(Player.level / levels))];
  return Math.round((number * band) / bands[0]);
}

/** As the player counts it: a purse holds coins. */
export function shownAmount({ id }: ShopItem, amount: number): number {
  return Reward.count(RewardVO.item(id, amount));
}

/**
 * Books a purchase: what the player pays for it, unless that was a video, and what `mark` writes down. Answers whether there was
 * enough. Coins and diamonds fly from there to the money bar, and a pack is opened; without a place they are just there.
 */
export function deliver(
  offer: ShopItem,
  amount: number,
  from: GObject | null,
  mark: () => void,
  pay: readonly ItemCount[] = [],
): boolean {
  const { id, globalID } = offer;
  const receipt = book({
    pay,
    gain: [RewardVO.item(id, amount)],
    mark() {
      const type = typeOf(offer);
      RpcServer.parkData.addShopBuyCount(globalID);
      if (type === ItemBag.MoneyType) ItemBag.me.cionBuyTimesToday += 1;
      if (type === ItemBag.DiamondType) ItemBag.me.diamondBuyTimesToday += 1;
      mark();
    },
  });
  if (!receipt) return false;
  if (receipt.some(({ isFromPack }) => isFromPack)) GeneralRewardDlg.show(receipt);
  else if (from) showGains(receipt, [from]);
  else credit(receipt);
  return true;
}

export function tellSuccess(offer: ShopItem, amount: number): void {
  const names: Record<string, string | undefined> = {
    [ItemBag.MoneyType]: ttt('金币'),
    [ItemBag.PackageType]: ttt('体力'),
  };
  const name = names[typeOf(offer)] ?? ItemBag.me.fetchItemBase(offer.id).name;
  MessageTip.popSuccessTip(ttt('成功获得{0}x{1}', name, shownAmount(offer, amount)));
}
