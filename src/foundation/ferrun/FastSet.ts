/*
 * Keeps each element in a dictionary under itself as the key, so size and membership are the
 * dictionary's own. Keys turn into texts, but the stored value keeps its type, and walks hand out
 * that value. `union`, `intersection` and `difference` change this set and leave a different other
 * set as it was.
 */
import { arrays } from './arrays';
import { FastDict } from './FastDict';

/** A set of numbers or texts; 5 and "5" are one element. */
export class FastSet<T extends string | number = string | number> {
  private readonly _dic = new FastDict<T>();

  get isEmpty(): boolean {
    return this._dic.empty;
  }

  get size(): number {
    return this._dic.size;
  }

  get length(): number {
    return this._dic.size;
  }

  contains(element: T | null | undefined): boolean {
    return this._dic.containsKey(element);
  }

  /** False when it was there already. */
  add(element: T | null | undefined): boolean {
    if (this.contains(element)) return false;
    this._dic.setValue(element, element);
    // Null and undefined are not stored, so they answer false as well.
    return this.contains(element);
  }

  remove(element: T | null | undefined): boolean {
    return this._dic.remove(element) !== undefined;
  }

  union(otherSet: FastSet<T>): void {
    // The braces hold back the answer of `add`: its false for a known element would end the walk.
    otherSet.forEach((element) => {
      this.add(element);
    });
  }

  intersection(otherSet: FastSet<T>): void {
    this._removeIf((element) => !otherSet.contains(element));
  }

  difference(otherSet: FastSet<T>): void {
    this._removeIf((element) => otherSet.contains(element));
  }

  isSubsetOf(otherSet: FastSet<T>): boolean {
    return this.size <= otherSet.size && this.toArray().every((element) => otherSet.contains(element));
  }

  forEach(callback: (element: T) => unknown): void {
    this._dic.forEach((_, element) => callback(element));
  }

  toArray(): T[] {
    return this._dic.values();
  }

  clear(): void {
    this._dic.clear();
  }

  toString(): string {
    return arrays.toString(this.toArray());
  }

  private _removeIf(condition: (element: T) => boolean): void {
    // `toArray` is a copy, so removing skips nobody, even when a set is subtracted from itself.
    for (const element of this.toArray()) if (condition(element)) this.remove(element);
  }
}
