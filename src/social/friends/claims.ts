import type { ItemCount } from '../../../world/tables/types';
import { RewardType, RewardVO } from '../../data/rewards';
import type { Controller } from '../../kit/Controller';
import type { UiButton } from '../../kit/controls';
import type { GObject } from '../../kit/GObject';
import { grantReward } from '../../park/home/grantReward';

const titleColours = { waiting: '#DEDEDE', ready: '#FDFFCF' };

/** The button of a reward that can be claimed, or not yet. */
export function showClaimable(button: UiButton, state: Controller, isReached: boolean): void {
  state.page = isReached ? 1 : 0;
  button.enabled = isReached;
  button.titleColour = isReached ? titleColours.ready : titleColours.waiting;
}

/** Coins and diamonds fly from there to the money bar. */
export function payItem({ id, num }: ItemCount, from: GObject): void {
  grantReward(new RewardVO(id, num, RewardType.Item, ''), from);
}
