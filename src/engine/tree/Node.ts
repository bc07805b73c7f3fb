import { EventDispatcher, type Listener } from '../../foundation/EventDispatcher';
import { frameClock } from '../../foundation/FrameClock';
import { FreeList } from '../../foundation/ferrun/FreeList';
import { Event } from './Event';
import type { NodeComponent } from './NodeComponent';

// biome-ignore lint/suspicious/noExplicitAny: attach arguments belong to each component class
type Args = any[];

/** A place in the display tree: children, components and an exact life. Drawing begins with `Sprite`. */
export class Node extends EventDispatcher {
  name = '';
  private _parent: Node | null = null;
  private _children: Node[] = [];
  private _destroyed = false;
  /** Somebody wants to know when this node, or one below it, is shown. All nodes above a tracked one are tracked. */
  private _tracked = false;
  private _displayed = false;
  private _coms: FreeList<NodeComponent> | null = null;

  get parent(): Node | null {
    return this._parent;
  }

  /** Back to front. */
  get children(): readonly Node[] {
    return this._children;
  }

  get numChildren(): number {
    return this._children.length;
  }

  get destroyed(): boolean {
    return this._destroyed;
  }

  /** Whether the node hangs on the stage; reading it turns tracking on for the node and all above it. */
  get displayedInStage(): boolean {
    this._track();
    return this._displayed;
  }

  override on(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    if (type === Event.DISPLAY || type === Event.UNDISPLAY) this._track();
    return super.on(type, caller, listener, args);
  }

  override once(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    if (type === Event.DISPLAY || type === Event.UNDISPLAY) this._track();
    return super.once(type, caller, listener, args);
  }

  /** Appends; a child that is already here becomes the topmost. */
  addChild<T extends Node>(child: T): T {
    return this.addChildAt(child, this._children.length);
  }

  /** Puts the child at that place; an index outside the list is taken to its nearest end. */
  addChildAt<T extends Node>(child: T, index: number): T {
    if (this._destroyed || child.destroyed || child.contains(this)) return child;
    if (child.parent === this) {
      this.setChildIndex(child, index);
      return child;
    }
    child.removeSelf();
    const at = Math.max(0, Math.min(index, this._children.length));
    this._children.splice(at, 0, child);
    (child as Node)._parent = this;
    this._onChildPlaced(child, at);
    child.event(Event.ADDED);
    if ((child as Node)._tracked) {
      this._track();
      if (this._hangsOnStage()) child._refreshDisplay();
    }
    return child;
  }

  /** Takes the child out, unharmed; anything else than a child is left alone. */
  removeChild<T extends Node>(child: T): T {
    const index = this._children.lastIndexOf(child);
    if (index < 0) return child;
    const shown = (child as Node)._displayed || ((child as Node)._tracked && this._hangsOnStage());
    this._children.splice(index, 1);
    (child as Node)._parent = null;
    this._onChildRemoved(child);
    child.event(Event.REMOVED);
    if (shown) child._refreshDisplay();
    return child;
  }

  removeSelf(): this {
    this._parent?.removeChild(this);
    return this;
  }

  getChildAt(index: number): Node | null {
    return this._children[index] ?? null;
  }

  /** -1 for a node that is no child. */
  getChildIndex(child: Node): number {
    return this._children.indexOf(child);
  }

  setChildIndex(child: Node, index: number): void {
    const old = this._children.indexOf(child);
    const at = Math.max(0, Math.min(index, this._children.length - 1));
    if (old < 0 || old === at) return;
    this._children.splice(old, 1);
    this._children.splice(at, 0, child);
    this._onChildPlaced(child, at);
  }

  /** Whether the node is this one or lies below it. */
  contains(node: Node | null): boolean {
    for (let at = node; at; at = at._parent) if (at === this) return true;
    return false;
  }

  /** Ends the node for good, with its components and (unless told otherwise) its children. */
  destroy(destroyChildren = true): void {
    if (this._destroyed) return;
    this._destroyed = true;
    this.removeSelf();
    this.clearAllComs();
    for (let child = this._children.at(-1); child; child = this._children.at(-1)) {
      if (destroyChildren) child.destroy();
      else child.removeSelf();
    }
    this.offAll();
    frameClock.clearAll(this);
  }

  /** Attaches a new component; the arguments go to its `_b_onInit`. */
  addCom<T extends NodeComponent>(type: new () => T, ...args: Args): T {
    return this._internal_addCom(type, args);
  }

  /** Attaches what the factory makes; `type` only names what the caller expects. */
  addComCustom<T extends NodeComponent, P>(type: unknown, factory: (par: P) => T, factoryArg: P, ...args: Args): T {
    return this._internal_addComCustom(type, factory, factoryArg, args);
  }

  _internal_addCom<T extends NodeComponent>(type: new () => T, args: Args): T {
    return this._attach(new type(), args);
  }

  _internal_addComCustom<T extends NodeComponent, P>(_type: unknown, factory: (par: P) => T, par: P, args: Args): T {
    return this._attach(factory(par), args);
  }

  /** The first component of the class, or of one derived from it. */
  getCom<T extends NodeComponent>(type: new (...a: Args) => T): T | null {
    return (this._coms?.findFirstIf((com) => com instanceof type) as T | undefined) ?? null;
  }

  removeCom(type: new (...a: Args) => NodeComponent): boolean {
    const com = this.getCom(type);
    return com !== null && this.removeThisCom(com);
  }

  removeThisCom(com: NodeComponent): boolean {
    if (!this._coms?.remove(com)) return false;
    com._internal_Dispose();
    return true;
  }

  /** Switches all components off before the first is disposed. */
  clearAllComs(): void {
    this._coms?.foreach_safe((com) => {
      com.enabled = false;
    });
    this._coms?.foreach_safe((com) => com.dispose());
  }

  traverseComs<T extends NodeComponent>(
    type: new (...a: Args) => T,
    visitor: (com: T) => unknown,
    caller?: unknown,
    deep?: boolean,
  ): false | undefined {
    const visit = (com: NodeComponent) => (com instanceof type ? visitor.call(caller, com) : undefined);
    return this.traverseAllComs(visit, null, deep);
  }

  /** Own components first, then each child's subtree. A visitor that answers false ends the whole walk. */
  traverseAllComs(visitor: (com: NodeComponent) => unknown, caller?: unknown, deep?: boolean): false | undefined {
    if (this._coms?.foreach_safe((com) => visitor.call(caller, com)) === false) return false;
    if (!deep) return undefined;
    for (const child of [...this._children]) {
      if (child.traverseAllComs(visitor, caller, true) === false) return false;
    }
    return undefined;
  }

  _refreshComs(): void {
    this._coms?.foreach_safe((com) => com._internal_refreshEnabled());
  }

  /** The child now stands at that index: also drawn things follow. */
  protected _onChildPlaced(_child: Node, _index: number): void {}
  protected _onChildRemoved(_child: Node): void {}

  protected _isStage(): boolean {
    return false;
  }

  private _attach<T extends NodeComponent>(com: T, args: Args): T {
    this._coms ??= new FreeList();
    this._coms.push(com);
    com._internal_Init(this, args);
    return com;
  }

  private _track(): void {
    if (this._tracked) return;
    const displayed = this._hangsOnStage();
    for (let node: Node | null = this; node && !node._tracked; node = node._parent) {
      node._tracked = true;
      node._displayed = displayed;
    }
  }

  private _hangsOnStage(): boolean {
    let top: Node = this;
    while (top._parent) top = top._parent;
    return top._isStage();
  }

  /**
   * Tells the tracked nodes of this subtree, deepest first, that they came to the stage or left it. A listener may
   * move nodes meanwhile, so each takes the state that holds when its turn comes.
   */
  private _refreshDisplay(): void {
    if (!this._tracked) return;
    for (const child of [...this._children]) child._refreshDisplay();
    const displayed = this._hangsOnStage();
    if (displayed === this._displayed) return;
    this._displayed = displayed;
    this._refreshComs();
    this.event(displayed ? Event.DISPLAY : Event.UNDISPLAY);
  }
}
