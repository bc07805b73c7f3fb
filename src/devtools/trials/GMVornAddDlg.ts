/*
 * Lists the vorn types of the table, one row each, with a button that adds one vorn to the
 * player's data at every press.
 */
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';

/** Gives the player cubs of any species. */
export class GMVornAddDlg extends DlgBase {
  constructor() {
    super('GMVornAddDlg', DlgLayer.Topest);
  }

  override OnInit(): void {
    const list = this.GetList('n1')!;
    // Takes only the first entry of each type, so each type needs at least one.
    for (const [cub] of TableServer.vornTable.vornTypeDic.values()) {
      const cell = list.takeCell();
      this.SetText('n3', cub.name, cell);
      this.GetButton('button', cell)?.onClick(this, () => RpcServer.vornData.addVorn(cub.id, 1));
    }
  }
}
