import type { BuildingData } from '../data/records/buildings';
import { RpcServer } from '../data/records/RpcServer';
import { parkTargetSlot } from '../data/services';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { play } from '../park/dialogs/fixture';
import { FuncMgr } from './functions/FuncMgr';
import { ParkTargetMgr } from './targets/ParkTargetMgr';

/**
 * For tests: a player with these buildings behind the gate who has claimed the first so many targets, knows what they have
 * opened, and has seen all guides.
 */
export function pursue(
  claimed = 0,
  buildings: BuildingData[] = [],
  { knowsFunctions = true, guidesSeen = true } = {},
): void {
  play(buildings, { parkLevel: claimed });
  const ids = Array.from({ length: claimed }, (_, i) => i + 1);
  StorageEntry.remote.setValue(GameDataKey.ParkTargetComplete, ids);
  if (guidesSeen) StorageEntry.remote.setValue(GameDataKey.DoneGuide, Object.values(Cfg.GuideName));
  parkTargetSlot.fill({
    onLevelUp: (caller, listener) => void ParkTargetMgr.me.on(ParkTargetMgr.Event_ParkLevelUp, caller, listener),
  });
  for (const [name, { condition }] of Object.entries(Cfg.FuncList)) {
    if (knowsFunctions && condition && condition.parkLevel! <= claimed) RpcServer.funcData._internal_unlockFunc(name);
  }
  new FuncMgr();
}
