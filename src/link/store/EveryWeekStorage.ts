import { inKey } from '../../foundation/storageKeys';
import { deepClone } from '../../foundation/values';
import type { IStorage } from './IStorage';
import { isLike } from './isLike';
import { isUnchanged } from './isUnchanged';
import { PeriodStorage } from './PeriodStorage';

const day = 86_400_000;

/** Emptied on Sundays, at the time of day of its last stamp. Unlike the day maps it copies what goes in and out. */
export class EveryWeekStorage extends PeriodStorage {
  constructor(host: IStorage) {
    super(host, inKey.EveryWeek, inKey.EveryWeekTime);
  }

  override setValue(key: string, value: unknown): void {
    this._checkPeriod();
    if (isUnchanged(this._map[key], value)) return;
    this._map[key] = deepClone(value);
    this._store();
  }

  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  override getValue<T = any>(key: string, def?: T): T {
    this._checkPeriod();
    return isLike(this._map[key], def) ? deepClone(this._map[key]) : (def as T);
  }

  protected _isOver(stamp: Date, now: Date): boolean {
    return stamp.getDay() + (now.getTime() - stamp.getTime()) / day >= 7;
  }
}
