import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { layer3DSlot } from '../../ui/services';
import { UIDocker } from '../../ui/UIDocker';
import { MainDlg } from '../home/MainDlg';

/** Opens the park for the very first time. */
export class TicketOpenDlg extends DlgBase {
  constructor() {
    super('TicketOpenDlg');
  }

  override OnInit(): void {
    // Played over the home screen as soon as this one has gone.
    layer3DSlot.use.preloadEffect('12');
    const button = this.GetButton('openBtn')!;
    button.onClick(this, this._open);
    this.bindGuide(Cfg.GuideUIID.open, button);
    this.dock(UIDocker.Dock.Bubble);
  }

  override OnClose(): void {
    DlgMgr.getDlgSafe(MainDlg, (home) => home.playOpenPartical());
  }

  private _open(): void {
    const { parkData } = RpcServer;
    const gate = parkData.ticketLobby;
    gate.endTime = TimeUtil.nowTime + Cfg.TicketLobbyUpdateCfg.update[0].time;
    parkData.ticketLobby = gate;
    parkData.getTicketLobbyMoney();
    this.Close();
  }
}
