import { DlgBase } from '../../ui/DlgBase';

/** What a bomb does. A guide opens it, and it wants to be read: only its button closes it. */
export class BoomRuleDlg extends DlgBase {
  constructor() {
    super('BoomRuleDlg');
  }

  override OnBgClickClose(): boolean {
    return false;
  }
}
