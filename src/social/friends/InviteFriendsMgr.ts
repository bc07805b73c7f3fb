import type { InviteStep } from '../../../world/tables/types';
import { InviteGiftType } from '../../data/kinds';
import { Player } from '../../data/player/Player';
import { CmdType } from '../../data/serverNames';
import { parkTargetSlot } from '../../data/services';
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { isArray, toInt } from '../../foundation/values';
import { BGAsk } from '../../link/BGAsk';
import { ShareUtil } from '../../link/ShareUtil';
import { PersistentFields } from '../../link/store/PersistentFields';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import { WS } from '../../link/WS';
import { functionSlot } from '../../park/services';
import { Platform } from '../../platform/Platform';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { InviteFriendsDlg } from './InviteFriendsDlg';

/** Tier, and step in it. */
export type GiftLevel = [tier: number, step: number];

type ServerList = readonly { OpenID?: string; AvatarUrl?: string }[];

const avatar = 'ui://GameUI/default_avatar';

/**
 * Friends who came because the player has invited them. Who counts as one, only the server knows: it is asked now and then, and
 * says by itself when one comes. Here lies what the player has been given for them.
 */
export class InviteFriendsMgr {
  private static _me: InviteFriendsMgr | null = null;

  private readonly _giftLevel = readGiftLevel();
  private _friends: ServerList = StorageEntry.today.getValue(GameDataKey.InviteNew)?.fakeFriends ?? [];
  /** Invitations that were followed on the day when the server told it, and that moment in milliseconds. */
  private _shares = { count: 0, toldAt: 0 };
  private _inviteMeCount = 0;
  private _timer: number | null = null;
  private _onSync: (() => void) | null = null;

  private constructor() {
    PersistentFields.create('invite');
    for (const name of [CmdType.PushInviteNew, CmdType.PushDailyInvite, CmdType.PushInviteMeCount]) {
      WS.me.reg(name, ({ Cnt }) => this._take(name, Cnt));
    }
    parkTargetSlot.use.onLevelUp(this, this._onLevelUp);
    this.keepSync();
  }

  static get me(): InviteFriendsMgr {
    InviteFriendsMgr._me ??= new InviteFriendsMgr();
    return InviteFriendsMgr._me;
  }

  /** Whether this build closes the function. */
  get occluded(): boolean {
    return Occlude.isOccluded(Cfg.Occ.invite);
  }

  // The ladder.

  get curGiftLevel(): GiftLevel {
    return this._giftLevel;
  }

  set curGiftLevel([tier, step]: GiftLevel) {
    this._giftLevel[0] = tier;
    this._giftLevel[1] = step;
    StorageEntry.remote.setValue(GameDataKey.InviteGiftLevel, this._giftLevel);
    refreshRedDot();
  }

  /** The steps of the present tier; behind the last one, that one's. */
  get curLevelCfg(): readonly InviteStep[] {
    const { TypeNum, Bronze, Sliver, Gold } = Cfg.InviteFriendsCfg;
    const tier = Math.min(this._giftLevel[0], TypeNum - 1);
    if (tier === InviteGiftType.glod) return Gold;
    return tier === InviteGiftType.sliver ? Sliver : Bronze;
  }

  /** Whether there are no more steps. */
  get isLadderDone(): boolean {
    return this._giftLevel[0] >= Cfg.InviteFriendsCfg.TypeNum;
  }

  resetInviteFriendsData(): void {
    this.curGiftLevel = [0, 0];
  }

  // Friends.

  /** Only their number counts. */
  get invitedFriends(): ServerList {
    return this._friends;
  }

  /** Invitations that were followed today. Until the server is asked again after midnight, there are none. */
  get todayReapShareCount(): number {
    return TimeUtil.isToday(this._shares.toldAt) ? this._shares.count : 0;
  }

  /** Invitations of others that the player has followed today. */
  get todayInviteMeCount(): number {
    return this._inviteMeCount;
  }

  /** A placeholder, until the server tells who has come. */
  addOneFakeFriend(): void {
    this._friends = [...this._friends, { AvatarUrl: avatar }];
    StorageEntry.today.setValue(GameDataKey.InviteNew, { fakeFriends: this._friends });
    refreshRedDot();
  }

  // What today's invitations pay.

  /** By its place in the list of rewards. */
  checkGeted(index: number): boolean {
    return this._claimed.includes(index);
  }

  setGeted(index: number): void {
    if (this.checkGeted(index)) return;
    StorageEntry.today.setValue(GameDataKey.ReapShareGetedReward, [...this._claimed, index]);
    refreshRedDot();
  }

  private get _claimed(): readonly number[] {
    const stored: unknown = StorageEntry.today.getValue(GameDataKey.ReapShareGetedReward);
    return Array.isArray(stored) ? stored : [];
  }

  // The red dot.

  /** Whether the player has had a look today. */
  get hasViewDialog(): boolean {
    return StorageEntry.today.getValue(GameDataKey.ViewInviteDlg, false);
  }

  set hasViewDialog(viewed: boolean) {
    if (viewed === this.hasViewDialog) return;
    StorageEntry.today.setValue(GameDataKey.ViewInviteDlg, viewed);
    refreshRedDot();
  }

  refreshReminder(): boolean {
    // Phones have no button that leads here: a dot would stay for good.
    if (Platform.isAndroid || Platform.isIOS) return false;
    if (ShareUtil.occluded || AppSetting.isReview || !functionSlot.use.isFuncOpen(Cfg.FuncList.inviteFriend))
      return false;
    const step = this.curLevelCfg[this._giftLevel[1]];
    if (!step) return false;
    const canClimb = !this.isLadderDone && step.needNew <= this._friends.length;
    const { rewards } = Cfg.InviteFriendsCfg;
    return (
      canClimb ||
      rewards.some(({ num }, i) => num <= this.todayReapShareCount && !this.checkGeted(i)) ||
      !this.hasViewDialog
    );
  }

  private _onLevelUp(): void {
    if (Player.level === Cfg.FuncList.inviteFriend.condition?.parkLevel) refreshRedDot();
  }

  // The server.

  /** Asks now, and from now on again and again. */
  keepSync(): void {
    this._sync();
    this._timer ??= TimerServer.me.timer(Cfg.InviteFriendsCfg.synInvitePeopleTime, -1, this, this._sync);
  }

  /** Asks now, and calls back when today's invitations are known. */
  OpenDlgSyn(callback: () => void): void {
    this._onSync = callback;
    this._sync();
  }

  private _sync(): void {
    for (const name of [CmdType.PushInviteNew, CmdType.PushDailyInvite, CmdType.PushInviteMeCount]) {
      BGAsk.rpc(WebAPI.Userdata.Get, { Type: [name] }).then(({ success, data }) => {
        // Without an answer, what was known still holds.
        if (success) this._take(name, data?.[name]);
      });
    }
  }

  private _take(name: string, answer: unknown): void {
    const list = (isArray(answer) ? answer : []) as ServerList;
    if (name === CmdType.PushInviteMeCount) {
      this._inviteMeCount = list.filter((friend) => friend?.OpenID !== '').length;
      return;
    }
    if (name === CmdType.PushInviteNew) this._friends = list;
    else this._shares = { count: list.length, toldAt: TimeUtil.now.getTime() };
    refreshRedDot();
    DlgMgr.getDlg(InviteFriendsDlg)?.refresh();
    if (name !== CmdType.PushDailyInvite) return;
    const callback = this._onSync;
    this._onSync = null;
    callback?.();
  }
}

const refreshRedDot = () => NotifyMgr.me.invalidNode(NotifyNodeID.invite);

function readGiftLevel(): GiftLevel {
  const [tier, step]: unknown[] = StorageEntry.remote.getValue(GameDataKey.InviteGiftLevel, [0, 0]);
  return [Math.max(0, toInt(tier)), Math.max(0, toInt(step))];
}
