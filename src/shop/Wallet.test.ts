import { afterEach, expect, it, vi } from 'vitest';
import { logIn } from '../data/fixture';
import { AppSetting } from '../foundation/AppSetting';
import { Promise5T } from '../foundation/Promise5';
import { BGAsk } from '../link/BGAsk';
import { WebReqItem } from '../platform/WebReqItem';
import { Wallet } from './Wallet';

/** The server answers at once, or not at all. */
function open(stored: object, reply: object | null): { wallet: Wallet; heard: string[]; asked: unknown[] } {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  logIn({ Wallet: stored });
  const asked: unknown[] = [];
  vi.spyOn(BGAsk, 'rpc').mockImplementation((_, pars) => {
    asked.push(pars);
    const item = new WebReqItem('', null, true);
    Object.assign(item, reply ? { data: reply } : { error: 'refused' });
    return new Promise5T((resolve) => resolve(item));
  });
  const heard: string[] = [];
  const { Event_CashChanged, Event_TimedCashChanged, Event_VouchersChanged, Event_RedPacketChanged } = Wallet;
  for (const type of [Event_CashChanged, Event_TimedCashChanged, Event_VouchersChanged, Event_RedPacketChanged]) {
    Wallet.me.on(type, null, () => heard.push(type));
  }
  return { wallet: Wallet.me, heard, asked };
}

afterEach(() => vi.restoreAllMocks());

it('begins with what was stored, and takes over the part that was asked for', () => {
  const record = { Rmb: 70, RmbTimed: 8, Vouchers: [1], RedPacket: 3 };
  const { wallet, heard } = open({ RmbTimed: 5 }, { Wallet: record });
  expect([wallet.cash, wallet.timedCash, wallet.redPacket]).toEqual([0, 5, undefined]);
  const told = vi.fn();
  wallet.syncCash().then(told);
  expect([told.mock.calls, wallet.timedCash, wallet.redPacket, heard]).toEqual([[[70]], 5, 3, ['CashChanged']]);
  wallet.syncAll().then(told);
  expect([wallet.timedCash, wallet.vouchers, heard.length]).toEqual([8, [1], 5]);
});

it('stays as it is when nobody answers', () => {
  const { wallet, heard } = open({ Rmb: 4 }, null);
  const told = vi.fn();
  wallet.syncCash().then(told);
  expect([wallet.cash, told.mock.calls, heard]).toEqual([4, [], []]);
});

it('is filled by developers alone', () => {
  const { wallet, asked } = open({}, {});
  const isTest = vi.spyOn(AppSetting, 'isTest', 'get').mockReturnValue(false);
  wallet.addCash(100);
  expect(asked).toEqual([]);
  isTest.mockReturnValue(true);
  wallet.addCash(100);
  expect(asked).toEqual([{ Rmb: 100 }, { Type: ['Wallet'] }]);
});
