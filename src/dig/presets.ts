import type { DigCell, PresetDig } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { isArray, toType } from '../foundation/values';
import { columns, DistributionType, Orientation, rows } from './board';

/** A board laid out by hand that the player has not finished. */
export interface UnfinishedDig {
  level: number;
  cfg: PresetDig;
}

/** Whether the saved dig can be laid out. It may be old, or damaged, and it comes back at each start. */
export function isPlayable(saved: unknown): saved is UnfinishedDig {
  const { level, cfg } = (toType(saved) === 'object' ? saved : {}) as Partial<UnfinishedDig>;
  if (!TableServer.digLevelTable.getDigLevel(level!) || toType(cfg) !== 'object') return false;
  const { fossils, distribution } = cfg!;
  if (!isArray(fossils) || !fossils.length || !isArray(distribution) || distribution.length !== rows) return false;
  return (
    fossils.every((id) => TableServer.fossilTable.getFossil(id)) &&
    distribution.every((row, x) => isArray(row) && row.length === columns && row.every((cell, y) => fits(cell, x, y)))
  );
}

function fits(cell: DigCell | null, x: number, y: number): boolean {
  if (!cell) return true;
  const { normalStone, gapStone } = Cfg.DigCfg;
  if (cell.stone && ![...normalStone, ...gapStone].includes(cell.stone)) return false;
  switch (cell.type ?? DistributionType.none) {
    case DistributionType.none:
      return true;
    case DistributionType.item:
      return ItemBag.me.getItemBase(cell.id!) !== undefined;
    case DistributionType.realFragment:
    case DistributionType.fakeFragment:
      return TableServer.fragmentTable.getFragment(cell.id!) !== undefined && isOnBoard(cell, x, y);
    default:
      return false;
  }
}

function isOnBoard({ orientation }: DigCell, x: number, y: number): boolean {
  if (orientation === undefined) return true;
  return orientation === Orientation.horizontal ? y < columns - 1 : x < rows - 1;
}
