import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deviceStore } from '../../engine/host/storage';
import { Platform } from '../../platform/Platform';
import { BGAsk } from '../BGAsk';
import { StorageEntry } from './StorageEntry';

beforeEach(() => {
  deviceStore.backing = null;
  Platform.init({ createRankPolicy: () => null });
  vi.spyOn(BGAsk, 'req').mockImplementation(() => {});
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
  StorageEntry.init({});
});

afterEach(() => vi.restoreAllMocks());

it('hands out copies of the role data and of the week, and the own objects of the days', () => {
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
