/*
 * Runs the clock second by second and counts how often the hand shows up at the mission button.
 * Each test starts a park with a reward waiting, and opens or closes MissionDlg to send the player
 * away from home and back.
 */
import { expect, it } from 'vitest';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, habitat, vorn } from '../../park/dialogs/fixture';
import { MainDlg } from '../../park/home/MainDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { pursue } from '../fixture';
import { GuideMgr } from '../guides/GuideMgr';
import { MissionDlg } from '../missions/MissionDlg';
import { GoalHand } from './GoalHand';

const minute = 60;

/** Somebody who has a reward to claim comes home, that long after the first start. */
function start(age: number): void {
  pursue(0, [habitat({ [vorn(1)]: 1 })], { guidesSeen: false });
  // The time is in seconds and must be stored before GoalHand starts, because start does nothing
  // for a park that is too old.
  StorageEntry.remote.setValue(GameDataKey.UserRegTime, Date.now() / 1000 - age);
  DlgMgr.fetchDlg(MainDlg);
  GoalHand.start();
}

const isPointing = () => find(DlgMgr.getDlg(MainDlg)!, 'missionBtn/hand').visible;

/** How often the hand comes in that time. */
function count(seconds: number): number {
  // Only a change from hidden to visible counts. A hand that is already there at the beginning, or
  // stays for several seconds, adds nothing.
  let [times, was] = [0, isPointing()];
  for (let left = seconds; left > 0; left -= 1) {
    pass(1);
    if (isPointing() && !was) times += 1;
    was = isPointing();
  }
  return times;
}

// The waits of 2, 20 and 40 seconds add up to 62, so five minutes hold all three, and after the
// third no further wait ends. At 31 minutes the park is past the limit of 30.
it.each([
  ['a newcomer a few times', 5 * minute, 3],
  ['nobody whose park is older', 31 * minute, 0],
])('points %s at a reward that waits', (_, age, times) => {
  start(age);
  expect(count(5 * minute)).toBe(times);
});

it('waits while the player is elsewhere, and makes room for a guide', () => {
  start(0);
  DlgMgr.fetchDlg(MissionDlg);
  expect(count(minute)).toBe(0);
  DlgMgr.closeDlg(MissionDlg);
  // The minute away didn't count, so the first wait of 2 seconds only begins now.
  expect(count(10)).toBe(1);
  GuideMgr.me.startGuide(Cfg.GuideName.Login);
  expect(isPointing()).toBe(false);
  expect(count(minute)).toBe(0);
});

it('comes soon for somebody who is hardly ever at home, after the word of a vorn that can be revived', () => {
  start(0);
  DlgMgr.fetchDlg(MissionDlg);
  pass(minute);
  DlgMgr.closeDlg(MissionDlg);
  const { bottomComp } = DlgMgr.getDlg(MainDlg)!;
  bottomComp.playVornRevive();
  while (bottomComp.isTellingRevival) {
    expect(isPointing()).toBe(false);
    // Steps shorter than a second, so that the loop ends close to the end of the telling and the 3
    // seconds after it suffice for the first wait.
    pass(0.1);
  }
  expect(count(3)).toBe(1);
});

it('comes again for somebody who left before he could notice it', () => {
  start(0);
  // Stops as soon as the hand is there, so the player leaves before the 2 seconds it takes to
  // notice it.
  while (!isPointing()) pass(1);
  DlgMgr.fetchDlg(MissionDlg);
  pass(minute);
  expect(isPointing()).toBe(false);
  DlgMgr.closeDlg(MissionDlg);
  // It comes at once, long before the second wait of 20 seconds is over. This time he stays 5
  // seconds, which counts as having noticed it, so the next return brings nothing.
  expect(count(5)).toBe(1);
  DlgMgr.fetchDlg(MissionDlg);
  pass(minute);
  DlgMgr.closeDlg(MissionDlg);
  expect(count(5)).toBe(0);
});
