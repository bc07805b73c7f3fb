/*
 * Follows marked text from readMarks through breakRuns on plain data, and checks that escapeMarks
 * keeps foreign text from being read as marks.
 */
import { describe, expect, it } from 'vitest';
import { breakRuns, escapeMarks, readMarks } from './richText';

describe('marks in a text', () => {
  it.each([
    ['一<br/>二<BR>三\n四', [[{ text: '一' }], [{ text: '二' }], [{ text: '三' }], [{ text: '四' }]]],
    [
      'a<b>b<color=#ff0000>c</b>d</color><size=30>e',
      [
        [
          { text: 'a' },
          { text: 'b', bold: true },
          { text: 'c', bold: true, colour: '#ff0000' },
          { text: 'd', colour: '#ff0000' },
          { text: 'e', size: 30 },
        ],
      ],
    ],
    ['<img=ui://GameUI/item_1/>x', [[{ text: '', image: 'ui://GameUI/item_1' }, { text: 'x' }]]],
    ['<script>&lt;b&gt; &amp;lt; 1 < 2</script>', [[{ text: '<script><b> &lt; 1 < 2</script>' }]]],
  ])('%s', (source, expected) => {
    expect(readMarks(source)).toEqual(expected);
  });

  // Each letter counts as 1 wide. "one two " fills all 8, so "three" moves to the next line as a
  // whole, although its look changes inside the word. With its blank it takes 6, two wide
  // characters bring that line to 8, and a third would make 9.
  it('break between words and between wide characters, looks notwithstanding', () => {
    const broken = breakRuns(readMarks('one two <b>th</b>ree 沃恩乐园'), 8, (run) => run.text.length);
    expect(broken.map((line) => line.map((run) => run.text).join('|'))).toEqual(['one two ', 'th|ree 沃恩', '乐园']);
    expect(broken[1].map((run) => [run.x, run.width])).toEqual([
      [0, 2],
      [2, 6],
    ]);
  });
});

// The name already holds "&lt;", so its ampersand must be escaped as well; otherwise reading would
// turn that into a bare bracket.
it('shows what players have written as they have written it', () => {
  const name = '<b>&lt;Mo&amp;</b><img=http://x>';
  expect(readMarks(`<color=#ff0000>${escapeMarks(name)}</color>!`)).toEqual([
    [{ text: name, colour: '#ff0000' }, { text: '!' }],
  ]);
});
