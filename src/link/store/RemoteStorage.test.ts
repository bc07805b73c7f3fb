import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { beginGame } from '../../../tests/unit/beginGame';
import { deviceStore } from '../../engine/host/storage';
import { AppSetting } from '../../foundation/AppSetting';
import { frameClock } from '../../foundation/FrameClock';
import { Platform } from '../../platform/Platform';
import { BGAsk } from '../BGAsk';
import { FakeServer, listenToConsole, pass } from '../fixture';
import { loadingSlot } from '../services';
import { PersistentFields } from './PersistentFields';
import { pendingSavesSlot } from './pendingSaves';
import { RemoteStorage } from './RemoteStorage';
import { StorageEntry } from './StorageEntry';

const cache = '__remote_cache1';
const me = { openID: 'open' };
const byThisVersion = { __version: AppSetting.version };

let server: FakeServer;
let written: () => string;

beforeEach(() => {
  beginGame();
  written = listenToConsole();
  server = new FakeServer();
  BGAsk.loginData.Set('the-login-code', 'the-user-key', 'unique', 'open');
});

afterEach(() => {
  server.close();
  vi.restoreAllMocks();
});

/** Loads the role data and forgets the requests of that. */
function load(data?: string | object): RemoteStorage {
  const remote = new RemoteStorage();
  remote.init(StorageEntry.local, typeof data === 'object' ? { ...byThisVersion, ...data } : data);
  server.asked.length = 0;
  return remote;
}

/** What has gone up since the last look. */
function uploads(): unknown[] {
  return server.asked.splice(0).flatMap(({ path, pars }) => (path === 'wx/userData/put' ? [pars?.Data] : []));
}

describe('of the copies here and on the server', () => {
  it.each([
    ['the server’s, when both are as new', { __save_count: 7, from: 'here', _crc: me }, 7, 'there'],
    ['the newer one', { __save_count: 8, from: 'here', _crc: me }, 7, 'here'],
    ['one that no login has stamped yet', { __save_count: 8, from: 'here' }, 7, 'here'],
    ['never one of another player', { __save_count: 8, from: 'here', _crc: { openID: 'sister' } }, 7, 'there'],
    ['the only one', null, 7, 'there'],
    ['one that can be read', 'half a reco', 7, 'there'],
  ])('takes %s', (_, here, count, from) => {
    Platform.inst.setLocalStorage(cache, here);
    expect(load({ __save_count: count, from: 'there' }).getValue('from')).toBe(from);
  });

  it('replaces all that the server holds with the newer copy, but for what is the server’s', () => {
    const here = { __save_count: 8, kept: 1, Wallet: 'old', Share: 'old', _crc: me };
    Platform.inst.setLocalStorage(cache, { ...here, ...byThisVersion });
    const there = { __save_count: 7, kept: 0, deleted: 1, Wallet: 'new', Package: 'new' };
    const remote = new RemoteStorage();
    remote.init(StorageEntry.local, JSON.stringify(there));
    const { stamp } = BGAsk.loginData;
    const mine = { __save_count: 9, kept: 1, _crc: stamp, ...byThisVersion };
    expect(uploads()).toEqual([{ ...mine, deleted: null }]);
    expect(remote.roleData).toEqual({ ...mine, Wallet: 'new', Package: 'new' });
  });

  it('touches none that a newer version has saved, and asks the player for that one', () => {
    const offerRetry = vi.fn(() => true);
    loadingSlot.fill({ offerRetry });
    const remote = load({ __version: '0.9.0', dragons: 3 });
    remote._SaveData();
    pass(20);
    expect([remote.prepared, uploads()]).toEqual([false, []]);
    expect(offerRetry).toHaveBeenCalledExactlyOnceWith('游戏有新版本，请退出游戏再进入', expect.any(Function));
  });

  it('puts a copy aside that nobody can read, and keeps the first of them', () => {
    for (const text of ['{"years":"of pl', '{"a da']) expect(load(text).getValue('years')).toBeUndefined();
    expect(Platform.inst.getLocalStorage('__broken_role_data')).toBe('{"years":"of pl');
    expect(written()).toContain('UserData');
  });
});

it('asks for the data until they come, and tells why they do not', () => {
  const shown: string[] = [];
  loadingSlot.fill({ popError: (text) => shown.push(text) });
  server.replies['wx/userData/get'] = { ErrCode: 'busy' };
  const remote = load();
  pass(1.1);
  expect([remote.prepared, ...shown]).toEqual([false, '获取玩家数据失败：busy', '获取玩家数据失败：busy']);
  server.replies['wx/userData/get'] = { coins: 5 };
  pass(1.1);
  expect(remote.getValue('coins')).toBe(5);
});

it.each([
  ['the same number', 5, 5, 0, 5],
  ['false over 0', 0, false, 0, 0],
  ['a text over the number that it spells', 5, '5', 0, 5],
  ['a text over another number', 0, 'a', 1, 'a'],
  ['nothing over nothing', undefined, null, 0, undefined],
  ['nothing over a number', 5, null, 1, undefined],
  ['an equal record', { a: 1 }, { a: 1 }, 1, { a: 1 }],
  ['a number over a list that spells it', [5], 5, 1, 5],
])('counts %s as it should', (_, before, value, changes, after) => {
  const remote = load({ __save_count: 1, key: before });
  const count = remote.getValue('__save_count');
  remote.setValue('key', value);
  expect([remote.getValue('__save_count') - count, remote.getValue('key')]).toEqual([changes, after]);
});

describe('saving', () => {
  it('writes the device once for the changes of a second, and uploads what has changed every 15 seconds', () => {
    const remote = load({ gone: 1 });
    uploads();
    const write = vi.spyOn(Platform.inst, 'setLocalStorageAsync');
    for (let i = 0; i < 10; i += 1) remote.setValue('coins', i);
    remote.setValue('gone', null);
    remote.setValue('none', '');
    pass(1.1);
    expect(write).toHaveBeenCalledTimes(1);
    expect(uploads()).toEqual([]);
    pass(14);
    expect(uploads()).toEqual([{ __save_count: 13, coins: 9, gone: null, none: '' }]);
    pass(15);
    expect(uploads()).toEqual([]);
  });

  it('uploads at once what another device must know, all of a second together', () => {
    const remote = load({});
    for (let purchase = 1; purchase <= 3; purchase += 1) {
      pass(0.3);
      remote.setValue('bought', purchase);
      remote.saveSoon();
    }
    pass(0.5);
    expect(uploads()).toMatchObject([{ bought: 3 }]);
    remote.setValue('earned', 1);
    pass(14);
    expect(uploads()).toEqual([]);
    pass(1.1);
    expect(uploads()).toMatchObject([{ earned: 1 }]);
  });

  it('sends no goods without their price, also when the device falls asleep right after the purchase', () => {
    const remote = load({ coins: 9 });
    pass(1.1);
    uploads();
    // The bag stores its changes with the next frame.
    pendingSavesSlot.fill({ flush: () => remote.setValue('coins', 0) });
    remote.setValue('level', 2);
    frameClock.step(10_000);
    expect(uploads()[0]).toMatchObject({ coins: 0, level: 2 });
  });

  it('writes again what a full device has refused', () => {
    const remote = load({});
    const store = deviceStore.backing!;
    const write = vi.spyOn(store, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    remote.setValue('coins', 5);
    pass(1.1);
    write.mockRestore();
    pass(16);
    expect(`${store.getItem(cache)}${store.getItem(`${cache}_2`)}`).toContain('"coins":5');
  });

  it.each<[string, () => void]>([
    ['refuses', () => expect.fail('full')],
    ['drops', () => {}],
  ])('reaches the server from a device whose store %s what is new', (_, setItem) => {
    load({});
    frameClock.step(100);
    vi.spyOn(deviceStore.backing!, 'setItem').mockImplementation(setItem);
    const remote = load({});
    uploads();
    remote.setValue('coins', 5);
    pass(16);
    expect([remote.isReplaced, uploads()]).toMatchObject([false, [{ coins: 5 }]]);
  });

  it('repeats what did not arrive, also when the next upload is under way already', () => {
    const remote = load({});
    server.replies['wx/userData/put'] = { ErrCode: 'busy' };
    remote.setValue('first', 1);
    server.held = [];
    remote._SaveData();
    remote.setValue('second', 2);
    remote._SaveData();
    remote._SaveData();
    server.release();
    remote._SaveData();
    const both = { __save_count: 3, first: 1, second: 2 };
    expect(uploads()).toEqual([{ __save_count: 2, first: 1 }, both, both]);
  });

  it('tells neither server, device nor console what signs the player’s requests', () => {
    const remote = load();
    remote.setValue('coins', 1);
    remote._SaveData();
    const kept = Platform.inst.getLocalStorage(cache);
    expect(kept._crc).toEqual({ uniqueID: 'unique', openID: 'open', crc: BGAsk.loginData.stamp.crc });
    expect(JSON.stringify([server.asked, kept]) + written()).not.toMatch(/the-login-code|the-user-key/);
  });

  it('sends its whole copy after another login, unless the server’s has become newer', () => {
    const remote = load({ __save_count: 5, mine: 1 });
    BGAsk.loginData.Set('another-code', 'another-key', 'unique', 'open');
    server.replies['wx/userData/get'] = { __save_count: 9, theirs: 1 };
    remote.setValue('mine', 2);
    remote._SaveData();
    expect(uploads()).toEqual([]);
    for (let i = 3; i < 6; i += 1) remote.setValue('mine', i);
    remote._SaveData();
    expect(uploads()).toMatchObject([{ __save_count: 11, mine: 5, theirs: null, _crc: BGAsk.loginData.stamp }]);
  });

  it('brings nothing back after the player has been wiped', () => {
    StorageEntry.init({ coins: 5 });
    StorageEntry.remote.setValue('coins', 6);
    StorageEntry.local.clear();
    PersistentFields.disableStore();
    BGAsk.loginData.Clear();
    server.asked.length = 0;
    StorageEntry.remote._SaveData();
    pass(20);
    expect([Platform.inst.getLocalStorage(cache), uploads()]).toEqual([undefined, []]);
  });
});
