import type { Listener } from '../../foundation/EventDispatcher';
import { random } from '../../foundation/random';
import { TimerServer } from '../../foundation/TimerServer';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { UIPackage } from '../../kit/UIPackage';
import { UVec2 } from '../UVec2';
import { NotifyMgr } from './NotifyMgr';

/** Name of the marker among the children of the object that bears it. */
export const elmName = '__sys_Notify_Elm_#$%';

/** The top right corner; the marker's pivot keeps it inside. */
const defaultPos = new UVec2(1, 0, 0, 0);

/** Seconds from a change to the marker that shows it: some time between these, so that not all come at once. */
const delay = { least: 0.5, spread: 0.5 };

/**
 * One red dot. It shows when its own check or any node below it says so; asked only when a marker needs the answer, which
 * then holds until the node is invalidated.
 */
export class NotifyNode {
  private _shouldNotice: boolean | null = null;
  private _inNotice = false;
  private _ui: GComponent | null = null;
  private _pos: UVec2 | null = null;
  private _parent: NotifyNode | null = null;
  private _children: NotifyNode[] = [];
  private _synUITimer: number | null = null;

  /** `urlGet` gives the marker's address, anew each time. */
  constructor(
    readonly id: number,
    private readonly _urlGet: () => string,
    private readonly _thisObj?: unknown,
    private readonly _checkFunc?: Listener | null,
    private readonly _args?: unknown,
  ) {}

  /** The object that bears the marker. */
  get ui(): GObject | null {
    return this._ui;
  }

  get numChildren(): number {
    return this._children.length;
  }

  /** Takes the node from wherever it hung before. */
  addChild(node: NotifyNode): void {
    if (node._parent === this) return;
    node._parent?.rmvChild(node);
    node._parent = this;
    this._children.push(node);
  }

  rmvChild(node: NotifyNode): void {
    if (node._parent !== this) return;
    this._children = this._children.filter((child) => child !== node);
    node._parent = null;
  }

  /** The answer may have changed, and with it those of all nodes above. */
  invalid(): void {
    this._shouldNotice = null;
    this._parent?.invalid();
    this._synUITimer ??= TimerServer.me.delay(delay.least + random() * delay.spread, this, this._synUI);
  }

  /** Moves the marker to that object, or away from all. */
  setUI(ui: GObject | null, pos: UVec2 | null = null): void {
    this._pos = pos;
    if (this._ui) {
      this._inNotice = false;
      NotifyNode.synNotifyElm(false, this._ui, this._urlGet);
    }
    this._ui = ui?.asCom ?? null;
    this._synUI();
  }

  /** Puts a marker on an object, or takes it off. */
  static synNotifyElm(show: boolean, ui: GComponent | null, urlGet: () => string, pos?: UVec2 | null): void {
    if (!ui) return;
    let marker = ui.findChild(elmName);
    const url = urlGet();
    if (marker && (!show || marker.address !== url)) {
      marker.dispose();
      marker = null;
    }
    if (!show) return;
    marker ??= createMarker(url);
    if (!marker) return;
    ui.addChild(marker);
    const { x, y } = UVec2.absPos(pos ?? defaultPos, ui.width, ui.height);
    marker.setXY(x, y);
  }

  private _synUI(): void {
    this._synUITimer = TimerServer.me.destroy(this._synUITimer);
    if (!this._ui) return;
    const show = this._shouldNotify();
    if (show === this._inNotice && !(show && this._looksOld())) return;
    this._inNotice = show;
    NotifyNode.synNotifyElm(show, this._ui, this._urlGet, this._pos);
  }

  private _looksOld(): boolean {
    const shown = this._ui?.findChild(elmName)?.address;
    const wanted = this._urlGet();
    return Boolean(shown && wanted) && shown !== wanted;
  }

  private _shouldNotify(): boolean {
    if (!NotifyMgr.me.enable) return false;
    this._shouldNotice ??=
      Boolean(this._checkFunc?.call(this._thisObj, this._args)) ||
      this._children.some((child) => child._shouldNotify());
    return this._shouldNotice;
  }
}

function createMarker(url: string): GObject | null {
  const marker = UIPackage.createObjectFromURL(url);
  if (!marker) return null;
  marker.name = elmName;
  marker.setPivot(1.2, -0.2, true);
  return marker;
}
