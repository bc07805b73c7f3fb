import type { DigCell, PresetDig } from '../../../world/tables/types';
import type { GObject } from '../../kit/GObject';
import { type BoardPos, DistributionType } from '../board';
import { DigAreaWrapper } from './DigAreaWrapper';
import type { DigGrid } from './grid';

/** Lays out a board that was made by hand, cell by cell. */
export class CfgDigAreaWrapper extends DigAreaWrapper {
  private _cfg!: PresetDig;
  private _distribution!: DigGrid;

  override onInit(args: [box: GObject, preset: PresetDig | undefined, grid: DigGrid]): void {
    const [, preset, grid] = args;
    if (!preset) return;
    super.onInit(args);
    this._cfg = preset;
    this._distribution = grid;
    // Stones reach over their cells: they come last.
    this._forEachCell(this._layPiece);
    this._forEachCell(this._layStone);
  }

  private _forEachCell(lay: (cell: DigCell, pos: BoardPos) => void): void {
    this._cfg.distribution.forEach((row, x) => {
      row.forEach((cell, y) => {
        if (cell) lay.call(this, cell, { x, y });
      });
    });
  }

  private _layPiece({ type, id = 0, orientation }: DigCell, pos: BoardPos): void {
    const grid = this._distribution;
    if (type === DistributionType.realFragment) this.layoutOneRealFragment({ id, pos, orientation }, grid);
    else if (type === DistributionType.fakeFragment) this.layoutOneFakeFragment({ id, pos, orientation }, grid);
    else if (type === DistributionType.item) this.layoutOneItem({ id, pos }, grid);
    else if (type !== DistributionType.none) console.error('挖掘关卡配置类型错误');
  }

  private _layStone({ type, needGuide, stone: id }: DigCell, pos: BoardPos): void {
    const isGuided = type === DistributionType.realFragment && Boolean(needGuide);
    if (id) this.layoutOneStone({ id, pos }, this._distribution, isGuided);
  }
}
