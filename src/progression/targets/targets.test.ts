/*
 * Tests the park's targets from the numbers behind them to the screen that shows them. Tests set
 * up a park with pursue, giving how many targets are claimed and which buildings stand, then ask
 * ParkTargetMgr, the goal functions or the open dialogs. Screens and camera moves need time, which
 * pass lets go by. The manager, the dialogs and the configuration are shared objects, so a test
 * has to set up the state it relies on.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { missionSheet } from '../../../world/tables/targets';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { PendingCredits } from '../../data/PendingCredits';
import type { MissionBase } from '../../data/tables/MissionTable';
import { TableServer } from '../../data/tables/TableServer';
import { loader } from '../../engine/load/Loader';
import { Cfg } from '../../foundation/Cfg';
import type { Handler } from '../../foundation/Handler';
import { find, habitat, openScreens, vorn } from '../../park/dialogs/fixture';
import { VornPark } from '../../park/VornPark';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { pursue } from '../fixture';
import { FuncMgr } from '../functions/FuncMgr';
import { MissionDlg } from '../missions/MissionDlg';
import { getGoalTargetNum, getGoalValue } from './goals';
import { ParkLevelDlg } from './ParkLevelDlg';
import { ParkTargetMgr } from './ParkTargetMgr';
import { ParkTargetType } from './ParkTargetType';

/** The target with the highest number. */
const last = missionSheet.length - 1;
const shown = () => ParkTargetMgr.me.getCurShowListConf().map(({ id }) => id);
/**
 * Holds just the three fields that the goal functions and the ways read.
 */
const target = (tp: number, goal: number, buildTarget?: number) => ({ tp, target: goal, buildTarget }) as MissionBase;

// The spies sit on shared objects such as loader and DlgMgr, and would otherwise reach into the
// next test.
afterEach(() => vi.restoreAllMocks());

// Targets show in groups of four: with none claimed the next is 1, so 1 to 4 show; with 4 claimed
// it is 5, so 5 to 8 do. Once all are claimed there is no next one, and the last four stay.
it.each([
  [0, [1, 2, 3, 4]],
  [4, [5, 6, 7, 8]],
  [last, [last - 3, last - 2, last - 1, last]],
])('shows the group of the next target: after %i', (claimed, ids) => {
  pursue(claimed);
  expect(shown()).toEqual(ids);
});

it('shows what pays first and what is claimed last, and lights up for what pays or was not seen today', () => {
  pursue(0, [habitat({ [vorn(1)]: 1 }, {}, { level: 3 })]);
  const mgr = ParkTargetMgr.me;
  expect([shown(), mgr.refreshReminder()]).toEqual([[1, 3, 2, 4], true]);
  // Having seen the dialog doesn't put the light out as long as 1 and 3 can still be claimed.
  mgr.hasViewDialog = true;
  expect(mgr.refreshReminder()).toBe(true);
  // Claimed, 1 and 3 sink from the front to the end. Nothing pays any more, so the light goes out,
  // and the park level is 2, as many as are claimed.
  mgr.completeArr = [1, 3];
  expect([shown(), mgr.refreshReminder(), mgr.parkLevel]).toEqual([[2, 4, 1, 3], false, 2]);
});

describe('a park with five habitats and a store', () => {
  // The order gives the places: the lobby is 0, the habitats of species 1 to 5 stand at 1 to 5,
  // and the store at 6. The habitats have levels 4, 2, 1, 2 and 2, so the one at 3 is the lowest.
  const start = () =>
    pursue(8, [
      habitat({ [vorn(1, 3)]: 1 }, {}, { level: 4 }),
      ...[2, 3, 4, 5].map((species) => habitat({ [vorn(species)]: 1 }, {}, { level: species === 3 ? 1 : 2 })),
      { type: BuildingType.store, level: 6 },
    ]);

  // Each row ends with the progress and the goal. For many habitats, levels 4, 2, 1, 2 and 2
  // against a wanted level of 2 make four, of the five asked for.
  it.each([
    ['species', target(ParkTargetType.VornType, 3), [5, 3]],
    ['a vorn’s level', target(ParkTargetType.VornLv, vorn(1, 4)), [3, 4]],
    ['the lobby', target(ParkTargetType.LobbyLv, 5), [1, 5]],
    ['a habitat', target(ParkTargetType.HabitatLv, 9, 1), [4, 9]],
    ['a habitat that isn’t there', target(ParkTargetType.HabitatLv, 9, 6), [0, 9]],
    ['a store', target(ParkTargetType.StoreLv, 9, 0), [6, 9]],
    ['a store that isn’t there', target(ParkTargetType.StoreLv, 9, 1), [0, 9]],
    ['many habitats', target(ParkTargetType.MultiHabitatLv, 2, 5), [4, 5]],
    ['nothing', target(ParkTargetType.Null, 9), [0, 9]],
  ])('knows how far it is with %s', (_, row, progress) => {
    start();
    expect([getGoalValue(row), getGoalTargetNum(row)]).toEqual(progress);
  });

  // The last column is the place the park is at in the end; it stays 0 where a way only opens a
  // dialog.
  it.each([
    ['a new species', target(ParkTargetType.VornType, 9), 'LedgeChooseDlg', 0],
    ['a vorn that must be dug for', target(ParkTargetType.VornLv, vorn(1, 4)), 'LedgeChooseDlg', 0],
    ['the lobby', target(ParkTargetType.LobbyLv, 5), '', 0],
    ['a habitat', target(ParkTargetType.HabitatLv, 9, 2), '', 2],
    ['a habitat whose species must be dug for', target(ParkTargetType.HabitatLv, 9, 6), 'LedgeChooseDlg', 0],
    ['a store', target(ParkTargetType.StoreLv, 9, 0), '', 6],
    ['no store that isn’t there', target(ParkTargetType.StoreLv, 9, 1), 'MissionDlg', 0],
    ['the lowest of many habitats', target(ParkTargetType.MultiHabitatLv, 9, 2), '', 3],
  ])('leads to %s', (_, row, screens, place) => {
    start();
    // The mission screen is open to begin with. A way that leads somewhere takes it away, while
    // the store that isn't there must leave it standing.
    DlgMgr.fetchDlg(MissionDlg);
    ParkTargetMgr.me.goToComplete(row);
    pass(1);
    // Some ways also pop a tip, which would show up among the open screens.
    const open = openScreens().replace(/ ?LittleTipsDlg/, '');
    expect([open, VornPark.me.curBuildingIndex]).toEqual([screens, place]);
  });

  it.each([
    ['passes a habitat that waits for a bigger vorn while another can rise', 2, 2],
    ['leads to the first that waits when none can rise', 1, 1],
  ])('%s', (_, size, place) => {
    // The third habitat has reached 21 already, so the choice is between the first two, both at
    // 20. With size 2 the second can rise and is taken, though it comes later; with size 1 neither
    // can, and the first wins.
    pursue(50, [
      habitat({ [vorn(1)]: 1 }, {}, { level: 20 }),
      habitat({ [vorn(2, size)]: 1 }, {}, { level: 20 }),
      habitat({ [vorn(3)]: 1 }, {}, { level: 21 }),
    ]);
    ParkTargetMgr.me.goToComplete(target(ParkTargetType.MultiHabitatLv, 21, 3));
    pass(1);
    expect(VornPark.me.curBuildingIndex).toBe(place);
  });

  it('opens the habitat where two vorns can be merged', () => {
    // Two of the lowest vorn can be merged, which goes before reviving and digging.
    pursue(0, [habitat({ [vorn(1)]: 2 })]);
    ParkTargetMgr.me.goToComplete(target(ParkTargetType.VornLv, vorn(1, 2)));
    expect(openScreens()).toBe('HabitatDlg');
  });
});

it('announces the function with the lowest level to come, the last of several', () => {
  pursue(2);
  Cfg.ParkTargetCfg.showUnlockedFuncs = ['boom', 'sign', 'dailyMission'].map((name) => ({ name, banner: name }));
  Cfg.FuncList.dailyMission.condition = { parkLevel: 5 };
  const next = () => ParkTargetMgr.me.getNextFunc()?.name;
  const names = [next()];
  // The level is the number of claimed targets. At 2, dailyMission with its level 5 is next; at 5
  // it has been reached and boom follows; at 8 nothing is left and the answer is undefined.
  for (const level of [5, 8]) {
    ParkTargetMgr.me.completeArr = Array.from({ length: level }, (_, i) => i + 1);
    names.push(next());
  }
  expect([names, ParkTargetMgr.me.getBanner('boom')]).toEqual([['dailyMission', 'boom', undefined], 'boom']);
});

it('brings what a level brings after a second, also where its screen can’t be fetched', () => {
  pursue(0);
  let answer: Handler;
  // Keeps the callback instead of loading, so the screen stays on its way until the test answers.
  vi.spyOn(loader, 'load').mockImplementation((_, done) => void (answer = done as Handler));
  const levelUp = vi.fn();
  ParkTargetMgr.me.on(ParkTargetMgr.Event_ParkLevelUp, null, levelUp);
  DlgMgr.fetchDlg(ParkLevelDlg);
  pass(0.9);
  expect(levelUp).not.toHaveBeenCalled();
  pass(0.2);
  // Now 1.1 seconds have passed, and false reports a failed load. The event must have come exactly
  // once, neither lost with the screen nor sent a second time.
  answer!.runWith(false);
  expect([levelUp.mock.calls.length, openScreens()]).toEqual([1, '']);
});

describe('the screen', () => {
  const cell = (dlg: MissionDlg, i: number) => find(dlg, 'ParkMissionCom/list').asList!.children[i].asCom!;
  const open = () => {
    DlgMgr.fetchDlg(MissionDlg);
    pass(1);
    return DlgMgr.getDlg(MissionDlg)!;
  };

  it('pays a purse at the old level, raises the level, and brings the next group after the fourth', () => {
    pursue(3, [habitat({ [vorn(1, 2)]: 1 }, {}, { level: 5 })]);
    // Leaves 1 as the only open target of its group, so that claiming it lifts the level from 3 to
    // 4 and brings on 5 to 8.
    ParkTargetMgr.me.completeArr = [2, 3, 4];
    const levelUp = vi.spyOn(DlgMgr, 'fetchDlg');
    const dlg = open();
    TableServer.missionTable.getMission(1)!.reward.formString(`${ItemBag.MoneyBagId},4`);
    // Worked out before the click, while the old level still holds, since the claim itself raises
    // it.
    const worth = ItemBag.me.goldCoinPartToNum(4);
    const state = () => cell(dlg, 0).getController('state')!.pageName;
    expect(state()).toBe('未领取');
    cell(dlg, 0).event('click');
    // The second click must neither pay again nor add 1 to the claimed targets twice.
    cell(dlg, 0).event('click');
    expect([PendingCredits.all, ParkTargetMgr.me.completeArr]).toEqual([
      [{ id: ItemBag.MoneyId, num: worth }],
      [2, 3, 4, 1],
    ]);
    // The spy still calls the real method, and opening the mission screen went through it too,
    // hence the filter by type.
    expect(levelUp.mock.calls.filter(([type]) => type === ParkLevelDlg)).toHaveLength(1);
    pass(2);
    expect([0, 1, 2, 3].map((i) => cell(dlg, i).getChild('desc')!.text)).toEqual(
      ParkTargetMgr.me.getCurShowListConf().map(({ desc }) => desc),
    );
    // Sorted because the order depends on what pays. sort compares as strings, which is fine for
    // single digits. An alpha of 1 means the last cell has fully faded in.
    expect([shown().sort(), cell(dlg, 3).alpha]).toEqual([[5, 6, 7, 8], 1]);
  });

  it('keeps the missions of the day shut until their level, and opens the tab at once', () => {
    pursue(3);
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(() => {});
    const dlg = open();
    const tab = dlg.GetButton('rightToggle')!;
    const seen = () => [dlg.rootComponent.getController('toggle')!.pageName, tab.selected, tab.greyed];
    tab.fireClick();
    // The click must leave the tab unselected and the page on the left; the tip names the level
    // that is needed.
    expect([seen(), tip.mock.calls]).toEqual([['left', false, true], [['公园等级达到4级解锁']]]);
    // Unlocks by name while the park level stays 3, and the dialog that is already open has to
    // take it in.
    FuncMgr.me.unlockFunc('dailyMission');
    tab.fireClick();
    expect(seen()).toEqual(['right', true, false]);
  });
});
