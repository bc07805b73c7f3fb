import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { Player } from '../player/Player';
import { parkTargetSlot } from '../services';
import { RpcDataBase } from './RpcDataBase';
import { type Form, numberForm, wholeForm } from './salvage';

/** What gifts and purchases can bring it to, above the maximum to which it recovers. */
const mostPower = 99;

/** The player's stamina. It comes back by itself, point by point, up to a maximum that grows with the park level. */
export class PowerData extends RpcDataBase {
  static readonly Keys = {
    CurPowers: 'curPowers',
    LastTime: 'lastTime',
    PowerBuyCountToday: 'powerBuyCountToday',
  } as const;

  static readonly Event = {
    NumChange: 'powerNumChange',
    /** (count): purchases of today. */
    PowerBuyCount: 'power_buy_count',
  } as const;

  private _curPowers = 0;
  /** When the present period of recovery began. */
  private _lastTime = 0;
  /** Runs while stamina recovers. */
  private _timer: number | null = null;

  get curPower(): number {
    return this._curPowers;
  }

  get maxPower(): number {
    const { MaxValue, LevelAdd } = Cfg.PowerCfg;
    return MaxValue + Math.floor(Player.level / LevelAdd);
  }

  get isMax(): boolean {
    return this._curPowers >= this.maxPower;
  }

  /** Seconds until the next point; 0 when there is none to come. */
  get recoverRemainTime(): number {
    const { RecoverTime } = Cfg.PowerCfg;
    // A clock that was set back makes nobody wait longer than a period.
    return this.isMax ? 0 : _Math.clamp(0, RecoverTime, this._lastTime + RecoverTime - TimeUtil.nowTime);
  }

  /** Answers whether there was enough; if not, nothing is spent. */
  usePower(count = 1): boolean {
    if (this._curPowers < count) return false;
    this._curPowers -= count;
    this._startPeriod();
    this._save();
    this.event(PowerData.Event.NumChange);
    return true;
  }

  /** Whether all of that would count. */
  hasRoomFor(count: number): boolean {
    return this._curPowers + count <= mostPower;
  }

  addPower(count = 1): void {
    const power = Math.min(this._curPowers + count, mostPower);
    if (power === this._curPowers) return;
    this._curPowers = power;
    this.event(PowerData.Event.NumChange);
    this._save();
  }

  /** Brings what has recovered while the game was closed or hidden. */
  checkOfflineRecover(): void {
    if (!this.isMax) this._recover(0);
  }

  get powerBuyCountToday(): number {
    return toNumber(this.getTodayValue(PowerData.Keys.PowerBuyCountToday, 0));
  }

  set powerBuyCountToday(count: number) {
    if (count === this.powerBuyCountToday) return;
    this.setTodayValue(PowerData.Keys.PowerBuyCountToday, count);
    this.event(PowerData.Event.PowerBuyCount, count);
  }

  protected override _forms(): Record<string, Form> {
    return { [PowerData.Keys.CurPowers]: wholeForm(0, mostPower), [PowerData.Keys.LastTime]: numberForm() };
  }

  protected override onSync(): void {
    this._curPowers = this.getValue(PowerData.Keys.CurPowers, Cfg.PowerCfg.InitialValue);
    this._lastTime = this.getValue(PowerData.Keys.LastTime, TimeUtil.nowTime);
    parkTargetSlot.use.onLevelUp(this, this._onLevelUp);
    this.checkOfflineRecover();
    StorageEntry.remote.setValue(GameDataKey.MaxPower, this.maxPower);
  }

  private _onLevelUp(): void {
    this._startPeriod();
    StorageEntry.remote.setValue(GameDataKey.MaxPower, this.maxPower);
    this._save();
    // Wherever the number stands, its maximum stands beside it.
    this.event(PowerData.Event.NumChange);
  }

  /** Recovery starts anew once stamina is below its maximum; a period that runs goes on. */
  private _startPeriod(): void {
    if (this.isMax || this._timer) return;
    this._lastTime = TimeUtil.nowTime;
    this._startTimer();
  }

  private _startTimer(): void {
    this._timer = TimerServer.me.delay(this.recoverRemainTime, this, this._onPeriodEnd);
  }

  private _onPeriodEnd(): void {
    this._timer = null;
    if (!this.isMax) this._recover(1);
  }

  /**
   * Adds a point for each period that has passed, and at least so many. A game that was hidden comes back with one long
   * frame, so that also the end of a period may bring more than one.
   */
  private _recover(atLeast: number): void {
    const { RecoverTime } = Cfg.PowerCfg;
    const now = TimeUtil.nowTime;
    // The clock may have been set back.
    this._lastTime = Math.min(this._lastTime, now);
    const points = Math.max(atLeast, Math.floor((now - this._lastTime) / RecoverTime));
    this._curPowers = Math.min(this._curPowers + points, this.maxPower);
    this._timer = TimerServer.me.destroy(this._timer);
    if (!this.isMax) {
      this._lastTime = Math.min(this._lastTime + points * RecoverTime, now);
      this._startTimer();
    }
    if (points > 0) this.event(PowerData.Event.NumChange);
    this._save();
  }

  private _save(): void {
    const missing = this.maxPower - this._curPowers;
    const wait = missing > 0 ? (missing - 1) * Cfg.PowerCfg.RecoverTime + this.recoverRemainTime : 0;
    StorageEntry.remote.setValue(GameDataKey.MaxPowerTimeStamp, TimeUtil.nowTime + wait);
    this.setValue(PowerData.Keys.CurPowers, this._curPowers);
    this.setValue(PowerData.Keys.LastTime, this._lastTime);
  }
}
