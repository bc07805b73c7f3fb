import { inKey } from '../../foundation/storageKeys';
import type { IStorage } from './IStorage';
import { PeriodStorage } from './PeriodStorage';

/** Emptied whenever the date is another one, also an earlier one. */
export class EveryDayStorage extends PeriodStorage {
  constructor(host: IStorage) {
    super(host, inKey.EveryDay, inKey.EveryDayTime);
  }

  protected _isOver(stamp: Date, now: Date): boolean {
    return stamp.toDateString() !== now.toDateString();
  }
}
