import { DlgMgr } from '../../ui/DlgMgr';
import type { BattleScreens } from '../services';
import { BattleDlg } from './BattleDlg';
import { LevelEndDlg } from './LevelEndDlg';

export const battleScreens: BattleScreens = {
  openField: (battleground) => DlgMgr.fetchDlg(BattleDlg, (dlg) => dlg.setBattleground(battleground)),
  closeField: () => DlgMgr.closeDlg(BattleDlg),
  showResult: (isWin, save, close) => DlgMgr.fetchDlg(LevelEndDlg, (dlg) => dlg.setBattleResult(isWin, save, close)),
};
