import { afterEach, expect, it, vi } from 'vitest';
import { digging } from '../../../world/tables/digging';
import type { DigCell, PresetDig } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { pointer } from '../../engine/pointer/Pointer';
import { Apc } from '../../foundation/ferrun/Apc';
import { Promise5T3 } from '../../foundation/Promise5';
import { find } from '../../park/dialogs/fixture';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { DigEndDlg } from './DigEndDlg';
import { DigFragmentDlg } from './DigFragmentDlg';
import { DigNewItemDlg } from './DigNewItemDlg';
import { dialogs, fossilsOwned, look, restart, startDig, tap } from './fixture';
import { GetChiselDlg } from './GetChiselDlg';
import { entriesOf } from './grid';

const [skull, trunk] = digging.DigLevelCfg.spLevel1_1.fossils;
const stone: DigCell = { type: 0, stone: 1 };
const letter: DigCell = { type: 3, id: ItemBag.InviteLetter };
const coin: DigCell = { type: 3, id: ItemBag.MoneyId };
const piece = (fossil: number, number: number, more: DigCell = {}): DigCell => ({
  type: 1,
  id: fossil * 10 + number,
  ...more,
});

/** A board with these cells in its upper left corner. */
function board(fossils: number[], ...cells: (DigCell | null)[][]): PresetDig {
  const distribution = Array.from({ length: 6 }, (_, x) => Array.from({ length: 5 }, (_, y) => cells[x]?.[y] ?? null));
  return { fossils, distribution, canContinue: true };
}

const press = (path: string) => {
  const dlg = DlgMgr.getDlg(DigFragmentDlg)!;
  find(dlg, path).asButton!.fireClick();
};
const isShown = (dlg: DigFragmentDlg, ...names: string[]) => names.map((name) => find(dlg, name).visible);

afterEach(() => vi.restoreAllMocks());

it('the first dig: stones break, pieces fly to their cards, and each whole fossil is the player’s', () => {
  const dlg = startDig(digging.DigLevelCfg.spLevel1_1);
  expect(look(dlg, 1, 1)).toBe('stone piece');
  tap(dlg, 1, 1);
  expect(look(dlg, 1, 1)).toBe('piece');
  // The neck covers two cells; either will do. The last stone needs a second tap.
  const taps = [
    [1, 1],
    [2, 3],
    [2, 0],
    [3, 4],
    [4, 1],
    [4, 1],
    [5, 2],
    [5, 4],
  ];
  for (const [row, column] of taps) tap(dlg, row, column);
  expect(dlg.fossils.map(({ fossilId }) => fossilsOwned(fossilId))).toEqual([1, 1, 1]);
  press('confirmBtn');
  const result = DlgMgr.getDlg(DigEndDlg)!;
  expect(result.GetList('getList')!.count).toBe(3);
  result.GetButton('returnBtn')!.fireClick();
  result.GetButton('returnBtn')!.fireClick();
  pass(3);
  // Coins and diamonds that were left lying came along.
  expect([dialogs(), RpcServer.digData.allDigCount]).toEqual(['', 1]);
  expect(ItemBag.me.getItemNum(ItemBag.DiamondId)).toBeGreaterThan(0);
});

it('a piece leaves the sand that lies before it as it flies off; a decoy stays in it', () => {
  const dlg = startDig(board([trunk], [piece(trunk, 1), piece(trunk, 2, { type: 2 })]));
  const cells = [0, 1].map((column) => dlg.grid[0][column]!.fragCell!);
  const sand = () => cells.map(({ root }) => root.getController('sand')!.pageName);
  expect(sand()).toEqual(['bone', 'otherBone']);
  for (const column of [0, 1]) tap(dlg, 0, column, 0.1);
  expect(sand()).toEqual(['none', 'otherBone']);
});

it('two thumbs tap as fast as they like', () => {
  const dlg = startDig(board([trunk], [stone, stone, stone]));
  const at = (column: number) => dlg.digArea.localToGlobal(column * 120 + 60, 60);
  const thumbs = [1, 2];
  for (const thumb of thumbs) pointer.press(at(thumb).x, at(thumb).y, thumb);
  for (const thumb of thumbs) pointer.release(at(thumb).x, at(thumb).y, thumb);
  pass(1);
  expect([0, 1, 2].map((column) => look(dlg, 0, column))).toEqual(['stone', '', '']);
});

it('a press that wanders off is no tap', () => {
  const dlg = startDig(board([skull], [stone, stone, stone]));
  tap(dlg, 0, 2);
  const { x, y } = dlg.digArea.localToGlobal(60, 60);
  pointer.press(x, y);
  pointer.release(x + 60, y);
  pointer.release(x, y);
  pass(1);
  expect([0, 1, 2].map((column) => look(dlg, 0, column))).toEqual(['stone', 'stone', '']);
  // The phone rings; the next tap is one again.
  pointer.press(x, y);
  pointer.leave();
  const confirm = find(dlg, 'confirmBtn');
  confirm.visible = true;
  const middle = confirm.localToGlobal(confirm.width / 2, confirm.height / 2);
  pointer.press(middle.x, middle.y);
  pointer.release(middle.x, middle.y);
  expect(dialogs()).toContain('DigEndDlg');
});

it('a piece that is half covered, or that no card wants, stays; one piece fills one card only', () => {
  const neck = piece(skull, 1, { orientation: 1 });
  const dlg = startDig(board([skull, skull], [neck, piece(trunk, 1), { ...neck }], [stone]));
  tap(dlg, 0, 0);
  tap(dlg, 0, 1);
  expect([look(dlg, 0, 0), look(dlg, 0, 1)]).toEqual(['piece', 'piece']);
  tap(dlg, 0, 2, 0.1);
  tap(dlg, 1, 2);
  const [first, second] = dlg.fossils.map((card) => card.findFragmentPos(skull * 10 + 1) === null);
  expect([first, second]).toEqual([true, false]);
});

it('three chisels, one refill, then a word for those who leave bones behind', () => {
  const ends = [FreePromoteResult.Failed, FreePromoteResult.Success];
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => resolve(ends.shift()!, FreePromoteWay.Adv, undefined)),
  );
  const dlg = startDig(board([skull], [stone, stone, stone, stone, stone], [stone, stone]));
  for (const column of [0, 1, 2]) tap(dlg, 0, column, 0);
  expect(isShown(dlg, 'chisel0', 'getChiselBtn', 'confirmBtn')).toEqual([false, true, false]);
  pass(1.5);
  expect(isShown(dlg, 'confirmBtn')).toEqual([true]);
  tap(dlg, 0, 3);
  expect(look(dlg, 0, 3)).toBe('stone');
  press('getChiselBtn');
  const shop = DlgMgr.getDlg(GetChiselDlg)!;
  shop.GetButton('videoBtn')!.fireClick();
  expect([isShown(dlg, 'chisel2'), dialogs()]).toEqual([[false], 'DigFragmentDlg GetChiselDlg']);
  shop.GetButton('videoBtn')!.fireClick();
  expect(isShown(dlg, 'chisel0', 'chisel2', 'getChiselBtn')).toEqual([true, true, false]);
  expect(DigFragmentMgr.me.chiselDurTime).toBe(digging.DigCfg.chisel.odd - 1);
  pass(0.4);
  for (const column of [3, 4]) tap(dlg, 0, column);
  tap(dlg, 1, 0);
  tap(dlg, 1, 1);
  expect([dialogs(), ...isShown(dlg, 'getChiselBtn')]).toEqual(['DigFragmentDlg MessageDlg', false]);
});

it('keeps the refills of a film that ends after the dig for the next one', () => {
  let end!: () => void;
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => (end = () => resolve(FreePromoteResult.Success, FreePromoteWay.Adv, undefined))),
  );
  const dlg = startDig(board([skull], [stone, stone, stone]));
  for (const column of [0, 1, 2]) tap(dlg, 0, column, 0);
  press('getChiselBtn');
  DlgMgr.getDlg(GetChiselDlg)!.GetButton('videoBtn')!.fireClick();
  dlg.playEndEffect();
  end();
  expect(DigFragmentMgr.me.chiselDurTime).toBe(digging.DigCfg.chisel.odd);
});

it('other finds are the player’s at once, and are counted; what lies open is asked for at the end', () => {
  const dlg = startDig(board([skull], [letter, letter, letter, coin]));
  tap(dlg, 0, 0);
  expect(dialogs()).toContain('DigNewItemDlg');
  DlgMgr.closeDlg(DigNewItemDlg);
  tap(dlg, 0, 1);
  expect(dialogs()).not.toContain('DigNewItemDlg');
  expect(ItemBag.me.getItemNum(ItemBag.InviteLetter)).toBe(2);
  press('confirmBtn');
  expect(dialogs()).toContain('MessageBox');
  DlgMgr.getDlg(MessageBox)!.GetButton('btn')!.fireClick();
  expect(DlgMgr.getDlg(DigEndDlg)!.GetList('getList')!.count).toBe(1);
});

it('the bomb breaks the four stones around a bare cell, once; elsewhere it comes back', () => {
  const dlg = startDig(board([skull], [stone, stone, stone], [stone, null, stone], [stone, stone, stone]), ['boom']);
  const { boomItemId } = DigFragmentMgr.me;
  expect(isShown(dlg, 'boom')).toEqual([false]);
  ItemBag.me.addItem(boomItemId, 2);
  // A hand that points at a piece lies over everything.
  find(dlg, 'tip').visible = true;
  const drop = (row: number, column: number, isTaken = false) => {
    // Its number lies over it, and takes no press of its own.
    const { x, y } = dlg.GetUIChild('boomNum')!.localToGlobal(10, 10);
    // The bomb floats above the finger.
    const to = dlg.digArea.localToGlobal(column * 120 + 60, row * 120 + 160);
    pointer.press(x, y);
    pass(0.3);
    pointer.move(to.x, to.y);
    find(dlg, 'tip').setXY(to.x - 60, to.y - 60);
    if (isTaken) pointer.leave();
    else pointer.release(to.x, to.y);
    pass(2);
  };
  const left = () => [0, 1, 2].map((row) => [0, 1, 2].map((column) => (look(dlg, row, column) ? '#' : '.')).join(''));
  drop(0, 0);
  // The phone rings.
  drop(1, 1, true);
  expect([...left(), DigFragmentMgr.me.boomNum]).toEqual(['###', '#.#', '###', 2]);
  drop(1, 1);
  expect([...left(), DigFragmentMgr.me.boomNum]).toEqual(['#.#', '...', '#.#', 1]);
  expect(isShown(dlg, 'boom', 'boomB')).toEqual([false, true]);
});

it('a dig that has ended stays over, also when its bomb goes off later', () => {
  const dlg = startDig(board([skull], [stone, null, stone]), ['boom']);
  ItemBag.me.addItem(DigFragmentMgr.me.boomItemId, 1);
  const from = dlg.GetUIChild('boom')!.localToGlobal(50, 50);
  const to = dlg.digArea.localToGlobal(180, 160);
  pointer.press(from.x, from.y);
  pass(0.3);
  pointer.move(to.x, to.y);
  pointer.release(to.x, to.y);
  press('confirmBtn');
  DlgMgr.getDlg(DigEndDlg)!.GetButton('returnBtn')!.fireClick();
  pass(3);
  expect([dialogs(), DigFragmentMgr.me.boomNum, restart()?.dlgName]).toEqual(['', 0, undefined]);
});

it('a drawn dig counts at its start, costs one stamina when it is dug again, and remembers what it gave', () => {
  startDig();
  const { digData, powerData } = RpcServer;
  const reward = vi.spyOn(digData, 'digReward');
  // The first digs are laid out by hand.
  for (const level of [1, 1, 1]) digData.addOnceDigCount(level);
  const first = DlgMgr.getDlg(DigFragmentDlg)!;
  expect(first.fossils.length).toBeGreaterThan(1);
  const stamina = powerData.curPower;
  first['_popoutEndDlg']();
  const result = DlgMgr.getDlg(DigEndDlg)!;
  result.GetButton('continueBtn')!.fireClick();
  result.GetButton('continueBtn')!.fireClick();
  pass(3);
  expect(DlgMgr.getDlg(DigFragmentDlg)).not.toBe(first);
  expect([stamina - powerData.curPower, digData.allDigCount, reward.mock.calls]).toEqual([
    1,
    5,
    [[first.fossils.map(() => undefined), []]],
  ]);
});

it('whoever leaves while the last piece flies still gets the fossil', () => {
  const dlg = startDig(board([trunk], [piece(trunk, 1), piece(trunk, 2)]));
  tap(dlg, 0, 0);
  tap(dlg, 0, 1, 0);
  dlg.playEndEffect();
  pass(2);
  expect([dialogs(), fossilsOwned(trunk)]).toEqual(['', 1]);
});

it('a level without anything to dig gives the stamina back', () => {
  vi.spyOn(DigFragmentMgr.prototype, 'randomEveryPos').mockImplementation(() => Apc.process((done) => done(null)));
  const tip = vi.spyOn(MessageTip, 'popInfoTip').mockReturnValue();
  startDig();
  expect(tip).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
  expect([dialogs(), RpcServer.digData.allDigCount]).toEqual(['', 0]);
});

it('pieces lie in the middle of their cells, stones reach over theirs, and no piece lies on another', () => {
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  const tail = piece(20013, 1, { orientation: 0, stone: 2 });
  const dlg = startDig(board([skull], [], [], [null, tail, { ...letter, stone: 1 }]));
  const [left, right] = [dlg.grid[2][1]!, dlg.grid[2][2]!];
  expect([left.fragCell!.x, left.fragCell!.y, left.stone!.x, left.stone!.y]).toEqual([240, 300, 108, 240]);
  expect([left.connect, right.connect]).toEqual([[{ x: 2, y: 2 }], [{ x: 2, y: 1 }]]);
  expect(right.fragCell).toBe(left.fragCell);
  expect(complaints.mock.calls).toEqual([['道具位置重复：', { x: 2, y: 2 }]]);
  complaints.mockRestore();
});

it('whoever comes back finds what is left of the dig, and nothing twice', () => {
  startDig(board([skull, trunk], [piece(trunk, 1), piece(trunk, 2), letter, stone], [coin, piece(skull, 1), stone]));
  // The game ends while all of it still flies.
  const dlg = DlgMgr.getDlg(DigFragmentDlg)!;
  tap(dlg, 1, 0, 0);
  // The letter comes last: it is introduced.
  for (const column of [3, 0, 1, 2]) tap(dlg, 0, column, 0);
  const owned = () => [fossilsOwned(trunk), ItemBag.me.getItemNum(ItemBag.InviteLetter), ItemBag.me.getItemNum(1)];
  for (let start = 0; start < 2; start += 1) {
    const again = restart()!;
    expect(again.grid.slice(0, 2).map((_, row) => [0, 1, 2, 3].map((column) => look(again, row, column)))).toEqual([
      ['', '', '', ''],
      ['', 'piece', 'stone', ''],
    ]);
    expect([isShown(again, 'chisel1', 'chisel2'), again.fossils.map((card) => card.checkIsAllGet())]).toEqual([
      [true, false],
      [false, true],
    ]);
    expect([...owned(), again.dig.found.length]).toEqual([1, 1, 1, 1]);
  }
  DlgMgr.getDlg(DigFragmentDlg)!.playEndEffect();
  pass(3);
  expect(restart()).toBeNull();
});

it('whoever comes back with new chisels may leave without using them up, as before', () => {
  const dlg = startDig(board([skull], [stone, stone, stone, stone]));
  for (const column of [0, 1, 2]) tap(dlg, 0, column);
  dlg.dig.refill();
  expect(isShown(restart()!, 'chisel2', 'confirmBtn')).toEqual([true, true]);
});

it('two last pieces on their way at once make one fossil', () => {
  const dlg = startDig(board([trunk], [piece(trunk, 1), piece(trunk, 2)]));
  tap(dlg, 0, 0, 0);
  tap(dlg, 0, 1, 2);
  expect([fossilsOwned(trunk), ...isShown(dlg, 'confirmBtn')]).toEqual([1, true]);
});

it('a hand points beginners at a free piece, and takes it for them', () => {
  const { tipShowDelay, tipShowCount } = digging.DigCfg;
  const dlg = startDig(board([trunk], [piece(trunk, 1, { stone: 1 }), piece(trunk, 2)]));
  pass(tipShowDelay + 0.1);
  const hand = find(dlg, 'tip');
  expect(hand.visible).toBe(true);
  const { x, y } = hand.localToGlobal(60, 60);
  pointer.press(x, y);
  pointer.release(x, y);
  pass(1);
  expect([look(dlg, 0, 0), look(dlg, 0, 1), hand.visible]).toEqual(['stone piece', '', false]);
  dlg.Close();
  for (let digs = 1; digs < tipShowCount; digs += 1) RpcServer.digData.addOnceDigCount(1);
  // The last one with a hand is drawn, and counted already.
  DigFragmentDlg.show(1);
  const last = DlgMgr.getDlg(DigFragmentDlg)!;
  for (const [, pos] of entriesOf(last.grid)) last.uncover(pos);
  pass(tipShowDelay + 0.1);
  expect(isShown(last, 'tip')).toEqual([true]);
  last.Close();
  DigFragmentDlg.show(1, board([trunk], [piece(trunk, 1)]));
  pass(tipShowDelay + 0.1);
  expect(isShown(DlgMgr.getDlg(DigFragmentDlg)!, 'tip')).toEqual([false]);
});
