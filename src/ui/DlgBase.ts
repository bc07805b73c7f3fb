import type { ResourceEntry } from '../engine/load/Loader';
import { hitTest } from '../engine/pointer/hitTest';
import { pointer } from '../engine/pointer/Pointer';
import type { NodeComponent } from '../engine/tree/NodeComponent';
import { stage } from '../engine/tree/Stage';
import { AppSetting } from '../foundation/AppSetting';
import { frameClock } from '../foundation/FrameClock';
import { FreeList } from '../foundation/ferrun/FreeList';
import { noticeSlot } from '../foundation/notices';
import { Occlude } from '../foundation/Occlude';
import { ttt } from '../foundation/text';
import { toNumber } from '../foundation/values';
import { xlaya } from '../foundation/xlaya';
import { FollowRule } from '../kit/follow';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { UIPackage } from '../kit/UIPackage';
import { UiGraph } from '../kit/UiGraph';
import { UiLoader } from '../kit/UiLoader';
import { UiRoot } from '../kit/UiRoot';
import { Platform } from '../platform/Platform';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';
import { HostedDlg } from './HostedDlg';
import { keepTapsOff, secondsToSee } from './keepTapsOff';
import { PictureWait } from './PictureWait';
import { guideSlot, parkVisibilitySlot } from './services';
import { type DockPreset, UIDocker } from './UIDocker';
import { UILoader } from './UILoader';

export const DlgStatus = { None: 0, Inited: 1, Closed: 2 } as const;

/** Children that every dialog may have, and what they do by themselves. */
export const SystemCtrl = {
  CloseButton: 'sys_closeButton',
  Black: 'sys_black',
  HelpButton: 'sys_helpButton',
  Docker: 'sys_docker',
} as const;

/** What follows when the window has gone. */
export const DockCompleteDo = { None: 0, Hide: 1, Close: 2 } as const;

const usualFrameTime = 0.2;
/** The darkest plum of the game's palette: black would look like a hole in it. */
const dimmerColour = '#2A1426';

/**
 * A screen of the game: one component of a UI package, as large as the stage, with a dimmer under it. A subclass names
 * its component and overrides the hooks; `DlgMgr` makes, finds and forgets it.
 */
export class DlgBase extends HostedDlg {
  private _status: number = DlgStatus.None;
  private _window: GComponent | null = null;
  private _bg: UiGraph | null = null;
  /** Keeps the window as large as the screen. */
  private _fit: FollowRule | null = null;
  private _docker: UIDocker | null = null;
  /** On the clock. Just then, a tap beside the window was meant for the button that opened it: quick fingers tap twice. */
  private _cameAt = Number.POSITIVE_INFINITY;
  private readonly _whenSeen: (() => void)[] = [];
  private _isLeaving = false;
  private _initEvent: FreeList<(dlg: DlgBase) => unknown> | null = null;
  private _customUIList: NodeComponent[] | null = null;

  /** `assets` and `packagePath` are for a dialog that brings a package of its own. */
  constructor(
    private readonly _dlgName: string,
    private _layer: DlgLayer = DlgLayer.Normal,
    private readonly _packageName?: string,
    private readonly _assets?: ResourceEntry[],
    readonly remote = false,
    private readonly _packagePath?: string,
  ) {
    super();
  }

  get dlgName(): string {
    return this._dlgName;
  }

  /** There is one while the dialog is valid, and in `OnInit`. */
  get window(): GComponent {
    return this._window as GComponent;
  }

  get status(): number {
    return this._status;
  }

  /** Built, and not closed yet; a dialog on its way out still is. */
  get valid(): boolean {
    return this._status === DlgStatus.Inited;
  }

  get closed(): boolean {
    return this._status === DlgStatus.Closed;
  }

  get layer(): DlgLayer {
    return this._layer;
  }

  /** Effects that the package has put on the window's objects. */
  get customComs(): readonly NodeComponent[] | null {
    return this._customUIList;
  }

  // Hooks.

  OnHelp(): void {}

  /** The window stands. */
  OnInit(): void {}

  /** It is over; all that the dialog owns still lives. */
  OnClose(): void {}

  OnVisible(_visible: boolean): void {}

  OnSize(): void {}

  OnPosition(): void {}

  /** How dark it gets behind the window; 0 for no dimmer. */
  OnGetBGAlpha(): number {
    return 0.7;
  }

  /** How much of the park stays to be seen while the dialog is open; nothing leaves that to the others. */
  onSceneState(): number | undefined {
    return undefined;
  }

  /** Whether a tap beside the window closes it. */
  OnBgClickClose(): boolean {
    return true;
  }

  /** The window has come. Without `dock` that is so only when it is shown or asked for again. */
  OnDockOut(): void {}

  // Place and size.

  override get width(): number {
    return this.window.width;
  }

  override set width(width: number) {
    this.setSize(width, this.window.height);
  }

  override get height(): number {
    return this.window.height;
  }

  override set height(height: number) {
    this.setSize(this.window.width, height);
  }

  override setSize(width: number, height: number, ignorePivot?: boolean): void {
    if (width === this.window.width && height === this.window.height) return;
    this.window.setSize(width, height, ignorePivot);
    this.OnSize();
  }

  override get x(): number {
    return this.window.x;
  }

  override set x(x: number) {
    this.setPosition(x, this.window.y);
  }

  override get y(): number {
    return this.window.y;
  }

  override set y(y: number) {
    this.setPosition(this.window.x, y);
  }

  setPosition(x: number, y: number): void {
    if (x === this.window.x && y === this.window.y) return;
    this.window.setXY(x, y);
    this.OnPosition();
  }

  /** Its dimmer comes along: else what it stands over now would stay bright, and could be pressed. */
  moveToFront(): void {
    const { parent } = this.window;
    if (this._bg) parent?.addChild(this._bg);
    parent?.addChild(this.window);
  }

  setLayer(layer: DlgLayer): void {
    this._layer = layer;
    DlgMgr.getLayerRoot(layer).addChild(this.window);
  }

  // Coming and going.

  override get visible(): boolean {
    return this._window?.visible ?? false;
  }

  override set visible(visible: boolean) {
    if (!this._window || visible === this._window.visible) return;
    this._window.visible = visible;
    // Alone it would keep the game dark, and every tap from it.
    if (this._bg) this._bg.visible = visible;
    if (!this.valid) return;
    if (visible) this.applyBanner(null, `${this.dlgName}'s show`);
    else this.cancelBanner(`${this.dlgName}'s hide`);
    this.OnVisible(visible);
  }

  Show(): void {
    this.visible = true;
    this._dockOut();
  }

  Hide(): void {
    this._dockBack(DockCompleteDo.Hide);
  }

  /** Lets the window go, and then ends the dialog; asking for it again on the way calls it back. */
  Close(): void {
    if (this.closed) return;
    if (!this._window) {
      this._abandon();
      return;
    }
    // Within the frame of a tap the window ends by it.
    if (!this._isLeaving && !pointer.idle && this._isUnderFinger) this._restFinger();
    this._isLeaving = true;
    this._withdraw();
    this._window.touchable = false;
    this._dockBack(DockCompleteDo.Close);
  }

  private get _isUnderFinger(): boolean {
    const { x, y } = stage.mouse;
    return [this._window, this._bg].some((object) => object && hitTest(object.displayObject, x, y));
  }

  /** The finger may go on tapping, and would press what it has never seen. */
  protected _restFinger(): void {
    keepTapsOff();
  }

  /** Begins what is to be watched: at once, unless the window still waits for its pictures. */
  whenSeen(begin: () => void): void {
    if (Number.isFinite(this._cameAt)) begin();
    else this._whenSeen.push(begin);
  }

  /** Lets taps on what lies around the screen's own things end it, unless it has just come. */
  protected leaveBy(ground: GObject | null, leave: () => void): void {
    ground?.onClick(this, () => {
      if (frameClock.now - this._cameAt >= secondsToSee * 1000) leave.call(this);
    });
  }

  /** Lets the window come and go by that preset, and brings it in now. While a guide runs, it just stands there. */
  dock(dockPars: DockPreset = UIDocker.Dock.Left, bgDockPars: DockPreset = UIDocker.Dock.Fade): void {
    if (guideSlot.use.isGuiding()) return;
    this._docker = UIDocker.destroy(this._docker);
    this._setPivot(dockPars);
    this._docker = UIDocker.create(this.window, dockPars, this._handleDocker, this);
    if (this._bg) this._docker.take(UIDocker.create(this._bg, bgDockPars));
    if (dockPars.out_delay) this._waitFor(dockPars.out_delay);
    this._dockOut();
  }

  /** Nobody means a button that isn't to be seen. */
  private _waitFor(seconds: number): void {
    this.window.touchable = false;
    this.addDelayTimer(seconds, () => {
      this.window.touchable = true;
    });
  }

  private _setPivot({ pivotX = 0, pivotY = 0 }: DockPreset): void {
    const { window } = this;
    if (window.pivotX || window.pivotY || !(pivotX || pivotY)) return;
    window.setPivot(pivotX, pivotY);
    // On a low stage the window is smaller: from now on towards its pivot, and no more towards its corner.
    const change = window.scaleX - 1;
    window.setXY(window.x + change * window.width * pivotX, window.y + change * window.height * pivotY);
  }

  _dockOut(): void {
    this._isLeaving = false;
    if (this._docker) this._docker.dockOut(DockCompleteDo.None);
    else this._handleDocker(null, false, DockCompleteDo.None);
  }

  _dockBack(completeDo: number): void {
    if (this._docker) this._docker.dockBack(completeDo);
    else this._handleDocker(null, true, completeDo);
  }

  private _handleDocker(_docker: UIDocker | null, reverse: boolean, completeDo: unknown): void {
    if (!reverse) {
      this.OnDockOut();
      if (this._window) this._window.touchable = true;
    } else if (completeDo === DockCompleteDo.Hide) {
      this.visible = false;
    } else if (completeDo === DockCompleteDo.Close) {
      this._close();
    }
  }

  /** What the dialog asked of park and host for as long as it is open. */
  private _withdraw(): void {
    if (this.onSceneState() !== undefined) parkVisibilitySlot.use.removeState(this.dlgName);
    this.cancelBanner(`${this.dlgName}'s close`);
  }

  private _close(): void {
    try {
      if (this.visible) {
        this.window.visible = false;
        DlgMgr.checkUserInfoBtn(`${this.dlgName}.close`);
        this.OnVisible(false);
      }
      DlgMgr._internal_removeDlg(this);
      this.OnClose();
      if (!this.forbidWxUserBtn) this.unbindWxUserBtn();
    } finally {
      this._release();
    }
  }

  /** Ends a dialog that has never stood. */
  private _abandon(): void {
    DlgMgr._internal_removeDlg(this);
    this._release();
  }

  private _release(): void {
    try {
      this._b_destroy();
    } finally {
      // Whatever a part of the screen does at its end, neither window nor dimmer may stay over the game.
      this._status = DlgStatus.Closed;
      if (this._window) this._window = DlgMgr.disposeWindow(this._window);
      if (this._fit) UiRoot.inst._removeFollower(this._fit);
      this._initEvent = null;
      this._bg?.dispose();
      this._bg = null;
    }
  }

  // Effects.

  /** Puts an effect on the whole window that the effects of its objects can work with. */
  addEnvCom<C extends NodeComponent & { addOpCom(com: NodeComponent): void }>(
    type: new () => C,
    ...initArgs: unknown[]
  ): C {
    const env = this.window.displayObject.addCom(type, ...initArgs);
    for (const com of this._customUIList ?? []) env.addOpCom(com);
    return env;
  }

  /** Called while the window is being built, for every effect that its package names. */
  addCustomUI(_ui: GObject, com: NodeComponent): void {
    this._customUIList ??= [];
    this._customUIList.push(com);
  }

  /** Fills a component with pictures that take turns; `frequency` is the seconds for which each shows. */
  applyFrameAnim(root: GComponent, icons: string[] | null | undefined, frequency?: number): void {
    if (!icons?.length) return;
    const frames = icons.map((url) => {
      const frame = root.addChild(new UiLoader());
      frame.visible = false;
      frame.fit = 'stretch';
      frame.setSize(root.width, root.height);
      frame.url = url;
      return frame;
    });
    frames[0].visible = true;
    if (frames.length === 1) return;
    let shown = 0;
    const seconds = toNumber(frequency);
    this.addEndlessTimer(seconds > 0 ? seconds : usualFrameTime, () => {
      frames[shown].visible = false;
      shown = (shown + 1) % frames.length;
      frames[shown].visible = true;
    });
  }

  // The build.

  /** Called with the dialog when it stands. */
  set __initback(callback: ((dlg: DlgBase) => unknown) | null | undefined) {
    if (!callback) return;
    this._initEvent ??= new FreeList();
    this._initEvent.push(callback);
  }

  _init(): void {
    const { _packageName: name, _packagePath: path, _assets: resources } = this;
    if (!name || !path || !resources?.length) {
      this._realInit();
      return;
    }
    xlaya.execute('Dlg._Init', () => {
      UILoader.me.preparePack({ name, path, resources }, this._packCame, this, true);
    });
  }

  private _packCame(_pack: unknown, ready: boolean): void {
    if (ready) {
      this._realInit();
    } else if (!this.closed) {
      console.log('dlg package failed', this.dlgName, this._packagePath);
      noticeSlot.use.littleTip(ttt('打开界面失败，请检查网络状态！'));
    }
  }

  private _realInit(): void {
    xlaya.execute('Dlg._realInit', () => {
      try {
        this._build();
      } catch (error) {
        // Half a screen would be found again and again, and never open.
        this._breakOff();
        throw error;
      }
    });
  }

  private _breakOff(): void {
    if (this.valid) {
      this._withdraw();
      this._close();
    } else if (!this.closed) {
      this._abandon();
    }
  }

  private _build(): void {
    if (this.closed) return;
    if (AppSetting.isTest && Platform.isLayaIDE) console.log('>Dlg', this.dlgName);
    this._createWindow();
    this._createDimmer();
    this.OnInit();
    if (this.closed) return;
    this._status = DlgStatus.Inited;
    if (this.visible) this._appear();
    if (this.valid) this._applyOcclusion();
    this._tellWaiting();
    if (!this.valid) return;
    this._wireSystemCtrls();
    // The second bit hides the whole park.
    PictureWait.hold(this.window, !((this.onSceneState() ?? 0) & 2), () => this._come());
  }

  private _createWindow(): void {
    const packageName = UILoader.me.getPackageFullname(this._packageName);
    if (this._packagePath) UILoader.me.addPackage(packageName, this._packagePath);
    UIPackage.customUICollector = this;
    let window: GComponent | null | undefined;
    try {
      window = UIPackage.createObject(packageName, this.dlgName)?.asCom;
    } finally {
      UIPackage.customUICollector = null;
    }
    if (!window) throw new Error(`The package ${packageName} has no component ${this.dlgName}`);
    window.name = this.dlgName;
    const { inst: root } = UiRoot;
    this._window = DlgMgr.getLayerRoot(this.layer).addChild(window);
    const { leastHeight = 0 } = UIPackage.getPlan(packageName, this.dlgName)!.def;
    const scale = Math.min(1, root.height / leastHeight);
    window.setScale(scale, scale);
    window.setSize(root.width / scale, root.height / scale);
    window.setXY(0, 0);
    // By what the screen has changed, so that room made for a notch stays.
    this._fit = new FollowRule(window, root, { x: 'stretch', y: 'stretch' });
    this._b_init(window);
  }

  private _createDimmer(): void {
    const alpha = this.OnGetBGAlpha();
    if (!(alpha > 0)) return;
    const { window } = this;
    const layer = DlgMgr.getLayerRoot(this.layer);
    this._bg = layer.addChildAt(new UiGraph(), layer.getChildIndex(window));
    this._bg.setXY(-window.width, -window.height);
    this._bg.setSize(3 * window.width, 3 * window.height);
    this._bg.drawRect(0, dimmerColour, dimmerColour);
    this._bg.alpha = alpha;
    window.opaque = false;
  }

  private _appear(): void {
    DlgMgr.checkUserInfoBtn(`${this.dlgName}.init`);
    this.applyBanner(null, `${this.dlgName}'s init`);
    this.OnVisible(true);
  }

  private _come(): void {
    if (!this.valid) return;
    this._cameAt = frameClock.now;
    this._coverPark();
    // Guides only point, and boxes take care of themselves.
    if (this._layer < DlgLayer.Topest && this._isUnderFinger) this._restFinger();
    for (const begin of this._whenSeen.splice(0)) begin();
  }

  /** While there is nothing to be seen in its place, the park stays. */
  private _coverPark(): void {
    if (!this.valid || !this.visible || this._isLeaving) return;
    const state = this.onSceneState();
    if (state !== undefined) parkVisibilitySlot.use.pushState({ dlgName: this.dlgName, state });
  }

  private _applyOcclusion(): void {
    for (const rule of Occlude.getOccUIList(this.dlgName) ?? []) Occlude.applyUIOcc(this.GetUIChild(rule.name), rule);
  }

  private _tellWaiting(): void {
    this._initEvent?.foreach_safe((callback) => {
      callback(this);
      return !this.closed;
    });
    this._initEvent?.clear();
  }

  private _wireSystemCtrls(): void {
    const { window } = this;
    window.findChild(SystemCtrl.CloseButton)?.onClick(this, this.Close);
    if (this.OnBgClickClose()) this.leaveBy(this._bg ?? window.findChild(SystemCtrl.Black), this.Close);
    window.findChild(SystemCtrl.HelpButton)?.onClick(this, this.OnHelp);
  }
}
