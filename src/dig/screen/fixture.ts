import { vi } from 'vitest';
import type { PresetDig } from '../../../world/tables/types';
import { RpcServer } from '../../data/records/RpcServer';
import { collectionBuffSlot, digDrawsSlot } from '../../data/services';
import { pointer } from '../../engine/pointer/Pointer';
import { Cfg } from '../../foundation/Cfg';
import { setRandomSource } from '../../foundation/random';
import { openScreens, play, playAgain } from '../../park/dialogs/fixture';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { functionSlot } from '../../park/services';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { collectionBuffs } from '../fillings';
import { DigFragmentDlg } from './DigFragmentDlg';

/** For tests: a player stands before this board, or before one that is drawn. */
export function startDig(preset?: PresetDig, open: string[] = []): DigFragmentDlg {
  prepare(open);
  DigFragmentDlg.show(1, preset);
  return DlgMgr.getDlg(DigFragmentDlg)!;
}

/** For tests: the game ends, and starts again with what was saved. */
export function restart(): DigFragmentDlg | null {
  prepare([], playAgain);
  DigFragmentMgr.me.checkCurCfgLevel();
  return DlgMgr.getDlg(DigFragmentDlg);
}

function prepare(open: string[], begin: () => void = play): void {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  begin();
  setRandomSource(Math.random);
  digDrawsSlot.fill(DigFragmentMgr.me);
  collectionBuffSlot.fill(collectionBuffs);
  functionSlot.fill({ isFuncOpen: (entry) => open.some((name) => Cfg.FuncList[name] === entry) });
  DlgMgr.fetchDlg(MoneyBarDlg);
}

/** A finger taps the middle of a cell; then so many seconds go by. */
export function tap(dlg: DigFragmentDlg, row: number, column: number, seconds = 1.5): void {
  const { x, y } = dlg.digArea.localToGlobal(column * 120 + 60, row * 120 + 60);
  pointer.press(x, y);
  pointer.release(x, y);
  pass(seconds);
}

/** What lies in a cell: "stone", "piece", both or nothing. */
export function look(dlg: DigFragmentDlg, row: number, column: number): string {
  const entry = dlg.grid[row][column];
  return [entry?.stone && 'stone', entry?.fragCell && 'piece'].filter(Boolean).join(' ');
}

export const fossilsOwned = (id: number) => RpcServer.vornData.getFossilNum(id);

/** Names of the open dialogs, without the money bar. */
export const dialogs = () => openScreens().replace(/^MoneyTopDlg ?/, '');
