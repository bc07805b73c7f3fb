/*
 * Checks the containers through their public methods, mostly by running several calls inside one
 * array literal and comparing all answers at once. Such calls run from left to right on a shared
 * object, so their order is part of each test. A list named in the literal is held by reference
 * and shows its state after the last call.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { arrays } from './arrays';
import { FastDict } from './FastDict';
import { FastSet } from './FastSet';
import { ObjectPool } from './ObjectPool';
import { SizedStack, Stack } from './Stack';

describe('FastDict', () => {
  it('counts its entries and answers what it replaced', () => {
    const dict = new FastDict<unknown>();
    const steps: [string | number | null, unknown, unknown, number][] = [
      ['k', 'v', undefined, 1],
      ['k', 'v', undefined, 1],
      ['k', 'w', 'v', 1],
      ['k', null, 'w', 0],
      ['k', undefined, undefined, 0],
      [5, 0, undefined, 1],
      ['5', false, 0, 1],
      ['', '', undefined, 2],
      [null, 1, undefined, 2],
    ];
    // All rows act on one dictionary, so each builds on those before: storing 'v' again answers
    // undefined, null takes 'k' out, and '5' replaces what 5 stored.
    for (const [key, value, answer, size] of steps) {
      expect([dict.setValue(key, value), dict.size]).toEqual([answer, size]);
    }
  });

  it('takes any text as a key', () => {
    const dict = new FastDict<object>();
    // Names that every ordinary object inherits; a plain lookup would find them before anything
    // was stored.
    for (const key of ['__proto__', 'constructor', 'toString']) {
      expect([dict.getValue(key), dict.containsKey(key)]).toEqual([undefined, false]);
      const value = { key };
      dict.setValue(key, value);
      expect([dict.getValue(key), dict.keys().includes(key)]).toEqual([value, true]);
    }
    // Had '__proto__' set the prototype of the native object, the stored value's field `key` would
    // show through here.
    expect('key' in dict.unsafe_native).toBe(false);
    dict.remove('__proto__');
    expect(dict.keys()).toEqual(['constructor', 'toString']);
  });

  it('visits numbers first, skips what goes and leaves out what comes', () => {
    const dict = new FastDict<number>();
    // `entries` yields position and element, so 'b' gets 0, 2 gets 1, and so on.
    for (const [value, key] of ['b', 2, 'a', 1, 'c'].entries()) dict.setValue(key, value);
    const seen: string[] = [];
    dict.forEach((key) => {
      seen.push(key);
      dict.remove('a');
      dict.setValue('d', 9);
      // False at 'b' ends the walk, so 'c' is not seen though it is still a key.
      return key !== 'b';
    });
    expect(seen).toEqual(['1', '2', 'b']);
    expect(dict.keys()).toEqual(['1', '2', 'b', 'c', 'd']);
  });
});

describe('FastSet', () => {
  const setOf = (...elements: (string | number)[]): FastSet => {
    const set = new FastSet();
    for (const element of elements) set.add(element);
    return set;
  };

  it('knows an element by its text', () => {
    const set = setOf(5);
    expect([set.contains('5'), set.add('5'), set.add(null), set.toArray(), `${set}`]).toEqual([
      true,
      false,
      false,
      [5],
      '[5]',
    ]);
    expect([set.remove('5'), set.remove('5'), set.isEmpty]).toEqual([true, false, true]);
  });

  it('compares and joins', () => {
    // Starts from a fresh set each time, because the operation changes the set it is called on.
    const change = (how: 'union' | 'intersection' | 'difference'): unknown[] => {
      const set = setOf(1, 2, 3);
      set[how](setOf(2, 3, 4));
      return set.toArray();
    };
    expect([change('union'), change('intersection'), change('difference')]).toEqual([[1, 2, 3, 4], [2, 3], [1]]);
    expect([setOf().isSubsetOf(setOf()), setOf(1).isSubsetOf(setOf(2, 3)), setOf(2).isSubsetOf(setOf(2, 3))]).toEqual([
      true,
      false,
      true,
    ]);
  });
});

describe('stacks', () => {
  const visited = (stack: Stack<number> | SizedStack<number>): number[] => {
    const seen: number[] = [];
    // `push` answers the new length, never false, so the walk runs to its end.
    stack.forEach((n) => seen.push(n));
    return seen;
  };

  it('hand the newest out first; a bound drops the oldest', () => {
    const stack = new Stack<number>();
    const sized = new SizedStack<number>(2);
    for (const n of [1, 2, 3]) {
      stack.push(n);
      sized.push(n);
    }
    expect([visited(stack), visited(sized)]).toEqual([
      [1, 2, 3],
      [3, 2],
    ]);
    expect(sized.push(null as never)).toBe(false);
    // The bounded stack holds only 3 and 2, so its third `pop` and the `peek` after it find
    // nothing.
    expect([stack.pop(), sized.pop(), sized.pop(), sized.pop(), sized.peek()]).toEqual([3, 3, 2, undefined, undefined]);
  });
});

describe('arrays', () => {
  it('removes in place', () => {
    const list = [1, 2, 3, 4, 2];
    const even = (n: number): boolean => n % 2 === 0;
    expect([arrays.remove(list, 2), arrays.remove(list, 9), list]).toEqual([true, false, [1, 3, 4, 2]]);
    // From [1,3,4,2] the last even number, 2, goes first, then 4.
    expect([arrays.removeLastIf(list, even), arrays.removeFirstIf(list, even), list]).toEqual([2, 4, [1, 3]]);
    arrays.insert(list, 8, 1);
    arrays.insert(list, 9, -1);
    // The inserts made [1,8,3,9]; this leaves [1,3,9], and the later swap of positions 0 and 2
    // gives [9,3,1].
    arrays.removeIf(list, even);
    expect([list, arrays.swap(list, 0, 3), arrays.swap(list, 0, 2), arrays.toString(list)]).toEqual([
      [9, 3, 1],
      false,
      true,
      '[9,3,1]',
    ]);
    expect([arrays.removeAt(list, 3), arrays.removeAt(list, -1), arrays.removeAt(null, 0)]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });
});

describe('ObjectPool', () => {
  afterEach(() => vi.restoreAllMocks());

  it('keeps up to its bound and refuses what it holds already', () => {
    // Keeps the expected message off the console and records it for the check below.
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const disposed: object[] = [];
    const pool = new ObjectPool(
      2,
      () => ({}),
      (object) => disposed.push(object),
    );
    // All three are fetched before one comes back, so each is newly created.
    const [a, b, c] = [pool.fetch(), pool.fetch(), pool.fetch()];
    // a and b fill the two places, c goes to the disposer, and null leaves the count alone.
    for (const object of [a, b, c, null]) expect(pool.gabage(object)).toBeNull();
    expect([disposed, pool.profile('pool')]).toEqual([[c], 'pool 0/2 (max=2)']);
    // Already held, so it is reported before the used count drops: that stays 0, not -1.
    pool.gabage(a);
    expect([error.mock.calls, pool.usedNum, pool.poolNum]).toEqual([[['object pool error']], 0, 2]);
    // The pool hands out the object returned last, and b went in after a.
    expect(pool.fetch()).toBe(b);
  });
});
