import { FreeList } from '../foundation/ferrun/FreeList';
import { GComponent } from '../kit/GComponent';
import { GObject } from '../kit/GObject';
import { type BubbleHandler, Bubbles } from './Bubbles';
import { PlacedObject } from './PlacedObject';
import type { Scene } from './Scene';
import type { SceneNodeComponent } from './SceneNodeComponent';

/** A class of components; abstract ones and bases serve for look-ups. */
// biome-ignore lint/suspicious/noExplicitAny: components are made without arguments or by their creators
export type ComponentType<T> = abstract new (...args: any[]) => T;
/** What becomes of a node's display object when the node ends. */
export type SpriteDisposer = (sprite: GObject) => void;

/**
 * A place in a scene: it shows one display object, mirrors its children onto that object, and carries components that are on
 * while it is active. Nodes are pooled: whoever disposes one forgets it.
 */
export class SceneNode extends PlacedObject {
  static readonly Event = { Destroy: 'Destroy', ScaleXChange: 'ScaleXChange' } as const;

  /** Whose handlers a bubble event reaches: those of the sender, those of its direct parent, or both in this order. */
  static readonly BubbleType = { This: 1, Ancestor: 2, All: 3 } as const;

  static readonly SpriteDisposer = {
    System: (sprite: GObject): void => sprite.dispose(),
    /** The display object belongs to somebody else. */
    Ignore: (): void => {},
  };

  private static readonly _pool: SceneNode[] = [];

  private readonly _children = new FreeList<SceneNode>();
  private readonly _components = new FreeList<SceneNodeComponent>();
  private readonly _bubbles = new Bubbles();
  private _scene!: Scene;
  private _container: GComponent | null = null;
  private _disposeSprite: SpriteDisposer = SceneNode.SpriteDisposer.System;
  private _disposed = true;
  private _selfActive = false;
  private _parentActive = false;
  private _parent: SceneNode | null = null;
  /** Objects of the own container that were wrapped as children. */
  private _wrapped: GObject[] | null = null;

  /** A node that hangs nowhere yet, over the given display object or over a new empty component of that name. */
  static create(
    scene: Scene,
    spriteOrName?: GObject | string | number | null,
    disposeSprite: SpriteDisposer = SceneNode.SpriteDisposer.System,
  ): SceneNode {
    const node = SceneNode._pool.pop() ?? new SceneNode();
    let sprite = spriteOrName;
    if (!(sprite instanceof GObject)) {
      sprite = new GComponent();
      sprite.name = spriteOrName ? String(spriteOrName) : 'SceneNode';
    }
    node._scene = scene;
    node._sprite = sprite;
    node._container = sprite.asCom;
    node._disposeSprite = disposeSprite;
    node._disposed = false;
    node._selfActive = sprite.visible;
    node._parentActive = false;
    return node;
  }

  /** Ends the node with all below it. Answers null, so that its holder clears the field in the same statement. */
  dispose(): null {
    if (this._disposed) return null;
    this._disposed = true;
    this.activeSelf = false;
    this.event(SceneNode.Event.Destroy, this);
    this.clearAllComponents();
    this.clearAllChildren();
    this.removeSelf();
    this._bubbles.clear();
    this.offAll();
    this._clearPosChangeCallbacks();
    this._releaseSprite();
    SceneNode._pool.push(this);
    return null;
  }

  get scene(): Scene {
    return this._scene;
  }

  get parent(): SceneNode | null {
    return this._parent;
  }

  /** The display object where it can hold others; a node without one is a leaf. */
  get container(): GComponent | null {
    return this._container;
  }

  /** The topmost node above, or this one. */
  get root(): SceneNode {
    let node: SceneNode = this;
    while (node._parent) node = node._parent;
    return node;
  }

  get rootSprite(): GObject {
    return this.root._sprite;
  }

  get rootContainer(): GComponent | null {
    return this.root._container;
  }

  // Children.

  get numOfChildren(): number {
    return this._children.length;
  }

  getChildAt(index: number): SceneNode | null {
    return this._children.at(index) ?? null;
  }

  /** -1 for a node that is no child. */
  indexOf(node: SceneNode): number {
    return this._children.indexOf(node);
  }

  /** Takes the node from its present parent. Its components wake when it stands in its final place. */
  addChild(node: SceneNode, idx?: number | null, keepScenePos = false): void {
    if (node._parent === this) return;
    if (!this._container) {
      console.error('addChild error: a leaf node');
      return;
    }
    const x = keepScenePos ? node.x : 0;
    const y = keepScenePos ? node.y : 0;
    node.removeSelf();
    node._parent = this;
    this._children.push(node);
    if (node._sprite.parent !== this._container) this._container.addChild(node._sprite);
    if (idx !== undefined && idx !== null) this.setChildIndex(node, idx);
    if (keepScenePos) node.setPosition(x, y);
    node.refreshActive();
  }

  createChild(
    spriteOrName?: GObject | string | number | null,
    disposeSprite?: SpriteDisposer,
    idx?: number | null,
  ): SceneNode {
    const node = SceneNode.create(this._scene, spriteOrName, disposeSprite);
    this.addChild(node, idx);
    return node;
  }

  /** Makes a node over an object that stands in the container already, or any other; null where no child has that name. */
  wrapChild(name: GObject | string, disposeSprite: SpriteDisposer = SceneNode.SpriteDisposer.Ignore): SceneNode | null {
    if (!this._container) {
      console.error('wrapChild error: a leaf node');
      return null;
    }
    const sprite = name instanceof GObject ? name : this._container.getChild(name);
    if (!sprite) return null;
    if (sprite.parent === this._container && disposeSprite === SceneNode.SpriteDisposer.Ignore) {
      this._wrapped ??= [];
      this._wrapped.push(sprite);
    }
    return this.createChild(sprite, disposeSprite);
  }

  /** The node's components hear of it while everything still hangs together. */
  removeChild(node: SceneNode): boolean {
    if (this._children.indexOf(node) < 0) return false;
    const active = node._selfActive;
    node.activeSelf = false;
    // A component that just went to sleep may have taken the node elsewhere.
    if (!this._children.remove(node)) return true;
    node._parent = null;
    this._container?.removeChild(node._sprite);
    node._parentActive = false;
    node._selfActive = active;
    node._sprite.visible = active;
    return true;
  }

  removeSelf(): void {
    this._parent?.removeChild(this);
  }

  clearAllChildren(): void {
    this._children.foreach_safe((node) => {
      node.removeSelf();
      node.dispose();
    });
  }

  /**
   * Puts the child right before the node that stands at `idx` now, so that on its way up it ends one place lower. An index
   * outside the list puts it on top.
   */
  setChildIndex(node: SceneNode, idx?: number | null): boolean {
    const old = this._children.indexOf(node);
    if (old < 0) return false;
    const next = this._children.at(idx ?? -1);
    if (next === node || (!next && old === this._children.length - 1)) return true;
    this._children.removeAt(old);
    this._children.insert(node, next ? this._children.indexOf(next) : -1);
    this._drawBelow(node._sprite, next?._sprite);
    return true;
  }

  /** Visits the children, or all that lies below, each before its own children; an answer of false ends the visit. */
  traverse(callback: (node: SceneNode) => unknown, thisObj?: unknown, recursively = false): boolean {
    return this._children.foreach_safe(
      (node) => callback.call(thisObj, node) !== false && (!recursively || node.traverse(callback, thisObj, true)),
    );
  }

  // Activity.

  /** Whether the node and everything above it is switched on. */
  get active(): boolean {
    return this._selfActive && this._parentActive;
  }

  /** The node's own switch; it shows and hides the display object, too. */
  get activeSelf(): boolean {
    return this._selfActive;
  }

  set activeSelf(active: boolean) {
    const next = Boolean(active);
    if (next === this._selfActive) return;
    const before = this.active;
    this._selfActive = next;
    this._sprite.visible = next;
    if (this.active !== before) this._activeChanged();
  }

  /** Reads the own switch from the display object, and the rest from the parent. */
  refreshActive(): void {
    const before = this.active;
    this._selfActive = this._sprite.visible;
    this._parentActive = this._parent ? this._parent.active : this._scene.root === this;
    if (this.active !== before) this._activeChanged();
  }

  /** Objects hidden past their nodes, such as visitors beyond the screen's edge, will be shown so, too: the nodes stay switched on. */
  private _refreshParent(): void {
    const before = this.active;
    this._selfActive ||= this._sprite.visible;
    this._parentActive = this._parent!.active;
    if (this.active !== before) this._activeChanged();
  }

  // Components.

  /** Attaches a new component; the arguments go to its `onInit`. */
  addComponent<T extends SceneNodeComponent>(type: new () => T, ...initArgs: Parameters<T['onInit']>): T {
    return this._internal_addComponent(type, initArgs);
  }

  /** Attaches what the creator makes; `type` only names what the caller expects. */
  addComponentCustom<T extends SceneNodeComponent, P>(
    type: ComponentType<T>,
    creator: (arg: P) => T,
    creatorArg: P,
    ...initArgs: Parameters<T['onInit']>
  ): T {
    return this._internal_addComponentCustom(type, creator, creatorArg, initArgs);
  }

  _internal_addComponent<T extends SceneNodeComponent>(type: new () => T, initArgs: unknown[]): T {
    return this._attach(new type(), initArgs);
  }

  _internal_addComponentCustom<T extends SceneNodeComponent, P>(
    _type: ComponentType<T>,
    creator: (arg: P) => T,
    creatorArg: P,
    initArgs: unknown[],
  ): T {
    return this._attach(creator(creatorArg), initArgs);
  }

  /** The first component of the class, or of one derived from it. */
  getComponent<T extends SceneNodeComponent>(type: ComponentType<T>): T | null {
    return (this._components.findFirstIf((component) => component instanceof type) as T | undefined) ?? null;
  }

  removeComponent(type: ComponentType<SceneNodeComponent>): boolean {
    const component = this.getComponent(type);
    return component !== null && this.removeThisComponent(component);
  }

  removeThisComponent(component: SceneNodeComponent): boolean {
    if (!this._components.remove(component)) return false;
    component._internal_Dispose();
    return true;
  }

  /** Switches all components off before the first is disposed. */
  clearAllComponents(): void {
    this._components.foreach_safe((component) => {
      component.enabled = false;
    });
    this._components.foreach_safe((component) => {
      component.dispose();
    });
  }

  traverseComponents<T extends SceneNodeComponent>(
    type: ComponentType<T>,
    callback: (component: T) => unknown,
    thisObj?: unknown,
    recursively = false,
  ): boolean {
    const visit = (component: SceneNodeComponent) =>
      component instanceof type ? callback.call(thisObj, component) : undefined;
    return this.traverseAllComponents(visit, undefined, recursively);
  }

  /** Own components first, then each child with all below it; an answer of false ends the visit. */
  traverseAllComponents(
    callback: (component: SceneNodeComponent) => unknown,
    thisObj?: unknown,
    recursively = false,
  ): boolean {
    if (!this._components.foreach_safe((component) => callback.call(thisObj, component))) return false;
    return !recursively || this._children.foreach_safe((node) => node.traverseAllComponents(callback, thisObj, true));
  }

  // Bubble events.

  /** Hears what is bubbled from this node and from its direct children. Answering false passes the event on. */
  onBubble(event: string, method: BubbleHandler, thisObj?: unknown): void {
    this._bubbles.add(event, method, thisObj);
  }

  offBubble(event: string, method: BubbleHandler, thisObj?: unknown): boolean {
    return this._bubbles.remove(event, method, thisObj);
  }

  offAllBubbles(): void {
    this._bubbles.clear();
  }

  /** Offers an event until somebody takes it; answers whether anybody did. A list is spread into separate arguments. */
  bubble(event: string, bubbleType?: number | null, args?: unknown): boolean {
    const type = bubbleType || SceneNode.BubbleType.All;
    if (type & SceneNode.BubbleType.This && this._bubbles.deliver(event, args)) return true;
    return Boolean(type & SceneNode.BubbleType.Ancestor && this._parent?._bubbles.deliver(event, args));
  }

  override get localScaleX(): number {
    return super.localScaleX;
  }

  /** Tells listeners of the node; the other ways to scale it don't. */
  override set localScaleX(x: number) {
    super.localScaleX = x;
    this.event(SceneNode.Event.ScaleXChange, x);
  }

  private _attach<T extends SceneNodeComponent>(component: T, initArgs: unknown[]): T {
    this._components.push(component);
    component._internal_Init(this, initArgs);
    return component;
  }

  private _activeChanged(): void {
    this._components.foreach_safe((component) => component._internal_refreshEnabled());
    this._children.foreach_safe((node) => node._refreshParent());
  }

  /** Draws a child's object right below another one, or on top. */
  private _drawBelow(sprite: GObject, above: GObject | undefined): void {
    const container = this._container!;
    const old = container.getChildIndex(sprite);
    const at = above ? container.getChildIndex(above) : container.numChildren;
    container.addChildAt(sprite, old >= 0 && old < at ? at - 1 : at);
  }

  private _releaseSprite(): void {
    const { _sprite: sprite, _disposeSprite: disposeSprite, _container: container, _wrapped: wrapped } = this;
    this._scene = this._sprite = null as never;
    this._container = this._wrapped = null;
    // Wrapped objects went off with their nodes. Back in their container they end when it does.
    for (const object of wrapped ?? []) if (!object.parent) container?.addChild(object);
    disposeSprite(sprite);
  }
}
