import { DlgBase } from '../../ui/DlgBase';

/** How the dice board is played; its text stands in the package. */
export class HopscotchRuleDlg extends DlgBase {
  constructor() {
    super('HopscotchRuleDlg');
  }
}
