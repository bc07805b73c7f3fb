import { ItemBag } from '../../src/data/items/ItemBag';
import { BuildingType } from '../../src/data/kinds';
import { Player } from '../../src/data/player/Player';
import { RpcServer } from '../../src/data/records/RpcServer';
import type { MissionBase } from '../../src/data/tables/MissionTable';
import { TableServer } from '../../src/data/tables/TableServer';
import { GameDataKey } from '../../src/foundation/storageKeys';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VornPark } from '../../src/park/VornPark';

// The park targets by their table alone, as long as the game has none of its own.

/** How many stand open at a time. */
const groupSize = 4;

const aVornsLevel = 3;

/**
 * How far the park has come with a target, and how far it must come. By kind: popularity, species, a vorn's level, digs, the
 * level of the lobby, of a species' habitat and of a store, and how many habitats have a level.
 */
const progress: Record<number, (row: MissionBase) => [value: number, goal: number]> = {
  1: ({ target }) => [Player.popular, Number(target)],
  2: ({ target }) => [RpcServer.vornData.getVornSpeciNum(), Number(target)],
  [aVornsLevel]: ({ target }) => {
    const { type, level } = TableServer.vornTable.getVorn(target)!;
    return [RpcServer.vornData.getVornMaxLevelBySpeci(type), level];
  },
  4: ({ target }) => [RpcServer.digData.allDigCount, Number(target)],
  5: ({ target }) => [RpcServer.parkData.getBuildingLevel(0), Number(target)],
  6: ({ buildTarget, target }) => [VornPark.me.getHabitatByVornType(buildTarget!)?.level ?? 0, Number(target)],
  7: ({ buildTarget, target }) => {
    const index = RpcServer.parkData.getIdxByTypeIdx(buildTarget!, BuildingType.store);
    return [index < 0 ? 0 : RpcServer.parkData.getBuildingLevel(index), Number(target)];
  },
  8: ({ buildTarget, target }) => [VornPark.me.getAchieveLevelHabitats(Number(target)).length, buildTarget!],
};

function isReached(row: MissionBase): boolean {
  const [value, goal] = progress[row.tp](row);
  return value >= goal;
}

function openTargets(): MissionBase[] {
  const claimed = claimedTargets();
  const first = claimed.length - (claimed.length % groupSize);
  const shown = TableServer.missionTable.missionDic.values().slice(first, first + groupSize);
  return shown.filter(({ id }) => !claimed.includes(id));
}

/** Those that can be claimed now. */
export const reachedTargets = () => openTargets().filter(isReached);

/** Of these the player needs more vorns. */
export function wantedSpecies(): number[] {
  const vornTargets = openTargets().filter((row) => row.tp === aVornsLevel && !isReached(row));
  return vornTargets.map(({ target }) => TableServer.vornTable.getVornType(target));
}

/** The reward is worth what the present park level makes of it. */
export function claim({ id, reward }: MissionBase): void {
  ItemBag.me.addItem(reward.id!, reward.num);
  StorageEntry.remote.setValue(GameDataKey.ParkTargetComplete, [...claimedTargets(), id]);
}

const claimedTargets = (): number[] => StorageEntry.remote.getValue(GameDataKey.ParkTargetComplete, []);
