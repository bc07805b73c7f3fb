import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows, SheetRow } from './SheetRow';

export class FossilBase extends SheetRow<'fossil'> {
  readonly id = this._integer('id');
  /** The fragments that make it up. */
  readonly part = this._integers('part');
  readonly fossilRes = this._text('fossilRes');
  /** On the labels of the puzzle; the dark one while the fossil is missing. */
  readonly fossilHeadRes = this._text('fossilHeadRes');
  readonly vFossilRes = this._text('vFossilRes');
  readonly fossilDarkHeadRes = this._text('fossilDarkHeadRes');

  constructor(cells: readonly Cell[]) {
    super('fossil', cells);
  }
}

export class FossilTable {
  private readonly _fossils: FastDict<FossilBase>;

  constructor(sheet: Sheet, firstRow: number) {
    this._fossils = keyRows(readRows(sheet, firstRow, FossilBase), 'id');
  }

  getFossil(id: number | string): FossilBase | undefined {
    return this._fossils.getValue(id);
  }
}

/** One piece of a fossil, as it lies in the ground. */
export class FragmentBase extends SheetRow<'fragment'> {
  readonly id = this._integer('id');
  readonly realRes = this._text('realRes');
  /** Its decoy. */
  readonly fakeRes = this._text('fakeRes');
  /** Cells that it covers; a big one lies along its orientation. */
  readonly blockNum = this._integer('blockNum');
  /** Which piece of the fossil's picture it fills, from 1; no id of a fossil. */
  readonly fossilId = this._integer('fossilId');
  /** 0 lying, 1 standing. */
  readonly orientation = this._integer('orientation');

  constructor(cells: readonly Cell[]) {
    super('fragment', cells);
  }
}

export class FragmentTable {
  private readonly _fragments: FastDict<FragmentBase>;

  constructor(sheet: Sheet, firstRow: number) {
    this._fragments = keyRows(readRows(sheet, firstRow, FragmentBase), 'id');
  }

  getFragment(id: number | string): FragmentBase | undefined {
    return this._fragments.getValue(id);
  }
}
