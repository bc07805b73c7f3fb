import { _Math } from '../foundation/_Math';
import { TimerServer } from '../foundation/TimerServer';
import { smartCall } from '../foundation/values';
import type { Scene } from './Scene';
import type { SceneNode } from './SceneNode';

/** Builds the node, adds it to the scene and places it. */
export type MountCallback = (placeholder: ScenePlaceholder) => SceneNode | null | undefined;
/** Takes the node down. */
export type UnmountCallback = (placeholder: ScenePlaceholder, node: SceneNode) => void;
/** Whether the node is on the screen, or merely near it. */
export type VisibleCallback = (node: SceneNode | null, showable: boolean) => void;

/** Seconds until a placeholder is looked at after a change; spread, so that a crowd doesn't come in one frame. */
const checkDelay = { min: 0.1, max: 0.2 };

/**
 * A rectangle of the scene that stands for an object while that is too far away to have a node. Pooled: whoever gives one back
 * forgets it.
 */
export class ScenePlaceholder {
  static readonly Strategy = { normal: 'default' } as const;

  private static readonly _pool: ScenePlaceholder[] = [];

  userdata: unknown = null;
  /** Whether its owner was told last that it is on the screen. */
  showable = false;

  private _scene: Scene | null = null;
  private _x = 0;
  private _y = 0;
  private _width = 0;
  private _height = 0;
  private _rotation: number | null = null;
  private _scaleX: number | null = null;
  private _scaleY: number | null = null;
  private _strategy: string = ScenePlaceholder.Strategy.normal;
  private _invalid = false;
  private _mount: MountCallback | null | undefined = null;
  private _unmount: UnmountCallback | null | undefined = null;
  private _visible: VisibleCallback | null | undefined = null;
  private _thisObj: unknown = null;
  private _node: SceneNode | null = null;
  private _checkTimer: number | null = null;

  /** Without a scene it only keeps its numbers. */
  static create(
    scene: Scene | null | undefined,
    x = 0,
    y = 0,
    width = 0,
    height = 0,
    strategy?: string | null,
  ): ScenePlaceholder {
    const placeholder = ScenePlaceholder._pool.pop() ?? new ScenePlaceholder();
    placeholder._scene = scene ?? null;
    placeholder._x = x;
    placeholder._y = y;
    placeholder._width = width;
    placeholder._height = height;
    placeholder._rotation = placeholder._scaleX = placeholder._scaleY = null;
    placeholder._strategy = strategy ?? ScenePlaceholder.Strategy.normal;
    placeholder._invalid = false;
    return placeholder;
  }

  /** Takes the node down and the placeholder back. Answers null, so that its owner clears the field in the same statement. */
  static gabage(placeholder: ScenePlaceholder | null | undefined): null {
    if (placeholder) {
      placeholder.apply(false, false);
      placeholder._scene = null;
      placeholder._mount = placeholder._unmount = placeholder._visible = null;
      placeholder._thisObj = placeholder.userdata = null;
      ScenePlaceholder._pool.push(placeholder);
    }
    return null;
  }

  get scene(): Scene | null {
    return this._scene;
  }

  /** There while the object is near the view. */
  get node(): SceneNode | null {
    return this._node;
  }

  /** Without `unmount` the node is disposed. */
  setCallback(
    mount?: MountCallback | null,
    unmount?: UnmountCallback | null,
    thisObj?: unknown,
    visible?: VisibleCallback | null,
  ): this {
    this.apply(false, false);
    this._mount = mount;
    this._unmount = unmount;
    this._visible = visible;
    this._thisObj = thisObj;
    this.invalidate();
    return this;
  }

  /** Builds the node or takes it down, and tells the owner whether it is `showable`. */
  apply(visible: boolean, showable: boolean): void {
    this._invalid = false;
    this.showable = visible && showable;
    if (visible) {
      if (!this._node) this._mountNode();
      smartCall(this._visible, this._thisObj, this._node, showable);
      return;
    }
    const node = this._node;
    if (!node) return;
    this._node = null;
    smartCall(this._visible, this._thisObj, node, false);
    if (this._unmount) this._unmount.call(this._thisObj, this, node);
    else node.dispose();
  }

  /** Has the projector look at it soon, once for all changes until then. */
  invalidate(): void {
    if (this._invalid) return;
    this._invalid = true;
    if (!this._scene || this._checkTimer !== null) return;
    const delay = _Math.random_range(checkDelay.min, checkDelay.max);
    this._checkTimer = TimerServer.me.delay(delay, this, this._check);
  }

  get x(): number {
    return this._x;
  }

  set x(x: number) {
    if (x === this._x) return;
    this._x = x;
    if (this._node) this._node.x = x;
    this.invalidate();
  }

  get y(): number {
    return this._y;
  }

  set y(y: number) {
    if (y === this._y) return;
    this._y = y;
    if (this._node) this._node.y = y;
    this.invalidate();
  }

  setPosition(x: number, y: number): void {
    if (x === this._x && y === this._y) return;
    this._x = x;
    this._y = y;
    this._node?.setPosition(x, y);
    this.invalidate();
  }

  get width(): number {
    return this._width;
  }

  set width(width: number) {
    if (width === this._width) return;
    this._width = width;
    if (this._node) this._node.width = width;
    this.invalidate();
  }

  get height(): number {
    return this._height;
  }

  set height(height: number) {
    if (height === this._height) return;
    this._height = height;
    if (this._node) this._node.height = height;
    this.invalidate();
  }

  setSize(width: number, height: number): void {
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    this._node?.setSize(width, height);
    this.invalidate();
  }

  get rotation(): number {
    return this._rotation ?? 0;
  }

  set rotation(degrees: number) {
    if (degrees === this._rotation) return;
    this._rotation = degrees;
    if (this._node) this._node.localRotation = degrees;
  }

  get scaleX(): number {
    return this._scaleX ?? 1;
  }

  set scaleX(x: number) {
    if (x === this._scaleX) return;
    this._scaleX = x;
    if (this._node) this._node.localScaleX = x;
  }

  get scaleY(): number {
    return this._scaleY ?? 1;
  }

  set scaleY(y: number) {
    if (y === this._scaleY) return;
    this._scaleY = y;
    if (this._node) this._node.localScaleY = y;
  }

  setScale(x: number, y: number): void {
    if (x === this._scaleX && y === this._scaleY) return;
    this._scaleX = x;
    this._scaleY = y;
    this._node?.setLocalScale(x, y);
  }

  get strategy(): string {
    return this._strategy;
  }

  set strategy(strategy: string | null | undefined) {
    const next = strategy ?? ScenePlaceholder.Strategy.normal;
    if (next === this._strategy) return;
    this._strategy = next;
    this.invalidate();
  }

  private _mountNode(): void {
    const node = this._mount?.call(this._thisObj, this);
    if (!node) return;
    if (this._scaleX !== null || this._scaleY !== null) node.setLocalScale(this.scaleX, this.scaleY);
    if (this._rotation !== null) node.localRotation = this._rotation;
    this._node = node;
  }

  private _check(): void {
    this._checkTimer = null;
    this._invalid = false;
    this._scene?.projector?.invalidateOnePlaceholder(this);
  }
}
