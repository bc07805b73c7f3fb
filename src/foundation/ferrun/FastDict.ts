import { isNull } from '../values';

type Key = string | number;
type Store<V> = Record<string, V>;

/**
 * A dictionary that knows its size. Storing null or undefined removes the entry. Keys are texts: 5 and "5" are one.
 * Whole numbers come first in every walk, upwards; then the other keys as they were first stored.
 */
export class FastDict<V> {
  private _dict: Store<V>;
  private _count: number;

  /** Works on the given object itself; `count` is how many entries it holds. */
  constructor(datas?: Store<V> | null, count = 0) {
    this._dict = datas ?? {};
    this._count = datas ? count : 0;
  }

  get size(): number {
    return this._count;
  }

  get length(): number {
    return this._count;
  }

  get empty(): boolean {
    return this._count === 0;
  }

  /** The object that holds the entries. */
  get unsafe_native(): Store<V> {
    return this._dict;
  }

  getValue(key: Key | null | undefined): V | undefined {
    return this.containsKey(key) ? this._dict[key as Key] : undefined;
  }

  /** Answers the value that was replaced or removed. */
  setValue(key: Key | null | undefined, value: V | null | undefined): V | undefined {
    const old = this.getValue(key);
    if (isNull(key) || old === value) return undefined;
    if (isNull(value)) {
      if (old !== undefined) this._count -= 1;
      delete this._dict[key];
    } else {
      if (old === undefined) this._count += 1;
      this._store(key, value);
    }
    return old;
  }

  remove(key: Key | null | undefined): V | undefined {
    return this.setValue(key, null);
  }

  containsKey(key: Key | null | undefined): boolean {
    return !isNull(key) && Object.hasOwn(this._dict, key);
  }

  /** Visits the entries that are there now and still there at their turn; a call that answers false ends the walk. */
  forEach(callback: (key: string, value: V) => unknown, thisObj?: unknown): void {
    for (const key of this.keys()) {
      if (this.containsKey(key) && callback.call(thisObj, key, this._dict[key]) === false) return;
    }
  }

  keys(): string[] {
    return Object.keys(this._dict);
  }

  values(): V[] {
    return Object.values(this._dict);
  }

  clear(): void {
    if (!this._count) return;
    this._dict = {};
    this._count = 0;
  }

  print(): void {
    console.log('FastDict:', this._count);
    this.forEach((key, value) => console.log(key, value));
  }

  private _store(key: Key, value: V): void {
    // Assigning this one name would change what the store inherits from, and keys come from outside too.
    if (key === '__proto__') {
      Object.defineProperty(this._dict, key, { value, writable: true, enumerable: true, configurable: true });
    } else {
      this._dict[key] = value;
    }
  }
}
