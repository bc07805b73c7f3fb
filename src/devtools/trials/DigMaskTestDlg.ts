import { DigMaskWrapper } from '../../dig/screen/DigMaskWrapper';
import { DlgBase } from '../../ui/DlgBase';

/** Loose earth to be wiped away. */
export class DigMaskTestDlg extends DlgBase {
  constructor() {
    super('DigMaskTestDlg');
  }

  override OnInit(): void {
    this.wrapUI(DigMaskWrapper, 'mask');
  }
}
