import { mix, shade, tone } from '../draw/colour';
import { blob, curl, leaf, type Pt, points } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { circle, draw, lit, softly, star } from './draw';
import { life } from './money';

/** Shell, claw and wing: each beats the next. */
const typeTones = [tone.teal, tone.coral, '#F0A02E'] as const;

const typeSigns = [
  plain('M0 -15L14 -10Q14 8 0 16Q-14 8 -14 -10Z', '#fff'),
  lineOf('M-11 -9Q-5 1 -11 12M0 -12Q6 1 0 14M11 -9Q17 1 11 12', '#fff', 5.6).replace(
    '/>',
    ' transform="translate(-2 0)"/>',
  ),
  plain('M-13 13Q-16 -9 13 -15Q15 -5 7 -1L11 1Q7 8 0 7L3 11Q-4 14 -9 10Z', '#fff'),
];

export const battleType = (type: number) =>
  draw([{ outline: circle(0, 0, 27), colour: typeTones[type - 1], ...lit }]) + at(typeSigns[type - 1], 0, 0, 1.08);

/** What lies below a type's icon on cards. */
export const battleBadge = (type: number) => {
  const colour = typeTones[type - 1];
  return draw([
    {
      outline: star(0, 0, 10, 28.5, 0.9),
      corner: 3,
      colour: shade(colour, 1.2),
      over: `<circle r="21.500" fill="none" stroke="#FFE08A" stroke-width="3"/>`,
    },
  ]);
};

export const talentFrame = (type: number, state: 'cant' | 'can' | 'has') => {
  const own = typeTones[type - 1];
  const colour = { cant: '#D9C3A3', can: mix('#FFF0CC', own, 0.45), has: own }[state];
  const edge = state === 'cant' ? '#B08E6A' : shade(own, 1);
  return draw([
    {
      outline: blob(0, 0, 27.5, 27.5, [], 36, 3),
      colour: edge,
    },
    {
      outline: blob(0, -1.5, 24, 23.5, [], 36, 3),
      colour,
      bare: true,
      ...lit,
      inside: lineOf(curl(12, 10, 17, 1.8, 60), shade(colour, 0.5), 5, 0.5),
      over: state === 'has' ? lineOf('M-15 -14Q0 -21 15 -14', '#fff', 3.4, 0.7) : '',
    },
  ]);
};

const claws = (colour: string) =>
  draw(
    [-15, 0, 15].map((x) => ({
      outline: [
        [x + 7, -24],
        [x + 10, -8],
        [x + 3, 12],
        [x - 9, 26],
        [x - 3, 6],
        [x - 1, -10],
      ] as Pt[],
      colour,
      ...softly,
    })),
  );

const shield = (colour = '#57B9E2') =>
  draw([
    {
      outline: points('0 -27, 23 -19, 21 6, 0 27, -21 6, -23 -19'),
      colour,
      ...lit,
      over: `<path d="M0 -17L13 -12L12 4L0 16L-12 4L-13 -12Z" fill="none" stroke="#fff" stroke-width="3.600" stroke-linejoin="round" opacity=".75"/>`,
    },
  ]);

const winged = () =>
  draw([
    { outline: leaf(-16, 16, -52, 44, 17, -0.2, 0.6), colour: '#FFFDF6', ...softly },
    { outline: leaf(-15, 19, -28, 42, 16, -0.2, 0.6), colour: '#D8F1F7', ...softly, soft: 0.8 },
    { outline: leaf(-14, 22, -6, 36, 14, -0.2, 0.6), colour: '#9FD9EC', ...softly, soft: 0.8 },
  ]);

const target = () =>
  draw([
    {
      outline: circle(0, 0, 26),
      colour: '#FFFDF6',
      ...softly,
      over: dot(0, 0, 19, tone.coral) + dot(0, 0, 12.5, '#FFFDF6') + dot(0, 0, 6.5, tone.coral),
    },
    { outline: star(15, -15, 4, 13, 0.42), corner: 2, colour: '#FFC13B' },
  ]);

const burst = (colour: string, core: string) =>
  draw([
    { outline: star(0, 0, 9, 28.5, 0.62), corner: 2, colour, ...lit },
    { outline: star(0, 0, 9, 16, 0.62), corner: 2, colour: core, bare: true },
  ]);

const turnedBack = () =>
  at(shield('#2FAFA5'), -3, 0, 0.94) +
  draw([
    {
      outline: points('4 -4, 17 -16, 17 -8, 28 -8, 28 1, 17 1, 17 9'),
      corner: 2,
      colour: '#FFC13B',
    },
  ]);

const swoosh = () =>
  ['M-24 -14H10Q20 -14 20 -21Q20 -27 13 -26', 'M-27 0H20Q28 0 28 8Q27 15 19 13', 'M-20 14H4Q12 14 12 21Q11 27 4 25']
    .map((d) => lineOf(d, tone.ink, 11.6) + lineOf(d, '#A5E3EE', 5.4))
    .join('');

const flame = (colour: string, core: string) =>
  draw([
    {
      outline: points('2 -28, 12 -12, 17 -16, 23 4, 15 22, 0 27, -15 22, -22 5, -15 -9, -8 -4, -7 -17'),
      colour,
      ...lit,
      over: plain('M0 24Q-13 20 -10 7Q-7 -1 0 -8Q3 0 7 3Q13 12 9 18Q6 23 0 24Z', core),
    },
  ]);

const comet = () =>
  draw([
    {
      outline: points('28 -27, 14 0, 2 14, -14 0, 0 -14'),
      colour: '#FFB52E',
      ...softly,
    },
    { outline: circle(-8, 8, 17), colour: '#B48AE0', ...lit, over: lineOf(curl(-8, 8, 9, 1.6, 50), '#FFF0B8', 4) },
  ]);

/** One for each stat that a talent raises, in the order of their numbers. */
export const talentEffects: readonly (() => string)[] = [
  () => claws('#FFF0D0'),
  life,
  winged,
  target,
  () => burst('#F0664F', '#FFE08A'),
  () => shield(),
  turnedBack,
  swoosh,
  () =>
    at(claws('#FB8467'), -3, 2, 0.92) + draw([{ outline: star(17, -16, 5, 13, 0.5), corner: 2, colour: '#FFC13B' }]),
  () =>
    draw([
      { outline: circle(0, 2, 24), colour: tone.plum, ...lit, over: lineOf(curl(0, 2, 13, 1.7, 50), '#FFE08A', 4.6) },
      { outline: star(19, -18, 4, 12, 0.42), corner: 2, colour: '#FFF0B8' },
    ]),
  comet,
];

const mist = () =>
  draw([
    { outline: circle(-13, 2, 12), colour: '#C9BDE8', ...softly },
    { outline: circle(15, 4, 11), colour: '#C9BDE8', ...softly },
    { outline: circle(1, -6, 16), colour: '#D6CCF0', ...softly },
    { outline: blob(0, 11, 26, 9, [], 24, 3), colour: '#D6CCF0' },
  ]) + lineOf('M-17 -2H-3M5 7H17M-9 8H-6', '#8A68BE', 4.4);

const spring = () =>
  draw([
    {
      outline: points('0 -28, 13 -8, 20 8, 13 23, 0 27, -13 23, -20 8, -13 -8'),
      colour: '#57B9E2',
      ...lit,
      over: lineOf('M0 3V17M-7 10H7', '#fff', 6),
    },
  ]);

const frost = () => {
  const arm = 'M0 0V-24M-7 -19L0 -12L7 -19';
  const arms = (width: number, colour: string) =>
    [0, 60, 120, 180, 240, 300]
      .map((angle) => `<g transform="rotate(${angle})">${lineOf(arm, colour, width)}</g>`)
      .join('');
  return arms(11.6, tone.ink) + arms(5.4, '#BDEBF7');
};

const storm = () => lineOf(curl(0, 0, 24, 2, 20), tone.ink, 13.5) + lineOf(curl(0, 0, 24, 2, 20), '#9BE0C8', 7);

/** By the keys under which the battle's skills are listed. */
export const skills: Record<string, () => string> = {
  100: () => flame('#F0664F', '#FFD15C'),
  101: mist,
  102: spring,
  103: frost,
  110: storm,
  5: talentEffects[4],
  7: talentEffects[6],
  9: talentEffects[8],
};
