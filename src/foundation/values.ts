/** Only what is missing is null: 0, false and the empty text are there. */
export function isNull(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

export function notNull<T>(value: T): value is NonNullable<T> {
  return !isNull(value);
}

export function isNumber(value: unknown): value is number {
  return typeof value === 'number';
}

/** Lower-case name of the value's kind; "array" for a list. */
export function toType(value: unknown): string {
  return Object.prototype.toString.call(value).slice(8, -1).toLowerCase();
}

export function isArray(value: unknown): value is unknown[] {
  return toType(value) === 'array';
}

/** The value as a number; the default for what is missing, blank or no number. */
export function toNumber(value: unknown, fallback = 0): number {
  if (isNull(value) || (typeof value === 'string' && !value.trim())) return fallback;
  try {
    const number = Number(value);
    return Number.isNaN(number) ? fallback : number;
  } catch {
    // Stored data may hold an object whose "toString" is no function.
    return fallback;
  }
}

/** `toNumber` rounded down, but a blank text is 0. */
export function toInt(value: unknown, fallback = 0): number {
  if (typeof value === 'string' && !value.trim()) return 0;
  const number = toNumber(value, Number.NaN);
  return Number.isNaN(number) ? fallback : Math.floor(number);
}

export function toRound(value: number, digits = 0): number {
  const unit = 10 ** digits;
  return Math.round(value * unit) / unit;
}

export function _toString(value: unknown, fallback: string | null = null): string | null {
  return isNull(value) ? fallback : String(value);
}

/** An unchecked view of loosely typed data, such as a reply of the server. */
// biome-ignore lint/suspicious/noExplicitAny: that is its purpose
export function toAny(value: unknown): any {
  return value;
}

export function defaultValue<T>(value: T | null | undefined, fallback: T): T {
  return value ?? fallback;
}

/** What a text in JSON says; undefined for any other text. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** A copy of records and lists all the way down; everything else is handed back as it is. */
export function deepClone<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepClone) as T;
  if (value === null || typeof value !== 'object') return value;
  const copy: Record<string, unknown> = {};
  for (const [key, field] of Object.entries(value)) copy[key] = deepClone(field);
  return copy as T;
}

/** Calls the function when there is one. */
export function smartCall<Args extends unknown[], Answer>(
  method: ((...args: Args) => Answer) | null | undefined,
  caller?: unknown,
  ...args: Args
): Answer | undefined {
  return method?.apply(caller, args);
}

export function smartApply<Args extends unknown[], Answer>(
  method: ((...args: Args) => Answer) | null | undefined,
  caller: unknown,
  args: Args,
): Answer | undefined {
  return method?.apply(caller, args);
}

/** Takes an object of the UI kit off its parent and disposes it. */
export function destroyUIObject(object: { removeFromParent(): void; dispose(): void } | null | undefined): void {
  object?.removeFromParent();
  object?.dispose();
}
