import { EventDelegate } from '../foundation/EventDelegate';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { Point } from '../foundation/geometry';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';

const here = new Point();
const origin = new Point();

/** Takes a point of the root's own space into the one in which the children of a component below it are placed. */
function intoContent(component: GComponent, root: GObject, point: Point): Point {
  const { parent, displayObject } = component;
  if (component === root || !parent) return point;
  intoContent(parent, root, point);
  parent._ownToContent(point);
  return displayObject._fromParent(point);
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
    this.localX = this._toLocal(x, this.y).x;
  }

  get y(): number {
    this._sprite.localToGlobal(0, 0, here);
    return here.y - this.rootSprite.localToGlobal(0, 0, origin).y;
  }

  set y(y: number) {
    this.localY = this._toLocal(this.x, y).y;
  }

  get position(): Point {
    return new Point(this.x, this.y);
  }

  set position({ x, y }: { x: number; y: number }) {
    this.setPosition(x, y);
  }

  setPosition(x: number, y: number): void {
    const local = this._toLocal(x, y);
    this.setLocalPosition(local.x, local.y);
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

  private _toLocal(x: number, y: number): Point {
    const { parent } = this._sprite;
    if (!parent) return here.setTo(x, y);
    const { rootSprite: root } = this;
    return intoContent(parent, root, here.setTo(x + root.x - root.left, y + root.y - root.top));
  }

  private _spans(x: number, y: number): boolean {
    return x >= 0 && x < this.width && y >= 0 && y < this.height;
  }
}
