import { frameClock } from '../foundation/FrameClock';
import type { GObject } from '../kit/GObject';
import { DlgBase } from '../ui/DlgBase';

/** An empty board for what a developer wants to watch from frame to frame. */
export class DebugDlg extends DlgBase {
  protected _state: GObject | null = null;

  constructor() {
    super('Debug');
  }

  override OnInit(): void {
    this._state = this.GetTextField('state');
    frameClock.loop(this, this._update);
  }

  override OnClose(): void {
    frameClock.clear(this, this._update);
  }

  protected _update(): void {}
}
