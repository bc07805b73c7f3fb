import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';

/** What the illustration book is good for. */
export class illustrationRuleDlg extends DlgBase {
  constructor() {
    super('illustrationRuleDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}
