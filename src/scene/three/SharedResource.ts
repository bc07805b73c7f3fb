import type { Listener } from '../../foundation/EventDispatcher';
import { FreeList } from '../../foundation/ferrun/FreeList';
import type { ObjectPool } from '../../foundation/ferrun/ObjectPool';
import { TimerServer } from '../../foundation/TimerServer';
import { xlaya } from '../../foundation/xlaya';
import { ResourceLoader } from '../../link/ResourceLoader';

/** A class whose objects are used again. */
interface Pooled<T> {
  readonly s_name: string;
  readonly s_pool: ObjectPool<T>;
}

/** What a user holds of a shared resource from `fetch` to `release`. */
export class SharedHandle {
  /** Null before its use, after it, and when the cache has dropped the resource by force. */
  resource: SharedResource | null = null;
  private _callback: Listener | null = null;
  private _thisObj: unknown = null;
  private _notified = false;

  static create<Handle extends SharedHandle>(
    this: Pooled<Handle>,
    resource: SharedResource,
    callback?: ((handle: Handle) => void) | null,
    thisObj?: unknown,
  ): Handle {
    const handle = this.s_pool.fetch();
    handle._reset(resource, callback, thisObj);
    return handle;
  }

  static gabage<Handle extends SharedHandle>(this: Pooled<Handle>, handle: Handle | null | undefined): null {
    handle?._clear();
    return this.s_pool.gabage(handle);
  }

  static profile(this: Pooled<SharedHandle>): string {
    return this.s_pool.profile(this.s_name);
  }

  _reset(resource: SharedResource, callback?: Listener | null, thisObj?: unknown): void {
    this.resource = resource;
    this._callback = callback ?? null;
    this._thisObj = thisObj ?? null;
    this._notified = false;
  }

  get url(): string | null {
    return this.resource?.url ?? null;
  }

  /** Whether it has been told that the resource is there, or has failed to come. */
  get complete(): boolean {
    return this._notified;
  }

  /** Whether somebody still wants to be called. */
  get waits(): boolean {
    return this._callback !== null;
  }

  /** The callback runs once, however often the resource tells. */
  notify(): void {
    const { _callback: callback, _thisObj: thisObj } = this;
    this._notified = true;
    this._callback = null;
    this._thisObj = null;
    callback?.call(thisObj, this);
  }

  /** Calls back now instead of in the next frame, if the resource is there: for users who have stored the handle by then. */
  hurry(): void {
    if (this.resource?.complete) this.notify();
  }

  _clear(): void {
    this.resource = null;
    this._callback = null;
    this._thisObj = null;
  }
}

/** A file that many use: loaded once, and all who wait for it are told in the order in which they asked. */
export abstract class SharedResource {
  /** Null when nothing was asked for: such a resource is there at once, and empty. */
  url: string | null = null;
  private readonly _refs = new FreeList<SharedHandle>();
  private _loading = false;
  private _triggerTimer: number | null = null;

  /** Begins to load at once. */
  static create<Resource extends SharedResource>(this: Pooled<Resource>, url: string | null): Resource {
    const resource = this.s_pool.fetch();
    resource.load(url);
    return resource;
  }

  static gabage<Resource extends SharedResource>(this: Pooled<Resource>, resource: Resource | null | undefined): null {
    resource?.clear();
    return this.s_pool.gabage(resource);
  }

  static profile(this: Pooled<SharedResource>): string {
    return this.s_pool.profile(this.s_name);
  }

  get complete(): boolean {
    return !this._loading;
  }

  get refCount(): number {
    return this._refs.length;
  }

  /** Whether there is anything to show. */
  abstract get empty(): boolean;

  load(url: string | null): void {
    this.url = url;
    if (!url) return;
    this._loading = true;
    ResourceLoader.load3D(url, (_, loaded) => {
      // Dropped meanwhile, and perhaps in use for another file.
      if (!this._loading || this.url !== url) return;
      if (loaded) xlaya.execute(url, () => this._take(loaded));
      this._loading = false;
      this._notify();
    });
  }

  addRef(handle: SharedHandle, immediate = false): void {
    this._refs.push(handle);
    if (this._loading) return;
    if (immediate || !handle.waits) handle.notify();
    else this._triggerTimer ??= TimerServer.me.nextFrame(this, this._notify);
  }

  /** Answers whether the handle was one of its own. */
  rmvRef(handle: SharedHandle): boolean {
    return this._refs.remove(handle) !== undefined;
  }

  /** The cache drops it: whoever still waits hears so, and handles that are left point to nothing. */
  clear(): void {
    this._loading = false;
    this._free();
    this._notify();
    this._refs.foreach_safe((handle) => handle._clear());
    this._refs.clear();
    this.url = null;
  }

  /** Makes of the loaded file what its users want. */
  protected abstract _take(loaded: unknown): void;
  /** Lets go of what it holds. */
  protected abstract _free(): void;

  private _notify(): void {
    this._triggerTimer = TimerServer.me.destroy(this._triggerTimer);
    this._refs.foreach_safe((handle) => handle.notify());
  }
}
