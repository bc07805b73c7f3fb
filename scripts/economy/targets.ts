import { ItemBag } from '../../src/data/items/ItemBag';
import type { MissionBase } from '../../src/data/tables/MissionTable';
import { TableServer } from '../../src/data/tables/TableServer';
import { VornPark } from '../../src/park/VornPark';
import { ParkTargetMgr } from '../../src/progression/targets/ParkTargetMgr';
import { ParkTargetType } from '../../src/progression/targets/ParkTargetType';
import type { Step } from './steps';

// The park targets without their screen.

const typeOf = (id: number) => TableServer.vornTable.getVornType(id);
const openTargets = () => ParkTargetMgr.me.getCurShowListConf().filter(({ id }) => !isOver(id));
const isOver = (id: number) => ParkTargetMgr.me.checkGot(id) || ParkTargetMgr.me.missionRwdCanGet(id);

/** Those that can be claimed now. */
export const reachedTargets = () =>
  ParkTargetMgr.me.getCurShowListConf().filter(({ id }) => ParkTargetMgr.me.missionRwdCanGet(id));

/** Of these the player needs more vorns: to merge them, or since the habitat that should rise waits for a bigger one. */
export function wantedSpecies(): number[] {
  const merged = ParkTargetMgr.me.getCurVornLvTypes().map(({ type }) => type);
  const raised = openTargets().flatMap(({ tp, buildTarget }) => (tp === ParkTargetType.HabitatLv ? buildTarget! : []));
  return [...merged, ...raised.filter((type) => VornPark.me.getHabitatByVornType(type)?.waitsForVorn)];
}

/** Whether an open target asks for the building or the vorn that the step raises. */
export function leadsToTarget({ kind, which, level }: Step): boolean {
  const { LobbyLv, HabitatLv, StoreLv, MultiHabitatLv, VornLv, Popular } = ParkTargetType;
  const isHabitat = kind === 'habitat' || kind === 'advance';
  return openTargets().some(({ tp, target, buildTarget }) => {
    if (tp === LobbyLv) return kind === 'lobby';
    if (tp === StoreLv) return kind === 'store' && which === buildTarget! + 1;
    if (tp === HabitatLv) return isHabitat && which === buildTarget;
    if (tp === MultiHabitatLv) return isHabitat && level <= Number(target);
    return kind === 'merge' && (tp === Popular || (tp === VornLv && which === typeOf(Number(target))));
  });
}

/** The reward is worth what the present park level makes of it. */
export function claim({ id, reward }: MissionBase): void {
  const mgr = ParkTargetMgr.me;
  ItemBag.me.addItem(reward.id!, reward.num);
  mgr.completeArr = [...mgr.completeArr, id];
  mgr.event(ParkTargetMgr.Event_ParkLevelUp);
}
