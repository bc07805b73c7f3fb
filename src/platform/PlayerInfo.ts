import type { Listener } from '../foundation/EventDispatcher';
import { FreeList } from '../foundation/ferrun/FreeList';
import { Promise5T } from '../foundation/Promise5';

/** What the host tells of the player. */
export interface HostProfile {
  nickName: string;
  avatarUrl: string;
  /** 1 male, 2 female, 0 not given. */
  gender: number;
  city: string;
  province: string;
  country: string;
  /** Turns the address of an avatar into one that can be shown. */
  avatarUrlParse?: (src: string) => Promise5T<string>;
}

interface Waiter {
  func: Listener;
  thisObj: unknown;
}

/** The player's profile at the host: empty until the host tells it, and told anew to all waiters each time it does. */
export class PlayerInfo {
  /** Size of the player's city, 1 the largest; the server's reply to the launch report names it. */
  cityLevel = 5;

  readonly language = '';
  readonly encryptedData = '';
  readonly iv = '';

  private _data: HostProfile | null = null;
  private readonly _waiters = new FreeList<Waiter>();

  get ready(): boolean {
    return this._data !== null;
  }

  get nickName(): string {
    return this._data?.nickName ?? '';
  }

  get avatarUrl(): string {
    return this._data?.avatarUrl ?? '';
  }

  get gender(): number {
    return this._data?.gender ?? 0;
  }

  get country(): string {
    return this._data?.country ?? '';
  }

  get province(): string {
    return this._data?.province ?? '';
  }

  get city(): string {
    return this._data?.city ?? '';
  }

  /** Calls with (profile, whether it came from a tap): now when there is a profile, else at each delivery. */
  onGetInfo(func: Listener, thisObj?: unknown): void {
    if (this._data) func.call(thisObj, this._data, false);
    else this._waiters.push({ func, thisObj });
  }

  /** Answers whether that waiter was there. */
  offGetInfo(func: Listener, thisObj?: unknown): boolean {
    return Boolean(this._waiters.removeFirstIf((waiter) => waiter.func === func && waiter.thisObj === thisObj));
  }

  /** The host has told a profile. */
  __revData(data: HostProfile, fromTap: boolean): void {
    this._data = data;
    this._waiters.foreach_safe(({ func, thisObj }) => {
      func.call(thisObj, data, fromTap);
    });
  }

  parseAvatarUrl(src: string): Promise5T<string> {
    return this._data?.avatarUrlParse?.(src) ?? new Promise5T((resolve) => resolve(src));
  }
}
