/*
 * Keeps one cell per game by position, reusing cells from one refresh to the next and giving
 * surplus ones back to the list.
 */
import type { GameBoxGame } from '../../../world/tables/types/system';
import type { UiList } from '../../kit/UiList';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { GameBoxCell } from './GameBoxCell';

/** The games of the box; the object is the list itself, or holds one. */
export class GameBoxWrapper extends UIWrapperBase {
  private _cells: GameBoxCell[] = [];

  refresh(games: readonly GameBoxGame[]): void {
    const list = this._list;
    if (!list) return;
    for (const name of ['noGame', 'noGameText']) {
      const part = this.GetUIChild(name);
      if (part) part.visible = games.length === 0;
    }
    // From five cells to three games, `splice(3)` takes out the last two, so `_cells` is no longer
    // than `games`; the loop below then wraps new cells just for positions that have none.
    for (const surplus of this._cells.splice(games.length)) {
      const cell = surplus.root;
      this.unwrapUI(surplus);
      list.returnCell(cell);
    }
    games.forEach((game, i) => {
      this._cells[i] ??= this.wrapUI(GameBoxCell, list.takeCell())!;
      this._cells[i].refresh(game);
    });
  }

  private get _list(): UiList | null {
    return this.root.asList ?? this.GetList('list');
  }
}
