import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { inKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import { deepClone, isNull, smartCall } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { Platform } from '../../platform/Platform';
import type { WebReqItem } from '../../platform/WebReqItem';
import { BGAsk } from '../BGAsk';
import { BGLoginData } from '../BGLoginData';
import { loadingSlot } from '../services';
import { VersionCheck } from '../VersionCheck';
import { WebAPI } from '../WebAPI';
import { DeviceCopy, isRoleData, type RoleData, saveCountOf } from './DeviceCopy';
import type { IStorage, SaveStrategy } from './IStorage';
import { isUnchanged } from './isUnchanged';
import { pendingSavesSlot } from './pendingSaves';

const secondsUntilKept = 1;
const secondsUntilRetry = 1;

/** What only the server writes. */
const SvrKey = ['Share', 'Package', 'Wallet', 'InviteNew', 'FriendsHelp', 'HelpFeed'];

/** Where a copy of the server's lies that nobody could read. */
const brokenCopyKey = '__broken_role_data';

/**
 * The role data: everything that the player has reached, as one record. It is kept on this device a second after each
 * change, and the changed keys go to the server every few seconds.
 */
export class RemoteStorage extends EventDispatcher implements IStorage {
  static readonly Event_DataRefresh = 'Event_DataRefresh';

  /** Test builds have a copy of their own on the device. */
  static get cacheKey(): string {
    return `__remote_cache${VersionCheck.state <= 0 ? 0 : 1}`;
  }

  private _data: RoleData | null = null;
  private readonly _dirty = new Set<string>();
  private _copy!: DeviceCopy;
  private _keepTimer: number | null = null;
  private _complete: (() => void) | null = null;

  get prepared(): boolean {
    return this._data !== null;
  }

  /** The record itself, not a copy. */
  get roleData(): RoleData {
    return this._data!;
  }

  /** `data` is what the login brought, if anything; else the server is asked until it answers. */
  init(localCache: IStorage, data: unknown, thisObj: unknown, func?: (() => void) | null): void {
    this._copy = new DeviceCopy(localCache, RemoteStorage.cacheKey);
    this._complete = () => smartCall(func, thisObj);
    const given = Cfg.PlayerData ?? data;
    if (given) this._start(given);
    else this._load();
  }

  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T {
    const value = this._data?.[key];
    return isNull(value) ? (def as T) : deepClone(value);
  }

  /** A missing value deletes the key. `ignoreEqual` sends the value to the server although it is the same. */
  setValue(key: string, value: unknown, _strategy?: SaveStrategy, ignoreEqual = false): void {
    const data = this.roleData;
    if (!ignoreEqual && isUnchanged(data[key], value)) return;
    if (isNull(value)) delete data[key];
    else data[key] = deepClone(value);
    data[inKey.SaveCount] = saveCountOf(data) + 1;
    this._dirty.add(key).add(inKey.SaveCount);
    this._keepTimer ??= TimerServer.me.delay(secondsUntilKept, this, this._keep);
  }

  clear(): void {
    for (const key of Object.keys(this.roleData)) if (isOurs(key)) this.setValue(key, null);
  }

  /** Sends what has changed to the server, now. */
  _SaveData(): void {
    pendingSavesSlot.use.flush();
    if (this._keepTimer) this._keep();
    if (!this._dirty.size) return;
    const changes = Object.fromEntries([...this._dirty].map((key) => [key, this.roleData[key] ?? null]));
    this._dirty.clear();
    BGAsk.req(WebAPI.Userdata.Put, { Data: changes }, this, (item: WebReqItem) => {
      if (!item.success) for (const key of Object.keys(changes)) this._dirty.add(key);
    });
  }

  private _load(): void {
    BGAsk.req(WebAPI.Userdata.Get, { Type: ['all'] }, this, (item: WebReqItem) => {
      if (item.success) {
        this._start(item.data);
        return;
      }
      console.error('获取玩家数据失败', item.error);
      loadingSlot.use.popError(ttt('获取玩家数据失败：{0}', item.error));
      TimerServer.me.delay(secondsUntilRetry, this, this._load);
    });
  }

  private _start(reply: unknown): void {
    const theirs = read(reply);
    const ours = this._copy.read((copy) => isOfThisPlayer(copy, theirs));
    const isOursNewer = saveCountOf(ours) > saveCountOf(theirs);
    this._data = isOursNewer ? ours! : theirs;
    this._stamp();
    if (isOursNewer) this._replace(theirs);
    this._SaveData();
    TimerServer.me.timer(VersionCheck.dataPutInterval, -1, this, this._SaveData);
    this._complete?.();
    this.event(RemoteStorage.Event_DataRefresh);
  }

  /** Notes in the data which login works on it. */
  private _stamp(): void {
    const { stamp } = BGAsk.loginData;
    const last: Partial<typeof stamp> = this.getValue(inKey.CRC, {});
    if (last.crc === stamp.crc && last.openID === stamp.openID && last.uniqueID === stamp.uniqueID) return;
    this.setValue(inKey.CRC, stamp);
    this._keep();
  }

  /** This device's copy takes the place of the server's, which keeps only what is the server's own. */
  private _replace(theirs: RoleData): void {
    for (const key of SvrKey) {
      if (isNull(theirs[key])) delete this.roleData[key];
      else this.roleData[key] = theirs[key];
    }
    // Also what only the server's copy has: it has been deleted here since.
    for (const key of Object.keys({ ...theirs, ...this.roleData })) if (isOurs(key)) this._dirty.add(key);
  }

  private _keep(): void {
    this._keepTimer = TimerServer.me.destroy(this._keepTimer);
    this._copy.write(this.roleData);
  }
}

function isOurs(key: string): boolean {
  return !SvrKey.includes(key);
}

/** The server's copy. What can't be read counts as none, and is put aside for somebody who can. */
function read(reply: unknown): RoleData {
  let data = reply;
  if (typeof reply === 'string' && reply) {
    try {
      data = JSON.parse(reply);
    } catch (error) {
      console.error(error);
      xlaya.error('[G_ERR]', 'UserData', 'unreadable, length', reply.length);
      Platform.inst.setLocalStorage(brokenCopyKey, reply);
    }
  }
  const copy = isRoleData(data) ? data : {};
  copy[inKey.SaveCount] ??= 0;
  return copy;
}

/** A device can hold the data of somebody who played on it before. */
function isOfThisPlayer(copy: RoleData, theirs: RoleData): boolean {
  const kept = new BGLoginData(copy[inKey.CRC]);
  const there = new BGLoginData(theirs[inKey.CRC]);
  if (kept.openID && there.openID && kept.openID !== there.openID) {
    xlaya.error('[G_ERR]', 'UserData.CRC', `${kept}`, `${there}`);
  }
  return !kept.openID || kept.openID === BGAsk.openID;
}
