import { EventDelegate } from '../foundation/EventDelegate';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { Point } from '../foundation/geometry';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';

const here = new Point();
const origin = new Point();

/** From the stage to the space in which the component's children are placed. */
function stageToContent(parent: GComponent, x: number, y: number, out: Point): Point {
  parent.globalToLocal(x, y, out);
  return out.setTo(out.x + parent.x - parent.left, out.y + parent.y - parent.top);
}

/**
 * A display object that is placed in its parent ("local") and in the whole scene, which is measured from the origin of the
 * scene's root. It keeps no numbers of its own.
 */
export abstract class PlacedObject extends EventDispatcher {
  protected _sprite!: GObject;
  private _posDelegate: EventDelegate | null = null;

  get sprite(): GObject {
    return this._sprite;
  }

  abstract get rootSprite(): GObject;

  get name(): string {
    return this._sprite.name;
  }

  set name(name: string) {
    this._sprite.name = name;
  }

  get localX(): number {
    return this._sprite.x;
  }

  set localX(x: number) {
    if (x === this._sprite.x) return;
    this._sprite.x = x;
    this._posDelegate?.execute(true, false);
  }

  get localY(): number {
    return this._sprite.y;
  }

  set localY(y: number) {
    if (y === this._sprite.y) return;
    this._sprite.y = y;
    this._posDelegate?.execute(false, true);
  }

  get localPosition(): Point {
    return new Point(this._sprite.x, this._sprite.y);
  }

  set localPosition({ x, y }: { x: number; y: number }) {
    this.setLocalPosition(x, y);
  }

  /** Tells of both coordinates, whichever has changed. */
  setLocalPosition(x: number, y: number): void {
    if (x === this._sprite.x && y === this._sprite.y) return;
    this._sprite.setXY(x, y);
    this._posDelegate?.execute(true, true);
  }

  get x(): number {
    this._sprite.localToGlobal(0, 0, here);
    return here.x - this.rootSprite.localToGlobal(0, 0, origin).x;
  }

  set x(x: number) {
    const { parent } = this._sprite;
    if (!parent) {
      this.localX = x;
      return;
    }
    this.rootSprite.localToGlobal(0, 0, origin);
    this._sprite.localToGlobal(0, 0, here);
    this.localX = stageToContent(parent, origin.x + x, here.y, here).x;
  }

  get y(): number {
    this._sprite.localToGlobal(0, 0, here);
    return here.y - this.rootSprite.localToGlobal(0, 0, origin).y;
  }

  set y(y: number) {
    const { parent } = this._sprite;
    if (!parent) {
      this.localY = y;
      return;
    }
    this.rootSprite.localToGlobal(0, 0, origin);
    this._sprite.localToGlobal(0, 0, here);
    this.localY = stageToContent(parent, here.x, origin.y + y, here).y;
  }

  get position(): Point {
    return new Point(this.x, this.y);
  }

  set position({ x, y }: { x: number; y: number }) {
    this.setPosition(x, y);
  }

  setPosition(x: number, y: number): void {
    const { parent } = this._sprite;
    if (parent) {
      this.rootSprite.localToGlobal(x, y, here);
      stageToContent(parent, here.x, here.y, here);
      this.setLocalPosition(here.x, here.y);
    } else {
      this.setLocalPosition(x, y);
    }
  }

  /** Logical size: what is hit, and where the feet are when things are sorted by depth. */
  get width(): number {
    return this._sprite.width;
  }

  set width(width: number) {
    if (width !== this._sprite.width) this._sprite.width = width;
  }

  get height(): number {
    return this._sprite.height;
  }

  set height(height: number) {
    if (height !== this._sprite.height) this._sprite.height = height;
  }

  setSize(width: number, height: number): void {
    if (width !== this._sprite.width || height !== this._sprite.height) this._sprite.setSize(width, height);
  }

  get localRotation(): number {
    return this._sprite.rotation;
  }

  set localRotation(degrees: number) {
    this._sprite.rotation = degrees;
  }

  get localScaleX(): number {
    return this._sprite.scaleX;
  }

  set localScaleX(x: number) {
    this._sprite.scaleX = x;
  }

  get localScaleY(): number {
    return this._sprite.scaleY;
  }

  set localScaleY(y: number) {
    this._sprite.scaleY = y;
  }

  get localScale(): Point {
    return new Point(this._sprite.scaleX, this._sprite.scaleY);
  }

  set localScale({ x, y }: { x: number; y: number }) {
    this.setLocalScale(x, y);
  }

  setLocalScale(x: number, y: number): void {
    this._sprite.setScale(x, y);
  }

  /** Whether a point of the parent's space lies in the rectangle; scale and rotation don't count. */
  ptInLocalRect(x: number, y: number): boolean {
    return this._spans(x - this.localX, y - this.localY);
  }

  /** The same for a point of the scene. */
  ptInRect(x: number, y: number): boolean {
    return this._spans(x - this.x, y - this.y);
  }

  /** Calls back with (xChanged, yChanged) when the place in the parent changes. Moves of anything above are not told. */
  addPosChangeCallback(callback: Listener, thisObj: unknown, duplicated = false): void {
    this._posDelegate ??= EventDelegate.create();
    if (duplicated) this._posDelegate.add(thisObj, callback);
    else this._posDelegate.addIfNotExist(thisObj, callback);
  }

  removePosChangeCallback(callback: Listener, thisObj: unknown): void {
    this._posDelegate?.remove(thisObj, callback);
  }

  hasPosChangeCallback(callback: Listener, thisObj: unknown): boolean {
    return (this._posDelegate?.exist(thisObj, callback) ?? 0) > 0;
  }

  protected _clearPosChangeCallbacks(): void {
    this._posDelegate = EventDelegate.gabage(this._posDelegate);
  }

  private _spans(x: number, y: number): boolean {
    return x >= 0 && x < this.width && y >= 0 && y < this.height;
  }
}
