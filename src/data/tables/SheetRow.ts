import { type Column, columns } from '../../../world/tables/columns';
import type { Cell, ItemCount, SheetName } from '../../../world/tables/types';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { Util } from '../../foundation/Util';
import { RewardType } from '../rewards';

export interface Weighted {
  id: number;
  /** Against the other entries; no fraction. */
  rate: number;
}

/** A reward as tables hold it. */
export interface RewardRow extends ItemCount {
  rewardType: RewardType;
}

/**
 * Reads the cells of one row, loosely: what can't be read is NaN, never an error, and a number written as text is as good
 * as a number. An empty list has ONE entry, read from nothing. The check at the start finds wrong cells.
 */
export class SheetRow<Name extends SheetName> {
  // Truly private: a copy of the row is a copy of its values alone.
  readonly #sheet: Name;
  readonly #cells: readonly Cell[];

  constructor(sheet: Name, cells: readonly Cell[]) {
    this.#sheet = sheet;
    this.#cells = cells;
  }

  /** The cell as it is stored. */
  // biome-ignore lint/suspicious/noExplicitAny: the column tells what lies in it
  protected _cell(column: Column<Name>): any {
    return this.#cells[positionOf(this.#sheet, column as string)];
  }

  protected _text(column: Column<Name>): string {
    return this._cell(column);
  }

  protected _integer(column: Column<Name>): number {
    return Util.parseInt(this._cell(column), Number.NaN);
  }

  protected _real(column: Column<Name>): number {
    return Util.parseNumber(String(this._cell(column)));
  }

  /** "1,2,3" as whole numbers. */
  protected _integers(column: Column<Name>): number[] {
    return this._pieces(column).map((piece) => Util.parseInt(piece, Number.NaN));
  }

  /** "0.8,1.2" as numbers; an empty piece is 0. */
  protected _numbers(column: Column<Name>): number[] {
    return this._pieces(column).map(Number);
  }

  /** "id,num". */
  protected _pair(column: Column<Name>): ItemCount {
    return toPair(this._pieces(column));
  }

  /** "203" is 3 of fossil 2. */
  protected _packed(column: Column<Name>): ItemCount[] {
    return this._integers(column).map((value) => ({ id: Math.floor(value / 100), num: value % 100 }));
  }

  /** "5.30" is thing 5 with the weight 30. */
  protected _weighted(column: Column<Name>): Weighted[] {
    return this._pieces(column).map((piece) => {
      const [id, rate] = piece.split('.');
      return { id: Util.parseInt(id, Number.NaN), rate: Util.parseInt(rate, Number.NaN) };
    });
  }

  /** "14,30|2,20", all items. */
  protected _rewards(column: Column<Name>): RewardRow[] {
    return this._pieces(column, '|').map((piece) => ({ ...toPair(piece.split(',')), rewardType: RewardType.Item }));
  }

  protected _pieces(column: Column<Name>, separator = ','): string[] {
    return String(this._cell(column) || '').split(separator);
  }
}

function toPair([id, num]: string[]): ItemCount {
  return { id: Util.parseInt(id, Number.NaN), num: Util.parseInt(num, Number.NaN) };
}

const positions = new Map<SheetName, Map<string, number>>();

function positionOf(sheet: SheetName, column: string): number {
  let places = positions.get(sheet);
  if (!places) {
    places = new Map(Object.keys(columns[sheet]).map((name, place) => [name, place]));
    positions.set(sheet, places);
  }
  return places.get(column)!;
}

/** The rows of a sheet, from the first row of data on. */
export function readRows<Raw, Row>(sheet: readonly Raw[], firstRow: number, Row: new (raw: Raw) => Row): Row[] {
  return sheet.slice(firstRow).map((raw) => new Row(raw));
}

/** Rows under their keys; of two rows with one key the later one stays. */
export function keyRows<Row>(rows: readonly Row[], column: keyof Row): FastDict<Row> {
  const dictionary = new FastDict<Row>();
  for (const row of rows) dictionary.setValue(row[column] as number | string, row);
  return dictionary;
}

/** Lists of the rows that share a value, each in the order of the sheet. */
export function groupRows<Row>(rows: readonly Row[], column: keyof Row): FastDict<Row[]> {
  const groups = new FastDict<Row[]>();
  for (const row of rows) {
    const key = row[column] as number | string;
    const group = groups.getValue(key);
    if (group) group.push(row);
    else groups.setValue(key, [row]);
  }
  return groups;
}
