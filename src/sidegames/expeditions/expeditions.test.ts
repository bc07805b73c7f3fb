/*
 * Checks expeditions from hiring to reward, first through `ExploreMgr` and the saved data, then by
 * pressing buttons on the screens. `start` sets up a player with fixed numbers and chosen
 * explorers, `send` puts a team on its way without the dispatch dialog, and `watchVideos` holds
 * back each promotion until the test ends it. Chance is pinned with `setRandomSource` where exact
 * results matter, and time moves with `pass`. Explorers get their ids from their place in the list
 * given to `start`, which is how the expected numbers can be traced.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { logIn, savedPlayer } from '../../data/fixture';
import { ItemBag } from '../../data/items/ItemBag';
import type { ExplorerTeamVO } from '../../data/records/ExploreData';
import { RpcServer } from '../../data/records/RpcServer';
import type { RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { Promise5T3 } from '../../foundation/Promise5';
import { setRandomSource } from '../../foundation/random';
import { TimeUtil } from '../../foundation/TimeUtil';
import { find, openScreens, play, read } from '../../park/dialogs/fixture';
import { GeneralRewardMuchDlg } from '../../park/home/GeneralRewardMuchDlg';
import { giftSlot } from '../../park/home/services';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import type { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { DispatchDlg } from './DispatchDlg';
import { ExploreDlg } from './ExploreDlg';
import { ExploreMgr } from './ExploreMgr';
import { ExplorerUpgradeDlg } from './ExplorerUpgradeDlg';
import { FireDlg } from './FireDlg';

const hour = 3600;

/** So long does an expedition take, so much do explorers help, and so much do they leave behind. */
function setNumbers(): void {
  // Overwrites the shared table, so that the sums in the tests hold whatever the table says. The
  // place in each list is the quality less one: kind 1 shortens the journey by 4 percent at
  // quality 1 and by 16 at quality 4, kind 2 adds 8 to 32 percent of coins.
  const { buff, quality } = Cfg.ExploreCfg;
  Object.assign(Cfg.ExploreCfg, { time: 4 * hour, reduceTime: 1, speedUpTimes: 5, memberCount: 5 });
  buff[0].bufferPer = [-4, -7, -11, -16];
  buff[1].bufferPer = [8, 14, 22, 32];
  [2, 5, 12, 30].forEach((diamonds, i) => void (quality[i].fireBack = diamonds));
}

/** A player whose explorers have these kinds and qualities, the first with the id 1; expeditions are open. */
function start(explorers: [buffId: number, quality: number][] = [], parkLevel = 21): ExploreMgr {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play([], { parkLevel });
  setNumbers();
  RpcServer.funcData._internal_unlockFunc('explore');
  explorers.forEach(([buffId, quality], i) => {
    RpcServer.exploreData.explorerHireTimes += 1;
    RpcServer.exploreData.setExplorer({ id: i + 1, time: 0, teamID: -1, quality, buffId });
  });
  return ExploreMgr.me;
}

function send(members: number[], { level = 1, seconds = 4 * hour, rwds = [] as RewardVO[] } = {}): ExplorerTeamVO {
  const { exploreData } = RpcServer;
  const startTime = TimeUtil.seconds;
  const team = { id: ExploreMgr.me.getFreeTeamID(), members, startTime, endTime: startTime + seconds, level, rwds };
  // Both sides have to agree: the members carry the id of the team, and the team lists its
  // members.
  for (const id of members) exploreData.setExplorer({ ...exploreData.getExplorer(id)!, teamID: team.id });
  return exploreData.setExploreTeam({ ...team, rwdGeted: false });
}

function open<D extends DlgBase>(type: new () => D): D {
  DlgMgr.fetchDlg(type);
  return DlgMgr.getDlg(type)!;
}

/** Every video is watched to its end as soon as `end` is called. */
function watchVideos(): { end(result?: FreePromoteResult): void } {
  const waiting: ((result: FreePromoteResult) => void)[] = [];
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => waiting.push((result) => resolve(result, FreePromoteWay.Adv, undefined))),
  );
  // Takes the oldest waiting promotion first. With none waiting `shift` gives undefined and the
  // call throws, which one test uses to prove that no video was started.
  return { end: (result = FreePromoteResult.Success) => waiting.shift()!(result) };
}

const ids = () => RpcServer.exploreData.myExplorers.map(({ id }) => id);

beforeEach(() => {
  // Collecting a team invalidates one of these nodes, so they are registered beforehand, with an
  // empty answer.
  const { exploreLedgeTag, explorerHireTag, explorerHireBtn } = NotifyNodeID;
  for (const id of [exploreLedgeTag, explorerHireTag, explorerHireBtn]) NotifyMgr.me.regNode(id, () => '');
});

afterEach(() => vi.restoreAllMocks());

describe('explorers', () => {
  it('come for free with the function, then those of the table, then by chance; ids are never used twice', () => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    play([], { parkLevel: 13 });
    const { exploreData, funcData } = RpcServer;
    const manager = ExploreMgr.me;
    expect(exploreData.exploreTeamUnlockedNum).toBe(0);
    funcData._internal_unlockFunc('explore');
    const { openFreeExplorers, reserveExplorers } = Cfg.ExploreCfg;
    // Just below 1, which makes a weighted draw land on its last entry; hence the last quality and
    // the last kind are expected at the end.
    setRandomSource(() => 0.9999);
    // The null adds one hire beyond those set out in the table, and that one is left to chance.
    const hired = [...reserveExplorers, null].map(() => {
      exploreData.explorerHireTimes += 1;
      const explorer = manager.randomExplorer();
      exploreData.setExplorer(explorer);
      return explorer;
    });
    const last = { quality: Cfg.ExploreCfg.quality.length, buffId: Cfg.ExploreCfg.buff.length };
    const expected = [...openFreeExplorers, ...reserveExplorers, last].map((one, i) => ({ id: i + 1, ...one }));
    expect(exploreData.myExplorers).toMatchObject(expected);
    expect(hired).toHaveLength(reserveExplorers.length + 1);
    expect(exploreData.explorerHireTimesToday).toBe(0);
  });

  it('get a team slot for each open dig level, up to the number in the table', () => {
    for (const [parkLevel, slots] of [
      [12, 0],
      [13, 1],
      [17, 2],
      [40, 3],
    ]) {
      start([], parkLevel);
      expect([parkLevel, RpcServer.exploreData.exploreTeamUnlockedNum]).toEqual([parkLevel, slots]);
    }
  });
});

describe('what a team brings home', () => {
  // A function, since the body of `describe` runs before a test has called `start`.
  const row = () => TableServer.digLevelTable.getDigLevel(1)!;
  const roll = (members: number[]) => ExploreMgr.me.getRewardArr({ members, level: 1 });

  it('is drawn kind by kind; equal things are one reward, and what can miss may be missing', () => {
    start();
    // With the source at 0 a draw hits whenever its chance is above zero. Of 150 diamond draws 100
    // are made and hit, and the other 50 add 50 * 40 / 100 = 20, together 120. The two fossils are
    // the same bone and become one reward of 2.
    Object.assign(row(), { exploreGoldCoinPart: 3, exploreDmdNumber: 150, exploreDmdProb: 40, exploreFossilNumber: 2 });
    setRandomSource(() => 0);
    const relic = Cfg.ExploreCfg.reward.collection[0].id;
    const skull = TableServer.vornTable.getVorn(row().existVorn[0])!.parts[0].id;
    // A hundred draws are made, the other fifty counted by their chance.
    expect(roll([])).toEqual(
      [
        [2, 120, 1],
        [11, 3, 1],
        [skull, 2, 2],
        [relic, 1, 1],
        [12, 1, 1],
        [5, 1, 1],
      ].map(([id, number, type]) => ({ id, number, type, log: '' })),
    );
    // Now each draw comes out as 99 and misses at 40 percent, but the 20 diamonds that are merely
    // reckoned remain; coins need no luck.
    setRandomSource(() => 0.9999);
    expect(roll([])).toMatchObject([
      { id: 2, number: 20 },
      { id: 11, number: 3 },
    ]);
  });

  it('grows with the members: coins by percent, chances by points', () => {
    start([
      [2, 1],
      [3, 4],
      [2, 2],
    ]);
    Object.assign(row(), { exploreGoldCoinPart: 10, exploreDmdNumber: 1, exploreDmdProb: 40, exploreFossilNumber: 0 });
    // A draw in percent comes out as 50, so a chance of 40 for the diamond is not enough. Explorer
    // 2, of kind 3 and quality 4, must add more than 10 points for it to hit.
    setRandomSource(() => 0.5);
    // Explorers 1 and 3 bring 8 and 14 percent: 10 * 122 / 100 = 12.2. Nobody has the id 99, and
    // it counts for nothing.
    expect(roll([1, 3, 99])).toMatchObject([{ id: 11, number: 12.2 }]);
    expect(roll([1, 2])).toMatchObject([
      { id: 2, number: 1 },
      { id: 11, number: 10.8 },
    ]);
  });

  it('holds the items of the New Year apart, while they can be earned', () => {
    start();
    giftSlot.fill({ checkActivityIntime: (activity) => activity === Cfg.ActivityCfg.newYear });
    Object.assign(Cfg.ExploreCfg.newYearOutput, { confNum: 3, prop: 100, ids: [ItemBag.DiamondId] });
    setRandomSource(() => 0);
    const diamonds = roll([]).filter(({ id }) => id === ItemBag.DiamondId);
    // Two entries with the same id: those of the level, then three from the event at 100 percent.
    expect(diamonds.map(({ number }) => number)).toEqual([row().exploreDmdNumber, 3]);
  });

  it('is still there after a reload, fractions of a coin part included', () => {
    start([[1, 1]]);
    const rwds = [{ id: ItemBag.MoneyBagId, number: 3.45, type: 1, log: '' }] as RewardVO[];
    send([1], { rwds });
    logIn(savedPlayer());
    expect(RpcServer.exploreData.getExploreTeamByLevel(1)!.rwds).toEqual(rwds);
  });
});

describe('a speed-up', () => {
  it.each([
    { left: 3 * hour, after: 2 * hour, finished: 0 },
    { left: hour, after: 0, finished: 1 },
  ])('takes an hour off $left seconds', ({ left, after, finished }) => {
    const manager = start([[1, 1]]);
    const video = watchVideos();
    const team = send([1], { seconds: left });
    const over = vi.fn();
    const done = vi.fn();
    manager.speedUp(team, over).then(done);
    video.end();
    expect(manager.exploreTeamRemainSeconds(team.id)).toBeCloseTo(after);
    // `over` is called only when the hour uses up what is left, as with 1 - 1 = 0 and not with 3 -
    // 1 = 2; the day's count goes up in both cases.
    expect([over.mock.calls.length, RpcServer.exploreData.speedUpTimesToday]).toEqual([finished, 1]);
    expect(done).toHaveBeenCalledExactlyOnceWith(true);
  });

  it('is refused for a team that is back, and beyond the number of a day', () => {
    const manager = start([[1, 1]]);
    const video = watchVideos();
    const tip = vi.spyOn(MessageTip, 'popInfoTip').mockReturnValue();
    const team = send([1], { seconds: 0 });
    const done = vi.fn();
    manager.speedUp(team).then(done);
    // The team is still back home, yet the tip is now about the daily limit: that is checked
    // first.
    RpcServer.exploreData.speedUpTimesToday = Cfg.ExploreCfg.speedUpTimes;
    manager.speedUp(team).then(done);
    expect(tip.mock.calls).toEqual([['已经可以领奖了哦'], ['每天只能加速5次哦']]);
    expect(done.mock.calls).toEqual([[false], [false]]);
    expect(() => video.end()).toThrow();
  });

  it('brings no team back that was collected during the video, nor touches the one in its place', () => {
    const manager = start([
      [1, 1],
      [2, 1],
    ]);
    const video = watchVideos();
    const team = send([1]);
    const done = vi.fn();
    manager.speedUp(team).then(done);
    pass(1);
    manager.breakTeam(team);
    // Takes over the id that `breakTeam` has freed, so the late video finds a team under it, but
    // not the one it was meant for.
    const next = send([2]);
    const { endTime } = next;
    video.end();
    expect(done).toHaveBeenCalledExactlyOnceWith(false);
    expect(RpcServer.exploreData.getExploringTeamData(team.id)).toMatchObject({ members: [2], endTime });
    expect(RpcServer.exploreData.speedUpTimesToday).toBe(0);
  });
});

describe('the screens', () => {
  const ledge = (dlg: ExploreDlg, level: number) =>
    find(dlg, 'LedgeListCom')
      .asCom!.getChild('ledgeList')!
      .asList!.cellAt(level - 1)!.asCom!;
  const pageOf = (dlg: ExploreDlg, level: number) => ledge(dlg, level).getController('ctrl')!.pageName;

  it('choose the best for a team, send it, and pay once when it is back', () => {
    start([
      [1, 1],
      [2, 3],
      [3, 2],
      [4, 1],
      [5, 2],
      [1, 4],
      [2, 1],
    ]);
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    vi.spyOn(MessageTip, 'popSuccessTip').mockReturnValue();
    const explore = open(ExploreDlg);
    expect([1, 2, 3, 4].map((level) => pageOf(explore, level))).toEqual(['可探索', '可探索', '可探索', '未解锁']);
    ledge(explore, 2).getChild('exploreBtn')!.event('click');
    const dispatch = DlgMgr.getDlg(DispatchDlg)!;
    // Nobody is chosen yet, which brings the first tip; the second comes from a sixth pick when
    // five are in.
    find(dispatch, 'dispatchBtn').event('click');
    const pick = (i: number) => dispatch.GetList('list')!.cellAt(i)!.asCom!.getChild('selectBtn')!.event('click');
    pick(6);
    find(dispatch, 'oneKeyBtn').event('click');
    pick(5);
    expect(tip.mock.calls).toEqual([['至少要选1名探索者'], ['探索队不能超过5人哦']]);
    // Of the five, only explorer 2 raises coins, by 22 percent; 7 stays behind, who would add 8.
    // Explorers 6 and 1 shorten the journey by 16 and 4 percent: 4 hours * 0.8 = 3 hours 12
    // minutes.
    expect(read(dispatch, 'numTxt', 'coinTxt', 'timeTxt')).toEqual(['5/7', '+22%', '03时12分']);
    find(dispatch, 'dispatchBtn').event('click');
    const team = RpcServer.exploreData.getExploreTeamByLevel(2)!;
    expect([team.members, pageOf(explore, 2)]).toEqual([[6, 2, 5, 3, 1], '探索中']);
    expect(team.endTime - team.startTime).toBeCloseTo(4 * hour * 0.8);

    // Brings the end close instead of letting hours pass; the cell notices because it looks the
    // team up at each tick.
    RpcServer.exploreData.setExploreTeam(Object.assign(team, { endTime: TimeUtil.seconds + 1 }));
    pass(2.1);
    expect(pageOf(explore, 2)).toBe('已完成');
    // Taken before the first collecting, so that the difference at the end would show a second
    // payment.
    const coins = ItemBag.me.getItemNum(ItemBag.MoneyId);
    const worth = ItemBag.me.goldCoinPartToNum(team.rwds.find(({ id }) => id === ItemBag.MoneyBagId)!.number);
    const collect = () => ledge(explore, 2).getChild('overBtn')!.event('click');
    collect();
    const rewards = DlgMgr.getDlg(GeneralRewardMuchDlg)!;
    rewards.Close();
    // The popup is still on its way out.
    collect();
    // The popup may be gone or still open by now; if it is open, its button is pressed too, and
    // the sum must still be paid just once.
    if (rewards.valid) find(rewards, 'btn').event('click');
    pass(6);
    expect(ItemBag.me.getItemNum(ItemBag.MoneyId) - coins).toBe(worth);
    expect([pageOf(explore, 2), ExploreMgr.me.getSortedExplorersParts()[0].length]).toEqual(['可探索', 7]);
    expect(openScreens()).not.toContain('GeneralRewardMuchDlg');
  });

  /** The roster by its rows; "=" is a head, "." a blank. */
  function rows(dlg: ExploreDlg): string[] {
    const list = find(dlg, 'ExplorerListCom').asCom!.getChild('explorerList')!.asList!;
    const { leisureBar, workingBar } = Cfg.ExploreCfg;
    const signs = Array.from({ length: list.count }, (_, i) => {
      const cell = list.cellAt(i)!;
      if (cell.address === list.cellAddress) return cell.asCom!.getChild('name')!.text[0];
      return cell.address === leisureBar || cell.address === workingBar ? '=' : '.';
    });
    return signs.join('').match(/.{1,4}/g) ?? [];
  }

  it('keep idle and working explorers in rows of their own', () => {
    start([
      [1, 1],
      [2, 2],
      [3, 1],
      [4, 1],
      [5, 1],
      [1, 3],
      [2, 1],
    ]);
    const dlg = open(ExploreDlg);
    find(dlg, 'rightToggle').event('click');
    // Higher quality comes first, and among equals the higher id: 6, 2, 7, 5, then 4, 3, 1.
    expect(rows(dlg)).toEqual(['=...', '赶淘淘收', '化宝赶']);
    const team = send([1, 2]);
    // Five idle ones leave three blanks, so that the next head begins a row; in the last case four
    // fill theirs and need none.
    expect(rows(dlg)).toEqual(['=...', '赶淘收化', '宝...', '=...', '淘赶']);
    ExploreMgr.me.breakTeam(team);
    send([1, 2, 7]);
    expect(rows(dlg)).toEqual(['=...', '赶收化宝', '=...', '淘淘赶']);
  });

  it('raise a new explorer for a video, as long as there are any today', () => {
    start([[1, 1]]);
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    const video = watchVideos();
    const hired = RpcServer.exploreData.getExplorer(1)!;
    DlgMgr.fetchDlg(ExplorerUpgradeDlg, (dlg) => dlg.fillData(hired));
    const upgrade = find(DlgMgr.getDlg(ExplorerUpgradeDlg)!, 'upgradeBtn');
    upgrade.event('click');
    video.end(FreePromoteResult.Limit);
    expect([hired.quality, tip.mock.calls]).toEqual([1, [['今日提升次数已达上限']]]);
    upgrade.event('click');
    video.end();
    expect(RpcServer.exploreData.getExplorer(1)!.quality).toBeGreaterThan(1);
  });

  it('let those go who were chosen by hand or by quality, each for one refund', () => {
    start([
      [1, 1],
      [2, 2],
      [3, 1],
      [4, 3],
      [5, 1],
    ]);
    // On the road, so the roster does not offer explorer 5 for firing.
    send([5]);
    const dlg = open(ExploreDlg);
    find(dlg, 'rightToggle').event('click');
    const press = (name: string) => find(dlg, `ExplorerListCom/${name}`).event('click');
    const roster = find(dlg, 'ExplorerListCom').asCom!;
    press('fireBtn');
    expect(rows(dlg)).toEqual(['=...', '化淘宝赶']);
    // The head takes up cells 0 to 3, so cell 4 is explorer 4 and cell 6 is explorer 3. Choosing
    // quality 1 adds explorer 1 and leaves 3 chosen once: refunds of 12 + 2 + 2 = 16.
    roster.getChild('explorerList')!.asList!.cellAt(4)!.event('click');
    roster.getChild('explorerList')!.asList!.cellAt(6)!.event('click');
    roster.getChild('quaList')!.asList!.cellAt(0)!.event('click');
    press('confirmBtn');
    const fire = DlgMgr.getDlg(FireDlg)!;
    expect(read(fire, 'exNum', 'highLvNum', 'moneyTxt')).toEqual(['3名', '1名高级探索者', '16钻石']);
    find(fire, 'confirmBtn').event('click');
    // A second press must not pay again, as the dialog empties its ids at the first.
    find(fire, 'confirmBtn').event('click');
    pass(6);
    expect([ids(), ItemBag.me.getItemNum(ItemBag.DiamondId)]).toEqual([[2, 5], 16]);
    expect(roster.getController('fireCtrl')!.pageName).toBe('正常');
  });
});
