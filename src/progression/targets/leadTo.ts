/*
 * Leads the player from a target to the screen or building where it can be advanced. leadTo picks
 * a way by the row's tp, and the way opens a dialog, moves the park to a building or goes to the
 * dig levels. False comes back for a tp without a way, such as Null, and from ways that find no
 * place to go to, such as a store not yet in the park.
 */
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import type { MissionBase } from '../../data/tables/MissionTable';
import { TableServer } from '../../data/tables/TableServer';
import { VornChooseDlg } from '../../dig/revival/VornChooseDlg';
import { VornPuzzleDlg } from '../../dig/revival/VornPuzzleDlg';
import { VornChooseMgr } from '../../dig/VornChooseMgr';
import { ttt } from '../../foundation/text';
import { HabitatDlg } from '../../park/dialogs/HabitatDlg';
import type { Store } from '../../park/Store';
import { VornPark } from '../../park/VornPark';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { goDigging, goOnDigging, goToDigLevel, goToFossilsOf, goToHabitat, goToLowestHabitat } from '../ways';
import { findStore } from './goals';
import { ParkTargetMgr } from './ParkTargetMgr';
import { ParkTargetType } from './ParkTargetType';

/**
 * A function, so that the text is looked up at each use and not when the module loads.
 */
const digOn = () => ttt('请继续挖化石吧');

/**
 * The table names functions declared further down, which works because function declarations are
 * hoisted; as const arrows they would throw when the module loads.
 */
const ways: Record<number, (row: MissionBase) => boolean> = {
  [ParkTargetType.Popular]: raisePopularity,
  [ParkTargetType.VornType]: findNewSpecies,
  [ParkTargetType.VornLv]: raiseVorn,
  [ParkTargetType.Dig]() {
    goOnDigging(digOn());
    return true;
  },
  [ParkTargetType.LobbyLv]() {
    const { gate } = VornPark.me;
    VornPark.me.locateBuilding(gate.index, true, () => gate.gateScene?.showGuidHand());
    return true;
  },
  [ParkTargetType.HabitatLv]: raiseHabitat,
  [ParkTargetType.StoreLv]: raiseStore,
  // target is the level wanted; how many habitats need it, in buildTarget, plays no part in
  // finding the lowest.
  [ParkTargetType.MultiHabitatLv]: ({ target }) => goToLowestHabitat(Number(target)),
};

/** Sends the player to where the target can be advanced; false when there is no way to go. */
export const leadTo = (row: MissionBase): boolean => ways[row.tp]?.(row) ?? false;

function raisePopularity(): boolean {
  if (VornChooseMgr.me.refreshIlluReminder()) {
    DlgMgr.fetchDlg(VornChooseDlg, (dlg) => {
      dlg.handleRightToggle();
      dlg.illuWrp?.showGuidHand();
    });
  } else goDigging(digOn());
  return true;
}

function findNewSpecies(): boolean {
  const level = ParkTargetMgr.me.findVornTypeLedge();
  if (level > 0) goToDigLevel(level);
  return level > 0;
}

/** The lowest vorn of the species: all others are made of it. */
const firstOf = (type: number) => TableServer.vornTable.getVornsByType(type)![0].id;

function raiseVorn({ target }: MissionBase): boolean {
  const type = TableServer.vornTable.getVornType(target);
  const first = firstOf(type);
  // Merging comes first, then reviving, then digging. The lowest vorn is checked even for a higher
  // goal: with two of them in a habitat, a goal of the second vorn opens that habitat's dialog.
  if (RpcServer.vornData.findCanMergeVorn().includes(first)) {
    const habitat = VornPark.me.getHabitatByVornType(type);
    if (habitat) {
      VornPark.me.locateBuilding(habitat.index);
      HabitatDlg.show(habitat.index);
    }
  } else if (VornChooseMgr.me.canVornAlive(first)) VornPuzzleDlg.show(first);
  else if (goToFossilsOf(first)) MessageTip.popLittleTip(digOn());
  return true;
}

function raiseHabitat({ buildTarget }: MissionBase): boolean {
  const habitat = VornPark.me.getHabitatByVornType(buildTarget!);
  if (!habitat) {
    bringSpecies(firstOf(buildTarget!));
    return true;
  }
  goToHabitat(habitat.index, (page) => {
    // Asked on arrival, so it goes by what the box holds then. A vorn waiting there comes before
    // the board.
    if (!habitat.vornSpeci.hasVorn(0, VornWhere.Box)) page.showBoardGuidHand();
    else {
      page.box?.showBoxGuidHand();
      MessageTip.popLittleTip(ttt('请先点击箱子'));
    }
  });
  return true;
}

/** Its habitat comes with its first vorn. */
function bringSpecies(first: number): void {
  if (VornChooseMgr.me.canVornAlive(first)) {
    VornPuzzleDlg.show(first);
    DlgMgr.getDlgSafe(VornPuzzleDlg, (dlg) => dlg.showFossilGuidHand());
    MessageTip.popLittleTip(ttt('请先拼化石复活沃恩'));
  } else {
    goToFossilsOf(first);
    MessageTip.popLittleTip(digOn());
  }
}

function raiseStore({ buildTarget }: MissionBase): boolean {
  const index = findStore(buildTarget!);
  // Answers before anything moves, so the screen the player came from can stay open.
  if (index < 0) return false;
  const store = VornPark.me.getBuilding(index) as Store;
  VornPark.me.locateBuilding(index, true, () => store.storeScene?.showGuidHand());
  return true;
}
