import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BGAsk } from '../BGAsk';
import { FakeServer, listenToConsole } from '../fixture';
import { StorageEntry } from './StorageEntry';

let server: FakeServer;

beforeEach(() => {
  listenToConsole();
  server = new FakeServer();
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
});

afterEach(() => {
  server.close();
  vi.restoreAllMocks();
});

it('opens the stores in the role data when those have come, and the device’s own at any time', () => {
  const { local } = StorageEntry;
  local.setValue('TimeOffset', 5);
  server.held = [];
  const complete = vi.fn();
  StorageEntry.init(null, complete);
  expect([StorageEntry.remote.prepared, StorageEntry.today, complete.mock.calls]).toEqual([false, undefined, []]);
  server.release();
  expect([StorageEntry.remote.prepared, StorageEntry.today.prepared, complete.mock.calls]).toEqual([true, true, [[]]]);
  expect([StorageEntry.local === local, local.getValue('TimeOffset'), local.getValue('none', 1)]).toEqual([true, 5, 1]);
});

it('hands out copies of the role data and of the week, and the own objects of the days', () => {
  StorageEntry.init({});
  const { remote, today, today18, thisWeek } = StorageEntry;
  const kept = [remote, today, today18, thisWeek].map((store) => {
    const list = [1];
    store.setValue('list', list);
    list.push(2);
    store.getValue('list').push(3);
    return store.getValue('list');
  });
  expect(kept).toEqual([[1], [1, 2, 3], [1, 2, 3], [1]]);
});
