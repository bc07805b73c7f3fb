/*
 * Runs chains from `TweenMgr` by moving time on with `pass`, then compares the target's values and
 * the calls of the done callback. Idle chains are shared across the module, so one test's
 * leftovers can reach the next. The last test queues events instead and sends them through a
 * dispatcher.
 */
import { expect, it, vi } from 'vitest';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { pass } from '../fixture';
import { SelfTriggerEvents } from './SelfTriggerEvents';
import { TweenMgr } from './TweenMgr';

it('plays one motion after the other, and then serves the next caller', () => {
  const [piece, done] = [{ x: 0, y: 0 }, vi.fn()];
  const chain = TweenMgr.get(piece, done).to({ x: 10 }, 100).to({ y: 10 }, 100);
  chain.start();
  pass(0.1);
  expect([piece, done.mock.calls.length]).toEqual([{ x: 10, y: 0 }, 0]);
  pass(0.1);
  expect([piece, done.mock.calls.length]).toEqual([{ x: 10, y: 10 }, 1]);
  // The chain went back by itself when it ended. Listed twice, it would answer both `get` calls
  // below.
  TweenMgr.recycle(chain);
  expect([TweenMgr.get(piece) === chain, TweenMgr.get(piece) === chain]).toEqual([true, false]);
});

it('begins anew in the middle, and forgets whom it was to tell', () => {
  const [piece, old, done] = [{ x: 0 }, vi.fn(), vi.fn()];
  const chain = TweenMgr.get(piece, old, false).to({ x: 100 }, 100).to({ x: 200 }, 100);
  chain.start();
  pass(0.06);
  chain.reset(piece, done, false).to({ x: 0 }, 60).start();
  pass(0.06);
  expect([piece.x, old.mock.calls.length, done.mock.calls.length]).toEqual([0, 0, 1]);
  // Kept by its owner: it stands at its end.
  chain.start();
  // The index is 1 with one step, so `start` finds no motion and tells `done` again.
  expect([done.mock.calls.length, TweenMgr.get(piece) === chain]).toEqual([2, false]);
});

it('leaves a chain alone that its owner starts anew at its end', () => {
  const piece = { x: 0 };
  const chain = TweenMgr.get(piece, () => {
    // At x = 10 a new tween runs before `start` decides on recycling, which would otherwise clear
    // it and leave x at 10.
    if (piece.x < 30) chain.reset(piece, null).to({ x: 99 }, 20).start();
  });
  chain.to({ x: 10 }, 20).start();
  pass(0.1);
  expect(piece.x).toBe(99);
});

it('sends events when it is time, each with its own values', () => {
  const [record, heard] = [new EventDispatcher(), vi.fn()];
  record.on('num', null, heard, ['num']);
  record.on('merged', null, heard, ['merged']);
  const queue = new SelfTriggerEvents();
  queue.thisObj = record;
  queue.pushEvents('num', [3, -1]);
  queue.pushEvents('merged', [4]);
  expect(heard).not.toHaveBeenCalled();
  queue.doEvent();
  // Values given to `on` come before the event's own.
  expect(heard.mock.calls).toEqual([
    ['num', 3, -1],
    ['merged', 4],
  ]);
});
