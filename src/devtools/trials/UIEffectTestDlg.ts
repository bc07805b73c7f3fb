import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { UIOpEnv } from '../../ui/effects/UIOpEnv';

/** Shows the effects that packages can put on their objects, and how they hear of each other. */
export class UIEffectTestDlg extends DlgBase {
  constructor() {
    super('UIEffectTestDlg', DlgLayer.Topest);
  }

  override OnInit(): void {
    this.addEnvCom(UIOpEnv);
  }
}
