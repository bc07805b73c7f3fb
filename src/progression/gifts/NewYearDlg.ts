/*
 * Lists the prizes of the New Year's activity and shows the time left. Each prize gets a cell with
 * its own wrapper, which handles the exchange, while the dialog itself only keeps the countdown
 * current. Opening it also settles the reminder for this run.
 */
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { ActivityMgr } from './ActivityMgr';
import { NewYearRewardWrapper } from './NewYearRewardWrapper';

const secondsBetween = 60;

/** The New Year's exchange: what explorers have brought home buys prizes. */
export class NewYearDlg extends DlgBase {
  constructor() {
    super('NewYearDlg');
  }

  override OnInit(): void {
    const list = this.GetList('rewardList')!;
    for (const prize of Cfg.ActivityCfg.newYear.rewardList) {
      this.wrapUI(NewYearRewardWrapper, list.takeCell(), prize);
    }
    this._showRestTime();
    this.addEndlessTimer(secondsBetween, this._showRestTime);
    // Set before the node is invalidated, so that the reminder is worked out with the visit known.
    // After that it shows only while the first prize can be paid.
    ActivityMgr.me.newYearDlgOpened = true;
    NotifyMgr.me.invalidNode(NotifyNodeID.newYearActivity);
  }

  /** As long as it lasts; after that, how long its prizes can still be had. */
  private _showRestTime(): void {
    const { newYear } = Cfg.ActivityCfg;
    const rest = ActivityMgr.me.getActivityRestTime(newYear);
    // The rest never falls below 0, so exactly 0 means that earning is over and the exchange
    // deadline takes its place.
    const isRunning = rest > 0;
    if (isRunning) this.SetText('restTime', ttt('活动剩余时间：{0}', inDays(rest)));
    else {
      const entryRest = ActivityMgr.me.getActivityEntryRestTime(newYear);
      this.SetText('entryRestTime', ttt('兑换截止时间：{0}', inDays(entryRest)));
    }
    for (const name of ['restTime', 'tip']) this.GetUIChild(name)!.visible = isRunning;
    this.GetUIChild('entryRestTime')!.visible = !isRunning;
  }
}

const inDays = (seconds: number) => TimeUtil.formatTime(seconds, Cfg.MiniCfg.TimeFormat.T_DHM);
