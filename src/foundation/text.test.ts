/*
 * Tables of cases for the two formatters, each row giving the template, the expected text and then
 * the arguments. The last test covers translation, which works through the shared `languageSlot`.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { format, format_string, languageSlot, ttt } from './text';

describe('format_string', () => {
  it.each<[string, string, ...unknown[]]>([
    ['{0} and {1}', 'a and 2', 'a', 2],
    ['{0}', 'undefined'],
    ['{0}{1}', 'null0.5', null, 0.5],
    ['{0}', '{"a":1}', { a: 1 }],
    ['{10}', 'k', ...'abcdefghijk'],
    ['{{0}}', '{0}', 'a'],
    ['a}}b}c}}}', 'a}b}c}}', 'a'],
    ['{}{x}{-1}', '', 'a'],
    ['abc{', 'abc{', 'a'],
    ['a{b {{c}}', 'a}', 'a'],
    ['a{b {{c', 'a{b {{c', 'a'],
    ['{n=5} items', '3 items', { n: 3 }],
    ['{n=5} items', '5 items', {}],
    ['{n=5} items', '5 items'],
    ['{n=5} items', ' items', { n: '' }],
    ['{n=5} items', 'null items', { n: null }],
    ['{n=1} {1}', '2 b', { n: 2 }, 'b'],
    ['', '', 'a'],
  ])('%s gives %s', (text, filled, ...args) => {
    expect(format_string(text, ...args)).toBe(filled);
  });
});

describe('format', () => {
  // Arguments are filled in one after another, so a '{1}' brought in by the first is itself
  // replaced by the second: 'xx'. Dollar signs come through unchanged.
  it.each<[string, string, ...unknown[]]>([
    ['{0}-{1}', 'a-{1}', 'a'],
    ['{0}{1}', '{0}x', null, 'x'],
    ['{a}{b}', '1{b}', { a: 1, b: null }],
    ['{0}{1}', 'xx', '{1}', 'x'],
    ['{0}{0}', "$&$'$&$'", "$&$'"],
    ['{0}', '{0}', null],
  ])('%s gives %s', (text, filled, ...args) => {
    expect(format(text, ...args)).toBe(filled);
  });
});

describe('ttt', () => {
  // The slot outlives a test, so a table left in it would reach later ones.
  afterEach(() => languageSlot.fill(null));

  it('translates the template before it is filled', () => {
    expect([ttt('{0} 级', 3), ttt('')]).toEqual(['3 级', '']);
    languageSlot.fill({ translate: (text) => (text === '{0} 级' ? 'level {0}' : text) });
    // Filled first, the text would be '3 级', which this table does not know.
    expect(ttt('{0} 级', 3)).toBe('level 3');
  });
});
