import type { Picture } from '../../format/picture';
import { crate } from '../buildings/eggBox';
import { roadCone, tools } from '../buildings/signs';
import { mix, shade, tone } from '../draw/colour';
import { leaf, points, smooth } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { lands } from './areas';
import { finds } from './backdrop';
import { pageWidth, shadeOn, shapes } from './land';
import { bush, fern, flower, tuft } from './plants';
import { boulders, lantern } from './things';

/** The diggers' camp at the foot of the quarry. It lies on the meadow; its upper edge runs over the wall's foot. */
export const campSize = { width: pageWidth, height: 764 };

const canvas = tone.cream;

const tent = () =>
  shadeOn(250, 40) +
  shapes([
    {
      outline: points('0 -138, 96 -124, 176 -4, 96 2, 20 2'),
      corner: 10,
      colour: shade(canvas, 0.9),
      inside: lineOf('M40 -140L112 10M76 -140L150 10', shade(tone.coral, 0.5), 15),
    },
    {
      outline: points('-100 2, -12 -130, 0 -140, 12 -130, 100 2'),
      corner: 10,
      colour: canvas,
      inside: lineOf('M-30 -140L-104 10M30 -140L104 10', tone.coral, 15),
      shadow: [-5, 0],
    },
    { outline: points('-34 2, -4 -92, 4 -92, 36 2'), corner: 6, colour: '#6B3F45' },
    { outline: points('-34 2, -6 -86, -2 -92, -20 2'), corner: 4, colour: '#FFFBEA' },
  ]) +
  lineOf('M0 -136V-166', '#8B5643', 5) +
  shapes([{ outline: points('2 -168, 40 -158, 2 -146'), corner: 4, colour: tone.amber, shadow: [-3, -3] }]);

/** What has been dug out today. */
const heap = () =>
  shadeOn(190) +
  shapes([
    {
      outline: points('-92 4, -70 -22, -38 -40, -6 -60, 28 -46, 62 -24, 92 4, 0 8'),
      colour: '#B97A52',
      inside: lineOf('M-100 -12Q-20 -34 100 -8', '#A5673F', 9),
      shadow: [-10, -8],
      light: [4, 4],
    },
  ]) +
  at(finds[2]('#FFF0D0'), 10, -44, 0.95, -28) +
  at(finds[0]('#FFE3B4'), -40, -18, 0.7) +
  at(finds[1]('#FFF0D0'), 44, -10, 0.7, 14);

/** From the first ladder down to where the player stands. */
function path(): string {
  const { road, roadEdge, pebbles } = lands.meadow;
  const way = (wide: number) =>
    `M${552 - wide} 18C${560 - wide} 110 ${470 - wide} 150 ${420 - wide * 1.6} 210S${300 - wide * 3} 380 ${290 - wide * 3} 500T${330 - wide * 4} 780H${520 + wide * 4}C${510 + wide * 3} 640 ${420 + wide * 3} 560 ${430 + wide * 3} 460S${520 + wide} 280 ${560 + wide} 200S${606 + wide} 100 ${600 + wide} 18Z`;
  const stones = [
    [566, 92],
    [520, 168],
    [470, 226],
    [432, 300],
    [380, 360],
    [350, 470],
    [400, 590],
  ].map(([x, y], i) => oval(x, y, 8 + i * 2, 3.5 + i, pebbles[i % 2]));
  return plain(way(5), roadEdge) + plain(way(0), road) + stones.join('');
}

/** Grass that hides where the wall ends. */
function hem(): string {
  const { ground } = lands.meadow;
  const row = (y: number, high: number, step: number, colour: string) =>
    Array.from({ length: Math.ceil(pageWidth / step) + 2 }, (_, i) =>
      // People have trodden a way through.
      Math.abs(i * step - 586) < 34
        ? ''
        : plain(smooth(leaf(i * step - 10, y, -96 + ((i * 37) % 13), high + ((i * 17) % 11), 17, 0, 0.6)), colour),
    ).join('');
  return row(40, 34, 15, mix(ground, shade(ground, 1), 0.7)) + row(48, 28, 17, ground);
}

const camp = () =>
  path() +
  hem() +
  at(bush('#78BB5F', 3), 330, 62, 1.1) +
  at(fern('#6FB45C'), 424, 58, 0.9) +
  at(boulders('#DCC5A2'), 672, 84, 0.9) +
  at(bush('#6DB061', 5), 20, 66, 1.2) +
  at(tent(), 142, 196) +
  at(lantern(), 318, 190, 0.9) +
  at(heap(), 634, 214) +
  at(crate(), 92, 284, 0.62) +
  at(tools(), 218, 290, 0.9) +
  at(roadCone(), 486, 84, 0.8) +
  at(roadCone(), 640, 90, 0.8) +
  [
    [30, 330],
    [300, 246],
    [690, 300],
    [560, 330],
  ]
    .map(([x, y], i) => at(i % 2 ? flower('#FFFFFF', 0.9) : tuft(lands.meadow.tuft, 1), x, y))
    .join('');

export const campPicture: Picture = { name: 'dig_camp', ...campSize, density: 1, draw: camp };
