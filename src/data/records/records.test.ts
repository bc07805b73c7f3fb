/*
 * Checks how the dig, function and expedition records behave while a player is logged in. A fresh
 * log-in precedes each test, and what a test needs beyond that it writes through the records
 * themselves, through pushed messages or through a second log-in with old data. Results are then
 * read on up to three sides: the getters, the events that were heard, and the player as he would
 * be saved. The tables come from Cfg, so a test that needs other numbers edits them and makes a
 * new TableServer before it asks.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Cfg } from '../../foundation/Cfg';
import { StorageEntry } from '../../link/store/StorageEntry';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { logIn, savedPlayer } from '../fixture';
import { parkTargetSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import type { ExplorerTeamVO, ExplorerVO } from './ExploreData';
import { RpcServer } from './RpcServer';

// `void` matters because Vitest takes a function that a `beforeEach` hook returns for its cleanup;
// so nothing that `logIn` may return is passed on.
beforeEach(() => void logIn());
afterEach(() => vi.restoreAllMocks());

describe('digs', () => {
  it('raise the price of their level and are counted, today’s and all', () => {
    // The spy is set before the first dig, since the test expects one single refresh for all five
    // digs.
    const refresh = vi.spyOn(NotifyMgr.me, 'invalidNode');
    const heard: unknown[][] = [];
    RpcServer.digData.on('dig_count_change', null, (...args) => heard.push(args));
    Cfg.Tables.digLevel[1][1] = 100;
    new TableServer();
    const prices = [1, 2, 3, 4, 5].map(() => {
      RpcServer.me!.syncMsg('Dig', 'digCount', 1);
      return RpcServer.digData.getStageNextCost(1);
    });
    // The steps are 15, 15, 15, 15 and then 16, so a price that simply grows by 15 from 100 would
    // fail at the last dig.
    expect(prices).toEqual([115, 130, 145, 160, 176]);
    // One counted dig is heard twice, first with the new count and then with no argument, so two
    // digs make these four calls.
    expect(heard.slice(0, 4)).toEqual([[1], [], [2], []]);
    expect(refresh.mock.calls).toEqual([[NotifyNodeID.digEnter]]);
    const { allDigCount, dayDigCount } = RpcServer.digData;
    expect([allDigCount, dayDigCount, RpcServer.digData.getDigCountByStage(2)]).toEqual([5, 5, 0]);
  });

  // With the park at level 2, the needed levels 1, 3 and 2 leave the second dig level closed. The
  // count stops there and gives 1, although the third level, asked for by itself, is open.
  it('are open up to the first closed level', () => {
    for (const [row, unlockLv] of [1, 3, 2].entries()) Cfg.Tables.digLevel[row + 1][3] = unlockLv;
    new TableServer();
    parkTargetSlot.fill({ parkLevel: () => 2 });
    const { digData } = RpcServer;
    expect(digData.unlockLevelNum()).toBe(1);
    expect([1, 2, 3].map((level) => digData.checkLvUnlock(level))).toEqual([true, false, true]);
  });

  // The nested map from the log-in counts '0-1' as inset although its value is false. A false that
  // arrives by message stays false, and a position never mentioned stays undefined.
  it('remember what is inset; in the map of old players, being there is enough', () => {
    logIn({ _SSDDig: { FossilPosInset: { 10011: { 20011: { '0-1': false } } } } });
    const { digData } = RpcServer;
    RpcServer.me!.syncMsg('Dig', 'fossilPosInset', { vorn: 10011, fossil: 20011, pos: '0-2', inset: false });
    digData.setVornFossilPosIsInset(10011, 20011, '0-3');
    const isInset = (pos: string) => digData.getVornFossilPosIsInset(10011, 20011, pos);
    expect(['0-1', '0-2', '0-3', '0-4'].map(isInset)).toEqual([true, false, true, undefined]);
    expect(savedPlayer()._SSDDig).toHaveProperty('FossilPosInset-10011-20011-0-3', true);
  });

  // Pool 0 leaves no trace in the save and pool 4 answers undefined, while the null inside pool 3
  // is kept as it is.
  it('introduce an item once, and know three pools', () => {
    const { digData } = RpcServer;
    for (const item of [14, 14, 2]) digData.synDigItemDescPopde(item);
    digData.setGotFragmentsById(0, {});
    digData.setGotFragmentsById(3, { 1: null });
    expect(savedPlayer()._SSDDig).toEqual({ DigNewItemDesc: [14, 2], GotFragmentsPool3: { 1: null } });
    expect(digData.getGotFragmentsById(4)).toBeUndefined();
  });
});

it('functions open once, for their name and their entry alike', () => {
  const { funcData } = RpcServer;
  const opened = vi.fn();
  funcData.on('unlock', null, opened);
  // Asking whether a function is locked must not write anything, hence the undefined record beside
  // the answer.
  expect([funcData.isFuncLocked('battle'), savedPlayer()._SSDFunc]).toEqual([true, undefined]);
  funcData._internal_unlockFunc({ name: 'battle' });
  funcData._internal_unlockFunc('battle');
  expect(opened.mock.calls).toEqual([['battle']]);
  expect([funcData.isFuncOpen('battle'), funcData.isFuncOpen({ name: 'battle' })]).toEqual([true, true]);
  expect(savedPlayer()._SSDFunc).toEqual({ Unlocked: { battle: true } });
});

describe('expeditions', () => {
  const explorer = (id: number): ExplorerVO => ({ id, time: 0, teamID: 1, quality: 1, buffId: 1 });
  const team = (id: number, level: number): ExplorerTeamVO => {
    return { id, members: [], startTime: 0, endTime: 9, rwdGeted: false, level, rwds: [] };
  };

  it('take slots and leave nothing behind', () => {
    const { exploreData } = RpcServer;
    for (const slot of [2, 1, 3]) exploreData.setExploreTeamUnlocked(slot);
    for (const out of [team(2, 4), team(1, 4)]) exploreData.setExploreTeam(out);
    expect([exploreData.unlockedTeamsId, exploreData.restTeamNum]).toEqual([[1, 2, 3], 1]);
    // The level is asked for as text though the team holds a number, and of two teams at level 4
    // the answer is team 1, which was set last.
    expect(exploreData.getExploreTeamByLevel('4')?.id).toBe(1);
    exploreData.removeExploreTeam(1);
    expect([exploreData.getExploringTeamIds(), exploreData.restTeamNum]).toEqual([[2], 2]);
  });

  it('free explorers, and let them go', () => {
    const { exploreData } = RpcServer;
    const changed = vi.fn();
    exploreData.on('explorer_change', null, changed);
    for (const id of [1, 2]) exploreData.setExplorer(explorer(id));
    exploreData.explorerQuitTeam(2);
    exploreData.explorerQuitTeam(7);
    exploreData.removeExplorer(1);
    // Five calls change or try to change explorers, one of them for an id that nobody has, yet
    // three events are expected.
    expect(changed).toHaveBeenCalledTimes(3);
    const { teamID: _, ...free } = explorer(2);
    expect(exploreData.myExplorers).toEqual([free]);
    expect(savedPlayer()._SSDExplore).toEqual({ MyExplorer: { 2: free } });
  });

  it('are counted, today’s and all', () => {
    const { exploreData } = RpcServer;
    const counted = vi.fn();
    exploreData.on('explore_count', null, counted);
    exploreData.exploreCount = 5;
    // Raising today's number leaves the total at 5; the two are counted apart. Setting today's
    // number to the 1 it already has is not heard again.
    exploreData.exploreCountToday += 1;
    exploreData.exploreCountToday = 1;
    expect([exploreData.exploreCount, counted.mock.calls]).toEqual([5, [[1]]]);
    expect(StorageEntry.today.getValue('ExploreCount')).toBe(1);
  });
});
