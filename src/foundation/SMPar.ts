import { _Math } from './_Math';
import { isNull, isNumber } from './values';

// biome-ignore lint/suspicious/noExplicitAny: a parameter is whatever its designer wrote
type Value = any;
type Pars = Record<string, Value>;

interface Choice {
  value: Value;
  prob?: number;
}

interface Bounds {
  min?: number;
  max?: number;
}

/** Under this key a configuration keeps what was parsed of it, for all sets over it. */
const cacheKey = '__runtime';

/**
 * Parameters that a designer gives as a fixed value, as weighted choices or as a range. A second object may override
 * the configuration name by name.
 */
export class SMPar {
  private static readonly _pool: SMPar[] = [];

  private _cfg: Pars = {};
  private _override: Pars | null = null;
  private readonly _subs = new Map<string, SMPar>();

  static wrap(configuration: Pars, override?: Pars | null): SMPar {
    const set = SMPar._pool.pop() ?? new SMPar();
    set._cfg = configuration;
    set._override = override ?? null;
    configuration[cacheKey] ??= {};
    return set;
  }

  /** Gives the set back. Answers null, so that its owner clears the field in the same statement. */
  static unwrap(set: SMPar | null | undefined): null {
    if (set) {
      set._cfg = {};
      set._override = null;
      for (const sub of set._subs.values()) SMPar.unwrap(sub);
      set._subs.clear();
      SMPar._pool.push(set);
    }
    return null;
  }

  singlePar(name: string, fallback?: Value): Value {
    return this._override?.[name] ?? this._cfg[name] ?? fallback;
  }

  /** One of the listed values, by their weights. */
  arrayPar(name: string, fallback?: Value): Value {
    const choices = this._read(name, toChoices);
    return choices.length ? choices[_Math.rand_weights_by(choices, 'prob')].value : fallback;
  }

  /** A number from the range, its upper end included only for `whole` numbers. */
  rangePar(name: string, fallback?: Value, whole = false): Value {
    const bounds = this._read(name, toBounds);
    const lower = bounds?.min ?? fallback;
    if (!bounds || isNull(lower)) return fallback;
    const upper = bounds.max ?? lower;
    return whole ? _Math.random_range_int(lower, upper + 1) : _Math.random_range(lower, upper);
  }

  /** A set over the object that stands under the name; null when there is none. */
  sub(name: string, fallback?: Pars | null): SMPar | null {
    let sub = this._subs.get(name);
    if (!sub) {
      const configuration = this.singlePar(name, fallback);
      if (!configuration) return null;
      sub = SMPar.wrap(configuration);
      this._subs.set(name, sub);
    }
    return sub;
  }

  private _read<T>(name: string, parse: (value: Value) => T): T {
    const override = this._override?.[name];
    if (!isNull(override)) return parse(override);
    const cache: Pars = this._cfg[cacheKey];
    if (!Object.hasOwn(cache, name)) cache[name] = parse(this._cfg[name]);
    return cache[name];
  }
}

function toChoices(value: Value): Choice[] {
  if (isNull(value)) return [];
  if (!Array.isArray(value)) return [{ value, prob: 1 }];
  if (typeof value[0] !== 'object') return value.map((each) => ({ value: each, prob: 1 }));
  for (const choice of value as Choice[]) choice.prob ??= 1;
  return value;
}

function toBounds(value: Value): Bounds | null {
  if (isNull(value)) return {};
  if (isNumber(value)) return { min: value, max: value };
  if (Array.isArray(value)) return { min: value[0], max: value[1] };
  return typeof value === 'object' ? value : null;
}
