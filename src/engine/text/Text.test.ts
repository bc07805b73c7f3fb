/*
 * Checks how large a text gets and where its lines lie, with font tables made up here so that the
 * expected numbers can be worked out by hand. These tables are shared by all texts: widths are
 * installed once, while heights and offsets are cleared after each test. The last cases call the
 * line breaker directly, with widths of their own.
 */
import { afterEach, beforeAll, describe, expect, it } from 'vitest';
import { breakLines } from './breakLines';
import { setFontWidths } from './fonts';
import { Text } from './Text';

/** A text in a font whose letters are all half as wide as high, and Chinese characters as wide. */
function make(text: string, style: Partial<Text> = {}): Text {
  return Object.assign(new Text(), { font: 'Test', fontSize: 20, text, ...style });
}

const tops = (text: Text) => text._placeLines().map((line) => line.y);

describe('Text', () => {
  // In thousandths of the font size: at 20, a listed letter is 10 wide, another 20.
  beforeAll(() => setFontWidths('Test 400', { usual: 1000, listed: [[500, 'abcdefghij 0123456789,.()•']] }));
  afterEach(() => {
    Text.setMetrics();
    Text.setOffset();
  });

  it('is as high as its font without tables, with the leading between lines only', () => {
    expect(make('a').textHeight).toBe(20);
    expect(make('a\nb\nc', { leading: 4, padding: [3, 0, 5, 0] }).textHeight).toBe(68 + 8);
  });

  it('takes its heights from the tables', () => {
    Text.setMetrics(
      { 20: 30, 21: 0, func: (size) => size * 2 },
      { 20: 24, func: (size) => size },
      undefined,
      undefined,
    );
    expect(make('a\nb\nc', { leading: 4 }).textHeight).toBe(86);
    // The entry of 0 for 21 counts as none, so both sizes are doubled by the function.
    expect([21, 12.5].map((fontSize) => make('a', { fontSize }).textHeight)).toEqual([42, 25]);
    expect(make('a\nb', { bold: true }).textHeight).toBe(40);
  });

  it.each<[string, Partial<Text>, number[]]>([
    ['middle, also too high for its box', { valign: 'middle', height: 30 }, [-5 + 7, 15 + 7]],
    ['bottom, also too high for its box', { valign: 'bottom', height: 30 }, [-10 + 7, 10 + 7]],
    ['top', { valign: 'top', height: 100, padding: [3, 0, 5, 0] }, [10, 30]],
    ['middle between paddings', { valign: 'middle', height: 100, padding: [3, 0, 5, 0] }, [28 + 7, 48 + 7]],
    ['without a set height at the top, without the offset', { valign: 'bottom', padding: [3, 0, 5, 0] }, [3, 23]],
  ])('places its lines: %s', (_, style, expected) => {
    // Two lines take 40, so a height of 30 leaves -10: half of it goes above in the middle, all of
    // it at the bottom. With height 100 and paddings, the middle gives 60 / 2 + 3 - 5 = 28.
    Text.setOffset({ 20: 7 });
    expect(tops(make('a\nb', style))).toEqual(expected);
  });

  it('uses an offset of 0, and the formula only where there is no entry', () => {
    Text.setOffset({ 20: 0, func: () => 9 });
    expect([20, 22].map((fontSize) => tops(make('a', { fontSize, height: 50 }))[0])).toEqual([0, 9]);
  });

  it('draws the lines that its overflow allows', () => {
    Text.setMetrics({ 20: 24 }, { 20: 24 });
    const text = make('0\n1\n2\n3\n4\n5\n6\n7\n8\n9', { leading: 4, height: 100, overflow: 'hidden' });
    const shown = () =>
      text
        ._placeLines()
        .map((line) => line.text)
        .join('');
    // Lines are 28 apart: 100 / 28 = 3.57 is rounded down when hidden, up to four when scrolling.
    expect(shown()).toBe('012');
    text.overflow = 'scroll';
    text.scrollY = 60;
    expect([shown(), tops(text)[0]]).toEqual(['2345', 2 * 28 - 60]);
    text.overflow = 'visible';
    expect(shown()).toBe('0123456789');
  });

  it('measures and aligns lines by the widths of its font', () => {
    const text = make('ab\n汉字汉', { letterSpacing: 2, align: 'right' });
    // No spacing follows the last letter: 3 * 20 + 2 * 2 = 64.
    expect([text.textWidth, text.width, text.height]).toEqual([64, 64, 40]);
    expect(text._placeLines().map((line) => line.x)).toEqual([64 - 22, 0]);
    text.size(100, 50);
    expect(text._placeLines().map((line) => line.x)).toEqual([78, 36]);
    text.asPassword = true;
    // The line break becomes a dot too, which leaves a single line.
    expect(text.lines).toEqual(['●●●●●●']);
  });

  it.each([
    ['at blanks, which are not measured', 'abc def  ghi', 3, ['abc', 'def', 'ghi']],
    ['between Chinese characters', '汉字汉字', 4, ['汉字', '汉字']],
    ['not before closing marks', '汉字汉，字', 6, ['汉字', '汉，字']],
    ['not behind opening marks', '汉（字）汉', 6, ['汉', '（字）', '汉']],
    ['between scripts', '汉abc字', 4, ['汉', 'abc', '字']],
    ['inside a word that is too long', 'abcdef gh', 4, ['abcd', 'ef', 'gh']],
    ['where it says so', 'a\r\n\nb', 9, ['a', '', 'b']],
  ])('breaks lines %s', (_, text, most, expected) => {
    // Chinese characters and full-width marks count 2, others 1. 汉字汉 would just fill 6, but the
    // comma may not begin a line and takes the character before it along.
    expect(breakLines(text, most, (character) => (character < '一' && character !== '，' ? 1 : 2))).toEqual(expected);
  });
});
