import type { Picture } from '../../format/picture';
import { shade, tone } from '../draw/colour';
import { drawGroups, nextId, type Part } from '../draw/parts';
import { blob, curl, leaf, type Pt, points, rounded, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';

/** Who lives in the ground looks on, with its paws on an edge that hides the rest. */
export const dwellerSize = { width: 104, height: 76, edge: 69 };
export const dwellerPicture = (layer: number) => `dig_dweller_${layer}`;

const part = (outline: readonly Pt[], colour: string, more: Partial<Part> = {}): Part => ({
  outline,
  colour,
  shadow: [-3, -4],
  light: [3, 4],
  ...more,
});

/** Two eyes that look up to the pit, a smile and cheeks, about the middle of a face. */
const face = (x: number, y: number, apart: number, size = 1) =>
  [-1, 1]
    .map((side) => {
      const eye = x + side * apart;
      return (
        oval(eye, y, 4.6 * size, 6 * size, tone.ink) +
        dot(eye - 1.2 * size, y - 2.6 * size, 1.7 * size, '#FFFFFF') +
        oval(x + side * (apart + 7 * size), y + 8 * size, 4.4 * size, 2.7 * size, '#F0806E', 0.75)
      );
    })
    .join('') + lineOf(`M${x - 4 * size} ${y + 8 * size}q${4 * size} ${4 * size} ${8 * size} 0`, tone.ink, 2.6);

const paws = (colour: string) => [30, 74].map((x) => part(blob(x, 62, 9, 7, [], 12), colour));

const beetle = () => {
  const shell = part(blob(52, 48, 40, 34, [], 22), '#3FA79E', {
    over: lineOf('M52 14V40', shade('#3FA79E', 1.4), 3.4) + lineOf(curl(28, 32, 9, 1.7, 200), '#FFE08A', 3.6),
  });
  const head = part(blob(52, 52, 25, 19, [], 18), '#9A86C6', { over: face(52, 48, 9.5) });
  const feelers = 'M40 36Q34 18 20 16M64 36Q70 18 84 16';
  return [[shell], [head], paws('#7A66A8')]
    .map((group, i) => {
      const lines = i === 1 ? lineOf(feelers, tone.ink, 6) + lineOf(feelers, '#9A86C6', 2) : '';
      return lines + drawGroups([group], 3);
    })
    .join('');
};

/** Its eyes stand out on both sides, as a gecko's do. */
const lizard = (hide: string, mark: string) => {
  const eyes = [33, 71].map((x) => part(blob(x, 30, 12, 12, [], 14), hide));
  const head = part(blob(52, 46, 32, 24, [[90, 0.1, 60]], 22), hide, {
    over:
      [dot(46, 34, 3.4, mark), dot(58, 31, 2.6, mark), dot(54, 40, 2.4, mark)].join('') +
      lineOf('M38 53q14 9 28 0', tone.ink, 2.8) +
      oval(29, 50, 5, 3, '#F0806E', 0.75) +
      oval(75, 50, 5, 3, '#F0806E', 0.75),
  });
  const looks = [33, 71].map((x) => oval(x, 29, 5, 6.4, tone.ink) + dot(x - 1.4, 26, 1.9, '#FFFFFF')).join('');
  return drawGroups([[...eyes, head], paws(hide)], 3) + looks;
};

const snail = () => {
  const shell = part(blob(66, 38, 29, 28, [], 20), '#F2A65A', {
    over: lineOf(curl(66, 38, 20, 2, 150), shade('#F2A65A', 1.6), 5),
  });
  const stalk = (x: number, top: number) =>
    part(tube(points(`40 50, ${x} 34, ${x - 1} ${top}`), [5, 4, 5.4], 8), '#F7D7A8');
  const head = part(blob(38, 58, 21, 17, [], 18), '#F7D7A8', {
    over:
      lineOf('M31 60q6 5 12 0', tone.ink, 2.6) +
      oval(24, 60, 4, 2.6, '#F0806E', 0.75) +
      oval(51, 60, 4, 2.6, '#F0806E', 0.75),
  });
  const eyes = [27, 47].map((x, i) => oval(x - 1, 20 + i * 3, 2.9, 3.8, tone.ink)).join('');
  return drawGroups([[shell], [stalk(27, 20), stalk(47, 23), head]], 3) + eyes;
};

/** Nobody has found out what is below the fur. */
const fluff = () => {
  const fur = Array.from({ length: 22 }, (_, i): Pt => {
    const angle = (i / 22) * Math.PI * 2;
    const far = i % 2 ? 1 : 0.86;
    return [52 + Math.cos(angle) * 38 * far, 50 + Math.sin(angle) * 34 * far];
  });
  const ears = [-112, -68].map((angle, i) => part(leaf(38 + i * 28, 26, angle, 24, 17, 0, 0.8), '#DCEFFA'));
  return drawGroups([ears, [part(fur, '#F4FBFF', { over: face(52, 44, 12, 1.1) })], paws('#BFE0F2')], 3);
};

const dwellers: readonly (() => string)[] = [
  beetle,
  () => lizard('#B9C667', '#7F9440'),
  snail,
  () => lizard('#F08A55', '#FFE08A'),
  fluff,
];

/** A miner's lamp on its rope. */
function lamp(): string {
  const id = nextId('lamp');
  const [iron, bright] = ['#6B4A54', '#A68088'];
  return (
    lineOf('M40 -4V150', '#7C5040', 6) +
    lineOf('M39 -4V150', '#B98561', 2.4) +
    lineOf('M18 180Q18 150 40 150T62 180', iron, 5) +
    `<radialGradient id="${id}"><stop stop-color="#FFFBE0"/><stop offset="1" stop-color="#FFCF5E"/></radialGradient>` +
    `<path d="${rounded(points('22 180, 58 180, 64 226, 16 226'), 10)}" fill="url(#${id})"/>` +
    plain('M40 188q11 14 5 24a7 7 0 0 1 -11 -1q-4 -9 6 -23z', '#F7924A') +
    plain('M40 199q6 8 2 13a4 4 0 0 1 -5 -1q-2 -5 3 -12z', '#FFF6C8') +
    lineOf('M26 182L21 225M54 182L59 225', iron, 3.6) +
    plain(rounded(points('25 168, 55 168, 64 183, 16 183'), 5), iron) +
    plain(rounded(points('12 223, 68 223, 64 240, 16 240'), 6), iron) +
    lineOf('M27 172H46M18 228H44', bright, 3.4)
  );
}

/** Stuck in what it has dug out, which the screen puts before it. */
export const shovel = () =>
  at(
    lineOf('M0 6V-56', '#8A5438', 11) +
      lineOf('M-2 6V-56', '#DFA365', 6) +
      lineOf('M-13 -60H13', '#8A5438', 12) +
      lineOf('M-12 -62H11', '#DFA365', 6.4) +
      plain(rounded(points('-19 2, 19 2, 20 34, 0 46, -20 34'), 6), '#7F8E99') +
      plain(rounded(points('-15 6, 1 6, 1 40, -15 31'), 5), '#C3D0D2'),
    44,
    70,
    1,
    13,
  );

export const dwellerPictures: Picture[] = [
  ...dwellers.map((draw, i) => ({
    name: dwellerPicture(i + 1),
    width: dwellerSize.width,
    height: dwellerSize.height,
    density: 1.2,
    goesOn: true,
    draw,
  })),
  { name: 'dig_lamp', width: 80, height: 244, density: 1, goesOn: true, draw: lamp },
  { name: 'dig_shovel', width: 84, height: 118, density: 1, draw: shovel },
];
