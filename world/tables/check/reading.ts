import { type Column, columns } from '../columns';
import type { Cell, ConfigSections, SheetName } from '../types';

/** A sheet's row by column names. */
export type Line<Name extends SheetName> = Record<Column<Name>, Cell>;

/** The configuration as the rules read it. */
export interface Reading {
  config: ConfigSections;
  sheets: { [Name in SheetName]: Line<Name>[] };
}

/** A rule answers one line for each thing that is wrong. */
export type Rule = (reading: Reading) => Iterable<string>;

export function read(config: ConfigSections): Reading {
  const sheets = Object.entries(columns).map(([name, kinds]) => {
    const names = Object.keys(kinds);
    const rows = config.Tables[name as SheetName].slice(1);
    return [name, rows.map((row) => Object.fromEntries(names.map((column, i) => [column, row[i] ?? null])))];
  });
  return { config, sheets: Object.fromEntries(sheets) };
}

/** How a cell is found: its sheet, the row's first cell, and the column's name. */
export const at = (sheet: SheetName, row: Cell, column: string) => `${sheet}, row ${row}, column ${column}`;

export const numbers = (cell: Cell) =>
  String(cell ?? '')
    .split(',')
    .filter((piece) => piece !== '')
    .map(Number);
export const pairOf = (cell: Cell) => numbers(cell) as [id: number, count: number];
export const packedOf = (cell: Cell) =>
  numbers(cell).map((value): [id: number, count: number] => [Math.floor(value / 100), value % 100]);
export const prizesOf = (cell: Cell) =>
  String(cell ?? '')
    .split('|')
    .map(pairOf);
export const weightedOf = (cell: Cell) =>
  String(cell ?? '')
    .split(',')
    .map((piece) => piece.split('.').map(Number) as [id: number, weight: number]);

export interface Place {
  where: string;
  value: unknown;
}

/** Everything that a path leads to. "[]" stands for each entry of a list, "*" for each key: "ExploreCfg.ledge[].picture". */
export function places(config: ConfigSections, path: string): Place[] {
  const [section, ...steps] = path.replaceAll('[]', '.[]').split('.').filter(Boolean);
  let found: Place[] = [{ where: section, value: config[section as keyof ConfigSections] }];
  for (const step of steps) found = found.flatMap((place) => next(place, step));
  return found.filter(({ value }) => value !== undefined && value !== null);
}

function next({ where, value }: Place, step: string): Place[] {
  if (value === null || typeof value !== 'object') return [];
  const comma = where.includes(',') ? '.' : ', ';
  if (step === '[]') return Object.entries(value).map(([i, entry]) => ({ where: `${where}[${i}]`, value: entry }));
  if (step === '*') return Object.entries(value).map(([key, entry]) => ({ where: where + comma + key, value: entry }));
  return [{ where: where + comma + step, value: (value as Record<string, unknown>)[step] }];
}
