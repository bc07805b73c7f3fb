import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { Habitat } from '../habitat/Habitat';
import { HabitatGridWrapper } from './HabitatGridWrapper';

const cellCount = 6;

type Chosen = (row: VornBase, num: number, isMax: boolean) => void;

/** The levels of a species, one of which is chosen: at first the highest that can be merged now. */
export class HabitatMergeTableWrapper extends UIWrapperBase {
  private _chosen: Chosen = () => {};
  private _rows: readonly VornBase[] = [];
  private _cells: HabitatGridWrapper[] = [];
  private _curCell: HabitatGridWrapper | null = null;

  /** `chosen` is told anew whenever something of the chosen level has changed. */
  override onInit(habitat: Habitat, chosen: Chosen): void {
    this._chosen = chosen;
    this._rows = TableServer.vornTable.getVornsByType(habitat.vornType)!;
    for (let i = 0; i < cellCount; i += 1) {
      this._cells.push(this.wrapUI(HabitatGridWrapper, `n${i}`, (cell) => this._choose(cell))!);
    }
    this.refreshGrids();
  }

  refreshGrids(): void {
    const owned = new Map<number, number>();
    RpcServer.vornData.traverseVorn(undefined, this._rows[0].type, ({ id, num }) => {
      owned.set(id, (owned.get(id) ?? 0) + num);
    });
    const maxID = Math.max(0, ...owned.keys());
    for (const [i, cell] of this._cells.entries()) {
      const row = this._rows[i] as VornBase | undefined;
      cell.visible = row !== undefined;
      if (row) cell.setVorn(row, owned.get(row.id) ?? 0, maxID);
    }
    if (this._curCell) this._tell(this._curCell);
    const shown = this._cells.slice(0, this._rows.length);
    const pairs = shown.filter(({ canMerge }) => canMerge);
    (pairs.findLast(({ isReady }) => isReady) ?? pairs.at(-1) ?? shown[0]).handleClick();
  }

  private _choose(cell: HabitatGridWrapper): void {
    if (this._curCell) this._curCell.choose = false;
    cell.choose = true;
    this._curCell = cell;
    this._tell(cell);
  }

  private _tell({ vornBase, vornNum, isMax }: HabitatGridWrapper): void {
    this._chosen(vornBase, vornNum, isMax);
  }
}
