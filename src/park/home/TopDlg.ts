import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';

/** Empty, always open and over everything: a place for what flies while the money bar is hidden. */
export class TopDlg extends DlgBase {
  constructor() {
    super('TopDlg', DlgLayer.Topest);
  }

  override OnGetBGAlpha(): number {
    return 0;
  }
}
