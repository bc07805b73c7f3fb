import type { Picture } from '../../format/picture';
import { type GlyphSet, glyphPicture } from '../../names';
import { tone } from '../draw/colour';
import { at, lineOf } from '../draw/svg';
import { battleType } from './battle';
import { heart } from './money';
import { crossedHorns } from './play';

/** Strokes of the hurt numbers, on a field 30 wide and 44 high. */
const strokes: Record<string, string> = {
  0: 'M15 6C5 6 5 14 5 22S5 38 15 38S25 30 25 22S25 6 15 6Z',
  1: 'M8 13L17 6V38',
  2: 'M5 14C5 3 25 3 25 14C25 23 10 27 6 38H25',
  3: 'M6 9C12 3 24 5 24 14C24 20 18 21 14 21C20 21 26 23 26 30C26 40 11 41 5 34',
  4: 'M19 38V6L4 28H27',
  5: 'M24 6H9L7 20C14 16 26 18 26 28C26 40 11 41 5 34',
  6: 'M22 8C10 4 5 16 5 27C5 42 25 42 25 28C25 17 9 17 6 27',
  7: 'M5 6H25C20 14 13 24 12 38',
  8: 'M15 6C4 6 4 20 15 21C27 22 27 38 15 38S3 22 15 21C26 20 26 6 15 6Z',
  9: 'M8 36C20 40 25 28 25 17C25 2 5 2 5 16C5 27 21 27 24 17',
  '+': 'M15 12V34M4 23H26',
  '-': 'M5 23H23',
};

const widths: Record<string, number> = { 1: 24, '-': 28 };

/** On a field of 42 by 56. */
export function digit(letter: string, colour: string, line?: string): string {
  const path = (stroke: string, width: number) => lineOf(strokes[letter], stroke, width);
  return `<g transform="translate(6 6)">${line ? path(line, 17) : ''}${path(colour, 8.6)}</g>`;
}

const figures = (set: GlyphSet, colour: string, line?: string): Picture[] =>
  Object.keys(strokes).map((letter) => ({
    name: glyphPicture(set, letter),
    width: (widths[letter] ?? 30) + 12,
    height: 56,
    draw: () => digit(letter, colour, line),
  }));

/** A bolt, a star and a shield: the blow beats this kind, hits twice as hard, was blocked. */
const blowMarks: Record<string, () => string> = {
  i: () =>
    at(
      '<path d="M4 -26L-15 4H-3L-7 26L16 -7H3L12 -26Z" fill="#FFC13B" stroke="#4A2A38" stroke-width="7" stroke-linejoin="round" paint-order="stroke"/>',
      26,
      28,
      0.92,
    ),
  b: () =>
    at(
      '<path d="M0 -26L7 -9L25 -10L12 3L18 21L0 12L-18 21L-12 3L-25 -10L-7 -9Z" fill="#F0664F" stroke="#4A2A38" stroke-width="7" stroke-linejoin="round" paint-order="stroke"/>',
      28,
      29,
      0.9,
    ),
  d: () => at(battleType(1), 28, 28, 0.84),
};

/** Popularity and power. */
const worthMarks: Record<string, () => string> = {
  人: () => at(heart(), 28, 28, 0.84),
  战: () => at(crossedHorns(), 28, 28, 0.84),
};

const marks = (set: GlyphSet, drawn: Record<string, () => string>, width: number): Picture[] =>
  Object.entries(drawn).map(([letter, draw]) => ({ name: glyphPicture(set, letter), width, height: 56, draw }));

/** With air behind it: figures stand close, and would lie on the sign. */
const worthWidth = 68;

/** Letters of the picture fonts: white ones that can be tinted, golden ones for critical blows, dark ones for cream ground. */
export const digits: Picture[] = [
  ...figures('hurt', '#FFFFFF', tone.ink),
  ...marks('hurt', blowMarks, 56),
  ...marks('hurt', worthMarks, worthWidth),
  ...figures('crit', '#FFD23F', '#8E1F2C'),
  ...marks('crit', blowMarks, 56),
  ...figures('worth', tone.ink),
  ...marks('worth', worthMarks, worthWidth),
];
