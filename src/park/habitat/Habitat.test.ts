import { afterEach, describe, expect, it, vi } from 'vitest';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { collectionBuffSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import { frameClock } from '../../foundation/FrameClock';
import { TimeUtil } from '../../foundation/TimeUtil';
import { CustomerRoad } from '../../walkers/roads/CustomerRoad';
import { openPark } from '../fixture';
import { openHabitat } from './fixture';
import { Habitat } from './Habitat';

const { Box, Habitat: Home, Nest } = VornWhere;
/** A vorn of the first species. */
const id = (level: number) => 10010 + level;
const some = (level: number, num: number, where: number = Home) => ({ id: id(level), num, where });

afterEach(() => vi.restoreAllMocks());

describe('coins', () => {
  const row = () => TableServer.habitatTable.getHabitatCfgByLevel(6)!;
  const tick = () => RpcServer.parkData.event(ParkData.Event.HabitatIncomeAdd);

  it('come with each tick until the till is full, and are told', () => {
    const habitat = openHabitat([some(1, 1)], { level: 6, income: 0, lastAddTime: 0 });
    const { maxCoin, output } = row();
    habitat.data.income = maxCoin - output * 5 - 1;
    const told = vi.fn();
    habitat.on(Habitat.Event.IncomeChange, null, told);
    tick();
    expect(habitat.income).toBe(maxCoin - 1);
    tick();
    expect([habitat.income, habitat.data.lastAddTime]).toEqual([maxCoin, TimeUtil.nowTime]);
    habitat.data.lastAddTime = 7;
    tick();
    expect([habitat.data.lastAddTime, told.mock.calls.length]).toEqual([7, 2]);
    habitat.getIncome();
    expect([habitat.income, habitat.data.lastAddTime, told.mock.calls.length]).toEqual([0, 7, 3]);
  });

  it.each<[string, number | null, { income?: number; unlock?: boolean }, () => number]>([
    ['for the time away', 100.9, { income: 3 }, () => Math.ceil(3 + 100 * row().output)],
    ['never more than the till holds', 1e8, { income: 0 }, () => row().maxCoin],
    ['none when the clock was set back', -5000, { income: 3 }, () => 3],
    ['none when nobody has counted before', null, {}, () => 0],
    ['none while all wait in their box', 100, { income: 0, unlock: false }, () => 0],
  ])('are counted at the start: %s', (_, ago, saved, coins) => {
    const lastAddTime = TimeUtil.nowTime - (ago ?? 0);
    const habitat = openHabitat([some(1, 1)], { level: 6, ...saved, ...(ago && { lastAddTime }) });
    expect(habitat.income).toBe(coins());
    expect(habitat.data.lastAddTime).toBe(saved.unlock === false ? lastAddTime : TimeUtil.nowTime);
  });

  it('come for all the time in which the game was hidden, also where the host tells nothing of it', () => {
    const habitat = openHabitat([some(1, 1)], { level: 6, income: 0 });
    frameClock.step(600_000);
    expect(habitat.income).toBe(Math.ceil(600 * row().output));
    frameClock.step(5000);
    expect(habitat.income).toBe(Math.ceil(605 * row().output));
  });

  it('find more room with collectibles, and with the advance to the next level', () => {
    collectionBuffSlot.fill({ getBuffByType: () => 0.15 });
    const habitat = openHabitat([some(1, 1)], { level: 5 });
    const [now, next] = [5, 6].map((level) => TableServer.habitatTable.getHabitatCfgByLevel(level)!);
    const room = () => [habitat.totalCapacity, habitat.maxCoin, habitat.maxCoinAfterBuff];
    expect(room()).toEqual([now.maxVorn, now.maxCoin, Math.round(now.maxCoin * 1.15)]);
    habitat.data.hasAdvance = true;
    expect(room()).toEqual([next.maxVorn, next.maxCoin, Math.round(next.maxCoin * 1.15)]);
    habitat.data.level = 30;
    expect(habitat.totalCapacity).toBe(TableServer.habitatTable.getHabitatCfgByLevel(30)!.maxVorn);
  });
});

describe('merges', () => {
  it.each([
    ['two of a kind', [some(2, 2)], id(2)],
    ['two at different places', [some(3, 1), some(3, 1, Nest)], id(3)],
    ['the lowest of several', [some(4, 2), some(2, 2, Box), some(1, 1)], id(2)],
    ['none among all different', [some(1, 1), some(2, 1)], -1],
    ['none at the top', [some(6, 3)], -1],
  ])('%s', (_, vorns, lowest) => {
    const habitat = openHabitat(vorns);
    expect([habitat.getMinLvlCanMergeId(), habitat.vornCanMerge]).toEqual([lowest, lowest > 0]);
  });

  it('are looked for again when somebody comes', () => {
    const habitat = openHabitat([some(1, 1)]);
    RpcServer.vornData.addVorn(id(1), 1);
    expect(habitat.getMinLvlCanMergeId()).toBe(id(1));
  });
});

it('fills new room with the highest of the nest', () => {
  const habitat = openHabitat([some(1, 1), some(2, 4, Nest), some(5, 1, Nest)], { level: 6 });
  const free = habitat.freeCapacity;
  expect(free).toBe(3);
  habitat.habitatAdvance();
  const homes: number[] = [];
  habitat.traverseVorn(Home, (unit) => void homes.push(unit.id, unit.num));
  expect(homes).toEqual([id(1), 1, id(5), 1, id(2), 2]);
  expect([habitat.getMaxVornLevel(Home), habitat.getMaxVornLevel(Nest), habitat.getMaxVornLevel(Box)]).toEqual([
    5, 2, 0,
  ]);
});

it('tells who has strayed, once for each change', () => {
  const habitat = openHabitat([some(1, 1)]);
  const told: string[] = [];
  habitat.on(Habitat.Event.VornHide, null, ({ isAdd }) => told.push(`hide ${isAdd}`));
  habitat.on(Habitat.Event.VornFake, null, ({ isAdd }) => told.push(`fake ${isAdd}`));
  habitat.changeHideVornList(some(1, 1), true);
  habitat.changeFakeVornList(some(1, 1), true);
  habitat.changeFakeVornList({ ...some(1, 1), where: Nest }, false);
  habitat.changeFakeVornList(some(1, 1), false);
  expect([told, habitat.hideVornList.length, habitat.fakeVornList.length]).toEqual([
    ['hide true', 'fake true', 'fake false'],
    1,
    0,
  ]);
});

it('has no stops for visitors before somebody lives there', () => {
  const addStop = vi.spyOn(CustomerRoad.prototype, 'addStop');
  openHabitat([some(1, 2, Box)], { unlock: false });
  const before = addStop.mock.calls.length;
  RpcServer.vornData.transferVorn(id(1), 1, Box, Home);
  const stops = addStop.mock.calls.length - before;
  RpcServer.vornData.transferVorn(id(1), 1, Box, Home);
  expect([stops > 0, addStop.mock.calls.length - before]).toEqual([true, stops]);
});

it('stands empty when its saved species could not be read', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const park = openPark({
    _SSDScene: { Building: [{ type: 1 }, { type: 2, level: 3, vorn: 'rubbish' }, { type: 2 }] },
  });
  const habitat = park.getBuilding(1) as Habitat;
  park.locateBuilding(1);
  expect([habitat.vornNum, habitat.income, habitat.getMinLvlCanMergeId(), habitat.habitatScene === null]).toEqual([
    0,
    0,
    -1,
    false,
  ]);
});

it('an empty one takes in the next new species', () => {
  const park = openPark({ _SSDScene: { Building: [{ type: 1 }, { type: 2, level: 7, vorn: 'unreadable' }] } });
  const habitat = park.getBuilding(1) as Habitat;
  expect([habitat.vornType, habitat.vornNum]).toEqual([0, 0]);
  RpcServer.vornData.setVornTypeUnlock(1, true);
  RpcServer.vornData.addVorn(id(1), 2);
  expect([park.buildingNum, habitat.vornType, habitat.vornNum]).toEqual([3, 1, 2]);
});
