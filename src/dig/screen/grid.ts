import type { Point } from '../../foundation/geometry';
import type { GObject } from '../../kit/GObject';
import { type BoardPos, blockSize, columns, rows } from '../board';
import type { DigFragCell } from './DigFragCell';

/** What a cell of the board holds. */
export interface DigEntry {
  /** A fragment's id, an item's, or 0 for a decoy; absent where only a stone lies. */
  id?: number;
  /** Both cells of a big fragment have the same one. */
  fragCell?: DigFragCell;
  /** Where it flies when it is picked up, on the stage: that changes with the window's size. */
  targetPos?: () => Point;
  stone?: GObject;
  /** The other cell of a big fragment. */
  connect?: BoardPos[];
  /** The guide points at its stone. */
  needGuide?: boolean;
  /** A chisel or a blast is at work here. */
  isDigging?: boolean;
}

/** Rows from the top, each by column; a cell without an entry is bare. */
export type DigGrid = (DigEntry | undefined)[][];

export const emptyGrid = (): DigGrid => Array.from({ length: rows }, () => []);

const leastFragment = 100_000;

export const isFragment = (id: number | undefined): id is number => id !== undefined && id >= leastFragment;
export const isItem = (id: number | undefined): id is number => id !== undefined && id > 0 && id < leastFragment;

export const isOnBoard = ({ x, y }: BoardPos) => x >= 0 && x < rows && y >= 0 && y < columns;

/** The cell under a point of the board, or null beside it. */
export function cellUnder(point: { x: number; y: number }): BoardPos | null {
  const pos = { x: Math.floor(point.y / blockSize), y: Math.floor(point.x / blockSize) };
  return isOnBoard(pos) ? pos : null;
}

/** Every cell that holds something, row by row. What changes on the way is seen. */
export function* entriesOf(grid: DigGrid): Iterable<[entry: DigEntry, pos: BoardPos]> {
  for (let x = 0; x < rows; x += 1) {
    for (let y = 0; y < columns; y += 1) {
      const entry = grid[x][y];
      if (entry) yield [entry, { x, y }];
    }
  }
}

const partnerOf = (grid: DigGrid, { connect }: DigEntry) => connect && grid[connect[0].x][connect[0].y];

/** Whether no stone lies on the piece; a big one may be covered by half. */
export const isBare = (grid: DigGrid, entry: DigEntry) => !entry.stone && !partnerOf(grid, entry)?.stone;

/** The pieces of fossils that wait to be picked up; a big one comes once for each of its cells. */
export function uncoveredFragments(grid: DigGrid): DigFragCell[] {
  const found: DigFragCell[] = [];
  for (const [entry] of entriesOf(grid)) {
    if (!isFragment(entry.id) || entry.isDigging || !isBare(grid, entry)) continue;
    // One that flies to its card has left its tapped cell.
    if (!entry.connect || partnerOf(grid, entry)) found.push(entry.fragCell!);
  }
  return found;
}

/** Takes the stone off a cell. Answers whether something lay under it. */
export function uncover(grid: DigGrid, { x, y }: BoardPos): boolean {
  const entry = grid[x][y];
  if (!entry?.stone) return false;
  entry.stone.visible = false;
  if (!entry.fragCell) {
    grid[x][y] = undefined;
    return false;
  }
  entry.stone = undefined;
  return true;
}
