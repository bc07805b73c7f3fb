import type { Picture } from '../../format/picture';
import { cliffPicture, digLevelPicture } from '../../names';
import { light, mix, shade } from '../draw/colour';
import { dice, layer, leaf, n1, roundRect, smooth } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { inside } from '../interface/surfaces';
import { finds } from './backdrop';
import { below, type Ridge, ridge, under } from './land';
import { flower, tuft } from './plants';

const size = { width: 300, height: 180 };

interface Ledge {
  /** From the top down. */
  layers: readonly string[];
  find: string;
  /** What lies on top, or runs through it. */
  sign: () => string;
}

const grass = () =>
  plain(layer(-10, 310, 26, 3, 60, 1, 40), '#7FB449') +
  plain(layer(-10, 310, 18, 3, 60, 1, 33), '#A9D460') +
  Array.from({ length: 7 }, (_, i) => at(tuft(i % 2 ? '#A9D460' : '#7FB449', 1.2), 20 + i * 44, 26)).join('') +
  at(flower('#FFFFFF', 1.1), 70, 26) +
  at(flower('#FF9C8C', 1.1), 236, 28) +
  ['M52 34q4 22 -10 40t2 26', 'M190 34q-6 18 8 34t-4 30', 'M196 66q14 8 18 24']
    .map((d) => lineOf(d, '#D9A06C', 4))
    .join('');

const dunes = () =>
  lineOf('M-10 20Q70 8 150 18T310 12', '#FBE3B8', 5, 0.8) +
  lineOf('M-10 118Q70 104 150 116T310 108', '#FBE3B8', 5, 0.8);

const cracks = () =>
  ['M40 0l10 24l-12 20l8 16', 'M214 180l-8 -30l14 -18l-6 -22l10 -14', 'M150 0l-6 18l10 14']
    .map((d) => lineOf(d, '#7C3B36', 4, 0.7))
    .join('');

/** The fire below is not quite out. */
const embers = () =>
  lineOf('M-10 150L40 138L74 152L128 134L170 150L226 132L262 146L310 130', '#F0664F', 9) +
  lineOf('M-10 150L40 138L74 152L128 134L170 150L226 132L262 146L310 130', '#FFC13B', 4) +
  [30, 110, 205, 268].map((x, i) => oval(x, 112 - (i % 2) * 16, 4, 4, '#FFC13B')).join('');

const ice = () =>
  plain(layer(-10, 310, 20, 4, 60, 1, 36), '#F6FAFC') +
  Array.from({ length: 11 }, (_, i) =>
    plain(smooth(leaf(12 + i * 28, 30, 90, 18 + ((i * 7) % 16), 11, 0, 0.2)), '#E6F5FC'),
  ).join('') +
  plain('M60 180L150 40H176L92 180Z', '#FFFFFF', 0.28) +
  plain('M196 180L262 60H274L214 180Z', '#FFFFFF', 0.24);

const ledges: readonly Ledge[] = [
  { layers: ['#A96649', '#C58355', '#A96649', '#8A4E45'], find: '#F3CF9E', sign: grass },
  { layers: ['#F3CE88', '#DDA066', '#EBC08A', '#CF8F58'], find: '#FFEFD2', sign: dunes },
  { layers: ['#C4674C', '#B4573F', '#CD7655', '#9A463B'], find: '#F7CFA8', sign: cracks },
  { layers: ['#7B6377', '#67516A', '#8A7184', '#513C55'], find: '#DCC3CE', sign: embers },
  { layers: ['#9CD3EC', '#7FC0E2', '#B5E1F3', '#62A8D2'], find: '#F2FBFF', sign: ice },
];

/** A cut through the ground at one depth, with what sleeps in it; only what lies inside the outline shows. */
function cut({ layers, find, sign }: Ledge, level: number, outline: string): string {
  const { width, height } = size;
  const random = dice(level * 41);
  const bands = layers.map((colour, i) => {
    const y = i ? (height * i) / layers.length - 4 : -10;
    const path = (drop: number) => layer(-10, width + 10, y + drop, 6, 44 + i * 12, i * 1.9 + level, height + 10);
    return (i ? plain(path(0), mix(colour, layers[i - 1], 0.4)) : '') + plain(path(i ? 7 : 0), colour);
  });
  const crumbs = Array.from({ length: 22 }, (_, i) =>
    oval(
      random() * width,
      40 + random() * 136,
      3 + random() * 5,
      2 + random() * 3,
      i % 2 ? light(layers[1], 1.4) : shade(layers[1], 0.9),
      0.6,
    ),
  );
  const asleep = [0, 1, 2].map((i) =>
    at(
      finds[(level + i) % finds.length](find),
      58 + i * 92,
      84 + ((i * 37 + level * 11) % 62),
      n1(1.15 - i * 0.12),
      (i * 53 + level * 31) % 60,
    ),
  );
  const all = bands.join('') + crumbs.join('') + sign() + `<g opacity=".85">${asleep.join('')}</g>`;
  return inside(outline, all);
}

/**
 * The same earth as a quarry shows it: walls that stand one behind the other, each with a terrace on which people can walk, and
 * a ladder up to it.
 */
const cliffScale = 2.4;
export const cliffSize = { width: size.width * cliffScale, height: size.height * cliffScale };

/** A line that falls away to both sides, as the round edge of a hill does. */
const arch = (top: number, fall: number): Ridge => {
  const sway = ridge(0, 3, 5, [2, 5]);
  return (x) => top + fall * (x / (cliffSize.width / 2) - 1) ** 2 + sway(x);
};

/** Where the terrace begins at the foot of the next wall, and where it breaks off. */
const [back, rim] = [arch(20, 26), arch(72, 44)];

/** What lies on a terrace, and what grows there. */
const terraces: readonly { ground: string; things: readonly string[] }[] = [
  {
    ground: '#A9D460',
    things: [tuft('#7FB449', 0.9), flower('#FFFFFF', 0.8), tuft('#8CC04E', 1), flower('#FF9C8C', 0.8)],
  },
  { ground: '#F6DB9E', things: [oval(0, 0, 9, 4, '#DDAE6E'), tuft('#D9A45A', 0.8), oval(0, 0, 6, 3, '#FFF0CB')] },
  { ground: '#E08A66', things: [oval(0, 0, 10, 5, '#B4573F'), oval(0, 0, 6, 3, '#F0AE88')] },
  { ground: '#A892A0', things: [oval(0, 0, 10, 5, '#67516A'), oval(0, 0, 5, 3, '#FFC13B')] },
  { ground: '#F6FAFC', things: [oval(0, 0, 12, 5, '#CFE6F4'), oval(0, 0, 7, 3, '#FFFFFF')] },
];

const wood = '#C98A5A';

function ladder(x: number, top: number, bottom: number): string {
  const rail = (side: number) => `M${x + side * 19} ${bottom}L${x + side * 15} ${top}`;
  const rungs = Array.from(
    { length: Math.floor((bottom - top - 24) / 30) },
    (_, i) => `M${x - 16} ${top + 24 + i * 30}h32`,
  );
  return (
    lineOf(rungs.join(''), shade(wood, 1.6), 8) +
    lineOf(rungs.join(''), wood, 5) +
    lineOf(rail(-1) + rail(1), shade(wood, 1.6), 11) +
    lineOf(rail(-1) + rail(1), light(wood, 0.6), 7)
  );
}

/** How much of a wall lies below the terrace that comes next. */
export const cliffRise = 374;

/** The hill grows narrower on the way up, with sky at both its sides. */
function hillside(level: number): string {
  const { width, height } = cliffSize;
  const steps = Array.from({ length: 19 }, (_, i) => (height * i) / 18);
  const inset = (y: number, seed: number) => {
    const above = (level - 1) * cliffRise + height - y;
    return 4 + above * 0.03 + Math.sin(above / 43 + seed) * 6 + Math.sin(above / 17 + seed * 2) * 2.5;
  };
  const left = steps.map((y) => `${n1(inset(y, 0))} ${n1(y)}`);
  const right = steps.toReversed().map((y) => `${n1(width - inset(y, 2))} ${n1(y)}`);
  return `M${[...left, ...right].join('L')}Z`;
}

function cliff(ledge: Ledge, level: number): string {
  const { width, height } = cliffSize;
  const { ground, things } = terraces[level - 1];
  const dark = (d: string, opacity: number) => plain(d, '#3B1F33', opacity);
  // The light comes from the left, and the foot of the wall stands behind the next terrace.
  const shadows = [
    dark(`M${width - 96} 0Q${width - 60} 220 ${width - 110} ${height}H${width + 20}V0Z`, 0.12),
    dark(`M${width - 34} 0Q${width - 12} 220 ${width - 42} ${height}H${width + 20}V0Z`, 0.14),
    plain(`M40 0Q16 220 48 ${height}H-20V0Z`, '#FFF4DC', 0.12),
    dark(
      under((x) => back(x) + 334, height + 10),
      0.16,
    ),
    dark(
      under((x) => back(x) + 358, height + 10),
      0.2,
    ),
  ];
  const edge = under(rim, height).split('V')[0];
  const wall = at(cut(ledge, level, 'M-10 -10H310V190H-10Z'), 0, 0, cliffScale);
  const growing = Array.from({ length: 15 }, (_, i) => {
    const x = 18 + i * 49 + ((i * 31) % 17);
    return at(things[(i * 7) % things.length], x, (back(x) + rim(x)) / 2 + ((i * 13) % 22) - 6);
  });
  const side = hillside(level);
  return inside(
    side,
    below(back, height, shade(ground, 1)) +
      below((x) => back(x) + 10, height, ground) +
      below((x) => rim(x) - 14, height, light(ground, 0.9)) +
      inside(under(rim, height + 10), wall + lineOf(edge, '#3B1F33', 40, 0.22) + shadows.join('')) +
      lineOf(edge, shade(ground, 0.9), 11) +
      lineOf(edge, light(ground, 0.9), 5) +
      growing.join('') +
      lineOf(side, '#3B1F33', 14, 0.16) +
      ladder(level % 2 ? 576 : 144, 34, height - 30),
  );
}

const card = roundRect(0, 0, size.width, size.height, 24);

export const ledgeCards = ledges.flatMap((ledge, i): Picture[] => [
  { name: digLevelPicture(i + 1), ...size, draw: () => cut(ledge, i + 1, card) },
  { name: cliffPicture(i + 1), ...cliffSize, density: 1, draw: () => cliff(ledge, i + 1) },
]);
