/*
 * Fills one roster cell with an explorer and decides what a tap on it does. The roster owns the
 * firing mode and the selection; the cell reads both when it is filled and reports taps back.
 */
import type { ExplorerVO } from '../../data/records/ExploreData';
import { ttt } from '../../foundation/text';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { ExploreDetilDlg } from './ExploreDetilDlg';
import { ExploreMgr } from './ExploreMgr';
import type { ExplorerListWrapper } from './ExplorerListWrapper';

/** An explorer in the roster; the cell shows another one when the list moves on. */
export class ExplorerItemWrapper extends UIWrapperBase {
  private _roster!: ExplorerListWrapper;
  private _isWorking = false;

  /**
   * The roster is stored first because resetExplorer reads the firing mode and the selection from
   * it.
   */
  override onInit(explorer: ExplorerVO, roster: ExplorerListWrapper): void {
    this._roster = roster;
    this.resetExplorer(explorer);
  }

  resetExplorer(explorer: ExplorerVO): void {
    const { isFiring, selectedExplorers } = this._roster;
    this.SetIcon('icon', ExploreMgr.me.getExplorerIcon(explorer));
    this.SetText('name', ttt(ExploreMgr.me.getExplorerName(explorer)));
    this.rootComponent.getController('lvlCtrl')!.page = explorer.quality - 1;
    this._isWorking = ExploreMgr.me.explorerWorking(explorer);
    this.visible = !(this._isWorking && isFiring);
    this.rootComponent.getController('isFiring')!.pageName = isFiring && !this._isWorking ? '解雇' : '正常';
    // The mark comes from the roster's ids and not from the cell, so it is still right after the
    // cell has shown somebody else.
    this.GetUIChild('selectImg')!.visible = !this._isWorking && selectedExplorers.includes(explorer.id);
    // The old handler holds the explorer shown before; left in place, one tap would act on both.
    this.root.clearClick().onClick(this, () => this._tap(explorer));
  }

  private _tap(explorer: ExplorerVO): void {
    // The mode is read at the time of the tap. Outside firing, and for explorers who are out, a
    // tap opens the details instead.
    if (this._roster.isFiring && !this._isWorking) {
      this.GetUIChild('selectImg')!.visible = this._roster.toggleSelected(explorer.id);
    } else {
      DlgMgr.fetchDlg(ExploreDetilDlg, (dlg) => dlg.setExplorer(explorer));
    }
  }
}
