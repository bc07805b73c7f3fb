/*
 * Turns the visitor sheet into row objects and files the same objects twice: by id for direct
 * lookup, and by flag for drawing a visitor at random.
 */
import type { Cell, Sheet } from '../../../world/tables/types';
import { _Math } from '../../foundation/_Math';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { NpcBase, NpcUsage } from './NpcBase';
import { groupRows, keyRows, readRows } from './SheetRow';

/** One kind of visitor. */
export class CustomerBase extends NpcBase<'customer'> {
  /** The group from which visitors are drawn. */
  readonly flag = this._text('flag');

  constructor(cells: readonly Cell[]) {
    super(NpcUsage.Customer, 'customer', cells);
  }
}

export class CustomerTable {
  private readonly _customers: FastDict<CustomerBase>;
  private readonly _groups: FastDict<CustomerBase[]>;

  constructor(sheet: Sheet, firstRow: number) {
    const rows = readRows(sheet, firstRow, CustomerBase);
    this._customers = keyRows(rows, 'id');
    // Of two rows with one id, the lookup above keeps the later, while the groups keep both.
    this._groups = groupRows(rows, 'flag');
  }

  getCustomer(id: number | string): CustomerBase | undefined {
    return this._customers.getValue(id);
  }

  /** Any visitor of these groups; a group named twice counts twice. */
  randomBase(flags: readonly (string | number)[]): CustomerBase | undefined {
    // Joins the groups into one list, so a group of three fills three of four places beside a
    // group of one; an unknown flag adds nothing.
    const rows = flags.flatMap((flag) => this._groups.getValue(flag) ?? []);
    return rows.length ? rows[_Math.random_range_int(0, rows.length)] : undefined;
  }
}
