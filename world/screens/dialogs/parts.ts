import type { ChildDef, TextChild } from '../../format/screen';
import { ui } from '../../names';
import { type Box, figure, image, type More, note, picture, title } from '../pieces/index';

/** What a step up adds, in green: code hides it when there is nothing to add. */
export const gain = (name: string, box: Box, more: More<TextChild> = {}): TextChild =>
  figure('+0', box, { name, size: 28, colour: '#2F7A2A', fit: 'shrink', ...more });

/** A short word on a dark pill, over a picture. */
export const tag = (name: string, words: string, box: Box, more: More<TextChild> = {}): ChildDef[] => [
  image('pill_dark', box, { touchable: false, pages: more.pages }),
  title(
    words,
    { ...box, x: box.x + 12, width: box.width - 24, y: box.y - 1 },
    { name, size: 28, outline: undefined, fit: 'shrink', touchable: false, ...more },
  ),
];

export interface Stat {
  label: string;
  icon: string;
  value: string;
  /** The child that shows what the next step adds. */
  gain?: string;
}

/** One figure of a building on a card of its own, 112 high: what it is, how much, and what the next step adds. */
export function statCard(stat: Stat, x: number, y: number, width: number): ChildDef[] {
  return [
    image('card', { x, y, width, height: 116 }),
    picture('', { x: x + 10, y: y + 8, width: 36, height: 36 }, { url: ui(stat.icon) }),
    note(stat.label, { x: x + 50, y: y + 8, width: width - 58, height: 36 }),
    figure(
      '0',
      { x: x + 8, y: y + 38, width: width - 16, height: 42 },
      { name: stat.value, size: 32, align: 'center', fit: 'shrink' },
    ),
    ...(stat.gain
      ? [gain(stat.gain, { x: x + 8, y: y + 72, width: width - 16, height: 37 }, { align: 'center' })]
      : []),
  ];
}
