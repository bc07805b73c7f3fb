import type { Node3D } from '../../engine/three/Node3D';
import type { Listener } from '../../foundation/EventDispatcher';
import { xlaya } from '../../foundation/xlaya';
import { EffectInstance } from './EffectInstance';
import { ResourcePool } from './ResourcePool';
import { SceneObject3D } from './SceneObject3D';

/** A particle effect as screens show it: plays from its creation on, and its end is told exactly once. */
export class Effect3D extends SceneObject3D {
  private static readonly s_pool = new ResourcePool(20, () => new Effect3D());

  private _instance: EffectInstance | null = null;
  private _callback: Listener | null = null;
  private _thisObj: unknown = null;

  /**
   * Plays for so many seconds, or its own length. The callback gets the effect when the play is over, or when it is destroyed
   * before; never within this call. Its owner destroys it in either case.
   */
  static create(
    name: string,
    dur?: number | null,
    callback?: ((effect: Effect3D) => void) | null,
    thisObj?: unknown,
  ): Effect3D {
    const effect = Effect3D.s_pool.fetch();
    effect._callback = callback ?? null;
    effect._thisObj = thisObj;
    effect._instance = EffectInstance.create(name, effect, effect._notify);
    effect._instance.play(dur);
    return effect;
  }

  static destroy(p: Effect3D | null | undefined): null {
    return Effect3D.s_pool.gabage(p);
  }

  static profile(): string {
    return Effect3D.s_pool.profile('Effect3D');
  }

  get name(): string {
    return this._shown.name;
  }

  get sprite(): Node3D {
    return this._shown.sprite;
  }

  /** Without `z` it stands at depth 0. */
  override setPosition(x: number, y: number, z?: number | null, local?: boolean): void {
    super.setPosition(x, y, z ?? 0, local);
  }

  override get scaleY(): number {
    return this._shown.scaleY;
  }

  override set scaleY(sy: number) {
    this._shown.scaleY = sy;
  }

  override setScale(sx: number, sy: number): void {
    this._shown.setScale(sx, sy);
  }

  destroy(): void {
    Effect3D.destroy(this);
  }

  _gabage(): void {
    this.sprite.removeSelf();
    // Its binding may end now, and then gives the scene back.
    this._notify();
    this.putInScene(null);
    this._instance = EffectInstance.destroy(this._instance);
  }

  /** It owns no node of its own. */
  _dispose(): void {}

  /** There is one from `create` to `destroy`. */
  private get _shown(): EffectInstance {
    return this._instance as EffectInstance;
  }

  private _notify(): void {
    const { _callback: callback, _thisObj: thisObj } = this;
    this._callback = null;
    this._thisObj = null;
    // Rewards hang on it: what goes wrong in one must not cost the effects that end after it theirs.
    if (callback) xlaya.execute('Effect3D', () => callback.call(thisObj, this));
  }
}
