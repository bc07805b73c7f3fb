import { DlgBase } from '../../ui/DlgBase';

/** How battles go; its texts stand in the package. */
export class BattleRuleDlg extends DlgBase {
  constructor() {
    super('BattleRuleDlg');
  }
}
