import { ItemBag } from '../../data/items/ItemBag';
import { Event } from '../../engine/tree/Event';
import type { GObject } from '../../kit/GObject';
import { find, habitat, play } from '../../park/dialogs/fixture';
import { TopDlg } from '../../park/home/TopDlg';
import type { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { BattleMgr } from '../BattleMgr';
import { setDice } from '../fixture';
import { battleScreenSlot } from '../services';
import { BattleDlg } from './BattleDlg';
import { battleScreens } from './fillings';
import { LevelEndDlg } from './LevelEndDlg';

/** For tests: a player with so many of these vorns, by id, has the game's own battle screens. */
export function openBattles(vorns: Record<number, number>, talentPoints = 0): void {
  play([habitat(vorns)]);
  if (talentPoints) ItemBag.me.addItem(ItemBag.TalentPoint, talentPoints);
  DlgMgr.fetchDlg(TopDlg);
  battleScreenSlot.fill(battleScreens);
  setDice(0.5);
}

/** Stands before the next fight of the present chapter. */
export function enterField(): BattleDlg {
  const { chapter, levelProgress } = BattleMgr.me;
  BattleMgr.me.startBattle(chapter.levels[levelProgress]);
  return DlgMgr.getDlg(BattleDlg)!;
}

export const press = (dlg: DlgBase, path: string): void => click(find(dlg, path));

/** A child of the cell that shows that row of the dialog's list, or the whole cell. */
export function pressCell(dlg: DlgBase, row: number, child?: string): void {
  const cell = dlg.GetList('list')!.cellAt(row)!;
  click(child ? cell.asCom!.getChild(child)! : cell);
}

const click = (object: GObject): void => void object.displayObject.event(Event.CLICK);

/** Fills the team and fights, until the result shows. */
export function fight(field: BattleDlg): void {
  press(field, 'bottomPart/chooseBtn');
  press(field, 'bottomPart/startBtn');
  const isOver = () => Boolean(DlgMgr.getDlg(LevelEndDlg));
  for (let seconds = 0; seconds < 120 && !isOver(); seconds += 0.5) pass(0.5);
}
