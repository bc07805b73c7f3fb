import { sandEffect } from '../../../world/names';
import type { ItemCount, PresetDig } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { ItemType } from '../../data/items/ItemBase';
import { RpcServer } from '../../data/records/RpcServer';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { Apc, type ApcBase } from '../../foundation/ferrun/Apc';
import type { Point } from '../../foundation/geometry';
import { Handler } from '../../foundation/Handler';
import { GameDataKey } from '../../foundation/storageKeys';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import { StorageEntry } from '../../link/store/StorageEntry';
import { VersionCheck } from '../../link/VersionCheck';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { functionSlot, guideProgressSlot } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageDlg } from '../../ui/dialogs/MessageDlg';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type SelfTween, TweenMgr } from '../../ui/effects/TweenMgr';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { guideSlot, layer3DSlot } from '../../ui/services';
import type { Board, BoardPos } from '../board';
import { blockSize } from '../board';
import { Dig, fullChisels } from '../Dig';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { CfgDigAreaWrapper } from './CfgDigAreaWrapper';
import { ChiselWrapper } from './ChiselWrapper';
import { DigBoomWrapper } from './DigBoomWrapper';
import { DigClips } from './DigClips';
import { DigEndDlg } from './DigEndDlg';
import type { DigFragCell } from './DigFragCell';
import { DigPickupWrapper, isCurrency } from './DigPickupWrapper';
import { DigTipWrapper } from './DigTipWrapper';
import { FossilWrapper } from './FossilWrapper';
import { GetChiselDlg } from './GetChiselDlg';
import { cellUnder, type DigEntry, emptyGrid, entriesOf, isBare, isFragment, isItem, uncover } from './grid';
import { RdmDigAreaWrapper } from './RdmDigAreaWrapper';

/** After so many digs the player is led from the gate to the first habitat. */
const digsBeforeHabitat = 2;
/** Whatever takes taps, until the dig is over. */
const inputs = ['ash', 'tip', 'boom', 'boomB', 'getChiselBtn', 'confirmBtn'];
type DigStep = 'breakStone' | 'breakSecondStone' | 'breakAnim1' | 'breakAnim2' | 'dragUpFrag' | 'dragAllFrag';

/** Where one dig happens: the board with its stones and finds, the fossils to complete, and the tools. */
export class DigFragmentDlg extends DlgBase {
  dig!: Dig;
  readonly grid = emptyGrid();
  /** From the left. */
  fossils: FossilWrapper[] = [];
  declare digArea: GComponent;
  /** Lies exactly over the board. */
  declare effectArea: GComponent;
  declare clips: DigClips;

  private _chiselTrans: ChiselWrapper[] = [];
  private _endTween: SelfTween[] = [];
  private _guided: BoardPos | null = null;
  /** Where each finger on the board came down; null where there is nothing to tap. Quick players use two thumbs. */
  private readonly _checkClickPos = new Map<number, Point | null>();
  declare private _pickup: DigPickupWrapper;
  declare private _boom: DigBoomWrapper;
  declare private _tip: DigTipWrapper;

  constructor() {
    super('DigFragmentDlg');
  }

  /** Begins a dig, for what it costs. Without a preset, the board is drawn. */
  static show(level: number, preset?: PresetDig, price?: readonly ItemCount[]): void {
    const dig = Dig.begin(level, preset, price);
    if (dig) DlgMgr.fetchDlg(DigFragmentDlg, (dlg) => dlg._show(dig));
    else MessageTip.popInfoTip(ttt('这里暂时挖不了，体力已经退还'));
  }

  /** Takes up a dig that was left. */
  static resume(dig: Dig): void {
    DlgMgr.fetchDlg(DigFragmentDlg, (dlg) => dlg._show(dig));
    if (!DigFragmentMgr.me.isGuiding) MessageTip.popInfoTip(ttt('上次还没挖完，接着挖吧'));
  }

  /** After a dig, and when the game starts: it may have ended before that dig was cleared away. */
  static leadToHabitat(): void {
    const { GateHabitat } = Cfg.GuideName;
    if (RpcServer.digData.allDigCount !== digsBeforeHabitat) return;
    if (guideSlot.use.isGuiding() || guideProgressSlot.use.checkGuideDone(GateHabitat)) return;
    VornPark.me.locateBuilding(0);
    guideProgressSlot.use.startGuide(GateHabitat);
  }

  override OnInit(): void {
    this.adaptIPhoneXBar();
    this.digArea = this.GetUIComp('digArea')!;
    this.effectArea = this.GetUIComp('effectArea')!;
    this.clips = new DigClips(this.effectArea);
    this._pickup = this.wrapUI(DigPickupWrapper, this.window, this)!;
    if (functionSlot.use.isFuncOpen(Cfg.FuncList.boom)) guideProgressSlot.use.startGuide(Cfg.GuideName.UseBoom);
    this._initTools();
    this.addEvent(this.GetUIChild('ash'), Event.MOUSE_DOWN, this._handlePress);
    this.addEvent(stage, Event.MOUSE_UP, this._handleRelease);
    this.addEvent(stage, Event.MOUSE_OUT, this._endPress);
    this.bindGuide(Cfg.GuideUIID.confirm, this._confirm);
    this.bindGuide(Cfg.GuideUIID.boomBtn, this.GetUIChild('boomB')!);
    this._dressMoneyBar(false);
  }

  override OnClose(): void {
    this._dressMoneyBar(true);
    for (const chain of this._endTween) TweenMgr.recycle(chain);
    for (const [{ fragCell }] of entriesOf(this.grid)) fragCell?.dispose();
    // Its last piece may still be on the way: the result has told the player of it.
    for (const fossil of this.fossils) fossil.completeIfFull();
    DigFragmentDlg.leadToHabitat();
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  /** No banner below the tools. */
  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.allHide;
  }

  // What its parts share.

  get level(): number {
    return this.dig.level;
  }

  toBoard(stageX: number, stageY: number): Point {
    return this.digArea.globalToLocal(stageX, stageY);
  }

  /** Strikes the stone, or picks up what lies open, at that point of the board. */
  act(point: Point): void {
    const pos = cellUnder(point);
    const entry = pos && this.grid[pos.x][pos.y];
    if (!entry || entry.isDigging) return;
    if (entry.stone) this._digStone(entry, pos);
    else this._pickup.pickUp(entry, pos);
  }

  /** Takes the stone away; a collectible below it shines. */
  uncover(pos: BoardPos): void {
    if (this.grid[pos.x][pos.y]?.stone) {
      const dent = this.digArea.addChildAt(this.loadUI('DigDent')!, 0);
      dent.setXY(pos.y * blockSize, pos.x * blockSize);
    }
    if (!uncover(this.grid, pos)) return;
    const { id, fragCell } = this.grid[pos.x][pos.y]!;
    if (isItem(id) && ItemBag.me.getItemBase(id)?.type === ItemType.Collection) fragCell!.showLight();
  }

  /** Takes a piece off the board and lays it over the whole screen, at the same place. */
  lift(piece: DigFragCell): void {
    piece.unearth();
    const { x, y } = this.toWindow(piece.root.localToGlobal(0, 0));
    piece.changeParent(this.window);
    piece.root.setXY(x, y);
  }

  /** A point of the stage, as children of the window have it: on a low stage that is smaller. */
  toWindow({ x, y }: { x: number; y: number }): Point {
    return this.window.globalToLocal(x, y);
  }

  /** A fragment has come to its card. */
  fragmentLanded(): void {
    this._freshConfirmVis();
    this._tip.reset();
    this._leadOn('dragUpFrag');
    this._bindGuided();
    if (!this._guided) this._catchUp();
  }

  /** The guide has nothing more to point at in that cell. */
  releaseGuide({ x, y }: BoardPos): void {
    if (this._guided?.x !== x || this._guided.y !== y) return;
    guideSlot.use.unbindBtn(Cfg.GuideUIID.fossilStone);
    guideSlot.use.unbindBtn(Cfg.GuideUIID.fossilCell);
    const entry = this.grid[x][y];
    if (entry) entry.needGuide = false;
    this._guided = null;
  }

  // The board.

  private _show(dig: Dig): void {
    this.dig = dig;
    DigFragmentMgr.me.curStageIdx = dig.level;
    this.window.getController('layer')!.pageName = String(dig.level);
    layer3DSlot.use.preloadEffect(sandEffect(dig.level));
    this._buildFossils();
    const box = this.GetUIChild('box')!;
    if (dig.board) this._layOut(dig.board, box);
    else this.wrapUI(CfgDigAreaWrapper, this.digArea, [box, dig.ground, this.grid]);
    this._boom = this.wrapUI(DigBoomWrapper, this.window, this)!;
    this._tip = this.wrapUI(DigTipWrapper, this.window, this)!;
    this._freshRefill();
    this._bindGuided();
    if (!this._guided) this._catchUp();
    this._freshConfirmVis();
    if (!dig.chisels) this._offerEnd();
    // Since the first chisels were spent, the player may leave.
    else if (dig.hasRefilled && !DigFragmentMgr.me.isGuiding) this._showConfirm();
  }

  private _layOut({ realFragment, fakeFragment, item, stone }: Board, box: GObject): void {
    const area = this.wrapUI(RdmDigAreaWrapper, this.digArea, [box])!;
    area.layoutRealFragment(realFragment, this.grid);
    area.layoutFakeFragment(fakeFragment, this.grid);
    area.layoutItem(item, this.grid);
    area.layoutStone(stone, this.grid);
  }

  private _buildFossils(): void {
    const room = this.GetUIComp('fossilArea')!;
    const ids = this.dig.ground.fossils;
    const offset = (room.width - (room.width / 3) * ids.length) / 2;
    this.fossils = ids.map((id, i) => {
      const card = room.addChild(this.loadUI(`fossil${id}`)!);
      card.setXY(card.width * i + offset, 0);
      const fossil = this.wrapUI(FossilWrapper, card, id)!;
      fossil.fill(this.dig.cards[i]);
      return fossil;
    });
  }

  private _dressMoneyBar(isUsual: boolean): void {
    const bar = DlgMgr.getDlg(MoneyBarDlg);
    if (!bar) return;
    bar.popularVis = isUsual;
    bar.setLvBtnVis(isUsual);
  }

  // Taps: a press on something, and a release close to it.

  private _handlePress({ touchId, stageX, stageY }: Event): void {
    const point = this.toBoard(stageX, stageY);
    const pos = cellUnder(point);
    const entry = pos && this.grid[pos.x][pos.y];
    // Half a piece can't be taken.
    const canTap = entry && !entry.isDigging && (entry.stone || isBare(this.grid, entry));
    this._checkClickPos.set(touchId, canTap ? point : null);
  }

  private _handleRelease(event: Event): void {
    const from = this._checkClickPos.get(event.touchId);
    if (from === undefined) return;
    event.stopSequencePropagation();
    this._endPress(event);
    if (!from) return;
    const point = this.toBoard(event.stageX, event.stageY);
    if (Math.hypot(point.x - from.x, point.y - from.y) <= Cfg.DigCfg.checkClickDis) this.act(point);
  }

  /** Also when the host takes the finger away: the next press has nothing to do with this one. */
  private _endPress({ touchId }: Event): void {
    this._checkClickPos.delete(touchId);
  }

  // Chisels.

  private _initTools(): void {
    this.GetTransition('chiselScale')?.play();
    const refill = this._refill;
    refill.onClick(this, () => GetChiselDlg.show(this._handleRefill, this));
    this._confirm.onClick(this, this._handleDigOver);
    this._confirm.visible = false;
    const reset = this.GetUIChild('resetBtn')!;
    reset.onClick(this, () => this._digOn());
    reset.visible = VersionCheck.isTest;
    for (let i = 0; i < fullChisels; i += 1) {
      const chisel = this.effectArea.addChild(this.loadUI('Chisel')!);
      chisel.visible = false;
      this._chiselTrans.push(this.wrapUI(ChiselWrapper, chisel)!);
    }
  }

  private get _refill(): GComponent {
    return this.GetUIComp('getChiselBtn')!;
  }

  private get _confirm(): GObject {
    return this.GetUIChild('confirmBtn')!;
  }

  private _digStone(entry: DigEntry, pos: BoardPos): void {
    // All three are at work: none is spent for nothing.
    if (this.dig.chisels && !this._chiselTrans.length) return;
    if (!this._useChisel(pos)) return;
    const chisel = this._chiselTrans.pop()!;
    const stone = entry.stone!;
    Stat.track(`${Stat.TrackName.LedgeStone}_${this.level}`);
    entry.isDigging = true;
    this._leadOn('breakStone', 'breakSecondStone');
    const blow = stone.asCom?.getTransition('dig');
    if (blow) {
      blow.play();
      SoundMgr.playSound(Cfg.SoundCfg.digStone);
    }
    chisel.setPos(stone.x + stone.width - chisel.width, stone.y);
    chisel.visible = true;
    const half = blockSize / 2;
    const dust = this.clips.take('stoneBreak', stone.x + half, stone.y + half, stone);
    chisel.setTransHook('effect', () => {
      if (!dust) return;
      this.clips.play(dust, 'stoneBreak');
      SoundMgr.playSound(Cfg.SoundCfg.breakStone);
    });
    chisel.playTrans(
      Handler.create(this, () => {
        // The stone may have been struck before the guide came to it.
        this._leadOn('breakStone', 'breakAnim1', 'breakSecondStone', 'breakAnim2');
        chisel.visible = false;
        this._chiselTrans.push(chisel);
        entry.isDigging = false;
        this.uncover(pos);
      }),
    );
  }

  /** Answers whether there was one to spend. */
  private _useChisel(pos: BoardPos): boolean {
    if (this.dig.chisels <= 0) {
      this.GetTransition('noChisel')?.play();
      this._popNoChiselTip();
      return false;
    }
    this.dig.strike(pos);
    this._freshRefill();
    if (!this.dig.chisels) this._offerEnd();
    return true;
  }

  /** The last chisel is spent. */
  private _offerEnd(): void {
    if (this.dig.hasRefilled) this._pulseConfirm();
    if (!DigFragmentMgr.me.isGuiding) this.addDelayTimer(Cfg.DigCfg.confirmShowDelay, this._showConfirm);
  }

  private _freshRefill(): void {
    for (let i = 0; i < fullChisels; i += 1) this.GetUIChild(`chisel${i}`)!.visible = i < this.dig.chisels;
    this._refill.visible = !this.dig.hasRefilled && !this.dig.chisels;
    this._refill.getChild('freeIcon')!.visible = DigFragmentMgr.me.chiselDurTime > 0;
  }

  private _handleRefill(hasGot: boolean): boolean {
    if (!hasGot || this.closed || !this.dig.refill()) return false;
    this._freshRefill();
    this.GetTransition('chiselScale')?.play();
    Stat.track(`${Stat.TrackName.LedgeBuyChisel}_${this.level}`);
    return true;
  }

  /** Tells once in a player's life that the dig can end with something left in the ground. */
  private _popNoChiselTip(): void {
    const { remote } = StorageEntry;
    if (!this.dig.hasRefilled || remote.getValue(GameDataKey.NoChiselTip, false) || this._isAllGet) return;
    MessageDlg.pop(ttt(Cfg.DigCfg.noChiselTipAdv));
    remote.setValue(GameDataKey.NoChiselTip, true);
  }

  // Guides.

  private _leadOn(...steps: DigStep[]): void {
    const { Dig } = Cfg.SelfTriggerGuideStep;
    for (const step of steps) guideProgressSlot.use.triggerNextGuide(Cfg.GuideName.Dig, Dig[step]);
  }

  /** There is nothing left to point at: a quick player was ahead of the guide. */
  private _catchUp(): void {
    const { Dig } = Cfg.SelfTriggerGuideStep;
    const { guidingIdx, triggerNextGuide } = guideProgressSlot.use;
    if (!DigFragmentMgr.me.isGuiding) return;
    for (let step = guidingIdx(); step < Dig.dragAllFrag; step += 1) triggerNextGuide(Cfg.GuideName.Dig, step);
  }

  /** Lets the guide point at the first stone that it wants to have broken. */
  private _bindGuided(): void {
    if (this._guided) return;
    for (const [{ needGuide, stone, fragCell }, pos] of entriesOf(this.grid)) {
      if (!needGuide || !stone) continue;
      this._guided = pos;
      this.bindGuide(Cfg.GuideUIID.fossilStone, stone);
      if (fragCell) this.bindGuide(Cfg.GuideUIID.fossilCell, fragCell.picture);
      return;
    }
  }

  // The end.

  private get _isAllGet(): boolean {
    return this.fossils.every((fossil) => fossil.checkIsAllGet());
  }

  private _pulseConfirm(): void {
    this.GetTransition('confirmScale')?.play({ times: -1 });
  }

  private _showConfirm(): void {
    this._confirm.visible = true;
  }

  private _freshConfirmVis(): void {
    if (!this._isAllGet) return;
    this._pulseConfirm();
    if (this._confirm.visible) return;
    this._catchUp();
    this._leadOn('dragAllFrag');
    this._showConfirm();
  }

  private _handleDigOver(): void {
    if (!this._haveItemClick() || guideSlot.use.isGuiding()) {
      this._popoutEndDlg();
      return;
    }
    const question = ttt('您有未捡取的物品，<br/>确认要离开吗？');
    MessageBox.popYesNo(question, ttt('提示'), null, null, this, this._popoutEndDlg);
  }

  /** Whether something worth a tap lies open. */
  private _haveItemClick(): boolean {
    for (const [entry] of entriesOf(this.grid)) {
      const { id, fragCell } = entry;
      if (id && !isCurrency(id) && isBare(this.grid, entry) && fragCell!.parent === this.digArea) return true;
    }
    return false;
  }

  private _popoutEndDlg(): void {
    const whole = this.fossils.filter((fossil) => fossil.checkIsAllGet()).map(({ fossilId }) => fossilId);
    DigEndDlg.show(whole, this.dig.found, this.dig.ground.canContinue);
  }

  /** Shows what stays behind; then the screen closes or, for that much stamina, the next dig begins. */
  playEndEffect(cost?: number): ApcBase {
    this._tip.stop();
    for (const name of inputs) this.GetUIChild(name)!.touchable = false;
    const hasItems = this._pickup.takeCurrencies();
    this.dig.end(this.fossils.filter((fossil) => fossil.checkIsAllGet()).length);
    return Apc.process((complete) => {
      const finish = () => {
        if (cost) this._digOn([{ id: ItemBag.PowerId, num: cost }]);
        else this.Close();
        complete();
      };
      this.GetTransition('confirmScale')?.stop();
      const unfinished = this.fossils.filter((fossil) => fossil.tryPlayDropEffect());
      if (!unfinished.length && !hasItems) {
        finish();
        return;
      }
      this._showLeft();
      this.addDelayTimer(Cfg.DigCfg.endEffect.tTime, finish);
    });
  }

  /** The fragments that stay in the ground turn red and swell twice. */
  private _showLeft(): void {
    const { redColor, scaleTime } = Cfg.DigCfg.endEffect;
    const step = (scaleTime * 1000) / 4;
    for (const [{ id, fragCell }] of entriesOf(this.grid)) {
      if (!isFragment(id) || fragCell!.parent !== this.digArea) continue;
      this.lift(fragCell!);
      fragCell!.changeColor(redColor);
      const chain = TweenMgr.get(fragCell!.root);
      for (const scale of [1.3, 1, 1.3, 1]) chain.to({ scaleX: scale, scaleY: scale }, step);
      chain.start();
      this._endTween.push(chain);
    }
  }

  /** A new dig on the same level. */
  private _digOn(price?: readonly ItemCount[]): void {
    const { level } = this;
    this.Close();
    const number = RpcServer.digData.getDigCountByStage(level) + 1;
    DigFragmentDlg.show(level, Cfg.DigLevelCfg[`spLevel${level}_${number}`], price);
  }
}
