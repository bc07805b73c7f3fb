import { afterEach, describe, expect, it, vi } from 'vitest';
import type { HopscotchLevel } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { setRandomSource } from '../../foundation/random';
import { makePackage } from '../../kit/fixture';
import { UIPackage } from '../../kit/UIPackage';
import { find, openScreens, page, play, playAgain, read } from '../../park/dialogs/fixture';
import { functionSlot } from '../../park/services';
import { FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { UILoader } from '../../ui/UILoader';
import { open, Videos } from '../fixture';
import { HopscotchDlg } from './HopscotchDlg';
import { HopscotchMgr } from './HopscotchMgr';

const day = 24 * 3600 * 1000;
/** Rows of the rewards. */
const row = { start: 1, coins: 3, diamonds: 4, ticket: 5, forward: 7, back: 8, dice: 11 };

const block = (index: number, type: 0 | 1 | 2, id: number, stayNum: number, passNum = 0) => ({
  block: index,
  type,
  reward: [{ id, stayNum, passNum }],
});

/** A new day on a board with these special blocks; all others pay one coin part. */
function start(...spBlock: HopscotchLevel['spBlock']): HopscotchDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play([], { parkLevel: 20 });
  return show(spBlock);
}

function show(spBlock: HopscotchLevel['spBlock']): HopscotchDlg {
  Cfg.HopscotchLevelCfg = { randomLvPool: [1], lv1: { minBlankNum: 1, maxBlankNum: 1, spBlock } };
  Object.assign(Cfg.HopscotchCfg, { startDiceNum: 3, advGetDiceNum: 2 });
  const clip = { name: 'dice', width: 10, height: 10, frames: [], interval: 1 };
  const pack = makePackage([], { clips: [clip] });
  vi.spyOn(UILoader.me, 'loadUI').mockImplementation((name, _, came, caller) => {
    came!.call(caller, UIPackage.createObject(pack.name, name));
  });
  return open(HopscotchDlg);
}

/** The pointer stands there, and the die falls on the higher or the lower of both numbers. */
function roll(dlg: HopscotchDlg, rotation: number, higher = false, seconds = 6): void {
  dlg.GetTransition('roll', 'powerPanel')!.stop();
  find(dlg, 'powerPanel/pointer').rotation = rotation;
  setRandomSource(() => (higher ? 0.5 : 0.49));
  dlg.GetButton('rollButton')!.event('click');
  pass(seconds);
}
const [low, middle, high] = [-60, 0, 60];

const place = (dlg: HopscotchDlg) => {
  const { x, y } = find(dlg, 'jumpArea/chess');
  return Array.from({ length: 20 }, (_, i) => find(dlg, `jumpArea/block${i}`)).findIndex(
    (one) => one.x === x && one.y === y + 28,
  );
};
const dice = () => HopscotchMgr.me.diceNum;
const held = (id: number) => ItemBag.me.getItemNum(id);

afterEach(() => vi.restoreAllMocks());

it.each([
  [-61, false, 1],
  [-20, true, 2],
  [-19, false, 3],
  [20, true, 4],
  [21, false, 5],
  [90, true, 6],
])('throws, with the pointer at %i, the higher number: %s', (rotation, higher, thrown) => {
  const dlg = start();
  roll(dlg, rotation, higher);
  expect([place(dlg), dice(), HopscotchMgr.me.diceTimesToday]).toEqual([thrown, 2, 1]);
  expect(dlg.GetButton('rollButton')!.enabled).toBe(true);
});

it('throws also while the picture of the rolling die can not be loaded', () => {
  start().Close();
  vi.mocked(UILoader.me.loadUI).mockImplementation((_name, _pack, came, caller) => came!.call(caller, null));
  const dlg = open(HopscotchDlg);
  roll(dlg, low);
  expect([place(dlg), dice()]).toEqual([1, 2]);
});

describe('a walk', () => {
  it('goes on from the last block to the first, and is paid for what it passes and where it ends', () => {
    const dlg = start(
      block(0, 0, row.start, 0),
      block(3, 1, row.diamonds, 50, 3),
      block(4, 2, row.dice, 9, 9),
      block(6, 1, row.diamonds, 5, 99),
    );
    roll(dlg, high, true);
    expect([place(dlg), held(ItemBag.DiamondId), dice()]).toEqual([6, 8, 2]);
    expect(read(dlg, 'jumpArea/block6/incomeAnim/text')).toEqual(['+5']);
    roll(dlg, high, true);
    dlg.Close();
    pass(1);
    const again = open(HopscotchDlg);
    expect(place(again)).toBe(12);
    roll(again, high, true);
    HopscotchMgr.me.diceNum = 1;
    roll(again, middle);
    expect(place(again)).toBe(1);
  });

  it('is sent on by some blocks, and back by others for nothing', () => {
    const dlg = start(block(2, 2, row.forward, 3), block(3, 1, row.diamonds, 50, 1), block(5, 2, row.back, 2));
    expect([page(dlg, 'jumpArea/block2', 'bg'), page(dlg, 'jumpArea/block5', 'bg')]).toEqual(['green', 'red']);
    expect(read(dlg, 'jumpArea/block2/jumpEffect', 'jumpArea/block5/jumpEffect')).toEqual(['+3', '-2']);
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    roll(dlg, low, true, 2.5);
    dlg.GetButton('closeBtn')!.event('click');
    expect(tip.mock.calls).toEqual([['现在退出将无法获得奖励喔！']]);
    pass(7);
    // On to 5, past 3; back to 3, where it stays.
    expect([place(dlg), held(ItemBag.DiamondId)]).toEqual([3, 51]);
  });

  it('brings dice, and other things that the player is shown', () => {
    const dlg = start(block(1, 2, row.dice, 3), block(2, 1, row.ticket, 1));
    roll(dlg, low, false, 2);
    expect([dice(), read(dlg, 'powerPanel/diceNum')]).toEqual([5, ['x5']]);
    expect(openScreens()).toContain('GeneralRewardDlg');
    roll(dlg, low);
    expect(held(ItemBag.FishingTicket)).toBe(1);
  });
});

describe('a board that is left', () => {
  const row3 = block(3, 1, row.diamonds, 50, 3);

  it.each([0.2, 1.7, 2.8, 3.4, 6])('in the middle of a throw, after %i seconds, lets the chess go on', (seconds) => {
    const dlg = start(row3);
    roll(dlg, middle, true, seconds);
    playAgain(20);
    const again = show([row3]);
    pass(7);
    expect([place(again), held(ItemBag.DiamondId), dice()]).toEqual([4, 3, 2]);
    expect(HopscotchMgr.me.hopsLeft).toBe(0);
  });

  it('holds something else where new tables lack what lay there', () => {
    start(row3).Close();
    HopscotchMgr.me.freshSpHopscotchBlcok(3, { id: 77, stayNum: 1 });
    pass(1);
    show([row3]);
    expect(HopscotchMgr.me.tryGetSpHopscotchBlock(3)).toEqual(row3.reward[0]);
  });

  it('open at midnight leaves the new day alone', () => {
    const dlg = start(row3);
    roll(dlg, low, false, 2);
    roll(dlg, middle, true, 1.2);
    frameClock.now += day;
    pass(5);
    expect([held(ItemBag.DiamondId), HopscotchMgr.me.place, HopscotchMgr.me.spHopscotchBlock]).toEqual([3, 0, []]);
    dlg.GetButton('rollButton')!.event('click');
    pass(1);
    expect([openScreens(), place(DlgMgr.getDlg(HopscotchDlg)!), dice()]).toEqual(['HopscotchDlg1', 0, 3]);
  });
});

describe('dice', () => {
  it('can be had when there are none, also by who has left before they come', () => {
    const dlg = start();
    const videos = new Videos();
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
    HopscotchMgr.me.diceNum = 1;
    roll(dlg, low);
    expect([page(dlg, 'powerPanel', 'hasRestDice'), read(dlg, 'powerPanel/buyText')]).toEqual(['no', ['购买2个']]);
    const press = () => dlg.GetButton('rollButton')!.event('click');
    press();
    videos.end(FreePromoteResult.Limit);
    expect([tip.mock.calls, dice(), place(dlg)]).toEqual([[['今日购买次数已达上限']], 0, 1]);
    press();
    videos.end();
    dlg.Close();
    pass(3);
    expect([dice(), openScreens()]).toEqual([2, '']);
  });

  it('remind of the board while it is open to the player', () => {
    start();
    const remind = (isOpen: boolean, num: number) => {
      functionSlot.fill({ isFuncOpen: () => isOpen });
      HopscotchMgr.me.diceNum = num;
      return HopscotchMgr.me.refreshReminder();
    };
    expect([remind(false, 3), remind(true, 3), remind(true, 0)]).toEqual([false, true, false]);
  });
});

it('keeps the board for a day, and lays out another one after midnight', () => {
  const options = [row.ticket, row.diamonds].map((id) => ({ id, stayNum: 1, passNum: 0 }));
  start({ block: 4, type: 1, reward: options });
  const mgr = HopscotchMgr.me;
  const first = mgr.tryGetSpHopscotchBlock(4);
  mgr.freshSpHopscotchBlcok(4, options[1]);
  mgr.freshSpHopscotchBlcok(5, options[0]);
  expect([first, mgr.spHopscotchBlock.length, mgr.tryGetSpHopscotchBlock(4)]).toEqual([
    expect.anything(),
    2,
    options[1],
  ]);
  frameClock.now += day;
  expect([mgr.spHopscotchBlock, mgr.tryGetSpHopscotchBlock(4), dice(), mgr.diceTimesToday]).toEqual([
    [],
    undefined,
    3,
    0,
  ]);
});
