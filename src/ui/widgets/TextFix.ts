import { type MetricTable, Text } from '../../engine/text/Text';
import { Platform } from '../../platform/Platform';

type Func = (size: number) => number;
/** A font size and its pixels. */
type Row = [size: number, pixels: number];

const smallest = 10;

/**
 * Lays texts out as the screens were drawn: line heights for every font size, and how far each host has to lift or lower
 * the letters. Sizes that were never measured follow a function.
 */
export class TextFix {
  private static _me: TextFix | null = null;

  static get me(): TextFix {
    TextFix._me ??= new TextFix();
    return TextFix._me;
  }

  /** Once, when the host is known and before the first screen of the main package. */
  makeLayaTextAdapted(): void {
    this._adjustLayaText();
    if (Platform.isLayaIDE) this._applyLayaTextOffset();
    else if (Platform.isWeixinIDE) this._applyWXIdeTextOffset();
    else if (Platform.isRealWeixin || Platform.isQQ || Platform.isTT) this._applyWXTextOffset();
    else if (Platform.isAndroid || Platform.isIOS) this._applyNativeOffset();
  }

  _adjustLayaText(): void {
    const sizes = [10, 16, 20, 24, 30, 36, 40, 48, 60];
    const table = (func: Func, pixels: number[]) =>
      between(
        sizes.map((size, i) => [size, pixels[i]]),
        func,
      );
    Text.setMetrics(
      table((s) => 1.2748 * s + 5.2072, [20, 25, 31, 35, 43, 50, 56, 66, 82]),
      table((s) => 1.1729 * s + 1.0679, [15, 19, 25, 28, 36, 43, 48, 57, 72]),
      table((s) => 1.3052 * s + 4.8457, [19, 26, 31, 35, 44, 51, 56, 68, 84]),
      table((s) => 1.1988 * s + 0.4137, [13, 21, 25, 28, 36, 43, 47, 58, 74]),
    );
  }

  _applyLayaTextOffset(): void {
    const normal: Row[] = [
      [13, 1],
      [19, 0],
      [27, -1],
      [42, -2],
      [60, -3],
    ];
    const bold: Row[] = [
      [14, 1],
      [21, 0],
      [26, -1],
      [36, -2],
      [60, -3],
    ];
    Text.setOffset(
      upTo(normal, (s) => 0.0018 * s ** 2 - 0.2076 * s + 2.9296),
      upTo(bold, (s) => -0.000003 * s ** 4 + 0.0004 * s ** 3 - 0.017 * s ** 2 + 0.1366 * s + 1.0971),
    );
  }

  _applyWXIdeTextOffset(): void {
    const sizes = [10, 15, 16, 20, 25, 30, 40, 43, 50, 56, 60];
    const rows = (pixels: number[]) => sizes.map((size, i): Row => [size, pixels[i]]);
    Text.setOffset(
      between(rows([5, 4, 5, 5, 7, 6, 9, 10, 10, 12, 11]), (s) => 0.1538 * s + 2.3833),
      between(rows([4, 3, 6, 5, 6, 7, 8, 9, 10, 12, 12]), (s) => 0.1686 * s + 1.903),
    );
  }

  _applyWXTextOffset(): void {
    const func = (s: number) => (s < smallest ? 3 : 4);
    const normal: Row[] = [
      [47, 3],
      [60, 4],
    ];
    const bold: Row[] = [
      [47, 3],
      [59, 4],
      [60, 5],
    ];
    Text.setOffset(upTo(normal, func), upTo(bold, func));
  }

  /** The shell draws every text in one bold font. */
  _applyNativeOffset(): void {
    const rows: Row[] = [
      [11, 0],
      [14, -1],
      [23, -2],
      [34, -3],
      [37, -4],
      [51, -5],
      [60, -6],
    ];
    const table = upTo(rows, (s) => -0.1139 * s + 0.2623);
    Text.setOffset(table, table);
  }
}

/** From some measured sizes to all: it grows evenly in between, in whole pixels. */
function between(rows: Row[], func: Func): MetricTable {
  const table: MetricTable = { func };
  rows.forEach(([size, pixels], i) => {
    const [next, nextPixels] = rows[i + 1] ?? [size + 1, pixels];
    for (let at = size; at < next; at += 1) {
      table[at] = pixels + Math.floor(((nextPixels - pixels) * (at - size)) / (next - size));
    }
  });
  return table;
}

/** Each row tells the last size with its value. */
function upTo(rows: Row[], func: Func): MetricTable {
  const table: MetricTable = { func };
  let size = smallest;
  for (const [last, pixels] of rows) for (; size <= last; size += 1) table[size] = pixels;
  return table;
}
