import { Platform } from '../../platform/Platform';
import type { IStorage } from './IStorage';

/** What stays on this device, one entry of the host's storage for each key. There before the login. */
export class LocalStorage implements IStorage {
  readonly prepared = true;

  setValue(key: string, value: unknown): void {
    Platform.inst.setLocalStorage(key, value);
  }

  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T {
    try {
      const value = Platform.inst.getLocalStorage(key, def);
      if (value !== undefined) return value;
    } catch (error) {
      console.error(`${key} can't be read from this device:`, error);
    }
    return def as T;
  }

  /** Empties the whole storage of the game on this device, the login included. */
  clear(): void {
    Platform.inst.clearLocalStorage();
  }
}
