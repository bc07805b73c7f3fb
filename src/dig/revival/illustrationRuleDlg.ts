import { RuleDlg } from '../../ui/dialogs/RuleDlg';

/** What the illustration book is good for. */
export class illustrationRuleDlg extends RuleDlg {
  constructor() {
    super('illustrationRuleDlg');
  }
}
