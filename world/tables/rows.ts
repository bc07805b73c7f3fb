import { type Column, columns } from './columns';
import type { Cell, Sheet, SheetName } from './types';

/** A row by column names. What a row leaves out stays empty. */
export type Row<Name extends SheetName> = Partial<Record<Column<Name>, Cell>>;

/** The sheet as the archive holds it: header first, cells by position. */
export function sheet<Name extends SheetName>(name: Name, rows: Row<Name>[]): Sheet {
  const names = Object.keys(columns[name]) as (Column<Name> & string)[];
  return [names, ...rows.map((row) => names.map((column) => row[column] ?? null))];
}

/** "1,2,3". */
export const list = (...values: (number | string)[]) => values.join(',');
/** "id,count". */
export const pair = (id: number, count: number) => `${id},${count}`;
/** "14,30|2,20". */
export const prizes = (...rewards: [item: number, count: number][]) =>
  rewards.map(([item, count]) => pair(item, count)).join('|');
/** "11.70,2.24": ids with relative weights, which are whole numbers. */
export const weighted = (...entries: [id: number, weight: number][]) =>
  entries.map(([id, weight]) => `${id}.${weight}`).join(',');
/** "2001102,2001201": fossil ids with counts up to 99. */
export const packed = (...entries: [fossil: number, count: number][]) =>
  entries.map(([fossil, count]) => fossil * 100 + count).join(',');

/** Two leading digits: prices that read at a glance. */
export function nice(value: number): number {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(value)) - 1);
  return Math.round(value / unit) * unit;
}

/** 1, 2, ... up to the last. */
export const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);
/** The last entry that a level has reached, in a list of [from level, value]. */
export function reached<T>(steps: readonly (readonly [from: number, value: T])[], level: number): T {
  return steps.filter(([from]) => from <= level).at(-1)![1];
}
