import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { FreePromote, FreePromoteResult } from '../promotions/FreePromote';
import { tellUnearned } from '../promotions/tellUnearned';
import { RedPacketMgr } from './RedPacketMgr';

/** Until the player may turn the packet down. */
const secondsToThink = 3;
/** No film is longer. One whose end the shell never tells would keep the player here. */
const longestFilm = 60;

/** The packet of one vorn: its tickets are the player's for a video or a share. */
export class RedPacketRewardDlg extends DlgBase {
  private _vornID = 0;
  private _callback: (() => void) | null = null;
  /** Tickets that were granted. */
  private _granted: number | null = null;
  private _lockTimer: number | null = null;

  constructor() {
    super('RedPacketRewardDlg');
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetUIChild('advGetBtn')!.onClick(this, this._claim);
    const abandon = this.GetUIChild('abandonBtn')!;
    abandon.onClick(this, this._turnDown);
    abandon.visible = false;
    this.addDelayTimer(secondsToThink, () => {
      abandon.visible = true;
    });
  }

  override OnClose(): void {
    if (this._granted !== null) MessageTip.popLittleTip(ttt('成功获得{0}红包券', this._granted));
    this._callback?.();
  }

  /** All tickets of the player, and those of this packet. The callback runs when the packet is settled. */
  setData(liQuanAll: number, liQuan: number, vornID: number, callback: () => void): void {
    this._vornID = vornID;
    this._callback = callback;
    this.SetText('liquan', String(liQuan));
    this.SetText('liquanAll', ttt('{0} ≈ {1}元', liQuanAll, RedPacketMgr.me.toRmb(liQuanAll)));
  }

  private _claim(): void {
    this._lock(true);
    // The line may have been lost, or the game been left.
    if (RedPacketMgr.me.isVornRedPacketEarned(this._vornID)) {
      this._take();
      return;
    }
    FreePromote.me.execute(Cfg.FreePromoteCfg.RedPacket).then((result, way) => {
      if (result === FreePromoteResult.Success) {
        RedPacketMgr.me.setVornRedPacketEarned(this._vornID);
        this._take();
        return;
      }
      tellUnearned(result, way);
      this._lock(false);
    });
  }

  private _take(): void {
    const manager = RedPacketMgr.me;
    manager
      .claimVornRedpacket(this._vornID, () => this._lock(false))
      .then((all, tickets) => {
        manager.ticketNum = all;
        this._granted = tickets;
        manager.setVornGotRedPacket(this._vornID);
        this._settle();
      });
  }

  private _turnDown(): void {
    RedPacketMgr.me.setVornAbandonRedPacket(this._vornID);
    this._settle();
  }

  private _settle(): void {
    NotifyMgr.me.invalidNode(NotifyNodeID.vornIllustrationTag);
    this.Close();
  }

  /** One packet can't be taken and turned down. */
  private _lock(isLocked: boolean): void {
    if (this.closed) return;
    for (const name of ['advGetBtn', 'abandonBtn']) this.GetButton(name)!.enabled = !isLocked;
    this._lockTimer = this.clearTimer(this._lockTimer);
    if (isLocked) this._lockTimer = this.addDelayTimer(longestFilm, () => this._lock(false));
  }
}
