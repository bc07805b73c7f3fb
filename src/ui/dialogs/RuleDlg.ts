import { DlgBase } from '../DlgBase';
import { UIDocker } from '../UIDocker';

/** Explains something; its texts stand in the package. */
export class RuleDlg extends DlgBase {
  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}
