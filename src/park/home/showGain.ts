import type { FlyConfig } from '../../../world/tables/types';
import type { Gain, Receipt } from '../../data/booking';
import { Reward } from '../../data/Reward';
import { RewardType, type RewardVO } from '../../data/rewards';
import type { GObject } from '../../kit/GObject';
import { VornPark } from '../VornPark';
import { ItemFly } from './ItemFly';

/** Coins and diamonds do. */
export function flies(reward: RewardVO): boolean {
  return Reward.isCoins(reward) || Reward.isDiamonds(reward);
}

/**
 * Shows how the player gets what was booked: coins and diamonds fly to the money bar from where they were seen, and a vorn is
 * looked up in its habitat, unless it came out of a pack.
 */
export function showGain(gain: Gain, from: GObject, flyCfg?: FlyConfig): void {
  if (flies(gain)) ItemFly.flyGain(gain, from, { flyCfg });
  else if (gain.type === RewardType.Vorn && !gain.isFromPack) {
    gain.credit(() => VornPark.me.locateBuildingByVornID(gain.id));
  } else gain.credit();
}

/** Each from the row that has shown its reward. */
export function showGains(receipt: Receipt, rows: readonly GObject[]): void {
  for (const gain of receipt) showGain(gain, rows[gain.place]);
}
