import { RpcServer } from '../data/records/RpcServer';
import { LedgeChooseMgr } from '../dig/LedgeChooseMgr';
import { LedgeChooseDlg } from '../dig/levels/LedgeChooseDlg';
import { ttt } from '../foundation/text';
import type { Habitat } from '../park/habitat/Habitat';
import type { HabitatScene } from '../park/habitat/HabitatScene';
import { VornPark } from '../park/VornPark';
import { DlgMgr } from '../ui/DlgMgr';
import { MessageTip } from '../ui/dialogs/MessageTip';

// The ways on which goals lead the player to where there is something to do for them.

/** Opens the dig levels, and points at the given one. */
export function goToDigLevel(level: number): void {
  DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => {
    dlg.setShow(level);
    dlg.handleMission(level);
  });
}

/** Opens the dig levels, and says what there is to do. */
export function goDigging(tip: string): void {
  DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => {
    dlg.setShow();
    MessageTip.popLittleTip(tip);
  });
}

/** To where the player has dug last; `tip` helps those who never have. */
export function goOnDigging(tip: string): void {
  const { lastDigLevel } = LedgeChooseMgr.me;
  if (lastDigLevel) goToDigLevel(lastDigLevel);
  else goDigging(tip);
}

/** To the level where the vorn's fossils lie; answers whether it is open. */
export function goToFossilsOf(vornID: number): boolean {
  const level = RpcServer.vornData.findDigLevelByVornId(vornID);
  const isOpen = level !== undefined && LedgeChooseMgr.me.ledgeUnlocked(level);
  if (isOpen) goToDigLevel(level);
  return isOpen;
}

/** Jumps to the habitat at that place of the park, and calls with its page. */
export function goToHabitat(index: number, arrived: (page: HabitatScene) => void): void {
  const habitat = VornPark.me.getBuilding(index) as Habitat;
  VornPark.me.locateBuilding(index, true, () => {
    if (habitat.habitatScene) arrived(habitat.habitatScene);
  });
}

/** To the habitat that is the furthest behind on its way to `goal`. Answers whether there is one, and tells the player if not. */
export function goToLowestHabitat(goal?: number): boolean {
  const index = VornPark.me.getMinLevelHabitat(goal);
  if (index >= 0) goToHabitat(index, (page) => page.showBoardGuidHand());
  else MessageTip.popLittleTip(ttt('暂时无可升级的围栏'));
  return index >= 0;
}
