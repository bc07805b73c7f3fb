/*
 * Runs random commands on a `FreeList` and on a slow model side by side, and compares the items
 * and every open walk after each command. The model needs no index arithmetic, because its cursors
 * stand in the same sequence as the items. Hand-written cases then cover nested walks, early ends,
 * exceptions and the shared array.
 */
import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { FreeList, type FreeListIterator } from './FreeList';

/** The list as one sequence of items and cursors: a cursor stands in the gap before the item it hands out next. */
class SlowList {
  /**
   * In [1, cursor, 2] the cursor has handed out 1 and gives 2 next. Items must be unique, since
   * they are found by value.
   */
  private _sequence: (number | object)[] = [];
  readonly cursors: object[] = [];

  get items(): number[] {
    return this._sequence.filter((x): x is number => typeof x === 'number');
  }

  addCursor(cursor: object): void {
    this.cursors.push(cursor);
    this.rewind(cursor);
  }

  rewind(cursor: object): void {
    this.dropCursor(cursor);
    this._sequence.unshift(cursor);
  }

  dropCursor(cursor: object): void {
    this._sequence = this._sequence.filter((x) => x !== cursor);
  }

  peek(cursor: object): number | undefined {
    // Skips other cursors that stand in the same gap; the cursor itself must be in the sequence.
    return this._sequence.slice(this._sequence.indexOf(cursor)).find((x): x is number => typeof x === 'number');
  }

  next(cursor: object): number | undefined {
    const item = this.peek(cursor);
    if (item !== undefined) {
      this.dropCursor(cursor);
      // The item's position is looked up after the cursor has left, because that shifts everything
      // behind it by one.
      this._sequence.splice(this._sequence.indexOf(item) + 1, 0, cursor);
    }
    return item;
  }

  /** Behind the cursors of the gap, so that they hand the new item out next. */
  insert(item: number, index: number): void {
    const before = this.items[index];
    // An index without an item appends, behind cursors at the end too, so a finished walk has
    // something to visit again.
    this._sequence.splice(before === undefined ? this._sequence.length : this._sequence.indexOf(before), 0, item);
  }

  remove(condition: (item: number) => boolean): void {
    this._sequence = this._sequence.filter((x) => typeof x !== 'number' || !condition(x));
  }

  clear(): void {
    this._sequence = this._sequence.filter((x) => typeof x !== 'number');
  }
}

/**
 * Steps, inserts and removals by position outweigh the rest, so that walks often stand mid-list
 * when it changes. Positions from -1 to 8 also fall outside the list.
 */
const command = fc.oneof(
  { weight: 6, arbitrary: fc.record({ op: fc.constant('next' as const), at: fc.nat(5) }) },
  { weight: 4, arbitrary: fc.record({ op: fc.constant('insert' as const), at: fc.integer({ min: -1, max: 8 }) }) },
  { weight: 3, arbitrary: fc.record({ op: fc.constant('removeAt' as const), at: fc.integer({ min: -1, max: 8 }) }) },
  fc.record({
    op: fc.constantFrom('push', 'pop', 'unshift', 'shift', 'removeIf', 'clear', 'begin', 'end', 'rewind'),
    at: fc.nat(5),
  }),
);

describe('FreeList', () => {
  it('keeps every walk in place through any sequence of changes', () => {
    fc.assert(
      fc.property(fc.array(command, { maxLength: 60 }), (commands) => {
        const list = new FreeList<number>();
        const slow = new SlowList();
        const walks: FreeListIterator<number>[] = [list.it];
        slow.addCursor(walks[0]);
        let fresh = 0;
        for (const { op, at } of commands) {
          const walk = walks[at % walks.length];
          // -1 for an empty list: `pop` then expects undefined, and an append goes to position 0.
          const last = slow.items.length - 1;
          if (op === 'next') {
            expect(walk.hasNext()).toBe(slow.peek(walk) !== undefined);
            // Both sides advance inside this one expectation.
            if (walk.hasNext()) expect(walk.getNext()).toBe(slow.next(walk));
          } else if (op === 'insert') {
            fresh += 1;
            list.insert(fresh, at);
            // The list appends for a negative index, so the model is given the position after its
            // last item.
            slow.insert(fresh, at < 0 ? last + 1 : at);
          } else if (op === 'push' || op === 'unshift') {
            fresh += 1;
            list[op](fresh);
            slow.insert(fresh, op === 'push' ? last + 1 : 0);
          } else if (op === 'removeAt' || op === 'pop' || op === 'shift') {
            const gone = slow.items[op === 'removeAt' ? at : op === 'pop' ? last : 0];
            expect(op === 'removeAt' ? list.removeAt(at) : list[op]()).toBe(gone);
            slow.remove((item) => item === gone);
          } else if (op === 'removeIf') {
            list.removeIf((item) => item % 3 === at % 3);
            slow.remove((item) => item % 3 === at % 3);
          } else if (op === 'clear') {
            list.clear();
            slow.clear();
          } else if (op === 'begin') {
            walks.push(list.beginVisit());
            slow.addCursor(walks[walks.length - 1]);
          } else if (op === 'end' && walks.length > 1) {
            const ended = walks.pop()!;
            list.endVisit(ended);
            slow.dropCursor(ended);
          } else if (op === 'rewind') {
            // Reading `it` is what rewinds the list's iterator; the model follows on the next
            // line.
            expect(list.it).toBe(walks[0]);
            slow.rewind(walks[0]);
          }
          // Copying reads by position and moves no iterator, so the check leaves the walks where
          // they are.
          expect(list.clone().copyTo([] as number[])).toEqual(slow.items);
          for (const each of walks) expect(each.peekNext()).toBe(slow.peek(each));
        }
      }),
      { numRuns: 500 },
    );
  });

  it('walks nested: safely with iterators of their own, and as one shared walk without', () => {
    const visit = (walk: 'foreach' | 'foreach_safe') => {
      const list = new FreeList(['a', 'b', 'c']);
      const seen: string[] = [];
      list[walk]((outer) => {
        seen.push(outer);
        list[walk]((inner) => {
          // Removing 'a' moves the outer safe walk back from 1 to 0, where 'b' now stands. With
          // `foreach` the inner walk uses up the shared iterator, so the outer one ends after 'a'.
          if (inner === 'a' && outer === 'a') list.remove('a');
        });
      });
      return seen.join('');
    };
    expect([visit('foreach_safe'), visit('foreach')]).toEqual(['abc', 'a']);
  });

  it('stops at exactly false, begins where told, and gives its iterator back after an exception', () => {
    const list = new FreeList([1, 2, 3, 4]);
    for (const walk of ['foreach', 'foreach_safe', 'foreach_unsafe'] as const) {
      const seen: number[] = [];
      // `push` answers the new length: the first call gives 0, which does not stop the walk, and
      // the second gives false.
      expect(list[walk]((n) => (seen.push(n) < 2 ? 0 : false), 1)).toBe(false);
      expect(seen).toEqual([2, 3]);
      // A start behind the last item makes no call, so the walk counts as finished.
      expect(list[walk](() => false, 4)).toBe(true);
    }
    const first = list.beginVisit();
    list.endVisit(first);
    expect(() =>
      list.foreach_safe(() => {
        throw new Error('broken');
      }),
    ).toThrow('broken');
    // Getting the same iterator again shows that the broken walk returned it to the pool;
    // otherwise a new one would be made.
    expect(list.beginVisit()).toBe(first);
  });

  it('works on the very array it is given', () => {
    const units = [1];
    const list = new FreeList(units);
    list.push(2);
    list.shift();
    expect(units).toEqual([2]);
    // Unlike an array's own `at`, a negative position does not count from the end.
    expect([list.front, list.back, list.at(-1), list.at(1)]).toEqual([2, 2, undefined, undefined]);
  });
});
