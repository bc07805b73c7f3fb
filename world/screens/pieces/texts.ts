import { buttonTones, tone } from '../../art/draw/colour';
import type { ChildBase, FollowDef, InputChild, TextChild, TextStyle } from '../../format/screen';

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Anything else a child may say about itself: name, pages, visibility and so on. */
export type More<Child extends ChildBase = ChildBase> = Partial<Omit<Child, 'type' | keyof Box>>;

/** Follows its component in both directions. */
export const stretch: FollowDef[] = [{ x: 'stretch', y: 'stretch' }];

const text = (words: string, box: Box, style: TextStyle, more: More<TextChild>): TextChild => ({
  type: 'text',
  text: words,
  valign: 'middle',
  ...style,
  ...box,
  ...more,
});

/** The line around letters on the red ribbons of popups and on the park's own sign. */
export const ribbonLine = buttonTones.coral.text;

/** A name in fat white letters with a dark line: for ribbons, buttons and everything over pictures. */
export const title = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'title', size: 34, colour: tone.white, outline: tone.ink, align: 'center' }, more);

/** A name in dark letters, for cream ground. */
export const heading = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'title', size: 32, colour: tone.ink }, more);

/** A figure in dark digits, for cream ground. */
export const figure = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'number', size: 27, colour: tone.ink }, more);

/** A figure in white digits with a dark line: over pictures, bars and cells. */
export const brightFigure = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'number', size: 27, colour: tone.white, outline: tone.ink, align: 'center' }, more);

/** One line of a sentence on cream. */
export const line = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'body', size: 24, colour: tone.ink, bold: true }, more);

/** Several lines that break within the box. */
export const paragraph = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'body', size: 24, colour: tone.ink, leading: 6 }, { wrap: true, valign: 'top', ...more });

/** A side remark, softer than the rest; the smallest text there is. */
export const note = (words: string, box: Box, more: More<TextChild> = {}) =>
  text(words, box, { face: 'body', size: 22, colour: tone.inkSoft, bold: true }, more);

/** A field to type into, without its frame: lay it over the picture "field". */
export const typing = (name: string, prompt: string, box: Box, more: More<InputChild> = {}): InputChild => ({
  type: 'input',
  name,
  prompt,
  face: 'body',
  size: 26,
  colour: tone.ink,
  valign: 'middle',
  ...box,
  ...more,
});
