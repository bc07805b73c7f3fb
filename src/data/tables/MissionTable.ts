import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { Util } from '../../foundation/Util';
import { IDNumber } from './IDNumber';
import { keyRows, readRows, SheetRow } from './SheetRow';

/** A park target. */
export class MissionBase extends SheetRow<'mission'> {
  /** From 1 without gaps. */
  readonly id = this._integer('id');
  /** What the player must raise. */
  readonly tp = this._integer('tp');
  /** Which building must reach the target, or how many; only some kinds have it. */
  readonly buildTarget?: number;
  /** The number to reach, or the id of a vorn; a text where it stands alone in its cell. */
  readonly target: number | string;
  readonly reward = new IDNumber();
  readonly title = this._text('title');
  readonly desc = this._text('desc');
  readonly icon = this._text('icon');

  constructor(cells: readonly Cell[]) {
    super('mission', cells);
    this.reward.formString(String(this._cell('reward')));
    const goal = String(this._cell('target'));
    this.target = goal;
    if (!goal.includes(',')) return;
    const [building, target] = goal.split(',').map((piece) => Util.parseInt(piece, Number.NaN));
    this.buildTarget = building;
    this.target = target;
  }
}

export class MissionTable {
  readonly missionDic: FastDict<MissionBase>;

  constructor(sheet: Sheet, firstRow: number) {
    this.missionDic = keyRows(readRows(sheet, firstRow, MissionBase), 'id');
  }

  getMission(id: number | string): MissionBase | undefined {
    return this.missionDic.getValue(id);
  }
}
