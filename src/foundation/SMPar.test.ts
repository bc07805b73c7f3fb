import { afterEach, describe, expect, it } from 'vitest';
import { setRandomSource } from './random';
import { SMPar } from './SMPar';

describe('SMPar', () => {
  afterEach(() => setRandomSource());

  it.each<[string, number, (set: SMPar) => unknown, unknown]>([
    ['an override of 0 wins', 0, (set) => set.singlePar('speed'), 0],
    ['one value is the only choice', 0.9, (set) => set.arrayPar('one'), 'walk'],
    ['choices weigh the same', 0.9, (set) => set.arrayPar('three'), 'c'],
    ['choices weigh what they say', 0.7, (set) => set.arrayPar('weighed'), 'idle'],
    ['and 1 when they say nothing', 0.8, (set) => set.arrayPar('weighed'), 'walk'],
    ['no choices', 0, (set) => [set.arrayPar('none', 'idle'), set.arrayPar('absent')], ['idle', undefined]],
    ['a choice of the override', 0.9, (set) => set.arrayPar('overridden'), 'b'],
    ['a number is a range', 0.9, (set) => set.rangePar('number'), 3],
    ['a range without its end', 0.5, (set) => set.rangePar('range'), 3.5],
    ['a range of whole numbers with its end', 0.99, (set) => set.rangePar('range', 0, true), 5],
    ['half a range', 0.5, (set) => [set.rangePar('from', 9), set.rangePar('upTo', 1)], [2, 2.5]],
    [
      'no range',
      0.5,
      (set) => [set.rangePar('one', 7), set.rangePar('absent', 3), set.rangePar('absent')],
      [7, 3, undefined],
    ],
    ['a set inside', 0, (set) => [set.sub('inner')?.singlePar('a'), set.sub('absent')], [1, null]],
  ])('%s', (_, draw, read, expected) => {
    setRandomSource(() => draw);
    const configuration = {
      speed: 5,
      one: 'walk',
      three: ['a', 'b', 'c'],
      weighed: [{ value: 'idle', prob: 3 }, { value: 'walk' }],
      none: [],
      overridden: 'a',
      number: 3,
      range: [2, 5],
      from: { min: 2 },
      upTo: { max: 4 },
      inner: { a: 1 },
    };
    // The second set over a configuration reads what the first one parsed.
    for (let i = 0; i < 2; i += 1) {
      const set = SMPar.wrap(configuration, { speed: 0, overridden: ['b'] });
      expect(read(set)).toEqual(expected);
      expect(SMPar.unwrap(set)).toBeNull();
    }
  });
});
