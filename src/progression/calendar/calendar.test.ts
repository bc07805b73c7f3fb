/*
 * Drives the sign-in calendar through the real manager and dialog, then compares letters, counts
 * and rewards with what is expected. Most of the setup goes through `sign`, which writes a record
 * to storage and has the manager read it again, so a test can begin on whatever day it needs.
 * `look` turns the seven cells of the open dialog into a short string, and `press` clicks its
 * buttons. Rewards are caught at `GeneralRewardDlg.show`.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, read } from '../../park/dialogs/fixture';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromoteResult } from '../../shop/promotions/FreePromote';
import { open, Videos } from '../../sidegames/fixture';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { pursue } from '../fixture';
import { SevenDayLoginDlg } from './SevenDayLoginDlg';
import { SevenDayLoginMgr } from './SevenDayLoginMgr';

const mgr = () => SevenDayLoginMgr.me;
const days = () => [mgr().loginDays, mgr().gotRewardDays];
const nextDay = () => frameClock.step(86_400_000);

/** The player has come on so many days, and has taken the rewards of some. */
function sign(loginDays: number, rewardedDays: number): void {
  StorageEntry.remote.setValue(GameDataKey.SevenDayLogin, { loginDays, rewardedDays });
  // With today's mark set and `loginDays` above 0, `checkNewDay` returns early, so `init` keeps
  // the numbers exactly as written.
  StorageEntry.today.setValue(GameDataKey.SevenDayLogin, true);
  mgr().init();
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // At level 4 the calendar's function is still closed. The `init` below therefore marks today but
  // counts nothing, and the first test starts from 0 days.
  pursue(4);
  mgr().init();
});

afterEach(() => vi.restoreAllMocks());

it('counts the days on which the game starts, from the one on which the calendar opens', () => {
  const seen = [days()];
  // Today is already marked, but `loginDays` is still 0, so unlocking counts this day all the
  // same.
  RpcServer.funcData._internal_unlockFunc('sign');
  seen.push(days());
  // A second start on the same day adds nothing, and neither does midnight alone: the count stays
  // 1 until the next `init` makes it 2.
  mgr().init();
  nextDay();
  seen.push(days());
  mgr().init();
  seen.push(days());
  expect([seen, mgr().refreshReminder()]).toEqual([
    [
      [0, 0],
      [1, 0],
      [1, 0],
      [2, 0],
    ],
    true,
  ]);
});

describe('the calendar', () => {
  const letters: Record<string, string> = { 不可领取: '.', 可领取: 'o', 当前领取: 'N', 已领取: 'x' };
  /** One letter a day; the one that says "today" is marked. */
  function look(): string {
    const dlg = DlgMgr.getDlg(SevenDayLoginDlg)!;
    // The seventh day has a cell of its own outside the list, so it is added last to keep the
    // order of the days.
    const cells = [...dlg.GetList('rewardList')!.children, find(dlg, 'lastLoginCell')];
    return cells
      .map((cell) => {
        const state = letters[cell.asCom!.getController('ctrl')!.pageName];
        return cell.asCom!.getChild('dayText')!.text === '今天' ? `[${state}]` : state;
      })
      .join('');
  }

  // Today is in brackets only if it lies in the week shown. After 16 days with 3 taken, the login
  // week is floor(15 / 7) = 2 and the reward week 0, so nothing is marked. After 8 days with 7
  // taken, the weeks are 1 and 0, but the earlier one is finished, so the next week shows with its
  // first day as today.
  it.each([
    [1, 0, '[N]......'],
    [5, 2, 'xxNo[o]..'],
    [7, 7, 'xxxxxx[x]'],
    [8, 7, '[N]oooooo'],
    [9, 8, 'x[N].....'],
    [16, 3, 'xxxNooo'],
  ])('after %i days, %i of them taken: %s', (came, taken, expected) => {
    sign(came, taken);
    open(SevenDayLoginDlg);
    expect(look()).toBe(expected);
  });

  const give = () => vi.spyOn(GeneralRewardDlg, 'show').mockImplementation(() => {});
  /** Coins for a money bag, and any relic for a pack of them. */
  const booked = (id: number, num: number) => {
    if (id === ItemBag.MoneyBagId) return [ItemBag.MoneyId, ItemBag.me.goldCoinPartToNum(num)];
    return [id === ItemBag.CollectionPackage ? expect.any(Number) : id, num];
  };
  const press = (button: string) => find(DlgMgr.getDlg(SevenDayLoginDlg)!, button).asButton!.fireClick();

  it('gives a day with each press, makes room for the vorn, and goes on with the next week', () => {
    const given = give();
    sign(8, 5);
    const dlg = open(SevenDayLoginDlg);
    press('rewardBtn');
    // Six days are taken, and today is the eighth. The week shown isn't finished yet, so no cell
    // is marked as today.
    expect([look(), dlg.rootComponent.getController('needMul')!.page]).toEqual(['xxxxxxN', 0]);
    press('rewardBtn');
    pass(1);
    expect(dlg.closed).toBe(true);
    open(SevenDayLoginDlg);
    expect(look()).toBe('[N]oooooo');
    press('rewardBtn');
    // All 8 of 8 days are taken after the first press, so this one must neither raise the count
    // nor give another reward.
    press('rewardBtn');
    pass(1);
    expect([DlgMgr.getDlg(SevenDayLoginDlg), days()]).toEqual([null, [8, 8]]);
    const { FirstRewards, Rewards } = Cfg.SevenDayLoginCfg;
    // Days 6 and 7 come from the first week's own rewards, day 8 from the start of the regular
    // ones.
    const expected = [...FirstRewards.slice(5), Rewards[0]].map(({ rewardId, num }) => booked(rewardId, num));
    expect(given.mock.calls.map(([[{ id, number }]]) => [id, number])).toEqual(expected);
  });

  it('gives more for a video, also when it was closed meanwhile', () => {
    const given = give();
    const videos = new Videos();
    sign(2, 0);
    const dlg = open(SevenDayLoginDlg);
    expect(read(dlg, 'watchBtn')).toEqual(['2倍领取']);
    press('watchBtn');
    press('watchBtn');
    // A cancelled video takes no day, and a single end settles both presses.
    videos.end(FreePromoteResult.Cancel);
    expect([videos.count, days()]).toEqual([0, [2, 0]]);
    press('watchBtn');
    // The dialog is gone before the video ends, yet the day must still be booked, with its amount
    // doubled.
    dlg.Close();
    pass(1);
    videos.end();
    const [{ id, number }] = given.mock.calls[0][0];
    const { rewardId, num } = Cfg.SevenDayLoginCfg.FirstRewards[0];
    expect([id, number, days()]).toEqual([...booked(rewardId, num * 2), [2, 1]]);
  });
});
