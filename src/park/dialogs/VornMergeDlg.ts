import { DlgBase } from '../../ui/DlgBase';

/** An empty screen of that name, which nothing in the game opens. */
export class VornMergeDlg extends DlgBase {
  constructor() {
    super('VornMergeDlg');
  }
}
