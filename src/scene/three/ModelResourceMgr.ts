import { Mesh3D } from '../../engine/three/Mesh3D';
import { makeModel } from '../../engine/three/model';
import type { Node3D } from '../../engine/three/Node3D';
import { ObjectPool } from '../../foundation/ferrun/ObjectPool';
import { Res3DUtil } from './Res3DUtil';
import { ResourceCache } from './ResourceCache';
import { SharedHandle, SharedResource } from './SharedResource';

class ModelResource extends SharedResource {
  static readonly s_name = 'ModelResource';
  static readonly s_pool = new ObjectPool(20, () => new ModelResource());

  model: Node3D | null = null;

  get empty(): boolean {
    return !this.model;
  }

  protected _take(loaded: unknown): void {
    this.model = makeModel(loaded as Parameters<typeof makeModel>[0]);
  }

  protected _free(): void {
    Res3DUtil.traverseChilds(this.model, (node) => void node.getPart(Mesh3D)?.drawing.geometry.dispose());
    this.model?.destroy();
    this.model = null;
  }
}

/** What somebody holds of a model: the right to one copy of it. */
export class ModelResourceHandle extends SharedHandle {
  static readonly s_name = 'ModelResourceHandle';
  static readonly s_pool = new ObjectPool(20, () => new ModelResourceHandle());

  declare resource: ModelResource | null;
  private _copy: Node3D | null = null;

  /** This handle's own copy; null before the model has come, and when it failed. */
  get model(): Node3D | null {
    const model = this.complete && this.resource?.model;
    if (!this._copy && model) this._copy = Res3DUtil.spawnModel(model);
    return this._copy;
  }

  destroyModel(): void {
    this._copy?.destroy();
  }

  override _clear(): void {
    this._copy = null;
    super._clear();
  }
}

/** The models by their paths. */
export class ModelResourceMgr extends ResourceCache<ModelResource, ModelResourceHandle> {
  private static _me: ModelResourceMgr | null = null;

  static get me(): ModelResourceMgr {
    ModelResourceMgr._me ??= new ModelResourceMgr();
    return ModelResourceMgr._me;
  }

  private constructor() {
    super(4, ModelResource, ModelResourceHandle);
  }

  /** The handle's copy lives on where it hangs, unless it is to end as well. */
  override release(handle: ModelResourceHandle | null | undefined, destroyModel = false): null {
    if (destroyModel) handle?.destroyModel();
    return super.release(handle);
  }

  preload(url: string): void {
    this.release(this.fetch(url));
  }
}
