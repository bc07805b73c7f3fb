import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';

/** Explains; its texts stand in the package. */
class RuleDlg extends DlgBase {
  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}

/** What makes a park popular. */
export class PopularRuleDlg extends RuleDlg {
  constructor() {
    super('PopularRuleDlg');
  }
}

/** What the park level is. */
export class LevelRuleDlg extends RuleDlg {
  constructor() {
    super('LevelRuleDlg');
  }
}
