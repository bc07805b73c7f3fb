/*
 * Opens the dialog of targets and daily missions and decides which tab comes first. While the
 * daily function is locked, its tab is grey, and a tap tells the level instead of turning the
 * page. When the function unlocks with the dialog open, the same tab is switched over in place.
 * Each tab's button carries the red dot of its own missions.
 */
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { UiButton } from '../../kit/UiButton';
import { ParkDlg } from '../../park/dialogs/ParkDlg';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UVec2 } from '../../ui/UVec2';
import { FuncMgr } from '../functions/FuncMgr';
import { ParkMissionWrapper } from '../targets/ParkMissionWrapper';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { DailyMissionMgr } from './DailyMissionMgr';
import { DailyMissionWrapper } from './DailyMissionWrapper';

/** What there is to reach: the park's targets, and on the other tab the missions of the day. */
export class MissionDlg extends ParkDlg {
  constructor() {
    super('MissionDlg');
  }

  override OnInit(): void {
    super.OnInit();
    this.addEvent(RpcServer.funcData, FuncData.Event.Unlock, (name: string) => {
      // The event comes for any function, so the others are sorted out by name.
      if (name === Cfg.FuncList.dailyMission.name) this._showDailyTab();
    });
    this._showDailyTab();
    // Stays attached after unlocking too; the handler itself does nothing once the function is
    // open.
    this.GetUIChild('rightToggle')!.onClick(this, this._tellLevel);
    ParkTargetMgr.me.hasViewDialog = true;
    // The daily tab comes first only if it is open, has something to take, and the park's targets
    // have nothing. With reminders on both sides, or on neither, the targets win.
    this.setToggle(!this._isDailyOpen || ParkTargetMgr.me.refreshReminder() || !DailyMissionMgr.me.refreshReminder());
    // Both pages are given as functions, which leaves it to fillPage when they are built.
    this.fillPage('toggle', 'left', () => this.wrapUI(ParkMissionWrapper, 'ParkMissionCom'));
    this.fillPage('toggle', 'right', () => this.wrapUI(DailyMissionWrapper, 'DailyMissionCom'));
    const corner = new UVec2(1, 12, 0, 28);
    this.bindNode(NotifyNodeID.dailyMission, this.GetUIChild('rightToggle')!, corner);
    this.bindNode(NotifyNodeID.parkMission, this.GetUIChild('leftToggle')!, corner);
  }

  /** Turns to the park's targets, or to the missions of the day. */
  setToggle(toTargets: boolean): void {
    this.rootComponent.getController('toggle')!.pageName = toTargets ? 'left' : 'right';
  }

  /**
   * Asked each time and not kept, as the function can open while the dialog is shown.
   */
  private get _isDailyOpen(): boolean {
    return FuncMgr.me.isFuncOpen(Cfg.FuncList.dailyMission);
  }

  /** The tab turns the page only once there are missions behind it. */
  private _showDailyTab(): void {
    const tab = this.GetButton('rightToggle') as UiButton;
    const controller = this.rootComponent.getController('toggle')!;
    // Only greyed and not disabled, because a tap still has to reach _tellLevel.
    tab.greyed = !this._isDailyOpen;
    tab.mode = this._isDailyOpen ? 'radio' : 'push';
    // A locked tab drives no controller, so pressing it can't turn to a page without missions.
    // Once open it works as a radio button for the right page.
    tab.drives = this._isDailyOpen ? { controller, page: controller.indexOf('right') } : null;
  }

  private _tellLevel(): void {
    if (this._isDailyOpen) return;
    const level = FuncMgr.me.getFuncUnlockLvl(Cfg.FuncList.dailyMission);
    MessageTip.popLittleTip(ttt('公园等级达到{0}级解锁', level));
  }
}
