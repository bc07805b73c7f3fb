import { RuleDlg } from '../../ui/dialogs/RuleDlg';

/** What makes a park popular. */
export class PopularRuleDlg extends RuleDlg {
  constructor() {
    super('PopularRuleDlg');
  }
}
