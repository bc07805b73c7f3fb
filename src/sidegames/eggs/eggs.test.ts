import { afterEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { PendingCredits } from '../../data/PendingCredits';
import { shopSlot } from '../../data/services';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { openScreens, page, play, read } from '../../park/dialogs/fixture';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { open, Videos } from '../fixture';
import { KnockEggDlg } from './KnockEggDlg';
import { KnockEggMgr } from './KnockEggMgr';

const pause = 60;

/** Both eggs hold one fishing ticket each time. */
function start(diamonds = 100): KnockEggDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play([], { diamonds });
  const prizes = [{ prob: 1, itemId: ItemBag.FishingTicket, num: 1, type: 1 as const }];
  const times = { goldTimes: 2, freeTimes: 2, silverTimes: 3, silverCD: pause };
  const cost = { itemId: ItemBag.DiamondId, num: 20 };
  Object.assign(Cfg.KnockEggCfg, times, { cost, goldRwdPool: prizes, silverRwdPool: prizes });
  return open(KnockEggDlg);
}

const silver = (dlg: KnockEggDlg) => [page(dlg, 'advBtn', 'ctrl'), dlg.GetButton('advBtn')!.touchable];
const tickets = () => ItemBag.me.getItemNum(ItemBag.FishingTicket);
/** Until the egg is open and its prize in the bag. */
const wait = () => {
  pass(2);
  DlgMgr.closeDlg(GeneralRewardDlg);
  pass(1);
};

afterEach(() => vi.restoreAllMocks());

it('opens the silver egg for nothing at first, then for videos with a pause between', () => {
  const dlg = start();
  const videos = new Videos();
  const knock = () => dlg.GetButton('advBtn')!.event('click');
  const seen: unknown[] = [];
  const note = () => seen.push([...silver(dlg), ...read(dlg, 'rest2')]);
  note();
  for (let i = 0; i < 5; i += 1) {
    knock();
    if (videos.count) videos.end();
    expect(silver(dlg)[1]).toBe(false);
    wait();
    note();
    if (silver(dlg)[0] === 'cd') {
      expect(read(dlg, 'time')[0]).toMatch(/^5\d秒$/);
      pass(pause);
    }
  }
  expect(seen).toEqual([
    ['免费', true, '今日剩余5次'],
    ['免费', true, '今日剩余4次'],
    ['视频', true, '今日剩余3次'],
    ['cd', false, '今日剩余2次'],
    ['cd', false, '今日剩余1次'],
    ['disable', false, '今日剩余0次'],
  ]);
  expect([tickets(), KnockEggMgr.me.getCDRestTime()]).toEqual([5, undefined]);
});

it('shows whoever waits at midnight the eggs of the new day', () => {
  start().Close();
  pass(1);
  vi.spyOn(TimeUtil, 'restOfDay', 'get').mockReturnValue(5);
  KnockEggMgr.me.silverKnockCount = 5;
  const dlg = open(KnockEggDlg);
  KnockEggMgr.me.silverKnockCount = 0;
  expect(silver(dlg)).toEqual(['disable', false]);
  pass(6);
  expect(silver(dlg)).toEqual(['免费', true]);
});

it('takes its price for the golden egg, as often as there is one', () => {
  const dlg = start(25);
  const offer = vi.fn();
  shopSlot.fill({ needItem: offer });
  const gold = dlg.GetButton('DmdBtn')!;
  gold.event('click');
  expect([ItemBag.me.getItemNum(ItemBag.DiamondId), tickets(), gold.touchable]).toEqual([5, 0, false]);
  // The price is paid: should the game end now, the next one brings what was in the egg.
  expect(PendingCredits.all).toEqual([{ id: ItemBag.FishingTicket, num: 1 }]);
  wait();
  expect([tickets(), gold.touchable]).toEqual([1, true]);
  gold.event('click');
  expect([offer.mock.calls, KnockEggMgr.me.goldKnockCount]).toEqual([[[ItemBag.DiamondId]], 1]);
  ItemBag.me.addItem(ItemBag.DiamondId, 20);
  gold.event('click');
  wait();
  expect([tickets(), gold.enabled, ...read(dlg, 'rest1')]).toEqual([2, false, '今日剩余0次']);
});

it('pays once what was knocked before the player left, or paid for after that', () => {
  const dlg = start();
  dlg.GetButton('DmdBtn')!.event('click');
  pass(0.3);
  dlg.Close();
  pass(5);
  expect([tickets(), openScreens()]).toEqual([1, '']);
  KnockEggMgr.me.silverKnockCount = 2;
  const videos = new Videos();
  const again = open(KnockEggDlg);
  again.GetButton('advBtn')!.event('click');
  again.Close();
  pass(1);
  videos.end();
  pass(3);
  expect([tickets(), KnockEggMgr.me.silverKnockCount, KnockEggMgr.me.silverInCD]).toEqual([2, 3, true]);
});

it('says why nothing happens when a video was broken off', () => {
  const dlg = start();
  KnockEggMgr.me.silverKnockCount = 2;
  const videos = new Videos();
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  dlg.GetButton('advBtn')!.event('click');
  videos.end(FreePromoteResult.Cancel);
  expect([tip.mock.calls, silver(dlg), KnockEggMgr.me.silverKnockCount]).toEqual([
    [['看完视频才有额外奖励哦']],
    ['视频', true],
    2,
  ]);
});
