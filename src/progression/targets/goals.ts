/*
 * Turns a target's row into two numbers to compare: how far the park is now, and how far it must
 * come. Both functions read the same row, but what target and buildTarget mean depends on tp, so a
 * new type needs a case in each unless the defaults fit: 0 so far, and target as the goal.
 */
import { BuildingType } from '../../data/kinds';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import type { MissionBase } from '../../data/tables/MissionTable';
import { TableServer } from '../../data/tables/TableServer';
import { VornPark } from '../../park/VornPark';
import { ParkTargetType } from './ParkTargetType';

/** How far the park has come with it, as of now. */
export function getGoalValue({ tp, target, buildTarget }: MissionBase): number {
  const { vornData, digData, parkData } = RpcServer;
  switch (tp) {
    case ParkTargetType.Popular:
      return Player.popular;
    case ParkTargetType.VornType:
      return vornData.getVornSpeciNum();
    case ParkTargetType.VornLv:
      return vornData.getVornMaxLevelBySpeci(TableServer.vornTable.getVornType(target));
    case ParkTargetType.Dig:
      return digData.allDigCount;
    case ParkTargetType.LobbyLv:
      return parkData.getBuildingLevel(0);
    case ParkTargetType.HabitatLv:
      // buildTarget is a species here; while it has no habitat, the progress is 0.
      return VornPark.me.getHabitatByVornType(buildTarget!)?.level ?? 0;
    case ParkTargetType.StoreLv: {
      const index = findStore(buildTarget!);
      return index < 0 ? 0 : parkData.getBuildingLevel(index);
    }
    case ParkTargetType.MultiHabitatLv:
      return VornPark.me.getAchieveLevelHabitats(Number(target)).length;
    default:
      return 0;
  }
}

export function getGoalTargetNum({ tp, target, buildTarget }: MissionBase): number {
  // target is a vorn's id here, not a level; the table must know it.
  if (tp === ParkTargetType.VornLv) return TableServer.vornTable.getVorn(target)!.level;
  // Many habitats swap the roles: target 2 with buildTarget 5 asks for five habitats of level 2 or
  // more.
  return tp === ParkTargetType.MultiHabitatLv ? buildTarget! : Number(target);
}

/** Where the store with this place among the stores stands in the park; -1 before it does. */
export const findStore = (position: number) => RpcServer.parkData.getIdxByTypeIdx(position, BuildingType.store);
