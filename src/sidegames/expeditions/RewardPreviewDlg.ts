/*
 * Lists the rewards of one travelling team and counts down to its return. `setTeam` fills the list
 * and starts the clock, and the button offers a speed-up for the team set last, closing the dialog
 * if that ends the journey.
 */
import { Reward } from '../../data/Reward';
import type { ExplorerTeamVO } from '../../data/records/ExploreData';
import { TimeUtil } from '../../foundation/TimeUtil';
import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { ExploreMgr } from './ExploreMgr';
import { speedUpTitle } from './speedUpTitle';

/** What a team on its way will bring home, and when. */
export class RewardPreviewDlg extends DlgBase {
  private _team!: ExplorerTeamVO;

  constructor() {
    super('RewardPreviewDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.SetText('button', speedUpTitle());
    this.GetButton('button')!.onClick(this, () => ExploreMgr.me.speedUp(this._team, this.Close, this));
  }

  setTeam(team: ExplorerTeamVO): void {
    this._team = team;
    const list = this.GetList('list')!;
    list.returnAll();
    for (const reward of team.rwds) {
      const cell = list.takeCell();
      this.SetIcon('icon', Reward.icon(reward), cell);
      this.SetText('title', String(Reward.count(reward)), cell);
    }
    this._showTime();
    // Called again for another team, the dialog would otherwise update the time twice a second,
    // once for each timer.
    this.clearAllTimers();
    this.addEndlessTimer(1, this._showTime);
  }

  private _showTime(): void {
    const seconds = ExploreMgr.me.exploreTeamRemainSeconds(this._team.id);
    this.GetTextField('timeTxt')!
      .setVar('time', TimeUtil.formatTime(seconds, null, false))
      .flushVars();
  }
}
