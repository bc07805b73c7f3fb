/*
 * Checks the draws, decks, runs and dialogs of the fishing game. The first group swaps in a small
 * water through `start` and asks `FishingMgr` directly, so that counts and weights can be worked
 * out by hand. The tests of a run go through the dialogs: `sail` puts chosen finds under the hook,
 * `cast` clicks and lets time pass, and the outcome is read from the bag, the end dialog and the
 * stored run. How many seconds pass decides how far a cast has come.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { FishingLevelCustomCfg, FishingQuality, ItemCount } from '../../../world/tables/types';
import { logIn, savedPlayer } from '../../data/fixture';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { parkTargetSlot } from '../../data/services';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { find, openScreens, page, play, playAgain, read } from '../../park/dialogs/fixture';
import { functionSlot } from '../../park/services';
import { FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { open, Videos } from '../fixture';
import { FishingChooseDlg } from './FishingChooseDlg';
import { FishingDlg } from './FishingDlg';
import { FishingEndDlg } from './FishingEndDlg';
import { FishingEntryDlg } from './FishingEntryDlg';
import { type FishingItemArgs, FishingMgr } from './FishingMgr';
import { FishingRun } from './FishingRun';

/**
 * No find is shown under this id: a draw puts a real fossil's id in its place, and `getRewardCfg`
 * of that id leads back to this row.
 */
const anyFossil = 999;
const purse = 7;
const diamond = 8;
const ticket = 5;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
// Spies sit on shared objects and prototypes, so one left behind, such as a `popYesNo` that
// answers by itself, would change the tests after it.
afterEach(() => vi.restoreAllMocks());

describe('what floats in the water', () => {
  /** Only one quality of the first water counts here. */
  function fillWater(
    limit: ItemCount[],
    { wanted = 5, num = 4, normal = [{ id: purse, num: 2, wight: 1 }] } = {},
  ): void {
    // Minimum and maximum are equal, which takes chance out of the counts: `num` things float, up
    // to `wanted` of them rare.
    const quality: FishingQuality = {
      itemNum: { min: num, max: num },
      pos: [0, 1, 2, 3, 4, 5],
      rewards: { limit: { totalPool: limit, randomNum: { min: wanted, max: wanted } }, normal },
    };
    const none = {
      ...quality,
      rewards: { ...quality.rewards, limit: { totalPool: [], randomNum: { min: 0, max: 0 } } },
    };
    Cfg.FishingLevelCfg = {
      lv1: { specialVornId: 0, showRwardID: [], quality1: none, quality2: none, quality3: quality },
    };
  }

  // Called again with `savedPlayer()`, it plays a restart. The water is filled before the manager
  // is asked for, because decks are dealt from the level table when they are made.
  function start(role: Record<string, unknown> = {}, limit: ItemCount[] = [], more = {}): FishingMgr {
    logIn(role);
    fillWater(limit, more);
    return FishingMgr.me;
  }

  it('draws the rare finds first, each at a place of its own, and leaves them in their deck', () => {
    const mgr = start({}, [
      { id: 101, num: 2 },
      { id: 102, num: 1 },
    ]);
    // Five rare finds are wanted but the deck holds three (101 twice, 102 once), so three rare and
    // one common make up the four. Twenty draws in a row give the same, as drawing takes nothing
    // out of the deck.
    const draws = Array.from({ length: 20 }, () => mgr.randomQuality(1, 3));
    for (const items of draws) {
      expect(items.map(({ id, isLimit }) => (isLimit ? id : 'common')).sort()).toEqual([101, 101, 102, 'common']);
      expect(items.map(({ isLimit = false }) => isLimit)).toEqual([true, true, true, false]);
      expect(items[3]).toMatchObject({ id: purse, num: 2, quality: 3 });
      expect(new Set(items.map(({ pos }) => pos)).size).toBe(4);
    }
  });

  it('gives each rare kind the same chance, and the common ones theirs by weight', () => {
    const normal = [2, 0, 1].map((wight, i) => ({ id: i, num: 1, wight }));
    const mgr = start(
      {},
      [
        { id: 101, num: 9 },
        { id: 102, num: 1 },
      ],
      { wanted: 1, num: 2, normal },
    );
    const counts: Record<number, number> = {};
    for (let i = 0; i < 3000; i += 1) {
      for (const { id } of mgr.randomQuality(1, 3)) counts[id] = (counts[id] ?? 0) + 1;
    }
    expect(counts[1]).toBeUndefined();
    // Each of 3000 draws has one rare and one common find. The rare kinds share evenly, about 1500
    // each, though the deck holds nine of one and one of the other; weights 2 and 1 split the
    // common ones into about 2000 and 1000. Divided by 300 and rounded that is 5, 5, 7 and 3, and
    // a precision of -0.5 allows about 1.6 either way, so that chance hardly upsets the test.
    expect([101, 102, 0, 2].map((id) => Math.round(counts[id] / 300))).toEqual([
      expect.closeTo(5, -0.5),
      expect.closeTo(5, -0.5),
      expect.closeTo(7, -0.5),
      expect.closeTo(3, -0.5),
    ]);
  });

  it('deals a deck anew when its last find has been landed, and keeps the rest over a restart', () => {
    const limit = [
      { id: 101, num: 2 },
      { id: 102, num: 1 },
    ];
    const rare = (mgr: FishingMgr) =>
      mgr
        .randomQuality(1, 3)
        .filter(({ isLimit }) => isLimit)
        .map(({ id }) => id)
        .sort();
    const mgr = start({}, limit);
    mgr.deductItemFromPool(1, 3, 101, 1);
    expect(rare(mgr)).toEqual([101, 102]);
    // The list of levels has a hole, which comes back as null.
    expect(savedPlayer()).toMatchObject({ FishingFragmentPool: [null, { quality3: [{ id: 101, num: 1 }] }] });
    // After the restart the stored 101 is subtracted from a fresh copy of the table, which gives
    // the same rest as before.
    const later = start(savedPlayer(), limit);
    expect(rare(later)).toEqual([101, 102]);
    later.deductItemFromPool(1, 3, 102, 1);
    expect(rare(later)).toEqual([101]);
    // This empties the deck, so the list of what was taken is cleared and all three finds are
    // back.
    later.deductItemFromPool(1, 3, 101, 1);
    expect(rare(later)).toEqual([101, 101, 102]);
    expect(savedPlayer()).toMatchObject({ FishingFragmentPool: [null, { quality3: [] }] });
  });

  it('shows a real fossil for one that may be any, and none before there is ground to dig', () => {
    const normal = [
      { id: anyFossil, num: 1, wight: 99 },
      { id: purse, num: 1, wight: 1 },
    ];
    const mgr = start({}, [{ id: anyFossil, num: 9 }], { wanted: 2, normal });
    parkTargetSlot.fill({ parkLevel: () => -1 });
    // The fossil has 99 of 100 parts of the common weight and is the one rare kind, so four purses
    // show that both draws leave it out.
    expect(mgr.randomQuality(1, 3).map(({ id }) => id)).toEqual([purse, purse, purse, purse]);
    parkTargetSlot.fill({ parkLevel: () => 0 });
    const bones = RpcServer.vornData.getAllUnlockCfg().flatMap(({ parts }) => parts.map(({ id }) => id));
    const [first] = mgr.randomQuality(1, 3);
    expect(bones).toContain(first.id);
    expect(mgr.getRewardCfg(first.id)).toMatchObject({ id: anyFossil, itemId: first.id });
  });
});

it('knows the holy vorns, and who may fish for them', () => {
  logIn();
  const mgr = FishingMgr.me;
  const [{ id, unlock }] = Cfg.SpVornCfg.spVorn;
  expect([id, 10011, 77].map((vorn) => mgr.isSpVorn(vorn))).toEqual([true, false, false]);
  const isOpen = (parkLevel: number, vorn = id) => {
    parkTargetSlot.fill({ parkLevel: () => parkLevel });
    return mgr.isSpVornUnlocked(vorn);
  };
  expect([isOpen(unlock - 1), isOpen(unlock), isOpen(99, 10011)]).toEqual([false, true, false]);
});

it('reminds of fishing only who may fish and has a ticket', () => {
  logIn();
  const remind = (isFuncOpen: boolean) => {
    functionSlot.fill({ isFuncOpen: () => isFuncOpen });
    return FishingMgr.me.refreshReminder();
  };
  expect(remind(true)).toBe(false);
  const look = vi.spyOn(NotifyMgr.me, 'invalidNode').mockReturnValue();
  ItemBag.me.addItem(ticket, 1);
  expect(look).toHaveBeenCalled();
  expect([remind(true), remind(false)]).toEqual([true, false]);
});

describe('a run', () => {
  // Opens the game without the entry dialog, so no ticket is needed or spent. What an item leaves
  // out is filled in as one purse at marker 0.
  function sail(items: Partial<FishingItemArgs>[] = []): FishingDlg {
    play([], { parkLevel: 12 });
    const quality1 = items.map((item) => ({ id: purse, num: 1, pos: 0, quality: 1, ...item }));
    const layout: FishingLevelCustomCfg['level1_1'] = { quality1, quality2: [], quality3: [] };
    DlgMgr.fetchDlg(FishingDlg, (dlg) => {
      // The boat lies at anchor above it all.
      dlg.GetTransition('boatMove')!.stop();
      // All markers go straight under the hook and to the same height, so what floats is within
      // reach, and distance can't decide which bites first.
      for (const { pos } of quality1) find(dlg, `pos${pos}`).setXY(find(dlg, 'hook').x, 600);
      dlg.putFishes(1, layout);
    });
    return DlgMgr.getDlg(FishingDlg)!;
  }

  const press = (name: string) => DlgMgr.getDlg(FishingDlg)!.GetButton(name)!.event('click');
  // Six seconds see a cast through, down and up again, until the button takes the next click.
  // Shorter times stop it halfway.
  function cast(seconds = 6): void {
    press('fishBtn');
    pass(seconds);
  }
  const gains = () => {
    const end = DlgMgr.getDlg(FishingEndDlg)!;
    return end.GetList('getList')!.children.map((cell) => cell.asCom!.getChild('num')!.text);
  };
  const hooks = (dlg: FishingDlg) => dlg.GetList('hookList')!.count;

  it('catches one thing a cast, the first by its marker, and pays it when it lands', () => {
    const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);
    const dlg = sail([{ pos: 1, id: diamond, num: 3 }, { pos: 0 }]);
    // The purse is listed second but has marker 0, so it bites before the diamonds at marker 1.
    cast();
    expect([coins(), ItemBag.me.getItemNum(ItemBag.DiamondId)]).toEqual([ItemBag.me.goldCoinPartToNum(1), 0]);
    expect(find(dlg, 'box/incomeAnim/text').text).toBe(`+${coins()}`);
    cast();
    expect(ItemBag.me.getItemNum(ItemBag.DiamondId)).toBe(3);
    // Nothing floats any more, yet the cast spends the third and last hook, which brings up the
    // end dialog.
    cast();
    expect(openScreens()).toContain('FishingEndDlg');
    expect(gains()).toEqual(['3', String(coins())]);
  });

  it('catches also what the hook has passed in a late frame', () => {
    sail([{ id: diamond, num: 3 }]);
    cast(Cfg.FishingCfg.boatStopTime);
    // A single long step carries the hook beyond the marker. Looking just at where the hook is in
    // each frame would miss the find.
    frameClock.step(1500);
    pass(6);
    expect(ItemBag.me.getItemNum(ItemBag.DiamondId)).toBe(3);
  });

  it('keeps what floats between surface and ground when the window changes its shape', () => {
    const dlg = sail([{ pos: 1 }]);
    stage.fit(720, 1600);
    expect(find(dlg, 'createStaticHook').asCom!.children[0].y).toBe(find(dlg, 'pos1').y);
    expect(find(dlg, 'pos1').y).toBeGreaterThan(700);
    // The stage is shared, so it gets its usual shape back for the tests that follow.
    stage.fit(720, 1280);
  });

  it('lists the gains with the highest ids first, sums up coins only, and gives one fossil of two', () => {
    sail([
      { pos: 0, id: ticket },
      { pos: 1, id: ticket },
      { pos: 2, id: 20011, num: 2 },
    ]);
    // The two tickets keep a cell each, and the fossil pays one though its find says two, so three
    // cells show 1.
    for (let i = 0; i < 3; i += 1) cast();
    expect(RpcServer.vornData.getFossilNum(20011)).toBe(1);
    expect(ItemBag.me.getItemNum(ItemBag.FishingTicket)).toBe(2);
    expect(gains()).toEqual(['1', '1', '1']);
    DlgMgr.getDlg(FishingEndDlg)!.GetButton('returnBtn')!.event('click');
    pass(1);
    // There are tickets for another run.
    expect(openScreens()).toBe('FishingChooseDlg');
  });

  it('offers more hooks once, however the first ones were used', () => {
    const dlg = sail();
    const videos = new Videos();
    for (let i = 0; i < 3; i += 1) cast();
    const end = () => DlgMgr.getDlg(FishingEndDlg)!;
    const offer = () => end().rootComponent.getController('canVideo')!.pageName;
    expect([gains(), offer(), hooks(dlg)]).toEqual([[], 'yes', 0]);
    end().GetButton('getHookBtn')!.event('click');
    expect(end().GetButton('getHookBtn')!.enabled).toBe(false);
    videos.end();
    pass(1);
    expect([openScreens(), hooks(dlg)]).toEqual(['FishingDlg', Cfg.FishingCfg.advFishTime]);
    for (let i = 0; i < Cfg.FishingCfg.advFishTime; i += 1) cast();
    expect(offer()).toBe('no');
  });

  it.each([
    { ending: 'the film brings some', result: FreePromoteResult.Success, left: ['FishingDlg', 2] },
    { ending: 'the film is broken off', result: FreePromoteResult.Cancel, left: ['', 0] },
  ])('ends with its result, unless hooks may still come: $ending', ({ result, left }) => {
    sail();
    // Two videos are started, and the end dialog is closed over each. The water stays open as long
    // as one may still bring hooks. The first is broken off, so the second decides: success leaves
    // the run with 2 hooks, cancelling leaves no run at all.
    const videos = new Videos();
    for (let i = 0; i < 3; i += 1) cast();
    const close = () => {
      DlgMgr.closeDlg(FishingEndDlg);
      pass(1);
    };
    DlgMgr.getDlg(FishingEndDlg)!.GetButton('getHookBtn')!.event('click');
    close();
    press('retBtn');
    DlgMgr.getDlg(FishingEndDlg)!.GetButton('getHookBtn')!.event('click');
    close();
    expect(openScreens()).toBe('FishingDlg');
    videos.end(FreePromoteResult.Cancel);
    videos.end(result);
    expect([openScreens(), FishingRun.unfinished?.hooks ?? 0]).toEqual(left);
  });

  it('asks before hooks that are on their way are lost, and keeps those that come meanwhile', () => {
    sail();
    const videos = new Videos();
    for (let i = 0; i < 3; i += 1) cast();
    const end = DlgMgr.getDlg(FishingEndDlg)!;
    end.GetButton('getHookBtn')!.event('click');
    end.GetButton('returnBtn')!.event('click');
    // The hooks arrive while the question is still open. The answer that follows must not end the
    // run they belong to.
    videos.end();
    pass(1);
    DlgMgr.getDlg(MessageBox)!.GetButton('btn')!.event('click');
    pass(1);
    expect([openScreens(), FishingRun.unfinished!.hooks]).toEqual(['FishingDlg', Cfg.FishingCfg.advFishTime]);
  });

  it('lets only one hook down, also when more of them come meanwhile', () => {
    // Says yes at once: argument 4 is the caller and 5 the handler for yes.
    vi.spyOn(MessageBox, 'popYesNo').mockImplementation((...args) => {
      args[5]?.call(args[4], null as never);
      return null as never;
    });
    const dlg = sail();
    const videos = new Videos();
    press('retBtn');
    const end = DlgMgr.getDlg(FishingEndDlg)!;
    end.GetButton('getHookBtn')!.event('click');
    end.Close();
    cast(1);
    videos.end();
    // One of the three hooks went with the cast, two are left and the video adds its own. The
    // button stays off, since the cast isn't over.
    expect([dlg.GetButton('fishBtn')!.enabled, hooks(dlg)]).toEqual([false, 2 + Cfg.FishingCfg.advFishTime]);
    pass(5);
    expect(dlg.GetButton('fishBtn')!.enabled).toBe(true);
  });

  // Seconds of the cast before the game is left, then the hooks and diamonds to be found
  // afterwards. At 0.3 nothing is booked yet; at 2 the catch is paid and its hook spent, though it
  // is still on its way up.
  it.each([
    ['before the first cast', 0, 3, 0],
    ['while the line goes down', 0.3, 3, 0],
    ['while the catch comes up', 2, 2, 3],
    ['with one hook spent', 6, 2, 3],
  ])('that was left %s goes on with what is left', (_, seconds, left, diamonds) => {
    sail([{ id: diamond, num: 3 }]);
    if (seconds) cast(seconds);
    playAgain(12);
    FishingDlg.resume(FishingRun.unfinished!);
    const dlg = DlgMgr.getDlg(FishingDlg)!;
    expect([hooks(dlg), ItemBag.me.getItemNum(ItemBag.DiamondId)]).toEqual([left, diamonds]);
    dlg.Close();
    ItemBag.me.addItem(ticket, 1);
    FishingEntryDlg.show(1);
    DlgMgr.getDlg(FishingEntryDlg)!.GetButton('fishingBtn')!.event('click');
    // Nobody but the player ends it.
    expect([hooks(DlgMgr.getDlg(FishingDlg)!), ItemBag.me.getItemNum(ticket)]).toEqual([left, 1]);
    DlgMgr.getDlg(FishingDlg)!.endRun();
    expect(FishingRun.unfinished).toBeNull();
  });

  it('lands what hangs on the hook before the player leaves', () => {
    const ask = vi.spyOn(MessageBox, 'popYesNo').mockReturnValue(null as never);
    sail([{}]);
    cast(1);
    press('retBtn');
    // The catch is still on the line, so the question has to wait and the water stays open.
    pass(0.1);
    expect([ask.mock.calls.length, openScreens()]).toEqual([0, 'FishingDlg']);
    pass(5);
    expect(ask).toHaveBeenCalledTimes(1);
    expect(ItemBag.me.getItemNum(ItemBag.MoneyId)).toBeGreaterThan(0);
    const [, , , , caller, yes] = ask.mock.calls[0];
    yes!.call(caller, null as never);
    expect(gains()).toHaveLength(1);
  });
});

describe('the waters', () => {
  it('let in whose park is large enough, and tell the others when', () => {
    play([], { parkLevel: 14 });
    // An unlock level of 101 makes water 5 read as still to come instead of naming a level. At
    // park level 14, waters 1 and 2 are open, and 3 opens at 19.
    Cfg.SpVornCfg.spVorn[4].unlock = 101;
    const dlg = open(FishingChooseDlg);
    expect(read(dlg, 'btn1', 'btn2', 'btn3', 'btn5')).toEqual(['圣焰沃恩', '圣雾沃恩', '19级解锁', '敬请期待']);
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    dlg.GetButton('btn3')!.event('click');
    dlg.GetButton('btn5')!.event('click');
    expect([tip.mock.calls, openScreens()]).toEqual([[['19级解锁'], ['敬请期待']], 'FishingChooseDlg']);
    FishingEntryDlg.show(3);
    const entry = DlgMgr.getDlg(FishingEntryDlg)!;
    expect(entry.rootComponent.getController('ctrl')!.pageName).toBe('未解锁');
    expect(read(entry, 'level')).toEqual(['需要等级：19']);
  });

  it('keep their holy vorn in its place when the window changes its shape', () => {
    play([], { parkLevel: 12 });
    FishingEntryDlg.show(1);
    const { rootComponent } = DlgMgr.getDlg(FishingEntryDlg)!;
    const place = rootComponent.getChild('vorn')!;
    const before = place.y;
    stage.fit(720, 1500);
    // The window grows by 220, from 1280 to 1500, and the vorn moves down by half of that, 110.
    // The topmost child has to go along.
    expect([place.y - before, rootComponent.children.at(-1)!.y]).toEqual([110, place.y]);
    stage.fit(720, 1280);
  });

  it('count the tickets that are bought while the shop lies over them', () => {
    play([], { parkLevel: 12 });
    const waters = open(FishingChooseDlg);
    FishingEntryDlg.show(1);
    ItemBag.me.addItem(ticket, 5);
    expect([...read(waters, 'ticketTxt'), ...read(DlgMgr.getDlg(FishingEntryDlg)!, 'ticketNum')]).toEqual(['5', '5']);
  });

  it('cost a ticket each time, and greet newcomers with a full one', () => {
    play([], { parkLevel: 12 });
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    FishingEntryDlg.show(1);
    const start = () => DlgMgr.getDlg(FishingEntryDlg)!.GetButton('fishingBtn')!.event('click');
    start();
    expect([tip.mock.calls, openScreens()]).toEqual([[['钓鱼券数量不足']], 'FishingEntryDlg']);
    ItemBag.me.addItem(ticket, 1);
    const heard: number[] = [];
    FishingMgr.me.on(FishingMgr.Event.FishingCountChange, null, (count) => heard.push(count));
    // The spy still calls through. It has to be there before the click, which leads to the call.
    const put = vi.spyOn(FishingDlg.prototype, 'putFishes');
    start();
    pass(1);
    expect(openScreens()).toBe('FishingDlg');
    expect(put).toHaveBeenCalledWith(1, Cfg.FishingLevelCustomCfg.level1_1);
    expect([ItemBag.me.hasItem(ticket), FishingMgr.me.fishingCount, heard]).toEqual([false, 1, [1]]);
    expect(page(DlgMgr.getDlg(FishingDlg)!, 'fishBtn', 'button')).toBe('up');
  });
});
