/*
 * Pins how loosely written values are read and how the small text helpers treat their edge cases.
 * Most tests are tables that pair a result with its expectation. The test of illegal words
 * replaces the global configuration and puts it back afterwards.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { Cfg, replaceCfg } from './Cfg';
import { Util } from './Util';
import { deepClone, toInt, toNumber, toType } from './values';

const { ReplaceExist, KeepExist, AppendRudely } = Util.AppendExtType;

describe('loose values', () => {
  // The results are computed while the table is built, so a reader that throws fails the
  // collecting of tests and not a single row. In `parseNumbers`, 'a-b' leaves a lone minus that
  // counts as 0, while ignoring negatives turns the minus of '1-2' into a separator.
  it.each<[string, unknown, unknown]>([
    ['toInt of a text', toInt('3.7'), 3],
    ['toInt below zero', toInt(-0.5), -1],
    ['toInt of no number', [toInt('abc', 7), toInt(null), toInt('')], [7, 0, 0]],
    ['toNumber', [toNumber('0.5'), toNumber(' '), toNumber('1x', -1), toNumber(null, 2)], [0.5, 0, -1, 2]],
    ['toNumber of an unreadable object', toNumber(JSON.parse('{"toString": 1}'), 4), 4],
    ['toType', [toType([]), toType(null), toType({})], ['array', 'null', 'object']],
    [
      'parseNumber',
      [Util.parseNumber(' 1.5e2px'), Util.parseNumber('x', 3), Util.parseNumber(5)],
      [150, 3, Number.NaN],
    ],
    [
      'parseNumbers',
      [Util.parseNumbers(',1,,2;-5'), Util.parseNumbers('a-b'), Util.parseNumbers(null)],
      [[1, 2, -5], [0], []],
    ],
    ['parseNumbers of ranges', [Util.parseNumbers('1-2', true), Util.parseNumbers('1.2.3')], [[1, 2], [1.2]]],
    ['parseInts', Util.parseInts('0|1.7|x|-3'), [0, 1, -3]],
    [
      'parseRange',
      [Util.parseRange('5,2'), Util.parseRange('7'), Util.parseRange('x', false, null)],
      [{ min: 2, max: 5 }, { min: 7, max: 7 }, null],
    ],
    [
      'parsePoint',
      [Util.parsePoint(''), Util.parsePoint('', null), Util.parsePoint('3')],
      [{ x: 0, y: 0 }, null, { x: 3, y: 0 }],
    ],
    ['parseRect', Util.parseRect('1,2,3'), { x: 1, y: 2, width: 3, height: 0 }],
    ['jsonChild', [Util.jsonChild({ a: { b: 1 } }, 'a', 'b'), Util.jsonChild({ a: null }, 'a', 'b')], [1, null]],
  ])('%s', (_, got, expected) => {
    // `toEqual` ignores classes, so plain records can stand for points and rectangles, and NaN
    // equals NaN.
    expect(got).toEqual(expected);
  });

  it('copies records and lists all the way down', () => {
    const source = { list: [{ n: 1 }], none: null };
    const copy = deepClone(source);
    // Changes a record inside a list, which a shallow copy would share with its source.
    copy.list[0].n = 2;
    expect([source, copy]).toEqual([
      { list: [{ n: 1 }], none: null },
      { list: [{ n: 2 }], none: null },
    ]);
  });
});

describe('Util', () => {
  // A dot counts only behind the last slash: in 'a/b.c/d' it stands at 3 and the slash at 5, so
  // there is no extension.
  it.each<[string, string, string]>([
    ['a folder with a point has no extension', Util.getExt('a/b.c/d'), ''],
    ['with its point', Util.getExt('x.png', true), '.png'],
    ['removed', Util.removeExt('a.b/x.png'), 'a.b/x'],
    ['replaced', Util.appendExt('a.png', '.atlas', ReplaceExist), 'a.atlas'],
    ['kept', Util.appendExt('a.png', '.atlas', KeepExist), 'a.png'],
    ['appended where there is none', Util.appendExt('a', 'atlas'), 'a.atlas'],
    ['appended rudely', Util.appendExt('a.atlas', '.atlas', AppendRudely), 'a.atlas.atlas'],
    ['never to a folder', Util.appendExt('dir/', 'atlas', AppendRudely), 'dir/'],
  ])('extension: %s', (_, got, expected) => {
    expect(got).toBe(expected);
  });

  it.each([
    [7, '7.00'],
    [1234567, '1,234,567.00'],
    [1234.5, '1,234.50'],
    [0.999, '0.99'],
    ['abc', '0.00'],
  ])('money: %s is %s', (value, text) => {
    expect(Util.toMoneyStr(value)).toBe(text);
  });

  // Eight wide characters reach 16 at the eighth, beyond 14, so six remain before the two points.
  // In the last row the cut after six code units would split the emoji, so it moves back to five.
  it.each([
    ['一二三四五六七', undefined, '一二三四五六七'],
    ['一二三四五六七八', undefined, '一二三四五六..'],
    ['abcdefghijklmnop', undefined, 'abcdefghijklm..'],
    ['abcdef', 4, 'abc..'],
    ['一二三四🦕六七八', 14, '一二三四🦕..'],
    ['一二三四五🦕七八', 14, '一二三四五..'],
  ])('name: %s in %s is %s', (name, width, shown) => {
    expect(Util.adjustName(name, width)).toBe(shown);
  });

  describe('strVerify', () => {
    afterEach(() => replaceCfg(null));

    it('refuses texts with a configured word, and only those', () => {
      expect(Util.strVerify('anything')).toBe(true);
      // The first row is skipped as a heading, which is why 'word' passes below while 'bad' is
      // refused.
      replaceCfg({ Tables: { illegalWords: [['word'], ['bad'], ['']] } } as never);
      expect([Util.strVerify('not bad'), Util.strVerify('word'), Cfg.Tables !== undefined]).toEqual([
        false,
        true,
        true,
      ]);
    });
  });

  it('draws the same for the same seed, below the upper bound', () => {
    const draws = [1, 2, 77, 1e6].map((seed) => Util.randomWithSeed(2, 3, seed));
    expect(draws).toEqual([1, 2, 77, 1e6].map((seed) => Util.randomWithSeed(2, 3, seed)));
    // Four different draws show that the seed really matters.
    expect(new Set(draws).size).toBe(4);
    expect(draws.every((draw) => draw >= 2 && draw < 3)).toBe(true);
  });
});
