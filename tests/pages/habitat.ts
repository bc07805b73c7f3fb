// The park of a player who owns a few species: vorns to watch, to lift and to let out of their box; for the eye and for a test.
import { BuildingType } from '../../src/data/kinds';
import { RpcServer } from '../../src/data/records/RpcServer';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { TableServer } from '../../src/data/tables/TableServer';
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { replaceCfg } from '../../src/foundation/Cfg';
import { Handler } from '../../src/foundation/Handler';
import { Zip } from '../../src/foundation/Zip';
import type { GObject } from '../../src/kit/GObject';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import type { Habitat } from '../../src/park/habitat/Habitat';
import { VornScene } from '../../src/park/habitat/VornScene';
import { VornPark } from '../../src/park/VornPark';
import { Platform } from '../../src/platform/Platform';
import { DlgLayer } from '../../src/ui/DlgLayer';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { UIPrepare } from '../../src/ui/UIPrepare';
import { UIWrapperUtil } from '../../src/ui/UIWrapperUtil';
import { vornId } from '../../world/tables/species';

/** A habitat full of vorns of the given levels. */
function home(type: number, levels: number[], where: number = VornWhere.Habitat, more = {}) {
  const vorns = levels.map((level) => ({ id: vornId(type, level), num: 1, where }));
  return { type: BuildingType.habitat, level: 16, income: 14000, vorn: { type, vorns }, ...more };
}

const buildings = [
  { type: BuildingType.gate, level: 1 },
  home(1, [1, 2, 3, 4, 6, 2]),
  home(4, [1, 1, 3, 5, 6], VornWhere.Habitat, { income: 90000 }),
  home(5, [1, 1, 1, 1, 1, 1, 1, 1], VornWhere.Box, { level: 1 }),
  home(6, [2, 3, 5, 6, 1, 4]),
  home(7, [1, 3, 4, 6]),
  { type: BuildingType.store, level: 3 },
  home(100, [1, 2, 4, 3]),
  home(9, [1, 3, 6, 5]),
];
const boxed = [5];
const opened = buildings.flatMap((one) => ('vorn' in one ? [one.vorn.type] : [])).filter((tp) => !boxed.includes(tp));

const middleOf = (object: GObject) => object.localToGlobal(object.width / 2, object.height / 2);

/** What a test sees of the habitat in view: its creatures with their feet, and what can be pressed. */
function look() {
  const habitat = VornPark.me.getBuilding(VornPark.me.curBuildingIndex) as Habitat;
  const page = habitat.habitatScene!;
  const vorns: object[] = [];
  page.node.traverseComponents(
    VornScene,
    (vorn) => void vorns.push({ id: vorn.vornID, ...middleOf(vorn.b_root) }),
    null,
    true,
  );
  return {
    vorns,
    income: habitat.income,
    box: page.box && middleOf(page.box.root),
    till: middleOf(page.GetUIChild('incomeBtn', 'board')!),
  };
}

function openPark(): void {
  UIWrapperUtil.init();
  new RpcServer().syncData(StorageEntry.remote.roleData, false);
  new VornPark(DlgMgr.getLayerRoot(DlgLayer.Scene)).locateBuilding(Number(location.hash.slice(1) || 1));
  Object.assign(window, { ready: true, look });
}

/** The tables as they are published: only there the packages have their files. */
function readTables(): void {
  replaceCfg(Zip.inflate2json(loader.getRes('config.zip')));
  new TableServer();
  StorageEntry.init({
    _SSDScene: { Building: buildings },
    _SSDBag: { VornTypeUnlock: opened.map((tp) => ({ tp, unlock: true })) },
  });
  loadFonts(Handler.create(null, () => UIPrepare.loadLoader(() => UIPrepare.loadMain(openPark))));
}

Object.assign(window, { ready: false });
await engine.start({ canvas: document.querySelector('canvas'), background: '#7FCFD6' });
loader.basePath = `${location.origin}/`;
Platform.init({ createRankPolicy: () => null });
DlgMgr.init();
loader.load([{ url: 'config.zip', type: 'buffer' }], Handler.create(null, readTables));
