/*
 * Tests what a dig may contain and what of it outlasts a restart: the deck of fossils, the chance
 * of a third one, collectibles, bombs and boards laid out by hand. A restart is played by calling
 * startDigging with the saved player. Several tests hand in damaged saves, which must neither stop
 * the game nor leave traces.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { savedPlayer } from '../data/fixture';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import type { DigStart } from '../data/records/SimuRpcProxy';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { setRandomSource } from '../foundation/random';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { DigFragmentMgr } from './DigFragmentMgr';
import { startDigging } from './fixture';
import { DigFragmentDlg } from './screen/DigFragmentDlg';

/**
 * The row itself and no copy: what a test assigns to it counts for the draws that follow.
 */
const levelRow = (level: number) => TableServer.digLevelTable.getDigLevel(level)!;

/** Digs, and takes home all fossils. */
function digAll(level: number): number[] {
  let found: number[] = [];
  // The callback runs before the function returns; otherwise found would still be empty.
  RpcServer.digData.askDig(level).then(({ fossil }: DigStart) => {
    found = fossil;
    RpcServer.digData.digReward(fossil, []);
  });
  return found;
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

afterEach(() => vi.restoreAllMocks());

it.each([1, 2, 3, 4, 5])('gives each fossil of level %i as often as the deck has it, also over a restart', (level) => {
  startDigging();
  const { pool1 } = levelRow(level);
  const counts = Object.fromEntries(pool1.map(({ id, num }) => [id, num]));
  const deck = pool1.reduce((sum, { num }) => sum + num, 0);
  // Further rounds show that a used-up deck starts again in full.
  for (let round = 0; round < 3; round += 1) {
    const got: Record<string, number> = {};
    for (let dig = 0; dig < deck; dig += 1) {
      // Only the first fossil of a dig counts against pool1. With 2 of one kind and 3 of another,
      // five digs must give exactly these numbers, in whatever order.
      const [first] = digAll(level);
      got[first] = (got[first] ?? 0) + 1;
      startDigging(savedPlayer());
    }
    expect(got).toEqual(counts);
    // The list of drawn fossils is dropped once the deck is through.
    expect(RpcServer.digData.gotFragments1).toEqual({ [level]: null });
  }
});

it('offers a third fossil sooner after a dig without any, as long as the board has room', () => {
  startDigging();
  // The throw stays the same throughout, so a different number of fossils can only come from the
  // record or the level row.
  setRandomSource(() => 0.7);
  expect(DigFragmentMgr.me.randomFossilByScene(1)).toHaveLength(2);
  // Two nulls report a dig in which neither fossil was completed.
  RpcServer.digData.digReward([null, null], []);
  expect(DigFragmentMgr.me.randomFossilByScene(1)).toHaveLength(3);
  // With this lower limit the third fossil no longer fits, although its chance is still raised.
  Object.assign(levelRow(1), { maxFragmen: 6 });
  expect(DigFragmentMgr.me.randomFossilByScene(1)).toHaveLength(2);
});

it.each([
  { what: 'more than the pool has', got: [{ id: 20011, num: 99 }] },
  { what: 'fossils of another table', got: [{ id: 29999, num: 99 }] },
  { what: 'nonsense', got: [{ id: 20011, num: 'x' }, null, 7] },
  { what: 'no list', got: 'all' },
])('digs on where the saved pool holds $what', ({ got }) => {
  // The damaged list is put in as the saved pool of level 1. The dig must drop it whole, so that
  // afterwards the pool holds just the new fossil.
  startDigging({ _SSDDig: { GotFragmentsPool1: { 1: got } } });
  const [first] = digAll(1);
  expect(RpcServer.digData.gotFragments1).toEqual({ 1: [{ id: first, num: 1 }] });
});

it('says that there is nothing to dig instead of searching an empty pool for ever', () => {
  startDigging();
  // The only entry has none left, so no draw could ever succeed. Level 99 below has no row at all.
  Object.assign(levelRow(1), { pool1: [{ id: 20011, num: 0 }] });
  const heard = vi.fn();
  DigFragmentMgr.me.randomEveryPos(1).then(heard);
  DigFragmentMgr.me.randomEveryPos(99).then(heard);
  expect(heard.mock.calls).toEqual([[null], [null]]);
});

it('hides collectibles only for those who know them', () => {
  const found = (...open: string[]) => {
    startDigging({}, { open });
    setRandomSource(() => 0.5);
    return DigFragmentMgr.me.randomCollects(1);
  };
  // With nothing open there are no collectibles. With only the first function open it is the fixed
  // free one, and with both the level's chance decides, which a throw of 0.5 misses until
  // collectProb is 1.
  expect(found()).toEqual([]);
  expect(found('collectionGet')).toEqual([Cfg.CollectionCfg.firstFreeCollection]);
  expect(found('collectionGet', 'collection')).toEqual([]);
  Object.assign(levelRow(1), { collectProb: 1 });
  expect(DigFragmentMgr.me.randomCollects(1)).toHaveLength(1);
});

it('uses no bomb that isn’t there', () => {
  startDigging();
  const mgr = DigFragmentMgr.me;
  ItemBag.me.addItem(mgr.boomItemId, 1);
  // Evaluated from left to right: asking for two takes nothing and leaves the one, which the next
  // call then uses up.
  expect([mgr.useBoom(2), mgr.boomNum, mgr.useBoom(), mgr.boomNum]).toEqual([false, 1, true, 0]);
});

it('comes back to a board that was left, and forgets one that can’t be laid out', () => {
  startDigging();
  const preset = Cfg.DigLevelCfg.spLevel1_1;
  const show = vi.fn();
  // Answers whether the saved board is still stored after the check.
  const restart = (saved: unknown) => {
    startDigging({ [GameDataKey.CurCfgLevel]: saved });
    vi.spyOn(DigFragmentDlg, 'resume').mockImplementation(show);
    DigFragmentMgr.me.checkCurCfgLevel();
    return StorageEntry.remote.getValue(GameDataKey.CurCfgLevel, null) !== null;
  };
  // Replaces only the top left cell, so that this cell alone decides whether the save is accepted.
  const withCell = (cell: unknown) => ({
    ...preset,
    distribution: [[cell, 0, 0, 0, 0], ...preset.distribution.slice(1)],
  });
  const damaged = [
    'spLevel1_1',
    { level: 99, cfg: preset },
    { level: 1 },
    { level: 1, cfg: { ...preset, fossils: [1] } },
    { level: 1, cfg: { ...preset, distribution: preset.distribution.slice(1) } },
    { level: 1, cfg: withCell({ type: 1, id: 5 }) },
    { level: 1, cfg: withCell({ type: 3, id: -5 }) },
    { level: 1, cfg: withCell({ type: 9 }) },
    { level: 1, cfg: withCell({ type: 0, stone: 77 }) },
  ];
  // An empty list means that each damaged save was removed.
  expect(damaged.filter(restart)).toEqual([]);
  expect(show).not.toHaveBeenCalled();
  DigFragmentMgr.me.startCfgLevel(1, preset);
  // Takes the save that startCfgLevel has just written, so writing and reading are tested
  // together.
  expect(restart(savedPlayer()[GameDataKey.CurCfgLevel])).toBe(true);
  expect(show.mock.calls.map(([dig]) => [dig.level, dig.ground])).toEqual([[1, preset]]);
  DigFragmentMgr.me.endCfgLevel();
  expect(savedPlayer()[GameDataKey.CurCfgLevel] ?? null).toBeNull();
});
