/*
 * Checks the winter activity: when it runs and when it only pays out, how prizes are exchanged for
 * items, and when it asks for a look. The tests set the activity's dates and prizes in the
 * configuration, mock the clock where the date matters, and read the outcome from the manager or
 * from the open dialog.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { find, play, read } from '../../park/dialogs/fixture';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { open } from '../../sidegames/fixture';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { type Activity, ActivityMgr } from './ActivityMgr';
import { NewYearDlg } from './NewYearDlg';

const { DiamondId: diamond } = ItemBag;
const [lantern, blessing] = [301, 302];
const mgr = () => ActivityMgr.me;
const activity = () => Cfg.ActivityCfg.newYear;
/**
 * A date with a time but no zone is parsed as local time; a bare date would be taken as UTC and
 * shift the limits.
 */
const at = (moment: string) => vi.spyOn(TimeUtil, 'seconds', 'get').mockReturnValue(Date.parse(moment) / 1000);
/**
 * Left without a year, a day comes round every winter.
 */
const day = (mon: number, date: number, year?: number) => ({ year, mon, day: date, hour: 0, min: 0, sec: 0 });

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play();
  Object.assign(activity(), { startTime: day(12, 20), endTime: day(1, 10), entryEndTime: day(1, 20) });
});

afterEach(() => vi.restoreAllMocks());

// Both limits include their own second: the run still holds at midnight of 10 January and is over
// one second later. It also has to reach across the turn of the year.
it.each([
  ['2026-12-19T23:59:59', 'closed'],
  ['2026-12-20T00:00:00', 'runs'],
  ['2027-01-10T00:00:00', 'runs'],
  ['2027-01-10T00:00:01', 'pays'],
  ['2027-01-20T00:00:00', 'pays'],
  ['2027-01-20T00:00:01', 'closed'],
  ['2027-12-24T00:00:00', 'runs'],
])('comes every winter: at %s it %s', (moment, expected) => {
  at(moment);
  const state = () => {
    // Asked first, so `pays` stands for the days after the run when the entry is still open.
    if (mgr().checkActivityIntime(activity())) return 'runs';
    return mgr().checkEntryInTime(activity()) ? 'pays' : 'closed';
  };
  expect(state()).toBe(expected);
});

it('comes once when its days have a year', () => {
  const once: Activity = {
    ...activity(),
    startTime: day(12, 20, 2026),
    endTime: day(1, 10, 2027),
    entryEndTime: day(1, 20, 2027),
  };
  const seen = ['2026-01-01', '2027-01-09', '2027-12-30'].map((moment) => {
    at(`${moment}T00:00:00`);
    return [mgr().checkActivityIntime(once), mgr().getActivityRestTime(once)];
  });
  // From 9 to 10 January one day is left, 86,400 seconds; afterwards it is 0, not a negative
  // number.
  expect(seen.slice(1)).toEqual([
    [true, 86_400],
    [false, 0],
  ]);
  expect(seen[0][0]).toBe(false);
});

it('exchanges as often as it may, for what the player has', () => {
  at('2026-12-31T00:00:00');
  const tips = vi.spyOn(MessageTip, 'popTip').mockImplementation(() => {});
  const give = vi.spyOn(GeneralRewardDlg, 'show').mockImplementation(() => {});
  const costs = [
    { id: lantern, num: 2 },
    { id: blessing, num: 1 },
  ];
  activity().rewardList = [
    { id: 0, rewardId: diamond, rewardNum: 20, rewardType: 1, limit: 2, costList: costs },
    { id: 1, rewardId: 10011, rewardNum: 1, rewardType: 3, limit: 1, costList: costs.slice(0, 1) },
  ];
  // Two exchanges of the first prize cost 4 and 2, which leaves 1 of 5 and 7 of 9. The cells show
  // what is there against what one exchange needs.
  ItemBag.me.addItem(lantern, 5);
  ItemBag.me.addItem(blessing, 9);
  const dlg = open(NewYearDlg);
  const row = (i: number) => dlg.GetList('rewardList')!.children[i].asCom!;
  const look = (i: number) => [
    row(i).getChild('restTime')!.text,
    ...row(i)
      .getChild('costList')!
      .asList!.children.map((cell) => cell.asCom!.getChild('num')!.text),
  ];
  const press = (i: number) => row(i).getChild('getBtn')!.asButton!.fireClick();
  press(0);
  press(0);
  expect([look(0), look(1)]).toEqual([
    ['剩余次数：0次', '1/2', '7/1'],
    ['剩余次数：1次', '1/2'],
  ]);
  // The first prize is refused for its limit of 2, the second for its cost: one exchange is left,
  // but 1 lantern doesn't pay for 2. Neither refusal takes anything.
  press(0);
  press(1);
  expect(tips.mock.calls).toEqual([['该道具已兑换完，请兑换其他道具'], ['道具不足']]);
  expect([give.mock.calls.length, ItemBag.me.getItemNum(lantern)]).toEqual([2, 1]);
  expect(read(dlg, 'restTime', 'entryRestTime')).toEqual(['活动剩余时间：10天', '-']);
  at('2027-01-15T00:00:00');
  // Setting the clock alone doesn't redraw the open dialog; passing time lets it refresh its
  // texts.
  pass(61);
  expect(read(dlg, 'restTime', 'tip', 'entryRestTime')).toEqual(['-', '-', '兑换截止时间：5天']);
  // Whoever still has it open when it is over.
  at('2027-01-25T00:00:00');
  pass(60);
  press(0);
  // The last tip before was about missing items, so this one must come from the new press.
  expect([read(dlg, 'restTime'), tips.mock.lastCall]).toEqual([['-'], ['该道具已兑换完，请兑换其他道具']]);
  find(dlg, 'sys_closeButton').asButton!.fireClick();
  // The next winter begins anew.
  at('2027-12-31T00:00:00');
  expect(ActivityMgr.me.getRewardGetTime(0, 'newYear')).toBe(0);
});

it('asks for a look once a run, and whenever the first prize can be paid', () => {
  const first = activity().rewardList[0];
  first.costList = [{ id: lantern, num: 2 }];
  // The four answers in turn: not looked at yet, looked at and too poor, able to pay the 2
  // lanterns, and no prize left to pay for.
  const seen = [mgr().refreshNewYearReminder()];
  open(NewYearDlg);
  seen.push(mgr().refreshNewYearReminder());
  ItemBag.me.addItem(lantern, 2);
  seen.push(mgr().refreshNewYearReminder());
  activity().rewardList = [];
  seen.push(mgr().refreshNewYearReminder());
  expect(seen).toEqual([true, false, true, false]);
});
