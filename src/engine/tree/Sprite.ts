import { Point, Rectangle } from '../../foundation/geometry';
import { Container, Graphics } from '../pixi';
import { type ColourMatrix, colourFilters } from './colourFilters';
import { Node } from './Node';

export type { ColourMatrix } from './colourFilters';

const radians = Math.PI / 180;

/** A node that is drawn. Its pixi container only draws; place, size and touch are the game's own rules. */
export class Sprite extends Node {
  /**
   * The pixi object below; drawings may be added to it, children of the tree may not. Drawings added before the first
   * child lie below all children.
   */
  readonly view: Container;

  private _scaleX = 1;
  private _scaleY = 1;
  private _rotation = 0;
  private _pivotX = 0;
  private _pivotY = 0;
  private _alpha = 1;
  private _visible = true;
  private _clip: Rectangle | null = null;
  private _clipMask: Graphics | null = null;
  private _filters: readonly ColourMatrix[] | null = null;
  private _cacheAs: 'none' | 'bitmap' = 'none';
  protected _width = 0;
  protected _height = 0;

  /** Off: neither the node nor anything below it takes presses. */
  touchable = true;
  /** On: the whole rectangle of width and height takes presses; off: only what lies in it does. */
  opaque = false;

  /** A node that shows a single picture can be that pixi object itself, which saves a container. */
  constructor(view: Container = new Container()) {
    super();
    view.allowChildren = true;
    this.view = view;
  }

  get x(): number {
    return this.view.position.x;
  }

  set x(x: number) {
    this.view.position.x = x;
  }

  get y(): number {
    return this.view.position.y;
  }

  set y(y: number) {
    this.view.position.y = y;
  }

  pos(x: number, y: number): this {
    this.view.position.set(x, y);
    return this;
  }

  get scaleX(): number {
    return this._scaleX;
  }

  set scaleX(x: number) {
    this._scaleX = x;
    this.view.scale.x = x;
  }

  get scaleY(): number {
    return this._scaleY;
  }

  set scaleY(y: number) {
    this._scaleY = y;
    this.view.scale.y = y;
  }

  scale(x: number, y: number): this {
    this._scaleX = x;
    this._scaleY = y;
    this.view.scale.set(x, y);
    return this;
  }

  /** Degrees, clockwise. */
  get rotation(): number {
    return this._rotation;
  }

  set rotation(degrees: number) {
    this._rotation = degrees;
    this.view.rotation = degrees * radians;
  }

  /** The point of the node's own space that x and y place and about which it turns and scales. */
  get pivotX(): number {
    return this._pivotX;
  }

  set pivotX(x: number) {
    this.pivot(x, this._pivotY);
  }

  get pivotY(): number {
    return this._pivotY;
  }

  set pivotY(y: number) {
    this.pivot(this._pivotX, y);
  }

  pivot(x: number, y: number): this {
    // pixi makes a point for whoever writes it, and most have none.
    if (x === this._pivotX && y === this._pivotY) return this;
    this._pivotX = x;
    this._pivotY = y;
    this.view.pivot.set(x, y);
    return this;
  }

  /** May leave 0 to 1, as motions that overshoot do; drawn is the nearest value within. */
  get alpha(): number {
    return this._alpha;
  }

  set alpha(alpha: number) {
    this._alpha = alpha;
    this.view.alpha = Math.max(0, Math.min(alpha, 1));
  }

  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    this._visible = visible;
    this.view.visible = visible;
  }

  /** Logical size: what can be hit, and what pivots are measured against. */
  get width(): number {
    return this._width;
  }

  set width(width: number) {
    this._width = width;
  }

  get height(): number {
    return this._height;
  }

  set height(height: number) {
    this._height = height;
  }

  size(width: number, height: number): this {
    this.width = width;
    this.height = height;
    return this;
  }

  /** Shows and hits only what lies inside; null for no limit. Changing the rectangle takes another write. */
  get clip(): Rectangle | null {
    return this._clip;
  }

  set clip(clip: Rectangle | null) {
    this._clip = clip ? clip.clone(this._clip ?? new Rectangle()) : null;
    if (!clip) {
      this.view.mask = null;
      this._clipMask?.destroy();
      this._clipMask = null;
      return;
    }
    if (!this._clipMask) {
      this._clipMask = this.view.addChildAt(new Graphics(), 0);
      this.view.mask = this._clipMask;
    }
    this._clipMask.clear().rect(clip.x, clip.y, clip.width, clip.height).fill(0xffffff);
  }

  get colourFilters(): readonly ColourMatrix[] | null {
    return this._filters;
  }

  set colourFilters(filters: readonly ColourMatrix[] | null) {
    this._filters = filters;
    this.view.filters = colourFilters(filters);
  }

  /**
   * On: what lies below is planned apart from the rest of the stage, and moves with the node as one. For what is large and
   * moves as a whole; each such node costs a few draw calls.
   */
  get apart(): boolean {
    return this.view.isRenderGroup;
  }

  set apart(apart: boolean) {
    this.view.isRenderGroup = apart;
  }

  /** "bitmap" keeps the drawing as one picture until it is switched back to "none". */
  get cacheAs(): 'none' | 'bitmap' {
    return this._cacheAs;
  }

  set cacheAs(cacheAs: 'none' | 'bitmap') {
    this._cacheAs = cacheAs;
    this.view.cacheAsTexture(cacheAs === 'bitmap');
  }

  /** From the node's own space to the stage, through all parents as they stand now. Writes into `out`. */
  localToGlobal(x: number, y: number, out: Point = new Point()): Point {
    out.setTo(x, y);
    for (let node: Node | null = this; node; node = node.parent) if (node instanceof Sprite) node._toParent(out);
    return out;
  }

  globalToLocal(x: number, y: number, out: Point = new Point()): Point {
    return this._fromStage(out.setTo(x, y));
  }

  /** Takes a point of the parent's space into the node's own. */
  _fromParent(point: Point): Point {
    const cos = Math.cos(this._rotation * radians);
    const sin = Math.sin(this._rotation * radians);
    const dx = point.x - this.x;
    const dy = point.y - this.y;
    // What is squeezed to nothing has no inside: every point of it is its pivot.
    const x = this._scaleX ? (dx * cos + dy * sin) / this._scaleX : 0;
    const y = this._scaleY ? (dy * cos - dx * sin) / this._scaleY : 0;
    return point.setTo(x + this._pivotX, y + this._pivotY);
  }

  override destroy(destroyChildren = true): void {
    if (this.destroyed) return;
    super.destroy(destroyChildren);
    // The container itself is only dropped: a motion that still writes to this node does no harm then.
    this.view.removeFromParent();
    this.view.mask = null;
    for (const drawing of this.view.removeChildren()) destroyDrawing(drawing);
  }

  protected override _onChildPlaced(child: Node, index: number): void {
    if (!(child instanceof Sprite)) return;
    const above = this._viewAbove(index);
    if (!above) this.view.addChild(child.view);
    else this._placeBelow(child.view, above);
  }

  protected override _onChildRemoved(child: Node): void {
    if (child instanceof Sprite) this.view.removeChild(child.view);
  }

  /** Takes a point of the node's own space into the parent's. */
  _toParent(point: Point): void {
    const cos = Math.cos(this._rotation * radians);
    const sin = Math.sin(this._rotation * radians);
    const dx = (point.x - this._pivotX) * this._scaleX;
    const dy = (point.y - this._pivotY) * this._scaleY;
    point.setTo(this.x + dx * cos - dy * sin, this.y + dx * sin + dy * cos);
  }

  private _fromStage(point: Point): Point {
    let above = this.parent;
    while (above && !(above instanceof Sprite)) above = above.parent;
    above?._fromStage(point);
    return this._fromParent(point);
  }

  /** The view of the next drawn child above that index. */
  private _viewAbove(index: number): Container | null {
    for (let i = index + 1; i < this.numChildren; i += 1) {
      const node = this.children[i];
      if (node instanceof Sprite) return node.view;
    }
    return null;
  }

  private _placeBelow(view: Container, above: Container): void {
    const at = this.view.children.indexOf(above);
    const old = view.parent === this.view ? this.view.children.indexOf(view) : -1;
    // Taking the view out first moves everything behind it down by one.
    this.view.addChildAt(view, old >= 0 && old < at ? at - 1 : at);
  }
}

/** pixi frees what a drawing holds in graphics memory only when it is destroyed without options. */
function destroyDrawing(drawing: Container): void {
  for (const child of drawing.removeChildren()) destroyDrawing(child);
  drawing.destroy();
}
