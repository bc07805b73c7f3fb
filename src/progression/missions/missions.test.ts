/*
 * Checks the daily missions from their order and red dot to paying and leading away, partly on the
 * manager and partly through the open dialog. Each test first sets up a game with pursue, then
 * sets counters or marks directly instead of playing the deeds. Some tests overwrite the config,
 * which the manager and the page read at the time they need it.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { habitat, openScreens, vorn } from '../../park/dialogs/fixture';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { VornPark } from '../../park/VornPark';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { pursue } from '../fixture';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { DailyMissionMgr } from './DailyMissionMgr';
import { MissionDlg } from './MissionDlg';

/**
 * A function and not a constant, so the config is read within a test, after its game was set up.
 */
const type = () => Cfg.DailyMissionCfg.missionType;
const need = (mission: number) => DailyMissionMgr.me.missionTypeDic.getValue(mission)!.need;
const sorted = () => DailyMissionMgr.me.getSortedMissions().map((mission) => mission.type);

afterEach(() => vi.restoreAllMocks());

// Digging is done and unpaid, coins are done and paid, and battle is locked until level 20.
it('puts first what pays, then what can be done, what is done, and what is locked', () => {
  pursue(4);
  const { dig, coin, vornAwake, battle } = type();
  // Three more than needed, to see that the number shown stops at the need.
  RpcServer.digData.dayDigCount = need(dig) + 3;
  ItemBag.me.cionBuyTimesToday = need(coin);
  const mgr = DailyMissionMgr.me;
  mgr.setMissionRewardGot(coin);
  const order = sorted();
  expect([order[0], order[1], order.indexOf(coin) < order.indexOf(battle)]).toEqual([dig, vornAwake, true]);
  // Everything before the paid mission must be either the one that pays or still unfinished.
  expect(order.slice(0, order.indexOf(coin)).every((one) => one === dig || !mgr.MissionCompleted(one))).toBe(true);
  expect([mgr.getNumByMissionType(dig), mgr.missionUnlockedLevel(battle), mgr.missionUnlockedLevel(dig)]).toEqual([
    need(dig),
    20,
    0,
  ]);
});

describe('the red dot', () => {
  // The reward is ready from the start, but the dot first waits for the function to open, and goes
  // out once the reward is taken.
  it('waits for the function, and for a reward that can be taken', () => {
    pursue(3);
    const { dig } = type();
    RpcServer.digData.dayDigCount = need(dig);
    const mgr = DailyMissionMgr.me;
    const seen = [mgr.refreshReminder()];
    RpcServer.funcData._internal_unlockFunc('dailyMission');
    seen.push(mgr.refreshReminder());
    mgr.setMissionRewardGot(dig);
    seen.push(mgr.refreshReminder());
    expect(seen).toEqual([false, true, false]);
  });

  it('shows for the day’s own reward once enough others were taken', () => {
    pursue(4);
    const mgr = DailyMissionMgr.me;
    const { finishNeed, missions } = Cfg.DailyMissionCfg;
    // Marks rewards without doing the missions, so no single one pays and only the number taken
    // can light the dot. With a finishNeed of 5, the fifth mark would be the first to do so, at
    // index 4.
    const seen = missions.slice(0, finishNeed).map((mission) => {
      mgr.setMissionRewardGot(mission.type);
      return mgr.refreshReminder();
    });
    mgr.dailyRewardGot = true;
    expect([seen.indexOf(true), mgr.refreshReminder()]).toEqual([finishNeed - 1, false]);
    mgr.clearDailyReward();
    expect([mgr.getMissionRwdGotNum(), mgr.dailyRewardGot]).toEqual([0, false]);
  });
});

it('pays each mission once, and then the day', () => {
  pursue(4);
  const { dig } = type();
  RpcServer.digData.dayDigCount = need(dig);
  const { missions } = Cfg.DailyMissionCfg;
  // The manager's list holds these same objects, so changing one here changes what the cell pays.
  Object.assign(missions.find(({ type }) => type === dig)!, { rewardId: 2, rewardNum: 5 });
  const finishRewards = [
    { rewardId: 2, num: 20 },
    { rewardId: 11, num: 15 },
  ];
  // One taken reward is now enough for the day, so a single mission leads through all states.
  Object.assign(Cfg.DailyMissionCfg, { finishNeed: 1, finishRewards });
  ParkTargetMgr.me.hasViewDialog = true;
  // Keeps the reward screen away but records what it was given. The marks must be set all the
  // same, as the pages below show.
  const pay = vi.spyOn(GeneralRewardDlg, 'show').mockImplementation(() => {});
  DlgMgr.fetchDlg(MissionDlg);
  const dlg = DlgMgr.getDlg(MissionDlg)!;
  const day = dlg.GetUIComp('DailyMissionCom')!;
  // Digging is the only mission that pays, so it is the first cell, and it keeps that place after
  // being paid.
  const first = day.getChild('missionList')!.asList!.children[0].asCom!;
  const seen = () => [first.getController('state')!.pageName, day.getController('ctrl')!.pageName];
  const pages = [dlg.rootComponent.getController('toggle')!.pageName, ...seen()];
  first.event('click');
  // The second tap must do nothing; the list of payments below has only one for this mission.
  first.event('click');
  pages.push(...seen());
  day.getChild('getBtn')!.event('click');
  pages.push(...seen());
  // The first entry is the tab, then come pairs of mission and day: unclaimed and unfinished, done
  // and claimable, done and claimed.
  expect(pages).toEqual(['right', '未领取', '未完成', '已完成', '可领取', '已完成', '已领取']);
  expect(pay.mock.calls.map(([rewards]) => rewards.map(({ id, number }) => [id, number]))).toEqual([
    [[2, 5]],
    [
      [2, 20],
      [ItemBag.MoneyId, ItemBag.me.goldCoinPartToNum(15)],
    ],
  ]);
});

// The level rises while the dialog is open, and the strip must follow. Comparing the whole list
// also shows that the old cell was replaced and no second one added.
it('promises what purses are worth at the level that the park reaches meanwhile', () => {
  pursue(4);
  Object.assign(Cfg.DailyMissionCfg, { finishRewards: [{ rewardId: ItemBag.MoneyBagId, num: 15 }] });
  DlgMgr.fetchDlg(MissionDlg);
  const dlg = DlgMgr.getDlg(MissionDlg)!;
  dlg.setToggle(false);
  const strip = dlg.GetUIComp('DailyMissionCom')!.getChild('finishRwdList')!.asList!;
  const promises = () => strip.children.map((cell) => cell.asCom!.getChild('num')!.text);
  const before = ItemBag.me.goldCoinPartToNum(15);
  ParkTargetMgr.me.gmOneKeyUpgrade();
  const after = ItemBag.me.goldCoinPartToNum(15);
  expect([after > before, promises()]).toEqual([true, [`X${BigIntegerVorn.formatCoin(after)}`]]);
});

// Each row gives the kind, the screens open afterwards and the building that the park shows. With
// nothing to revive the player is sent digging, and with no event the missions stay open.
it.each([
  ['dig', 'LedgeChooseDlg', 0],
  ['vornAwake', 'LedgeChooseDlg', 0],
  ['vornMerge', 'HabitatDlg', 2],
  ['habitatUp', '', 1],
  ['coin', 'ShopDlg', 0],
  ['fishing', 'DailyPlayDlg', 0],
  ['randomEvent', 'MissionDlg', 0],
] as const)('leads to where it is done: %s', (kind, screens, place) => {
  // The second habitat holds two of one kind, so merging leads to building 2. It is also at level
  // 2, so the lowest to upgrade is building 1.
  pursue(4, [habitat({ [vorn(1)]: 1 }), habitat({ [vorn(2)]: 2 }, {}, { level: 2 })]);
  DlgMgr.fetchDlg(MissionDlg);
  DailyMissionMgr.me.goToComplete(type()[kind]);
  pass(1);
  // A passing tip may be open as well; it is taken out, since only the real screens count.
  expect([openScreens().replace(/ ?LittleTipsDlg/, ''), VornPark.me.curBuildingIndex]).toEqual([screens, place]);
});

// Nothing was taken today, so pressing the day's reward pays nothing and lists the missions again.
// One tap on the first cell must then lead exactly once, which fails if refreshing attached a
// second handler.
it('lists the missions anew when the page is of yesterday, each to be pressed once', () => {
  pursue(4);
  ParkTargetMgr.me.hasViewDialog = true;
  DlgMgr.fetchDlg(MissionDlg);
  DlgMgr.getDlg(MissionDlg)!.setToggle(false);
  const day = DlgMgr.getDlg(MissionDlg)!.GetUIComp('DailyMissionCom')!;
  day.getChild('getBtn')!.event('click');
  const lead = vi.spyOn(DailyMissionMgr.me, 'goToComplete').mockImplementation(() => {});
  day.getChild('missionList')!.asList!.children[0].event('click');
  expect(lead.mock.calls).toEqual([[sorted()[0]]]);
});
