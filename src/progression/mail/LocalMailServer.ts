import { TimeUtil } from '../../foundation/TimeUtil';
import { PersistentFields } from '../../link/store/PersistentFields';
import type { MailReward, ServerMail } from './MailData';

const Field = { mails: 'mails', unusedID: 'unusedid' } as const;

/** Mails that the game sends to its own player. They lie in the role data, so that they reach each of the player's devices. */
export class LocalMailServer {
  private readonly _fields = PersistentFields.create('lclMail')!;
  private _mails: ServerMail[] = this._fields.getValue(Field.mails, []);
  private _announce: ((mails: ServerMail[]) => void) | null = null;

  get mailArray(): readonly ServerMail[] {
    return this._mails;
  }

  /** There is one listener; a later one takes its place. */
  registNewMailEvent(callback: (mails: ServerMail[]) => void): void {
    this._announce = callback;
  }

  sendMail(title: string, content: string, rewards: readonly MailReward[]): void {
    const number: number = this._fields.getValue(Field.unusedID, 0);
    this._fields.setValue(Field.unusedID, number + 1);
    const now = TimeUtil.nowTime;
    const mail: ServerMail = {
      ID: `local_${number}`,
      CreateTime: now,
      StartTime: now,
      Title: title,
      Content: content,
      Type: '0',
      Items: Object.fromEntries(rewards.map(({ itemId, num }) => [itemId, num])),
      Status: 0,
      isLocal: true,
    };
    this._store([...this._mails, mail]);
    this._announce?.([mail]);
  }

  deleteMail(ids: readonly (number | string)[]): void {
    this._store(this._mails.filter(({ ID }) => !ids.includes(ID)));
  }

  private _store(mails: ServerMail[]): void {
    this._mails = mails;
    this._fields.setValue(Field.mails, mails);
  }
}
