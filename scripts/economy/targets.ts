import { ItemBag } from '../../src/data/items/ItemBag';
import type { MissionBase } from '../../src/data/tables/MissionTable';
import { ParkTargetMgr } from '../../src/progression/targets/ParkTargetMgr';

// The park targets without their screen.

/** Those that can be claimed now. */
export const reachedTargets = () =>
  ParkTargetMgr.me.getCurShowListConf().filter(({ id }) => ParkTargetMgr.me.missionRwdCanGet(id));

/** Of these the player needs more vorns. */
export const wantedSpecies = () => ParkTargetMgr.me.getCurVornLvTypes().map(({ type }) => type);

/** The reward is worth what the present park level makes of it. */
export function claim({ id, reward }: MissionBase): void {
  const mgr = ParkTargetMgr.me;
  ItemBag.me.addItem(reward.id!, reward.num);
  mgr.completeArr = [...mgr.completeArr, id];
  mgr.event(ParkTargetMgr.Event_ParkLevelUp);
}
