/*
 * Lets the player pick idle explorers for one dig level and sends them off as a team. The
 * candidate list built when the dialog opens is the shared state: taps and the one-key button
 * change its marks, and a preview then works out the buffs, the duration and the team picture from
 * them. Dispatching turns the marked explorers into a team record with its rewards already drawn,
 * stores it and closes the dialog. The dig level has to be set before dispatching, because the
 * team record and the reward draw both read it.
 */
import type { ExplorerTeamVO, ExplorerVO } from '../../data/records/ExploreData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { DlgBase } from '../../ui/DlgBase';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import { ExploreMgr } from './ExploreMgr';

interface Candidate {
  explorer: ExplorerVO;
  cell: GComponent;
  /**
   * Taken once when the dialog opens; later steps trust it and don't ask ExploreMgr again.
   */
  isIdle: boolean;
  /**
   * Changed through _choose, which keeps the page of the cell in step with it.
   */
  isChosen: boolean;
}

/** Who goes on an expedition. */
export class DispatchDlg extends DlgBase {
  /**
   * Stays 0 until setLedgeLevel is called, and goes into the team as its level.
   */
  private _ledgeLevel = 0;
  /** As they stand in the list. */
  private _candidates: Candidate[] = [];
  /** Seconds that the chosen ones need. */
  private _duration = 0;

  constructor() {
    super('DispatchDlg');
  }

  override OnInit(): void {
    this.adaptBanner();
    this.dock(UIDocker.Dock.Bubble);
    const all = this.GetList('list')!;
    // The sorted order (idle first, then higher quality, then newer) is kept here, and _chooseBest
    // relies on it to find the best by position.
    this._candidates = ExploreMgr.me.getSortedAllExplorers().map((explorer) => {
      const cell = all.takeCell().asCom!;
      const isIdle = !ExploreMgr.me.explorerWorking(explorer);
      const candidate = { explorer, cell, isIdle, isChosen: false };
      this._showCandidate(candidate);
      this.GetUIChild('selectBtn', cell)!.onClick(this, () => this._toggle(candidate));
      return candidate;
    });
    const oneKey = this.GetButton('oneKeyBtn')!;
    const dispatch = this.GetButton('dispatchBtn')!;
    oneKey.onClick(this, this._chooseBest);
    dispatch.onClick(this, this._dispatch);
    this.bindGuide(Cfg.GuideUIID.exploreOneKey, oneKey);
    this.bindGuide(Cfg.GuideUIID.exploreSureBtn, dispatch);
    // Run once with nobody chosen, so that the texts and _duration have values before the first
    // tap.
    this._preview();
  }

  /** Where they go. */
  setLedgeLevel(ledgeLvl: number): void {
    this._ledgeLevel = ledgeLvl;
    this.SetIcon('ledgePic', ExploreMgr.me.getledgePicture(ledgeLvl));
  }

  /**
   * Worked out afresh from the marks at each call, in list order and not in the order of the taps.
   */
  private get _chosen(): ExplorerVO[] {
    return this._candidates.filter(({ isChosen }) => isChosen).map(({ explorer }) => explorer);
  }

  private _showCandidate({ explorer, cell, isIdle }: Candidate): void {
    this.SetText('name', ttt(ExploreMgr.me.getExplorerName(explorer)), cell);
    this.SetIcon('icon', ExploreMgr.me.getExplorerIcon(explorer), cell);
    this.SetText('bufTxt', ExploreMgr.me.getBuffText(explorer), cell);
    // Qualities count from 1 and controller pages from 0, so quality 3 shows page 2.
    cell.getController('lvlCtrl')!.page = explorer.quality - 1;
    cell.getController('ctrl')!.pageName = isIdle ? '未选中' : '探索中';
  }

  /**
   * Must be given idle candidates: it writes the same controller that shows a busy explorer as
   * exploring, and would overwrite that page. Callers run _preview afterwards, or the duration and
   * the team picture would lag behind the marks.
   */
  private _choose(candidate: Candidate, isChosen: boolean): void {
    candidate.isChosen = isChosen;
    candidate.cell.getController('ctrl')!.pageName = isChosen ? '选中' : '未选中';
  }

  private _toggle(candidate: Candidate): void {
    if (!candidate.isIdle) return;
    // The limit applies to adding alone, so a member of a full team can still be taken out.
    if (!candidate.isChosen && this._chosen.length >= Cfg.ExploreCfg.memberCount) {
      MessageTip.popLittleTip(ttt('探索队不能超过5人哦'));
      return;
    }
    this._choose(candidate, !candidate.isChosen);
    this._preview();
  }

  /** Fills the team up; the best stand first in the list. */
  private _chooseBest(): void {
    const idle = this._candidates.filter(({ isIdle }) => isIdle);
    if (!idle.length) {
      MessageTip.popLittleTip(ttt('暂无空闲探索者，请先去招募吧'));
      return;
    }
    // Explorers chosen by hand stay and fill part of the team: with a limit of 5 and 2 chosen, the
    // next 3 idle ones join. The floor at 0 matters because a negative end would make slice count
    // from the back of the list and pick nearly everybody.
    const room = Math.max(0, Cfg.ExploreCfg.memberCount - this._chosen.length);
    for (const one of idle.filter(({ isChosen }) => !isChosen).slice(0, room)) this._choose(one, true);
    this._preview();
  }

  /**
   * Recalculates everything that depends on the choice. Besides showing it, this sets _duration,
   * which _makeTeam later uses for the end time.
   */
  private _preview(): void {
    const chosen = this._chosen;
    const { Time, Coin, Diamond, Fossil, Collection } = Cfg.ExploreCfg.buffType;
    const buffs = ExploreMgr.me.calcBuffs(chosen);
    this.SetText('coinTxt', `+${buffs[Coin]}%`);
    this.SetText('diamondTxt', `+${buffs[Diamond]}%`);
    this.SetText('fossilTxt', `+${buffs[Fossil]}%`);
    this.SetText('collectionTxt', `+${buffs[Collection]}%`);
    // The Time buff is a percentage added to 100, so a negative sum shortens the trip: a base of
    // 3600 seconds with -20 gives 3600 * 80 / 100 = 2880.
    this._duration = (Cfg.ExploreCfg.time * (100 + buffs[Time])) / 100;
    this.SetText('timeTxt', TimeUtil.formatTime(this._duration, Cfg.MiniCfg.TimeFormat.HMS, false));
    this.SetText('numTxt', `${chosen.length}/${this._candidates.length}`);
    this._showTeam(chosen);
  }

  /** Those who are about to leave stand together before their goal. */
  private _showTeam(members: ExplorerVO[]): void {
    const team = this.GetList('team')!;
    // The row is rebuilt from nothing at each preview; without this the new members would be added
    // behind the former ones.
    team.returnAll();
    for (const member of members) {
      const cell = team.takeCell().asCom!;
      this.SetIcon('icon', ExploreMgr.me.getExplorerIcon(member), cell);
      cell.getController('lvlCtrl')!.page = member.quality - 1;
    }
  }

  private _dispatch(): void {
    const members = this._chosen;
    if (!members.length) {
      MessageTip.popLittleTip(ttt('至少要选1名探索者'));
      return;
    }
    const slot = ExploreMgr.me.getFreeTeamID();
    // With no free slot nothing has been changed yet, and the dialog stays open with its choice.
    if (slot < 0) return;
    // Blocks a second tap, which would otherwise send the same explorers again into another slot.
    this.GetButton('dispatchBtn')!.touchable = false;
    this._send(this._makeTeam(slot, members), members);
    MessageTip.popSuccessTip(ttt('派遣成功'));
    this.Close();
  }

  /**
   * Draws the rewards at departure from the members' ids and the level, so they are fixed before
   * the team leaves. Start and end are in seconds: leaving at 1000 with a duration of 2880 ends at
   * 3880.
   */
  private _makeTeam(id: number, explorers: ExplorerVO[]): ExplorerTeamVO {
    const members = explorers.map((explorer) => explorer.id);
    const startTime = TimeUtil.seconds;
    const level = this._ledgeLevel;
    const rwds = ExploreMgr.me.getRewardArr({ members, level });
    return { id, members, startTime, endTime: startTime + this._duration, rwdGeted: false, level, rwds };
  }

  private _send(team: ExplorerTeamVO, members: ExplorerVO[]): void {
    const { exploreData } = RpcServer;
    // Stored before prepareExploreOver runs, since that looks the team up by its id to learn how
    // long to wait for the red dot.
    exploreData.setExploreTeam(team);
    for (const member of members) {
      // This is what makes an explorer count as working: explorerWorking treats a teamID other
      // than -1 or null as being out.
      member.teamID = team.id;
      exploreData.setExplorer(member);
    }
    ExploreMgr.me.event(ExploreMgr.Event.TeamDispacth, team);
    ExploreMgr.me.prepareExploreOver(team.id);
    exploreData.exploreCountToday += 1;
    exploreData.exploreCount += 1;
  }
}
