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
    this._cfg.distribution.forEach((row, x) => {
      row.forEach((cell, y) => {
        if (cell) this._layoutCell(cell, { x, y });
      });
    });
  }

  private _layoutCell({ type, id = 0, orientation, needGuide, stone }: DigCell, pos: BoardPos): void {
    const grid = this._distribution;
    if (type === DistributionType.realFragment) this.layoutOneRealFragment({ id, pos, orientation }, grid);
    else if (type === DistributionType.fakeFragment) this.layoutOneFakeFragment({ id, pos, orientation }, grid);
    else if (type === DistributionType.item) this.layoutOneItem({ id, pos }, grid);
    else if (type !== DistributionType.none) console.error('挖掘关卡配置类型错误');
    if (!stone) return;
    this.layoutOneStone({ id: stone, pos }, grid, type === DistributionType.realFragment && Boolean(needGuide));
  }
}
