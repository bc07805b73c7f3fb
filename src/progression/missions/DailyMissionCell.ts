/*
 * Shows one mission of the day and handles a tap on it. The list hands over the page once and a
 * mission at each refresh; the cell keeps both, as taps come later. What is shown is read from
 * DailyMissionMgr, and a taken reward is marked there first, then shown in the cell, then told to
 * the page.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardVO } from '../../data/rewards';
import { ttt } from '../../foundation/text';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { ListItemWrapper } from '../../ui/widgets/ListWrapper';
import { type DailyMission, DailyMissionMgr } from './DailyMissionMgr';
import type { DailyMissionWrapper } from './DailyMissionWrapper';

/** A mission of the day: a tap takes its reward, or leads to where it is done. */
export class DailyMissionCell extends ListItemWrapper<DailyMission> {
  private _page!: DailyMissionWrapper;
  private _mission!: DailyMission;

  override onInit(page: DailyMissionWrapper): void {
    this._page = page;
    this.root.onClick(this, this._handleClick);
  }

  /**
   * A cell may get another mission at the next refresh, so everything shown is set anew, including
   * the state page.
   */
  override onRefresh(mission: DailyMission): void {
    this._mission = mission;
    const mgr = DailyMissionMgr.me;
    const { type, icon, title, need, desc, rewardId, rewardNum } = mission;
    this.SetIcon('icon', icon);
    this.SetIcon('rewardIcon', ItemBag.me.fetchItemBase(rewardId).icon);
    this.SetText('rewardNum', Reward.amount(RewardVO.item(rewardId, rewardNum)));
    const progress = this.GetTextField('progressTxt')!;
    progress.setVar('title', title).setVar('need', String(need));
    // The count comes capped at the need: with 8 deeds for a need of 5, this shows 5.
    progress.setVar('cur', String(mgr.getNumByMissionType(type))).flushVars();
    const isUnlocked = mgr.isMissionUnlocked(type);
    this.SetText('desc', isUnlocked ? desc : ttt('{0}级解锁', mgr.missionUnlockedLevel(type)));
    if (isUnlocked) this.refreshState();
    else this._turn('未解锁');
  }

  refreshState(): void {
    const { type } = this._mission;
    const open = DailyMissionMgr.me.MissionCompleted(type) ? '未领取' : '未完成';
    // A taken reward wins over completion, since a mission whose reward was taken normally counts
    // as completed too.
    this._turn(DailyMissionMgr.me.missionRewardGot(type) ? '已完成' : open);
  }

  private _turn(page: string): void {
    this.rootComponent.getController('state')!.pageName = page;
  }

  private _handleClick(): void {
    const mgr = DailyMissionMgr.me;
    const { type, rewardId, rewardNum } = this._mission;
    // Locked and paid missions ignore the tap, so a second tap on the same cell can't pay twice.
    if (!mgr.isMissionUnlocked(type) || mgr.missionRewardGot(type)) return;
    if (!mgr.MissionCompleted(type)) {
      mgr.goToComplete(type);
      return;
    }
    const gain = [RewardVO.item(rewardId, rewardNum)];
    // The mark goes along with the booking, and it has to be set by the time the state is read
    // below.
    GeneralRewardDlg.show(book({ gain, mark: () => mgr.setMissionRewardGot(type) }));
    // The page's rewardTaken doesn't rebuild the list, so the cell has to turn its own state. It
    // also keeps its place until the list is next sorted.
    this.refreshState();
    this._page.rewardTaken();
  }
}
