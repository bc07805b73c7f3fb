import { format_string } from '../../foundation/text';
import type { ResourceObject } from './ResourceObject';

/** Keeps handed-back 3D objects up to a bound, and sees to it that each is cleaned up once, however often it comes back. */
export class ResourcePool<T extends ResourceObject> {
  private readonly _pool: T[] = [];
  private _used = 0;

  constructor(
    private readonly _poolSize: number,
    private readonly _creator: () => T,
  ) {}

  get poolNum(): number {
    return this._pool.length;
  }

  get usedNum(): number {
    return this._used;
  }

  /** The caller resets the object. */
  fetch(): T {
    this._used += 1;
    const obj = this._pool.pop() ?? this._creator();
    obj._recycled = false;
    return obj;
  }

  /** Takes an object back. Answers null, so that its owner clears the field in the same statement. */
  gabage(obj: T | null | undefined): null {
    if (!obj || obj._recycled) return null;
    this._used -= 1;
    // Set first: what the clean-up calls may hand the same object back again.
    obj._recycled = true;
    obj._gabage();
    if (this._pool.includes(obj)) console.error('resource pool error');
    else if (this._pool.length < this._poolSize) this._pool.push(obj);
    else obj._dispose();
    return null;
  }

  profile(poolName: string): string {
    return format_string('{0} {1}/{2} (max={3})', poolName, this._used, this._pool.length, this._poolSize);
  }
}
