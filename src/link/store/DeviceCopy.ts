import { inKey } from '../../foundation/storageKeys';
import { toInt } from '../../foundation/values';
import { Platform } from '../../platform/Platform';
import type { IStorage } from './IStorage';

// biome-ignore lint/suspicious/noExplicitAny: each key's owner knows what lies there
export type RoleData = Record<string, any>;

/** How many changes a copy has seen: of two copies of a player, the one with more is the newer. */
export function saveCountOf(data: RoleData | null): number {
  return data ? toInt(data[inKey.SaveCount]) : -1;
}

export function isRoleData(data: unknown): data is RoleData {
  return typeof data === 'object' && data !== null && !Array.isArray(data);
}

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
    const isFirstNewer = saveCountOf(first) > saveCountOf(second);
    this._next = isFirstNewer ? 1 : 0;
    return isFirstNewer ? first : second;
  }

  write(data: RoleData): void {
    Platform.inst.setLocalStorageAsync(this._entries[this._next], data);
    this._next = 1 - this._next;
  }
}
