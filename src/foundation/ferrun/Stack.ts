import { isNull } from '../values';
import { arrays } from './arrays';

type Equals<T> = (element: T, item: T) => boolean;

/** Last in, first out. */
export class Stack<T> {
  private _list: T[] = [];

  get size(): number {
    return this._list.length;
  }

  get length(): number {
    return this._list.length;
  }

  get isEmpty(): boolean {
    return !this._list.length;
  }

  push(elem: T): number {
    return this._list.push(elem);
  }

  add(elem: T): number {
    return this.push(elem);
  }

  pop(): T | undefined {
    return this._list.pop();
  }

  peek(): T | undefined {
    return arrays.back(this._list);
  }

  contains(elem: T, equalsFunction?: Equals<T>): boolean {
    return arrays.contains(this._list, elem, equalsFunction);
  }

  clear(): void {
    this._list = [];
  }

  /** From the bottom to the top; a call that answers false ends the walk. */
  forEach(callback: (elem: T) => unknown): void {
    arrays.forEach(this._list, callback);
  }
}

/** A stack with a bound: a new element pushes the oldest out. */
export class SizedStack<T> {
  /** The newest first. */
  private _list: T[] = [];

  /** Without a bound, or with 0, it takes any number. */
  constructor(private readonly _size = -1) {}

  get size(): number {
    return this._list.length;
  }

  get isEmpty(): boolean {
    return !this._list.length;
  }

  /** Refuses null and undefined. */
  push(elem: T): boolean {
    if (isNull(elem)) return false;
    this._list.unshift(elem);
    if (this._size > 0) this._list.length = Math.min(this._list.length, this._size);
    return true;
  }

  add(elem: T): boolean {
    return this.push(elem);
  }

  pop(): T | undefined {
    return this._list.shift();
  }

  peek(): T | undefined {
    return this._list[0];
  }

  contains(elem: T, equalsFunction?: Equals<T>): boolean {
    return arrays.contains(this._list, elem, equalsFunction);
  }

  clear(): void {
    this._list = [];
  }

  /** From the top to the bottom; a call that answers false ends the walk. */
  forEach(callback: (elem: T) => unknown): void {
    arrays.forEach(this._list, callback);
  }
}
