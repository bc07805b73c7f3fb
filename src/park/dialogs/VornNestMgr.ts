import { RpcServer } from '../../data/records/RpcServer';
import { VornData, VornOp } from '../../data/records/VornData';
import { VornWhere } from '../../data/records/VornSpeci';
import { DlgMgr } from '../../ui/DlgMgr';
import { VornPark } from '../VornPark';
import { DoctorDlg } from './DoctorDlg';

/** Tells the player when a new vorn has found its habitat full. */
export class VornNestMgr {
  private static _me: VornNestMgr | null = null;

  constructor() {
    VornNestMgr._me = this;
    RpcServer.vornData.on(VornData.Event.VornNum, this, this._handleVornNum);
  }

  /** Null before the game has made it. */
  static get me(): VornNestMgr | null {
    return VornNestMgr._me;
  }

  private _handleVornNum(_type: number, id: number, _change: number, where: number, op: VornOp): void {
    if (where !== VornWhere.Nest || op !== VornOp.AddRvm) return;
    if (VornPark.me.getHabitatByVornID(id)?.freeCapacity === 0) {
      DlgMgr.fetchDlg(DoctorDlg, (dlg) => dlg.setVornId(id));
    }
  }
}
