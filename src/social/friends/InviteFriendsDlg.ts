/*
 * Shows the present step of the invitation ladder and the daily rewards, and books what the player
 * claims from the ladder. `refresh` draws everything from `InviteFriendsMgr`, which also calls it
 * on an open dialog when the server tells of friends or of today's invitations. A claim books the
 * items together with the move to the next step, and then draws again.
 */
import type { InviteStep } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import { ShareFunc } from '../../data/serverNames';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { ShareUtil } from '../../link/ShareUtil';
import { showGains } from '../../park/home/showGain';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { DlgBase } from '../../ui/DlgBase';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { showClaimable } from './claims';
import { InviteCell } from './InviteCell';
import { InviteFriendsMgr } from './InviteFriendsMgr';

/**
 * The cells are `award0` to `award2`. A claim pays all rewards of a step, but a fourth would not
 * be seen.
 */
const rewardsOfStep = 3;

/** What friends who were invited bring: a ladder of gifts, and something for each day. */
export class InviteFriendsDlg extends DlgBase {
  constructor() {
    super('InviteFriendsDlg');
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetUIChild('inviteBtn')!.onClick(this, this._invite);
    this.GetUIChild('getBtn')!.onClick(this, this._claim);
    this.refresh();
    // Ends the reason for a red dot that lasts until the day's first look; what can be claimed
    // keeps its own.
    InviteFriendsMgr.me.hasViewDialog = true;
  }

  refresh(): void {
    // Has to run first: with an index behind the tier's last step, `_step` would be undefined.
    this._skipMissingSteps();
    const { needNew, rewards } = this._step;
    this._cells.forEach((cell, i) => {
      cell.visible = i < rewards.length;
      if (!rewards[i]) return;
      const { icon, cfg } = ItemBag.me.fetchItemBase(rewards[i].rewardId);
      this.SetIcon('icon', cfg.icon2 || icon, cell);
      this.SetText('numTxt', ttt('x{0}', rewards[i].num), cell);
    });
    const { length } = InviteFriendsMgr.me.invitedFriends;
    this.GetTextField('progressText')!.setVar('c', String(length)).setVar('total', String(needNew)).flushVars();
    this._showClaim(needNew <= length);
    this._showDailyRewards();
  }

  private get _cells(): GObject[] {
    return Array.from({ length: rewardsOfStep }, (_, i) => this.GetUIChild(`award${i}`)!);
  }

  /** The one that is next; behind the ladder's end its last. */
  private get _step(): InviteStep {
    // With two tiers and the level [2, 0], `curLevelCfg` is still the second tier's list. Index 0
    // would show its first step, so the last is taken.
    const { curLevelCfg, curGiftLevel, isLadderDone } = InviteFriendsMgr.me;
    return isLadderDone ? curLevelCfg.at(-1)! : curLevelCfg[curGiftLevel[1]];
  }

  /** The tables may hold fewer steps than they did. */
  private _skipMissingSteps(): void {
    const { curLevelCfg, curGiftLevel, isLadderDone } = InviteFriendsMgr.me;
    const [tier, step] = curGiftLevel;
    // With the level [0, 3] and only two steps in the tier, the player goes on at [1, 0].
    if (!isLadderDone && step >= curLevelCfg.length) InviteFriendsMgr.me.curGiftLevel = [tier + 1, 0];
  }

  private _showClaim(isReached: boolean): void {
    const button = this.GetButton('getBtn')!;
    button.visible = !InviteFriendsMgr.me.isLadderDone;
    if (button.visible) showClaimable(button, this.rootComponent.getController('state')!, isReached);
  }

  private _showDailyRewards(): void {
    const list = this.GetList('inviteList')!;
    list.returnAll();
    // The index is what a claim is stored under, so it must be the reward's place in the table.
    Cfg.InviteFriendsCfg.rewards.forEach((reward, i) => new InviteCell(i, list.takeCell().asCom!, reward));
  }

  private _claim(): void {
    const { rewards, needNew } = this._step;
    const { me: mgr } = InviteFriendsMgr;
    // Behind the ladder's end `_step` still gives the last step, which could be claimed again
    // without the first check.
    if (mgr.isLadderDone || needNew > mgr.invitedFriends.length) return;
    const gain = rewards.map(({ rewardId, num }) => RewardVO.item(rewardId, num));
    const mark = () => {
      const [tier, step] = mgr.curGiftLevel;
      // In a tier of two steps, [0, 0] leads to [0, 1], and that to [1, 0]. After the last tier
      // the number equals `TypeNum`, which is how `isLadderDone` knows the end.
      mgr.curGiftLevel = step + 1 < mgr.curLevelCfg.length ? [tier, step + 1] : [tier + 1, 0];
    };
    showGains(book({ gain, mark }), this._cells);
    this.refresh();
    MessageTip.popTip(ttt('领取成功'));
  }

  /** Pays nothing itself: the server says who has come. A video that took the share's place counts as a friend until then. */
  private _invite(): void {
    ShareUtil.share(Cfg.ShareCards.inviteNew as number, ShareFunc.Func_InviteNew, this, (isShared, { isAdv }) => {
      if (!isShared) return;
      if (!isAdv) {
        InviteFriendsMgr.me.keepSync();
        return;
      }
      // No question to the server here: its answer replaces the whole list, and the placeholder
      // with it.
      InviteFriendsMgr.me.addOneFakeFriend();
      if (!this.closed) this.refresh();
    });
  }
}
