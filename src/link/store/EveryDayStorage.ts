import { inKey } from '../../foundation/storageKeys';
import type { IStorage } from './IStorage';
import { PeriodStorage } from './PeriodStorage';

/**
 * Emptied with each new date. A date counts once: whoever flies west, or turns the device's time zone, has yesterday's again
 * without its gifts. A clock that is set back further begins anew.
 */
export class EveryDayStorage extends PeriodStorage {
  constructor(host: IStorage) {
    super(host, inKey.EveryDay, inKey.EveryDayTime);
  }

  protected _isOver(stamp: Date, now: Date): boolean {
    const last = this._host.getValue(inKey.EveryDayDate, dateOf(stamp));
    return dateOf(now) > last || dateOf(now) < last - 1;
  }

  protected override _begin(now: Date): void {
    this._host.setValue(inKey.EveryDayDate, dateOf(now));
    super._begin(now);
  }
}

/** Numbers the dates of this device's time zone. */
function dateOf(time: Date): number {
  return Date.UTC(time.getFullYear(), time.getMonth(), time.getDate()) / 86_400_000;
}
