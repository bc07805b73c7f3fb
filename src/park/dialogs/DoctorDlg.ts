import { TableServer } from '../../data/tables/TableServer';
import { DlgBase } from '../../ui/DlgBase';
import { VornPark } from '../VornPark';
import { HabitatDlg } from './HabitatDlg';

/** Names a vorn that had to go to the nest, and leads to where its habitat can be raised. */
export class DoctorDlg extends DlgBase {
  private _habitatIndex = -1;

  constructor() {
    super('DoctorDlg');
  }

  override OnInit(): void {
    this.GetButton('confirmBtn')!.onClick(this, this.Close);
    this.GetButton('upgradeBtn')!.onClick(this, () => {
      HabitatDlg.show(this._habitatIndex);
      this.Close();
    });
  }

  setVornId(id: number): void {
    const { name, type } = TableServer.vornTable.getVorn(id)!;
    this.SetText('txt', name);
    this._habitatIndex = VornPark.me.getHabitatByVornType(type)!.index;
  }
}
