import { Reward } from '../../data/Reward';
import { pileUp, RewardVO } from '../../data/rewards';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import type { MailData } from './MailData';
import { MailDlg } from './MailDlg';
import { MailMgr } from './MailMgr';
import { MailRewardWrapper } from './MailRewardWrapper';

/** A mail with all that it brings. */
export class MailDetailDlg extends DlgBase {
  private _mail: MailData | null = null;
  private _slots: MailRewardWrapper[] = [];
  /** Where they begin when all of them are full. */
  private _places: number[] = [];

  constructor() {
    super('MailDetailDlg');
  }

  /** An open one shows the new mail instead. */
  static pop(mail: MailData): void {
    DlgMgr.fetchDlg(MailDetailDlg, (dlg) => dlg._showMail(mail));
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.window.setPivot(0.5, 0.5);
    this.window.opaque = false;
    this._slots = this._wrapSlots();
    this._places = this._slots.map(({ root }) => root.x);
    this.GetUIChild('Button_Gain')!.onClick(this, this._gain);
    this.GetUIChild('Button_Delete')!.onClick(this, this._delete);
  }

  override OnClose(): void {
    DlgMgr.getDlg(MailDlg)?.refreshMails();
  }

  private _wrapSlots(): MailRewardWrapper[] {
    const slots = this.window.children.filter(({ name }) => /^Reward\d+$/.test(name));
    return slots.map((slot) => this.wrapUI(MailRewardWrapper, slot)!);
  }

  private _showMail(mail: MailData): void {
    this._mail = mail;
    // Reading it is all that there is to do with it.
    if (!mail.hasReward) MailMgr.me.gainMail(mail);
    this.SetText('title', mail.title);
    this.SetText('content', mail.content);
    const contents = mail.rewards.map(({ itemId, num }) => Reward.inCoins(RewardVO.item(itemId, num)));
    const rewards = pileUp(contents)
      .filter(({ number }) => number > 0)
      .slice(0, this._slots.length);
    // Few gifts stand in the middle, over the button.
    const aside = (this._places.at(-1)! - (this._places[rewards.length - 1] ?? 0)) / 2;
    this._slots.forEach((slot, i) => {
      slot.root.visible = i < rewards.length;
      slot.root.x = this._places[i] + aside;
      if (rewards[i]) slot.resetData(rewards[i]);
    });
    this.GetUIChild('Button_Delete')!.visible = mail.hasGained;
    this.GetUIChild('Button_Gain')!.visible = !mail.hasGained;
  }

  private _gain(): void {
    if (!this._mail || this._mail.hasGained) return;
    MailMgr.me.gainMail(this._mail);
    this.Close();
  }

  private _delete(): void {
    if (!this._mail?.hasGained) {
      MessageTip.popTip(ttt('该邮件中尚有奖励未领取，请领取后再删除哦'));
      return;
    }
    MailMgr.me.deleteMail(this._mail);
    this.Close();
  }
}
