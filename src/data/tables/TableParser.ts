import type { Cell, Sheet, SheetName } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { Util } from '../../foundation/Util';

/** Fills a row's object; what doesn't answer true leaves the row out. */
type ReadLine<Row> = (row: Row, line: Cell[], index: number) => boolean;

/** Readers of raw sheets, for those who make their own rows. */
export class TableParser {
  static getTable(name: SheetName): Sheet | undefined {
    return Cfg.Tables?.[name];
  }

  /** All rows that the callback accepts; the header comes first, and the callback sorts it out. */
  static parseRaw<Row>(sheet: Sheet | null | undefined, RowClass: new () => Row, read?: ReadLine<Row> | null): Row[] {
    return (sheet ?? [])
      .map((line, index) => TableParser.parseLine(line, RowClass, index, read))
      .filter(({ valid }) => valid)
      .map(({ cfg }) => cfg);
  }

  static parseLine<Row>(
    line: Cell[],
    RowClass: new () => Row,
    index: number,
    read?: ReadLine<Row> | null,
  ): { cfg: Row; valid: boolean } {
    const cfg = new RowClass();
    return { cfg, valid: read ? read(cfg, line, index) === true : true };
  }

  /** Walks "3:10|7|:4": (0, 3, 10), (1, 7, NaN), (2, NaN, 4). A call that answers false ends the walk. */
  static parseKVS(
    text: string | null | undefined,
    callback: (index: number, first: number, second: number) => unknown,
  ): void {
    if (!text) return;
    const entries = text.split('|');
    if (!entries.at(-1)) entries.pop();
    for (const [index, entry] of entries.entries()) {
      const [first, second] = entry.split(':');
      if (callback(index, Util.parseNumber(first), Util.parseNumber(second)) === false) return;
    }
  }
}
