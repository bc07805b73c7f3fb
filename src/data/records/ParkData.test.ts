/*
 * Drives the park's records with a fixed clock and a made-up gate table, then compares them with
 * what the park answers, what is saved and which events are heard. Each test builds its own park
 * through the start function, after the clock and the store capacity have been set. Results are
 * checked straight after the calls, without awaiting, so levelling up and collecting must take
 * effect before they return.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { makeConfig } from '../../../world/tables';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { logIn, savedPlayer } from '../fixture';
import { ItemBag } from '../items/ItemBag';
import { BuildingType } from '../kinds';
import { parkSlot } from '../services';
import type { BuildingData } from './buildings';
import { ParkData } from './ParkData';
import { RpcServer } from './RpcServer';

const { gate, habitat, store } = BuildingType;
/**
 * In seconds, like the times in the buildings; the frame clock takes milliseconds.
 */
const now = 1_000_000;
const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);

/** The player's park. A gate of the levels 1 to 4 stays open for 300, 600, 900 and 1200 seconds. */
function start(...buildings: BuildingData[]): ParkData {
  const update = makeConfig().TicketLobbyUpdateCfg.update.slice(0, 4);
  for (const [i, row] of update.entries()) row.time = 300 * (i + 1);
  logIn({ _SSDScene: { Building: buildings } }, { TicketLobbyUpdateCfg: { update } });
  return RpcServer.parkData;
}

beforeEach(() => {
  frameClock.now = now * 1000;
  parkSlot.fill({ getStoreCapacity: () => 50 });
});
afterEach(() => vi.restoreAllMocks());

it('a new park has a closed gate', () => {
  const park = start();
  expect(park.buildingDatas).toEqual([{ type: gate, level: 1, income: 0, lastAddTime: now, hasAdvance: false }]);
  // A level is answered even where no building stands: index 7 gives 1.
  expect([park.getTicketLobbyMoneyNum(), park.getTicketLobbyEndTime(), park.getBuildingLevel(7)]).toEqual([0, now, 1]);
});

it('buildings are found by their place among their kind', () => {
  const park = start(...[gate, habitat, store, habitat, store].map((type) => ({ type })));
  // Index 3 is the second habitat and index 4 the second store, so both give place 1; index 9 has
  // no building and gives -1. The next line asks the other way round.
  expect([3, 4, 0, 9].map((index) => park.getBuildingIndexOfType(index))).toEqual([1, 1, 0, -1]);
  expect([0, 1, 2].map((place) => park.getIdxByTypeIdx(place, store))).toEqual([2, 4, -1]);
});

describe('a higher level', () => {
  // A gate gains the difference between the rows: level 3 has 900 seconds against 600 at level 2,
  // so 300 are added, to the end time if it is still open and to the present if it is closed.
  // Level 5 has no row, so only the level changes.
  it.each<[string, BuildingData, Partial<BuildingData>]>([
    ['keeps an open gate open for longer', { type: gate, level: 2, endTime: now + 100 }, { endTime: now + 400 }],
    ['opens a closed gate', { type: gate, level: 2, endTime: now - 100 }, { endTime: now + 300, lastAddTime: now }],
    ['lets a gate be where it has no row', { type: gate, level: 4, endTime: now + 100 }, {}],
    ['lets a store count anew', { type: store, level: 1, lastAddTime: now - 100 }, { lastAddTime: now }],
    ['changes nothing else of a habitat', { type: habitat, level: 1, lastAddTime: now - 100 }, {}],
  ])('%s', (_, building, change) => {
    // The building under test stands at index 1 behind a plain gate, so what happens to it depends
    // on its type and not on being first.
    const park = start({ type: gate }, building);
    const heard = vi.fn();
    park.on(ParkData.Event.BuildingLevelup, null, heard);
    const level = building.level! + 1;
    const after = { ...building, ...change, level };
    park.levelupBuilding(1).then((done) => expect(done).toBe(true));
    expect(savedPlayer()).toMatchObject({ _SSDScene: { Building: [{ type: gate }, after] } });
    expect(heard.mock.calls).toEqual([[1, level]]);
  });

  it('needs a building', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    start()
      .levelupBuilding(3)
      .then((done) => expect(done).toBe(false));
    expect(error).toHaveBeenCalledWith('建筑索引有误', 3);
  });
});

describe('collecting', () => {
  const lastAddTime = now - 500;
  // Opening counts from now and not from the old end: a gate with 10 seconds left ends at now +
  // 300, not now + 310. Only the closed gate gets a new lastAddTime. Level 9 falls back on the
  // last row, 1200 seconds.
  it.each<[string, Partial<BuildingData>, Partial<BuildingData>]>([
    ['a closed gate', { endTime: now - 10 }, { endTime: now + 300, lastAddTime: now }],
    ['an open gate', { endTime: now + 10 }, { endTime: now + 300 }],
    ['a gate at a level that the tables lack', { level: 9 }, { endTime: now + 1200 }],
  ])('%s pays the coins once and opens it again', (_, before, after) => {
    const park = start();
    const closed = { type: gate, level: 1, income: 70, lastAddTime };
    park.ticketLobby = { ...closed, ...before };
    const heard: unknown[] = [];
    park.on(ParkData.Event.IncomeGet, null, (index) => heard.push(index, coins()));
    // Somebody who can't wait collects again as soon as the coins come.
    ItemBag.me.once(ItemBag.Event_Num, null, () => park.getTicketLobbyMoney());
    park.getTicketLobbyMoney().then(() => expect(coins()).toBe(70));
    // Both calls announce themselves, yet the coins stay at 70: the income must be set to zero
    // before the coins are handed out, or the nested call would pay it again and make 140.
    expect(heard).toEqual([0, 70, 0, 70]);
    expect(savedPlayer()).toMatchObject({
      MaxLobbyCoinTime: after.endTime,
      _SSDScene: { Building: [{ ...closed, ...before, ...after, income: 0 }] },
    });
  });

  // The capacity is 50, so 50 coins are a full store and its time restarts, while 49 leave the
  // time as it was.
  it.each([
    ['a full store starts it anew', 50, now],
    ['a store leaves its time', 49, lastAddTime],
  ])('%s', (_, income, time) => {
    const park = start({ type: gate }, { type: store, income, lastAddTime });
    // The second visit to store 1 finds nothing left, and index 2 has no building; neither may add
    // coins.
    for (const index of [1, 1, 2]) park.getStoreMoney(index);
    expect(coins()).toBe(income);
    expect(park.getBuildingData(1)).toMatchObject({ income: 0, lastAddTime: time });
  });
});

it('buildings are told when to count, gate and stores apart from habitats', () => {
  const park = start();
  Object.assign(Cfg.SceneCfg, { moneyAddInterval: 2, habitatMoneyAddInterval: 5 });
  const heard: string[] = [];
  park.on(ParkData.Event.IncomeAdd, null, () => heard.push('stores'));
  park.on(ParkData.Event.HabitatIncomeAdd, null, () => heard.push('habitats'));
  park.startCheckIncome();
  for (let second = 0; second < 6; second += 1) frameClock.step(1000);
  // Within six seconds the stores are due at 2, 4 and 6, and the habitats once, at 5.
  expect(heard).toEqual(['stores', 'stores', 'habitats', 'stores']);
});

it('purchases are counted by the day', () => {
  const park = start();
  park.addShopBuyCount(3, 1);
  park.addShopBuyCount(3, 1);
  expect([park.getShopBuyCount(3), park.getShopBuyCount(4)]).toEqual([2, 0]);
  // A step of 24 hours reaches the next day whatever the hour was, so the count starts again from
  // 0.
  frameClock.step(86_400_000);
  expect(park.getShopBuyCount(3)).toBe(0);
});
