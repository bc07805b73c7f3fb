/*
 * Tests the typed developer commands, the flags they set and the shifted clock. Lines run through
 * GMCmd with IdleVornGM behind it, and the mocked tip methods gather what the player would have
 * seen in one shared array. Flags and clock reach the game through slots, which a test fills for
 * itself and which have to be emptied again so that the next one starts without them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BattleMgr } from '../battle/BattleMgr';
import { startBattles } from '../battle/fixture';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { AppSetting } from '../foundation/AppSetting';
import { developerFlagSlot } from '../foundation/developerFlags';
import { GameDataKey } from '../foundation/storageKeys';
import { clockStoreSlot, TimeUtil } from '../foundation/TimeUtil';
import { StorageEntry } from '../link/store/StorageEntry';
import { openPark } from '../park/fixture';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { DragManager } from '../ui/widgets/DragManager';
import { developerFlags } from './fillings';
import { GMCmd } from './GMCmd';
import { GMUtil } from './GMUtil';
import { IdleVornGM } from './IdleVornGM';

const tips: string[] = [];

beforeEach(() => {
  for (const kind of ['popLittleTip', 'popSuccessTip', 'popErrorTip'] as const) {
    vi.spyOn(MessageTip, kind).mockImplementation((text: string | null) => void tips.push(text!));
  }
  // Commands with an unknown name are reported by a warning, which the table of bad lines counts.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  GMCmd.setImpl(IdleVornGM.handleGM);
});
afterEach(() => {
  vi.restoreAllMocks();
  // Done here, so that the slot is emptied even when a test fails halfway.
  developerFlagSlot.fill(null);
  tips.length = 0;
});

/** What the lines have shown. */
function type(...lines: string[]): string[] {
  for (const line of lines) GMCmd.exec_cmd(line);
  // Takes the tips out while returning them, so each call sees only those of its own lines.
  return tips.splice(0);
}

const diamonds = () => ItemBag.me.getItemNum(ItemBag.DiamondId);

it('gives and takes items, fossils and vorns', () => {
  startBattles({});
  // Spaces before, after and between the words don't matter.
  expect(type('  addItem  2   100 ', 'delItem 2 30')).toEqual(['添加道具 2 + 100', '删除道具 2 - 30']);
  expect(diamonds()).toBe(70);
  expect(type('clearItem 2', 'addFossil 20021 3')).toEqual(['清理道具 2', '添加化石 20021 + 3']);
  expect([diamonds(), RpcServer.vornData.getFossilNum(20021)]).toEqual([0, 3]);
  // Replaced by a mock, so only the ids and counts that the commands ask for are checked.
  const addVorn = vi.spyOn(RpcServer.vornData, 'addVorn').mockReturnValue(null as never);
  // Three commands give a single tip. Without arguments, vornAdd falls back to one vorn 10011.
  expect(type('vornAdd', 'vornAdd 10021 2', 'addVorn 10031 4')).toEqual(['添加沃恩成功']);
  expect(addVorn.mock.calls).toEqual([
    [10011, 1],
    [10021, 2],
    [10031, 4],
  ]);
});

// Columns are the line, the tips expected and whether the name is unknown. Names are
// case-sensitive, and one inherited from Object, such as 'constructor', must not pass for a
// command. 'addItem 2' lacks its count and is dropped without a word, while 'setC 99' reports '99
// 1' because a missing level becomes 1.
it.each([
  ['   ', ['gm指令解析失败'], false],
  ['additem 2 5', [], true],
  ['constructor 2 5', [], true],
  ['addItem 2', [], false],
  ['addItem 2 lots', ['gm参数无效：2 lots'], false],
  ['addFossil x 1', ['gm参数无效：x 1'], false],
  ['setC 99', ['gm参数无效：99 1'], false],
  ['setC 1 0', ['gm参数无效：1 0'], false],
  ['setTime some day', ['gm参数无效：some day'], false],
])('changes nothing for "%s"', (line, shown, isUnknown) => {
  startBattles({});
  // A text copy of all role data, so that a change anywhere in it shows up.
  const before = JSON.stringify(StorageEntry.remote.roleData);
  expect(type(line)).toEqual(shown);
  expect(vi.mocked(console.warn).mock.calls.length).toBe(isUnknown ? 1 : 0);
  expect(JSON.stringify(StorageEntry.remote.roleData)).toBe(before);
  expect([diamonds(), StorageEntry.local.getValue(GameDataKey.TimeOffset, 0)]).toEqual([0, 0]);
});

it('goes to a level of a league', () => {
  startBattles({});
  const progress = () => [BattleMgr.me.chapterId, BattleMgr.me.levelProgress];
  // Levels are typed from 1 but stored from 0, so level 3 becomes progress 2.
  expect([type('setC 2 3'), progress()]).toEqual([['关卡进度设置为2'], [2, 2]]);
  type('setC 2 99');
  // A level beyond the end is held at the last one.
  expect(progress()).toEqual([2, BattleMgr.me.chapter.levelCount - 1]);
  type('setC 1');
  expect(progress()).toEqual([1, 0]);
});

it('moves the clock of this device', () => {
  startBattles({});
  clockStoreSlot.fill(StorageEntry.local);
  AppSetting.onlineGm = true;
  // Tells TimeUtil that its store is now the one just put into the slot.
  TimeUtil.storeChanged();
  // Read before the shift, to compare with once the shift no longer counts.
  const real = TimeUtil.seconds;
  const [shown] = type('setTime 2030-01-31 18:00');
  // The clock leaves out parts of a second.
  expect(TimeUtil.nowDate(TimeUtil.seconds + 1, 2)).toBe('2030.01.31 18:00');
  expect(shown).toBe(`当前时间: ${JSON.stringify(TimeUtil.now)}`);
  // Without the mark the stored shift is ignored, although it is still on the device.
  AppSetting.onlineGm = false;
  expect(TimeUtil.seconds).toBe(real);
  // The shared clean-up empties only the flag slot, so this one is emptied here.
  clockStoreSlot.fill(null);
});

it('holds the gate open or closed, whatever the lobby says', () => {
  developerFlagSlot.fill(developerFlags);
  const { gate } = openPark();
  const opened = vi.fn();
  gate.on('GateOpen', null, opened);
  // Array items are evaluated from left to right: the gate is read before the command and again
  // after it.
  expect([gate.isOpen, type('gateOpen'), gate.isOpen]).toEqual([false, ['GMFlag [gate.open] true <- undefined'], true]);
  // The count stays at 1, since closing the gate sends no GateOpen.
  expect([type('gateOpen false'), gate.isOpen, opened.mock.calls.length]).toEqual([
    ['GMFlag [gate.open] false <- true'],
    false,
    1,
  ]);
});

it('keeps lasting flags on the device, and tells of changes only', () => {
  startBattles({});
  const heard = vi.fn();
  developerFlags.onChange(null, heard);
  const flags = GMUtil.me;
  // The second true changes nothing, so three writes give two events.
  for (const value of [true, true, false]) flags.setLocalFlag('road.show', value);
  // The last argument keeps the change quiet, yet the value is stored and found again below.
  flags.setLocalFlag('quiet', 1, false);
  // Temporary flags are kept apart from local ones: the old value is undefined although the local
  // flag holds false. The last item of the event tells the two kinds apart.
  flags.setTempFlag('road.show', 'other');
  expect(heard.mock.calls).toEqual([
    ['road.show', true, undefined, false],
    ['road.show', false, true, false],
    ['road.show', 'other', undefined, true],
  ]);
  // A fresh instance stands for the next start: it finds what the device kept, but no temporary
  // flags.
  const nextTime = new GMUtil();
  const names = ['road.show', 'quiet', 'constructor'];
  expect(names.map((name) => nextTime.getLocalFlag(name, 'unset'))).toEqual([false, 1, 'unset']);
  expect(nextTime.getTempFlag('road.show')).toBeUndefined();
});

it('makes dragged things slower, and tries the events', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  type('dragk 250', 'eventTest');
  // Reflect.get reaches the private field without a complaint from the type checker.
  expect(Reflect.get(DragManager.inst, '_trackFactor')).toBe(250);
  expect(log.mock.calls).toEqual([['handle B'], ['handle A']]);
  // The manager is shared, so the factor of 250 must not stay behind.
  type('dragk 0');
});
