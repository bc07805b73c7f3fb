import { inKey } from '../../foundation/storageKeys';
import { EveryDayStorage } from './EveryDayStorage';
import type { IStorage } from './IStorage';

/** Emptied at 18:00 every day. */
export class EveryDayStorage18 extends EveryDayStorage {
  constructor(host: IStorage) {
    super(host, inKey.EveryDay18, inKey.EveryDayTime18);
  }

  protected override get _dateKey(): string {
    return inKey.EveryDayDate18;
  }

  protected override get _firstHour(): number {
    return 18;
  }
}
