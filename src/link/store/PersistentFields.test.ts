import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { Platform } from '../../platform/Platform';
import { BGAsk } from '../BGAsk';
import { FakeServer, listenToConsole, pass } from '../fixture';
import { PersistentFields } from './PersistentFields';
import { PFKeyMap } from './PFKeyMap';
import { StorageEntry } from './StorageEntry';

let server: FakeServer;
let written: () => string;

beforeAll(() => {
  written = listenToConsole();
  server = new FakeServer();
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
  expect(PersistentFields.create('early')).toBeNull();
  Platform.inst.setLocalStorage('pflocal', { _pr_mail: { lastSyncTime: 5 } });
  StorageEntry.init({ _pr_mail: { gainIds: [1] } });
});

afterAll(() => {
  server.close();
  vi.restoreAllMocks();
});

const stored = (path: string) => StorageEntry.remote.getValue(path);
const onDevice = () => Platform.inst.getLocalStorage('pflocal');

it('finds what a group has stored, and gives each name once', () => {
  const mail = PersistentFields.create('mail')!;
  expect([mail.getValue('gainIds'), mail.getLocalValue('lastSyncTime'), mail.getValue('none', 7)]).toEqual([[1], 5, 7]);
  expect(PersistentFields.create('mail')).toBeNull();
  expect(written()).toContain('_pr 已经存在名为 mail 的子节点');
});

it('keeps the fields of this device there within three seconds, and at once when the game is left', () => {
  const node = PersistentFields.create('device')!;
  node.setLocalValue('a', 1);
  pass(3.1);
  expect(onDevice()._pr_device).toEqual({ a: 1 });
  node.setLocalValue('a', 2);
  StorageEntry.remote._SaveData();
  expect(onDevice()._pr_device).toEqual({ a: 2 });
});

it('clears a group with all below it, and can use it again', () => {
  const talents = PersistentFields.create('talents')!;
  const branch = talents.createChild('branch')!;
  for (const node of [talents, branch]) {
    node.setValue('lv1', 3);
    node.setLocalValue('seen', true);
  }
  expect(stored('_pr_talents_branch')).toEqual({ lv1: 3 });
  talents.clear();
  pass(3.1);
  expect([stored('_pr_talents'), stored('_pr_talents_branch')]).toEqual([undefined, undefined]);
  expect(Object.keys(onDevice()).filter((path) => path.startsWith('_pr_talents'))).toEqual([]);
  talents.setValue('lv1', 1);
  expect(PersistentFields.create('talents')!.getValue('lv1')).toBe(1);
});

it('moves fields between names and a list', () => {
  const node = PersistentFields.create('foremen')!;
  const map = new PFKeyMap('three', ['hire', 'name', 'type', 'hire']);
  node.setKeyMap(map);
  node.setValue('type', 5);
  expect(JSON.stringify(stored(node.path))).toBe('{"#":[null,null,5]}');
  expect([node.getValue('hire', 1), node.getValue('type')]).toEqual([1, 5]);
  node.migrateArrayToOrigin(map);
  expect(stored(node.path)).toEqual({ type: 5 });
  node.setKeyMap(null);
  node.setValue('hire', 1);
  node.setValue('#', 1);
  node.migrateOriginToArray(map);
  expect(JSON.stringify(stored(node.path))).toBe('{"#":[1,null,5]}');
});

it('stores nothing of a temporary node', () => {
  const node = PersistentFields.getUnusedTempField()!;
  const count = stored('__save_count');
  node.setValue('a', 1);
  node.clear();
  expect(stored('__save_count')).toBe(count);
});
