/*
 * Fills the daily page: the sorted missions, the progress towards the day's own reward, and that
 * reward itself. Cells get this page as their argument and call rewardTaken after paying, which
 * updates the progress and the red dot but leaves the list in its order. The list is sorted anew
 * only at the start, at a park level-up, or when the day's reward is pressed while it can't be
 * taken.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { ListWrapper } from '../../ui/widgets/ListWrapper';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { DailyMissionCell } from './DailyMissionCell';
import { type DailyMission, DailyMissionMgr } from './DailyMissionMgr';

/** The missions of the day, and the reward for having done enough of them. */
export class DailyMissionWrapper extends UIWrapperBase {
  private _missions!: ListWrapper<DailyMission>;

  override onInit(): void {
    // Must come before _showRewards, which fills this list right away.
    this._missions = this.wrapUI(ListWrapper<DailyMission>, 'missionList', DailyMissionCell, [], this)!;
    this.GetUIChild('getBtn')!.onClick(this, this._takeDailyReward);
    const bar = this.GetProgress('progressBar')!;
    bar.titleMode = 'valueOfMax';
    // The maximum is the number of rewards to take, so the bar counts the same thing as
    // completeFinishNeed.
    bar.max = Cfg.DailyMissionCfg.finishNeed;
    this._showRewards();
    // From the new level on, purses are worth more.
    this.addEvent(ParkTargetMgr.me, ParkTargetMgr.Event_ParkLevelUp, this._showRewards);
    this.refreshProgerss();
  }

  refreshMissionList(): void {
    this._missions.SourceData = DailyMissionMgr.me.getSortedMissions();
  }

  /**
   * Being taken is checked first, because enough rewards stay taken afterwards too. The bar is
   * only moved while something is missing, as the other two pages stand for a finished count.
   */
  refreshProgerss(): void {
    const mgr = DailyMissionMgr.me;
    const pages = this.rootComponent.getController('ctrl')!;
    if (mgr.dailyRewardGot) pages.pageName = '已领取';
    else if (mgr.completeFinishNeed()) pages.pageName = '可领取';
    else {
      this.GetProgress('progressBar')!.value = mgr.getMissionRwdGotNum();
      pages.pageName = '未完成';
    }
  }

  rewardTaken(): void {
    this.refreshProgerss();
    NotifyMgr.me.invalidNode(NotifyNodeID.dailyMission);
  }

  /**
   * The missions are listed anew as well, since a reward among them may be a purse whose worth has
   * changed.
   */
  private _showRewards(): void {
    this.refreshMissionList();
    this._showDailyReward();
  }

  private _showDailyReward(): void {
    const list = this.GetList('finishRwdList')!;
    // Runs again at each level-up; without giving the cells back, the rewards would be lined up a
    // second time.
    list.returnAll();
    for (const { rewardId, num } of Cfg.DailyMissionCfg.finishRewards) {
      const cell = list.takeCell();
      const { icon, cfg } = ItemBag.me.fetchItemBase(rewardId);
      // An item's second icon goes first if it has one.
      this.SetIcon('icon', cfg.icon2 ?? icon, cell);
      this.SetText('num', ttt('X{0}', Reward.amount(RewardVO.item(rewardId, num))), cell);
    }
  }

  private _takeDailyReward(): void {
    // If the day has changed, the store has forgotten the rewards, so the old page could offer
    // what is no longer earned. Nothing is paid then, and both parts are drawn from today's data.
    const mgr = DailyMissionMgr.me;
    // Yesterday's page may still be open.
    if (mgr.dailyRewardGot || !mgr.completeFinishNeed()) {
      this.refreshMissionList();
      this.refreshProgerss();
      return;
    }
    const gain = Cfg.DailyMissionCfg.finishRewards.map(({ rewardId, num }) => RewardVO.item(rewardId, num));
    // Handed to the booking, so that the payment and its mark belong together.
    const mark = () => {
      mgr.dailyRewardGot = true;
    };
    GeneralRewardDlg.show(book({ gain, mark }));
    // Comes after the booking, because the page it turns to depends on the mark.
    this.rewardTaken();
  }
}
