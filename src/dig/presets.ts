import type { DigCell, PresetDig } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import type { RewardVO } from '../data/rewards';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { isArray, toType } from '../foundation/values';
import { type Board, type BoardFragment, columns, DistributionType, Orientation, rows } from './board';

/** A dig that the player has not finished, as it is saved. Older versions of the game have saved only the first two fields. */
export interface UnfinishedDig {
  level: number;
  /** What is left in the ground. */
  cfg: PresetDig;
  /** Not laid out by hand. */
  isDrawn?: boolean;
  chisels?: number;
  hasRefilled?: boolean;
  hasBlasted?: boolean;
  /** The fragments that lie on the card of each fossil. */
  cards?: number[][];
  found?: RewardVO[];
}

/** A drawn board as if it had been laid out by hand. */
export function presetOf({ fossil, realFragment, fakeFragment, item, stone }: Board): PresetDig {
  const distribution = Array.from({ length: rows }, () => Array<DigCell | null>(columns).fill(null));
  const lay = (type: DigCell['type'], pieces: readonly BoardFragment[]) => {
    for (const { pos, ...piece } of pieces) distribution[pos.x][pos.y] = { type, ...piece };
  };
  lay(DistributionType.realFragment, realFragment);
  lay(DistributionType.fakeFragment, fakeFragment);
  lay(DistributionType.item, item);
  for (const { id, pos } of stone) {
    distribution[pos.x][pos.y] = { type: DistributionType.none, ...distribution[pos.x][pos.y], stone: id };
  }
  return { fossils: fossil, distribution, canContinue: true };
}

/** Whether the saved dig can be laid out. It may be old, or damaged, and it comes back at each start. */
export function isPlayable(saved: unknown): saved is UnfinishedDig {
  const { level, cfg, cards } = (toType(saved) === 'object' ? saved : {}) as Partial<UnfinishedDig>;
  if (!TableServer.digLevelTable.getDigLevel(level!) || toType(cfg) !== 'object') return false;
  const { fossils, distribution } = cfg!;
  if (!isArray(fossils) || !fossils.length || !isArray(distribution) || distribution.length !== rows) return false;
  if (cards && (cards.length !== fossils.length || !cards.every(isArray))) return false;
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
