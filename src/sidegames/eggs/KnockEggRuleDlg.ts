import { RuleDlg } from '../../ui/dialogs/RuleDlg';

/** What is in the eggs. */
export class KnockEggRuleDlg extends RuleDlg {
  constructor() {
    super('KnockEggRuleDlg');
  }
}
