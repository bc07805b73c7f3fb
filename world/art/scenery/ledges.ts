import type { Picture } from '../../format/picture';
import { cliffPicture, digLevelPicture } from '../../names';
import { light, mix, shade } from '../draw/colour';
import { dice, layer, leaf, n1, roundRect, smooth } from '../draw/shapes';
import { at, inside, lineOf, plain } from '../interface/surfaces';
import { finds } from './backdrop';
import { oval } from './land';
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

/** How much larger the cliffs are than the cards; they lie one on the other, each with its wavy edge over the next. */
const cliffScale = 2.4;
export const cliffSize = { width: size.width * cliffScale, height: size.height * cliffScale };

function cliff(ledge: Ledge, level: number): string {
  // Along the grass and the snow that lie on top.
  const edge = layer(-10, size.width + 10, 18, 3, 60, 1, size.height + 10);
  return at(cut(ledge, level, edge), 0, 0, cliffScale);
}

const card = roundRect(0, 0, size.width, size.height, 24);

export const ledgeCards = ledges.flatMap((ledge, i): Picture[] => [
  { name: digLevelPicture(i + 1), ...size, draw: () => cut(ledge, i + 1, card) },
  { name: cliffPicture(i + 1), ...cliffSize, density: 1, draw: () => cliff(ledge, i + 1) },
]);
