import { TableServer } from '../../data/tables/TableServer';
import type { GComponent } from '../../kit/GComponent';
import { VornPuzzleMgr } from '../VornPuzzleMgr';

/** Shows on a skeleton which fossils of a kind are set in. Once all are, its bones appear. */
export function showInset(skeleton: GComponent, vornID: number, fossil: number): void {
  const puzzle = VornPuzzleMgr.me;
  const slots = puzzle.slotsOf(vornID).filter((slot) => slot.fossil === fossil);
  const filled = slots.filter(({ pos }) => puzzle.getVornFossilPosIsInset(vornID, fossil, pos));
  for (const { pos } of filled) skeleton.getChild(pos)!.icon = TableServer.fossilTable.getFossil(fossil)!.fossilHeadRes;
  if (filled.length < slots.length) return;
  const { idx } = puzzle.getFossilIdxAndNum(vornID, fossil);
  skeleton.getTransition(`found${idx}`)?.play();
}

/** The same for all kinds. */
export function showAllInset(skeleton: GComponent, vornID: number): void {
  for (const { id } of VornPuzzleMgr.me.getVornFossilAndNumByID(vornID)) showInset(skeleton, vornID, id);
}
