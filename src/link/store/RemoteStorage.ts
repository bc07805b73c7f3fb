import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { inKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { deepClone, isNull, smartCall, toInt } from '../../foundation/values';
import { Platform } from '../../platform/Platform';
import type { WebReqItem } from '../../platform/WebReqItem';
import { BGAsk } from '../BGAsk';
import { loadingSlot } from '../services';
import { VersionCheck } from '../VersionCheck';
import { WebAPI } from '../WebAPI';
import { WS } from '../WS';
import { DeviceCopy } from './DeviceCopy';
import { DevicePen } from './DevicePen';
import { type IStorage, SaveStrategy } from './IStorage';
import { isLike } from './isLike';
import { isUnchanged } from './isUnchanged';
import { PersistentFields } from './PersistentFields';
import { pendingSavesSlot } from './pendingSaves';
import {
  isNewer,
  isOwnCopy,
  isStampedByThisLogin,
  numberOfRun,
  type RoleData,
  readReply,
  SvrKey,
  saveCountOf,
} from './roleData';

const secondsUntilKept = 1;
/** Several things that are paid and won in a row go to the server together. */
const secondsUntilTold = 1;
/** A full device may have room again. */
const secondsUntilKeptAfterAll = 15;
const secondsUntilRetry = 1;
/** No frame takes that long while the game is seen. */
const secondsOfSleep = 5;

/**
 * The role data: all that the player has reached, as one record. A second after a change it is written to this device, and
 * every few seconds the changed keys go to the server. Of the two copies, the newer one counts at the next start.
 *
 * A player may have the game open in several tabs and on several devices. The one that was started last saves; the others
 * hear of it here, from the device's store or from the server, and save nothing any more.
 */
export class RemoteStorage extends EventDispatcher implements IStorage {
  static readonly Event_DataRefresh = 'Event_DataRefresh';
  /** The game has been started once more, elsewhere. */
  static readonly Event_Replaced = 'Event_Replaced';

  /** Test builds have a copy of their own on the device. */
  static get cacheKey(): string {
    return `__remote_cache${VersionCheck.state <= 0 ? 0 : 1}`;
  }

  private _data: RoleData | null = null;
  private _deviceCopy!: DeviceCopy;
  private _complete: (() => void) | null = null;
  private _keepTimer: number | null = null;
  private _saveTimer: number | null = null;
  private _isUrgent = false;
  private _disabled = false;
  private _isReplaced = false;
  private _lastLook = 0;

  /** The keys whose present value the server has yet to confirm, each with the save count of its last change. */
  private readonly _dirty = new Map<string, number>();
  /** Save count of the newest upload, while it is under way. */
  private _uploading: number | null = null;
  /** Save count of the server's copy on which the next upload builds; 0 for one that replaces it whole. */
  private _base = 0;

  get prepared(): boolean {
    return this._data !== null;
  }

  get isReplaced(): boolean {
    return this._isReplaced;
  }

  /** The record itself, not a copy. */
  get roleData(): RoleData {
    return this._data!;
  }

  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T {
    const value = this._data?.[key];
    return isLike(value, def) ? deepClone(value) : (def as T);
  }

  /** A missing value deletes the key. `ignoreEqual` sends the value to the server also when it is the same. */
  setValue(key: string, value: unknown, _strategy?: SaveStrategy, ignoreEqual = false): void {
    const data = this.roleData;
    if (!ignoreEqual && isUnchanged(data[key], value)) return;
    if (isNull(value)) delete data[key];
    else data[key] = deepClone(value);
    const count = saveCountOf(data) + 1;
    data[inKey.SaveCount] = count;
    this._dirty.set(key, count).set(inKey.SaveCount, count);
    this._keepTimer ??= TimerServer.me.delay(secondsUntilKept, this, this._keep);
  }

  clear(): void {
    for (const key of Object.keys(this.roleData)) if (!SvrKey.includes(key)) this.setValue(key, null);
  }

  /** Ends all saving, so that this run can't bring back what has just been wiped. */
  disable(): void {
    this._disabled = true;
  }

  // Loading.

  /** `data` is what the login brought, if anything; else the server is asked until it answers. */
  init(localCache: IStorage, data: unknown, thisObj?: unknown, func?: (() => void) | null): void {
    this._deviceCopy = new DeviceCopy(localCache, RemoteStorage.cacheKey);
    this._complete = () => smartCall(func, thisObj);
    const given = Cfg.PlayerData ?? data;
    if (given) this._start(given);
    else this._load();
  }

  private _load(): void {
    BGAsk.req(WebAPI.Userdata.Get, { Type: ['all'] }, this, (item: WebReqItem) => {
      if (item.success) {
        this._start(item.data);
        return;
      }
      // Not the request itself: it is signed.
      const text = ttt('获取玩家数据失败：{0}', item.error);
      console.error(text);
      loadingSlot.use.popError(text);
      TimerServer.me.delay(secondsUntilRetry, this, this._load);
    });
  }

  private _start(reply: unknown): void {
    // First of all: from here on no other tab writes into the copy that is read now.
    DevicePen.take();
    const theirs = readReply(reply);
    const ours = this._deviceCopy.read((copy) => isOwnCopy(copy, theirs));
    const run = numberOfRun(theirs, ours);
    const isOursNewer = isNewer(ours, theirs);
    const data = isOursNewer ? ours! : theirs;
    if (VersionCheck.isTooOldFor(data[inKey.Version])) {
      // Whatever it doesn't know, this game would take for damage, and save the park without it.
      loadingSlot.use.offerRetry(ttt('游戏有新版本，请退出游戏再进入'), () => Platform.inst.restart());
      return;
    }
    // Before anything changes in it.
    this._base = saveCountOf(theirs);
    this._data = data;
    this.setValue(inKey.Version, AppSetting.version);
    this.setValue(inKey.Run, run);
    BGAsk.run = run;
    WS.me.reg('Started', ({ Cnt }) => this._hearOfRun(Cnt));
    if (!isStampedByThisLogin(this.roleData)) this._stamp();
    if (isOursNewer) {
      this._takeServerKeys(theirs);
      this._replaceWhole(theirs);
    }
    this._SaveData();
    this._lastLook = TimeUtil.localSeconds;
    TimerServer.me.timer(1, -1, this, this._lookAround);
    this._complete?.();
    this.event(RemoteStorage.Event_DataRefresh);
  }

  private _stamp(): void {
    this.setValue(inKey.CRC, BGAsk.loginData.stamp, SaveStrategy.Auto, true);
  }

  private _takeServerKeys(theirs: RoleData): void {
    for (const key of SvrKey) {
      if (isNull(theirs[key])) delete this.roleData[key];
      else this.roleData[key] = theirs[key];
    }
  }

  // Saving.

  /** Saves what isn't saved yet, on this device and on the server: now and then, and before the game is left. */
  _SaveData(): void {
    if (this._disabled) return;
    this._isUrgent = false;
    this._planSave(VersionCheck.dataPutInterval);
    PersistentFields.flush();
    this._keep();
    if (this._dirty.size) this._upload();
  }

  /** For what nobody may lose, should this device end and the player go on with another. Earnings can wait their usual time. */
  saveSoon(): void {
    if (this._isUrgent || this._disabled) return;
    this._isUrgent = true;
    this._planSave(secondsUntilTold);
  }

  private _planSave(seconds: number): void {
    TimerServer.me.destroy(this._saveTimer);
    this._saveTimer = TimerServer.me.delay(seconds, this, this._SaveData);
  }

  private _keep(): void {
    if (this._disabled) return;
    if (!DevicePen.isOurs) {
      this._stop();
      return;
    }
    pendingSavesSlot.use.flush();
    if (!this._keepTimer) return;
    this._keepTimer = TimerServer.me.destroy(this._keepTimer);
    this._deviceCopy.write(this.roleData, (isKept) => {
      if (!isKept) this._keepTimer ??= TimerServer.me.delay(secondsUntilKeptAfterAll, this, this._keep);
    });
  }

  private _upload(): void {
    if (this._disabled || !BGAsk.loginData.valid) return;
    if (!isStampedByThisLogin(this.roleData)) {
      this._rejoin();
      return;
    }
    const count = saveCountOf(this.roleData);
    if (count === this._uploading) return;
    this._uploading = count;
    // Also what older uploads still carry: each may get lost, and the one that arrives must leave the server's copy whole.
    const changes = Object.fromEntries([...this._dirty.keys()].map((key) => [key, this.roleData[key] ?? null]));
    if (BGAsk.run) changes[inKey.Run] = BGAsk.run;
    BGAsk.req(WebAPI.Userdata.Put, { Data: changes, Base: this._base }, this, (item: WebReqItem) => {
      if (this._uploading === count) this._uploading = null;
      if (item.error === 'replaced') this._stop();
      if (item.error === 'setBack') this._rejoin();
      if (!item.success) return;
      this._base = Math.max(this._base, count);
      for (const [key, changedAt] of this._dirty) if (changedAt <= count) this._dirty.delete(key);
    });
  }

  /**
   * The player has been logged in anew while playing, or the server has been set back to a backup. By now it may hold what
   * another device has saved, something old, or nothing, and some keys of each would be nobody's game: ours goes there whole, or
   * not at all while that one is newer.
   */
  private _rejoin(): void {
    BGAsk.req(WebAPI.Userdata.Get, { Type: ['all'], Run: BGAsk.run }, this, (item: WebReqItem) => {
      if (!item.success) return;
      const theirs = readReply(item.data);
      this._hearOfRun(theirs.Run);
      if (this._disabled || isNewer(theirs, this.roleData)) return;
      this._replaceWhole(theirs);
      this._stamp();
      this._SaveData();
    });
  }

  /** The next upload leaves nothing of the server's copy but what is the server's own. */
  private _replaceWhole(theirs: RoleData): void {
    const count = saveCountOf(this.roleData);
    this._base = 0;
    for (const key of Object.keys({ ...theirs, ...this.roleData })) {
      if (!SvrKey.includes(key)) this._dirty.set(key, count);
    }
  }

  // Several games at once.

  /** Every second. After a sleep the server is asked, too: nobody could tell the game of a later one. */
  private _lookAround(): void {
    const { localSeconds } = TimeUtil;
    const hasSlept = localSeconds > this._lastLook + secondsOfSleep;
    this._lastLook = localSeconds;
    if (!DevicePen.isOurs) this._stop();
    else if (hasSlept) {
      this._keep();
      this._upload();
    }
  }

  private _hearOfRun(newest: unknown): void {
    if (BGAsk.run && toInt(newest) > BGAsk.run) this._stop();
  }

  private _stop(): void {
    if (this._disabled) return;
    this._disabled = true;
    this._isReplaced = true;
    this.event(RemoteStorage.Event_Replaced);
  }
}
