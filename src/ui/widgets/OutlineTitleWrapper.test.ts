/*
 * Checks that one setter reaches the title and its copies, and where the search for copies ends.
 */
import { expect, it } from 'vitest';
import type { ChildDef } from '../../../world/format/screen';
import { makeComponent } from '../../kit/fixture';
import { OutlineTitleWrapper } from './OutlineTitleWrapper';

it('writes a title and all copies behind it', () => {
  // There is no "n3", and the search stops at the first gap: "n4" keeps its empty text and its
  // size of 20.
  const names = ['n1', 'n2', 'text', 'n4'];
  const children = names.map((name): ChildDef => ({ type: 'text', name, x: 0, y: 0, size: 20, colour: '#000000' }));
  const title = new OutlineTitleWrapper();
  title.init(makeComponent({ children }));
  title.text = '胜利';
  title.setFontSize(40);
  const texts = names.map((name) => title.GetTextField(name)!);
  expect(texts.map(({ text }) => text)).toEqual(['胜利', '胜利', '胜利', '']);
  expect(texts.map(({ fontSize }) => fontSize)).toEqual([40, 40, 40, 20]);
});
