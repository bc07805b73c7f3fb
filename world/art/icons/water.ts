import type { Drifting } from '../../names';
import { shade, tone } from '../draw/colour';
import { blob, curl, leaf, points, rect, tube } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { circle, type Drawing, draw, lit, softly } from './draw';

const eye = (x: number, y: number) => dot(x, y, 3.8, tone.ink) + dot(x - 1.2, y - 1.2, 1.4, '#fff');

/** Swims to the left. */
const fish =
  (colour: string, belly: string, marks: string): Drawing =>
  () =>
    draw([
      { outline: leaf(-2, -6, -52, 18, 18, 0.3, 0.5), colour: shade(colour, 0.9), ...softly },
      {
        outline: points('10 0, 28 -15, 23 0, 28 15'),
        corner: 5,
        colour: shade(colour, 0.9),
        ...softly,
      },
      {
        outline: blob(-5, 0, 22, 14.5, [[0, 0.12, 26]]),
        colour,
        ...lit,
        inside: plain('M-32 7Q-6 17 24 2V24H-32Z', belly) + marks,
        over: eye(-16, -3) + lineOf('M-5 -5Q0 1 -5 7', shade(colour, 1.6), 3),
      },
    ]);

const stripes = lineOf('M3 -16Q8 0 3 16M12 -14Q16 0 12 14', '#FFF4DC', 4.6, 0.85);
const spots = dot(4, -5, 3, '#FFF4DC') + dot(11, 2, 2.4, '#FFF4DC') + dot(1, 4, 2, '#FFF4DC');

const lanternFish = () =>
  lineOf('M-6 -12Q-10 -27 -22 -21', tone.ink, 9) +
  lineOf('M-6 -12Q-10 -27 -22 -21', '#8A68BE', 3) +
  draw([
    { outline: circle(-24, -18, 5.4), colour: '#FFE08A', ...softly },
    {
      outline: points('12 4, 28 -8, 24 5, 28 18'),
      corner: 5,
      colour: '#6A4B9C',
      ...softly,
    },
    {
      outline: blob(-2, 5, 22, 18),
      colour: '#8A68BE',
      ...lit,
      inside: plain('M-30 14Q-4 26 26 10V34H-30Z', '#C9BDE8'),
      over:
        eye(-9, -1) +
        plain('M-24 8L-20 13L-16 8L-12 13L-8 9L-5 12L-3 6Q-14 9 -24 6Z', '#FFFDF6') +
        lineOf('M-24 6Q-12 10 -2 5', tone.ink, 2.6),
    },
  ]);

/** A letter that has come a long way. */
const bottle = () =>
  at(
    draw([
      { outline: rect(-6, -29, 12, 9), corner: 3, colour: '#C98A5A' },
      {
        outline: points('-6 -22, 6 -22, 7 -12, 14 -4, 14 24, -14 24, -14 -4, -7 -12'),
        corner: 6,
        colour: '#8FD9C4',
        ...lit,
        inside: `<rect x="-8" y="-3" width="16" height="21" rx="3" fill="#FFF4DC" stroke="#D9A56B" stroke-width="2"/>${lineOf('M-4 4H4M-4 10H4', '#D9A56B', 2.6)}`,
        over: lineOf('M-9 0V12', '#fff', 3.4, 0.8),
      },
    ]),
    0,
    0,
    1,
    -58,
  );

const turtle = () =>
  at(
    draw(
      [
        { outline: leaf(-8, 10, 118, 20, 12, 0, 0.8), colour: '#8FC84F', ...softly },
        { outline: leaf(14, 9, 70, 18, 11, 0, 0.8), colour: '#8FC84F', ...softly },
        {
          outline: tube(
            [
              [-10, 4],
              [-21, -1],
            ],
            [7, 8.6],
          ),
          colour: '#9BD35A',
          ...softly,
          over: dot(-24, -3, 2.6, tone.ink) + lineOf('M-28 3Q-25 5 -22 4', tone.ink, 2.2),
        },
      ],
      [
        {
          outline: blob(5, 0, 22, 16, [[90, -0.24, 60]]),
          colour: '#D98B55',
          ...lit,
          over: lineOf(curl(6, 1, 10, 1.6, 50), '#FFE0A8', 4),
        },
      ],
    ),
    2,
    0,
    0.94,
  );

export const waterLife: Record<Drifting, Drawing> = {
  fish_1: fish('#F79A50', '#FFE9C0', stripes),
  fish_2: fish('#57B9E2', '#E4F6FA', spots),
  fish_3: fish('#F58FA0', '#FFE9DC', stripes),
  lantern: lanternFish,
  bottle,
  turtle,
};
