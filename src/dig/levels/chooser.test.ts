/*
 * Drives the level chooser through clicks and passing time, and reads the result off the component
 * tree. choose sets up the park and then opens the dialog; open alone opens it again with the
 * state kept so far. boards lists from the highest level down, so at(-1) is level 1, while moving
 * turns that round and starts at level 1.
 */
import { expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { parkTargetSlot, shopSlot } from '../../data/services';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import type { GComponent } from '../../kit/GComponent';
import { find, habitat, openScreens, play, read, vorn } from '../../park/dialogs/fixture';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { LedgeChooseMgr } from '../LedgeChooseMgr';
import { DigFragmentDlg } from '../screen/DigFragmentDlg';
import { vornTargetSlot } from '../services';
import { LedgeChooseDlg } from './LedgeChooseDlg';
import { LedgeForeshowDlg } from './LedgeForeshowDlg';

/**
 * Calls the listener last given to the onLevelUp of choose; until one subscribes it does nothing.
 */
let levelUp = () => {};

/** The player chooses a level; the park has reached this one, and the player has seen so many levels open. */
function choose(parkLevel: number, { seen = 0, showLv }: { seen?: number; showLv?: number } = {}): LedgeChooseDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play([habitat({ [vorn(1)]: 1 })]);
  parkTargetSlot.fill({
    parkLevel: () => parkLevel,
    onLevelUp: (caller, listener) => {
      levelUp = () => listener.call(caller);
    },
  });
  if (seen) LedgeChooseMgr.me.lastShowUnlockNum = seen;
  return open(showLv);
}

function open(showLv?: number): LedgeChooseDlg {
  DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => dlg.setShow(showLv));
  return DlgMgr.getDlg(LedgeChooseDlg)!;
}

/** The boards from the top down. */
const boards = (dlg: LedgeChooseDlg) =>
  find(dlg, 'area').asCom!.children.flatMap((child) => child.asCom?.findChild('digBtn')?.parent ?? []);
const press = (board: GComponent, name: string) => board.getChild(name)!.event('click');
/** For each board from the first level on: whether its button pulses, and whether its sign pops up. */
const moving = (dlg: LedgeChooseDlg) =>
  boards(dlg)
    .reverse()
    .map((board) => {
      // A new level's button pulses only after both pop-ups have ended, so a playing sign decides
      // first.
      const pulses = board.getChild('digBtn')!.asCom!.getTransition('scale')!.playing;
      return board.getChild('board')!.asCom!.getTransition('bubble')!.playing ? 'new' : pulses ? 'pulse' : '';
    });

it('shows the open levels and the next two, with the species that the player knows', () => {
  const dlg = choose(0);
  const [third, , first] = boards(dlg);
  expect(boards(dlg)).toHaveLength(3);
  expect([third, first].map((board) => board.getController('lock')!.pageName)).toEqual(['yes', 'no']);
  expect(third.getChild('digBtn')!.shown).toBe(false);
  const names = ['board1', 'board2'].map((name) => first.getChild('board')!.asCom!.getChild(name)!.text);
  expect(names).toEqual(['嫩叶沃恩', '？']);
  // The first level never counts as new, so nothing is stored and the number seen stays 0.
  expect([moving(dlg)[0], LedgeChooseMgr.me.lastShowUnlockNum]).toEqual(['pulse', 0]);
});

it('presents levels that have opened once, the lowest of them in the middle', () => {
  // Park level 14 opens four levels. With two seen, levels 3 and 4 are new; level 5 is closed, but
  // it counts as never dug and pulses too.
  const dlg = choose(14, { seen: 2 });
  expect(moving(dlg)).toEqual(['pulse', 'pulse', 'new', 'new', 'pulse']);
  expect(LedgeChooseMgr.me.lastShowUnlockNum).toBe(4);
  const third = boards(dlg)[2];
  // New boards are met from the top down and the last one sets the scroll position, hence level 3
  // and not 4.
  expect(third.localToGlobal(0, third.height / 2).y).toBeCloseTo(stage.height / 2);
  pass(2);
  expect([moving(dlg)[2], third.getChild('digBtn')!.scaleX > 0.9]).toEqual(['pulse', true]);
  dlg.Close();
  pass(1);
  expect(moving(open())).not.toContain('new');
});

it('leads to the level asked for, and shows nothing else; asked again, it is built anew', () => {
  const dlg = choose(14, { seen: 1, showLv: 2 });
  expect(moving(dlg)).toEqual(['', 'pulse', '', '', '']);
  // Being sent to a level suppresses the pop-ups, yet the open levels are still stored as seen.
  expect(LedgeChooseMgr.me.lastShowUnlockNum).toBe(4);
  dlg.setShow(1);
  expect([boards(dlg).length, moving(dlg)[0]]).toEqual([5, 'pulse']);
  dlg.handleMission(1);
  const hand = boards(dlg).at(-1)!.getChild('digBtn')!.asCom!.getChild('hand')!;
  expect(hand.visible).toBe(true);
  pass(Cfg.DailyMissionCfg.guidHandShowTime + 0.1);
  expect(hand.visible).toBe(false);
  dlg.handleMission(9);
  // Level 5 is on top at y = 0; the smaller of its top and its middle position, raised to at least
  // 0, gives 0.
  dlg.setShow(5);
  expect(find(dlg, 'area').asCom!.scroll!.posY).toBe(0);
});

it('a dig costs one stamina, takes the prepared board, and comes before the next', () => {
  const show = vi.spyOn(DigFragmentDlg, 'show');
  const needItem = vi.fn();
  shopSlot.fill({ needItem });
  const dlg = choose(0);
  const stamina = Player.power;
  press(boards(dlg).at(-1)!, 'digBtn');
  // There was no dig at level 1 yet, so the board's key ends in 0 + 1.
  expect(show.mock.calls[0].slice(0, 2)).toEqual([1, Cfg.DigLevelCfg.spLevel1_1]);
  expect(LedgeChooseMgr.me.lastDigLevel).toBe(1);
  // The first dig is unfinished, so this press only closes the chooser: no second show, no more
  // stamina.
  press(boards(open()).at(-1)!, 'digBtn');
  pass(1);
  expect([openScreens(), Player.power, show.mock.calls.length]).toEqual(['DigFragmentDlg', stamina - 1, 1]);
  DlgMgr.closeDlg(DigFragmentDlg);
  // Without this, the next press would again stop at the unfinished dig and never reach the
  // stamina check.
  DigFragmentMgr.me.endCfgLevel();
  RpcServer.powerData.usePower(Player.power);
  press(boards(open()).at(-1)!, 'digBtn');
  expect([show.mock.calls.length, needItem.mock.calls]).toEqual([1, [[ItemBag.PowerId]]]);
});

it('tells what a closed level will bring, and closes when a level opens', () => {
  const dlg = choose(0);
  press(boards(dlg)[2], 'board');
  expect(openScreens()).toBe('LedgeChooseDlg');
  press(boards(dlg)[1], 'board');
  expect(read(DlgMgr.getDlg(LedgeForeshowDlg)!, 'tip')).toEqual(['解锁条件：公园等级达到3级']);
  for (const [parkLevel, isOpen] of [
    [2, true],
    [3, false],
  ] as const) {
    // This filling has no onLevelUp; levelUp still holds the listener caught in choose, which
    // reads the level anew.
    parkTargetSlot.fill({ parkLevel: () => parkLevel });
    levelUp();
    pass(1);
    expect(openScreens().includes('LedgeChooseDlg')).toBe(isOpen);
  }
});

it('shows a skeleton with the fossils set in, until the next tap', () => {
  const dlg = choose(0);
  // Set before the tap, because the skeleton is built at the first tap and then kept.
  RpcServer.digData.setVornFossilPosIsInset(vorn(1), 20011, '1-1');
  const board = boards(dlg).at(-1)!;
  press(board.getChild('board')!.asCom!, 'board1');
  const review = board.getChild('puzzleReview')!.asCom!;
  const skeleton = review.children.at(-1)!.asCom!;
  const icons = ['1-1', '2-1'].map((pos) => skeleton.getChild(pos)!.icon.split('_').at(-1));
  // A quick finger taps twice.
  find(dlg, 'mask').event('click');
  // Long enough for the mask to start listening; the tap above came before that and was lost.
  pass(0.5);
  expect([review.visible, icons]).toEqual([true, ['head', 'dark']]);
  find(dlg, 'mask').event('click');
  pass(1);
  expect([review.visible, find(dlg, 'mask').visible]).toEqual([false, false]);
});

it('tells which vorn a park target waits for, and points at where it is dug up', () => {
  // Filled first, since the tip is written once, in OnInit.
  vornTargetSlot.fill({ getCurVornLvTypes: () => [{ type: 1, target: vorn(1, 2) }] });
  // Opened at the top, so the hand on level 1 has to bring the list down.
  const dlg = choose(20, { showLv: 5 });
  expect(read(dlg, 'tips/n1')).toEqual(['嫩叶沃恩升到2级']);
  find(dlg, 'tips').event('click');
  const first = boards(dlg).at(-1)!;
  expect(first.getChild('digBtn')!.asCom!.getChild('hand')!.visible).toBe(true);
  pass(0.5);
  expect(first.localToGlobal(0, first.height).y).toBeLessThanOrEqual(stage.height);
});
