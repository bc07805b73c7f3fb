/**
 * Static helpers that work directly on the caller's array: inserting, removing and swapping change
 * it in place, while `copy` makes a new one. Searches by value compare with `===` unless given
 * another test, and `contains` and `remove` build on `indexOf`. The removers by condition look up
 * a position and hand it to `removeAt`, which treats -1 as nothing to remove.
 */
type Equals<T> = (element: T, item: T) => boolean;
type Condition<T> = (element: T) => boolean;
type Maybe<T> = T[] | null | undefined;

/**
 * Strict equality: objects match by identity, and NaN is never found.
 */
const same = (a: unknown, b: unknown): boolean => a === b;

/** Searching, inserting and removing in plain arrays. What finds no element answers undefined. */
export class arrays {
  static indexOf<T>(array: T[], item: T, equalsFunction: Equals<T> = same): number {
    return array.findIndex((element) => equalsFunction(element, item));
  }

  static indexIf<T>(array: Maybe<T>, callback: Condition<T>): number {
    return array?.findIndex(callback) ?? -1;
  }

  static lastIndexOf<T>(array: T[], item: T, equalsFunction: Equals<T> = same): number {
    return array.findLastIndex((element) => equalsFunction(element, item));
  }

  static findFirstIf<T>(array: Maybe<T>, callback: Condition<T>): T | undefined {
    return array?.find(callback);
  }

  static contains<T>(array: T[], item: T, equalsFunction?: Equals<T>): boolean {
    return arrays.indexOf(array, item, equalsFunction) >= 0;
  }

  /** Inserts before the element now at `idx`; a position outside the array appends. Answers the new length. */
  static insert<T>(array: T[], t: T, idx: number): number {
    // A negative start would make splice count from the end: -1 would land before the last element
    // instead of after it.
    array.splice(idx < 0 ? array.length : idx, 0, t);
    return array.length;
  }

  static remove<T>(array: Maybe<T>, item: T, equalsFunction?: Equals<T>): boolean {
    const index = array ? arrays.indexOf(array, item, equalsFunction) : -1;
    // Only the first match goes: taking 2 from [1,2,3,4,2] leaves [1,3,4,2].
    if (index >= 0) array!.splice(index, 1);
    return index >= 0;
  }

  static removeAt<T>(array: Maybe<T>, index: number): T | undefined {
    // Without the guard, a failed search's -1 would make splice take the last element.
    return index >= 0 ? array?.splice(index, 1)[0] : undefined;
  }

  static frequency<T>(array: T[], item: T, equalsFunction: Equals<T> = same): number {
    return array.filter((element) => equalsFunction(element, item)).length;
  }

  static equals<T>(array1: T[], array2: T[], equalsFunction: Equals<T> = same): boolean {
    return array1.length === array2.length && array1.every((element, i) => equalsFunction(element, array2[i]));
  }

  static copy<T>(array: T[]): T[] {
    return array.slice();
  }

  static swap<T>(array: T[], i: number, j: number): boolean {
    // `in` refuses negative positions, those past the end, and holes.
    if (!(i in array && j in array)) return false;
    [array[i], array[j]] = [array[j], array[i]];
    return true;
  }

  static toString(array: unknown[] = []): string {
    return `[${array.join(',')}]`;
  }

  /** Answers false when a call answered exactly false, which ends the walk. */
  static forEach<T>(array: Maybe<T>, callback: (element: T) => unknown): false | undefined {
    for (const element of array ?? []) if (callback(element) === false) return false;
    return undefined;
  }

  static removeLastIf<T>(array: Maybe<T>, callback: Condition<T> | null | undefined): T | undefined {
    return array && callback ? arrays.removeAt(array, array.findLastIndex(callback)) : undefined;
  }

  static removeFirstIf<T>(array: Maybe<T>, callback: Condition<T> | null | undefined): T | undefined {
    return array && callback ? arrays.removeAt(array, array.findIndex(callback)) : undefined;
  }

  /** Removes all that the condition picks, in one pass. */
  static removeIf<T>(array: Maybe<T>, callback: Condition<T> | null | undefined): void {
    if (!array || !callback) return;
    let kept = 0;
    for (let i = 0; i < array.length; i += 1) {
      // `kept` never overtakes `i`, so no unread element is overwritten.
      if (!callback(array[i])) array[kept++] = array[i];
    }
    // Cuts the leftover tail: [1,8,3,9] without its even number would otherwise end as [1,3,9,9].
    array.length = kept;
  }

  static front<T>(array: Maybe<T>): T | undefined {
    return array?.[0];
  }

  static back<T>(array: Maybe<T>): T | undefined {
    return array?.[array.length - 1];
  }
}
