import type { Picture } from '../../format/picture';
import { light, mix, shade, tone } from '../draw/colour';
import {
  blob,
  curl,
  dice,
  layer,
  leaf,
  lerp,
  move,
  type Pt,
  points,
  rounded,
  roundRect,
  smooth,
  tube,
} from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
import { splinterTone } from './stones';

/** Of the pit's floor, which lies on the frame. */
export const bedRim = 8;
/** The pit's floor in a layer of the ground. */
export const bedPicture = (layer: number) => `dig_bed_${layer}`;
export const heapPicture = (heap: Heap) => `dig_heap_${heap}`;

const cell = 120;
const [width, height] = [cell * 5, cell * 6];
const along = (count: number, draw: (x: number, i: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(((i + 0.5) * (width + 8)) / count - 4, i)).join('');

/** One layer of the earth, as it lies open on the board. */
interface Ground {
  /** Old sand, the lowest last. */
  strata: readonly string[];
  /** The section through the earth above, at the far edge. */
  wall: string;
  /** What hangs over that edge. */
  lip: () => string;
  /** What the ages have left, besides bones. It lies where cells meet, or so flat that nobody takes it for a find. */
  left: () => string;
}

/** Half in the sand, lit from the left. */
function pebble(x: number, y: number, r: number, colour: string): string {
  const outline = blob(x, y, r, r * 0.74, [[x * 7, 0.14, 40]], 10);
  return (
    oval(x + r * 0.3, y + r * 0.45, r * 1.1, r * 0.66, shade(colour, 2.4), 0.5) +
    plain(smooth(outline), colour) +
    oval(x - r * 0.25, y - r * 0.22, r * 0.5, r * 0.3, light(colour, 1.6))
  );
}

/** It grows thinner, and so do its branches. */
function root(spine: string, thick: number, colour = '#8E5B42'): string {
  const line = points(spine);
  const wood = smooth(tube(line, [thick, thick * 0.7, thick * 0.4, 0.8], 10));
  return (
    plain(smooth(tube(move(line, 3, 5), [thick, thick * 0.7, thick * 0.4, 0.8], 10)), shade(colour, 1), 0.35) +
    plain(wood, colour) +
    lineOf(smooth(move(line, -thick * 0.3, -thick * 0.3), false), light(colour, 1.6), thick * 0.4)
  );
}

const grass = () =>
  along(34, (x, i) =>
    plain(smooth(leaf(x, 0, 80 + ((i * 7) % 22), 19 + ((i * 13) % 9), 17, 0, 0.7)), i % 2 ? '#6FA23F' : '#7FB449'),
  ) +
  along(24, (x, i) =>
    plain(smooth(leaf(x, -4, 82 + ((i * 11) % 18), 14 + ((i * 5) % 6), 17, 0, 0.7)), i % 3 ? '#A9D460' : '#97C653'),
  );

/** Dry sand trickles in. */
const dune = () =>
  plain(layer(-6, width + 8, 15, 4, 33, 1, -10, 14), '#D9A868') +
  plain(layer(-6, width + 8, 9, 4, 33, 1, -10, 14), '#FBE6B4') +
  [86, 300, 506]
    .map((x, i) => {
      const wide = 30 + i * 6;
      return (
        plain(`M${x - 28} 6Q${x - 6} 14 ${x - 5} 40H${x + 5}Q${x + 6} 14 ${x + 28} 6Z`, '#FBE6B4') +
        plain(
          smooth(points(`${x - wide} 54, ${x - 12} 42, ${x} 35, ${x + 13} 42, ${x + wide} 54, ${x} 58`)),
          '#D9A868',
        ) +
        plain(
          smooth(points(`${x - wide} 52, ${x - 14} 40, ${x - 1} 33, ${x + 7} 42, ${x + 12} 52, ${x - 6} 55`)),
          '#FBE6B4',
        )
      );
    })
    .join('');

const drought = () =>
  ['M52 -4l10 24l-12 13l9 21M62 22l20 9', 'M206 -4l-9 22l14 14l-6 20M211 33l19 6', 'M330 -4l8 22l-7 12']
    .concat(['M436 -4l10 24l-14 13l5 20M446 23l17 -3', 'M566 -4l-11 22l9 15l-12 20M564 33l15 8'])
    .map((d) => at(lineOf(d, '#F3B28F', 4), 2.4, 3) + lineOf(d, '#7C3B36', 5.4))
    .join('');

/** The fire below is not quite out. */
const embers = () => {
  const seam = smooth(
    Array.from({ length: 27 }, (_, i): Pt => [i * 24 - 6, 11 + (i % 2 ? 4 : -4) + ((i * 7) % 5)]),
    false,
  );
  return lineOf(seam, '#F0664F', 9) + lineOf(seam, '#FFC13B', 4);
};

const icicles = () =>
  along(19, (x, i) => {
    const icicle = leaf(x, 0, 90, 24 + ((i * 17) % 29), 17, 0, 0.15);
    return plain(smooth(icicle), '#86BFE0') + plain(smooth(move(icicle, -2.4, -3)), '#F2FBFF');
  }) + plain(layer(-6, width + 8, 9, 3, 30, 1, -10, 14), '#FFFFFF');

const coil = (x: number, y: number, r: number, colour: string, turned = 0) =>
  lineOf(curl(x + 1.5, y + 2, r, 1.8, turned), light(colour, 2.4), r * 0.42) +
  lineOf(curl(x, y, r, 1.8, turned), shade(colour, 1.3), r * 0.36);

const worm = () => {
  const spine = points('0 0, 10 -9, 21 -3, 31 -11, 42 -4');
  return (
    lineOf(smooth(move(spine, 2, 4), false), '#7A4A3C', 8, 0.4) +
    lineOf(smooth(spine, false), '#E8908A', 8) +
    lineOf(smooth(move(spine, -1, -2), false), '#F7B6A8', 2.6) +
    dot(40, -6, 1.5, '#6B3442')
  );
};

/** A leaf of old, pressed flat. */
const fern = (colour: string) =>
  lineOf('M0 0Q30 -6 62 -30', colour, 3) +
  [0.16, 0.32, 0.48, 0.64, 0.8]
    .map((t) => {
      const [x, y, long] = [t * 60, -t * t * 28 - t * 2, 19 * (1.15 - t)];
      return [-100, 28].map((angle) => plain(smooth(leaf(x, y, angle, long, 8, 0, 0.3)), colour)).join('');
    })
    .join('');

/** Glass that the fire has made. */
const obsidian = (x: number, y: number, size: number) =>
  at(
    plain(rounded(points('-13 8, -9 -8, 2 -15, 12 -4, 14 8, 2 13'), 2), '#4B3553') +
      plain(rounded(points('-9 -8, 2 -15, 3 -2, -4 4'), 2), '#9C84B4') +
      plain(rounded(points('2 -15, 12 -4, 3 -2'), 2), '#6E5482'),
    x,
    y,
    size,
  );

/** Frozen on its way. */
const fish = () =>
  `<g opacity=".55">${plain('M0 0Q18 -20 44 -6L60 -17Q56 0 61 14L44 5Q20 18 0 0Z', '#5FA6CF') + dot(13, -3, 2.6, '#F2FBFF')}</g>`;

const crystal = (x: number, y: number, size: number) =>
  at(
    [0, 60, 120]
      .map((turned) => at(lineOf('M-11 0H11M-6 -4L-10 0L-6 4M6 -4L10 0L6 4', '#FFFFFF', 2.4), 0, 0, 1, turned))
      .join(''),
    x,
    y,
    size,
  );

const grounds: readonly Ground[] = [
  {
    strata: ['#E2B27C', '#D6A06C', '#E0AC76', '#CC9162', '#D79F6B', '#C48759'],
    wall: '#8F5F44',
    lip: grass,
    left: () =>
      root('608 268, 576 282, 566 306, 540 316', 6) +
      root('578 282, 556 276, 544 260', 3.4) +
      root('-8 564, 18 574, 24 598, 50 604', 5.4) +
      root('96 -6, 90 20, 98 38, 92 56', 4.4) +
      root('452 -6, 462 18, 456 36, 466 50', 3.8) +
      at(worm(), 338, 246),
  },
  {
    strata: ['#F0D290', '#E2BC78', '#EFCF90', '#DBB06E', '#E8C484', '#D3A564'],
    wall: '#B07F4B',
    lip: dune,
    left: () => coil(242, 362, 17, '#D8AE6C') + coil(478, 602, 12, '#D0A05E', 120) + coil(116, 122, 11, '#DDB473', 200),
  },
  {
    strata: ['#E3A184', '#D68B6C', '#E09A7A', '#CB7C5E', '#D88E6E', '#C07255'],
    wall: '#8E463A',
    lip: drought,
    left: () =>
      at(fern('#B8694E'), 208, 380, 1) +
      at(fern('#AE6048'), 412, 640, 0.86, 150) +
      lineOf('M602 470l-26 8l-12 -9l-20 12M576 478l-4 18', '#9A4E40', 4) +
      lineOf('M-4 238l24 10l8 -8l22 10M20 248l2 16', '#A8573F', 4),
  },
  {
    strata: ['#BFA6C2', '#AC92B2', '#BBA1BE', '#9F85A8', '#AE94B4', '#947A9F'],
    wall: '#5C4462',
    lip: embers,
    left: () =>
      obsidian(120, 242, 1) +
      obsidian(360, 600, 1.15) +
      obsidian(482, 240, 0.8) +
      lineOf('M604 488L578 480L566 490L544 478', '#F0664F', 6.4) +
      lineOf('M604 488L578 480L566 490L544 478', '#FFC13B', 2.8) +
      [dot(238, 118, 3.4, '#FFC13B'), dot(250, 126, 2.2, '#F0785A'), dot(122, 484, 3, '#FFC13B')].join(''),
  },
  {
    strata: ['#C4E5F4', '#ABD6EC', '#BFE2F3', '#9CCBE6', '#B0D9EE', '#90C1E0'],
    wall: '#5C9CC8',
    lip: icicles,
    left: () =>
      at(fish(), 330, 366, 1) +
      crystal(120, 482, 1) +
      crystal(480, 122, 0.8) +
      crystal(240, 604, 0.7) +
      plain('M70 720L170 560H196L110 720ZM420 480L520 300H534L440 480Z', '#FFFFFF', 0.3),
  },
];

/** Loose sand of each layer of the ground, from the top. */
export const sandColours: readonly string[] = grounds.map(({ strata }) => light(strata[0], 0.7));

/** Furrows of a rake, a few side by side: along the layers and never along the cells. */
function furrows(roll: () => number, ground: string): string {
  const bundle = (x: number, y: number, long: number, bow: number) =>
    [0, 1, 2]
      .map((row) => {
        const [from, to] = [Math.round(x + row * 8 + roll() * 12), Math.round(long - roll() * 26)];
        return `M${from} ${Math.round(y + row * 11)}q${Math.round(to * 0.5)} ${Math.round(bow)} ${to} ${Math.round(bow * 0.4)}`;
      })
      .join('');
  const all = Array.from({ length: 12 }, (_, i) =>
    bundle(
      (i % 3) * 206 - 20 + roll() * 130,
      62 + Math.floor(i / 3) * 164 + roll() * 96,
      84 + roll() * 56,
      6 + roll() * 12,
    ),
  ).join('');
  return at(lineOf(all, light(ground, 0.9), 3.4), 0, 4) + lineOf(all, shade(ground, 0.75), 4);
}

/** Diggers stretch strings over their field, slack and never quite straight. Their shadows lie deeper. */
function strings(roll: () => number, ground: string): string {
  const off = (far: number) => Math.round((roll() - 0.5) * far);
  const down = [1, 2, 3, 4].map((i) => `M${i * cell + off(7)} -6q${off(14)} 370 ${off(9)} ${height + 12}`);
  const across = [1, 2, 3, 4, 5].map((i) => `M-6 ${i * cell + off(7)}q310 ${5 + off(12)} ${width + 12} ${off(9)}`);
  const all = [...down, ...across].join('');
  return at(lineOf(all, shade(ground, 0.5), 3), 5, 9) + lineOf(all, light(ground, 2.2), 2.4);
}

/** The pit's floor in one layer of the ground. */
function bed({ strata, wall, lip, left }: Ground, seed: number): string {
  const roll = dice(seed * 31 + 7);
  const layers = strata.map((colour, i) => {
    const wave = (down: number, fill: string) =>
      plain(
        layer(-8, width + 8, (i ? i * 126 - 34 : -60) + down, 17, 96 + i * 13, i * 2.3 + seed, height + 8, 30),
        fill,
      );
    return i ? wave(0, shade(mix(colour, strata[i - 1], 0.4), 0.7)) + wave(8, colour) : wave(0, colour);
  });
  const stones = Array.from({ length: 11 }, (_, i) => {
    const corner: Pt = [((i * 3) % 4) * cell + cell, (Math.floor(i / 2.3) + 1) * cell];
    return pebble(corner[0] + 9 + roll() * 12, corner[1] + 10 + roll() * 8, 4 + roll() * 4, strata[(i % 3) + 1]);
  });
  const floor = roundRect(-4, -4, width + 8, height + 8, 16);
  const edge = (y: number, amplitude: number, phase: number) => layer(-8, width + 8, y, amplitude, 74, phase, -20, 26);
  const shadow = shade(strata[3], 2.4);
  const walls =
    plain(edge(38, 5, 0.4), shadow, 0.35) +
    plain(`M-8 -8H26Q12 90 21 210T14 440T20 ${height + 8}H-8Z`, shadow, 0.35) +
    plain(edge(20, 3.4, 2.2), wall) +
    plain(edge(11, 3, 4.1), shade(wall, 0.8)) +
    plain(`M-8 -8H10Q5 120 10 260T7 520T10 ${height + 8}H-8Z`, wall) +
    plain(
      `M${width + 8} -8H${width - 6}Q${width - 1} 150 ${width - 6} 300T${width - 4} ${height + 8}H${width + 8}Z`,
      light(strata[1], 1),
    ) +
    plain(layer(-8, width + 8, height - 6, 2.6, 60, 1, height + 20), light(strata[0], 1.6));
  const all = [...layers, furrows(roll, strata[1]), ...stones, left(), strings(roll, strata[1]), walls, lip()];
  return at(inked(floor, strata[0], 3) + inside(floor, all.join('')), bedRim, bedRim);
}

/** Loose sand at the foot of a find, nearly white: the screen dyes it. Each outline stands on a straight foot. */
const heaps = {
  low: '3 30, 14 19, 26 9, 38 10, 52 18, 66 17, 80 8, 94 14, 108 30',
  steep: '5 30, 14 22, 24 14, 40 16, 54 6, 68 4, 82 13, 96 21, 107 30',
  /** Before what covers two cells. */
  long: '3 30, 20 18, 42 9, 64 14, 88 20, 116 12, 140 7, 166 17, 186 13, 204 20, 225 30',
} as const;
export type Heap = keyof typeof heaps;
export const heapSize = (heap: Heap) => ({ width: heap === 'long' ? 228 : 112, height: 38 });

function drawHeap(heap: Heap): string {
  const top = points(heaps[heap]);
  const { width: wide } = heapSize(heap);
  const outline = [...top, ...points(`${wide * 0.86} 35, ${wide * 0.5} 36, ${wide * 0.14} 35`)];
  const face = smooth(outline);
  const roll = dice(wide + top.length);
  const grains = Array.from({ length: wide / 16 }, () =>
    dot(lerp(0.14, 0.84, roll()) * wide, 21 + roll() * 9, 1.3 + roll(), '#B9A3A0'),
  );
  return (
    plain(smooth(move(outline, 0, 2)), '#8A6470', 0.5) +
    plain(face, '#D3C1BE') +
    inside(face, plain(smooth(move(outline, -3, -6)), '#FFFFFF') + grains.join(''))
  );
}

/** What a stone has pressed into any ground: its upper edge in shade, the lower one in the sun. */
function dent(): string {
  const edge = points('13 20, 40 11, 80 12, 108 22, 111 60, 107 98, 78 109, 42 108, 13 99, 9 58');
  const hollow = rounded(edge, 20);
  const beyond = (d: string, colour: string, opacity: number) =>
    `<path d="M-20 -20H140V140H-20Z${d}" fill="${colour}" fill-rule="evenodd" opacity="${opacity}"/>`;
  return (
    inside(rounded(move(edge, 1.5, 4.5), 20), beyond(hollow, '#FFF6E0', 0.5)) +
    plain(hollow, tone.ink, 0.15) +
    inside(hollow, beyond(rounded(move(edge, 5, 10), 20), tone.ink, 0.22)) +
    [pebble(24, 98, 6, splinterTone), pebble(94, 94, 4.6, splinterTone), pebble(36, 104, 3.6, splinterTone)].join('')
  );
}

export const pitPictures: Picture[] = [
  ...grounds.map((ground, i) => ({
    name: bedPicture(i + 1),
    width: width + bedRim * 2,
    height: height + bedRim * 2,
    density: 0.75,
    draw: () => bed(ground, i + 1),
  })),
  ...(Object.keys(heaps) as Heap[]).map((heap) => ({
    name: heapPicture(heap),
    ...heapSize(heap),
    density: 1,
    draw: () => drawHeap(heap),
  })),
  { name: 'dig_dent', width: cell, height: cell, density: 1, draw: dent },
];
