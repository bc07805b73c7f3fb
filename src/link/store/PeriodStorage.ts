import { TimeUtil } from '../../foundation/TimeUtil';
import { toNumber, toType } from '../../foundation/values';
import type { IStorage } from './IStorage';
import { isLike } from './isLike';

// biome-ignore lint/suspicious/noExplicitAny: each key's owner knows what lies there
type Fields = Record<string, any>;

/**
 * A map inside the role data that is emptied when its period ends: at the first access after that, not before. It hands
 * out its own objects; what a caller changes in them is stored with the map's next write.
 */
export abstract class PeriodStorage implements IStorage {
  readonly prepared = true;

  protected _map: Fields;
  private _stamp: number;

  constructor(
    protected readonly _host: IStorage,
    private readonly _mapKey: string,
    private readonly _stampKey: string,
  ) {
    const map: unknown = _host.getValue(_mapKey);
    this._map = toType(map) === 'object' ? (map as Fields) : {};
    this._stamp = toNumber(_host.getValue(_stampKey, 0));
    this._checkPeriod();
  }

  setValue(key: string, value: unknown): void {
    this._checkPeriod();
    this._map[key] = value;
    this._store();
  }

  /** Puts the default into the map where nothing is. */
  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T {
    this._checkPeriod();
    if (!isLike(this._map[key], def)) this._map[key] = def;
    return this._map[key];
  }

  clear(): void {
    this._map = {};
    this._store();
  }

  /** Whether the period in which the map was stamped has ended. */
  protected abstract _isOver(stamp: Date, now: Date): boolean;

  protected _checkPeriod(): void {
    const { now } = TimeUtil;
    if (this._isOver(new Date(this._stamp), now)) this._begin(now);
  }

  protected _begin(now: Date): void {
    this._map = {};
    this._stamp = now.getTime();
    this._host.setValue(this._stampKey, this._stamp);
    this._store();
  }

  protected _store(): void {
    this._host.setValue(this._mapKey, this._map);
  }
}
