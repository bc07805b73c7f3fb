import { _UIBase } from '../ui/_UIBase';
import type { Scene } from './Scene';
import type { ComponentType, SceneNode } from './SceneNode';

/**
 * Something that a scene node does or shows. It is on while its own switch and its node are; what it creates through its base
 * ends with it.
 */
export class SceneNodeComponent extends _UIBase {
  private static _s_globalID = 1;

  private _globalID = 0;
  private _disposed = false;
  private _node: SceneNode | null = null;
  private _selfEnabled = true;
  /** What `onEnabled` and `onDisabled` told last. */
  private _globalEnabled = false;

  /** Unique for the run. */
  get globalID(): number {
    return this._globalID;
  }

  /** There is one from `onInit` to `onDispose`. */
  get node(): SceneNode {
    return this._node as SceneNode;
  }

  get scene(): Scene {
    return this.node.scene;
  }

  get isDisposed(): boolean {
    return this._disposed;
  }

  /** The component's own switch, whether or not the node is active. */
  get enabled(): boolean {
    return this._selfEnabled;
  }

  set enabled(enabled: boolean) {
    const next = Boolean(enabled);
    if (next === this._selfEnabled) return;
    this._selfEnabled = next;
    this._internal_refreshEnabled();
  }

  /** Answers null, so that its holder clears the field in the same statement. */
  dispose(): null {
    this._node?.removeThisComponent(this);
    return null;
  }

  /** Attaches another component to the same node. */
  addComponent<T extends SceneNodeComponent>(type: new () => T, ...initArgs: Parameters<T['onInit']>): T {
    return this.node._internal_addComponent(type, initArgs);
  }

  addComponentCustom<T extends SceneNodeComponent, P>(
    type: ComponentType<T>,
    creator: (arg: P) => T,
    creatorArg: P,
    ...initArgs: Parameters<T['onInit']>
  ): T {
    return this.node._internal_addComponentCustom(type, creator, creatorArg, initArgs);
  }

  getComponent<T extends SceneNodeComponent>(type: ComponentType<T>): T | null {
    return this.node.getComponent(type);
  }

  traverseComponents<T extends SceneNodeComponent>(
    type: ComponentType<T>,
    callback: (component: T) => unknown,
    thisObj?: unknown,
    recursively = false,
  ): void {
    this.node.traverseComponents(type, callback, thisObj, recursively);
  }

  traverseAllComponents(
    callback: (component: SceneNodeComponent) => unknown,
    thisObj?: unknown,
    recursively = false,
  ): void {
    this.node.traverseAllComponents(callback, thisObj, recursively);
  }

  /** Takes the arguments that follow the class in `addComponent`. */
  // biome-ignore lint/suspicious/noExplicitAny: each component has arguments of its own
  onInit(..._args: any[]): void {}

  /** Comes once, after the last `onDisabled`. */
  protected onDispose(): void {}
  protected onEnabled(): void {}
  protected onDisabled(): void {}

  _internal_Init(node: SceneNode, initArgs: unknown[]): void {
    this._globalID = SceneNodeComponent._s_globalID++;
    this._node = node;
    this._b_init(node.sprite);
    this.onInit(...initArgs);
    this._internal_refreshEnabled();
  }

  _internal_refreshEnabled(): void {
    const enabled = this._selfEnabled && (this._node?.active ?? false);
    if (enabled === this._globalEnabled) return;
    this._globalEnabled = enabled;
    if (enabled) this.onEnabled();
    else this.onDisabled();
  }

  _internal_Dispose(): void {
    if (this._disposed) return;
    this._disposed = true;
    this.enabled = false;
    this.onDispose();
    this._b_destroy();
    this._node = null;
  }
}
