import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import type { UiList } from '../../kit/UiList';
import { ParkDlg } from '../../park/dialogs/ParkDlg';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MailItemWrapper } from './MailItemWrapper';
import { MailMgr } from './MailMgr';

/** The mailbox: all mails, in the order in which they came. */
export class MailDlg extends ParkDlg {
  /** The list uses its cells again and again. */
  private readonly _rows = new Map<GObject, MailItemWrapper>();

  constructor() {
    super('MailDlg');
  }

  override OnInit(): void {
    super.OnInit();
    this._list.setVirtual();
    this._list.setRenderer(this, this._renderRow);
    this.GetUIChild('getBtn')!.onClick(this, this._gainAll);
    this.GetUIChild('deleteBtn')!.onClick(this, this._askToDelete);
  }

  override OnVisible(visible: boolean): void {
    if (visible) this.refreshMails();
  }

  override OnClose(): void {
    this._rows.clear();
  }

  refreshMails(): void {
    const mails = MailMgr.me.mailArray;
    this._list.count = mails.length;
    this._list.refresh();
    for (const name of ['noMailText', 'noMail']) this.GetUIChild(name)!.visible = !mails.length;
    const gained = mails.filter(({ hasGained }) => hasGained).length;
    this._showButton('getBtn', gained < mails.length);
    this._showButton('deleteBtn', gained > 0);
  }

  /** Grey while there is nothing to do for it: a press that changes nothing looks like a fault. */
  private _showButton(name: string, isOfUse: boolean): void {
    const button = this.GetUIChild(name)!;
    button.visible = MailMgr.me.mailArray.length > 0;
    button.enabled = isOfUse;
  }

  private get _list(): UiList {
    return this.GetList('list')!;
  }

  private _renderRow(index: number, cell: GObject): void {
    const row = this._rows.get(cell) ?? this.wrapUI(MailItemWrapper, cell)!;
    this._rows.set(cell, row);
    row.resetMailData(MailMgr.me.mailArray[index]);
  }

  private _gainAll(): void {
    MailMgr.me.gainAllMail();
    this.refreshMails();
  }

  private _askToDelete(): void {
    const question = ttt('确定要删除所有已领取的邮件吗？');
    const noSysClose = true;
    MessageBox.popOK(question, null, undefined, this, this._deleteAll, null, null, null, null, noSysClose);
  }

  private _deleteAll(): void {
    MailMgr.me.deleteAllMail();
    if (!this.closed) this.refreshMails();
  }
}
