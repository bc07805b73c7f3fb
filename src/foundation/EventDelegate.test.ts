/*
 * Checks what a list of listeners does when it is changed or called again in the middle of a call,
 * and how it counts and removes pairs. The first group builds a fresh list for each case and
 * compares the order in which names were heard.
 */
import { describe, expect, it } from 'vitest';
import { EventDelegate } from './EventDelegate';

describe('EventDelegate', () => {
  /** Four listeners a to d; what b does during the call decides who is heard. */
  const heardWhen = (act: (list: EventDelegate, callers: Record<string, object>, say: Function) => void): string => {
    const list = EventDelegate.create();
    let heard = '';
    let isFirst = true;
    const callers: Record<string, object> = {};
    function say(this: { name: string }): void {
      heard += this.name;
      // Only b acts, and only once; otherwise the case that calls the list anew would never end.
      if (this.name !== 'b' || !isFirst) return;
      isFirst = false;
      act(list, callers, say);
    }
    for (const name of 'abcd') {
      callers[name] = { name };
      list.add(callers[name], say);
    }
    list.execute();
    EventDelegate.gabage(list);
    return heard;
  };

  // An added listener is still heard in the same run. After a nested run the outer one does not go
  // on: "ab", then "abcd", with no second "cd".
  it.each<[string, string, Parameters<typeof heardWhen>[0]]>([
    ['takes itself off', 'abcd', (list, { b }, say) => list.remove(b, say as never)],
    ['takes an earlier one off', 'abcd', (list, { a }) => list.remove(a)],
    ['takes a later one off', 'abd', (list, { c }) => list.remove(c)],
    ['adds one', 'abcde', (list, _, say) => list.add({ name: 'e' }, say as never)],
    [
      'clears the list and adds one',
      'abe',
      (list, _, say) => {
        list.clear();
        list.add({ name: 'e' }, say as never);
      },
    ],
    ['calls the list anew', 'ababcd', (list) => list.execute()],
  ])('b %s', (_, heard, act) => {
    expect(heardWhen(act)).toBe(heard);
  });

  it('counts, and takes off one pair or all of a caller', () => {
    const list = new EventDelegate();
    const [me, other, f, g] = [{}, {}, () => {}, () => {}];
    for (const [caller, func] of [
      [me, f],
      [me, f],
      [other, f],
      [me, g],
    ] as const)
      list.add(caller, func);
    list.addIfNotExist(me, g);
    // No such pair is listed yet, so this one is added as the fifth, while the line before adds
    // nothing.
    list.addIfNotExist(null, g);
    list.add(me, null);
    expect([list.exist(me, f), list.exist(me), list.exist(null), list.records.length]).toEqual([2, 3, 1, 5]);
    list.remove(me, f);
    expect(list.exist(me, f)).toBe(1);
    list.remove(me);
    // Without a caller and a function nothing is removed, so (other, f) and (null, g) remain.
    list.remove(null);
    expect([list.exist(me), list.records.length]).toEqual([0, 2]);
  });
});
