/*
 * Runs the screen on which a dig level is picked. OnInit prepares what surrounds the list: money
 * bar, level-up listener and target tip. The list itself exists only after setShow, which the code
 * that fetches the dialog calls; each call replaces the LedgeChooseArea, and handleMission goes to
 * the current one. OnClose hands back the money bar and destroys the list.
 */
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { ttt } from '../../foundation/text';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { homeDoorSlot } from '../../park/home/services';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { LedgeChooseMgr } from '../LedgeChooseMgr';
import { DigFragmentDlg } from '../screen/DigFragmentDlg';
import { vornTargetSlot } from '../services';
import { LedgeChooseArea } from './LedgeChooseArea';

/** Where every dig starts: the player chooses how deep to go. */
export class LedgeChooseDlg extends DlgBase {
  private _moneyBar: MoneyBarDlg | null = null;
  private _ledgeChooseArea: LedgeChooseArea | null = null;

  constructor() {
    super('LedgeChooseDlg');
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.allHide;
  }

  override OnInit(): void {
    this.adaptFringe();
    this.dock(UIDocker.Dock.Left);
    this._moneyBar = DlgMgr.getDlg(MoneyBarDlg);
    this.addEvent(LedgeChooseMgr.me, LedgeChooseMgr.ParkLevelUp, this._handleLevelUp);
    this._showMoney(true);
    this.GetUIChild('missionBtn')!.onClick(null, () => homeDoorSlot.use.targets());
    this._showTips();
  }

  override OnClose(): void {
    this._showMoney(false);
    this._ledgeChooseArea?.destroy();
  }

  /** Fills the screen, and opens it at that level. */
  setShow(showLv?: number): void {
    // The old list goes first: both fill the same `area`, and destroy clears all its children, so
    // the reverse order would wipe the new boards.
    this._ledgeChooseArea?.destroy();
    this._ledgeChooseArea = new LedgeChooseArea(this.GetUIComp('area')!, showLv);
  }

  /** Points at the level that a target asks for. */
  handleMission(ledgeLvl: number): void {
    this._ledgeChooseArea?.showGuidHand(ledgeLvl);
  }

  /** Stamina takes the place of popularity; the dig screen wants neither. */
  private _showMoney(isChoosing: boolean): void {
    if (!this._moneyBar) return;
    this._moneyBar.powerBarVis = isChoosing;
    // On closing, popularity stays hidden if the dig screen is there. LedgeWrapper calls
    // DigFragmentDlg.show before it closes this screen, and this check relies on that order.
    if (isChoosing) this._moneyBar.popularVis = false;
    else if (!DlgMgr.getDlg(DigFragmentDlg)) this._moneyBar.popularVis = true;
  }

  /** What the park's targets ask for. */
  private _showTips(): void {
    const tips = this.GetUIChild('tips')!;
    // Only the first target is told; with none, tip and button both disappear.
    const [wanted] = vornTargetSlot.use.getCurVornLvTypes();
    tips.visible = wanted !== undefined;
    this.GetUIChild('missionBtn')!.visible = tips.visible;
    if (!wanted) return;
    const { vornTable } = TableServer;
    const vorn = vornTable.getVorn(wanted.target)!;
    this.SetText('n1', ttt('{0}升到{1}级', vorn.name, vorn.level), tips);
    // The target may be a higher level of a species, so the search uses the first vorn of its
    // type.
    const level = RpcServer.vornData.findDigLevelByVornId(vornTable.getVornsByType(vorn.type)![0].id);
    if (level) tips.onClick(this, () => this.handleMission(level));
  }

  /** The next opening shows the new level. */
  private _handleLevelUp(): void {
    const levels = TableServer.digLevelTable.digLevelDic.values();
    // The level must equal an unlockLv: with one at 3, reaching 2 leaves the screen open and
    // reaching 3 closes it.
    if (levels.some(({ unlockLv }) => unlockLv === Player.level)) this.Close();
  }
}
