/*
 * Plays the reward bubble through on the home screen, with its manager and wrapper working
 * together on a clock that the tests move. Each test hands its events to `begin`, lets seconds
 * pass and looks at the bubble, the bag or the count of claims. Videos are replaced by promises
 * that a test settles by hand, and one test replaces the share too.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RandomRwdEvent } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { Sheet } from '../../engine/load/Sheet';
import { sheets } from '../../engine/load/sheets';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { Promise5T3 } from '../../foundation/Promise5';
import { ShareUtil } from '../../link/ShareUtil';
import { flyPlainly, openHome } from '../../park/home/fixture';
import { MainDlg } from '../../park/home/MainDlg';
import { giftSlot } from '../../park/home/services';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { RandomRwdBtnWrapper } from './RandomRwdBtnWrapper';
import { RandomRwdMgr } from './RandomRwdMgr';

const { MoneyBagId: purse, DiamondId: diamond, FishingTicket: ticket, InviteLetter: letter } = ItemBag;
const event = (id: number, itemId: number, more: Partial<RandomRwdEvent> = {}): RandomRwdEvent => ({
  ...{ id, type: 'adv', itemId, num: 2 },
  ...more,
});

/**
 * Set anew by each call of `execute`, so it ends the latest video and works only after a tap.
 */
let endVideo: (result: FreePromoteResult) => void;
const bubble = () => DlgMgr.getDlg(MainDlg)!.GetUIComp('RandomRwdBtn')!;
/**
 * `hide` leaves the bubble visible while it shrinks; that it takes no more touches is the first
 * sign of its going.
 */
const isThere = () => bubble().visible && bubble().touchable;
const tap = () => bubble().event('click');
const name = () => bubble().getChild('Text_Name')!.text;

/** The player's home, with these rewards in turn. */
function begin(events: RandomRwdEvent[], open = ['randomRwd']): void {
  Cfg.RandomRwdCfg = { events, initInterval: 60, cutDown: 10, minInterval: 40, existDuration: 20 };
  // Unlocked before `init` adds its listener, which would plan a bubble on hearing of `randomRwd`.
  for (const func of open) RpcServer.funcData._internal_unlockFunc(func);
  RandomRwdMgr.me.init();
  DlgMgr.fetchDlg(MainDlg);
}

beforeEach(() => {
  // Rewards are counted by the day, and a test takes some minutes: late in the evening it would run into the next one.
  frameClock.now = new Date(2026, 0, 5, 12).getTime();
  openHome();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  flyPlainly(1);
  giftSlot.fill({ wrapRandomRwd: (home, root) => home.wrapUI(RandomRwdBtnWrapper, root)! });
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => (endVideo = (result) => resolve(result, 1, undefined))),
  );
});
afterEach(() => vi.restoreAllMocks());

it('comes sooner each time, and goes when its ring has run out', () => {
  begin([event(3, diamond), event(1, purse), event(2, 99)]);
  const moments: number[] = [];
  let was = false;
  // Three rounds take 60 + 20 + 50 + 20 + 40 + 20 = 210 seconds; the fourth bubble would come
  // after another 40, past the end of the loop.
  for (let second = 0; second < 240; second += 1) {
    pass(1);
    if (isThere() !== was) moments.push(second);
    was = isThere();
  }
  const gaps = moments.map((moment, i) => moment - (moments[i - 1] ?? 0));
  // Rounding to 5 seconds absorbs the small delays of whole-second steps, yet still tells waits of
  // 60, 50 and 40 apart.
  expect(gaps.map((gap) => Math.round(gap / 5) * 5)).toEqual([60, 20, 50, 20, 40, 20]);
});

it('waits until the pictures of the game have come', () => {
  let come: (file: ArrayBuffer) => void = () => {};
  const sheet = new Sheet([1, 1], (done) => (come = done));
  sheets.add(sheet);
  // Fetched but not delivered, so the manager finds the sheets incomplete and tries again each
  // second.
  sheet.fetch();
  begin([event(1, diamond)]);
  pass(70);
  expect(isThere()).toBe(false);
  come(new ArrayBuffer(1));
  pass(1);
  expect(isThere()).toBe(true);
});

it('pays for a video, however long that takes', () => {
  begin([event(1, diamond)]);
  pass(61);
  expect(name()).toBe('钻石X2');
  tap();
  // A failure frees the bubble for another tap. Of the two that follow, the first starts a second
  // video and the other is ignored while that runs, hence two calls.
  endVideo(FreePromoteResult.Failed);
  tap();
  tap();
  // Longer than the ring's 20 seconds: only the running video keeps the bubble.
  pass(30);
  expect([isThere(), vi.mocked(FreePromote.me.execute).mock.calls.length]).toEqual([true, 2]);
  endVideo(FreePromoteResult.Success);
  expect(isThere()).toBe(false);
  pass(4);
  expect([ItemBag.me.getItemNum(diamond), RandomRwdMgr.me.getTodayRandomEventGainCount(1)]).toEqual([2, 1]);
});

it('shares where the reward is for that', () => {
  const share = vi.spyOn(ShareUtil, 'share').mockImplementation((_1, _2, caller, done) => done?.call(caller, true, {}));
  // The letter's reward counts as open only with `explore` unlocked.
  begin([event(1, letter, { type: 'share' })], ['randomRwd', 'explore']);
  pass(61);
  tap();
  pass(4);
  expect([share.mock.calls[0].slice(0, 2), ItemBag.me.getItemNum(letter)]).toEqual([
    [Cfg.ShareCards.RandomRwd_share, 'randomRwd'],
    2,
  ]);
});

it('takes the rewards in turn, and leaves out what is used up, closed or without a video', () => {
  // At first only 1 and 4 are open: 2 needs `fish`, and a `max` of 0 is reached with no claims.
  begin([event(4, diamond, { max: 1 }), event(1, purse), event(2, ticket), event(3, purse, { max: 0 })]);
  const next = () => {
    // Read before time moves: the first step brings this bubble, the second runs its ring out, and
    // with that the next is planned.
    const id = RandomRwdMgr.me.randomRwdCfg?.id;
    frameClock.step(61_000);
    frameClock.step(21_000);
    return id;
  };
  expect([next(), next(), next()]).toEqual([1, 4, 1]);
  // By now 4 is planned again. This claim uses up its `max` of 1, and planning anew goes back to
  // 1.
  RandomRwdMgr.me.gainRandomReward(event(4, diamond));
  RandomRwdMgr.me.planNextRandomEvent();
  expect(next()).toBe(1);
  RpcServer.funcData._internal_unlockFunc('fish');
  // Without a video for coins 1 and 3 drop out, and 4 is used up, so 2 follows itself.
  vi.spyOn(FreePromote.me, 'getNextPromote').mockImplementation((promote) =>
    promote === Cfg.FreePromoteCfg.RandomRwd_coin ? undefined : {},
  );
  RandomRwdMgr.me.planNextRandomEvent();
  expect([next(), next()]).toEqual([2, 2]);
  frameClock.step(86_400_000);
  expect(RandomRwdMgr.me.getTodayRandomEventGainCount(4)).toBe(0);
});

it('waits for the function that its rewards are for', () => {
  begin([event(1, ticket)]);
  pass(61);
  expect(isThere()).toBe(false);
  RpcServer.funcData._internal_unlockFunc('fish');
  pass(61);
  expect(isThere()).toBe(true);
});
