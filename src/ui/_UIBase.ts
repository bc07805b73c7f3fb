import type { Sprite } from '../engine/tree/Sprite';
import { arrays } from '../foundation/ferrun/arrays';
import { FreeList } from '../foundation/ferrun/FreeList';
import { Point } from '../foundation/geometry';
import { Controller } from '../kit/Controller';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { UIPackage } from '../kit/UIPackage';
import { NotifyMgr } from './notify/NotifyMgr';
import { QuietTime } from './QuietTime';
import { type Binding3D, guideSlot, layer3DSlot, type Object3D, openWidgetSlot } from './services';
import { UILookup } from './UILookup';
import { mainPackage, UIWrapperUtil } from './UIWrapperUtil';
import { UVec2, type UVec2Like } from './UVec2';
import { BonesAnim } from './widgets/BonesAnim';
import { TouchMgr } from './widgets/TouchMgr';

/** Logic around one UI object, as its owner sees it. */
export interface UIWrapper {
  init(root: GObject, args?: unknown[]): void;
  destroy(): void;
  // biome-ignore lint/suspicious/noExplicitAny: each wrapper has arguments of its own
  onInit(...args: any[]): void;
}

type Bound<Id> = { id: Id; target: GObject };

/**
 * Drives one UI object and owns all that it creates on the way, down to the red dots and the particles over its buttons.
 * Dialogs, wrappers and the components of the scene derive from it.
 */
export class _UIBase extends UILookup {
  private _openWdgs: object[] | null = null;
  private _ui_wrappers: FreeList<UIWrapper> | null = null;
  private _notifyNodes: Bound<number>[] | null = null;
  private _guideBtns: Bound<string | number>[] | null = null;
  private _ui_loadedObjects: GObject[] | null = null;
  private _ui3ds: FreeList<Binding3D> | null = null;
  private _bonesAnims: BonesAnim[] | null = null;
  private _touchEndComs: GObject[] | null = null;

  _b_init(root: GObject): void {
    this._b_root = root;
    this._b_rootCom = root.asCom;
  }

  /** Ends all that is owned, always in this order; the root itself lives on. */
  _b_destroy(): void {
    this.clearAllTimers();
    this.clearAllTweens();
    this.clearAllEvents();
    this.clearAllDelegates();
    this.clearAllOpenWidgets();
    this.clearAllUIWrappers();
    this.clearAllNotifyNodes();
    this.clearAllGuideBtns();
    this._recycleLoadedObjects();
    this.clearAllObj3dBinds();
    this.clearAllBonesAnims();
    this._clearTouchEndListeners();
    this._b_rootCom = null;
    this._b_root = null;
  }

  /** The driven object; there is one from `_b_init` to `_b_destroy`. */
  get b_root(): GObject {
    return this._b_root as GObject;
  }

  /** The same when it is a component. */
  get b_root_com(): GComponent | null {
    return this._b_rootCom;
  }

  // Objects and their wrappers.

  /** A new object that belongs to the caller. */
  loadUI(assetName: string, packageName?: string | null): GObject | null {
    return UIPackage.createObject(packageName || mainPackage, assetName);
  }

  loadUIComp(assetName: string, packageName?: string | null): GComponent | null {
    const object = this.loadUI(assetName, packageName);
    if (object && !object.asCom) object.dispose();
    return object?.asCom ?? null;
  }

  /** Wraps an object of the pool, which gets it back in the end. The caller places it. */
  loadAndWrapUI<W extends UIWrapper>(
    type: new () => W,
    assetName: string,
    packageName?: string | null,
    ...args: Parameters<W['onInit']>
  ): W | null {
    const object = UIWrapperUtil.getObject(assetName, packageName);
    if (!object) return null;
    this._ui_loadedObjects ??= [];
    this._ui_loadedObjects.push(object);
    return this.wrapUI(type, object, ...args);
  }

  /** Puts logic around an object, or the direct child of that name. The arguments go to its `onInit`. */
  wrapUI<W extends UIWrapper>(
    type: new () => W,
    target: GObject | string | null,
    ...args: Parameters<W['onInit']>
  ): W | null {
    const object = this._GetChild(target);
    if (!object) return null;
    const wrapper = new type();
    this._ui_wrappers ??= new FreeList();
    this._ui_wrappers.push(wrapper);
    wrapper.init(object, args);
    return wrapper;
  }

  /**
   * Fills a page of the root's controller once: now if it shows, otherwise while the player looks at another one, or at the latest
   * when he turns to it. A screen opens sooner without its other pages.
   */
  fillPage(controller: string, page: string, fill: () => void): void {
    const pages = this._b_rootCom!.getController(controller)!;
    let isFilled = false;
    const fillOnce = () => {
      if (isFilled || !this._b_root) return;
      isFilled = true;
      fill();
    };
    const look = () => {
      if (pages.pageName === page) fillOnce();
    };
    this.addEvent(pages, Controller.CHANGED, look);
    look();
    if (!isFilled) QuietTime.use(fillOnce);
  }

  unwrapUI(wrapper: UIWrapper | null | undefined): null {
    if (wrapper) {
      this._ui_wrappers?.remove(wrapper);
      wrapper.destroy();
    }
    return null;
  }

  clearAllUIWrappers(): void {
    this._ui_wrappers?.foreach_safe((wrapper) => wrapper.destroy());
    this._ui_wrappers?.clear();
  }

  /** Spreads an object between two corners of its parent, or of the root. */
  anchorUI(object: GObject, leftTop: UVec2Like, rightBottom: UVec2Like, parent: GObject = this.b_root): void {
    const { x: left, y: top } = UVec2.absPos(leftTop, parent.width, parent.height, corner);
    const { x: right, y: bottom } = UVec2.absPos(rightBottom, parent.width, parent.height, corner);
    object.setXY(left, top);
    object.setSize(right - left, bottom - top, true);
  }

  /** Whether the object is drawn once and shown as a picture from then on. */
  static CacheIt(object: GObject, cache: boolean): void {
    object.displayObject.cacheAs = cache ? 'bitmap' : 'none';
  }

  CacheIt(target: GObject | string, cache: boolean, parent?: GObject | string | null): void {
    const object = typeof target === 'string' ? this.GetUIChild(target, parent) : target;
    if (object) _UIBase.CacheIt(object, cache);
    else console.error('对象不存在', target);
  }

  private _recycleLoadedObjects(): void {
    const objects = this._ui_loadedObjects;
    this._ui_loadedObjects = null;
    for (const object of objects ?? []) UIWrapperUtil.recycleObject(object);
  }

  // Red dots, and targets of the guides.

  /** Shows the red dot of that node on the object: at its top right corner, or at a place inside it. */
  bindNode(id: number, target: GObject, place?: UVec2): void {
    this._notifyNodes = withBound(this._notifyNodes, id, target);
    NotifyMgr.me.bindNode(id, target, place);
  }

  clearAllNotifyNodes(): void {
    const nodes = this._notifyNodes;
    this._notifyNodes = null;
    for (const { id, target } of nodes ?? []) NotifyMgr.me.unbindNode(id, target);
  }

  /** Lets guides point at the object. An id that is bound already keeps its target. */
  bindGuide(id: string | number, target: GObject): void {
    this._guideBtns = withBound(this._guideBtns, id, target);
    guideSlot.use.bindBtn(id, target);
  }

  clearAllGuideBtns(): void {
    const targets = this._guideBtns;
    this._guideBtns = null;
    for (const { id, target } of targets ?? []) guideSlot.use.unbindBtn(id, target);
  }

  // Widgets that the host draws for us.

  keepOpenWidget<W extends object | null | undefined>(widget: W): W {
    if (widget) {
      this._openWdgs ??= [];
      this._openWdgs.push(widget);
    }
    return widget;
  }

  removeOpenWidget(widget: object | null | undefined): null {
    if (widget) {
      arrays.remove(this._openWdgs, widget);
      openWidgetSlot.use.removeWidget(widget);
    }
    return null;
  }

  clearAllOpenWidgets(): void {
    const widgets = this._openWdgs;
    this._openWdgs = null;
    for (const widget of widgets ?? []) openWidgetSlot.use.removeWidget(widget);
  }

  // 3D objects over the screen.

  /** Shows a 3D object at the place of a UI object. `track` "" places it once; without it, it follows. */
  bindObj3D(target: GObject | string, object: Object3D, hold?: boolean, track?: string): Binding3D {
    const ui = this._GetChild(target)!;
    const layer = layer3DSlot.use;
    if (!object.scene) object.putInScene(layer.createScene(ui.displayObject));
    const binding = layer.bind(ui, object, track, hold);
    this._ui3ds ??= new FreeList();
    this._ui3ds.push(binding);
    return binding;
  }

  /** Ends a binding, found by itself or by either of its objects. Answers the 3D object when that lives on. */
  unbindObj3D(target: Binding3D | Object3D | GObject | string, destroyObject = false): Object3D | null {
    const binding = this._findBind(target);
    if (!binding) return null;
    this._ui3ds!.remove(binding);
    if (destroyObject) binding.hold = true;
    const kept = binding.hold ? null : binding.obj3D;
    layer3DSlot.use.unbind(binding);
    return kept;
  }

  getBindObj3D(target: Binding3D | GObject | string): Object3D | null {
    return this._findBind(target)?.obj3D ?? null;
  }

  clearAllObj3dBinds(): void {
    for (let binding = this._ui3ds?.pop(); binding; binding = this._ui3ds?.pop()) layer3DSlot.use.unbind(binding);
  }

  /**
   * Plays a particle effect over an object, for so many seconds or its own length. `done` runs exactly once: when the
   * effect has ended, or when it is cut short because its owner ends.
   */
  playParticle(
    name: string,
    target: GObject | string,
    offset?: { x: number; y: number } | null,
    duration?: number,
    done?: (() => void) | null,
    track = '',
    caller?: unknown,
  ): Binding3D | null {
    if (!layer3DSlot.filled) {
      done?.call(caller);
      return null;
    }
    const effect = layer3DSlot.use.createEffect(name, duration, (ended) => {
      this.unbindObj3D(ended);
      done?.call(caller);
    });
    const binding = this.bindObj3D(target, effect, undefined, track);
    return offset ? binding.setOffset(offset.x, offset.y) : binding;
  }

  private _findBind(target: Binding3D | Object3D | GObject | string): Binding3D | undefined {
    const ui = typeof target === 'string' ? this._GetChild(target) : target;
    return this._ui3ds?.findFirstIf((one) => one === ui || one.objUI === ui || one.obj3D === ui);
  }

  // Figures.

  /** Shows a rig in that node. In `animMode` 1 and 2 the skins of its slots can be changed. */
  loadBonesAnim(url: string, parent: Sprite, animMode = 0): BonesAnim {
    const anim = new BonesAnim();
    anim.load(url, animMode);
    this._bonesAnims ??= [];
    this._bonesAnims.push(anim);
    return parent.addChild(anim);
  }

  clearAllBonesAnims(): void {
    const anims = this._bonesAnims;
    this._bonesAnims = null;
    for (const anim of anims ?? []) anim.clear();
  }

  // Touches whose end the host itself reports: some of its functions may only be called from there.

  addTouchEndListeners(target: GObject, callback: () => void): void {
    this._touchEndComs ??= [];
    this._touchEndComs.push(target);
    TouchMgr.me.registerListeners(target, callback);
  }

  private _clearTouchEndListeners(): void {
    const targets = this._touchEndComs;
    this._touchEndComs = null;
    for (const target of targets ?? []) TouchMgr.me.unRegisterListeners(target);
  }
}

function withBound<Id>(list: Bound<Id>[] | null, id: Id, target: GObject): Bound<Id>[] {
  const bound = list ?? [];
  if (!bound.some((one) => one.id === id && one.target === target)) bound.push({ id, target });
  return bound;
}

const corner = new Point();
