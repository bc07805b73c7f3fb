import { AppSetting } from '../foundation/AppSetting';
import { ttt } from '../foundation/text';
import { DlgBase } from '../ui/DlgBase';
import { DlgLayer } from '../ui/DlgLayer';
import { DlgMgr } from '../ui/DlgMgr';
import { panelActions } from './actions/index';
import { GMBagDlg } from './GMBagDlg';
import { GMCmd } from './GMCmd';

/** The developers' board inside the running game: a line for commands, and a button for everything else. */
export class GMDlg extends DlgBase {
  constructor() {
    super('GMDlg', DlgLayer.Top);
  }

  /** Whoever has found another way here than the home screen's button still needs the right. */
  override OnInit(): void {
    if (!AppSetting.hasGm) {
      this.Close();
      return;
    }
    this.GetButton('cmdBtn')?.onClick(this, () => GMCmd.exec_cmd(this.GetTextInput('cmdInput')?.text));
    const list = this.GetList('list')!;
    for (const { label, colour, run, needsTouchEnd } of panelActions) {
      const button = list.takeCell().asButton!;
      button.title = ttt(typeof label === 'string' ? label : label());
      if (colour) button.titleColour = colour;
      const press = () => run(this, button);
      if (needsTouchEnd) this.addTouchEndListeners(button, press);
      else button.onClick(this, press);
    }
  }

  _handleGMBagDlgBtn(): void {
    DlgMgr.fetchDlg(GMBagDlg);
  }
}
