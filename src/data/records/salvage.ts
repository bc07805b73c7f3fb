import { isArray, toType } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { Platform } from '../../platform/Platform';

/**
 * Saved data comes from outside: from the server, the device or a push, old, damaged or written by somebody's own hand.
 * A form says what a value should be. It answers the value as far as it can be read, lists and maps in place, or undefined.
 */
export type Form = (value: unknown, where: string, aside: Aside) => unknown;
/** Takes what nobody can read. */
type Aside = (where: string, value: unknown) => void;

/**
 * Reads a value by its form. Whatever doesn't fit is reported, and the game goes on without it; the device keeps it under
 * "__damaged" and its place, for whoever has to mend it.
 */
export function salvage<T>(value: unknown, form: Form, where: string): T | undefined {
  const damage: Record<string, unknown> = {};
  const aside: Aside = (place, piece) => {
    damage[place] = piece;
  };
  const readable = form(value, where, aside);
  if (readable === undefined && value !== undefined) aside(where, value);
  const places = Object.keys(damage);
  if (places.length) {
    xlaya.error('[G_ERR]', where, `${places.length} damaged values set aside:`, places.slice(0, 10).join(', '));
    Platform.inst.setLocalStorage(`__damaged${where}`, damage);
  }
  return readable as T | undefined;
}

/** Far above all that anybody reaches, and far enough from where numbers lose their ones. */
export const highest = 1e15;

/** A number from `min` to `max`. It may be written as text. */
export function numberForm(min = -highest, max = highest): Form {
  return (value) => {
    const number = typeof value === 'string' && value.trim() ? Number(value) : value;
    return typeof number === 'number' && number >= min && number <= max ? number : undefined;
  };
}

/** `numberForm` without fractions; from 0 on, unless it says otherwise. */
export function wholeForm(min = 0, max = highest): Form {
  const number = numberForm(min, max);
  return (value, ...place) => {
    const found = number(value, ...place) as number | undefined;
    return found === undefined ? undefined : Math.floor(found);
  };
}

export const flagForm: Form = (value) => (typeof value === 'boolean' ? value : undefined);

/** Exactly one of these values. */
export function choiceForm(...choices: unknown[]): Form {
  return (value) => (choices.includes(value) ? value : undefined);
}

/** Allows null as well. */
export function nullable(form: Form): Form {
  return (value, where, aside) => (value === null ? null : form(value, where, aside));
}

/** A list without the entries that can't be read. */
export function listForm(entry: Form): Form {
  return (value, where, aside) => {
    if (!isArray(value)) return undefined;
    let kept = 0;
    for (const [index, item] of value.entries()) {
      const readable = entry(item, `${where}[${index}]`, aside);
      if (readable === undefined) aside(`${where}[${index}]`, item);
      else value[kept++] = readable;
    }
    value.length = kept;
    return value;
  };
}

/** A map, all of whose values have one form. */
export function mapForm(entry: Form): Form {
  return (value, where, aside) => {
    if (toType(value) !== 'object') return undefined;
    const map = value as Record<string, unknown>;
    for (const key of Object.keys(map)) take(map, key, entry, where, aside);
    return map;
  };
}

/**
 * A record of named fields; the needed ones must be readable, or all of it is set aside. Fields of other names stay: a
 * later version of the game may have written them.
 */
export function recordForm(needed: Record<string, Form>, others: Record<string, Form> = {}): Form {
  return (value, where, aside) => {
    if (toType(value) !== 'object') return undefined;
    const record = value as Record<string, unknown>;
    for (const [name, form] of Object.entries(needed)) {
      const readable = form(record[name], `${where}.${name}`, aside);
      if (readable === undefined) return undefined;
      record[name] = readable;
    }
    for (const [name, form] of Object.entries(others)) {
      if (Object.hasOwn(record, name)) take(record, name, form, where, aside);
    }
    return record;
  };
}

function take(record: Record<string, unknown>, name: string, form: Form, where: string, aside: Aside): void {
  const readable = form(record[name], `${where}.${name}`, aside);
  if (readable === undefined) {
    aside(`${where}.${name}`, record[name]);
    delete record[name];
  } else {
    record[name] = readable;
  }
}
