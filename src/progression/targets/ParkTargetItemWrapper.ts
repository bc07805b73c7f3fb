/*
 * Draws one row of the park's targets and handles the taps on it. ParkMissionWrapper fills the
 * row, and a tap either claims the reward or asks ParkTargetMgr to lead the way. A claim is booked
 * first; then the row, or the whole group once all are claimed, is drawn anew, followed by
 * whatever else depends on the park level. While a row changes to its next target, it ignores taps
 * and puts off drawing.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import type { MissionBase } from '../../data/tables/MissionTable';
import { Handler } from '../../foundation/Handler';
import { Stat } from '../../link/Stat';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { showGains } from '../../park/home/showGain';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { ParkLevelDlg } from './ParkLevelDlg';
import type { ParkMissionWrapper } from './ParkMissionWrapper';
import { ParkTargetMgr } from './ParkTargetMgr';

/** A park target: a tap claims it, or leads to where it can be advanced. */
export class ParkTargetItemWrapper extends UIWrapperBase {
  /**
   * Null until the page fills the row; until then a tap does nothing and nothing is claimable.
   */
  private _target: MissionBase | null = null;
  private _page!: ParkMissionWrapper;
  /** Another target takes its place: what the player sees isn't what a tap would claim. */
  private _isChanging = false;

  override onInit(): void {
    this.root.onClick(this, this._handleClick);
  }

  /** Whether the reward waits to be taken. */
  get isClaimable(): boolean {
    return this._target !== null && ParkTargetMgr.me.missionRwdCanGet(this._target.id);
  }

  fillData(target: MissionBase, page: ParkMissionWrapper): void {
    this._target = target;
    this._page = page;
    // The page starts showAnim before it hands out the next targets. During the change the new one
    // is only kept, so the old one stays in sight until it has gone, and comeBack draws the new
    // one.
    if (!this._isChanging) this._refresh();
  }

  /** Goes, and comes back with the next target. */
  showAnim(delay: number): void {
    this._isChanging = true;
    const comeBack = () => {
      // Taps count again from here on, in the same step in which the new target is drawn.
      this._isChanging = false;
      this.alpha = 1;
      this._refresh();
      this.GetTransition('out')?.play();
    };
    // The delay starts when the row has disappeared, not at the call. With 0.2, 0.4, 0.6 and 0.8
    // seconds the four rows return one after the other.
    const done = Handler.create(this, () => void this.addDelayTimer(delay, comeBack));
    this.GetTransition('disappear')?.play({ done });
  }

  private _refresh(): void {
    const { id, title, desc, icon, reward } = this._target!;
    const mgr = ParkTargetMgr.me;
    const need = mgr.getGoalTargetNum(id);
    const progress = this.GetTextField('progressTxt')!;
    progress.setVar('title', title).setVar('need', String(need));
    // Capped at the goal: 12 of 10 reads as 10 of 10.
    progress.setVar('cur', String(Math.min(mgr.getGoalValue(id), need))).flushVars();
    this.SetText('desc', desc);
    this.SetIcon('icon', icon);
    this.SetIcon('rewardIcon', ItemBag.me.fetchItemBase(reward.id!).icon);
    this.SetText('rewardNum', String(reward.num));
    this.GetUIChild('times')!.visible = true;
    const open = mgr.checkGoal(id) ? '未领取' : '未完成';
    // A claimed target still meets its goal as a rule, so the claim is asked about first and
    // outweighs both open states.
    this.rootComponent.getController('state')!.pageName = mgr.checkGot(id) ? '已完成' : open;
    this._page.guideTo(this);
  }

  private _handleClick(): void {
    if (!this._target || this._isChanging || ParkTargetMgr.me.checkGot(this._target.id)) return;
    if (this.isClaimable) this._claim(this._target);
    else ParkTargetMgr.me.goToComplete(this._target);
  }

  private _claim({ id, reward }: MissionBase): void {
    const mgr = ParkTargetMgr.me;
    // With the mark the level rises; a money bag is still worth what the old one makes of it.
    const mark = () => {
      // A new array goes through the setter, which stores it; the level is its length and so rises
      // by one.
      mgr.completeArr = [...mgr.completeArr, id];
    };
    const receipt = book({ gain: [RewardVO.item(reward.id!, reward.num)], mark });
    showGains(receipt, [this.GetUIChild('rewardIcon')!]);
    Stat.track(`${Stat.TrackName.TargetComplete}_${id}`);
    // Has to come after the booking, which adds this claim, and before the page asks for its
    // targets, which replaces the group. When the fourth is claimed all rows change; otherwise
    // only this one does, and the order stays.
    if (mgr.curTargetRewardsAllGet()) this._page.refreshAllItem();
    else this._refresh();
    this._page.refreshNextFunc();
    NotifyMgr.me.invalidNode(NotifyNodeID.parkMission);
    DlgMgr.getDlg(MoneyBarDlg)?.refreshLevel();
    // Opened last, when the screens beneath already show the new level. When it closes, it sends
    // the event about the level.
    DlgMgr.fetchDlg(ParkLevelDlg);
  }
}
