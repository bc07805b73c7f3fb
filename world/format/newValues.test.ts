import { expect, it } from 'vitest';
import { newValues } from './newValues';

const before = { prices: [10, 20], name: 'egg', more: { at: null } };

it.each([
  ['nothing', before, []],
  [
    'values',
    { prices: [10, 25], name: '', more: { at: 3 } },
    [
      [['prices', '1'], 25],
      [['name'], ''],
      [['more', 'at'], 3],
    ],
  ],
  ['a row', { ...before, prices: [10, 20, 30] }, null],
  ['a name', { ...before, more: { on: null } }, null],
  ['the order', { name: 'egg', prices: [10, 20], more: { at: null } }, null],
  ['a list in the place of a value', { ...before, name: ['egg'] }, null],
  ['a value that has gone', { ...before, name: undefined }, null],
])('tells what is new: %s', (_, after, expected) => {
  expect(newValues(before, after)).toEqual(expected);
});
