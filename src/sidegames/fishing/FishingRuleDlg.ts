/*
 * Names the dialog and inherits all else from `RuleDlg`.
 */
import { RuleDlg } from '../../ui/dialogs/RuleDlg';

/** How to fish. */
export class FishingRuleDlg extends RuleDlg {
  constructor() {
    super('FishingRuleDlg');
  }
}
