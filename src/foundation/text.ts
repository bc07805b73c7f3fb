import { Slot } from './Slot';
import { Util } from './Util';
import { isNull, toNumber } from './values';

/** The language table of the game. */
export interface Language {
  /** The text in the player's language, or the text itself. */
  translate(text: string): string;
}

export const languageSlot = new Slot<Language>('language', { translate: (text) => text });

/** Every text that the player reads goes through here: translated, then filled like `format_string`. */
export function ttt(text: string, ...args: unknown[]): string {
  return Util.emptyString(text) ? text : format_string(languageSlot.use.translate(text), ...args);
}

/**
 * Fills "{0}" with the argument at that position and "{name=default}" with a field of the first argument.
 * Doubled braces stand for single ones.
 */
export function format_string(text: string, ...args: unknown[]): string {
  if (Util.emptyString(text)) return text;
  let result = '';
  let cursor = 0;
  while (cursor < text.length) {
    const open = text.indexOf('{', cursor);
    result += text.slice(cursor, open < 0 ? text.length : open).replaceAll('}}', '}');
    if (open < 0) break;
    if (text[open + 1] === '{') {
      result += '{';
      cursor = open + 2;
      continue;
    }
    const close = text.indexOf('}', open);
    if (close < 0) return result + text.slice(open);
    result += fill(text.slice(open + 1, close), args);
    cursor = close + 1;
  }
  return result;
}

/**
 * The simple formatter: replaces "{0}", "{1}" and so on by the arguments, or "{key}" by the fields of a
 * single record. What has no value stays in the text.
 */
export function format(text: string, ...args: unknown[]): string {
  const single = args.length === 1 && typeof args[0] === 'object' ? args[0] : null;
  let result = text;
  for (const [key, value] of Object.entries(single ?? args)) {
    if (!isNull(value)) result = result.replaceAll(`{${key}}`, () => String(value));
  }
  return result;
}

/** How `format_string` writes a value: records and lists as JSON. */
export function __any_to_str(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value);
}

function fill(inside: string, args: unknown[]): string {
  const equals = inside.indexOf('=');
  if (equals < 0) {
    const index = toNumber(inside, -1);
    return index >= 0 ? __any_to_str(args[index]) : '';
  }
  const field = Util.jsonChild(args[0], inside.slice(0, equals));
  return isNull(args[0]) || field === undefined ? inside.slice(equals + 1) : __any_to_str(field);
}
