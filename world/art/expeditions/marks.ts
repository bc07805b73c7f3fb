/*
 * Draws an hourglass icon and a badge that says NEW. The badge's word is made of strokes instead
 * of text, so it depends on no font.
 */
import type { Picture } from '../../format/picture';
import { shade, tone } from '../draw/colour';
import { points, rect } from '../draw/shapes';
import { at, lineOf, plain } from '../draw/svg';
import { draw, icon, lit, softly, star } from '../icons/draw';

/** Sand that still has to run. */
const sandGlass = () =>
  draw(
    [
      {
        outline: points('-17 -22, 17 -22, 14 -10, 3 0, 14 10, 17 22, -17 22, -14 10, -3 0, -14 -10'),
        corner: 6,
        colour: '#DDF3FB',
        inside: plain('M-12 -8H12L3 1V14L16 24H-16L-3 14V1Z', tone.amber),
        ...softly,
      },
    ],
    [
      { outline: rect(-22, -28, 44, 11), corner: 5, colour: tone.clay, ...softly },
      { outline: rect(-22, 17, 44, 11), corner: 5, colour: tone.clay, ...softly },
    ],
  );

/** Says that there is something to discover. */
const newMark = () => {
  // N, E and W, from -9 to 9 in height; an M lifts the pen.
  const word = 'M-25 9V-9L-14 9V-9M-1 -9H-9V9H-1M-9 0H-3M5 -9L10 9L15 -4L20 9L25 -9';
  // The word is drawn twice, dark at 9 and white at 5, which leaves a dark rim of 2 on either
  // side.
  return (
    draw([{ outline: star(0, 0, 14, 40, 0.84), corner: 5, colour: tone.coral, ...lit }]) +
    at(lineOf(word, shade(tone.coral, 2.4), 9) + lineOf(word, '#fff', 5), 0, 0, 0.94, -8)
  );
};

export const marks: Picture[] = [
  icon('icon_time', sandGlass),
  { name: 'mark_new', width: 88, height: 88, draw: () => at(newMark(), 44, 44) },
];
