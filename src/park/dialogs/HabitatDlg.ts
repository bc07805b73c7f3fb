import { Cfg } from '../../foundation/Cfg';
import { DlgMgr } from '../../ui/DlgMgr';
import type { Habitat } from '../habitat/Habitat';
import { guideProgressSlot } from '../services';
import { VornPark } from '../VornPark';
import { HabitatMergeWrapper } from './HabitatMergeWrapper';
import { HabitatUpWrapper } from './HabitatUpWrapper';
import { ParkDlg } from './ParkDlg';

/** One habitat: a tab that raises it, and one that merges its vorns. */
export class HabitatDlg extends ParkDlg {
  private _upgradeTab: HabitatUpWrapper | null = null;
  private _mergeTab: HabitatMergeWrapper | null = null;

  constructor() {
    super('HabitatDlg');
  }

  /** Shows the habitat at that place of the park. */
  static show(index: number): void {
    DlgMgr.fetchDlg(HabitatDlg, (dlg) => dlg._fill(index));
  }

  override OnClose(): void {
    guideProgressSlot.use.triggerNextGuide(
      Cfg.GuideName.GateHabitat,
      Cfg.SelfTriggerGuideStep.GateHabitat.closeHabitat,
    );
  }

  private _fill(index: number): void {
    this.unwrapUI(this._upgradeTab);
    this.unwrapUI(this._mergeTab);
    this._upgradeTab = this.wrapUI(HabitatUpWrapper, 'upCom', index);
    const { vornType, vornCanMerge } = VornPark.me.getBuilding(index) as Habitat;
    // Of a damaged habitat nobody knows who lives there.
    this._mergeTab = vornType ? this.wrapUI(HabitatMergeWrapper, 'mergeCom', index) : null;
    this.window.getController('toggle')!.page = vornCanMerge ? 1 : 0;
  }
}
