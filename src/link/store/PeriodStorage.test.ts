import { afterEach, expect, it, vi } from 'vitest';
import { TimeUtil } from '../../foundation/TimeUtil';
import { deepClone } from '../../foundation/values';
import { EveryDayStorage } from './EveryDayStorage';
import { EveryDayStorage18 } from './EveryDayStorage18';
import { EveryWeekStorage } from './EveryWeekStorage';
import type { IStorage } from './IStorage';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

function setClock(time: string): void {
  vi.spyOn(TimeUtil, 'now', 'get').mockReturnValue(new Date(`2026-${time}`));
}

/** Role data that remember each write. */
function newHost() {
  const data: Record<string, unknown> = {};
  const writes: string[] = [];
  const host: IStorage = {
    prepared: true,
    getValue: (key, def) => deepClone(data[key] ?? def) as never,
    setValue(key, value) {
      data[key] = deepClone(value);
      writes.push(key);
    },
    clear: () => {},
  };
  return { host, data, writes };
}

// January 14, 2026 is a Wednesday.
it.each([
  ['the day', EveryDayStorage, '01-14T00:01', '01-14T23:59:59', '01-15T00:00'],
  ['the day, when the clock is set back', EveryDayStorage, '01-14T00:01', '01-12T00:00', '01-11T23:59'],
  ['the day, a month later', EveryDayStorage, '01-14T12:00', '01-14T13:00', '02-14T12:00'],
  ['18:00', EveryDayStorage18, '01-14T17:00', '01-14T17:59:59', '01-14T18:00'],
  ['18:00 of the next day', EveryDayStorage18, '01-31T18:00', '02-01T17:59:59', '02-01T18:00'],
  ['the week', EveryWeekStorage, '01-17T23:00', '01-18T22:59:59', '01-18T23:00'],
  ['the week that began today', EveryWeekStorage, '01-18T00:30', '01-25T00:29:59', '01-25T00:30'],
])('keeps its values until the end of %s', (_, Store, stamp, before, after) => {
  const { host } = newHost();
  setClock(stamp);
  new Store(host).setValue('tries', 3);
  setClock(before);
  const store = new Store(host);
  expect(store.getValue('tries', 0)).toBe(3);
  setClock(after);
  expect([store.getValue('tries', 0), new Store(host).getValue('tries', 0)]).toEqual([0, 0]);
});

it.each([
  ['date', EveryDayStorage, 0],
  ['18:00', EveryDayStorage18, 18],
])('has each %s once, wherever on earth the device says it is', (_, Store, first) => {
  const { host } = newHost();
  let days = 0;
  // Each hour the new period has just begun somewhere.
  for (let hour = 0; hour < 72; hour += 1) {
    const west = hour % 24 > 12 ? (hour % 24) - 24 : hour % 24;
    vi.stubEnv('TZ', `Etc/GMT${west < 0 ? '' : '+'}${west}`);
    vi.spyOn(TimeUtil, 'now', 'get').mockReturnValue(new Date(Date.UTC(2026, 0, 14, first + hour, 1)));
    const today = new Store(host);
    if (!today.getValue('gift', false)) days += 1;
    today.setValue('gift', true);
  }
  expect(days).toBe(4);
});

it('gives nothing twice to who turns the time zone to and fro between the ends of the earth', () => {
  const { host } = newHost();
  vi.spyOn(TimeUtil, 'now', 'get').mockReturnValue(new Date(Date.UTC(2026, 0, 14, 11)));
  const hasGift = ['Etc/GMT-14', 'Etc/GMT+12', 'Etc/GMT-14'].map((zone) => {
    vi.stubEnv('TZ', zone);
    const today = new EveryDayStorage(host);
    const isTaken = today.getValue('gift', false);
    today.setValue('gift', true);
    return isTaken;
  });
  expect(hasGift).toEqual([false, true, true]);
});

it('stores defaults and changed objects of the days with the next write, and nothing of that for the week', () => {
  setClock('01-14T12:00');
  const kept = [EveryDayStorage, EveryWeekStorage].map((Store) => {
    const { host, data, writes } = newHost();
    const store = new Store(host);
    store.setValue('board', { dice: 1 });
    store.getValue('board').dice = 2;
    store.getValue('tries', 0);
    writes.length = 0;
    for (let i = 0; i < 2; i += 1) store.setValue('runs', 5);
    return [data[writes[0]], writes.length];
  });
  expect(kept).toEqual([
    [{ board: { dice: 2 }, tries: 0, runs: 5 }, 2],
    [{ board: { dice: 1 }, runs: 5 }, 1],
  ]);
});
