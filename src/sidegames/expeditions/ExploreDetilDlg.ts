/*
 * Shows one explorer's name, buff, picture and quality, and offers to let that explorer go. The
 * caller opens the dialog and then hands over the explorer through setExplorer, which fills it;
 * firing is passed on to FireDlg while this dialog closes.
 */
import type { ExplorerVO } from '../../data/records/ExploreData';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { ExploreMgr } from './ExploreMgr';
import { FireDlg } from './FireDlg';

/** All about one explorer. */
export class ExploreDetilDlg extends DlgBase {
  constructor() {
    super('ExploreDetilDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }

  setExplorer(ex: ExplorerVO): void {
    this.SetText('nameText', ttt(ExploreMgr.me.getExplorerName(ex)));
    this.SetText('bufTxt', ExploreMgr.me.getBuffText(ex));
    this.SetIcon('icon', ExploreMgr.me.getExplorerBodyIcon(ex));
    this.rootComponent.getController('lvlCtrl')!.page = ex.quality - 1;
    const isWorking = ExploreMgr.me.explorerWorking(ex);
    const fireBtn = this.GetButton('fireBtn')!;
    // An explorer who is out can't be let go; the touch state blocks the tap and the page below
    // shows it.
    fireBtn.touchable = !isWorking;
    fireBtn.getController('button')!.pageName = isWorking ? 'disabled' : 'up';
    // Earlier handlers are dropped first, so that filling the dialog again doesn't leave a tap
    // acting on the former explorer too.
    fireBtn.clearClick().onClick(this, () => {
      DlgMgr.fetchDlg(FireDlg, (dlg) => dlg.setExplorer([ex.id]));
      this.Close();
    });
  }
}
