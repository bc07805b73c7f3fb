import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows, SheetRow } from './SheetRow';

/** A habitat at one level. */
export class HabitatBase extends SheetRow<'habitat'> {
  readonly level = this._integer('level');
  /** Stars. */
  readonly quality = this._integer('quality');
  /** Coins a second. */
  readonly output = this._real('output');
  readonly maxCoin = this._integer('maxCoin');
  readonly maxVorn = this._integer('maxVorn');
  readonly upgradeCost = this._integer('upgradeCost');
  /** Diamonds for the advance without which the habitat rises no further from here. */
  readonly advanceCost = this._optional('advanceCost');
  /** Level that a vorn of the habitat must have for the advance; holy species have their own. */
  readonly vornLevel = this._optional('vornLevel');
  readonly godLevel = this._optional('godLevel');

  constructor(cells: readonly Cell[]) {
    super('habitat', cells);
  }

  private _optional(column: 'advanceCost' | 'vornLevel' | 'godLevel'): number | undefined {
    return this._cell(column) ? this._integer(column) : undefined;
  }
}

export class HabitatTable {
  private readonly _levels: FastDict<HabitatBase>;

  constructor(sheet: Sheet, firstRow: number) {
    this._levels = keyRows(readRows(sheet, firstRow, HabitatBase), 'level');
  }

  getHabitatCfgByLevel(level: number | string): HabitatBase | undefined {
    return this._levels.getValue(level);
  }

  /** Where the next advance is due and the stars that it brings; at the end, the top level with its own. */
  getNextAdvanceLevel(level: number, hasAdvance: boolean): { level: number; quality: number } {
    const from = hasAdvance ? level + 1 : level;
    const next = this._levels.values().find((row) => row.level >= from && row.advanceCost);
    if (next) return { level: next.level, quality: next.quality + 1 };
    const top = this._levels.getValue(this._levels.size)!;
    return { level: top.level, quality: top.quality };
  }
}
