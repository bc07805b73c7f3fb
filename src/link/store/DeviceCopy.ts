import type { IStorage } from './IStorage';
import { keepOnDevice } from './keepOnDevice';
import { isNewer, isRoleData, type RoleData } from './roleData';

/**
 * The role data on this device, in two entries that are written in turn: when the game dies in the middle of a write, the
 * other entry is whole and only a moment older.
 */
export class DeviceCopy {
  private readonly _entries: [string, string];
  private _next = 0;

  constructor(
    private readonly _store: IStorage,
    key: string,
  ) {
    this._entries = [key, `${key}_2`];
  }

  /** The newest copy that is wanted. */
  read(isWanted: (copy: RoleData) => boolean): RoleData | null {
    const [first, second] = this._entries.map((key) => {
      const copy: unknown = this._store.getValue(key, null);
      return isRoleData(copy) && isWanted(copy) ? copy : null;
    });
    // The newest is never the one to be overwritten first.
    const isFirstNewer = isNewer(first, second);
    this._next = isFirstNewer ? 1 : 0;
    return isFirstNewer ? first : second;
  }

  /** Tells whether the device has kept it. */
  write(data: RoleData, done: (isKept: boolean) => void): void {
    const place = this._next;
    this._next = 1 - place;
    keepOnDevice(this._entries[place], data, (isKept) => {
      // The other entry is still the newest.
      if (!isKept) this._next = place;
      done(isKept);
    });
  }
}
