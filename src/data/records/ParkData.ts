import { Cfg } from '../../foundation/Cfg';
import type { ApcBase } from '../../foundation/ferrun/Apc';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { SoundMgr } from '../../platform/SoundMgr';
import { ItemBag } from '../items/ItemBag';
import { BuildingType } from '../kinds';
import { parkSlot } from '../services';
import { type BuildingData, buildingsForm } from './buildings';
import { rpc } from './operations';
import { RpcDataBase } from './RpcDataBase';
import type { Form } from './salvage';

/** Adds the next buildings of the park's layout to the list, up to and past the new one. */
export type UnlockBuildings = (buildings: BuildingData[], next: BuildingData) => void;

/**
 * The buildings of the park, in the order in which they were unlocked; the first is the gate. The buildings themselves count
 * the coins that wait in them, and store that here.
 */
export class ParkData extends RpcDataBase {
  static readonly Key = { Building: 'Building', HabitatUpgradeTimes: 'HabitatUpgradeTimes' } as const;

  static readonly sceneMsg = {
    getTicketLobbyMoney: 'getTicketLobbyMoney',
    getStoreMoney: 'getStoreMoney',
  } as const;

  static readonly Event = {
    /** Gate and stores count their coins. */
    IncomeAdd: 'IncomAdd',
    /** Habitats count theirs. */
    HabitatIncomeAdd: 'IncomeAdd',
    /** (index): the coins of the gate or a store have been collected. */
    IncomeGet: 'IncomGet',
    /** (index, new level). */
    BuildingLevelup: 'building_levelup',
    /** (index). */
    BuildingUnlocked: 'building_unlocked',
    /** The number of habitat upgrades of today has risen. */
    HabitatUpgrade: 'HabitatUpgrade',
  } as const;

  /** The list that the record itself holds; its entries change in place. */
  private _buildings: BuildingData[] = [];
  private _unlockBuilding: UnlockBuildings | null = null;

  // What stands in the park.

  get buildingNum(): number {
    return this._buildings.length;
  }

  get buildingDatas(): BuildingData[] {
    return this._buildings;
  }

  getBuildingData(index: number): BuildingData | undefined {
    return this._buildings[index];
  }

  /** 1 where nothing stands. */
  getBuildingLevel(index: number): number {
    return this._buildings[index]?.level ?? 1;
  }

  /** The building's place among those of its type, from 0; -1 where nothing stands. */
  getBuildingIndexOfType(index: number): number {
    const building = this._buildings[index];
    return building ? this._ofType(building.type).indexOf(building) : -1;
  }

  /** The other way round; -1 while there are fewer. */
  getIdxByTypeIdx(place: number, type: BuildingType): number {
    return this._buildings.indexOf(this._ofType(type)[place]);
  }

  /** The park says how its layout goes on. */
  _internal_setUnlock(unlock: UnlockBuildings, thisObj: unknown): void {
    this._unlockBuilding = unlock.bind(thisObj);
  }

  _internal_unlockNextSeqBuildings(next: BuildingData): void {
    this._unlockBuilding?.(this._buildings, next);
  }

  /** Stores the buildings after a change in place. */
  _internal_syncBuildingData(): void {
    this.setValue(ParkData.Key.Building, this._buildings);
  }

  // Levels.

  /** Raises the level by one. Whether that is allowed, and what it costs, the screens have settled before. */
  levelupBuilding(index: number): ApcBase {
    return this.spc(() => this._levelupBuilding(index));
  }

  /** Set to 0 by the daily missions. */
  get habitatUpgradeTimesToday(): number {
    return toNumber(this.getTodayValue(ParkData.Key.HabitatUpgradeTimes, 0));
  }

  set habitatUpgradeTimesToday(times: number) {
    this.setTodayValue(ParkData.Key.HabitatUpgradeTimes, times);
  }

  // The gate and its ticket lobby.

  get ticketLobby(): BuildingData {
    return this._buildings[0];
  }

  set ticketLobby(gate: BuildingData) {
    this.setStoreDataByIdx(0, gate);
  }

  getTicketLobbyMoneyNum(): number {
    return this.ticketLobby.income ?? 0;
  }

  /** Until when the gate is open; now, if it never was. */
  getTicketLobbyEndTime(): number {
    return this.ticketLobby.endTime || TimeUtil.nowTime;
  }

  getTicketLobbyLastAddTime(): number {
    return this.ticketLobby.lastAddTime || TimeUtil.nowTime;
  }

  /** Collects the coins of the gate, and opens it again. */
  getTicketLobbyMoney(): ApcBase {
    return this.rpc(rpc.park.getTicketLobbyMoney, {});
  }

  // Stores.

  getStoreDataByIdx(index: number): BuildingData | undefined {
    return this._buildings[index];
  }

  setStoreDataByIdx(index: number, store: BuildingData): void {
    this._buildings[index] = store;
    this._internal_syncBuildingData();
  }

  getStoreMoneyNum(index: number): number {
    return this._buildings[index]?.income ?? 0;
  }

  getStoreLastAddTime(index: number): number {
    return this._buildings[index]?.lastAddTime ?? TimeUtil.nowTime;
  }

  /** Collects the coins of a store. */
  getStoreMoney(index: number): ApcBase {
    return this.rpc(rpc.park.getStoreMoney, { idx: index });
  }

  // The shop's offers, by their global ids.

  getShopBuyCount(offer: number): number {
    return toNumber(this._shopCounts[offer]);
  }

  /** Counts one purchase of today, whatever the number bought. */
  addShopBuyCount(offer: number, _num = 1): void {
    this.setTodayValue(GameDataKey.ShopBuyCount, { ...this._shopCounts, [offer]: this.getShopBuyCount(offer) + 1 });
  }

  /** Lets the buildings count their coins now and then, from now on. */
  startCheckIncome(): void {
    const { moneyAddInterval, habitatMoneyAddInterval } = Cfg.SceneCfg;
    TimerServer.me.timer(moneyAddInterval, -1, this, () => this.event(ParkData.Event.IncomeAdd));
    TimerServer.me.timer(habitatMoneyAddInterval, -1, this, () => this.event(ParkData.Event.HabitatIncomeAdd));
  }

  protected override _forms(): Record<string, Form> {
    return { [ParkData.Key.Building]: buildingsForm };
  }

  protected override onSync(): void {
    this._buildings = this.getValue(ParkData.Key.Building, []);
    if (this._buildings.length) return;
    const gate = { type: BuildingType.gate, level: 1, income: 0, lastAddTime: TimeUtil.nowTime, hasAdvance: false };
    this._buildings.push(gate);
  }

  /** Ignores names that it doesn't know. */
  // biome-ignore lint/suspicious/noExplicitAny: each message has its own payload
  protected override onMsg(_msgType: string, name: string, payload: any): boolean {
    if (name === ParkData.sceneMsg.getTicketLobbyMoney) this._getTicketLobbyMoney();
    else if (name === ParkData.sceneMsg.getStoreMoney) this._getStoreMoney(payload.idx);
    return true;
  }

  private _ofType(wanted: BuildingType): BuildingData[] {
    return this._buildings.filter(({ type }) => type === wanted);
  }

  private get _shopCounts(): Record<number, number> {
    return this.getTodayValue(GameDataKey.ShopBuyCount, {});
  }

  private _levelupBuilding(index: number): boolean {
    const building = this._buildings[index];
    if (!building) {
      console.error('建筑索引有误', index);
      return false;
    }
    const level = (building.level ?? 1) + 1;
    building.level = level;
    if (building.type === BuildingType.gate) extendOpening(building, level);
    else if (building.type === BuildingType.store) building.lastAddTime = TimeUtil.nowTime;
    this._internal_syncBuildingData();
    this.event(ParkData.Event.BuildingLevelup, [index, level]);
    SoundMgr.playSound(Cfg.SoundCfg.lvUpSound);
    return true;
  }

  private _getTicketLobbyMoney(): void {
    const gate = this.ticketLobby;
    const levels = Cfg.TicketLobbyUpdateCfg.update;
    const { time } = levels[this.getBuildingLevel(0) - 1] ?? levels[levels.length - 1];
    const now = TimeUtil.nowTime;
    const income = takeIncome(gate);
    if (gate.endTime && gate.endTime <= now) gate.lastAddTime = now;
    gate.endTime = now + time;
    ItemBag.me.addItem(ItemBag.MoneyId, income);
    StorageEntry.remote.setValue(GameDataKey.MaxLobbyCoinTime, gate.endTime);
    this._internal_syncBuildingData();
    this.event(ParkData.Event.IncomeGet, 0);
  }

  private _getStoreMoney(index: number): void {
    const store = this._buildings[index];
    if (!store) return;
    const capacity = parkSlot.use.getStoreCapacity(index);
    const income = takeIncome(store);
    // The time in which a full store has stood still is not paid later.
    if (income >= capacity) store.lastAddTime = TimeUtil.nowTime;
    ItemBag.me.addItem(ItemBag.MoneyId, income);
    this._internal_syncBuildingData();
    this.event(ParkData.Event.IncomeGet, index);
  }
}

/** Empties the building before anybody hears of the coins, so that none is paid twice. */
function takeIncome(building: BuildingData): number {
  const { income = 0 } = building;
  building.income = 0;
  return income;
}

/** A higher gate stays open longer, also this time; a closed one opens for the difference, and hasn't earned while closed. */
function extendOpening(gate: BuildingData, level: number): void {
  const { update } = Cfg.TicketLobbyUpdateCfg;
  const [before, now] = [update[level - 2], update[level - 1]];
  if (!before || !now) return;
  if (gate.endTime && gate.endTime <= TimeUtil.nowTime) gate.lastAddTime = TimeUtil.nowTime;
  gate.endTime = Math.max(gate.endTime ?? 0, TimeUtil.nowTime) + now.time - before.time;
}
