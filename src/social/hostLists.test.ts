/*
 * Checks two features that lean on the host: the question for subscribed messages and the reward
 * for returning through its list of games. The host is faked by a device record laid over the
 * platform's own info, and by a request function that stores the question instead of answering it.
 * A test thus decides when `success` and `complete` come, or leaves them out. What the player has
 * done is kept in the remote store, which the tests read and write directly.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../data/items/ItemBag';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { openHome } from '../park/home/fixture';
import { GeneralRewardDlg } from '../park/home/GeneralRewardDlg';
import { functionSlot } from '../park/services';
import type { DeviceInfo } from '../platform/host';
import { PlatformType } from '../platform/host';
import { Platform } from '../platform/Platform';
import { DlgMgr } from '../ui/DlgMgr';
import { pass } from '../ui/fixture';
import { MyMiniGameDlg } from './MyMiniGameDlg';
import { SubscribeMsgMgr } from './SubscribeMsgMgr';

const { AppGuide, MaxLobbyCoinTime, MaxPower, MyMiniApp, SubscribeMsgs } = GameDataKey;

/** What the host is asked for; it answers when a test says so. */
let question: { tmplIds: string[]; success(choices: object): void; complete(): void } | null;
let device: Partial<DeviceInfo>;

beforeEach(() => {
  openHome();
  Cfg.SubscribeMsgCfg = {
    MsgArray: ['a', 'b', 'c'],
    Msgs: { a: { key: 'A' }, b: { key: 'B' }, c: { key: 'C' } },
    digCount: 3,
  };
  [question, device] = [null, { SDKVersion: '2.9.0', version: '8.0.0', platform: 'android' }];
  vi.spyOn(Platform, 'type', 'get').mockReturnValue(PlatformType.WX);
  const { inst } = Platform;
  const info = inst.getDeviceInfo();
  // Spreads `device` at call time, so facts that a test assigns later still count.
  vi.spyOn(inst, 'getDeviceInfo').mockImplementation(() => ({ ...info, ...device }));
  Object.assign(globalThis, { wx: { requestSubscribeMessage: (asked: typeof question) => (question = asked) } });
  functionSlot.fill({ isFuncOpen: () => true });
});
afterEach(() => {
  Reflect.deleteProperty(globalThis, 'wx');
  vi.restoreAllMocks();
});

it('asks for the messages that the player hasn’t allowed yet, and tells the server of each', () => {
  const { remote } = StorageEntry;
  const ask = (ignoreFilter?: boolean) => {
    // Cleared first, so that undefined below means that nothing was asked, not that an old
    // question is still there.
    question = null;
    SubscribeMsgMgr.me.trySubScribe(Cfg.SubscribeMsgCfg.MsgArray, ignoreFilter);
    return (question as { tmplIds: string[] } | null)?.tmplIds.join('');
  };
  remote.setValue(MaxLobbyCoinTime, 12.7);
  const write = vi.spyOn(remote, 'setValue');
  expect(ask()).toBe('abc');
  const first = question!;
  expect(ask(), 'while it waits for an answer').toBeUndefined();
  // `errMsg` comes in the same object as the choices and must not end up among the stored ones.
  first.success({ errMsg: 'requestSubscribeMessage:ok', a: 'accept', b: 'reject', c: 'accept' });
  first.complete();
  // Choices are stored under the message's `key`, 1 for accepted and 0 for refused; the 12.7 has
  // lost its fraction.
  expect([remote.getValue(SubscribeMsgs), remote.getValue(MaxLobbyCoinTime)]).toEqual([{ A: 1, B: 0, C: 1 }, 12]);
  expect(write.mock.calls.filter(([key, , , isForced]) => key === MaxPower && isForced)).toHaveLength(2);
  expect(ask()).toBe('b');
  // Ending without `success` is enough to allow the next question, and `ignoreFilter` brings back
  // those already accepted.
  question!.complete();
  expect(ask(true)).toBe('abc');
});

it('asks once a day, also when the host never ended the question of the day before', () => {
  const { me } = SubscribeMsgMgr;
  const ask = () => {
    question = null;
    me.askToday();
    return question !== null;
  };
  expect([ask(), ask()]).toEqual([true, false]);
  // Stands for the next day; the first question is still without its `complete` and must not block
  // this one.
  me.todayHasPop = false;
  expect(ask()).toBe(true);
});

// Undefined means no question at all; the old hosts get one id instead of three.
it.each([
  ['a library without them', { SDKVersion: '2.8.1' }, undefined],
  ['an old host', { version: '7.0.6' }, ['a']],
  ['an old host of the other kind', { version: '7.0.5', platform: 'ios' }, ['a']],
])('asks %s for no more than it can', (_, facts, expected) => {
  Object.assign(device, facts);
  SubscribeMsgMgr.me.trySubScribe(Cfg.SubscribeMsgCfg.MsgArray);
  expect(question?.tmplIds).toEqual(expected);
});

it('pays once for coming back from the host’s list', () => {
  const { remote } = StorageEntry;
  const [{ id, num }] = Cfg.AppGuide.miniGame.rewards;
  const open = () => {
    DlgMgr.fetchDlg(MyMiniGameDlg);
    return DlgMgr.getDlg(MyMiniGameDlg)!;
  };
  // The reminder is on before the dialog was opened, goes out with the opening, and returns once
  // there is a reward to take.
  expect(MyMiniGameDlg.refreshReminder()).toBe(true);
  const dlg = open();
  const button = dlg.GetButton('getBtn')!;
  expect([button.visible, MyMiniGameDlg.refreshReminder()]).toEqual([false, false]);
  // Set by hand in place of a real return from the list.
  remote.setValue(MyMiniApp, true);
  dlg.freshDlg();
  expect([button.visible, MyMiniGameDlg.refreshReminder()]).toEqual([true, true]);
  button.fireClick();
  DlgMgr.closeDlg(GeneralRewardDlg);
  pass(3);
  expect([ItemBag.me.getItemNum(id), remote.getValue(AppGuide), MyMiniGameDlg.refreshReminder()]).toEqual([
    num,
    true,
    false,
  ]);
  // A newly opened dialog must not offer the reward a second time.
  expect(open().GetButton('getBtn')!.visible).toBe(false);
});
