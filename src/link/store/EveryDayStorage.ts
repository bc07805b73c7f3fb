import { inKey } from '../../foundation/storageKeys';
import type { IStorage } from './IStorage';
import { PeriodStorage } from './PeriodStorage';

/** On earth there are up to three dates at once. */
const datesApart = 2;

/**
 * Emptied with each new date. A date counts once: whoever flies west, or turns the device's time zone, has yesterday's again
 * without its gifts. A clock that is set back further begins anew.
 */
export class EveryDayStorage extends PeriodStorage {
  constructor(host: IStorage, mapKey: string = inKey.EveryDay, stampKey: string = inKey.EveryDayTime) {
    super(host, mapKey, stampKey);
  }

  protected get _dateKey(): string {
    return inKey.EveryDayDate;
  }

  /** When a date begins. */
  protected get _firstHour(): number {
    return 0;
  }

  protected _isOver(stamp: Date, now: Date): boolean {
    const last = this._host.getValue(this._dateKey, this._dateOf(stamp));
    return this._dateOf(now) > last || this._dateOf(now) < last - datesApart;
  }

  protected override _begin(now: Date): void {
    this._host.setValue(this._dateKey, this._dateOf(now));
    super._begin(now);
  }

  /** Numbers the dates of this device's time zone. */
  private _dateOf(time: Date): number {
    const date = Date.UTC(time.getFullYear(), time.getMonth(), time.getDate()) / 86_400_000;
    return time.getHours() < this._firstHour ? date - 1 : date;
  }
}
