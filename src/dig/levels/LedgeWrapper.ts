import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { shopSlot } from '../../data/services';
import type { DigLevelBase } from '../../data/tables/DigLevelTable';
import { TableServer } from '../../data/tables/TableServer';
import type { Event } from '../../engine/tree/Event';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import { secondsToSee } from '../../ui/keepTapsOff';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { guideSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { PointingHand } from '../../ui/widgets/PointingHand';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { LedgeChooseMgr } from '../LedgeChooseMgr';
import { showAllInset } from '../revival/showInset';
import { DigFragmentDlg } from '../screen/DigFragmentDlg';
import { firstFossilOf } from './firstFossilOf';
import { LedgeChooseDlg } from './LedgeChooseDlg';
import { LedgeForeshowDlg } from './LedgeForeshowDlg';

/** Levels with this park level are announced, and nobody can reach them yet. */
const unreachable = 1000;

/** One dig level on the way up: its sign, and the button that starts a dig there. */
export class LedgeWrapper extends UIWrapperBase {
  private _cfg!: DigLevelBase;
  private _board!: GComponent;
  private _digBtn!: GComponent;
  private _puzzleReview!: GComponent;
  private _hand: PointingHand | null = null;
  /** Waits under a preview for the tap that ends it. */
  private _mask: GObject | null = null;
  /** The skeletons shown so far, by the place of their species. */
  private readonly _reviewPanels = new Map<number, GObject>();

  /** `needTrans`: the level is new. With `hasShowLv` the player was sent to a level, and nothing else asks for attention. */
  override onInit(cfg: DigLevelBase, needTrans: boolean, hasShowLv: boolean): void {
    this._cfg = cfg;
    this._board = this.GetUIComp('board')!;
    this._digBtn = this.GetUIComp('digBtn')!;
    this._hand = this.wrapUI(PointingHand, this.GetUIChild('hand', this._digBtn));
    this._puzzleReview = this.GetUIComp('puzzleReview')!;
    this._mask = this.root.parent?.parent?.getChild('mask') ?? null;
    this._puzzleReview.visible = false;
    this._board.onClick(this, this._handleBoard);
    this._digBtn.onClick(this, this._handleDigBtn);
    this._showSign();
    this._showLock();
    if (!hasShowLv) this._playTrans(needTrans, this._pulseIfNew);
    if (cfg.id === 1) this.bindGuide(Cfg.GuideUIID.chooseLedge, this._digBtn);
  }

  override onDestroy(): void {
    this._board.offClick(this, this._handleBoard);
  }

  playBtnBubble(): void {
    if (!guideSlot.use.isGuiding()) this._pulse();
  }

  /** Points at the dig button for a while. */
  showGuidHand(): void {
    this._scrollIntoView();
    this._hand?.show();
  }

  hideGuidHand(): void {
    this._hand?.hide();
  }

  private _showSign(): void {
    this.SetText('level', String(this._cfg.unlockLv), this._board);
    for (const [i, vornID] of this._cfg.existVorn.entries()) {
      const button = this.GetButton(`board${i + 1}`, this._board);
      if (!button) continue;
      const vorn = TableServer.vornTable.getVorn(vornID);
      button.icon = firstFossilOf(vornID)?.fossilDarkHeadRes ?? '';
      button.title = vorn && RpcServer.vornData.getVornTypeUnlock(vorn.type) ? vorn.name : '？';
      button.onClick(this, (event?: Event) => {
        // The sign below would tell when the level opens.
        event?.stopPropagation();
        this._onReviewShow(i);
      });
    }
  }

  private _showLock(): void {
    const { unlockLv } = this._cfg;
    const isLocked = unlockLv > Player.level;
    this.rootComponent.getController('lock')!.pageName = isLocked ? 'yes' : 'no';
    const signPage = unlockLv === unreachable ? '敬请期待' : 'yes';
    this._board.getController('lock')!.pageName = isLocked ? signPage : 'no';
  }

  /** A new level's sign pops up, and then its button. */
  private _playTrans(needTrans: boolean, done: () => void): void {
    if (!needTrans) {
      done.call(this);
      return;
    }
    this._digBtn.setScale(0, 0);
    const showButton = () => this.GetTransition('btnBubble')?.play({ done: Handler.create(this, done) });
    this.GetTransition('bubble', this._board)?.play({ done: Handler.create(this, showButton) });
  }

  private _pulseIfNew(): void {
    const { digData } = RpcServer;
    const isNew = digData.getDigCountByStage(this._cfg.id) === 0 && NotifyMgr.me.enable;
    if (isNew || digData.unlockLevelNum() <= 1) this._pulse();
  }

  private _pulse(): void {
    this.GetTransition('scale', this._digBtn)?.play({ times: -1 });
  }

  private _handleDigBtn(): void {
    this.hideGuidHand();
    // One at a time: it would take the place of the other, and that was paid for.
    if (DigFragmentMgr.me.checkCurCfgLevel()) {
      DlgMgr.closeDlg(LedgeChooseDlg);
      return;
    }
    if (Player.power <= 0) {
      shopSlot.use.needItem(ItemBag.PowerId);
      return;
    }
    const { id } = this._cfg;
    Stat.track(`${Stat.TrackName.LedgeDig}_${id}`);
    const dig = RpcServer.digData.getDigCountByStage(id) + 1;
    DigFragmentDlg.show(id, Cfg.DigLevelCfg[`spLevel${id}_${dig}`], [{ id: ItemBag.PowerId, num: 1 }]);
    DlgMgr.closeDlg(LedgeChooseDlg);
    LedgeChooseMgr.me.lastDigLevel = id;
  }

  private _handleBoard(): void {
    if (this._board.getController('lock')!.pageName !== 'yes') return;
    DlgMgr.fetchDlg(LedgeForeshowDlg, (dlg) => dlg.show(this._cfg));
  }

  // Skeletons.

  private _onReviewShow(species: number): void {
    const panel = this._reviewPanels.get(species) ?? this._buildReview(species);
    if (!panel) return;
    for (const one of this._reviewPanels.values()) one.visible = one === panel;
    this._puzzleReview.visible = true;
    this.GetTransition('hide', this._puzzleReview)?.stop();
    this.GetTransition('show', this._puzzleReview)?.play();
    this._scrollIntoView();
    if (!this._mask) return;
    this._mask.visible = true;
    // The second tap of a quick finger would hide it again.
    this.addDelayTimer(secondsToSee, () => this._mask!.clearClick().onClick(this, this._onReviewHide));
  }

  /** Hand and preview belong to the whole level, of which only a part may be seen, or nothing. */
  private _scrollIntoView(): void {
    const scroll = this.root.parent!.scroll!;
    scroll.setPosY(_Math.clamp(this.y + this.height - scroll.viewHeight, this.y, scroll.posY), true);
  }

  private _onReviewHide(): void {
    if (this._mask) {
      this._mask.visible = false;
      this._mask.clearClick();
    }
    const hide = () => {
      this._puzzleReview.visible = false;
    };
    this.GetTransition('hide', this._puzzleReview)?.play({ done: Handler.create(this, hide) });
  }

  private _buildReview(species: number): GObject | null {
    const vornID = this._cfg.existVorn[species];
    const panel = this.loadUIComp(`puzzle${vornID}`);
    if (!panel) return null;
    this._puzzleReview.addChild(panel);
    const scale = this._puzzleReview.width / panel.width;
    panel.setScale(scale, scale);
    this._reviewPanels.set(species, panel);
    showAllInset(panel, vornID);
    return panel;
  }
}
