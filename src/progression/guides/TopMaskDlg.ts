import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';

/** Takes every press on the whole screen, mostly unseen. */
export class TopMaskDlg extends DlgBase {
  constructor() {
    super('TopMaskDlg', DlgLayer.Topest);
  }

  static pop(alpha = 0): void {
    DlgMgr.fetchDlg(TopMaskDlg, (dlg) => {
      dlg.alpha = alpha;
    });
  }

  static close(): void {
    DlgMgr.closeDlg(TopMaskDlg);
  }

  override set alpha(alpha: number) {
    this.GetGraph('mask')!.alpha = alpha;
  }

  override OnGetBGAlpha(): number {
    return 0;
  }
}
