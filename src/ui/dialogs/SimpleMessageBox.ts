import { DlgBase } from '../DlgBase';
import { DlgMgr } from '../DlgMgr';
import { UIDocker } from '../UIDocker';

/** A message with a title. */
export class SimpleMessageBox extends DlgBase {
  private _callback: (() => void) | null = null;

  constructor() {
    super('SimpleMessageBox');
  }

  /** `callback` runs once, when the box has closed. */
  static pop(content: string, title?: string | null, callback?: (() => void) | null): void {
    DlgMgr.fetchDlg(SimpleMessageBox, (dlg) => {
      dlg._callback = callback ?? null;
      dlg.SetText('title', title ?? '');
      dlg.SetText('msg', content);
    });
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }

  override OnClose(): void {
    this._callback?.();
  }
}
