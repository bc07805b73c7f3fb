/*
 * Builds small screens from definitions and checks the size, place and content of their texts
 * after words are set. The build helper wraps one text definition in a package of its own and
 * returns the created text; the test with a sign makes its own package because it needs two
 * children. Widths and places are compared as exact numbers, which works because a wide character
 * measures as much as its font size.
 */
import { describe, expect, it } from 'vitest';
import type { TextChild } from '../../world/format/screen';
import type { Text } from '../engine/text/Text';
import { frame, makePackage } from './fixture';
import { UIPackage } from './UIPackage';
import type { UiText } from './UiText';

/** Wide characters are as wide as the size says, so widths can be told by counting. */
function build(def: Partial<TextChild>): UiText {
  const child: TextChild = { type: 'text', x: 0, y: 0, size: 20, colour: '#4A2A38', ...def };
  const pack = makePackage([{ name: 'it', children: [child] }], {
    pictures: { star: frame(40, 20), hurt_1: frame(30, 60), hurt_2: frame(60, 60) },
  });
  return UIPackage.createObject(pack.name, 'it')!.asCom!.getChildAt(0)!.asTextField!;
}

describe('a text', () => {
  it.each<[string, Partial<TextChild>, string, number[]]>([
    ['takes the room that it needs', {}, '沃恩\n乐园园', [60, 40, 20]],
    ['grows with its lines', { width: 50, fit: 'height' }, '沃恩乐园', [50, 40, 20]],
    ['shrinks to fit', { width: 40, height: 30, fit: 'shrink' }, '沃恩乐园', [40, 30, 10]],
    ['keeps its size otherwise', { width: 50, height: 30 }, '沃恩乐园', [50, 30, 20]],
  ])('%s', (_, def, words, [width, height, size]) => {
    const text = build(def);
    text.text = words;
    // The last two numbers differ in meaning: field.fontSize is the size in use, text.fontSize the
    // one asked for. Four characters at 20 need 80, so a width of 40 brings the field down to 10
    // while the asked size stays 20. Emptying the text must bring the field back to 20.
    expect([text.width, text.height, text.field.fontSize, text.fontSize]).toEqual([width, height, size, 20]);
    text.text = '';
    expect(text.field.fontSize).toBe(20);
  });

  it('in the middle of its box has its sign right before the letters, whatever is written', () => {
    const pack = makePackage([
      {
        name: 'it',
        children: [
          { type: 'graph', name: 'sign', x: 0, y: 0, width: 20, height: 20, follow: [{ to: 'title', x: 'letters' }] },
          {
            type: 'text',
            name: 'title',
            x: 30,
            y: 0,
            width: 200,
            height: 30,
            size: 20,
            colour: '#000',
            align: 'center',
          },
        ],
      },
    ]);
    const parts = UIPackage.createObject(pack.name, 'it')!.asCom!;
    // The title spans 30 to 230. Two characters are 40 wide and begin at 30 + (200 - 40) / 2 =
    // 110, four are 80 wide and begin at 90. The sign, 20 wide, has to move along with that edge.
    const places = ['沃恩', '沃恩乐园'].map((words) => {
      parts.getChild('title')!.text = words;
      return parts.getChild('sign')!.x;
    });
    // 8 lie between them.
    expect(places).toEqual([110 - 28, 90 - 28]);
  });

  it('fills a template once all values are there', () => {
    const text = build({ template: true, text: '{who=沃恩}: {count=0}{unit}' });
    expect(text.field.text).toBe('沃恩: 0');
    // As a replacement string, "$&" would insert the matched placeholder again, so this value
    // shows that variables are put in literally.
    text.setVar('count', '3').setVar('unit', '$&');
    expect(text.field.text).toBe('沃恩: 0');
    text.flushVars();
    expect(text.field.text).toBe('沃恩: 3$&');
  });

  it('with marks shows each look in its place, and is plain without them', () => {
    const text = build({ type: 'richtext', width: 100, height: 60, align: 'right', valign: 'bottom' });
    text.text = '沃<br/>&lt;恩&gt;';
    expect([text.field.text, text.field.numChildren]).toEqual(['沃\n<恩>', 0]);
    // The second line is 40 high and the first 20, which fills the box of 60, so the bottom
    // alignment starts at 0. Both lines are 40 wide and start at 100 - 40 = 60. The look of the
    // size mark, which is never closed, lasts to the end.
    text.text = '沃<color=#ff0000>恩</color><br/><size=40>园';
    const pieces = text.field.children as Text[];
    expect(pieces.map((piece) => [piece.text, piece.colour, piece.x, piece.y])).toEqual([
      ['沃', '#4A2A38', 60, 0],
      ['恩', '#ff0000', 80, 0],
      ['园', '#4A2A38', 60, 20],
    ]);
    expect([text.textWidth, text.textHeight]).toEqual([40, 60]);
  });

  it('can have pictures for letters, as high as its size', () => {
    const text = build({ glyphs: 'hurt', text: '12' });
    // The pictures are 60 high and shrink to the size of 20, a third: 30 and 60 wide become 10 and
    // 20, together 30.
    expect([text.width, text.height]).toEqual([30, 20]);
    text.text = '2';
    expect([text.width, text.field.numChildren]).toEqual([20, 1]);
  });
});
