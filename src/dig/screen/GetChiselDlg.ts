import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { DigFragmentMgr } from '../DigFragmentMgr';

/** Hears whether the player has got new chisels, and answers whether they are in use; nothing when the dialog is just closed. */
type Answer = (hasGot: boolean) => boolean;

/** New chisels for a video or a share, which also brings free ones for later digs. */
export class GetChiselDlg extends DlgBase {
  private _answer: Answer | null = null;
  private _caller: unknown = null;

  constructor() {
    super('GetChiselDlg');
  }

  static show(callback: Answer, caller?: unknown): void {
    DlgMgr.fetchDlg(GetChiselDlg, (dlg) => {
      dlg._answer = callback;
      dlg._caller = caller;
    });
  }

  override OnInit(): void {
    const free = DigFragmentMgr.me.chiselDurTime;
    const video = this.GetButton('videoBtn')!;
    video.visible = free <= 0;
    video.icon = FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg.Chisel);
    video.onClick(this, this._onVideo);
    const claim = this.GetButton('freeBtn')!;
    claim.visible = free > 0;
    claim.onClick(this, this._onFree);
    const text = free > 0 ? ttt('剩余领取次数：{0}', free) : ttt('购买1次可领取{0}次工具', Cfg.DigCfg.chisel.odd);
    this.SetText('des', text);
  }

  private _onVideo(): void {
    const video = this.GetButton('videoBtn')!;
    video.enabled = false;
    FreePromote.me.execute(Cfg.FreePromoteCfg.Chisel).then((result) => {
      const earned = result === FreePromoteResult.Success;
      if (!this.closed) video.enabled = true;
      if (!earned) {
        this._answer?.call(this._caller, false);
        return;
      }
      Stat.track(Stat.TrackName.ChiselDlgBuyBtn);
      this._give(Cfg.DigCfg.chisel.odd);
    });
  }

  private _onFree(): void {
    this._give(0);
  }

  /** One refill is for now. After a long film the dig may be over: then it waits for the next one, with all others. */
  private _give(bought: number): void {
    const isUsed = this._answer?.call(this._caller, true);
    DigFragmentMgr.me.chiselDurTime += isUsed ? bought - 1 : bought;
    this.Close();
  }
}
