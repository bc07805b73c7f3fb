/*
 * Checks how functions open by park level, how the popup tells of them, and how their guides
 * follow. `pursue` builds the player and the manager, `rise` lifts the level, and `confirm` clicks
 * through the popup. `listen` must be called after `pursue`, since it subscribes to the manager
 * built there. Guides move on with timers, so `pass` lets time go by before their state is read.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { VornChooseDlg } from '../../dig/revival/VornChooseDlg';
import { VornPuzzleDlg } from '../../dig/revival/VornPuzzleDlg';
import { Cfg } from '../../foundation/Cfg';
import { openScreens, vorn } from '../../park/dialogs/fixture';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { pass } from '../../ui/fixture';
import { pursue } from '../fixture';
import { GuideMgr } from '../guides/GuideMgr';
import { MissionDlg } from '../missions/MissionDlg';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { FuncMgr } from './FuncMgr';
import { FuncOpenDlg } from './FuncOpenDlg';

/** What the functions tell, in its order: "+" opened, "!" the player knows. */
function listen(): string[] {
  const heard: string[] = [];
  FuncMgr.me.on(FuncMgr.Event.Unlock, null, (name) => heard.push(`+${name}`));
  FuncMgr.me.on(FuncMgr.Event.UnlockComplete, null, (name) => heard.push(`!${name}`));
  return heard;
}

function rise(parkLevel: number): void {
  ParkTargetMgr.me.completeArr = Array.from({ length: parkLevel }, (_, i) => i + 1);
  // The manager compares levels when this event arrives, so the completed targets have to be in
  // place first.
  ParkTargetMgr.me.event(ParkTargetMgr.Event_ParkLevelUp, {});
}

const popup = () => DlgMgr.getDlg(FuncOpenDlg)!;
const confirm = () => popup().GetButton('ok')!.fireClick();

afterEach(() => vi.restoreAllMocks());

it('opens all that a level has reached, and tells of one after the other', () => {
  pursue(0);
  const heard = listen();
  rise(7);
  // `cdk` and `randomRwd` have no popup. They complete inside the manager's own handler, which
  // runs before the event is passed on, so "!" comes ahead of "+". The other three wait for the
  // player.
  expect(heard).toEqual(['!cdk', '+cdk', '+dailyMission', '+sign', '!randomRwd', '+randomRwd', '+knockEgg']);
  const titles: string[] = [];
  for (let left = 3; left > 0; left -= 1) {
    titles.push(popup().GetUIChild('name')!.text);
    confirm();
  }
  expect([titles, heard.slice(7)]).toEqual([
    ['每日任务', '七日签到', '砸金蛋'],
    ['!dailyMission', '!sign', '!knockEgg'],
  ]);
  // Nothing opens twice: the 7 entries from the first rise and the 3 confirmations stay at 10, and
  // no popup appears.
  rise(7);
  FuncMgr.me.unlockFunc('sign');
  expect([heard.length, openScreens()]).toEqual([10, '']);
});

it('tells a player who comes back of what has opened meanwhile', () => {
  // The functions are left locked on purpose, so the manager opens them by level while it is being
  // constructed.
  pursue(5, [], { knowsFunctions: false });
  expect([FuncMgr.me.isFuncOpen('sign'), popup().GetUIChild('name')!.text]).toEqual([true, '每日任务']);
  expect(() => new FuncMgr()).toThrow('FuncMgr constructed more than ONCE!');
});

it('counts all as told when the popup is tapped away', () => {
  pursue(0);
  const heard = listen();
  rise(5);
  // Closing reports the entry on screen and those still queued, in their order.
  popup().Close();
  expect(heard.slice(-2)).toEqual(['!dailyMission', '!sign']);
});

it('leads through the new functions one guide after the other, with the other screens closed', () => {
  pursue(0, [], { guidesSeen: false });
  for (const name of Object.keys(Cfg.GuideCfg)) {
    // Each guide is cut to a single step, so that one trigger further down ends it.
    if (Array.isArray(Cfg.GuideCfg[name])) Cfg.GuideCfg[name] = [{ type: 4 }];
  }
  const running = () => Object.values(Cfg.GuideName).filter((name) => GuideMgr.me.checkIsGuiding(name));
  rise(7);
  DlgMgr.fetchDlg(MissionDlg);
  confirm();
  expect(running()).toEqual([]);
  // This confirms the sign-in, which brings the `Login` guide. Going home closes the popup while
  // `knockEgg` still waits in it; that completes it too and puts its guide behind `Login`.
  confirm();
  pass(1);
  expect([running(), openScreens()]).toEqual([['Login'], '']);
  DlgMgr.fetchDlg(MissionDlg);
  GuideMgr.me.triggerNextGuide('Login', 0);
  // The mission screen is open when the guide ends, so the manager keeps checking after a delay
  // and leaves the screen alone. The next guide starts only once it is closed.
  pass(3);
  expect([running(), openScreens()], 'with something still to do there').toEqual([[], 'MissionDlg']);
  DlgMgr.closeDlg(MissionDlg);
  pass(2);
  expect(running()).toEqual(['KnockEgg']);
});

it('leads home from a skeleton, too, which shows the list again that it has hidden', () => {
  pursue(0, [], { guidesSeen: false });
  Cfg.GuideCfg.Login = [{ type: 4 }];
  rise(5);
  DlgMgr.fetchDlg(VornChooseDlg);
  pass(1);
  // The skeleton hides the list, and closing it brings the list back, so the way home has to close
  // both.
  VornPuzzleDlg.show(vorn(1));
  pass(1);
  confirm();
  confirm();
  pass(1);
  expect([GuideMgr.me.checkIsGuiding('Login'), openScreens()]).toEqual([true, '']);
});

it('waits with a guide until the player has ended what he is in the midst of', () => {
  pursue(0, [], { guidesSeen: false });
  Cfg.GuideCfg.Login = [{ type: 4 }];
  rise(5);
  // The message box can't be closed on the player's behalf. The guide waits, and the mission
  // screen behind it stays open as well.
  MessageBox.popYesNo('?');
  DlgMgr.fetchDlg(MissionDlg);
  confirm();
  confirm();
  pass(3);
  expect([GuideMgr.me.isGuiding, openScreens()]).toEqual([false, 'MessageBox MissionDlg']);
  DlgMgr.closeDlg(MessageBox);
  DlgMgr.closeDlg(MissionDlg);
  pass(2);
  expect(GuideMgr.me.checkIsGuiding('Login')).toBe(true);
});
