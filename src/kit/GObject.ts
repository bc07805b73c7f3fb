import { Tween } from '../engine/time/Tween';
import type { ColourMatrix } from '../engine/tree/colourFilters';
import { Event } from '../engine/tree/Event';
import { Sprite } from '../engine/tree/Sprite';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { Point } from '../foundation/geometry';
import { type Follower, SizeFollower } from './follow';
import type { GComponent } from './GComponent';
import type { UiButton } from './UiButton';
import type { UiClip } from './UiClip';
import type { UiComboBox } from './UiComboBox';
import type { UiGraph } from './UiGraph';
import type { UiGroup } from './UiGroup';
import type { UiImage } from './UiImage';
import type { UiInput } from './UiInput';
import type { UiLabel } from './UiLabel';
import type { UiList } from './UiList';
import type { UiLoader } from './UiLoader';
import type { UiProgress } from './UiProgress';
import type { UiRichText } from './UiRichText';
import type { UiSlider } from './UiSlider';
import type { UiText } from './UiText';

/** Events of the display object that can be listened to here, too. */
const forwardedEvents = new Set<string>([
  Event.MOUSE_DOWN,
  Event.MOUSE_UP,
  Event.MOUSE_MOVE,
  Event.MOUSE_OUT,
  Event.CLICK,
  Event.DOUBLE_CLICK,
  Event.RIGHT_MOUSE_DOWN,
  Event.RIGHT_MOUSE_UP,
  Event.RIGHT_CLICK,
  Event.DISPLAY,
  Event.UNDISPLAY,
]);

const stopped = (event?: Event) => event?._sequenceStoped ?? false;

/** Not a neutral grey but dry clay: red, green and blue take so much of a colour's lightness. */
const clay = [1.06, 0.95, 0.82];
const greyFilters: readonly ColourMatrix[] = [
  [...clay.flatMap((share) => [0.3 * share, 0.59 * share, 0.11 * share, 0, 0]), 0, 0, 0, 1, 0],
];

let lastId = 0;

/** Of all that no follow rule has moved yet, which is most. */
const noDrift = { x: 0, y: 0, width: 0, height: 0 };

/**
 * Anything that stands on a screen. x and y place the top left corner, or the pivot when it serves as anchor; scale and
 * rotation turn about the pivot. An object's own space begins at that same point; children of a component are measured
 * from its top left corner in either case. All changes take effect at once.
 *
 * A hidden object leaves the display tree, so that what lives on its nodes rests; place and size stay readable.
 */
export class GObject extends EventDispatcher {
  /** Unique for the run. */
  readonly id = `o${++lastId}`;
  name = '';
  readonly displayObject: Sprite;
  /** "ui://Package/asset" it was made from; null for objects made in code. */
  address: string | null = null;
  /** Free text stored in the package. */
  customData = '';
  /** Free for the game's own use. */
  data: unknown = null;

  /** Set by the parent alone. */
  _parent: GComponent | null = null;
  /** The node right below this one when it was last drawn: the way back to its place. */
  _nodeBelow: unknown = null;

  private _x = 0;
  private _y = 0;
  // May fall below 0 while something shrinks what it follows; what is read and drawn never does.
  private _width = 0;
  private _height = 0;
  private _pivotX = 0;
  private _pivotY = 0;
  private _anchored = false;
  private _visible = true;
  private _hidingPages = 0;
  private _touchable = true;
  private _greyed = false;
  private _enabled = true;
  private _disposed = false;
  private _drift = noDrift;
  private _followers: Follower[] | null = null;
  private _sizeFollower: SizeFollower | null = null;

  constructor(displayObject = new Sprite()) {
    super();
    this.displayObject = displayObject;
  }

  get parent(): GComponent | null {
    return this._parent;
  }

  get x(): number {
    return this._x;
  }

  set x(x: number) {
    this.setXY(x, this._y);
  }

  get y(): number {
    return this._y;
  }

  set y(y: number) {
    this.setXY(this._x, y);
  }

  setXY(x: number, y: number): void {
    if (x === this._x && y === this._y) return;
    const { left, top } = this;
    this._x = x;
    this._y = y;
    this._place();
    this._tellFollowers(left, top, this.width, this.height);
    this._parent?._childChanged(this, false);
  }

  get width(): number {
    return Math.max(0, this._width);
  }

  set width(width: number) {
    this.setSize(width, this._height);
  }

  get height(): number {
    return Math.max(0, this._height);
  }

  set height(height: number) {
    this.setSize(this._width, height);
  }

  /** x and y stay as they are, whether the pivot is to be ignored or not. */
  setSize(width: number, height: number, _ignorePivot?: boolean): void {
    if (width === this._width && height === this._height) return;
    const { left, top, width: oldWidth, height: oldHeight } = this;
    this._width = width;
    this._height = height;
    this.displayObject.size(this.width, this.height);
    this._place();
    this._resized();
    this._tellFollowers(left, top, oldWidth, oldHeight);
    this._parent?._childChanged(this, true);
  }

  /** For follow rules: carries the corner along and grows; sizes may pass below 0 and come back. */
  _follow(shiftX: number, shiftY: number, growX: number, growY: number): void {
    if (!shiftX && !shiftY && !growX && !growY) return;
    const moveX = shiftX + (this._anchored ? this._pivotX * growX : 0);
    const moveY = shiftY + (this._anchored ? this._pivotY * growY : 0);
    const { x, y, width, height } = this._drift;
    this._drift = { x: x + moveX, y: y + moveY, width: width + growX, height: height + growY };
    this.setXY(this._x + moveX, this._y + moveY);
    this.setSize(this._width + growX, this._height + growY);
  }

  /** How far follow rules have carried a member from what its package says; package values move along. */
  driftOf(member: string): number {
    return member in noDrift ? this._drift[member as keyof typeof noDrift] : 0;
  }

  /** Where what can be read begins: other objects fill their box. */
  get lettersLeft(): number {
    return this.left;
  }

  /** Place of the top left corner, before scale and rotation. */
  get left(): number {
    return this._x - this._originX;
  }

  get top(): number {
    return this._y - this._originY;
  }

  setCorner(left: number, top: number): void {
    this.setXY(this._x + left - this.left, this._y + top - this.top);
  }

  /** Fractions of the size; outside 0 to 1, too. */
  get pivotX(): number {
    return this._pivotX;
  }

  get pivotY(): number {
    return this._pivotY;
  }

  get pivotAsAnchor(): boolean {
    return this._anchored;
  }

  setPivot(x: number, y: number, asAnchor = false): void {
    this._pivotX = x;
    this._pivotY = y;
    this._anchored = asAnchor;
    this._place();
  }

  get scaleX(): number {
    return this.displayObject.scaleX;
  }

  set scaleX(x: number) {
    this.setScale(x, this.scaleY);
  }

  get scaleY(): number {
    return this.displayObject.scaleY;
  }

  set scaleY(y: number) {
    this.setScale(this.scaleX, y);
  }

  setScale(x: number, y: number): void {
    this.displayObject.scale(x, y);
  }

  get rotation(): number {
    return this.displayObject.rotation;
  }

  set rotation(degrees: number) {
    this.displayObject.rotation = degrees;
  }

  get alpha(): number {
    return this.displayObject.alpha;
  }

  set alpha(alpha: number) {
    this.displayObject.alpha = alpha;
  }

  /** The object's own switch; pages and hidden parents may hide it as well. */
  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    if (visible === this._visible) return;
    this._visible = visible;
    this._refreshShown();
  }

  /** Whether it is to be seen in its parent: its own switch is on and no page hides it. */
  get shown(): boolean {
    return this._visible && !this._hidingPages;
  }

  /** One more controller hides it, or one fewer. */
  _hideByPage(hides: boolean): void {
    this._hidingPages += hides ? 1 : -1;
    this._refreshShown();
  }

  get touchable(): boolean {
    return this._touchable;
  }

  set touchable(touchable: boolean) {
    this._touchable = touchable;
    this.displayObject.touchable = touchable && this._enabled;
  }

  get greyed(): boolean {
    return this._greyed;
  }

  set greyed(greyed: boolean) {
    this._greyed = greyed;
    this._refreshGrey();
  }

  /** Off: takes no presses and looks grey. */
  get enabled(): boolean {
    return this._enabled;
  }

  set enabled(enabled: boolean) {
    this._enabled = enabled;
    this.displayObject.touchable = this._touchable && enabled;
    this._refreshGrey();
  }

  /** Text and picture address of whatever shows one; harmless on the rest. */
  get text(): string {
    return '';
  }

  set text(_text: string) {}

  get icon(): string {
    return '';
  }

  set icon(_address: string) {}

  /** Tint of a picture, colour of a text; harmless on the rest. */
  get colour(): string {
    return '#ffffff';
  }

  set colour(_colour: string) {}

  /** Takes on the target's size from now on. */
  followSize(target: GObject): void {
    this.unfollow();
    this._sizeFollower = new SizeFollower(this, target);
  }

  unfollow(): void {
    this._sizeFollower?.end();
    this._sizeFollower = null;
  }

  _addFollower(follower: Follower): void {
    this._followers = [...(this._followers ?? []), follower];
  }

  _removeFollower(follower: Follower): void {
    this._followers = this._followers?.filter((one) => one !== follower) ?? null;
  }

  /** From the object's own space to the stage, through all parents as they stand now; hidden ones count, too. */
  localToGlobal(x: number, y: number, out: Point = new Point()): Point {
    out.setTo(x + this._originX, y + this._originY);
    let at: GObject = this;
    at.displayObject._toParent(out);
    while (at._parent) {
      at = at._parent;
      at._contentToOwn(out);
      at.displayObject._toParent(out);
    }
    const above = at.displayObject.parent;
    return above instanceof Sprite ? above.localToGlobal(out.x, out.y, out) : out;
  }

  globalToLocal(x: number, y: number, out: Point = new Point()): Point {
    this._fromGlobal(out.setTo(x, y));
    return out.setTo(out.x - this._originX, out.y - this._originY);
  }

  override on(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    this._hear(type);
    return super.on(type, caller, listener, args);
  }

  override once(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    this._hear(type);
    return super.once(type, caller, listener, args);
  }

  onClick(caller: unknown, listener: Listener, args?: unknown[]): this {
    return this.on(Event.CLICK, caller, listener, args);
  }

  offClick(caller: unknown, listener: Listener): this {
    return this.off(Event.CLICK, caller, listener);
  }

  /** Takes off all click listeners. */
  clearClick(): this {
    return this.offAll(Event.CLICK);
  }

  removeFromParent(): void {
    this._parent?.removeChild(this);
  }

  get disposed(): boolean {
    return this._disposed;
  }

  /** Ends it for good, with all that lies in it; its motions stop without their end handlers. */
  dispose(): void {
    if (this._disposed) return;
    this._disposed = true;
    this.removeFromParent();
    this._disposing();
    Tween.clearAll(this);
    this.unfollow();
    this._followers = null;
    this.displayObject.destroy();
    this.offAll();
  }

  /** Typed views; null for another kind. */
  get asCom(): GComponent | null {
    return null;
  }
  get asButton(): UiButton | null {
    return null;
  }
  get asLabel(): UiLabel | null {
    return null;
  }
  get asProgress(): UiProgress | null {
    return null;
  }
  get asSlider(): UiSlider | null {
    return null;
  }
  get asComboBox(): UiComboBox | null {
    return null;
  }
  get asTextField(): UiText | null {
    return null;
  }
  get asRichTextField(): UiRichText | null {
    return null;
  }
  get asTextInput(): UiInput | null {
    return null;
  }
  get asLoader(): UiLoader | null {
    return null;
  }
  get asImage(): UiImage | null {
    return null;
  }
  get asGraph(): UiGraph | null {
    return null;
  }
  get asMovieClip(): UiClip | null {
    return null;
  }
  get asList(): UiList | null {
    return null;
  }
  get asGroup(): UiGroup | null {
    return null;
  }

  /** The size has changed; parents and followers hear of it afterwards. */
  protected _resized(): void {}

  /** Last chance to end what the object holds; its nodes still live. */
  protected _disposing(): void {}

  /** Whether being disabled or greyed has a look of its own, so that no filter is needed. */
  protected get _hasDisabledLook(): boolean {
    return false;
  }

  /** From the space of its children to its own, measured from the corner; they differ while it scrolls. */
  _contentToOwn(_point: Point): void {}

  _ownToContent(_point: Point): void {}

  /** Where the object's own space begins, measured from the corner. */
  private get _originX(): number {
    return this._anchored ? this._pivotX * this.width : 0;
  }

  private get _originY(): number {
    return this._anchored ? this._pivotY * this.height : 0;
  }

  private _fromGlobal(point: Point): void {
    const above = this._parent ?? this.displayObject.parent;
    if (above instanceof GObject) {
      above._fromGlobal(point);
      above._ownToContent(point);
    } else if (above instanceof Sprite) {
      above.globalToLocal(point.x, point.y, point);
    }
    this.displayObject._fromParent(point);
  }

  private _place(): void {
    const pivotX = this._pivotX * this.width;
    const pivotY = this._pivotY * this.height;
    this.displayObject.pivot(pivotX, pivotY);
    if (this._anchored) this.displayObject.pos(this._x, this._y);
    else this.displayObject.pos(this._x + pivotX, this._y + pivotY);
  }

  private _refreshShown(): void {
    this.displayObject.visible = this.shown;
    this._parent?._childShown(this);
  }

  private _refreshGrey(): void {
    const grey = (this._greyed || !this._enabled) && !this._hasDisabledLook;
    const isGrey = this.displayObject.colourFilters === greyFilters;
    if (grey !== isGrey) this.displayObject.colourFilters = grey ? greyFilters : null;
  }

  protected _tellFollowers(left: number, top: number, width: number, height: number): void {
    if (this._followers) for (const follower of this._followers) follower._targetChanged(left, top, width, height);
  }

  private _hear(type: string): void {
    if (forwardedEvents.has(type)) this.displayObject.on(type, this, this._forward, [type]);
  }

  private _forward(type: string, event?: Event): void {
    this.eventUntil(type, event, stopped);
  }
}
