import { smartCall } from '../../foundation/values';
import { EveryDayStorage } from './EveryDayStorage';
import { EveryDayStorage18 } from './EveryDayStorage18';
import { EveryWeekStorage } from './EveryWeekStorage';
import { LocalStorage } from './LocalStorage';
import { RemoteStorage } from './RemoteStorage';

/** The five stores of the game. Only `local` is there before the player has logged in. */
export class StorageEntry {
  private static _local: LocalStorage | null = null;

  /** The role data: on this device and on the server. Copies what goes in and out. */
  static remote: RemoteStorage;
  /** Emptied with each new day. */
  static today: EveryDayStorage;
  /** Emptied at 18:00. */
  static today18: EveryDayStorage18;
  /** Emptied on Sundays. */
  static thisWeek: EveryWeekStorage;

  /** On this device only. */
  static get local(): LocalStorage {
    StorageEntry._local ??= new LocalStorage();
    return StorageEntry._local;
  }

  /** `remoteData` is the role data that came with the login, if any. Calls back once when all stores are ready. */
  static init(remoteData: unknown, complete?: (() => void) | null, callee?: unknown): void {
    const remote = new RemoteStorage();
    StorageEntry.remote = remote;
    remote.init(StorageEntry.local, remoteData, null, () => {
      StorageEntry.today = new EveryDayStorage(remote);
      StorageEntry.today18 = new EveryDayStorage18(remote);
      StorageEntry.thisWeek = new EveryWeekStorage(remote);
      smartCall(complete, callee);
    });
  }
}
