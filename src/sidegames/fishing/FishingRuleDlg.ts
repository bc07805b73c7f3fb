import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';

/** How to fish; its text stands in the package. */
export class FishingRuleDlg extends DlgBase {
  constructor() {
    super('FishingRuleDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}
