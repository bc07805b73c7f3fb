// The screens behind the buildings, for the eye and for a test: "#lobby", "#habitat/2". The player can afford something.
import { ItemBag } from '../../src/data/items/ItemBag';
import { BuildingType } from '../../src/data/kinds';
import { RpcServer } from '../../src/data/records/RpcServer';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { find, open } from '../../src/hand/find';
import { DoctorDlg } from '../../src/park/dialogs/DoctorDlg';
import { HabitatDlg } from '../../src/park/dialogs/HabitatDlg';
import { ParkNavigateDlg } from '../../src/park/dialogs/ParkNavigateDlg';
import { StoreDlg } from '../../src/park/dialogs/StoreDlg';
import { TicketLobbyDlg } from '../../src/park/dialogs/TicketLobbyDlg';
import { TicketOpenDlg } from '../../src/park/dialogs/TicketOpenDlg';
import { VornNestDlg } from '../../src/park/dialogs/VornNestDlg';
import type { Habitat } from '../../src/park/habitat/Habitat';
import { MainDlg } from '../../src/park/home/MainDlg';
import { MoneyBarDlg } from '../../src/park/home/MoneyBarDlg';
import type { Store } from '../../src/park/Store';
import type { VornPark } from '../../src/park/VornPark';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { vornId } from '../../world/tables/species';
import { standUp } from './standUp';

/**
 * In seconds, as the building records below count time; the gate's `endTime` lies 400 seconds
 * ahead.
 */
const now = Date.now() / 1000;
/**
 * Renamed because `Habitat` is already the imported type.
 */
const { Habitat: Home, Nest } = VornWhere;

/** `levels` live in the habitat, `waiting` in its nest. */
const home = (level: number, type: number, levels: number[], waiting: number[] = []) => {
  // Takes the place first and gives back a function for `map`. Each vorn becomes a record of its
  // own with `num` 1, so levels [1, 1] make two records with the same id.
  const at = (where: number) => (vornLevel: number) => ({ id: vornId(type, vornLevel), num: 1, where });
  return {
    type: BuildingType.habitat,
    level,
    vorn: { type, vorns: [...levels.map(at(Home)), ...waiting.map(at(Nest))] },
  };
};

/**
 * The habitat of type 2 is the one with vorns in both places, four living there and four waiting,
 * which gives the nest screen something to list. The other habitats have an empty nest.
 */
const buildings = [
  { type: BuildingType.gate, level: 3, income: 320, lastAddTime: now, endTime: now + 400 },
  home(3, 1, [1, 1]),
  home(12, 2, [1, 1, 2, 3], [1, 1, 2, 3]),
  home(30, 3, [6, 6]),
  home(3, 4, [1]),
  home(10, 5, [1]),
  { type: BuildingType.store, level: 2, income: 100, lastAddTime: now },
  home(1, 6, [1, 1]),
];

/** What can be opened, by the words of the address. */
const screens: Record<string, (park: VornPark, index: number) => void> = {
  opening: () => DlgMgr.fetchDlg(TicketOpenDlg),
  lobby: (park) => DlgMgr.fetchDlg(TicketLobbyDlg, (dlg) => dlg.show(park.gate.gateScene!)),
  // The index must be that of a store with its scene in place, since neither the cast nor the `!`
  // checks anything at run time.
  store: (park, index) => StoreDlg.show(index, (park.getBuilding(index) as Store).storeScene!),
  habitat: (_, index) => HabitatDlg.show(index),
  nest: (park, index) => DlgMgr.fetchDlg(VornNestDlg, (dlg) => dlg.setHabitat(park.getBuilding(index) as Habitat)),
  doctor: () => DlgMgr.fetchDlg(DoctorDlg, (dlg) => dlg.setVornId(vornId(2, 1))),
  navigator: () => DlgMgr.fetchDlg(ParkNavigateDlg),
};

/** What the player has, for comparing with what a screen should have done. */
const books = () => ({
  coins: ItemBag.me.getItemNum(ItemBag.MoneyId),
  diamonds: ItemBag.me.getItemNum(ItemBag.DiamondId),
  levels: RpcServer.parkData.buildingDatas.map(({ level }) => level),
  vorns: RpcServer.parkData.buildingDatas.map(({ vorn }) => vorn?.vorns.map(({ id, num }) => [id, num]) ?? []),
});

// Set before the long wait, so a test that polls `ready` finds false and not undefined.
Object.assign(window, { ready: false });
await standUp(
  {
    _SSDScene: { Building: buildings },
    _SSDBag: { VornTypeUnlock: [1, 2, 3, 4, 5, 6].map((tp) => ({ tp, unlock: true })) },
    ParkTargetComplete: Array.from({ length: 12 }, (_, i) => i),
  },
  (park) => {
    // Added to the bag once the park is handed over, before the main screen and the money bar are
    // asked for.
    ItemBag.me.addItem(ItemBag.MoneyId, 10_000);
    ItemBag.me.addItem(ItemBag.DiamondId, 126);
    DlgMgr.fetchDlg(MainDlg);
    DlgMgr.fetchDlg(MoneyBarDlg);
    // "#habitat/2" gives "habitat" and "2"; "#lobby" has no slash, so its index is "0". Without a
    // hash the word is empty and the index again "0".
    const [screen, index = '0'] = location.hash.slice(1).split('/');
    // The screen is asked for in the callback, after the park has turned to the building.
    park.locateBuilding(Number(index), true, () => {
      // A word that is not in the table opens nothing, and the page still becomes ready.
      screens[screen]?.(park, Number(index));
      // The helpers arrive together with `ready`, so a test that has waited for it can call them.
      // It tells that the screen was asked for, not that a fetched dialog has finished opening.
      Object.assign(window, { ready: true, find, open, books });
    });
  },
);
