import { FreeList } from '../../foundation/ferrun/FreeList';
import type { ObjectPool } from '../../foundation/ferrun/ObjectPool';
import type { SharedHandle, SharedResource } from './SharedResource';

/** Keeps loaded files by address, also while nobody uses them, until others need the room. */
export abstract class ResourceCache<Resource extends SharedResource, Handle extends SharedHandle> {
  /** In the order in which they came. */
  protected readonly _resources = new FreeList<Resource>();

  protected constructor(
    /** With so many there, a new one takes the place of the oldest that nobody holds. */
    private readonly _room: number,
    private readonly _resourcePool: ObjectPool<Resource>,
    private readonly _handlePool: ObjectPool<Handle>,
  ) {}

  /**
   * Loads the file unless it is there. The callback gets the handle once, when the file has come or failed: for one that is
   * there already in the next frame, or with `immediate` before this call returns.
   */
  fetch(
    url?: string | null,
    callback?: ((handle: Handle) => void) | null,
    thisObj?: unknown,
    callbackImmediateIfReady = false,
  ): Handle {
    const key = url || null;
    const resource = this._find(key) ?? this._add();
    // A file that failed is tried again, but not under the hands of those who have been told so.
    if (resource.complete && resource.empty && !resource.refCount) resource.load(key);
    return this._hold(resource, callback, thisObj, callbackImmediateIfReady);
  }

  /** Answers null, so that the holder clears its field in the same statement. */
  release(handle: Handle | null | undefined): null {
    if (handle?.resource?.rmvRef(handle)) this._handlePool.gabage(handle);
    return null;
  }

  protected _find(key: string | null): Resource | undefined {
    return this._resources.findFirstIf(({ url }) => url === key);
  }

  protected _hold(
    resource: Resource,
    callback?: ((handle: Handle) => void) | null,
    thisObj?: unknown,
    immediate?: boolean,
  ): Handle {
    const handle = this._handlePool.fetch();
    resource.addRef(handle, callback, thisObj, immediate);
    return handle;
  }

  protected _append(): Resource {
    const resource = this._resourcePool.fetch();
    this._resources.push(resource);
    return resource;
  }

  protected _drop(resource: Resource | undefined): void {
    if (!resource) return;
    this._resources.remove(resource);
    resource.clear();
    this._resourcePool.gabage(resource);
  }

  private _add(): Resource {
    if (this._resources.length >= this._room) this._drop(this._resources.findFirstIf(({ refCount }) => !refCount));
    return this._append();
  }
}
