import { tone } from '../draw/colour';
import { blob, leaf, type Pt, points, rect, tube } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { circle, draw, lit, softly, star } from './draw';
import { eggOutline } from './items';

export const calendar = () =>
  draw([
    {
      outline: rect(-25, -20, 50, 45),
      corner: 7,
      colour: tone.cream,
      shadow: [-3, -3],
      inside: plain('M-27 -22H27V-7H-27Z', tone.coral),
      over: `<path d="${'M0 -3L3.800 4.800L12.400 5.900L6.100 11.900L7.700 20.400L0 16.200L-7.700 20.400L-6.100 11.900L-12.400 5.900L-3.800 4.800Z'}" fill="#FFC13B" stroke="#DA7800" stroke-width="2.200" stroke-linejoin="round"/>`,
    },
    { outline: rect(-15, -28, 7, 14), corner: 3, colour: '#9FB6C4' },
    { outline: rect(8, -28, 7, 14), corner: 3, colour: '#9FB6C4' },
  ]);

export const clipboard = () =>
  draw([
    {
      outline: rect(-22, -22, 44, 49),
      corner: 6,
      colour: '#DFA365',
      shadow: [-3, -3],
      over: `<rect x="-16" y="-14" width="32" height="35" rx="3" fill="${tone.cream}"/>${lineOf('M-11 -4L-7 0L-1 -7M-11 10L-7 14L-1 7', '#398941', 4)}${lineOf('M5 -3H11M5 11H11', '#D09A62', 4)}`,
    },
    { outline: rect(-11, -28, 22, 11), corner: 4, colour: '#9FB6C4', ...softly },
  ]);

export const friends = () =>
  draw(
    [
      { outline: blob(-12, 19, 15, 12, [], 24, 2.6), colour: tone.teal, ...softly },
      {
        outline: circle(-12, -6, 11),
        colour: '#F7C59A',
        ...softly,
        inside: plain('M-26 -20H4V-9Q-10 -4 -26 -7Z', '#8B5643'),
      },
    ],
    [
      { outline: blob(12, 21, 15, 12, [], 24, 2.6), colour: tone.coral, ...softly },
      {
        outline: circle(12, -2, 11.5),
        colour: '#FBD6B0',
        ...softly,
        inside: plain('M-2 -17H28V-6Q14 0 -2 -3Z', '#FFC13B'),
      },
    ],
  );

export const gamepad = () =>
  draw([
    {
      outline: points('-18 -15, 18 -15, 28 4, 25 20, 14 17, 8 9, -8 9, -14 17, -25 20, -28 4'),
      colour: tone.plum,
      ...lit,
      over: lineOf('M-14 -7V5M-20 -1H-8', tone.cream, 5) + dot(11, -5, 3.8, '#FFC13B') + dot(18, 2, 3.8, tone.coral),
    },
  ]);

export const tag = () =>
  lineOf('M-14 -14Q-22 -27 -27 -20', tone.ink, 9) +
  lineOf('M-14 -14Q-22 -27 -27 -20', '#F0664F', 3.6) +
  draw([
    {
      outline: points('-20 -20, -1 -22, 27 6, 7 27, -22 -1'),
      corner: 5,
      colour: '#FFC13B',
      ...lit,
      over: `<circle cx="-11" cy="-11" r="4.400" fill="${tone.cream}" stroke="${tone.ink}" stroke-width="2.800"/>${lineOf('M1 4L9 -4M6 11L16 1', '#B64400', 4)}`,
    },
  ]);

export const floatingGift = () =>
  draw([
    { outline: circle(0, -2, 26), colour: '#BDE8F2', ...lit, over: lineOf('M-17 -12A20 20 0 0 1 -6 -21', '#fff', 4.4) },
  ]) +
  at(
    draw([
      { outline: rect(-22, -7, 44, 32), corner: 5, colour: tone.coral, inside: lineOf('M0 -10V30', '#FFD15C', 10) },
      { outline: rect(-27, -13, 54, 13), corner: 5, colour: '#FB8467', inside: lineOf('M0 -16V0', '#FFD15C', 10) },
      { outline: leaf(0, -12, -142, 18, 15, 0, 0.95), colour: '#FFD15C' },
      { outline: leaf(0, -12, -38, 18, 15, 0, 0.95), colour: '#FFD15C' },
    ]),
    0,
    1,
    0.5,
  );

export const hammerOnEgg = () =>
  draw(
    [
      {
        outline: eggOutline(-5, 6, 22),
        colour: '#FFC13B',
        ...lit,
        over: lineOf('M-18 2L-11 -3L-5 3L1 -3L8 3', '#B64400', 3),
      },
    ],
    [
      {
        outline: tube(
          [
            [25, 6],
            [12, -14],
          ],
          [3.6, 3.6],
        ),
        colour: '#D0905A',
      },
      {
        outline: points('1 -17, 17 -28, 24 -18, 8 -7'),
        corner: 3,
        colour: '#9FB6C4',
        ...softly,
      },
    ],
  );

const egg = (colour: string, spots: string) => () =>
  draw([
    {
      outline: eggOutline(0, 2, 26),
      colour,
      ...lit,
      inside: lineOf('M-24 -4Q-12 4 0 -3T24 -4M-24 10Q-12 18 0 11T24 10', spots, 4.6),
      over: lineOf('M-11 -9Q-9 -16 -3 -18', '#fff', 4, 0.9),
    },
  ]);

export const goldEgg = egg('#FFC13B', '#E58E1E');

export const silverEgg = egg('#CFDDE6', '#93ABBD');

export const fishOnHook = () => {
  const line = 'M14 -27Q-14 -30 -19 -14V4';
  return (
    lineOf(line, tone.ink, 9) +
    lineOf(line, '#F3E2C0', 3) +
    draw(
      [
        { outline: leaf(-4, 2, -56, 19, 17, 0.3, 0.5), colour: '#3783BA', ...softly },
        {
          outline: points('9 9, 27 -5, 23 9, 27 24'),
          corner: 5,
          colour: '#3783BA',
          ...softly,
        },
        {
          outline: blob(-5, 10, 20, 13.5, [[0, 0.12, 26]]),
          colour: '#68C4E8',
          ...lit,
          inside: plain('M-30 16Q-6 26 24 11V32H-30Z', '#E4F6FA'),
          over: dot(-14, 7, 3.8, tone.ink) + dot(-15.2, 5.8, 1.4, '#fff') + lineOf('M-2 4Q2 10 -2 16', '#3783BA', 3),
        },
      ],
      [{ outline: circle(15, -26, 5.6), colour: tone.coral, inside: plain('M5 -26H25V-16H5Z', tone.cream) }],
    )
  );
};

export const compass = () =>
  draw([
    { outline: circle(0, -26, 4.4), colour: '#FFC13B' },
    {
      outline: circle(0, 2, 25),
      colour: '#E3A24A',
      ...lit,
      over: `<circle cy="2" r="18" fill="${tone.cream}" stroke="#B96A35" stroke-width="2.400"/><path d="M11 -9L4.500 6.500L-4.500 -2.500Z" fill="${tone.coral}"/><path d="M-11 13L4.500 6.500L-4.500 -2.500Z" fill="#57B9E2"/>${dot(0, 2, 2.4, tone.ink)}`,
    },
  ]);

export const crossedHorns = () =>
  draw(
    [
      {
        outline: points('0 -27, 23 -19, 21 6, 0 27, -21 6, -23 -19'),
        colour: tone.coral,
        ...lit,
        over: lineOf('M-14 -13Q0 -18 14 -13', '#FFD1C0', 3.4, 0.8),
      },
    ],
    [
      {
        outline: points('-27 17, -20 24, 4 7, 21 -17, -1 -2'),
        colour: '#FFF0D0',
        ...softly,
      },
    ],
    [
      {
        outline: points('27 17, 20 24, -4 7, -21 -17, 1 -2'),
        colour: '#FFF0D0',
        ...softly,
      },
    ],
  );

export const talent = () =>
  draw([
    {
      outline: tube(
        [
          [0, 26],
          [1, 8],
          [0, -4],
        ],
        [4.4, 3.8, 3.4],
      ),
      colour: '#6DA83C',
    },
    { outline: leaf(0, 18, -160, 24, 15, -0.2, 0.6), colour: '#8FC84F', ...softly },
    { outline: leaf(0, 18, -20, 24, 15, 0.2, 0.6), colour: '#8FC84F', ...softly },
    { outline: star(0, -11, 5, 17.5, 0.52), corner: 4, colour: '#B48AE0', ...softly, over: dot(0, -11, 4, '#FFF0B8') },
  ]);

export const event = () =>
  draw([
    {
      outline: [
        [-12, 12],
        [2, 12],
        [-12, 27],
      ],
      corner: 3,
      colour: '#FFFDF6',
    },
    { outline: blob(0, -4, 27, 21, [], 30, 2.8), colour: '#FFFDF6', shadow: [-2, -4] },
    { outline: star(0, -4, 5, 14, 0.5), corner: 3, colour: '#FFC13B', bare: true },
  ]);

export const collection = () =>
  draw([
    {
      outline: points('-7 -22, 7 -22, 6 -14, 16 -2, 11 15, -11 15, -16 -2, -6 -14'),
      colour: '#D98B55',
      ...lit,
      inside: lineOf('M-18 -2Q0 5 18 -2', '#FFE08A', 4.4) + lineOf('M-13 8Q0 13 13 8', '#FFE08A', 3),
    },
    { outline: rect(-27, 15, 54, 10), corner: 4, colour: '#B97A4B', shadow: [0, -3] },
  ]);

/** Not on its shelf yet: it lies askew in the earth. */
export const buried = () =>
  at(
    draw([
      {
        outline: points('-7 -24, 7 -24, 6 -16, 16 -4, 11 15, -11 15, -16 -4, -6 -16'),
        colour: '#D98B55',
        ...lit,
        inside: lineOf('M-18 -5Q0 2 18 -5', '#FFE08A', 4.4),
      },
    ]),
    2,
    2,
    1,
    42,
  ) +
  draw([
    {
      outline: points('-28 25, -25 9, -12 4, 2 8, 14 3, 26 10, 28 25'),
      corner: 6,
      colour: '#A96649',
      ...softly,
      over: dot(-13, 16, 2.4, '#6B3C42') + dot(9, 15, 3, '#6B3C42'),
    },
  ]);

const pips: Record<number, readonly Pt[]> = {
  1: [[0, 0]],
  2: [
    [-1, -1],
    [1, 1],
  ],
  3: [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  4: points('-1 -1, 1 -1, -1 1, 1 1'),
  5: points('-1 -1, 1 -1, 0 0, -1 1, 1 1'),
  6: points('-1 -1, 1 -1, -1 0, 1 0, -1 1, 1 1'),
};

export const die = (thrown = 5) =>
  draw([
    {
      outline: blob(0, 0, 26, 26, [], 32, 5),
      colour: '#FFFDF6',
      shadow: [-3, -5],
      over: pips[thrown]
        .map(([x, y]) => dot(x * 11.5, y * 11.5, thrown === 1 ? 7.5 : 4.8, thrown === 1 ? tone.coral : tone.ink))
        .join(''),
    },
  ]);
