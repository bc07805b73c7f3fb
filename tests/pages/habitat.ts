// Habitats to watch: vorns of all levels, a full till, an egg box. "#3" begins at that page; for the eye and for a test.
import { BuildingType } from '../../src/data/kinds';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { pointer } from '../../src/engine/pointer/Pointer';
import type { GObject } from '../../src/kit/GObject';
import type { Habitat } from '../../src/park/habitat/Habitat';
import { VornScene } from '../../src/park/habitat/VornScene';
import type { VornPark } from '../../src/park/VornPark';
import { vornId } from '../../world/tables/species';
import { standUp } from './standUp';

const now = Date.now() / 1000;

/** The home of a species, with a vorn of each of these levels. */
const home = (type: number, levels: number[], where: number = VornWhere.Habitat) => ({
  type: BuildingType.habitat,
  level: 6,
  income: where === VornWhere.Box ? 0 : 600 * levels.length,
  lastAddTime: now,
  vorn: { type, vorns: levels.map((level) => ({ id: vornId(type, level), num: 1, where })) },
});

const habitats = [
  home(1, [1, 2, 3, 4, 6, 2]),
  home(4, [1, 1, 3, 5, 6]),
  home(5, [1, 1, 1, 1, 1, 1], VornWhere.Box),
  home(6, [2, 3, 5, 6, 1, 4]),
  home(7, [1, 3, 4, 6]),
  { type: BuildingType.store, level: 3 },
  home(100, [1, 2, 4, 3]),
  home(102, [1, 2, 4]),
];
const opened = [1, 4, 6, 7, 100, 102];

const middleOf = (object: GObject) => object.localToGlobal(object.width / 2, object.height / 2);

/** What a test sees of the habitat in view: where its creatures stand, and what can be pressed. */
function look(park: VornPark) {
  const habitat = park.getBuilding(park.curBuildingIndex) as Habitat;
  const page = habitat.habitatScene!;
  const vorns: object[] = [];
  const note = (vorn: VornScene) => {
    const { x, y } = middleOf(vorn.b_root);
    // The sign of the habitat may stand before it.
    const isFree = vorn.node.sprite.displayObject.contains(pointer.nodeAt(x, y));
    const isLifted = vorn.sceneNpc.modelRoot.localY < 0;
    vorns.push({ id: vorn.vornID, x, y, isFree, isLifted });
  };
  page.node.traverseComponents(VornScene, note, null, true);
  const till = middleOf(page.GetUIChild('incomeBtn', 'board')!);
  return { vorns, income: habitat.income, till, box: page.box && middleOf(page.box.root) };
}

Object.assign(window, { ready: false });
await standUp(
  {
    _SSDScene: { Building: [{ type: BuildingType.gate, level: 1 }, ...habitats] },
    _SSDBag: { VornTypeUnlock: opened.map((tp) => ({ tp, unlock: true })) },
  },
  (park) => {
    park.locateBuilding(Number(location.hash.slice(1) || 1));
    Object.assign(window, { ready: true, look: () => look(park) });
  },
);
