import type { Animator3D } from '../../engine/three/Animator3D';
import { Node3D } from '../../engine/three/Node3D';
import { EventDelegate } from '../../foundation/EventDelegate';
import { type ModelResourceHandle, ModelResourceMgr } from './ModelResourceMgr';
import { Res3DUtil } from './Res3DUtil';
import { ResourcePool } from './ResourcePool';
import { SceneObject3D } from './SceneObject3D';
import { Vec3Pool } from './valuePools';

type ReadyCallback = (model: Model3D) => void;

/** A model in a 3D scene. */
export class Model3D extends SceneObject3D {
  private static readonly s_pool = new ResourcePool(30, () => new Model3D());

  private _root = new Node3D('model');
  private _handle: ModelResourceHandle | null = null;
  private _animator: Animator3D | null = null;
  /** Asked for while there was nothing to move. */
  private _pendingAnim: { name: string; speed: number } | null = null;
  private _readyCallbacks: EventDelegate | null = null;

  static create(url?: string | null): Model3D {
    const model = Model3D.s_pool.fetch();
    // Somebody may have left it in a scene that ended.
    if (model._root.destroyed) model._root = new Node3D('model');
    model._root.active = true;
    model.url = url ?? null;
    return model;
  }

  static destroy(model: Model3D | null | undefined): null {
    return Model3D.s_pool.gabage(model);
  }

  static profile(): string {
    return Model3D.s_pool.profile('Model3D');
  }

  get sprite(): Node3D {
    return this._root;
  }

  get url(): string | null {
    return this._handle?.url ?? null;
  }

  set url(url: string | null) {
    const next = url || null;
    if (next === this.url) return;
    this._clearModel();
    if (!next) return;
    this._handle = ModelResourceMgr.me.fetch(next, this._onModel, this);
    this._handle.hurry();
  }

  /** Whether the model has come, or failed to. */
  get ready(): boolean {
    return this._handle?.complete ?? false;
  }

  /** Calls at once when the model is ready. */
  onReady(callback: ReadyCallback, thisObj?: unknown): void {
    if (this.ready) {
      callback.call(thisObj, this);
      return;
    }
    this._readyCallbacks ??= EventDelegate.create();
    this._readyCallbacks.addIfNotExist(thisObj, callback);
  }

  offReady(callback: ReadyCallback, thisObj?: unknown): void {
    this._readyCallbacks?.remove(thisObj, callback);
  }

  /** Plays a clip of the model, over and over. Before the model has come, the last one asked for waits for it. */
  playAnimByName(name: string, speed = 1): void {
    if (this._animator) this._animator.play(name, speed);
    else this._pendingAnim = { name, speed };
  }

  destroy(): void {
    Model3D.destroy(this);
  }

  _gabage(): void {
    this._readyCallbacks = EventDelegate.gabage(this._readyCallbacks);
    this._clearModel();
    this._pendingAnim = null;
    this.putInScene(null);
    Res3DUtil.resetTrasform(this._root.transform);
  }

  _dispose(): void {
    this._root.destroy();
  }

  private _clearModel(): void {
    this._handle = ModelResourceMgr.me.release(this._handle, true);
    this._animator = null;
  }

  private _onModel({ model }: ModelResourceHandle): void {
    if (model) this._showModel(model);
    const callbacks = this._readyCallbacks;
    this._readyCallbacks = null;
    callbacks?.execute(this);
    EventDelegate.gabage(callbacks);
  }

  private _showModel(model: Node3D): void {
    this._root.addChild(model);
    // It stands where it is put, wherever its file has it.
    Res3DUtil.setLocalPosition(model.transform, Vec3Pool.fetchZero());
    this._animator = Res3DUtil.findAnimator(model);
    const pending = this._pendingAnim;
    this._pendingAnim = null;
    if (pending) this._animator?.play(pending.name, pending.speed);
  }
}
