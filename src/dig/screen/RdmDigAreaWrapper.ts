import type { BoardFragment, BoardPiece } from '../board';
import { DigAreaWrapper } from './DigAreaWrapper';
import type { DigGrid } from './grid';

/** Lays out a board that was drawn, list by list. */
export class RdmDigAreaWrapper extends DigAreaWrapper {
  layoutRealFragment(fragments: BoardFragment[], grid: DigGrid): void {
    for (const fragment of fragments) this.layoutOneRealFragment(fragment, grid);
  }

  layoutFakeFragment(fragments: BoardFragment[], grid: DigGrid): void {
    for (const fragment of fragments) this.layoutOneFakeFragment(fragment, grid);
  }

  layoutItem(items: BoardPiece[], grid: DigGrid): void {
    for (const item of items) this.layoutOneItem(item, grid);
  }

  layoutStone(stones: BoardPiece[], grid: DigGrid): void {
    for (const stone of stones) this.layoutOneStone(stone, grid);
  }
}
