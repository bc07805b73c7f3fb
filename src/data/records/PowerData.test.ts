/*
 * Checks how stamina recovers, is spent and is saved, against a clock that the tests step by hand.
 * `start` logs in with a chosen save and hands back the record, so the clock and the park slot
 * must be set before it is called. The tests then compare points and remaining seconds as a pair,
 * and look into the saved player for the time at which stamina will be full.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { logIn, savedPlayer } from '../fixture';
import { parkTargetSlot } from '../services';
import { PowerData } from './PowerData';
import { RpcServer } from './RpcServer';

const now = 1_000_000;
let parkLevel: number;
let levelUp: () => void;

/** Up to 10 points, one in 300 seconds. */
const PowerCfg = { InitialValue: 8, RecoverTime: 300, MaxValue: 10, LevelAdd: 2 };

function start(curPowers?: number, lastTime = now): PowerData {
  logIn(curPowers === undefined ? {} : { _SSDPowerData: { curPowers, lastTime } }, { PowerCfg });
  return RpcServer.powerData;
}

const pass = (seconds: number) => frameClock.step(seconds * 1000);
const state = ({ curPower, recoverRemainTime }: PowerData) => [curPower, Math.round(recoverRemainTime)];

beforeEach(() => {
  frameClock.now = now * 1000;
  parkLevel = 0;
  // Has to be filled before the login, because the record registers its level listener here while
  // it syncs. Binding the listener to its caller lets a test run it as a plain `levelUp()`.
  parkTargetSlot.fill({
    parkLevel: () => parkLevel,
    onLevelUp: (caller, listener) => {
      levelUp = listener.bind(caller);
    },
  });
});
afterEach(() => vi.restoreAllMocks());

it('a new player has the first points, and gets the next after a period', () => {
  const power = start();
  expect(state(power)).toEqual([8, 300]);
  pass(299);
  expect(state(power)).toEqual([8, 1]);
  pass(1);
  expect(state(power)).toEqual([9, 300]);
  // One point is still missing at now + 300, and its period has just begun, so stamina is full 300
  // seconds later.
  expect(savedPlayer()).toMatchObject({
    _SSDPowerData: { curPowers: 9, lastTime: now + 300 },
    MaxPower: 10,
    MaxPowerTimeStamp: now + 600,
  });
});

describe('after time away', () => {
  // After 1000 seconds away, floor(1000 / 300) gives 3 points, so 2 becomes 5; the 100 seconds
  // left over count towards the next point, which leaves 200. A period that began in the future is
  // moved back to now.
  it.each([
    ['counts a part of a period', 2, -1000, [5, 200]],
    ['ends at the maximum', 2, -10_000, [10, 0]],
    ['leaves more than the maximum', 30, -10_000, [30, 0]],
    ['a clock that was set back takes nothing, and makes nobody wait', 2, 10_000, [2, 300]],
  ])('%s', (_, points, lastTime, expected) => {
    const power = start(points, now + lastTime);
    expect(state(power)).toEqual(expected);
    if (!expected[1]) return;
    pass(expected[1]);
    expect(state(power)).toEqual([expected[0] + 1, 300]);
  });

  // The host tells that the game is shown before the first frame has moved the clock.
  it('counts all of it when a hidden game comes back', () => {
    const power = start(2);
    power.checkOfflineRecover();
    // The end of the period brings all 3 points in this one step, so the check that follows finds
    // just 100 seconds and adds nothing.
    pass(1000);
    power.checkOfflineRecover();
    expect(state(power)).toEqual([5, 200]);
  });
});

it('spending starts a period only when none runs', () => {
  const power = start(10);
  const changed = vi.fn();
  power.on(PowerData.Event.NumChange, null, changed);
  expect([power.usePower(11), changed.mock.calls.length]).toEqual([false, 0]);
  // No period runs at the maximum, so these 100 seconds don't shorten the wait that the next
  // spending starts.
  pass(100);
  expect([power.usePower(), state(power)]).toEqual([true, [9, 300]]);
  pass(100);
  expect([power.usePower(2), state(power)]).toEqual([true, [7, 200]]);
  expect(changed).toHaveBeenCalledTimes(2);
  // Three points are missing: two whole periods and the 200 seconds left of the running one,
  // counted from now + 200.
  expect(savedPlayer()).toMatchObject({ MaxPowerTimeStamp: now + 200 + 2 * 300 + 200 });
});

it('gifts go beyond the maximum, and no period adds to them', () => {
  const power = start(9);
  const changed = vi.fn();
  power.on(PowerData.Event.NumChange, null, changed);
  // 9 + 60 is 69, 69 + 50 is cut to 99, and the last gift changes nothing and so sends no event.
  // The period that ran since 9 then ends without adding a point.
  for (const gift of [60, 50, 1]) power.addPower(gift);
  pass(300);
  expect([power.curPower, changed.mock.calls.length]).toEqual([99, 2]);
});

it('a higher park level makes room for more', () => {
  const power = start(10);
  const shown: number[] = [];
  power.on(PowerData.Event.NumChange, null, () => shown.push(power.maxPower));
  // The level must rise before the listener runs, which reads the new maximum: 10 + floor(2 / 2) =
  // 11.
  parkLevel = 2;
  levelUp();
  expect(shown).toEqual([11]);
  expect(state(power)).toEqual([10, 300]);
  expect(savedPlayer()).toMatchObject({ MaxPower: 11, MaxPowerTimeStamp: now + 300 });
  pass(300);
  expect(state(power)).toEqual([11, 0]);
});

it('purchases of today are told when their number changes', () => {
  const power = start();
  const counted = vi.fn();
  power.on(PowerData.Event.PowerBuyCount, null, counted);
  // The 0 equals the default and the second 1 repeats the first, so neither is told.
  for (const count of [0, 1, 1]) power.powerBuyCountToday = count;
  expect([power.powerBuyCountToday, counted.mock.calls]).toEqual([1, [[1]]]);
});
