/*
 * Lists the dig levels, one cell each, and turns each cell between locked, open, under way and
 * finished. Cells are taken in the order of the levels, so `_cell` can find one by its number
 * alone. A team is bound to its cell at the start or when the event of its dispatch arrives; after
 * that `_refresh` looks it up by level once a second and counts down. Collecting ends with
 * `_finish`, which breaks up the team, frees the cell and sends an event about it.
 */
import { book } from '../../data/booking';
import type { ExplorerTeamVO } from '../../data/records/ExploreData';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { UiList } from '../../kit/UiList';
import { GeneralRewardMuchDlg } from '../../park/home/GeneralRewardMuchDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageDlg } from '../../ui/dialogs/MessageDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { DispatchDlg } from './DispatchDlg';
import { ExploreMgr } from './ExploreMgr';
import { RewardPreviewDlg } from './RewardPreviewDlg';
import { speedUpTitle } from './speedUpTitle';

/** Above it nobody gets yet. */
const lastParkLevel = 100;
const secondsOfWelcome = 5;

/** The dig levels to which expeditions can go, and how far those are that have left. */
export class LedgeListWrapper extends UIWrapperBase {
  private _list!: UiList;

  override onInit(): void {
    this._list = this.GetList('ledgeList')!;
    this._showQueue();
    this._list.returnAll();
    // Levels count from 1 and cells from 0: level 3 sits in cell 2. `_fill` reaches for its cell
    // at once, so the cell has to be taken first.
    for (let level = 1; level <= ExploreMgr.me.getExploreLedgeCount(); level += 1) {
      this._list.takeCell();
      this._fill(level);
    }
    this.addEvent(ExploreMgr.me, ExploreMgr.Event.TeamDispacth, this._teamLeft);
  }

  private _cell(level: number): GComponent {
    return this._list.getChildAt(level - 1)!.asCom!;
  }

  private _showQueue(): void {
    const { exploreData } = RpcServer;
    const out = exploreData.getExploringTeamIds().length;
    this.SetText('teamTxt', ttt('队列：{0}/{1}', out, exploreData.exploreTeamUnlockedNum));
  }

  private _fill(level: number): void {
    const cell = this._cell(level);
    this.SetIcon('ledgePic', ExploreMgr.me.getledgePicture(level), cell);
    this._onClick('overBtn', level, () => this._collect(level));
    this._onClick('exploreBtn', level, () => this._send(level));
    this.SetText('speedUpBtn', speedUpTitle(), cell);
    if (level === 1) this.bindGuide(Cfg.GuideUIID.startExploreBtn, this.GetUIChild('exploreBtn', cell)!);
    this._showVorns(level);
    if (!ExploreMgr.me.checkLedgeUnlocked(level)) this._showLocked(level);
    else {
      const team = RpcServer.exploreData.getExploreTeamByLevel(level);
      if (team) this._bindTeam(team);
      this._refresh(level);
    }
  }

  /** Takes the place of what the button did before: cells come from a pool. */
  private _onClick(name: string, level: number, act: () => void): void {
    this.GetUIChild(name, this._cell(level))!.clearClick().onClick(this, act);
  }

  private _showVorns(level: number): void {
    const cell = this._cell(level);
    TableServer.digLevelTable.getDigLevel(level)!.existVorn.forEach((id, i) => {
      const { icon, name } = TableServer.vornTable.getVorn(id)!;
      this.SetIcon(`vornIcon${i + 1}`, icon, cell);
      this.SetText(`vornName${i + 1}`, ttt(name), cell);
    });
  }

  private _showLocked(level: number): void {
    const parkLevel = ExploreMgr.me.getUnlockLedgeParkLevel(level);
    this._turn(level, '未解锁');
    // The text changes above 100: a level that needs 100 still names it, one that needs 101 only
    // says that more is to come.
    const text = parkLevel > lastParkLevel ? ttt('敬请期待') : ttt('公园等级达到{0}级', parkLevel);
    this.SetText('lvlTxt', text, this._cell(level));
  }

  private _turn(level: number, page: string): void {
    this._cell(level).getController('ctrl')!.pageName = page;
  }

  /** Shows who is out there, and lets the buttons work for this team. */
  private _bindTeam(team: ExplorerTeamVO): void {
    // The two handlers below keep hold of this very team object, so they must be bound again
    // whenever another team goes to the level.
    const { level } = team;
    this._onClick('previewBtn', level, () => DlgMgr.fetchDlg(RewardPreviewDlg, (dlg) => dlg.setTeam(team)));
    this._onClick('speedUpBtn', level, () => this._speedUp(team));
    const list = this.GetList('list', this._cell(level))!;
    list.returnAll();
    for (const id of team.members) {
      const explorer = RpcServer.exploreData.getExplorer(id);
      // A member no longer among the explorers is passed over, so the row may show fewer than the
      // team lists.
      if (!explorer) continue;
      const member = list.takeCell().asCom!;
      this.SetIcon('icon', ExploreMgr.me.getExplorerIcon(explorer), member);
      member.getController('lvlCtrl')!.page = explorer.quality - 1;
    }
  }

  /** Counts down, once a second, as long as the team is out. */
  private _refresh(level: number): void {
    // Looked up afresh at each tick, so that a new end time after a speed-up counts and a
    // collected team is noticed. No team stands as -1, apart from 0, which means back but not yet
    // collected.
    const team = RpcServer.exploreData.getExploreTeamByLevel(level);
    const seconds = team ? ExploreMgr.me.exploreTeamRemainSeconds(team.id) : -1;
    if (seconds < 0) this._turn(level, '可探索');
    else if (seconds === 0) this._turn(level, '已完成');
    else {
      this._turn(level, '探索中');
      this.SetText('time', TimeUtil.formatTime(seconds, null, false), this._cell(level));
      // Sets only the next tick, so the chain ends by itself once the team is back or gone.
      this.addDelayTimer(1, this._refresh, level);
    }
  }

  private _send(level: number): void {
    if (ExploreMgr.me.getFreeTeamID() > 0) {
      DlgMgr.fetchDlg(DispatchDlg, (dlg) => dlg.setLedgeLevel(level));
    } else {
      MessageDlg.pop(ttt('最多只能同时派出{0}支探索队!', ExploreMgr.me.getTeamMaxCount()));
    }
  }

  private _teamLeft(team: ExplorerTeamVO): void {
    this._bindTeam(team);
    this._refresh(team.level);
    this._showQueue();
  }

  private _speedUp(team: ExplorerTeamVO): void {
    const button = this.GetButton('speedUpBtn', this._cell(team.level))!;
    button.enabled = false;
    // Resolves also when the speed-up is refused, with false, so the button comes back in that
    // case too.
    ExploreMgr.me.speedUp(team).then(() => {
      // The screen may be gone by the end of the video.
      if (this.valid) button.enabled = true;
    });
  }

  private _collect(level: number): void {
    DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) => {
      // Called back on its way out, it gives what it still shows: perhaps the reward of this very team.
      dlg.fillData([], '');
      // Asked for only now that the popup is here, since the team may have been collected while it
      // was being fetched.
      const team = RpcServer.exploreData.getExploreTeamByLevel(level);
      if (!team) {
        dlg.Close();
        return;
      }
      dlg.fillData(team.rwds, ttt('探索完成'), () => {
        // Gain and mark go into the same booking, so that taking the reward and breaking up the
        // team belong together; without the mark the same team could be collected again.
        return book({ gain: team.rwds, mark: () => this._finish(team) });
      });
      dlg.playParticle('12', 'effectNode', null, secondsOfWelcome);
    });
  }

  private _finish(team: ExplorerTeamVO): void {
    // Has to come first: the lookup by level in `_refresh` must no longer find the team, or the
    // cell would stay on its finished page.
    ExploreMgr.me.breakTeam(team);
    NotifyMgr.me.invalidNode(NotifyNodeID.exploreLedgeTag);
    if (this.valid) {
      this._refresh(team.level);
      this._showQueue();
    }
    ExploreMgr.me.event(ExploreMgr.Event.ExploreFinished, team);
  }
}
