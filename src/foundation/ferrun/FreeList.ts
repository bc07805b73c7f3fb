/** Walks a `FreeList`; the list moves it whenever items come or go, so that the walk skips and repeats nobody. */
export class FreeListIterator<T> {
  private _next = 0;

  constructor(private readonly _list: FreeList<T>) {}

  hasNext(): boolean {
    return this._next < this._list.length;
  }

  getNext(): T {
    return this._list.at(this._next++)!;
  }

  peekNext(): T | undefined {
    return this._list.at(this._next);
  }

  moveNext(): void {
    this._next += 1;
  }

  /** Position of the item that comes next; the one handed out last stands just before it. */
  get nextIndex(): number {
    return this._next;
  }

  /** Only the list itself moves its iterators. */
  get _nextIndex(): number {
    return this._next;
  }

  set _nextIndex(index: number) {
    this._next = index;
  }
}

/**
 * An ordered list that may change while it is being walked. Built over an array, it works on that very array.
 * What finds no item answers undefined.
 */
export class FreeList<T> {
  private readonly _it = new FreeListIterator<T>(this);
  private _tempIts: FreeListIterator<T>[] | null = null;
  private _poolIts: FreeListIterator<T>[] | null = null;

  constructor(private readonly _ary: T[] = []) {}

  /**
   * The list's own iterator, rewound. There is only this one: a walk inside a walk takes `foreach_safe`
   * or an iterator of `beginVisit`.
   */
  get it(): FreeListIterator<T> {
    this._it._nextIndex = 0;
    return this._it;
  }

  /** An iterator for one walk; `endVisit` gives it back. */
  beginVisit(): FreeListIterator<T> {
    const it = this._poolIts?.pop() ?? new FreeListIterator<T>(this);
    it._nextIndex = 0;
    this._tempIts ??= [];
    this._tempIts.push(it);
    return it;
  }

  endVisit(it: FreeListIterator<T>): void {
    const visits = this._tempIts;
    const index = visits?.lastIndexOf(it) ?? -1;
    if (!visits || index < 0) return;
    // Nearly always the visit that began last ends first.
    if (index === visits.length - 1) visits.pop();
    else visits.splice(index, 1);
    this._poolIts ??= [];
    this._poolIts.push(it);
  }

  get size(): number {
    return this._ary.length;
  }

  get length(): number {
    return this._ary.length;
  }

  get front(): T | undefined {
    return this._ary[0];
  }

  get back(): T | undefined {
    return this._ary[this._ary.length - 1];
  }

  at(index: number): T | undefined {
    return this._ary[index];
  }

  /** Appends; a walk in progress still reaches the new item. */
  push(item: T): number {
    return this._ary.push(item);
  }

  pop(): T | undefined {
    return this.removeAt(this._ary.length - 1);
  }

  unshift(item: T): number {
    return this._insertAt(item, 0);
  }

  shift(): T | undefined {
    return this.removeAt(0);
  }

  /** Inserts before the item now at `index`; an index outside the list appends. */
  insert(item: T, index: number): number {
    return index < 0 || index >= this._ary.length ? this.push(item) : this._insertAt(item, index);
  }

  indexOf(item: T, startIndex = 0): number {
    return this._ary.indexOf(item, Math.max(0, startIndex));
  }

  indexIf(condition: (item: T) => boolean, startIndex = 0): number {
    for (let i = Math.max(0, startIndex); i < this._ary.length; i += 1) {
      if (condition(this._ary[i])) return i;
    }
    return -1;
  }

  findFirstIf(condition: (item: T) => boolean): T | undefined {
    return this._ary[this.indexIf(condition)];
  }

  remove(item: T): T | undefined {
    return this.removeAt(this.indexOf(item));
  }

  removeAt(index: number): T | undefined {
    if (!(index >= 0 && index < this._ary.length)) return undefined;
    this._adjustItByRemove(index, 1);
    return this._ary.splice(index, 1)[0];
  }

  removeFirstIf(condition: (item: T) => boolean, startIndex = 0): T | undefined {
    return this.removeAt(this.indexIf(condition, startIndex));
  }

  /** Removes every item that the condition picks, in one pass. */
  removeIf(condition: (item: T) => boolean): void {
    let kept = 0;
    for (let i = 0; i < this._ary.length; i += 1) {
      const item = this._ary[i];
      if (condition(item)) this._adjustItByRemove(kept, 1);
      else this._ary[kept++] = item;
    }
    this._ary.length = kept;
  }

  /** Calls for each item until a call answers exactly false; answers whether it reached the end. */
  foreach(loop: (item: T) => unknown, startIndex = 0): boolean {
    return this._walk(this.it, loop, startIndex);
  }

  /** `foreach` that may run inside another walk of the same list. */
  foreach_safe(loop: (item: T) => unknown, startIndex = 0): boolean {
    const it = this.beginVisit();
    try {
      return this._walk(it, loop, startIndex);
    } finally {
      this.endVisit(it);
    }
  }

  /** `foreach` by plain position: the list must not change meanwhile. */
  foreach_unsafe(loop: (item: T) => unknown, startIndex = 0): boolean {
    for (let i = Math.max(0, startIndex); i < this._ary.length; i += 1) {
      if (loop(this._ary[i]) === false) return false;
    }
    return true;
  }

  clear(): void {
    this._forEachIterator((it) => {
      it._nextIndex = 0;
    });
    this._ary.length = 0;
  }

  /** A new list of the same items, or of `length` of them from `from` on. */
  clone(from?: number, length?: number): FreeList<T> {
    return this.copyTo(new FreeList<T>(), from, length);
  }

  /** Appends the items, or `length` of them from `from` on, to an array or another list, and answers that. */
  copyTo<D extends { push(item: T): unknown }>(dst: D, from = 0, length = this._ary.length): D {
    const start = Math.max(0, from);
    const end = Math.min(start + length, this._ary.length);
    for (let i = start; i < end; i += 1) dst.push(this._ary[i]);
    return dst;
  }

  /** `count` items came at `index`: walks that are past it move along; a walk that stands there visits them next. */
  _adjustItByAdd(index: number, count: number): void {
    this._forEachIterator((it) => {
      if (it._nextIndex > index) it._nextIndex += count;
    });
  }

  /** `count` items from `index` on are about to go: walks that are past them move back. */
  _adjustItByRemove(index: number, count: number): void {
    this._forEachIterator((it) => {
      if (it._nextIndex > index) it._nextIndex = Math.max(index + count, it._nextIndex) - count;
    });
  }

  private _insertAt(item: T, index: number): number {
    this._adjustItByAdd(index, 1);
    this._ary.splice(index, 0, item);
    return this._ary.length;
  }

  private _walk(it: FreeListIterator<T>, loop: (item: T) => unknown, startIndex: number): boolean {
    while (it.hasNext()) {
      if (it.nextIndex < startIndex) it.moveNext();
      else if (loop(it.getNext()) === false) return false;
    }
    return true;
  }

  private _forEachIterator(move: (it: FreeListIterator<T>) => void): void {
    move(this._it);
    if (this._tempIts) for (const it of this._tempIts) move(it);
  }
}
