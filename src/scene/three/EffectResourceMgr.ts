import { effectTree } from '../../engine/three/effectTree';
import type { Node3D } from '../../engine/three/Node3D';
import type { EffectResource as EffectContent } from '../../engine/three/picture';
import { Cfg } from '../../foundation/Cfg';
import { ObjectPool } from '../../foundation/ferrun/ObjectPool';
import { missSlot } from '../../kit/missSlot';
import { ResourceCache } from './ResourceCache';
import { SharedHandle, SharedResource } from './SharedResource';

/** A loaded effect, and the copies of it that wait to be played again. */
class EffectResource extends SharedResource {
  static readonly s_name = 'EffectResource';
  static readonly s_pool = new ObjectPool(20, () => new EffectResource());

  private _tree: Node3D | null = null;
  private _copies: Node3D[] = [];

  get empty(): boolean {
    return !this._tree;
  }

  get copyNum(): number {
    return this._copies.length;
  }

  /** A copy as the effect stands in its file; null when the effect didn't come. */
  spawn(): Node3D | null {
    if (!this._tree) return null;
    const copy = this._copies.pop() ?? this._tree.clone();
    const { position, quaternion, scale } = this._tree.object;
    copy.object.position.copy(position);
    copy.object.quaternion.copy(quaternion);
    copy.object.scale.copy(scale);
    copy.active = true;
    return copy;
  }

  takeBack(copy: Node3D): void {
    copy.removeSelf();
    if (!copy.destroyed) this._copies.push(copy);
  }

  protected _take(loaded: unknown): void {
    this._tree = effectTree(loaded as EffectContent);
  }

  protected _free(): void {
    for (const copy of this._copies) copy.destroy();
    this._copies = [];
    this._tree = null;
  }
}

/** What somebody holds of an effect: the right to one copy of it. */
export class EffectResourceHandle extends SharedHandle {
  static readonly s_name = 'EffectResourceHandle';
  static readonly s_pool = new ObjectPool(30, () => new EffectResourceHandle());

  declare resource: EffectResource | null;
  private _copy: Node3D | null = null;

  /** This handle's own copy, the same until its release; null before the effect has come, and when it failed. */
  get sprite(): Node3D | null {
    if (!this._copy && this.complete) this._copy = this.resource?.spawn() ?? null;
    return this._copy;
  }

  override _clear(): void {
    if (this._copy) this.resource?.takeBack(this._copy);
    this._copy = null;
    super._clear();
  }
}

/** The particle effects by their paths. */
export class EffectResourceMgr extends ResourceCache<EffectResource, EffectResourceHandle> {
  private static _me: EffectResourceMgr | null = null;

  /** The configuration must be there before the first use. */
  static get me(): EffectResourceMgr {
    EffectResourceMgr._me ??= new EffectResourceMgr();
    return EffectResourceMgr._me;
  }

  private readonly _paths = new Map(Cfg.ParticleCfg.particles.map(({ name, path }) => [name, path]));

  private constructor() {
    super(6, EffectResource, EffectResourceHandle);
  }

  /** A name without a path of its own is one. */
  effectName2Path(name: string): string {
    const path = this._paths.get(name);
    if (!path && !name.includes('/')) missSlot.use.tell(`There is no particle effect "${name}"`);
    return path || name;
  }

  /** Lets the effect be there when it is first played. */
  preload(urlOrName: string): void {
    this.release(this.fetch(this.effectName2Path(urlOrName)));
  }

  /** Tells developers what is there. */
  print(): void {
    console.log('EffectResourceMgr', this._resources.length);
    this._resources.foreach_unsafe((one) => console.log('EffectResource', one.refCount, one.copyNum, one.url));
  }
}
