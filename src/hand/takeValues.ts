import type { NewValue } from '../../world/tables/newValues';
import { laya_entry } from '../boot/laya_entry';
import { RpcServer } from '../data/records/RpcServer';
import { VornData } from '../data/records/VornData';
import { TableServer } from '../data/tables/TableServer';
import { reloadPage } from '../engine/host/leaving';
import { Cfg } from '../foundation/Cfg';
import { Habitat } from '../park/habitat/Habitat';
import { VornPark } from '../park/VornPark';
import { comeAnew } from './whereabouts';

type Node = Record<string, unknown>;

/** The running game takes over new values of the tables, and shows them where the player is. */
export async function takeValues(values: NewValue[]): Promise<void> {
  document.querySelector('vite-error-overlay')?.remove();
  if (!values.length) return;
  if (!laya_entry.me.inited) {
    reloadPage();
    return;
  }
  // Where they stand: whoever keeps a row has them, too.
  for (const [way, value] of values) {
    const node = way.slice(0, -1).reduce((at, name) => at[name] as Node, Cfg as unknown as Node);
    node[way.at(-1)!] = value;
  }
  new TableServer();
  refreshPark();
  await comeAnew();
}

function refreshPark(): void {
  for (const habitat of VornPark.me.getAllUnlockHabitat()) {
    habitat.event(Habitat.Event.IncomeChange);
    habitat.event(Habitat.Event.ParkLevelup);
    RpcServer.vornData.event(VornData.Event.HabitatUnlock, habitat.vornType);
  }
}
