import type { FlyConfig } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardType, type RewardVO } from '../../data/rewards';
import type { GObject } from '../../kit/GObject';
import { VornPark } from '../VornPark';
import { ItemFly } from './ItemFly';
import { pay } from './PendingCredits';

/** How many of it the player gets: parts of a money bag are worth more with each park level. */
export function countOf({ id, number, type }: RewardVO): number {
  const isBag = type === RewardType.Item && id === ItemBag.MoneyBagId;
  return isBag ? ItemBag.me.goldCoinPartToNum(number) : number;
}

export function isCoins({ id, type }: RewardVO): boolean {
  return type === RewardType.Item && (id === ItemBag.MoneyId || id === ItemBag.MoneyBagId);
}

/**
 * Gives the player a reward. Coins and diamonds fly to the money bar from where the reward is shown; a vorn is looked up in
 * its habitat.
 */
export function grantReward(reward: RewardVO, from: GObject, flyCfg?: FlyConfig): void {
  const { id, number: num, type } = reward;
  if (type === RewardType.Vorn) {
    RpcServer.vornData.addVorn(id, num, () => VornPark.me.locateBuildingByVornID(id));
  } else if (isCoins(reward)) {
    ItemFly.flyCoin(countOf(reward), from, null, false, null, flyCfg);
  } else if (type === RewardType.Item && id === ItemBag.DiamondId) {
    ItemFly.flyDiamond(num, from, null, false, null, flyCfg);
  } else {
    pay({ id, num, type });
  }
}
