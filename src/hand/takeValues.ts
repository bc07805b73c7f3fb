import type { NewValue } from '../../world/format/newValues';
import { RpcServer } from '../data/records/RpcServer';
import { VornData, VornOp } from '../data/records/VornData';
import { VornWhere } from '../data/records/VornSpeci';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import type { GObject } from '../kit/GObject';
import { UIPackage } from '../kit/UIPackage';
import { UiRoot } from '../kit/UiRoot';
import { Habitat } from '../park/habitat/Habitat';
import { VornPark } from '../park/VornPark';
import { goHome, goTo, whereabouts } from './whereabouts';

/** These are read once: by the first copy of a component, by the talents, and by the targets on show. */
const readOnce = /^(pages|transitions|talent|mission)$/;

/**
 * The running game takes over new values of tables and screens, and shows them where the player is. Answers whether all of them
 * are to be seen: what lies over the park all the time isn't built again.
 */
export async function takeValues(values: NewValue[]): Promise<boolean> {
  const here = whereabouts();
  const changed = new Set<string | null>();
  // They go where the old ones stand, so that whoever keeps a row has them, too.
  for (const [[kind, name, ...way], value] of values) {
    if (kind === 'tables') {
      put(Cfg, [name, ...way], value);
      continue;
    }
    const pack = UIPackage.getByName(name);
    // A package that has yet to come brings them.
    if (!pack) continue;
    const { components } = pack.file;
    put(components, way, value);
    changed.add(`ui://${name}/${components[Number(way[0])].name}`);
    pack.dropCopies();
  }
  new TableServer();
  if (here.way.length) await goHome();
  refreshPark();
  const isShown = !isBuiltOf(UiRoot.inst, changed) && !values.some(([way]) => way.some((name) => readOnce.test(name)));
  if (here.way.length) await goTo(here);
  return isShown;
}

function put(root: object, way: string[], value: unknown): void {
  const node = way.slice(0, -1).reduce((at, name) => Reflect.get(at, name), root);
  Reflect.set(node, way.at(-1)!, value);
}

function isBuiltOf(object: GObject, addresses: ReadonlySet<string | null>): boolean {
  return addresses.has(object.address) || Boolean(object.asCom?.children.some((child) => isBuiltOf(child, addresses)));
}

/** Signs and bars read the tables when something happens: now, nobody comes. */
function refreshPark(): void {
  const { vornData } = RpcServer;
  for (const habitat of VornPark.me.getAllUnlockHabitat()) {
    vornData.event(VornData.Event.VornNum, [habitat.vornType, 0, 0, VornWhere.Habitat, VornOp.Transfer]);
    vornData.event(VornData.Event.HabitatUnlock, habitat.vornType);
    habitat.event(Habitat.Event.IncomeChange);
  }
}
