import { afterEach, expect, it, vi } from 'vitest';
import { _Math } from '../foundation/_Math';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { setRandomSource } from '../foundation/random';
import { SeedRandom } from '../foundation/SeedRandom';
import { TimeUtil } from '../foundation/TimeUtil';
import { deepClone } from '../foundation/values';
import { BGAsk } from '../link/BGAsk';
import { StorageEntry } from '../link/store/StorageEntry';
import { WebAPI } from '../link/WebAPI';
import { Platform } from '../platform/Platform';
import { logIn, openPark } from './fixture';
import { ItemBag } from './items/ItemBag';
import { BuildingType } from './kinds';
import { Player } from './player/Player';
import type { BuildingData } from './records/buildings';
import { ParkData } from './records/ParkData';
import { RpcServer } from './records/RpcServer';
import type { DigStart } from './records/SimuRpcProxy';
import { VornWhere } from './records/VornSpeci';
import { digDrawsSlot, parkSlot, parkTargetSlot } from './services';
import { TableServer } from './tables/TableServer';

// An eager player's day on the real records. What digs bring and how buildings count their coins is decided here, by rules
// as simple as possible; so is when the park level rises.

const minute = 60;
const { MoneyId, MoneyBagId } = ItemBag;
const { gate, store } = BuildingType;

/** Every coin that was ever made and not yet spent. */
let books = 0;
/** The server's copy of the player. */
const server: Record<string, unknown> = {};
/** How many copies have left the game, and those in which coins were missing or there twice. */
let audits = 0;
const wrong: string[] = [];
const done = { digs: 0, revivals: 0, merges: 0, upgrades: 0, collections: 0 };
let parkLevel = 0;
let levelListeners: (() => void)[] = [];

/** Wherever a copy lies, each coin is in it once: in the bag, or still in a building. */
function audit(copy: Record<string, unknown>, where: string): void {
  const { _pr_itembag: bag, _SSDScene: park } = copy as {
    _pr_itembag?: { items: { id: number; num: number }[] };
    _SSDScene?: { Building: BuildingData[] };
  };
  const held = bag?.items.find(({ id }) => id === MoneyId)?.num ?? 0;
  const waiting = (park?.Building ?? []).reduce((sum, { income = 0 }) => sum + income, 0);
  audits += 1;
  if (held + waiting !== books) wrong.push(`${where}: ${held} + ${waiting} coins instead of ${books}`);
}

/** The player opens the game, on a device that has nothing but the server's copy. */
function open(): void {
  levelListeners = [];
  logIn(deepClone(server));
  vi.mocked(BGAsk.req).mockImplementation((api, pars, caller, callback) => {
    if (api === WebAPI.Userdata.Put) {
      for (const [key, value] of Object.entries(deepClone(pars!.Data as object))) server[key] = value ?? undefined;
      audit(server, 'server');
    }
    callback?.call(caller, { success: true });
  });
  vi.spyOn(Platform.inst, 'setLocalStorageAsync').mockImplementation((key, copy) => {
    if (key.startsWith('__remote_cache')) audit(copy as typeof server, 'device');
  });
  openPark();
  const { parkData } = RpcServer;
  parkData.on(ParkData.Event.IncomeAdd, null, () => countCoins());
  parkData.startCheckIncome();
  countCoins();
}

/** What a building earns in a second, and how much it can hold. */
function outputOf({ type, level = 1 }: BuildingData, index: number): [rate: number, most: number] {
  if (type === gate) return [Player.popular / minute, 100 * Player.popular];
  if (type === store) {
    const row = storeRows(index)[level - 1];
    return [row.income, row.size];
  }
  const row = TableServer.habitatTable.getHabitatCfgByLevel(level)!;
  return [row.output, row.maxCoin];
}
const storeRows = (index: number) => Cfg.StoreUpdateCfg[`update${RpcServer.parkData.getBuildingIndexOfType(index)}`];

function countCoins(): void {
  const { parkData } = RpcServer;
  for (const [index, building] of parkData.buildingDatas.entries()) {
    const until = building.type === gate ? Math.min(TimeUtil.nowTime, building.endTime ?? 0) : TimeUtil.nowTime;
    const seconds = Math.max(0, until - (building.lastAddTime ?? until));
    const [rate, most] = outputOf(building, index);
    const { income = 0 } = building;
    building.income = Math.max(income, Math.min(most, income + Math.ceil(rate * seconds)));
    building.lastAddTime = Math.max(until, building.lastAddTime ?? 0);
    books += building.income - income;
  }
  parkData._internal_syncBuildingData();
}

function collect(): void {
  const { parkData } = RpcServer;
  for (const [index, building] of parkData.buildingDatas.entries()) {
    if (building.income) done.collections += 1;
    if (building.type === gate) {
      parkData.getTicketLobbyMoney();
    } else if (building.type === store) {
      parkData.getStoreMoney(index);
    } else {
      ItemBag.me.addItem(MoneyId, building.income ?? 0);
      building.income = 0;
      parkData._internal_syncBuildingData();
    }
  }
}

function dig(): void {
  const { digData, powerData } = RpcServer;
  if (!powerData.usePower()) return;
  done.digs += 1;
  const level = digData.unlockLevelNum();
  digData.askDig(level).then(({ fossil, moneyNum }: DigStart) => {
    books += ItemBag.me.goldCoinPartToNum(moneyNum);
    ItemBag.me.addItem(MoneyBagId, moneyNum);
    for (const id of fossil) RpcServer.me!.syncMsg('Bag', 'addFossilNum', { id, num: 1 });
    digData.digReward(fossil, []);
  });
  RpcServer.me!.syncMsg('Dig', 'digCount', level);
  if (done.digs % 4 === 0) {
    parkLevel += 1;
    for (const listener of levelListeners) listener();
  }
}

function revive(): void {
  const { vornData } = RpcServer;
  for (const type of TableServer.vornTable.sortedVornTypes) {
    const { id, parts } = TableServer.vornTable.getVornsByType(type)![0];
    // Some species have no bones: their only part is no number.
    if (!parts.every((part) => vornData.getFossilNum(part.id) >= part.num)) continue;
    for (const part of parts) vornData.addFossilNum(part.id, -part.num);
    vornData.addVorn(id, 1);
    vornData.setVornTypeUnlock(type, true);
    vornData.transferVorn(id, 0, VornWhere.Box, VornWhere.Habitat);
    done.revivals += 1;
  }
}

function pay(coins: number): boolean {
  if (!coins || !ItemBag.me.checkItem(MoneyId, coins)) return false;
  ItemBag.me.removeItem(MoneyId, coins);
  books -= coins;
  return true;
}

function merge(): void {
  const { vornData } = RpcServer;
  for (const id of vornData.findCanMergeVorn()) {
    const row = TableServer.vornTable.getVorn(id)!;
    if (row.parkLevel > Player.level || !pay(row.upgradeCostAfterBuff)) continue;
    vornData.mergeVorn(id, { thisObj: vornData, pushEvents: () => {} }).then((isDone: boolean) => {
      if (isDone) done.merges += 1;
    });
  }
}

function upgrade(): void {
  const { parkData } = RpcServer;
  for (const [index, { type, level = 1 }] of parkData.buildingDatas.entries()) {
    const rows = type === gate ? Cfg.TicketLobbyUpdateCfg.update : type === store ? storeRows(index) : null;
    const habitat = TableServer.habitatTable.getHabitatCfgByLevel(level)!;
    const cost = rows ? level < rows.length && rows[level - 1].cost.num : !habitat.advanceCost && habitat.upgradeCost;
    if (!cost || !pay(cost)) continue;
    parkData.levelupBuilding(index);
    done.upgrades += 1;
  }
}

/** Plays for a while: something to do every few seconds. */
function play(minutes: number): void {
  for (let second = 0; second < minutes * minute; second += 1) {
    frameClock.step(1000);
    if (second % 7 === 0) [dig, revive, merge, collect, upgrade][(second / 7) % 5]();
  }
}

/** The host tells that the game is hidden while the last coins are still on their way into the bag. */
function hide(): void {
  countCoins();
  collect();
  StorageEntry.remote._SaveData();
}

const coinsNow = () =>
  ItemBag.me.getItemNum(MoneyId) + RpcServer.parkData.buildingDatas.reduce((sum, { income = 0 }) => sum + income, 0);

afterEach(() => {
  for (const slot of [digDrawsSlot, parkSlot, parkTargetSlot]) slot.fill(null);
  setRandomSource();
  vi.restoreAllMocks();
});

it('a day in the park loses no coin and makes none', () => {
  const dice = new SeedRandom(7);
  setRandomSource(() => dice.rand());
  parkTargetSlot.fill({
    parkLevel: () => parkLevel,
    onLevelUp: (caller, listener) => void levelListeners.push(listener.bind(caller)),
  });
  parkSlot.fill({ getStoreCapacity: (index) => outputOf(RpcServer.parkData.getBuildingData(index)!, index)[1] });
  digDrawsSlot.fill({
    randomFossilByScene: (level) => {
      const { pool1, pool2, pool3 } = TableServer.digLevelTable.getDigLevel(level)!;
      return [pool1, pool2, pool3].map((pool) => pool[_Math.random_range_int(0, pool.length)].id);
    },
    randomCollects: () => [],
    randomLimitItem: () => null,
    randomFakeNum: () => 0,
    randomItem: () => ({ money: 2, diamond: 0, hireTicket: 0, other: [] }),
    getFragment: () => null,
  });

  open();
  books += 200;
  ItemBag.me.addItem(MoneyId, 200);
  play(45);
  for (let visit = 0; visit < 4; visit += 1) {
    // Away for three hours: the host ends the game at once, or lets it wait and goes on with one long frame.
    hide();
    if (visit % 2 === 0) {
      frameClock.now += 180 * minute * 1000;
      open();
    } else {
      frameClock.step(180 * minute * 1000);
      RpcServer.powerData.checkOfflineRecover();
    }
    expect(coinsNow()).toBe(books);
    play(15);
  }

  hide();
  open();
  expect(coinsNow()).toBe(books);
  expect(wrong).toEqual([]);
  expect(audits).toBeGreaterThan(1000);
  expect(Math.min(...Object.values(done))).toBeGreaterThan(20);
});
