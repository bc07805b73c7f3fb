/*
 * Drives the two red packet dialogs and their manager with taps, held-back server answers and
 * passing time. Every request through BGAsk.rpc lands in asked, and its reply waits in answers
 * until the test calls it, so the state between question and answer can be checked. The packet
 * tests hold back the result of the video in promised in the same way. Replies are picked by
 * index, so the order of the requests matters.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Cfg } from '../../foundation/Cfg';
import { Promise5T, Promise5T3 } from '../../foundation/Promise5';
import { GameDataKey } from '../../foundation/storageKeys';
import { BGAsk } from '../../link/BGAsk';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, habitat, play, read, vorn } from '../../park/dialogs/fixture';
import { Platform } from '../../platform/Platform';
import { WebReqItem } from '../../platform/WebReqItem';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../promotions/FreePromote';
import { RedPacketGetDlg } from './RedPacketGetDlg';
import { RedPacketMgr } from './RedPacketMgr';
import { RedPacketRewardDlg } from './RedPacketRewardDlg';

/** What the game asks the server, and the answers that the test lets go: null is a lost connection. */
let asked: Record<string, unknown>[];
let answers: ((data: Record<string, unknown> | null) => void)[];
let tips: string[];

beforeEach(() => {
  // Settling a packet and refreshing the waiting ones both invalidate this node, so it is
  // registered before anything else happens.
  NotifyMgr.me.regNode(NotifyNodeID.vornIllustrationTag, () => '');
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  play([habitat({ [vorn(1, 2)]: 1 })]);
  [asked, answers, tips] = [[], [], []];
  vi.spyOn(MessageTip, 'popLittleTip').mockImplementation((text) => void tips.push(String(text)));
  // The checks follow an answer without any await, which works because Promise5T runs its
  // callbacks at once and not in a later microtask.
  vi.spyOn(BGAsk, 'rpc').mockImplementation((_, pars) => {
    asked.push(pars!);
    return new Promise5T((resolve) => {
      answers.push((data) => {
        const item = new WebReqItem('', null, true);
        item.data = data;
        // Data with an ErrCode stands for a refusal, data without one for success. Null gives an
        // error but no data, which is how the dialogs tell a bad line from a refusal.
        item.error = data ? (data.ErrCode ?? null) : 'refused';
        resolve(item);
      });
    });
  });
});

afterEach(() => vi.restoreAllMocks());

// A list is compared with the channel, which is set to meadow below. The manager keeps a yes once
// it has given one, so the rows that expect false need a manager that has not yet said yes.
it.each([
  ['everywhere', true, true, true],
  ['in this shop', ['cave', 'meadow'], true, true],
  ['in another shop', ['cave'], true, false],
  ['nowhere', false, true, false],
  ['on shells alone', true, false, false],
])('there are packets %s', (_, open, isNative, expected) => {
  Object.assign(Cfg.RedPacketCfg, { open });
  vi.spyOn(Platform, 'isNative', 'get').mockReturnValue(isNative);
  const { channel } = Platform;
  // Restoring the mocks doesn't undo a plain assignment, so the former channel is put back at the
  // end.
  Platform.channel = 'meadow';
  expect(RedPacketMgr.me.open).toBe(expected);
  Platform.channel = channel;
});

describe('a packet', () => {
  let promised: ((result: FreePromoteResult) => void)[];
  const settled = vi.fn();

  function open(): RedPacketRewardDlg {
    promised = [];
    // The same mock serves the whole block, so earlier calls must not count towards this dialog.
    settled.mockClear();
    vi.spyOn(FreePromote.me, 'execute').mockImplementation(
      () => new Promise5T3((resolve) => promised.push((result) => resolve(result, FreePromoteWay.Adv, undefined))),
    );
    // The waiting ids are a stored list that changes on a refresh, not on reading.
    RedPacketMgr.me.refreshGetRedPacketIds();
    DlgMgr.fetchDlg(RedPacketRewardDlg, (dlg) => dlg.setData(2599, 500, vorn(1), settled));
    // Just past the 3 seconds after which the button for turning down appears.
    pass(3.1);
    return DlgMgr.getDlg(RedPacketRewardDlg)!;
  }
  const buttons = (dlg: RedPacketRewardDlg) => ['advGetBtn', 'abandonBtn'].map((name) => find(dlg, name).enabled);

  it('is taken for a video, once, and can’t be turned down meanwhile', () => {
    const dlg = open();
    // 2599 tickets at 10000 to the yuan are 25.99 cents, and the fraction is cut off, not rounded
    // up.
    expect([read(dlg, 'liquanAll'), RedPacketMgr.me.canGetRedPacketIds]).toEqual([
      ['2599 ≈ 0.25元'],
      [vorn(1), vorn(1, 2)],
    ]);
    find(dlg, 'advGetBtn').event('click');
    expect(buttons(dlg)).toEqual([false, false]);
    // A video broken off opens both buttons again and sends nothing to the server.
    promised[0](FreePromoteResult.Cancel);
    expect([buttons(dlg), tips, asked]).toEqual([[true, true], ['看完视频才有额外奖励哦'], []]);
    find(dlg, 'advGetBtn').event('click');
    promised[1](FreePromoteResult.Success);
    // The line is lost after the video was seen: the packet is already noted as earned, but the
    // dialog neither closes nor calls back.
    answers[0](null);
    expect([buttons(dlg), settled.mock.calls]).toEqual([[true, true], []]);
    // The video was seen; only the server has to be asked again.
    find(dlg, 'advGetBtn').event('click');
    expect([promised.length, asked]).toEqual([2, Array(2).fill({ VornID: vorn(1), Type: 2 })]);
    answers[1]({ LiQuanAll: 3099, LiQuan: 500 });
    pass(1);
    expect([RedPacketMgr.me.ticketNum, settled.mock.calls.length, tips.at(-1)]).toEqual([3099, 1, '成功获得500红包券']);
    expect(StorageEntry.remote.getValue(GameDataKey.VornRedPacket)).toEqual({ [vorn(1)]: 1 });
    expect(RedPacketMgr.me.canGetRedPacketIds).toEqual([vorn(1, 2)]);
  });

  it('can be turned down after all when the video never tells of its end', () => {
    const dlg = open();
    find(dlg, 'advGetBtn').event('click');
    // The lock lasts 60 seconds: at 59 it still holds, at 61 the timer has lifted it although the
    // video gave no result.
    pass(59);
    expect(buttons(dlg)).toEqual([false, false]);
    pass(2);
    expect(buttons(dlg)).toEqual([true, true]);
  });

  it('that is turned down is gone, too', () => {
    find(open(), 'abandonBtn').event('click');
    pass(1);
    // Turning down calls back once, as taking does, but asks the server for nothing and grants no
    // tickets to tell of.
    expect([settled.mock.calls.length, tips, asked]).toEqual([1, [], []]);
    expect(StorageEntry.remote.getValue(GameDataKey.VornRedPacket)).toEqual({ [vorn(1)]: 2 });
  });

  it('that the server refuses to open stays as it is', () => {
    const opened = vi.fn();
    RedPacketMgr.me.getVornRedpacketTicket(vorn(1)).then(opened);
    answers[0]({ ErrCode: 'closed' });
    expect([opened.mock.calls, tips]).toEqual([[], ['closed 无法获取红包券']]);
    // A refused look writes no state, so the packet still waits and can be tried again.
    expect(RedPacketMgr.me.vornRedPacketIsGotOrAbandon(vorn(1))).toBe(false);
  });
});

describe('withdrawing', () => {
  function open(ticketNum?: number): RedPacketGetDlg {
    RedPacketMgr.me.ticketNum = ticketNum;
    DlgMgr.fetchDlg(RedPacketGetDlg);
    return DlgMgr.getDlg(RedPacketGetDlg)!;
  }
  // Sums up each cell in one string: a star in front marks the chosen one, a dash behind marks a
  // grey one.
  const gears = (dlg: RedPacketGetDlg) =>
    dlg.GetList('list')!.children.map((cell) => {
      const chosen = cell.asCom!.getController('selectCtrl')!.pageName === '选中' ? '*' : '';
      return `${chosen}${cell.asCom!.getChild('rmb')!.text}${cell.greyed ? ' -' : ''}`;
    });

  it('asks once for the chosen amount, and shows what is left', () => {
    const dlg = open(5000);
    expect(gears(dlg)).toEqual(['*0.3元', '1元', '3元']);
    find(dlg, 'getBtn').event('click');
    expect([asked, find(dlg, 'getBtn').enabled]).toEqual([[{ Grade: 1, No: 1 }], false]);
    answers[0]({ LiQuanAll: 2000 });
    // 2000 tickets make 20 cents, shown as 0.2. The figures come from the reply, not from
    // subtracting the price.
    expect([read(dlg, 'ticket', 'rmb'), tips]).toEqual([['2000', '0.2'], ['提现成功啦！']]);
    // A second tap on the button withdraws nothing.
    expect([gears(dlg), find(dlg, 'getBtn').enabled]).toEqual([['0.3元 -', '1元', '3元'], false]);
    dlg.GetList('list')!.getChildAt(2)!.event('click');
    expect([gears(dlg), find(dlg, 'getBtn').enabled]).toEqual([['0.3元 -', '1元', '*3元'], true]);
  });

  // Both directions must survive decimals: 11500 tickets are 115 cents, shown as 1.15, and 0.68
  // yuan cost 6800 tickets.
  it('counts money exactly', () => {
    Cfg.RedPacketCfg.moneyGears = [{ id: 1, open: true, rmb: 0.68, count: 1 }];
    const dlg = open(11500);
    expect(read(dlg, 'ticket', 'rmb')).toEqual(['11500', '1.15']);
    expect(dlg.GetList('list')!.getChildAt(0)!.asCom!.getChild('ticket')!.text).toBe('兑换:6800红包券');
  });

  it.each([
    ['too few tickets', { ErrCode: 'notEnough' }, '红包券数量不足！'],
    ['a lost connection', null, '网络不好，请稍后再试'],
  ])('tells of %s', (_, answer, tip) => {
    const dlg = open();
    expect(read(dlg, 'ticket', 'rmb')).toEqual(['?', '?']);
    find(dlg, 'getBtn').event('click');
    answers[0](answer);
    // After a failure the gear stays chosen and the button works again, so the player can simply
    // retry.
    expect([tips, gears(dlg)[0], find(dlg, 'getBtn').enabled]).toEqual([[tip], '*0.3元', true]);
  });
});
