import { book, credit } from '../../data/booking';
import { pileUp, RewardVO } from '../../data/rewards';
import { CmdType } from '../../data/serverNames';
import { ttt } from '../../foundation/text';
import { isArray, toType } from '../../foundation/values';
import { BGAsk } from '../../link/BGAsk';
import { Stat } from '../../link/Stat';
import { PersistentFields } from '../../link/store/PersistentFields';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import { WS } from '../../link/WS';
import { GeneralRewardMuchDlg } from '../../park/home/GeneralRewardMuchDlg';
import { Platform } from '../../platform/Platform';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { LocalMailServer } from './LocalMailServer';
import { MailData, type MailReward, type ServerMail } from './MailData';
import { MailDlg } from './MailDlg';

const Field = { gainIds: 'gainIds', lastSyncTime: 'lastSyncTime', mails: 'oMails' } as const;
type MailID = MailData['id'];

/**
 * The mailbox. Mails come from the server and from the game itself. The list stays on the device; what decides whether a mail
 * still pays goes with the player, beside what it has paid: which were gained, and which of the game's own there are.
 */
export class MailMgr {
  private static _me: MailMgr | null = null;

  private readonly _fields = PersistentFields.create('mail')!;
  private readonly _localServer = new LocalMailServer();
  private _mails: MailData[];
  /** Whether the server has told in this run what it holds. Until then, a mail that isn't listed may still come. */
  private _isSynced = false;

  private constructor() {
    const own = this._localServer.mailArray;
    const listed: MailData[] = this._fields.getLocalValue(Field.mails, []).map(MailData.deserialize);
    // Another device may have gone on from here or from before, whatever this one has seen.
    this._mails = listed.flatMap((mail) => {
      if (!mail.isLocal) return [Object.assign(mail, { hasGained: false })];
      return own.filter(({ ID }) => ID === mail.id).map(MailData.receive);
    });
    this._applyGained();
    WS.me.reg(CmdType.NewMail, ({ Cnt }) => this._receive([Cnt]));
    this._localServer.registNewMailEvent((mails) => this._receive(mails));
  }

  /** There as soon as the player's data are. */
  static get me(): MailMgr {
    MailMgr._me ??= new MailMgr();
    return MailMgr._me;
  }

  /** In the order in which they came. */
  get mailArray(): readonly MailData[] {
    return this._mails;
  }

  /** When the newest known mail of the server began, in seconds: it is asked for what came later. */
  get lastSyncTime(): number {
    return this._fields.getLocalValue(Field.lastSyncTime, 0);
  }

  set lastSyncTime(time: number) {
    this._fields.setLocalValue(Field.lastSyncTime, time);
  }

  /** Once, when the game starts; later mails come by themselves. */
  requestMailData(): void {
    BGAsk.rpc(WebAPI.Mail.Sync, { StartTime: this.lastSyncTime }).then(({ data }) => {
      const mails: ServerMail[] | null = isArray(data?.Mail) ? data.Mail : null;
      if (mails) this._isSynced = true;
      else if (data) tellDevelopers('item.data.Mail is Null');
      this._receive([...(mails ?? []), ...this._localServer.mailArray]);
    });
  }

  /** Puts a mail of the game's own into the box; each item stands in it once. */
  sendLocalMail(title: string, content: string, rewards: readonly MailReward[]): void {
    this._localServer.sendMail(title, content, rewards);
  }

  // Rewards.

  gainMail(mail: MailData): void {
    mail.hasGained = true;
    this._pay(mail.rewards);
  }

  gainAllMail(): void {
    const mails = this._mails.filter(({ hasGained }) => !hasGained);
    for (const mail of mails) mail.hasGained = true;
    if (mails.length) this._pay(mails.flatMap(({ rewards }) => rewards));
    else refreshRedDot();
  }

  /** Books the rewards, and that their mails were gained. Tells what came of it, each thing once: packs are opened. */
  getReward(rewards: readonly MailReward[]): RewardVO[] {
    const gain = rewards.map(({ itemId, num }) => RewardVO.item(itemId, num));
    const receipt = book({ gain, mark: () => this._saveGained() });
    credit(receipt);
    return pileUp(receipt);
  }

  private _pay(rewards: readonly MailReward[]): void {
    const gained = this.getReward(rewards);
    DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) => dlg.fillData(gained, ttt('邮件奖励')));
    refreshRedDot();
  }

  // Deleting.

  /** One that still holds something stays. */
  deleteMail(mail: MailData): void {
    if (mail.hasGained) this._delete(this._mails.filter(({ id }) => id === mail.id));
  }

  deleteAllMail(): void {
    this._delete(this._mails.filter(({ hasGained }) => hasGained));
  }

  private _delete(mails: readonly MailData[]): void {
    const idsOf = (isLocal: boolean) => mails.filter((mail) => mail.isLocal === isLocal).map(({ id }) => id);
    const [local, remote] = [idsOf(true), idsOf(false)];
    // Their ids stay noted: should the server send one again, it pays nothing.
    this._saveGained();
    this._mails = this._mails.filter((mail) => !mails.includes(mail));
    this._saveMails();
    if (remote.length) {
      // The server deletes only what it knows to be paid.
      StorageEntry.remote._SaveData();
      BGAsk.req(WebAPI.Mail.Delete, { MailID: remote });
    }
    if (local.length) this._localServer.deleteMail(local);
  }

  /** Whether something waits to be taken. */
  refreshReminder(): boolean {
    return this._mails.some((mail) => !mail.hasGained && mail.hasReward);
  }

  // The list.

  private _receive(incoming: readonly ServerMail[]): void {
    for (const mail of incoming) {
      if (toType(mail) === 'object' && !this._find(mail.ID)) this._mails.push(MailData.receive(mail));
    }
    this._noteSyncTime();
    this._saveMails();
    this._applyGained();
    this._saveGained();
    DlgMgr.getDlg(MailDlg)?.refreshMails();
    refreshRedDot();
  }

  /** Only mails of the server count, and only once it has sent all that began before them. */
  private _noteSyncTime(): void {
    if (!this._isSynced) return;
    const starts = this._mails.filter(({ isLocal }) => !isLocal).map(({ startTime }) => startTime);
    this.lastSyncTime = Math.max(this.lastSyncTime, ...starts);
  }

  private _find(wanted: MailID): MailData | undefined {
    return this._mails.find(({ id }) => id === wanted);
  }

  private _saveMails(): void {
    this._fields.setLocalValue(
      Field.mails,
      this._mails.map((mail) => mail.serialize()),
    );
  }

  private get _gainedIDs(): MailID[] {
    return this._fields.getValue(Field.gainIds, []);
  }

  /** No id is ever forgotten: some device may still list a mail that all others have long deleted. */
  private _saveGained(): void {
    const before = this._gainedIDs;
    const gained = this._mails.filter(({ hasGained }) => hasGained).map(({ id }) => id);
    const all = [...new Set([...before, ...gained])];
    if (all.length > before.length) this._fields.setValue(Field.gainIds, all);
  }

  private _applyGained(): void {
    const ids = new Set(this._gainedIDs);
    for (const mail of this._mails) mail.hasGained ||= ids.has(mail.id);
  }
}

/** Who works on the game sees it in the browser; what happens elsewhere is told to the server. */
function tellDevelopers(line: string): void {
  if (Platform.isLayaIDE) console.error(line);
  else Stat.log(line);
}

const refreshRedDot = () => NotifyMgr.me.invalidNode(NotifyNodeID.mail);
