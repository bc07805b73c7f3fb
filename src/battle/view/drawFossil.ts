import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';

/** The dig levels of a grade, first and last, as long as so many are open: the better the grade, the newer the level. */
function rangeOf(grade: number, open: number): [first: number, last: number] {
  if (grade === 0) return [1, Math.max(1, open - 3)];
  if (grade === 1) return [Math.max(1, open - 2), Math.max(1, open - 1)];
  return [open, open];
}

/**
 * A fossil for a level that is won again, from where the player may dig. What a vorn needs more of comes more often. Nothing
 * while no dig level is open.
 */
export function drawFossil(weights: number[]): number | undefined {
  const open = RpcServer.digData.unlockLevelNum();
  const grade = _Math.rand_weigth_array(weights);
  if (open < 1 || grade < 0) return undefined;
  const [first, last] = rangeOf(grade, open);
  const pool: number[] = [];
  for (let level = first; level <= last; level += 1) {
    for (const vorn of TableServer.digLevelTable.getDigLevel(level)?.existVorn ?? []) {
      for (const { id, num } of TableServer.vornTable.getVorn(vorn)?.parts ?? []) pool.push(...Array(num).fill(id));
    }
  }
  return pool.length ? pool[_Math.random_range_int(0, pool.length)] : undefined;
}
