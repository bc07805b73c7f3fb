import { afterEach, describe, expect, it, vi } from 'vitest';
import { RpcServer } from '../data/records/RpcServer';
import { VornWhere } from '../data/records/VornSpeci';
import { ChapterBase } from '../data/tables/BattleTable';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { functionSlot } from '../park/services';
import { BattleMgr } from './BattleMgr';
import { startBattles } from './fixture';
import { battleScreenSlot } from './services';
import { UnseenField } from './UnseenField';

const grown = 10012;

afterEach(() => void vi.restoreAllMocks());

describe('who may fight', () => {
  it('lives in a habitat, is old enough or holy, and strong enough for the chapter', () => {
    startBattles({ 10011: 3, [grown]: 1, 10023: 2, 11001: 1 });
    Cfg.BattleCfg.minBattleLevel = 2;
    const ids = () => BattleMgr.me.getBattleVornInfo().map(({ vornBase }) => vornBase.id);
    expect(ids()).toEqual([grown, 10023, 10023, 11001]);
    Object.assign(BattleMgr.me.chapter, { vaildFights: BattleMgr.me.getBattleVornInfo()[0].fight });
    expect(ids()).toEqual([10023, 10023, 11001]);
  });

  it('is as hurt as it was today; of its kind, those who were hurt leave first', () => {
    startBattles({ [grown]: 3 });
    const all = BattleMgr.me.getBattleVornInfo();
    all[0].hp = 0;
    all[1].hasRevive = true;
    BattleMgr.me.saveBattleVornInfo(all);
    const today = () => BattleMgr.me.getBattleVornInfo().map(({ hp, maxHp, hasRevive }) => [hp / maxHp, hasRevive]);
    expect(today()).toEqual([
      [0, false],
      [1, true],
      [1, false],
    ]);
    RpcServer.vornData.transferVorn(grown, 1, VornWhere.Habitat, VornWhere.Nest);
    expect(today()).toEqual([
      [1, true],
      [1, false],
    ]);
  });
});

describe('a fallen fighter', () => {
  it('can be revived once a day, also when another of its kind has fallen again', () => {
    startBattles({ [grown]: 2 });
    const all = BattleMgr.me.getBattleVornInfo();
    Object.assign(all[0], { hp: 0, hasRevive: true });
    all[1].hp = 0;
    BattleMgr.me.saveBattleVornInfo(all);
    BattleMgr.me.revive(all[1]);
    const today = () => BattleMgr.me.getBattleVornInfo().map(({ isDead, hasRevive }) => [isDead, hasRevive]);
    expect(today()).toEqual([
      [true, true],
      [false, true],
    ]);
    frameClock.now += 24 * 3600 * 1000;
    expect(today()).toEqual([
      [false, false],
      [false, false],
    ]);
  });
});

describe('a won level', () => {
  // Two chapters of three levels.
  it.each([
    ['leads to the next one', [1, 1, 1], [1, 2, 2]],
    ['pays the first time only', [1, 0, 2], [1, 1, 2]],
    ['leads from the last one to the next chapter', [1, 2, 2], [2, 0, 0]],
    ['leaves the last chapter done for today', [2, 2, 2], [2, 3, 3]],
  ])('%s', (_, [chapterId, levelProgress, firstRewardProgress], after) => {
    startBattles({});
    const { battleTable } = TableServer;
    vi.spyOn(battleTable, 'getChapterByID').mockImplementation((id) => {
      return Number(id) <= 2 ? Object.assign(new ChapterBase(), { id, levels: [1, 2, 3] }) : undefined;
    });
    const { me } = BattleMgr;
    Object.assign(me, { chapterId, levelProgress, firstRewardProgress });
    const heard: number[] = [];
    me.on(BattleMgr.Event.levelPass, null, () => heard.push(me.levelProgress));
    me.levelPass();
    expect([me.chapterId, me.levelProgress, me.firstRewardProgress]).toEqual(after);
    expect([me.dayChallengeTimes, heard]).toEqual([1, [levelProgress]]);
  });
});

it('starts the chapter over on a new day, even when its level was chosen before midnight', () => {
  startBattles({ [grown]: 1 });
  battleScreenSlot.fill(new UnseenField());
  const { me } = BattleMgr;
  me.revertData();
  me.levelProgress = 3;
  me.saveEnemyInfo([undefined, 120, 0]);
  expect(me.getEnemyInfo()).toEqual([0, 120, 0]);
  me.revertData();
  expect(me.levelProgress).toBe(3);
  frameClock.now += 24 * 3600 * 1000;
  me.startBattle(4);
  expect([me.levelProgress, me.battleground!.levelId]).toEqual([0, 1]);
  expect(me.getEnemyInfo()).toEqual([undefined, undefined, undefined]);
});

it('waits for the player as long as somebody can fight', () => {
  startBattles({ [grown]: 1 });
  const { me } = BattleMgr;
  const waits = () => me.refreshReminder();
  expect(waits()).toBe(true);
  const all = me.getBattleVornInfo();
  all[0].hp = 0;
  me.saveBattleVornInfo(all);
  expect(waits()).toBe(false);
  me.revertMyself();
  functionSlot.fill(null);
  expect(waits()).toBe(false);
});
