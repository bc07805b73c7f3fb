/*
 * Shows one explorer and lets the player redraw its quality through a free promotion. `fillData`
 * has to hand over the explorer before the upgrade button is pressed, since the quality check and
 * the draw both read it. A press goes to `FreePromote`, whose result comes later; on success
 * `drawQuality` rolls for the explorer and stores a changed quality, whether the dialog is still
 * valid or not, and only then is the screen brought up to date.
 */
import type { ExplorerVO } from '../../data/records/ExploreData';
import { RpcServer } from '../../data/records/RpcServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { guideSlot } from '../../ui/services';
import { UIDocker } from '../../ui/UIDocker';
import { ExploreMgr } from './ExploreMgr';

const secondsOfSparks = 5;

/** Presents a newly hired explorer, whose quality can be drawn anew for a video or a share. */
export class ExplorerUpgradeDlg extends DlgBase {
  private _explorer!: ExplorerVO;

  constructor() {
    super('ExplorerUpgradeDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('noBtn')!.onClick(this, this.Close);
    this.GetButton('confirmBtn')!.onClick(this, this.Close);
    this.GetButton('upgradeBtn')!.onClick(this, this._upgrade);
    this._celebrate('雇佣');
  }

  fillData(explorer: ExplorerVO): void {
    this._explorer = explorer;
    this.SetIcon('upgradeBtn', FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg.UpgradeExplorer));
    this.SetText('nameText', ttt(ExploreMgr.me.getExplorerName(explorer)));
    this.SetIcon('icon', ExploreMgr.me.getExplorerBodyIcon(explorer));
    this._showQuality();
    if (!guideSlot.use.checkIsGuiding(Cfg.GuideName.Explore)) return;
    this.bindGuide(Cfg.GuideUIID.employSuccessBtn, this.GetButton('confirmBtn')!);
    this._turn('升级');
  }

  private _turn(page: string): void {
    this.rootComponent.getController('ctrl')!.pageName = page;
  }

  private _celebrate(page: string): void {
    this._turn(page);
    this.playParticle('12', 'effectNode', null, secondsOfSparks);
  }

  private _showQuality(): void {
    this.SetText('bufTxt', ExploreMgr.me.getBuffText(this._explorer));
    this.rootComponent.getController('lvlCtrl')!.page = this._explorer.quality - 1;
  }

  private _upgrade(): void {
    if (this._explorer.quality >= ExploreMgr.me.getMaxQuality()) {
      MessageTip.popLittleTip(ttt('已达到最高品质'));
      return;
    }
    const button = this.GetButton('upgradeBtn')!;
    // Held apart from the field, so that the one drawn for is the one shown at the press, even if
    // `fillData` puts another in its place during the wait.
    const explorer = this._explorer;
    // Stays off until the result is in; otherwise a second press could start another promotion
    // meanwhile.
    button.enabled = false;
    FreePromote.me.execute(Cfg.FreePromoteCfg.UpgradeExplorer).then((result) => {
      if (result === FreePromoteResult.Success) drawQuality(explorer);
      else if (result === FreePromoteResult.Limit) MessageTip.popLittleTip(ttt('今日提升次数已达上限'));
      // The player may have closed the screen during the video.
      if (!this.valid) return;
      button.enabled = true;
      if (result !== FreePromoteResult.Success) return;
      this._showQuality();
      this._celebrate('升级');
    });
  }
}

/** What was paid for counts, whether the screen is still there or not. */
function drawQuality(explorer: ExplorerVO): void {
  Stat.track(Stat.TrackName.ExplorerUpBtn);
  // The draw gives an index from 0, while qualities count from 1: index 2 means quality 3. The
  // weights depend on the quality held now, so they are fetched before it is overwritten.
  const quality = 1 + _Math.rand_weigth_array(ExploreMgr.me.getUpgradeProb(explorer.quality));
  // Whoever was let go meanwhile stays away.
  if (quality !== explorer.quality && RpcServer.exploreData.getExplorer(explorer.id)) {
    explorer.quality = quality;
    RpcServer.exploreData.setExplorer(explorer);
  }
  // Sent as well when the draw brought the same quality or the explorer is gone.
  ExploreMgr.me.event(ExploreMgr.Event.ExplorerUpgrade);
}
