import { DlgBase } from '../../ui/DlgBase';

/** What talents are; its texts stand in the package. */
export class TalentRuleDlg extends DlgBase {
  constructor() {
    super('TalentRuleDlg');
  }
}
