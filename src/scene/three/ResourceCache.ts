import { FreeList } from '../../foundation/ferrun/FreeList';
import type { SharedHandle, SharedResource } from './SharedResource';

interface ResourceClass<Resource> {
  create(url: string | null): Resource;
  gabage(resource: Resource): null;
}

interface HandleClass<Handle> {
  create(resource: SharedResource, callback?: ((handle: Handle) => void) | null, thisObj?: unknown): Handle;
  gabage(handle: Handle): null;
}

/** Keeps loaded files by address, also while nobody uses them, until others need the room. */
export abstract class ResourceCache<Resource extends SharedResource, Handle extends SharedHandle> {
  /** In the order in which they came. */
  protected readonly _resources = new FreeList<Resource>();

  protected constructor(
    /** With so many there, a new one takes the place of the oldest that nobody holds. */
    private readonly _room: number,
    private readonly _resourceClass: ResourceClass<Resource>,
    private readonly _handleClass: HandleClass<Handle>,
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
    const resource = this._find(key);
    // A file that failed is tried again, but not under the hands of those who have been told so.
    if (resource?.complete && resource.empty && !resource.refCount) resource.load(key);
    return this._hold(resource ?? this._add(key), callback, thisObj, callbackImmediateIfReady);
  }

  /** Answers null, so that the holder clears its field in the same statement. */
  release(handle: Handle | null | undefined): null {
    if (handle?.resource?.rmvRef(handle)) this._handleClass.gabage(handle);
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
    const handle = this._handleClass.create(resource, callback, thisObj);
    resource.addRef(handle, immediate);
    return handle;
  }

  protected _drop(resource: Resource | undefined): void {
    if (!resource) return;
    this._resources.remove(resource);
    this._resourceClass.gabage(resource);
  }

  private _add(url: string | null): Resource {
    if (this._resources.length >= this._room) this._drop(this._resources.findFirstIf(({ refCount }) => !refCount));
    const resource = this._resourceClass.create(url);
    this._resources.push(resource);
    return resource;
  }
}
