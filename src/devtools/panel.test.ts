/*
 * Tests the developers' panel by pressing its buttons: who can open it, the order of the buttons,
 * what they do to the stored data, and the switches of a battle. Buttons are found by the title
 * they show, so a changed label breaks these tests. The debug level and the server's mark are
 * global settings that decide whether the panel opens, so they are set before each test and put
 * back after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BattleMgr } from '../battle/BattleMgr';
import { BattleBuffName } from '../battle/fight/buffs';
import { SoldierCamp } from '../battle/fight/kinds';
import { fightSwitchSlot } from '../battle/services';
import { enterField, openBattles, press } from '../battle/view/fixture';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { AppSetting, DebugLevel } from '../foundation/AppSetting';
import { GameDataKey } from '../foundation/storageKeys';
import { UiRoot } from '../kit/UiRoot';
import { StorageEntry } from '../link/store/StorageEntry';
import { vorn } from '../park/dialogs/fixture';
import { MainDlg } from '../park/home/MainDlg';
import { homeDoorSlot } from '../park/home/services';
import { SevenDayLoginMgr } from '../progression/calendar/SevenDayLoginMgr';
import { pursue } from '../progression/fixture';
import { ParkTargetMgr } from '../progression/targets/ParkTargetMgr';
import { DlgMgr } from '../ui/DlgMgr';
import { LogDlg } from '../ui/dialogs/LogDlg';
import { pass } from '../ui/fixture';
import { BattleGMPanel } from './BattleGMPanel';
import { fightSwitches } from './fillings';
import { GMDlg } from './GMDlg';

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // At this level the panel opens even for a player without the server's mark.
  AppSetting.innerDebugLevel = DebugLevel.Test;
});
afterEach(() => {
  // A test that fails in the middle of a battle would otherwise leave it to the next one.
  BattleMgr.me.endBattle();
  AppSetting.innerDebugLevel = DebugLevel._Auto;
  AppSetting.onlineGm = false;
  vi.restoreAllMocks();
});

function open(): GMDlg {
  DlgMgr.fetchDlg(GMDlg);
  // Holds a dialog only while the settings let the panel open.
  return DlgMgr.getDlg(GMDlg)!;
}
/**
 * Fetches the panel at each call, so the titles are those of that moment.
 */
const buttons = () =>
  open()
    .GetList('list')!
    .children.map((cell) => cell.asButton!);
/**
 * Presses the first button with this title. For the action listed twice, that is the one at index
 * 35, not 37.
 */
const run = (label: string) =>
  buttons()
    .find(({ title }) => title === label)!
    .fireClick();

// After the name come the debug level, the server's mark and whether the panel should open. Either
// the mark or a test build is enough.
it.each([
  ['a player', DebugLevel.Release, false, false],
  ['a player under review', DebugLevel.Review, false, false],
  ['a developer whom the server has marked', DebugLevel.Release, true, true],
  ['whoever has a test build', DebugLevel.Test, false, true],
])('opens for %s: %#', (_, level, isMarked, opens) => {
  pursue();
  AppSetting.innerDebugLevel = level;
  AppSetting.onlineGm = isMarked;
  DlgMgr.fetchDlg(GMDlg);
  expect(Boolean(DlgMgr.getDlg(GMDlg))).toBe(opens);
});

it('has its buttons in their order', () => {
  pursue();
  const labels = buttons().map(({ title }) => title);
  // Samples a few positions: 33 has a label that is worked out on opening, and 37 is the second
  // place of the action listed twice.
  expect([labels.length, labels[0], labels[17], labels[33], labels[37]]).toEqual([
    39,
    'open debug',
    '增加沃恩',
    '开启游客产生',
    '一键各等级沃恩',
  ]);
});

const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);
const power = () => RpcServer.powerData.curPower;
const loginDays = () => SevenDayLoginMgr.me.loginDays;

// The middle column is a function, because the value has to be read after the press. The last row
// finds its label only if visitors were switched off beforehand, so the press turns the flag from
// true to false.
it.each<[string, () => unknown, unknown]>([
  ['金币加999999', coins, 999_999],
  ['金币清空', coins, 0],
  ['增加炸弹', () => ItemBag.me.getItemNum(4), 100],
  ['清空体力', power, 0],
  ['加体力', power, 99],
  ['清空7日登陆数据', loginDays, 1],
  ['添加骰子', () => StorageEntry.today.getValue(GameDataKey.DiceNum), 999],
  ['开启游客产生', () => StorageEntry.remote.getValue(GameDataKey.CloseCustomerBorn), false],
])('does what "%s" says', (label, read, expected) => {
  pursue(10);
  run(label);
  expect(read()).toEqual(expected);
});

it('raises the park, by one level or to the highest', () => {
  // Starts the park at level 3, so one step up gives 4.
  pursue(3);
  run('升一级');
  expect(ParkTargetMgr.me.parkLevel).toBe(4);
  run('一键满级');
  expect(ParkTargetMgr.me.parkLevel).toBeGreaterThan(20);
});

it('opens the console on the screen, now and at each start, until it is pressed again', () => {
  pursue();
  // Reading also fetches the panel again through buttons(), after the dialog and the stored value
  // have been looked up.
  const read = () => [Boolean(DlgMgr.getDlg(LogDlg)), StorageEntry.local.getValue('console'), buttons()[0].title];
  run('open debug');
  expect(read()).toEqual([true, true, 'close debug']);
  run('close debug');
  // Lets time pass before the console dialog is expected to be gone.
  pass(1);
  expect(read()).toEqual([false, false, 'open debug']);
});

it('clears the screen but for itself, and leaves a way back', () => {
  pursue();
  // The button left on the screen opens the panel through this slot, so it has to be filled.
  homeDoorSlot.fill({ developerPanel: () => DlgMgr.fetchDlg(GMDlg) });
  DlgMgr.fetchDlg(MainDlg);
  run('隐藏所有界面');
  // The main dialog is still there, only invisible.
  expect([DlgMgr.getDlg(MainDlg)!.visible, DlgMgr.getDlg(GMDlg)!.visible]).toEqual([false, true]);
  DlgMgr.closeDlg(GMDlg);
  pass(1);
  // It was added to the root last, so it is the last child.
  const wayBack = UiRoot.inst.children.at(-1)!.asButton!;
  wayBack.fireClick();
  expect(DlgMgr.getDlg(GMDlg)).not.toBeNull();
  // The root outlives the test, and the button would stay on it.
  wayBack.dispose();
  homeDoorSlot.fill(null);
});

it('turns a battle: what one switch does stays when another goes off', () => {
  fightSwitchSlot.fill(fightSwitches);
  openBattles({ [vorn(1, 6)]: 3 });
  DlgMgr.fetchDlg(MainDlg);
  const field = enterField();
  const panel = DlgMgr.getDlg(BattleGMPanel)!;
  // One press turns invincibility on, two presses turn the huge damage on and off again. The
  // second switch must not take the first one's buff along.
  for (const name of ['myInvincible', 'myHuge', 'myHuge']) press(panel, name);
  press(field, 'bottomPart/chooseBtn');
  const own = BattleMgr.me.battleground!.battleHelper.getSameCompsVorn(SoldierCamp.friend);
  const { Invincible, HugeHurt } = BattleBuffName;
  expect(own.map((unit) => [unit.hasBuff(Invincible), unit.hasBuff(HugeHurt)])).toEqual(own.map(() => [true, false]));
  // Needed beside the check above, which would also pass with an empty list.
  expect(own.length).toBe(3);
  BattleMgr.me.endBattle();
  // Ending the battle closes the panel through the filled slot, so the slot may be emptied only
  // afterwards.
  expect(DlgMgr.getDlg(BattleGMPanel)).toBeNull();
  fightSwitchSlot.fill(null);
});
