import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import type { GComponent } from '../../kit/GComponent';
import { VornPuzzleMgr } from '../VornPuzzleMgr';

/**
 * Shows on a skeleton which fossils of a kind are set in, and where the player's others can go. With each of them the bones are
 * a little more to be seen, and with the last they are there.
 */
export function showInset(skeleton: GComponent, vornID: number, fossil: number): void {
  const puzzle = VornPuzzleMgr.me;
  const slots = puzzle.slotsOf(vornID).filter((slot) => slot.fossil === fossil);
  let held = RpcServer.vornData.getFossilNum(fossil);
  let filled = 0;
  for (const { pos } of slots) {
    const place = skeleton.getChild(pos)!.asCom!;
    const isSet = puzzle.getVornFossilPosIsInset(vornID, fossil, pos);
    if (isSet) {
      filled += 1;
      place.icon = TableServer.fossilTable.getFossil(fossil)!.fossilHeadRes;
    }
    place.getController('place')!.pageName = isSet ? 'set' : held > 0 ? 'open' : 'empty';
    if (!isSet) held -= 1;
  }
  const { idx } = puzzle.getFossilIdxAndNum(vornID, fossil);
  if (filled === slots.length) skeleton.getTransition(`found${idx}`)?.play();
  else skeleton.getChild(`bones${idx}`)!.alpha = filled / slots.length / 2;
}

/** The same for all kinds. */
export function showAllInset(skeleton: GComponent, vornID: number): void {
  for (const { id } of VornPuzzleMgr.me.getVornFossilAndNumByID(vornID)) showInset(skeleton, vornID, id);
}
