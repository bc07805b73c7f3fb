import { DlgBase } from '../DlgBase';
import { DlgMgr } from '../DlgMgr';

/** Explains something: a title and a text. */
export class HelpTipDlg extends DlgBase {
  constructor() {
    super('HelpTipDlg');
  }

  static pop(tipCfg: { title: string; content: string } | null): void {
    DlgMgr.fetchDlg(HelpTipDlg, (dlg) => {
      if (!tipCfg) return;
      dlg.SetText('Text_Title', tipCfg.title);
      dlg.SetText('Text_Content', tipCfg.content);
    });
  }

  override OnInit(): void {
    this.window.setPivot(0.5, 0.5);
    this.rootComponent.opaque = false;
  }
}
