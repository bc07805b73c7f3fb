import { TimeUtil } from '../../foundation/TimeUtil';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { MailData } from './MailData';
import { MailDetailDlg } from './MailDetailDlg';

/** A row of the mailbox; pressed anywhere, it opens the mail. */
export class MailItemWrapper extends UIWrapperBase {
  private _mail: MailData | null = null;

  override onInit(): void {
    this.root.onClick(this, () => {
      if (this._mail) MailDetailDlg.pop(this._mail);
    });
  }

  resetMailData(mail: MailData): void {
    this._mail = mail;
    this.SetText('title', mail.title);
    this.SetText('time', TimeUtil.nowDate(mail.createTime, 3));
    this.rootComponent.getController('gain')!.page = mail.hasGained ? 1 : 0;
  }
}
