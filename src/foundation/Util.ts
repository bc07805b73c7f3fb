import { Cfg } from './Cfg';
import { Point, Rectangle } from './geometry';
import { random } from './random';
import { isArray, isNull, toNumber } from './values';

type Text = string | number | null | undefined;

export interface Range {
  min: number;
  max: number;
}

const surrogatePair = /^[\uD800-\uDBFF][\uDC00-\uDFFF]$/;

/** Readers of loosely written texts, and the small helpers that everybody needs. */
export class Util {
  static readonly AppendExtType = {
    /** An extension that is there stays. */
    KeepExist: 0,
    /** Another extension is replaced. */
    ReplaceExist: 1,
    /** The extension is appended whatever is there. */
    AppendRudely: 2,
  } as const;

  private static readonly _zeroPoint = new Point();
  private static readonly _tempPoint = new Point();

  static isArray(value: unknown): value is unknown[] {
    return isArray(value);
  }

  static emptyString(text: string | null | undefined): text is null | undefined | '' {
    return isNull(text) || text === '';
  }

  static toString(value?: unknown): string {
    return String(value);
  }

  /** Follows the keys one after another, as far as there is something. */
  // biome-ignore lint/suspicious/noExplicitAny: configuration and replies have no type here
  static jsonChild(node: any, ...keys: (string | number)[]): any {
    let found = node;
    for (const key of keys) {
      if (isNull(found)) break;
      found = found[key];
    }
    return found;
  }

  /** The number at the start of the text. */
  static parseNumber(text: unknown, fallback?: number | null): number {
    const number = typeof text === 'string' ? Number.parseFloat(text) : Number.NaN;
    return Number.isFinite(number) ? number : (fallback ?? Number.NaN);
  }

  /** The whole number at the start of the text. */
  static parseInt(text: Text, fallback = 0): number {
    const number = Number.parseInt(String(text), 10);
    return Number.isNaN(number) ? fallback : number;
  }

  /** Every number in the text, whatever stands between them. */
  static parseNumbers(text: Text, ignoreNegatives = false): number[] {
    return pieces(text, ignoreNegatives).map((piece) => Number.parseFloat(piece) || 0);
  }

  static parseInts(text: Text, ignoreNegatives = false): number[] {
    return pieces(text, ignoreNegatives).map((piece) => Util.parseInt(piece));
  }

  static parseRange(text: Text, ignoreNegatives?: boolean): Range | undefined;
  static parseRange<D>(text: Text, ignoreNegatives: boolean | undefined, fallback: D): Range | D;
  static parseRange(text: Text, ignoreNegatives = false, fallback?: unknown): unknown {
    return toRange(Util.parseNumbers(text, ignoreNegatives)) ?? fallback;
  }

  static parseRangeInt(text: Text, ignoreNegatives?: boolean): Range | undefined;
  static parseRangeInt<D>(text: Text, ignoreNegatives: boolean | undefined, fallback: D): Range | D;
  static parseRangeInt(text: Text, ignoreNegatives = false, fallback?: unknown): unknown {
    return toRange(Util.parseInts(text, ignoreNegatives)) ?? fallback;
  }

  static parsePoint(text: Text): Point;
  static parsePoint<D>(text: Text, fallback: D): Point | D;
  static parsePoint(text: Text, fallback: unknown = new Point()): unknown {
    const [x, y = 0] = Util.parseNumbers(text);
    return x === undefined ? fallback : new Point(x, y);
  }

  static parseRect(text: Text): Rectangle;
  static parseRect<D>(text: Text, fallback: D): Rectangle | D;
  static parseRect(text: Text, fallback: unknown = new Rectangle()): unknown {
    const [x, y = 0, width = 0, height = 0] = pieces(text, false).map(Number.parseFloat);
    return x === undefined ? fallback : new Rectangle(x, y, width, height);
  }

  /** "1,234.50": two digits behind the point, cut off and not rounded. */
  static toMoneyStr(value: unknown): string {
    const [whole, fraction = ''] = String(toNumber(value)).split('.');
    return `${whole.replace(/\B(?=(\d{3})+$)/g, ',')}.${fraction.slice(0, 2).padEnd(2, '0')}`;
  }

  /** Cuts a name to a width in which a Latin letter counts 1 and any other character 2. */
  static adjustName<Name extends string | null | undefined>(name: Name, maxWidth?: number): Name | string {
    if (isNull(name)) return name;
    const max = Math.max(4, maxWidth && maxWidth > 0 ? maxWidth : 14);
    if (name.length * 2 <= max) return name;
    let width = 0;
    for (let i = 0; i < name.length; i += 1) {
      width += name.charCodeAt(i) <= 128 ? 1 : 2;
      if (width > max) return `${withoutHalfPair(name, i - 1)}..`;
    }
    return name;
  }

  /** Whether the text is free of the configured illegal words. */
  static strVerify(text: string): boolean {
    const words = (Cfg.Tables?.['illegalWords'] as unknown[] | undefined)?.slice(1) ?? [];
    return !words.some((word) => String(word) && text.includes(String(word)));
  }

  static getExt(path: string | null | undefined, withDot = false): string {
    const dot = dotOfExt(path);
    return dot < 0 ? '' : path!.slice(withDot ? dot : dot + 1);
  }

  static removeExt(path: string | null | undefined): string {
    const dot = dotOfExt(path);
    return dot < 0 ? (path ?? '') : path!.slice(0, dot);
  }

  /** `ext` with or without its dot; `type` is one of `AppendExtType`. */
  static appendExt(path: string | null | undefined, ext: string | null | undefined, type = 0): string {
    if (!path || !ext || path.endsWith('/')) return path ?? '';
    const dotted = ext.startsWith('.') ? ext : `.${ext}`;
    const existing = Util.getExt(path, true);
    if (!existing || type === Util.AppendExtType.AppendRudely) return path + dotted;
    return type === Util.AppendExtType.ReplaceExist ? Util.removeExt(path) + dotted : path;
  }

  static random(lower: number, upper: number): number {
    return lower + random() * (upper - lower);
  }

  /** The same draw for the same seed. */
  static randomWithSeed(lower: number, upper: number, seed: number): number {
    const digits = String(Math.sin(seed * seed * 0.001)).slice(6);
    return lower + toNumber(`0.${digits}`) * 0.9999 * (upper - lower);
  }

  static randomIntWithSeed(lower: number, upper: number, seed: number): number {
    return Math.floor(Util.randomWithSeed(lower, upper, seed));
  }

  /** A shared point at 0, 0: fill it, read it, keep no hold of it. */
  static zeroPoint(): Point {
    return Util._zeroPoint.setTo(0, 0);
  }

  /** The other shared point, as its last user left it. */
  static tempPoint(): Point {
    return Util._tempPoint;
  }

  /** The point of `zeroPoint`, as its last user left it. */
  static tempPoint2(): Point {
    return Util._zeroPoint;
  }

  static clonePoint(point: Point, out = new Point()): Point {
    return out.setTo(point.x, point.y);
  }

  static cloneRect(rect: Rectangle, out?: Rectangle): Rectangle {
    return rect.clone(out);
  }

  static defaultCompare<T>(a: T, b: T): number {
    if (a < b) return -1;
    return a === b ? 0 : 1;
  }

  static defaultEquals(a: unknown, b: unknown): boolean {
    return a === b;
  }

  static functionName(method: Function): string {
    return method.name;
  }

  static className(object: object): string {
    return object.constructor.name;
  }

  /** Writes who called whom to the console. */
  static printStack(): void {
    const lines = new Error().stack?.split('\n').slice(2) ?? [];
    for (const [index, line] of lines.entries()) console.log(`${index + 1}: ${line.trim()}`);
  }
}

function pieces(text: Text, ignoreNegatives: boolean): string[] {
  return (isNull(text) ? '' : String(text)).split(ignoreNegatives ? /[^\d.]+/ : /[^\d.-]+/).filter(Boolean);
}

function toRange([first, second = first]: number[]): Range | undefined {
  return first === undefined ? undefined : { min: Math.min(first, second), max: Math.max(first, second) };
}

/** Half of an emoji would show as a broken character. */
function withoutHalfPair(name: string, length: number): string {
  return name.slice(0, surrogatePair.test(name.slice(length - 1, length + 1)) ? length - 1 : length);
}

/** Where the extension's dot stands; -1 without one, and when it belongs to a folder's name. */
function dotOfExt(path: string | null | undefined): number {
  const dot = path?.lastIndexOf('.') ?? -1;
  return dot > (path?.lastIndexOf('/') ?? -1) ? dot : -1;
}
