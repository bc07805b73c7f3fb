/*
 * Lets the player choose one of the open gears and have the server pay it out for tickets. A tap
 * on a cell comes back through setSelectedId, which moves the mark and refreshes the button. The
 * button sends the chosen id and holds itself shut until the reply. A successful reply is booked
 * in RedPacketMgr first, and the list and the figures are then drawn anew from there.
 */
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { BGAsk } from '../../link/BGAsk';
import { WebAPI } from '../../link/WebAPI';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { RedPacketItemWrapper } from './RedPacketItemWrapper';
import { RedPacketMgr } from './RedPacketMgr';

/** So many amounts fit into one row. */
const rowLength = 3;

/** Turns tickets into money, in fixed amounts. */
export class RedPacketGetDlg extends DlgBase {
  private readonly _cells = new Map<number, RedPacketItemWrapper>();
  private _selectedId: number | null = null;
  private _isAsking = false;

  constructor() {
    super('RedPacketGetDlg');
  }

  override OnInit(): void {
    DlgMgr.hideDlg(MoneyBarDlg);
    this.GetUIChild('getBtn')!.onClick(this, this._draw);
    this._showTickets();
    this._showGears();
    // The first gear with a withdrawal left is chosen in advance. When all are used up the id
    // stays null and the button stays off.
    const first = gearsOnShow().find(({ id }) => RedPacketMgr.me.getTimesUnderCeiling(id));
    if (first) this.setSelectedId(first.id);
  }

  override OnClose(): void {
    DlgMgr.showDlg(MoneyBarDlg);
  }

  /** For the cells. */
  setSelectedId(id: number): void {
    if (this._selectedId !== null) this._cells.get(this._selectedId)?.setSelected(false);
    this._selectedId = id;
    this._cells.get(id)?.setSelected(true);
    this._showButton();
  }

  private _showButton(): void {
    // Choosing another cell while a request runs also ends here, so the flag has to be checked
    // along with the id.
    this.GetButton('getBtn')!.enabled = this._selectedId !== null && !this._isAsking;
  }

  private _showTickets(): void {
    const { ticketNum: tickets } = RedPacketMgr.me;
    const isKnown = tickets !== null && tickets !== undefined;
    this.SetText('ticket', isKnown ? String(tickets) : '?');
    this.SetText('rmb', isKnown ? String(RedPacketMgr.me.toRmb(tickets)) : '?');
  }

  /** None is chosen: a second tap must not withdraw another amount. */
  private _showGears(): void {
    this._selectedId = null;
    this._showButton();
    const list = this.GetList('list')!;
    for (const cell of this._cells.values()) this.unwrapUI(cell);
    this._cells.clear();
    list.returnAll();
    const gears = gearsOnShow();
    // Three gears still give the page for one row, a fourth gives the page for two.
    this.rootComponent.getController('ctrl')!.pageName = gears.length > rowLength ? '2行' : '1行';
    for (const gear of gears) {
      this._cells.set(gear.id, this.wrapUI(RedPacketItemWrapper, list.takeCell(), gear, this)!);
    }
  }

  /**
   * Real money: nobody may ask twice while the server still thinks. Withdrawals of a gear are numbered: when a reply gets
   * lost, the next wish has the same number, and the server pays it once.
   */
  private _draw(): void {
    // Kept in a constant, as the player may choose another cell before the reply, which must be
    // booked on the gear that was asked for.
    const Grade = this._selectedId;
    if (Grade === null) return;
    this._isAsking = true;
    this._showButton();
    BGAsk.rpc(WebAPI.wangZhuan.draw, { Grade, No: RedPacketMgr.me.getRmbTimes(Grade) + 1 }).then((item) => {
      this._isAsking = false;
      if (!this.closed) this._showButton();
      if (!item.success) {
        tellFailure(Boolean(item.data?.ErrCode));
        return;
      }
      MessageTip.popLittleTip(ttt('提现成功啦！'));
      RedPacketMgr.me.setRmbGet(Grade);
      RedPacketMgr.me.ticketNum = item.data.LiQuanAll;
      // The withdrawal and the new total are noted above even if the dialog has gone; only the
      // drawing is skipped.
      if (this.closed) return;
      this._showGears();
      this._showTickets();
    });
  }
}

const gearsOnShow = () => Cfg.RedPacketCfg.moneyGears.filter(({ open }) => open);

function tellFailure(isRefused: boolean): void {
  MessageTip.popLittleTip(isRefused ? ttt('红包券数量不足！') : ttt('网络不好，请稍后再试'));
}
