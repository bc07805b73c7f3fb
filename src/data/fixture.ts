import { vi } from 'vitest';
import { beginGame } from '../../tests/unit/beginGame';
import { makeConfig } from '../../world/tables';
import type { ConfigSections } from '../../world/tables/types';
import { deviceStore } from '../engine/host/storage';
import { Cfg, replaceCfg } from '../foundation/Cfg';
import { BGAsk } from '../link/BGAsk';
import { pendingSavesSlot } from '../link/store/pendingSaves';
import { StorageEntry } from '../link/store/StorageEntry';
import { Platform } from '../platform/Platform';
import { SoundMgr } from '../platform/SoundMgr';
import { ItemBag } from './items/ItemBag';
import { BuildingType } from './kinds';
import type { BuildingData } from './records/buildings';
import { RpcServer } from './records/RpcServer';
import { VornWhere } from './records/VornSpeci';
import { TableServer } from './tables/TableServer';
import { withTestNumbers } from './testNumbers';

/** The game's own tables, but for the numbers that tests count with and for what is given here. */
export function loadTables(sections: Partial<ConfigSections> = {}): void {
  replaceCfg({ ...withTestNumbers(makeConfig()), ...sections });
  new TableServer();
}

/** A player with this role data logs in: stores, tables and records as the game has them after its start. */
export function logIn(roleData: Record<string, unknown> = {}, sections?: Partial<ConfigSections>): RpcServer {
  beginGame();
  deviceStore.backing = null;
  Platform.init({ createRankPolicy: () => null });
  SoundMgr.soundOpened = false;
  vi.spyOn(BGAsk, 'req').mockImplementation(() => {});
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
  StorageEntry.init(roleData);
  loadTables(sections);
  pendingSavesSlot.fill(ItemBag);
  const hub = new RpcServer();
  hub.syncData(StorageEntry.remote.roleData, false);
  return hub;
}

/** What the server would get now, as it reads it. */
export function savedPlayer(): Record<string, unknown> {
  pendingSavesSlot.use.flush();
  return JSON.parse(JSON.stringify(StorageEntry.remote.roleData));
}

/** The park as the records need it: new vorns find `room` places in their habitat, and the layout goes on as it is written. */
export function openPark(room = 3): void {
  const { vornData, parkData } = RpcServer;
  vornData._internal_setWhereSort((type, _id, num, where) => {
    if (where === VornWhere.Box) return vornData.getVornTypeUnlock(type) ? 0 : num;
    if (where === VornWhere.Habitat) return Math.min(num, room - vornData.getVornNum(VornWhere.Habitat, type));
    return num;
  }, null);
  parkData._internal_setUnlock((buildings, next) => {
    let isPlaced = false;
    for (const { type } of Cfg.SceneCfg.building.layout.slice(buildings.length)) {
      if (type === next.type && isPlaced) return;
      const entry: BuildingData = type === next.type ? next : { type };
      isPlaced ||= entry === next;
      buildings.push(Object.assign(entry, { level: 1 }, type === BuildingType.store && { income: 0, lastAddTime: 0 }));
    }
  }, null);
}
