import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { savedPlayer } from '../data/fixture';
import { ItemBag } from '../data/items/ItemBag';
import { BuildingType } from '../data/kinds';
import type { BuildingData } from '../data/records/buildings';
import { ParkData } from '../data/records/ParkData';
import { RpcServer } from '../data/records/RpcServer';
import { collectionBuffSlot, parkSlot } from '../data/services';
import { CollectionBuffType } from '../data/tables/CollectionTable';
import { Event } from '../engine/tree/Event';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import type { GObject } from '../kit/GObject';
import { guideSlot } from '../ui/services';
import { park as parkService } from './fillings';
import { openPark } from './fixture';
import { Gate } from './Gate';
import { ItemFly } from './home/ItemFly';
import { Store } from './Store';
import type { VornPark } from './VornPark';

const now = 1_000_000;
/** A new lobby holds 100 coins and is open for 180 seconds; a new store holds 14,400 and earns 2 a second. */
const lobby = { size: 100, time: 180 };
const shop = { size: 14_400, rate: 2 };

const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);
const waiting = (index = 0) => RpcServer.parkData.getBuildingData(index)!.income;

function start(gate: Partial<BuildingData>, store: Partial<BuildingData> = {}): VornPark {
  const habitat = (type: number) => ({ type: BuildingType.habitat, level: 1, vorn: { type, vorns: [] } });
  return openPark({
    _SSDScene: {
      Building: [
        { type: BuildingType.gate, level: 1, income: 0, lastAddTime: now, ...gate },
        ...[1, 2, 3, 4, 5].map(habitat),
        { type: BuildingType.store, level: 1, income: 0, lastAddTime: now, ...store },
      ],
    },
  });
}

/** Seconds that pass in frames of half a second. */
function wait(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.5) frameClock.step(Math.min(left, 0.5) * 1000);
}

/** The player comes back so many seconds later; fewer than none when somebody has set the clock back. */
function comeBack(seconds: number): VornPark {
  const saved = savedPlayer();
  frameClock.now += seconds * 1000;
  const park = openPark(saved);
  // The host may tell of it, too.
  park.checkBuidingOfflineIncome();
  return park;
}

/** What a second tap would find: a button that isn't there can't be hit. */
function tap(button: GObject): void {
  if (button.visible) button.displayObject.event(Event.CLICK, new Event());
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  frameClock.now = now * 1000;
  parkSlot.fill(parkService);
});
afterEach(() => vi.restoreAllMocks());

describe('the ticket lobby', () => {
  it('earns nothing before it is first opened, and a closed one opens with each collection', () => {
    const { gate } = start({});
    wait(3600);
    gate.checkOfflineIncome();
    expect([gate.isOpen, waiting()]).toEqual([false, 0]);
    const told = vi.fn();
    gate.on(Gate.Event.GateOpen, null, told);
    RpcServer.parkData.getTicketLobbyMoney();
    expect([gate.isOpen, told.mock.calls.length]).toEqual([true, 1]);
  });

  it('is full when its time is over, closes once, and keeps its coins', () => {
    const { gate } = start({ endTime: now + lobby.time });
    const closed = vi.fn(() => gate.isOpen);
    gate.on(Gate.Event.GateClose, null, closed);
    wait(lobby.time - 1);
    expect(closed).not.toHaveBeenCalled();
    wait(600);
    expect([waiting(), closed.mock.results]).toEqual([lobby.size, [{ type: 'return', value: false }]]);
    expect(RpcServer.parkData.ticketLobby.lastAddTime).toBe(now + lobby.time);
  });

  it.each<[string, Partial<BuildingData>, number, number]>([
    ['whole seconds', { endTime: now + 170 }, 18.9, 10],
    ['no more than it holds', { endTime: now + 9999 }, 9000, lobby.size],
    ['up to the closing time', { endTime: now + 90 }, 3600, 50],
    ['nothing for a clock that went back', { endTime: now + 170, income: 7 }, -500, 7],
    ['what fits after the park became less popular', { endTime: now + 170, income: 180 }, 1, lobby.size],
  ])('is paid for the time away: %s', (_, gate, seconds, income) => {
    start(gate);
    comeBack(seconds);
    expect([waiting(), RpcServer.parkData.ticketLobby.lastAddTime]).toEqual([income, now + seconds]);
  });

  it('holds more with a higher level, popularity and the right collectibles', () => {
    const { gate } = start({ level: 3 });
    expect(gate.getMaxIncome()).toBe(200);
    collectionBuffSlot.fill({ getBuffByType: (type) => (type === CollectionBuffType.ticketLobbyIncome ? 0.25 : 9) });
    Cfg.InitCfg.initPopular = 20;
    expect([gate.getMaxIncome(), gate.incomeProgress]).toEqual([750, '0/750']);
  });
});

describe('a store', () => {
  it('earns until it is full, and again once it is emptied', () => {
    const park = start({}, { income: shop.size - 15 });
    const store = park.getBuilding(6) as Store;
    const earned = vi.fn();
    store.on(Store.Event.IncomeAdd, null, earned);
    wait(5);
    expect([waiting(6), earned.mock.calls.length]).toEqual([shop.size - 5, 5]);
    wait(3600);
    expect([waiting(6), earned.mock.calls.length]).toEqual([shop.size, 8]);
    RpcServer.parkData.getStoreMoney(6);
    expect([waiting(6), coins()]).toEqual([0, shop.size]);
    wait(5);
    expect(waiting(6)).toBe(5 * shop.rate);
  });

  it.each<[string, number, number, number]>([
    ['whole seconds', 0, 10.9, 20],
    ['no more than it holds', 0, 1e6, shop.size],
    ['nothing for a clock that went back', 7, -500, 7],
  ])('is paid for the time away: %s', (_, income, seconds, after) => {
    start({}, { income });
    comeBack(seconds);
    expect(waiting(6)).toBe(after);
    wait(1);
    expect(waiting(6)).toBe(Math.min(after + shop.rate, shop.size));
  });

  it('stores whole coins, whatever its rate', () => {
    const park = start({}, { lastAddTime: now - 11 });
    RpcServer.parkData.getStoreMoney(6);
    Cfg.StoreUpdateCfg.update0[0].income = 0.3;
    frameClock.now += 11_000;
    park.checkBuidingOfflineIncome();
    expect(waiting(6)).toBe(3);
  });
});

describe('coins that are tapped', () => {
  /** The button that shows the building's coins. */
  function buttonOf(park: VornPark, index: number): GObject {
    park.locateBuilding(index);
    park.scene.projector.invalidatePlaceholder(null, 0);
    const building = park.getBuilding(index);
    const scene = building instanceof Store ? building.storeScene! : park.gate.gateScene!;
    return scene.GetUIChild('incomeProgress', building instanceof Store ? 'store' : 'ticketLobby')!;
  }

  it.each([0, 6])('are paid when they have landed, once, with what came meanwhile: building %s', (index) => {
    const park = start({ endTime: now + 170, income: 20 }, { income: 20 });
    const button = buttonOf(park, index);
    const fly = vi.spyOn(ItemFly, 'flyCoin');
    tap(button);
    expect([coins(), waiting(index), button.visible]).toEqual([0, 20, false]);
    wait(0.2);
    RpcServer.parkData.event(ParkData.Event.IncomeAdd);
    expect([button.visible, waiting(index)]).toEqual([false, 21]);
    // The player swipes away and back: the page is new, the coins still fly.
    park.locateBuilding(index ? 0 : 5);
    tap(buttonOf(park, index));
    expect(fly).toHaveBeenCalledTimes(1);
    const collected = vi.fn(coins);
    RpcServer.parkData.on(ParkData.Event.IncomeGet, null, collected);
    wait(5);
    expect(collected).toHaveBeenCalledTimes(1);
    expect(collected.mock.results[0].value).toBeGreaterThan(20);
    expect([coins(), buttonOf(park, index).visible]).toEqual([collected.mock.results[0].value, true]);
  });

  it('wait for the next tap when their flight is cut short', () => {
    const park = start({ endTime: now + 170, income: 20 });
    const button = buttonOf(park, 0);
    const fly = vi.spyOn(ItemFly, 'flyCoin');
    tap(button);
    ItemFly.destroy(fly.mock.results[0].value);
    wait(1);
    expect([coins(), button.visible]).toEqual([0, true]);
  });

  it('stay at the lobby while a guide shows the way to the habitat', () => {
    const button = buttonOf(start({ income: 20 }), 0);
    guideSlot.fill({ checkIsGuiding: (name) => name === Cfg.GuideName.GateHabitat });
    tap(button);
    wait(5);
    expect([coins(), button.visible]).toEqual([0, true]);
  });
});
