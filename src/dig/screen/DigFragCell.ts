import { type EaseFunction, ease } from '../../engine/time/ease';
import type { Point } from '../../foundation/geometry';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { Transition } from '../../kit/Transition';
import { UIPackage } from '../../kit/UIPackage';
import type { UiLoader } from '../../kit/UiLoader';
import { type SelfTween, TweenMgr } from '../../ui/effects/TweenMgr';
import { ColorUtil } from '../../ui/widgets/ColorUtil';
import { DragManager } from '../../ui/widgets/DragManager';
import { handleOffsetY } from '../board';

type Fit = UiLoader['fit'];
/** How the sand lies before a find. */
export type DigSand = 'thing' | 'bone' | 'otherBone' | 'lying' | 'standing';

/** The picture of one object on the dig board. Its place is the middle of the cells that it covers. */
export class DigFragCell {
  readonly root: GComponent;
  private readonly _icon: UiLoader;
  private readonly _light: UiLoader;
  private readonly _scale: Transition | null;
  private readonly _shake: Transition | null;
  /** Where the picture rests. */
  private readonly _restY: number;
  private _offsetY = 0;
  private _lift: SelfTween | null = null;

  /** `autoSize` shows the picture as large as it is; otherwise it is fitted into the size that it gets. */
  constructor(parent: GComponent, url: string, autoSize = true, fit: Fit = 'none') {
    this.root = parent.addChild(UIPackage.createObject('GameUI', 'DigFragCell')!.asCom!);
    this._icon = this.root.getChild('icon')!.asLoader!;
    this._light = this.root.getChild('light')!.asLoader!;
    this._light.visible = false;
    this._scale = this.root.getTransition('scale');
    this._shake = this.root.getTransition('shake');
    this._restY = this._icon.y;
    this.reset(url, autoSize, fit);
  }

  reset(url: string, autoSize = true, fit: Fit = 'none', parent?: GComponent): void {
    this._icon.fit = autoSize ? 'size' : fit;
    this._icon.url = url;
    if (parent) this.changeParent(parent);
  }

  /** Ends its motions; the root goes with whatever it lies on. */
  dispose(): void {
    this._scale?.stop();
    this._shake?.stop();
    if (this._lift) TweenMgr.recycle(this._lift);
    this._lift = null;
  }

  /** As large as what there is to see. */
  get picture(): GObject {
    return this._icon;
  }

  // Place and size: those of the root, and of the picture in it.

  get x(): number {
    return this.root.x;
  }

  set x(x: number) {
    this.root.x = x;
  }

  get y(): number {
    return this.root.y;
  }

  set y(y: number) {
    this.root.y = y;
  }

  /** The picture's top left corner on the stage. */
  get loaderXY(): Point {
    const { pivotX, pivotY, width, height } = this._icon;
    return this._icon.localToGlobal(-pivotX * width, -pivotY * height);
  }

  get loaderX(): number {
    return this.loaderXY.x;
  }

  get loaderY(): number {
    return this.loaderXY.y;
  }

  get width(): number {
    return this._icon.width;
  }

  set width(width: number) {
    this._icon.width = width;
  }

  get height(): number {
    return this._icon.height;
  }

  set height(height: number) {
    this._icon.height = height;
  }

  setSize(width: number, height: number): void {
    this._icon.setSize(width, height);
  }

  get scaleX(): number {
    return this.root.scaleX;
  }

  set scaleX(scale: number) {
    this.root.scaleX = scale;
  }

  get scaleY(): number {
    return this.root.scaleY;
  }

  set scaleY(scale: number) {
    this.root.scaleY = scale;
  }

  get loaderScaleX(): number {
    return this._icon.scaleX;
  }

  set loaderScaleX(scale: number) {
    this._icon.scaleX = scale;
  }

  get loaderScaleY(): number {
    return this._icon.scaleY;
  }

  set loaderScaleY(scale: number) {
    this._icon.scaleY = scale;
  }

  /** Of the picture, in degrees. */
  get rotation(): number {
    return this._icon.rotation;
  }

  set rotation(degrees: number) {
    this._icon.rotation = degrees;
  }

  get visible(): boolean {
    return this.root.visible;
  }

  set visible(visible: boolean) {
    this.root.visible = visible;
  }

  get alpha(): number {
    return this.root.alpha;
  }

  set alpha(alpha: number) {
    this.root.alpha = alpha;
  }

  // Where it hangs.

  get parent(): GComponent | null {
    return this.root.parent;
  }

  /** x and y keep their numbers: whoever moves it converts the place. Without an index it comes on top. */
  changeParent(parent: GComponent, index = 0): void {
    this.root.removeFromParent();
    if (index) parent.addChildAt(this.root, index);
    else parent.addChild(this.root);
  }

  parentIndex(): number {
    return this.parent?.getChildIndex(this.root) ?? -1;
  }

  /** Loose sand of that layer of the ground lies before it. */
  bury(layer: number, sand: DigSand): void {
    this.root.getController('layer')!.pageName = String(layer);
    this.root.getController('sand')!.pageName = sand;
  }

  /** It is out of the ground. */
  unearth(): void {
    this.root.getController('sand')!.pageName = 'none';
  }

  startDrag(_touchId?: number): void {
    DragManager.inst.startDrag(this.root);
  }

  stopDrag(): void {
    DragManager.inst.stopDrag();
  }

  // Looks and motions.

  /** "#rrggbb". */
  changeColor(colour: string): void {
    ColorUtil.setWidgetColor(this._icon, colour);
  }

  resetColor(): void {
    ColorUtil.applyWidgetDefaultColor(this._icon);
  }

  /** Where the last lift or drop of the picture leads. */
  get offsetY(): number {
    return this._offsetY;
  }

  /** `time` in milliseconds. */
  loaderUp(y = handleOffsetY, time = 200): void {
    this._moveIcon(y, time, ease.quadOut);
  }

  loaderDown(y = this._restY, time = 200): void {
    this._moveIcon(y, time, ease.quadIn);
  }

  scaleTrans(): void {
    this._scale?.play();
  }

  shakeTrans(): void {
    this._shake?.play();
  }

  /** Nothing puts it out again. */
  showLight(): void {
    this._light.visible = true;
  }

  private _moveIcon(y: number, time: number, curve: EaseFunction): void {
    this._offsetY = y;
    const done = () => {
      this._lift = null;
    };
    this._lift = this._lift?.reset(this._icon, done) ?? TweenMgr.get(this._icon, done);
    this._lift.to({ y }, time, curve).start();
  }
}
