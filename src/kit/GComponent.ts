import type { ScrollDef } from '../../world/format/screen';
import { Event } from '../engine/tree/Event';
import type { Node } from '../engine/tree/Node';
import { Sprite } from '../engine/tree/Sprite';
import { type Point, Rectangle } from '../foundation/geometry';
import type { Controller } from './Controller';
import { GObject } from './GObject';
import { missSlot } from './missSlot';
import { ScrollView } from './ScrollView';
import type { Transition } from './Transition';

/** An object that holds others, with controllers (pages) and transitions (animations) by name. */
export class GComponent extends GObject {
  private _container: Sprite = this.displayObject;
  private _clipped = false;
  private _scroll: ScrollView | null = null;
  private readonly _children: GObject[] = [];
  private readonly _controllers: Controller[] = [];
  private readonly _transitions: Transition[] = [];

  /** Takes foreign nodes (figures, 3D scenes, drawings) beside the UI children and moves with the component. */
  get container(): Sprite {
    return this._container;
  }

  /** Whether the empty area takes presses. */
  get opaque(): boolean {
    return this.displayObject.opaque;
  }

  set opaque(opaque: boolean) {
    this.displayObject.opaque = opaque;
  }

  /** Whether children show only inside the component's rectangle. */
  get clipped(): boolean {
    return this._clipped;
  }

  set clipped(clipped: boolean) {
    this._clipped = clipped;
    this._refreshClip();
  }

  /** Set when the component scrolls. */
  get scroll(): ScrollView | null {
    return this._scroll;
  }

  /** Lets the component scroll from now on; its children move into a layer of their own. */
  enableScroll(def: ScrollDef): ScrollView {
    if (this._scroll) return this._scroll;
    this._container = new Sprite();
    for (const node of [...this.displayObject.children]) this._container.addChild(node);
    this.displayObject.addChild(this._container);
    this.clipped = true;
    this.opaque = true;
    this._scroll = new ScrollView(this, def);
    return this._scroll;
  }

  get numChildren(): number {
    return this._children.length;
  }

  /** Back to front. */
  get children(): readonly GObject[] {
    return this._children;
  }

  addChild<T extends GObject>(child: T): T {
    return this.addChildAt(child, this._children.length);
  }

  /** An index outside the list is taken to its nearest end. */
  addChildAt<T extends GObject>(child: T, index: number): T {
    if (child.parent === this) {
      this.setChildIndex(child, index);
      return child;
    }
    if (child.disposed || this.disposed) return child;
    child.removeFromParent();
    this._children.splice(Math.max(0, Math.min(index, this._children.length)), 0, child);
    child._parent = this;
    child._nodeBelow = this._container.children.at(-1);
    this._childShown(child);
    return child;
  }

  /** Takes the child out, and ends it when asked; anything else than a child is left alone. */
  removeChild(child: GObject, dispose = false): void {
    const index = this._children.indexOf(child);
    if (index < 0) return;
    this._children.splice(index, 1);
    child._parent = null;
    this._container.removeChild(child.displayObject);
    this._childChanged(child, true);
    if (dispose) child.dispose();
  }

  removeChildren(dispose = false): void {
    for (let child = this._children.at(-1); child; child = this._children.at(-1)) this.removeChild(child, dispose);
  }

  /** First direct child of that name. One that is missing is told, and null. */
  getChild(name: string): GObject | null {
    return this.findChild(name) ?? this._miss('child', name);
  }

  /** The same for one that the component may have or not. */
  findChild(name: string): GObject | null {
    return this._children.find((child) => child.name === name) ?? null;
  }

  getChildAt(index: number): GObject | null {
    return this._children[index] ?? null;
  }

  /** -1 for an object that is no child. */
  getChildIndex(child: GObject): number {
    return this._children.indexOf(child);
  }

  setChildIndex(child: GObject, index: number): void {
    const old = this._children.indexOf(child);
    const at = Math.max(0, Math.min(index, this._children.length - 1));
    if (old < 0) return;
    this._children.splice(old, 1);
    this._children.splice(at, 0, child);
    const node = child.displayObject;
    // The topmost child also covers foreign nodes that came after it.
    if (at === this._children.length - 1) this._container.setChildIndex(node, this._container.numChildren - 1);
    else if (old !== at && node.parent) this._moveNode(node, this._nodeAbove(at));
    this._childChanged(child, true);
  }

  getController(name: string): Controller | null {
    return this.findController(name) ?? this._miss('controller', name);
  }

  findController(name: string): Controller | null {
    return this._controllers.find((controller) => controller.name === name) ?? null;
  }

  getTransition(name: string): Transition | null {
    return this._transitions.find((transition) => transition.name === name) ?? this._miss('transition', name);
  }

  getTransitionAt(index: number): Transition | null {
    return this._transitions[index] ?? null;
  }

  override get asCom(): GComponent {
    return this;
  }

  private _miss(kind: string, name: string): null {
    missSlot.use.tell(`${this.address ?? this.name} has no ${kind} "${name}"`);
    return null;
  }

  /** Called by the builder. */
  _addController(controller: Controller): void {
    this._controllers.push(controller);
  }

  _addTransition(transition: Transition): void {
    this._transitions.push(transition);
    if (!transition.auto) return;
    this.displayObject.on(Event.DISPLAY, transition, transition._playAuto);
    this.displayObject.on(Event.UNDISPLAY, transition, transition.stop);
  }

  /** All children stand: the time to look at them. */
  _built(): void {}

  /** A child moved; with `reflow` it came, went, hid, showed, or changed its size or order. */
  _childChanged(_child: GObject, _reflow: boolean): void {
    this._scroll?._contentChanged();
  }

  /** Puts the child's node into the display tree or takes it out, as the child now wants. */
  _childShown(child: GObject): void {
    const node = child.displayObject;
    const drawn = node.parent === this._container;
    if (child.shown !== drawn) {
      if (drawn) {
        child._nodeBelow = this._container.getChildAt(this._container.getChildIndex(node) - 1);
        this._container.removeChild(node);
      } else {
        this._container.addChildAt(node, this._placeFor(child));
        child._nodeBelow = null;
      }
    }
    this._childChanged(child, true);
  }

  /** The view on the content moved. */
  _scrolled(): void {}

  /** Right and bottom end of what scrolls. */
  _measureContent(out: Point): Point {
    out.setTo(0, 0);
    for (const child of this._children) {
      if (!child.shown) continue;
      out.x = Math.max(out.x, child.left + child.width * Math.abs(child.scaleX));
      out.y = Math.max(out.y, child.top + child.height * Math.abs(child.scaleY));
    }
    return out;
  }

  protected override _resized(): void {
    this._refreshClip();
    this._scroll?._viewResized();
  }

  protected override _disposing(): void {
    for (const transition of this._transitions) transition._dispose();
    this._scroll?._dispose();
    for (let child = this._children.pop(); child; child = this._children.pop()) {
      child._parent = null;
      child.dispose();
    }
  }

  override _contentToOwn(point: Point): void {
    if (this._container !== this.displayObject) this._container._toParent(point);
  }

  override _ownToContent(point: Point): void {
    if (this._container !== this.displayObject) this._container._fromParent(point);
  }

  private _refreshClip(): void {
    this.displayObject.clip = this._clipped ? clip.setTo(0, 0, this.width, this.height) : null;
  }

  /**
   * Where the node of a child belongs among the nodes of its siblings and the foreign ones: above what it lay on when it
   * was last drawn, but never out of the order of the children.
   */
  private _placeFor(child: GObject): number {
    const index = this._children.indexOf(child);
    const above = this._nodeAbove(index);
    const below = this._container.getChildIndex(child._nodeBelow as Node);
    const sibling = this._nodeUnder(index);
    const lowest = Math.max(below, sibling ? this._container.getChildIndex(sibling) : -1) + 1;
    return above ? Math.min(lowest, this._container.getChildIndex(above)) : lowest;
  }

  private _nodeAbove(index: number): Node | null {
    for (let i = index + 1; i < this._children.length; i += 1) {
      if (this._children[i].displayObject.parent === this._container) return this._children[i].displayObject;
    }
    return null;
  }

  private _nodeUnder(index: number): Node | null {
    for (let i = index - 1; i >= 0; i -= 1) {
      if (this._children[i].displayObject.parent === this._container) return this._children[i].displayObject;
    }
    return null;
  }

  private _moveNode(node: Node, above: Node | null): void {
    const old = this._container.getChildIndex(node);
    const at = above ? this._container.getChildIndex(above) : this._container.numChildren;
    this._container.setChildIndex(node, old < at ? at - 1 : at);
  }
}

const clip = new Rectangle();
