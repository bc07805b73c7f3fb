/*
 * Checks how the park level decides which dig levels are open and shown, and when the reminder
 * goes out.
 */
import { expect, it } from 'vitest';
import { RpcServer } from '../data/records/RpcServer';
import { TableServer } from '../data/tables/TableServer';
import { startDigging } from './fixture';
import { LedgeChooseMgr } from './LedgeChooseMgr';

// Two closed levels are shown beyond the open ones, capped at five: 1 + 2 gives 3, but 4 + 2 gives
// 5.
it.each([
  { parkLevel: -1, open: 0, shown: 2 },
  { parkLevel: 0, open: 1, shown: 3 },
  { parkLevel: 8, open: 3, shown: 5 },
  { parkLevel: 19, open: 4, shown: 5 },
  { parkLevel: 20, open: 5, shown: 5 },
])('at park level $parkLevel, $open dig levels are open and $shown shown', ({ parkLevel, open, shown }) => {
  startDigging({}, { parkLevel });
  const mgr = LedgeChooseMgr.me;
  expect([mgr.getUnlockNum(), mgr.getBlockShowNum()]).toEqual([open, shown]);
  const { digLevelDic } = TableServer.digLevelTable;
  expect(digLevelDic.values().filter(({ id }) => mgr.ledgeUnlocked(id))).toHaveLength(open);
  expect(mgr.ledgeUnlocked(undefined)).toBe(false);
});

it('points at levels where the player has never dug', () => {
  startDigging({}, { parkLevel: 3 });
  const mgr = LedgeChooseMgr.me;
  const dots = [1, 2].map((level) => {
    // Read before the dig is counted, so the three readings follow zero, one and two levels dug.
    const before = mgr.refreshReminder();
    RpcServer.digData.addOnceDigCount(level);
    return before;
  });
  expect([...dots, mgr.refreshReminder()]).toEqual([true, true, false]);
});
