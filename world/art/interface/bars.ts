import type { Picture } from '../../format/picture';
import { light, shade, tone } from '../draw/colour';
import { layer, n1, roundRect } from '../draw/shapes';
import { plain } from '../draw/svg';
import { inside } from './surfaces';

const line = 3.4;

const trough = (width: number, height: number, colour: string = tone.trough): string => {
  const d = roundRect(line, line, width - line * 2, height - line * 2, height / 2);
  return (
    `<path d="${d}" fill="${colour}" stroke="${tone.ink}" stroke-width="${line * 2}" paint-order="stroke"/>` +
    inside(d, plain(`M0 0H${width}V${n1(height * 0.3)}H0Z`, tone.ink, 0.28))
  );
};

/** What fills a trough: a wave at its foot and a white streak on top. */
function fill(width: number, height: number, colour: string): string {
  const d = roundRect(0, 0, width, height, height / 2);
  return inside(
    d,
    plain(`M0 0H${width}V${height}H0Z`, light(colour, 0.4)) +
      plain(layer(-10, width + 10, height * 0.6, height * 0.08, 13, 1, height + 4, 12), shade(colour, 0.75)) +
      plain(roundRect(height * 0.28, height * 0.14, width - height * 0.56, height * 0.2, height * 0.1), '#fff', 0.5),
  );
}

/** Bars that are filled by fraction keep their one size and are cut off straight. */
const lifeFill = (colour: string) =>
  inside(
    roundRect(0, 0, 110, 14, 7),
    plain('M0 0H110V14H0Z', colour) +
      plain('M0 9H110V14H0Z', shade(colour, 0.9)) +
      plain(roundRect(4, 2, 102, 3, 1.5), '#fff', 0.5),
  );

const colours = { leaf: tone.leaf, amber: tone.amber, coral: tone.coral, teal: tone.teal, lagoon: tone.lagoon };

export const bars: Picture[] = [
  { name: 'bar_trough', width: 120, height: 42, nine: [21, 0, 21, 0], draw: () => trough(120, 42) },
  { name: 'bar_trough_thin', width: 80, height: 28, nine: [14, 0, 14, 0], draw: () => trough(80, 28) },
  ...Object.entries(colours).flatMap(([name, colour]): Picture[] => [
    { name: `bar_${name}`, width: 120, height: 30, nine: [15, 0, 15, 0], draw: () => fill(120, 30, colour) },
    { name: `bar_${name}_thin`, width: 80, height: 16, nine: [8, 0, 8, 0], draw: () => fill(80, 16, colour) },
  ]),
  // It shows only while there are coins in it, mostly few beside what it can hold: they gleam through it.
  { name: 'income_trough', width: 194, height: 42, draw: () => trough(194, 42, '#BC7C2E') },
  { name: 'income_fill', width: 176, height: 30, draw: () => fill(176, 30, tone.amber) },
  { name: 'income_full', width: 176, height: 30, draw: () => fill(176, 30, '#8FD04C') },
  { name: 'life_trough', width: 124, height: 24, draw: () => trough(124, 24) },
  { name: 'life_friend', width: 110, height: 14, draw: () => lifeFill(tone.leaf) },
  { name: 'life_enemy', width: 110, height: 14, draw: () => lifeFill(tone.coral) },
  { name: 'life_slow', width: 110, height: 14, draw: () => lifeFill('#FFE9A8') },
];
