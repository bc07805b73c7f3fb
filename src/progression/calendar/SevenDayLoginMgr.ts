import type { SignDay } from '../../../world/tables/types';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { toInt } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { FuncMgr } from '../functions/FuncMgr';

const daysOfWeek = 7;

interface SignRecord {
  loginDays: number;
  rewardedDays: number;
  extraRewardTimes: number;
}

/**
 * Counts the days on which the player has come, and those whose reward was taken. Days don't run out: whoever stays away goes
 * on where he was, and what wasn't taken waits.
 */
export class SevenDayLoginMgr {
  private static _me: SevenDayLoginMgr | null = null;

  private _record = readRecord();

  private constructor() {
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._onUnlock);
  }

  static get me(): SevenDayLoginMgr {
    SevenDayLoginMgr._me ??= new SevenDayLoginMgr();
    return SevenDayLoginMgr._me;
  }

  /** Reads what is stored, and counts today. */
  init(): void {
    this._record = readRecord();
    this.checkNewDay();
  }

  /** Counts today, once; the first day of all counts even when the game was opened earlier today. */
  checkNewDay(): void {
    const { today } = StorageEntry;
    if (today.getValue(GameDataKey.SevenDayLogin, false) && this.loginDays > 0) return;
    today.setValue(GameDataKey.SevenDayLogin, true);
    if (FuncMgr.me.isFuncOpen(Cfg.FuncList.sign)) this._change({ loginDays: this.loginDays + 1 });
  }

  /** The rewards of the present week: the first has its own. */
  get rewardCfg(): SignDay[] {
    const { FirstRewards, Rewards } = Cfg.SevenDayLoginCfg;
    const { length } = FirstRewards;
    return this.gotRewardDays >= length && this.loginDays > length ? Rewards : FirstRewards;
  }

  get loginDays(): number {
    return this._record.loginDays;
  }

  get gotRewardDays(): number {
    return this._record.rewardedDays;
  }

  set gotRewardDays(days: number) {
    if (days !== this.gotRewardDays) this._change({ rewardedDays: days, extraRewardTimes: 0 });
  }

  get extraRewardTimes(): number {
    return this._record.extraRewardTimes;
  }

  set extraRewardTimes(times: number) {
    if (times !== this.extraRewardTimes) this._change({ extraRewardTimes: times });
  }

  /** For developers. */
  clearSevenDayData(): void {
    this._change({ loginDays: 0, rewardedDays: 0, extraRewardTimes: 0 });
  }

  // Weeks count from 0; so do their days, and -1 stands before the first.

  get loginWeek(): number {
    return weekOf(this.loginDays);
  }

  get gotWeek(): number {
    return weekOf(this.gotRewardDays);
  }

  get loginDayIndex(): number {
    return dayOf(this.loginDays);
  }

  get gotDayIndex(): number {
    return dayOf(this.gotRewardDays);
  }

  get isSameWeek(): boolean {
    return this.loginWeek === this.gotWeek;
  }

  /** Whether today lies in the week that the calendar shows. */
  get showDayCellToday(): boolean {
    return this.isSameWeek || (this.loginWeek === this.gotWeek + 1 && this.gotDayIndex === daysOfWeek - 1);
  }

  refreshReminder(): boolean {
    return FuncMgr.me.isFuncOpen(Cfg.FuncList.sign) && this.gotRewardDays < this.loginDays;
  }

  private _change(change: Partial<SignRecord>): void {
    this._record = { ...this._record, ...change };
    StorageEntry.remote.setValue(GameDataKey.SevenDayLogin, this._record);
  }

  private _onUnlock(name: string): void {
    if (name !== Cfg.FuncList.sign.name) return;
    this.checkNewDay();
    NotifyMgr.me.invalidNode(NotifyNodeID.sevenDay);
  }
}

function readRecord(): SignRecord {
  const stored: Partial<SignRecord> = StorageEntry.remote.getValue(GameDataKey.SevenDayLogin) ?? {};
  const { loginDays, rewardedDays, extraRewardTimes } = stored;
  const count = (value: unknown) => Math.max(0, toInt(value));
  return { loginDays: count(loginDays), rewardedDays: count(rewardedDays), extraRewardTimes: count(extraRewardTimes) };
}

const weekOf = (days: number) => (days ? Math.floor((days - 1) / daysOfWeek) : 0);
const dayOf = (days: number) => (days ? (days - 1) % daysOfWeek : -1);
