import { book } from '../../data/booking';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardType } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import type { Habitat } from '../../park/habitat/Habitat';
import { VornScene } from '../../park/habitat/VornScene';
import { guideProgressSlot } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { showSource } from '../../park/vornSources';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot, layer3DSlot } from '../../ui/services';
import { VornChooseMgr } from '../VornChooseMgr';
import { VornPuzzleMgr } from '../VornPuzzleMgr';
import { type Flight, FossilFlights } from './FossilFlights';
import { FragmentItemWrapper } from './FragmentItemWrapper';
import { showAllInset, showInset } from './showInset';
import { VornChooseDlg } from './VornChooseDlg';

/** Plays when the last fossil has found its place. */
const wholeEffect = '13';
const secondsOfEffect = 3;

/** A skeleton into which the player puts the fossils that were found. Once it is whole, its vorn lives. */
export class VornPuzzleDlg extends DlgBase {
  private _vornID = 0;
  private _skeleton: GComponent | null = null;
  private _flights: FossilFlights | null = null;
  private _cells: FragmentItemWrapper[] = [];
  /** The row of the fossil on which the finger came down. */
  private _held: number | null = null;

  constructor() {
    super('VornPuzzleDlg');
  }

  static show(vornID: number): void {
    DlgMgr.fetchDlg(VornPuzzleDlg, (dlg) => dlg._setVorn(vornID));
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override OnInit(): void {
    DlgMgr.hideDlg(VornChooseDlg);
    this.GetUIChild('jumpBtn')!.onClick(this, () => showSource(this._vornID, closeScreens));
    this.GetUIChild('lazyBtn')!.onClick(this, this._insetAll);
    this.GetList('fragmentList')!.setRenderer(this, this._showFossil);
    this.addEvent(stage, Event.ANY_RELEASE, this._drop);
    // A call takes the finger away.
    this.addEvent(stage, Event.MOUSE_OUT, () => {
      this._held = null;
    });
    layer3DSlot.use.preloadEffect(wholeEffect);
  }

  override OnClose(): void {
    DlgMgr.showDlg(VornChooseDlg);
  }

  /** Points for a while at the first fossil that can still go in. */
  showFossilGuidHand(): void {
    this._next?.hand.show();
  }

  hideFossilGuidHand(): void {
    for (const { hand } of this._cells) hand.hide();
  }

  private _setVorn(vornID: number): void {
    this._vornID = vornID;
    const { name, type } = TableServer.vornTable.getVorn(vornID)!;
    const isKnown = RpcServer.vornData.getVornTypeUnlock(type);
    this.SetText('vorn', isKnown ? name : ttt('？？？'));
    this.GetUIChild('lazyBtn')!.visible = isKnown;
    this.GetUIChild('jumpBtn')!.visible = isKnown;
    // The first lesson leads on from a skeleton that can be filled; whoever has opened another must find back.
    const isWaking = VornChooseMgr.me.canVornAlive(vornID);
    if (isWaking) VornScene.fetchFigure(vornID);
    const isLed = guideSlot.use.checkIsGuiding(Cfg.GuideName.Active) && isWaking;
    this.GetUIChild('sys_closeButton')!.visible = !isLed;
    this._buildSkeleton();
    this._refreshList();
  }

  private _buildSkeleton(): void {
    this.unwrapUI(this._flights);
    this._flights = null;
    this._skeleton?.dispose();
    this._skeleton = this.loadUIComp(`puzzle${this._vornID}`);
    if (!this._skeleton) {
      console.error('错误的拼沃恩id：{0}', this._vornID);
      return;
    }
    this.GetUIComp('puzzleArea')!.addChild(this._skeleton);
    this._flights = this.wrapUI(FossilFlights, this._skeleton, (flight) => this._handleLanded(flight));
    showAllInset(this._skeleton, this._vornID);
  }

  // The fossils below.

  private _refreshList(): void {
    const list = this.GetList('fragmentList');
    if (list) list.count = VornPuzzleMgr.me.getVornFossilAndNumByID(this._vornID).length;
    this._bindNext();
  }

  /** Guides point at it, too. */
  private _bindNext(): void {
    this.clearAllGuideBtns();
    if (this._next) this.bindGuide(Cfg.GuideUIID.puzzleFossil, this._next.root);
  }

  private get _next(): FragmentItemWrapper | undefined {
    return this._cells.find(
      (cell) => this._flightsTo(cell).length && RpcServer.vornData.getFossilNum(cell.fossilId) > 0,
    );
  }

  private _showFossil(index: number, cell: GObject): void {
    if (!this._cells[index]) {
      this._cells[index] = this.wrapUI(FragmentItemWrapper, cell)!;
      this.addEvent(cell, Event.MOUSE_DOWN, () => {
        this._held = index;
      });
    }
    this._cells[index].fillData(VornPuzzleMgr.me.getVornFossilAndNumByID(this._vornID)[index]);
    cell.clearClick().onClick(this, this._insetOne, [index]);
  }

  /** Who drags a fossil onto the skeleton wants the same as who taps it. */
  private _drop(): void {
    const held = this._held;
    this._held = null;
    const area = this.GetUIComp('puzzleArea')!;
    const { x, y } = area.globalToLocal(stage.mouse.x, stage.mouse.y);
    const isOnSkeleton = x >= 0 && x <= area.width && y >= 0 && y <= area.height;
    if (held !== null && isOnSkeleton) this._insetOne(held);
  }

  /** Whether fossils can be put in now. */
  private get _isOpen(): boolean {
    if (!this._flights || this._flights.busy) return false;
    const { insetNum, confAllNum } = VornPuzzleMgr.me.getVornInsetFossilNum(this._vornID);
    return insetNum < confAllNum;
  }

  private _insetOne(index: number): void {
    this.hideFossilGuidHand();
    if (!this._isOpen) return;
    const cell = this._cells[index];
    if (RpcServer.vornData.getFossilNum(cell.fossilId) <= 0) {
      MessageTip.popLittleTip(ttt('化石不足'));
      return;
    }
    const [first] = this._flightsTo(cell);
    if (first) this._flights!.start([first]);
    else MessageTip.popLittleTip(ttt('化石已镶嵌'));
  }

  /** Everything that fits. */
  private _insetAll(): void {
    if (!this._isOpen) return;
    const flights = this._cells.flatMap((cell) =>
      this._flightsTo(cell).slice(0, Math.max(0, RpcServer.vornData.getFossilNum(cell.fossilId))),
    );
    if (flights.length) this._flights!.start(flights);
    else MessageTip.popLittleTip(ttt('暂无可用化石'));
  }

  /** One to each empty place for that fossil. */
  private _flightsTo(cell: FragmentItemWrapper): Flight[] {
    return VornPuzzleMgr.me
      .slotsOf(this._vornID)
      .filter(({ fossil, pos }) => {
        return fossil === cell.fossilId && !VornPuzzleMgr.me.getVornFossilPosIsInset(this._vornID, fossil, pos);
      })
      .map(({ pos }) => ({ cell, pos, button: this.GetUIChild(pos, this._skeleton)! }));
  }

  private _handleLanded({ cell, button, pos }: Flight): void {
    const { fossilId } = cell;
    this._inset(fossilId, pos);
    Stat.track(`${Stat.TrackName.PuzzleDragOn}_${fossilId}`);
    button.asCom?.getTransition('scale')?.play();
  }

  private _inset(fossil: number, pos: string): void {
    const puzzle = VornPuzzleMgr.me;
    const id = this._vornID;
    const pay = [{ id: fossil, num: 1, type: RewardType.Fossil }];
    if (!book({ pay, mark: () => puzzle.setVornFossilPosIsInset(id, fossil, pos) })) return;
    Platform.inst.vibrate(false);
    const { insetNum, confAllNum } = puzzle.getVornInsetFossilNum(id);
    guideProgressSlot.use.triggerNextGuide(Cfg.GuideName.Active, Cfg.SelfTriggerGuideStep.Active.puzzleVorn);
    showInset(this._skeleton!, id, fossil);
    if (insetNum === confAllNum) {
      this._skeleton!.getTransition('awake')!.play();
      this.GetTransition('wake')!.play();
      this.playParticle(wholeEffect, 'effectNode', null, secondsOfEffect, () => revive(id));
    }
    this._refreshList();
    puzzle.event(VornPuzzleMgr.Event_VornInset, { id });
  }
}

function closeScreens(): void {
  DlgMgr.closeDlg(VornPuzzleDlg);
  DlgMgr.closeDlg(VornChooseDlg);
}

/** Also when the screen has been closed over the effect: the skeleton is whole. */
function revive(vornID: number): void {
  const { Active, Merge } = Cfg.GuideName;
  const steps = Cfg.SelfTriggerGuideStep.Active;
  guideProgressSlot.use.triggerNextGuide(Active, steps.puzzleAll);
  const showNewcomer = () => {
    closeScreens();
    guideProgressSlot.use.triggerNextGuide(Active, steps.startBox);
  };
  const [vorn] = VornPuzzleMgr.me.revive(vornID);
  vorn.credit(() => VornPark.me.locateBuildingByVornID(vornID, showNewcomer));
  NotifyMgr.me.invalidNode(NotifyNodeID.fossilGeted);
  const first = VornPark.me.getBuilding(1) as Habitat | undefined;
  const isFirst = first?.vornType === TableServer.vornTable.getVornType(vornID);
  if (isFirst && first.vornCanMerge && !guideProgressSlot.use.checkGuideDone(Merge)) {
    guideProgressSlot.use.startGuide(Merge);
  }
}
