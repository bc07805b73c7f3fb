import { format_string } from '../text';
import { isNull } from '../values';

/** Keeps objects that come and go, up to a bound. It neither resets nor clears them: their class does. */
export class ObjectPool<T> {
  private readonly _pool: T[] = [];
  private _used = 0;

  constructor(
    private readonly _maxSize: number,
    private readonly _creator: () => T,
    /** Gets what the pool has no room for. */
    private readonly _disposer?: ((object: T) => void) | null,
  ) {}

  get poolNum(): number {
    return this._pool.length;
  }

  get usedNum(): number {
    return this._used;
  }

  fetch(): T {
    this._used += 1;
    return this._pool.pop() ?? this._creator();
  }

  /** Takes an object back. Answers null, so that its owner clears the field in the same statement. */
  gabage(object: T | null | undefined): null {
    if (isNull(object)) return null;
    if (this._pool.includes(object)) {
      console.error('object pool error');
      return null;
    }
    this._used -= 1;
    if (this._pool.length < this._maxSize) this._pool.push(object);
    else this._disposer?.(object);
    return null;
  }

  profile(poolName: string): string {
    return format_string('{0} {1}/{2} (max={3})', poolName, this._used, this._pool.length, this._maxSize);
  }
}
