import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';

/** Tells once, after the very first merge, what merging is good for. */
export class MergeMessageDlg extends DlgBase {
  constructor() {
    super('MergeMessageDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }

  override OnBgClickClose(): boolean {
    return false;
  }
}
