import { afterEach, expect, it, vi } from 'vitest';
import { fillSlots } from '../../src/boot/slots';
import { ItemBag } from '../../src/data/items/ItemBag';
import type { BuildingData } from '../../src/data/records/buildings';
import { RpcServer } from '../../src/data/records/RpcServer';
import { frameClock } from '../../src/foundation/FrameClock';
import { deepClone } from '../../src/foundation/values';
import { BGAsk } from '../../src/link/BGAsk';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { WebAPI } from '../../src/link/WebAPI';
import { openPark } from '../../src/park/fixture';
import { Platform } from '../../src/platform/Platform';
import { beginGame, leaveGame } from '../../tests/unit/beginGame';
import { item } from '../../world/tables/items';
import { openGame } from './openGame';
import { ParkPlayer } from './ParkPlayer';
import { coinsPerSecond } from './steps';

const minute = 60;
const hour = 60 * minute;

/** In the bag, and still in the buildings. */
function countCoins(role: Record<string, unknown>): number {
  const { _pr_itembag: bag, _SSDScene: park } = role as {
    _pr_itembag?: { items: { id: number; num: number }[] };
    _SSDScene?: { Building: BuildingData[] };
  };
  const held = bag?.items.find(({ id }) => id === item.coin)?.num ?? 0;
  return (park?.Building ?? []).reduce((sum, { income = 0 }) => sum + income, held);
}

function coinsNow(): number {
  const held = ItemBag.me.getItemNum(item.coin);
  return RpcServer.parkData.buildingDatas.reduce((sum, { income = 0 }) => sum + income, held);
}

afterEach(() => {
  vi.restoreAllMocks();
});

it('finds something to buy all the time at first, and has a park that earns within the hour', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  beginGame();
  openGame();
  const player = new ParkPlayer();
  player.play(hour);
  expect(player.longestWait(10 * minute), 'seconds without a purchase in the first ten minutes').toBeLessThan(
    2 * minute,
  );
  // Who plays on then has no stamina left.
  expect(player.longestWait(45 * minute), 'seconds without a purchase in 45 minutes').toBeLessThan(18 * minute);
  const expectLevel = (level: number) =>
    expect(player.levels[level].time / minute, `minutes until park level ${level}`);
  expectLevel(4).toBeGreaterThan(1);
  expectLevel(4).toBeLessThan(6);
  expectLevel(12).toBeGreaterThan(7);
  expectLevel(16).toBeLessThan(40);
  expect(coinsPerSecond(), 'coins a second after an hour').toBeGreaterThan(15);
  expect(coinsPerSecond(), 'coins a second after an hour').toBeLessThan(100);
});

it('has each coin once in every copy that leaves the game', () => {
  const server: Record<string, unknown> = {};
  const wrong: string[] = [];
  let copies = 0;
  const audit = (copy: Record<string, unknown>, where: string) => {
    copies += 1;
    if (countCoins(copy) !== coinsNow()) wrong.push(`${where}: ${countCoins(copy)} coins instead of ${coinsNow()}`);
  };
  /** On a device that has nothing but the server's copy. */
  const open = () => {
    leaveGame();
    fillSlots();
    openPark(deepClone(server));
    vi.mocked(BGAsk.req).mockImplementation((api, pars, caller, callback) => {
      if (api === WebAPI.Userdata.Put) {
        for (const [key, value] of Object.entries(deepClone(pars!.Data as object))) server[key] = value ?? undefined;
        audit(server, 'server');
      }
      callback?.call(caller, { success: true });
    });
    vi.spyOn(Platform.inst, 'setLocalStorageAsync').mockImplementation((key, copy) => {
      if (key.startsWith('__remote_cache')) audit(copy as typeof server, 'device');
      return true;
    });
  };

  vi.spyOn(console, 'log').mockImplementation(() => {});
  open();
  ItemBag.me.addItem(item.coin, 200);
  const player = new ParkPlayer();
  for (let visit = 0; visit < 5; visit += 1) {
    player.play(15 * minute);
    StorageEntry.remote._SaveData();
    const before = coinsNow();
    open();
    // The buildings add what they have earned since they last counted.
    expect(coinsNow()).toBeGreaterThanOrEqual(before);
    frameClock.step(3 * hour * 1000);
  }
  expect(wrong).toEqual([]);
  expect(copies).toBeGreaterThan(1000);
  expect(player.levels.length).toBeGreaterThan(16);
});
