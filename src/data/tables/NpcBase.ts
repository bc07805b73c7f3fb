import type { Cell } from '../../../world/tables/types';
import { SheetRow } from './SheetRow';

/** What a row of creatures is used for. */
export const NpcUsage = { Vorn: 0, Customer: 1 } as const;
export type NpcUsage = (typeof NpcUsage)[keyof typeof NpcUsage];

/** Whoever walks in the park: a vorn or a visitor. */
export class NpcBase<Name extends 'vorn' | 'customer' = 'vorn' | 'customer'> extends SheetRow<Name> {
  readonly id = this._integer('id');
  readonly name = this._text('name');
  /** Its figure: an id of the animation table. */
  readonly model = this._text('model');

  constructor(
    readonly usage: NpcUsage,
    sheet: Name,
    cells: readonly Cell[],
  ) {
    super(sheet, cells);
  }
}
