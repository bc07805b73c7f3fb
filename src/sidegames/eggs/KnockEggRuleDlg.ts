import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';

/** What is in the eggs; its text stands in the package. */
export class KnockEggRuleDlg extends DlgBase {
  constructor() {
    super('KnockEggRuleDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}
