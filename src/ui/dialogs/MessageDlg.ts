import { DlgBase } from '../DlgBase';
import { DlgMgr } from '../DlgMgr';
import { UIDocker } from '../UIDocker';

/** A plain message. A new one takes the place of the old. */
export class MessageDlg extends DlgBase {
  constructor() {
    super('MessageDlg');
  }

  static pop(content: string): void {
    DlgMgr.fetchDlg(MessageDlg, (dlg) => dlg.SetText('content', content));
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }
}
