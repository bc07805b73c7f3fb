import { tone } from '../draw/colour';
import { blob, curl, leaf, type Pt, points, rect, tube } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { circle, draw, lit, softly, star } from './draw';

const bronze = '#E3A24A';

export const bomb = () =>
  draw([
    {
      outline: tube(
        [
          [10, -13],
          [13, -21],
          [20, -23],
        ],
        [4, 3.2, 3],
      ),
      colour: '#E9C48D',
    },
    {
      outline: blob(-3, 6, 22, 21),
      colour: '#6A4B78',
      shadow: [-3, -5],
      light: [4, 4],
      over: lineOf(curl(-3, 7, 10.4, 1.5, 50), '#A98BC0', 3.8),
    },
    { outline: star(19, -20, 6, 9.5, 0.5, 0), corner: 1, colour: '#FFC13B', over: dot(19, -20, 3.8, '#FFF3B8') },
  ]);

export const ticket = () =>
  draw([
    {
      outline: points('-28 -12, 18 -22, 28 10, -18 22'),
      corner: 4,
      colour: '#57B9E2',
      ...lit,
      over:
        lineOf('M11 -17L19 10', '#FFF4DC', 3, 0.9).replace('/>', ' stroke-dasharray="1 6.5"/>') +
        plain('M-14 3Q-7 -9 4 -6Q10 -4 12 1Q6 9 -3 8Q-9 7 -14 3L-21 8L-19 -4Z', '#FFF4DC') +
        dot(6, -1, 1.9, tone.ink),
    },
  ]);

export const letter = () =>
  draw([
    {
      outline: rect(-27, -18, 54, 38),
      corner: 5,
      colour: '#FFF4DC',
      shadow: [-3, -4],
      inside: lineOf('M-28 -18L0 6L28 -18', '#D9A56B', 4),
    },
    { outline: circle(0, 5, 9.5), colour: tone.coral, ...softly, over: lineOf(curl(0, 5, 5, 1.4, 50), '#FFE08A', 2.6) },
  ]);

/** What buys talents: a seed of light. */
export const talentPoint = () =>
  draw([
    {
      outline: star(0, 0, 4, 28, 0.44),
      corner: 5,
      colour: '#B48AE0',
      ...lit,
      over: plain('M0 -13Q2.500 -2.500 13 0Q2.500 2.500 0 13Q-2.500 2.500 -13 0Q-2.500 -2.500 0 -13Z', '#FFF0B8'),
    },
  ]);

const ribbonBow = (x: number, y: number, colour: string) => [
  { outline: leaf(x, y, -142, 18, 15, 0, 0.95), colour },
  { outline: leaf(x, y, -38, 18, 15, 0, 0.95), colour },
];

export const gift = () =>
  draw([
    {
      outline: rect(-22, -7, 44, 32),
      corner: 5,
      colour: '#45B8AE',
      inside: lineOf('M0 -10V30', '#FFD15C', 10),
      shadow: [-3, -3],
    },
    {
      outline: rect(-27, -13, 54, 13),
      corner: 5,
      colour: '#58CBBF',
      inside: lineOf('M0 -16V0', '#FFD15C', 10),
      shadow: [0, -3],
    },
    ...ribbonBow(0, -12, '#FFD15C'),
  ]);

/** The shell of a vorn's egg, spots included. */
export const eggOutline = (x: number, y: number, size: number): Pt[] =>
  blob(x, y, size * 0.78, size, [
    [-90, 0.1, 36],
    [90, -0.06, 60],
  ]);

/** A pack that hatches: an egg in an open box. */
export const vornPack = () =>
  draw(
    [
      {
        outline: eggOutline(0, -6, 21),
        colour: '#FFF0D0',
        ...lit,
        inside: dot(-8, -12, 5, '#F4A24E') + dot(9, -4, 4, '#F4A24E') + dot(3, -20, 3.2, '#F4A24E'),
      },
    ],
    [
      {
        outline: points('-25 2, 25 2, 21 27, -21 27'),
        corner: 5,
        colour: '#8A68BE',
        shadow: [-3, -3],
        inside: lineOf('M0 0V30', '#FFD15C', 9),
      },
      { outline: rect(-28, -1, 56, 10), corner: 4, colour: '#A585D6', inside: lineOf('M0 -2V12', '#FFD15C', 9) },
    ],
  );

/** 17: an egg that was old when the sea was young. */
export const ancientEgg = () =>
  draw([
    {
      outline: eggOutline(0, 2, 26),
      colour: '#6FB7A4',
      ...lit,
      inside: lineOf('M-26 15Q-10 24 2 16T26 18', '#4A8E86', 7),
      over:
        lineOf(curl(1, 1, 10, 1.7, 60), '#FFE9A8', 4.4) + dot(-11, -13, 2.6, '#FFE9A8') + dot(10, -16, 2, '#FFE9A8'),
    },
  ]);

const vase = (x: number, y: number): Pt[] => [
  [x - 6, y - 15],
  [x + 6, y - 15],
  [x + 5, y - 8],
  [x + 13, y + 2],
  [x + 9, y + 14],
  [x - 9, y + 14],
  [x - 13, y + 2],
  [x - 5, y - 8],
];

/** A pack with something old in it. */
export const relicPack = () =>
  draw(
    [{ outline: vase(0, -11), colour: '#D98B55', ...softly, inside: lineOf('M-14 -8Q0 -4 14 -8', '#FFE08A', 4) }],
    [
      {
        outline: points('-25 2, 25 2, 21 27, -21 27'),
        corner: 5,
        colour: '#F0664F',
        shadow: [-3, -3],
        inside: lineOf('M0 0V30', '#FFD15C', 9),
      },
      { outline: rect(-28, -1, 56, 10), corner: 4, colour: '#FB8467', inside: lineOf('M0 -2V12', '#FFD15C', 9) },
    ],
  );

export const lantern = () =>
  draw([
    { outline: rect(-3, 18, 6, 11), corner: 2, colour: '#FFC13B' },
    { outline: rect(-2.5, -29, 5, 10), corner: 2, colour: '#FFC13B' },
    {
      outline: blob(0, -1, 26, 20),
      colour: '#EF4B3D',
      ...lit,
      inside: lineOf('M-9 -24Q-17 -1 -9 22M9 -24Q17 -1 9 22', '#FFB052', 3.4),
    },
    { outline: rect(-12, -23, 24, 7), corner: 3, colour: '#FFC13B' },
    { outline: rect(-12, 14, 24, 7), corner: 3, colour: '#FFC13B' },
  ]);

/** A red paper for the door, with the game's own luck on it. */
export const blessing = () =>
  draw([
    {
      outline: points('0 -28, 28 0, 0 28, -28 0'),
      corner: 4,
      colour: '#E8443A',
      ...lit,
      over:
        '<path d="M0 -20L20 0L0 20L-20 0Z" fill="none" stroke="#FFD15C" stroke-width="2.800" stroke-linejoin="round"/>' +
        lineOf(curl(0, 1, 10, 1.7, 60), '#FFD15C', 4.4),
    },
  ]);

/** 401: the old merging furnace. */
export const furnace = () =>
  draw([
    { outline: rect(7, -29, 11, 18), corner: 3, colour: '#8C6A72', ...softly },
    {
      outline: blob(0, 4, 25, 23, [], 30, 3),
      colour: '#B98A7E',
      ...lit,
      inside: lineOf('M-28 -9Q0 -15 28 -9', '#F3C28C', 4),
    },
    {
      outline: blob(0, 10, 13, 11),
      colour: '#5B3442',
      over:
        plain('M-8 17Q-10 8 -3 6Q-3 11 1 9Q0 4 5 1Q4 8 8 11Q10 17 5 19H-5Z', '#FFB52E') +
        plain('M-3 18Q-3 13 1 12Q5 15 3 18Z', '#FFF0B8'),
    },
  ]);

/** 402: the digger's trowel. */
export const trowel = () =>
  draw([
    {
      outline: tube(
        [
          [-9, 9],
          [-23, 23],
        ],
        [5.6, 6.4],
      ),
      colour: '#D0905A',
      ...softly,
    },
    {
      outline: tube(
        [
          [2, -2],
          [-8, 8],
        ],
        [3, 3],
      ),
      colour: '#8FB2BC',
    },
    {
      outline: points('-4 -12, 11 -27, 27 -27, 27 -11, 12 4'),
      corner: 7,
      colour: '#B7D3DA',
      ...lit,
      over: lineOf('M5 -5L20 -20', '#fff', 3.4, 0.8),
    },
  ]);

/** 403: the great cash chest. */
export const chest = () =>
  draw([
    {
      outline: rect(-27, -4, 54, 28),
      corner: 5,
      colour: '#C07B45',
      shadow: [-3, -4],
      inside: lineOf('M-17 -6V26M17 -6V26', '#FFC13B', 7),
    },
    {
      outline: points('-27 -4, -26 -17, -16 -25, 16 -25, 26 -17, 27 -4'),
      corner: 6,
      colour: '#DB9757',
      ...lit,
      inside: lineOf('M-17 -28V0M17 -28V0', '#FFD564', 7),
    },
    { outline: blob(0, 0, 7.5, 8.5, [], 20, 3), colour: '#FFE08A', over: lineOf('M0 -1V4', tone.ink, 4) },
  ]);

/** 404: the copper bell. */
export const bell = () =>
  draw([
    { outline: circle(0, 20, 6.5), colour: '#B96A35' },
    { outline: blob(0, -25, 5, 5), colour: bronze },
    {
      outline: points('-10 -20, 10 -20, 17 -6, 18 8, 26 16, -26 16, -18 8, -17 -6'),
      colour: bronze,
      ...lit,
      inside: lineOf('M-22 6Q0 11 22 6', '#B96A35', 4),
    },
  ]);

/** 405: a coin that grants wishes: pierced, with a star. */
export const wishCoin = () =>
  draw([
    {
      outline: circle(0, 0, 27),
      colour: '#7FBFA8',
      ...lit,
      over: `<circle r="19.500" fill="none" stroke="#3F8C78" stroke-width="2.600"/><path d="M0 -14L4.200 -4.600L14 -3.800L6.500 2.800L8.800 12.600L0 7.300L-8.800 12.600L-6.500 2.800L-14 -3.800L-4.200 -4.600Z" fill="#E9F7D8" stroke="#3F8C78" stroke-width="2.400" stroke-linejoin="round"/>`,
    },
  ]);

/** 406: the old signboard. */
export const signboard = () =>
  draw([
    { outline: rect(-4, -6, 8, 34), corner: 3, colour: '#9B6A45', ...softly },
    {
      outline: points('-28 -22, 16 -24, 28 -11, 16 4, -28 2'),
      corner: 5,
      colour: '#DFA365',
      ...lit,
      over: lineOf(curl(-12, -10, 7, 1.5, 50), '#9C5B34', 3.6) + lineOf('M3 -14H13M3 -6H11', '#9C5B34', 3.6),
    },
  ]);

/** Leaning as in a hand: upright, it could be a bottle. */
export const chisel = () =>
  at(
    draw([
      {
        outline: points('-4 -4, 4 -4, 7 6, 7 25, -7 34, -7 6'),
        corner: 2,
        colour: '#A3B4BA',
        inside: plain('M1 -8H12V36H1Z', '#7D9199') + plain('M-12 27L12 12V40H-12Z', '#F1F6F6'),
      },
      {
        outline: points('-7.5 -34, 7.5 -34, 9.5 -20, 6.5 -4, -6.5 -4, -9.5 -20'),
        corner: 5,
        colour: '#E0913F',
        shadow: [-4, 0],
        light: [3, 0],
        over: lineOf('M-7 -25h14', '#A85F2F', 3.4),
      },
      { outline: rect(-7, -8, 14, 6), corner: 2, colour: '#5F6F78', shadow: [-3, 0] },
    ]),
    0,
    0,
    0.94,
    38,
  );

export const lock = () =>
  `<path d="M-11 -2V-10A11 11 0 0 1 11 -10V-2" fill="none" stroke="${tone.ink}" stroke-width="13.400"/><path d="M-11 -2V-10A11 11 0 0 1 11 -10V-2" fill="none" stroke="#C9D6DA" stroke-width="7"/>` +
  draw([
    { outline: rect(-19, -5, 38, 30), corner: 7, colour: '#FFC13B', ...lit, over: lineOf('M0 6v8', tone.ink, 6.4) },
  ]);

export const redPacket = () =>
  draw([
    {
      outline: rect(-20, -28, 40, 56),
      corner: 6,
      colour: '#E8443A',
      ...lit,
      inside: plain('M-24 -30H24V-14Q0 4 -24 -14Z', '#F56B55'),
    },
    {
      outline: circle(0, -6, 9),
      colour: '#FFD15C',
      ...softly,
      over: lineOf(curl(0, -6, 4.8, 1.4, 50), '#C9701C', 2.8),
    },
  ]);
