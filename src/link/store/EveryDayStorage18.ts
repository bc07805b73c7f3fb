import { inKey } from '../../foundation/storageKeys';
import type { IStorage } from './IStorage';
import { PeriodStorage } from './PeriodStorage';

const hourOfReset = 18;

/** Emptied at 18:00 every day. */
export class EveryDayStorage18 extends PeriodStorage {
  constructor(host: IStorage) {
    super(host, inKey.EveryDay18, inKey.EveryDayTime18);
  }

  protected _isOver(stamp: Date, now: Date): boolean {
    const reset = new Date(stamp);
    if (stamp.getHours() >= hourOfReset) reset.setDate(stamp.getDate() + 1);
    reset.setHours(hourOfReset, 0, 0, 0);
    return now >= reset;
  }
}
