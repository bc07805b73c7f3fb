import type { AnimRow } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows } from './SheetRow';

/** A figure: the rig that draws a vorn, a visitor, the guide or the seller. */
export class AnimBase {
  readonly id: number | string;
  readonly res: string;
  readonly scale: number;

  /** `extra` is the whole entry, for what only some readers want. */
  constructor(readonly extra: AnimRow) {
    this.id = extra.id;
    this.res = extra.res;
    this.scale = extra.scale ?? 1;
  }
}

export class AnimTable {
  private readonly _figures: FastDict<AnimBase>;

  constructor(entries: readonly AnimRow[], firstRow: number) {
    this._figures = keyRows(readRows(entries, firstRow, AnimBase), 'id');
  }

  getAnim(id: number | string): AnimBase | undefined {
    return this._figures.getValue(id);
  }
}
