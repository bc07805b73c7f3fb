import { RuleDlg } from '../../ui/dialogs/RuleDlg';

/** What the park level is. */
export class LevelRuleDlg extends RuleDlg {
  constructor() {
    super('LevelRuleDlg');
  }
}
