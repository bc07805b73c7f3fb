/** Pixels by font size; `func` answers for sizes without an entry. */
export interface MetricTable {
  [size: number]: number;
  func?: (size: number) => number;
}

/** The tables of one weight. */
export interface Metrics {
  /** Height of a single line. */
  full?: MetricTable;
  /** From one line to the next, without leading. */
  middle?: MetricTable;
  /** Moves the first line down. */
  offset?: MetricTable;
}

/** A height of 0 counts as missing; without a table a line is as high as its font size. */
export function heightFrom(table: MetricTable | undefined, size: number): number {
  if (!table) return size;
  return table[size] || table.func?.(size) || size;
}

export function offsetFrom(table: MetricTable | undefined, size: number): number {
  return table ? (table[size] ?? table.func?.(size) ?? 0) : 0;
}
