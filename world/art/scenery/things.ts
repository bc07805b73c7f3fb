import { speciesOf } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { light, shade, tone } from '../draw/colour';
import { drawDoll } from '../draw/doll';
import type { Part } from '../draw/parts';
import { type Bump, blob, curl, leaf, n1, type Pt, points, smooth, tube } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { inside } from '../interface/surfaces';
import { shadeOn, shapes } from './land';
import { fern, flower, reed, tuft } from './plants';
import { boulder } from './rocks';

/** Water in a hollow; in the snow it is frozen. Its middle lies at 0, 0. */
export function pond(
  width: number,
  height: number,
  [shore, water, deep, shine]: readonly string[],
  frozen = false,
): string {
  const bumps: Bump[] = [
    [200, 0.1, 40],
    [340, 0.08, 30],
    [90, 0.05, 40],
  ];
  const [w, h] = [width / 2 - 11, height / 2 - 8];
  const face = smooth(blob(0, 0, w, h, bumps, 36));
  const far = `M${-width} ${-height}H${width}V${n1(-h * 0.5)}Q0 ${n1(-h * 0.2)} ${-width} ${n1(-h * 0.6)}Z`;
  const near = `M${-width} ${n1(h * 0.42)}Q${n1(-w * 0.4)} ${n1(h * 0.24)} 0 ${n1(h * 0.44)}T${width} ${n1(h * 0.36)}V${height}H${-width}Z`;
  const pad = (x: number, y: number, r: number) =>
    plain(
      `M${n1(x * w)} ${n1(y * h)}l${r} ${n1(-r * 0.2)}a${r} ${n1(r * 0.42)} 0 1 1 ${n1(-r * 0.6)} ${n1(-r * 0.26)}z`,
      '#7CC06A',
    );
  // Where it isn't frozen, light moves on it: `glint`.
  const details = frozen
    ? lineOf(
        `M${n1(-w * 0.4)} ${n1(-h * 0.1)}l${n1(w * 0.2)} ${n1(h * 0.2)}l${n1(w * 0.2)} ${n1(-h * 0.14)}M${n1(-w * 0.2)} ${n1(h * 0.1)}l${n1(-w * 0.06)} ${n1(h * 0.28)}`,
        '#FFFFFF',
        2.6,
        0.8,
      ) + lineOf(`M${n1(w * 0.1)} ${n1(h * 0.2)}h26M${n1(-w * 0.62)} ${n1(-h * 0.2)}h16`, '#FFFFFF', 3, 0.8)
    : pad(-0.36, 0.1, 15) + pad(0.42, -0.24, 11);
  return (
    plain(smooth(blob(0, 2, w + 11, h + 7, bumps, 36)), shore) +
    plain(face, water) +
    inside(face, plain(far, deep, 0.55) + plain(near, shine)) +
    details
  );
}

/** The crest of a small wave in the sun. */
export const glint = () => lineOf('M-19 0Q-8 -3.500 0 0T19 0', '#FFFFFF', 3.4);

/** The back of a giant, half buried: one can walk below its ribs. */
export function ribs(colour: string): string {
  const spine = Array.from({ length: 13 }, (_, i) => {
    const t = i / 12;
    return { x: -100 + t * 200, y: -74 - Math.sin(t * Math.PI) * 52 };
  });
  const held = spine.filter((_, i) => i % 2 === 1 && i > 0 && i < 12);
  const rib = ({ x, y }: { x: number; y: number }, side: 1 | -1): Part => ({
    outline: tube(
      [
        [x, y],
        [x + side * 24, y * 0.78],
        [x + side * 32, y * 0.4],
        [x + side * 20, side < 0 ? 4 : -6],
      ],
      [6, 7.5, 7.5, 6],
    ),
    colour: side > 0 ? shade(colour, 0.75) : colour,
    shadow: [-3, -2],
  });
  const vertebra = ({ x, y }: { x: number; y: number }, i: number): Part => ({
    outline: blob(x, y, 11, 10, [[-90, i % 2 ? 0.5 : 0.3, 26]]),
    colour: i % 2 ? light(colour, 0.7) : colour,
    shadow: [-2, -4],
  });
  return (
    shadeOn(240) +
    shapes(held.map((place) => rib(place, 1))) +
    shapes(spine.map(vertebra)) +
    shapes(held.map((place) => rib(place, -1)))
  );
}

/** A log that fell long ago. */
export function log(moss: string): string {
  const wood = '#B27A52';
  return (
    shadeOn(130) +
    shapes([
      { outline: tube(points('-52 -15, 0 -17, 44 -15'), [15, 15, 14]), colour: wood, shadow: [-2, -7], light: [2, 4] },
      {
        outline: points('-46 -26, -20 -32, 10 -32, 30 -26, 18 -21, 0 -24, -16 -18, -30 -23'),
        colour: moss,
        shadow: [-2, -3],
      },
      { outline: blob(48, -15, 11, 14.5), colour: '#F0CB95', shadow: [-2, -3] },
    ]) +
    lineOf(curl(48, -15, 7.5, 1.6, 60), '#C08B58', 2.4)
  );
}

/** A trough full of leaves. */
export function trough(food: string): string {
  const heap = Array.from({ length: 9 }, (_, i): Part => {
    const angle = -160 + i * 17.5;
    return {
      outline: leaf(-34 + i * 8.5, -28, angle, 24, 13, 0, 0.6),
      colour: i % 2 ? food : shade(food, 0.5),
      shadow: [-1, -3],
    };
  });
  const plank = '#C98A5A';
  return (
    shadeOn(120) +
    shapes(heap) +
    shapes([
      {
        outline: points('-52 -30, 52 -30, 44 0, -44 0'),
        corner: 6,
        colour: plank,
        inside: lineOf('M-60 -15Q0 -10 60 -15', shade(plank, 0.8), 3),
        shadow: [-6, -5],
        light: [3, 3],
      },
      { outline: points('-58 -35, 58 -35, 56 -25, -56 -25'), corner: 4, colour: light(plank, 0.8), shadow: [0, -3] },
    ])
  );
}

/** Someone built a vorn of snow. */
export function snowVorn(): string {
  const snow = '#F4F9FC';
  const ball = (x: number, y: number, rx: number, ry: number): Part => ({
    outline: blob(x, y, rx, ry),
    colour: snow,
    shadow: [-rx * 0.16, -ry * 0.2],
  });
  return (
    shadeOn(104) +
    shapes([
      { outline: tube(points('-22 -14, -48 -16, -60 -32'), [14, 10, 4]), colour: snow, shadow: [-2, -5] },
      ball(-4, -26, 38, 28),
      { outline: tube(points('14 -40, 22 -62'), [14, 13]), colour: snow, shadow: [-3, -2] },
      ball(26, -78, 25, 22),
      { outline: tube(points('4 -56, 20 -52, 36 -56'), [5.5, 6.5, 5.5]), colour: tone.coral, shadow: [-1, -3] },
      { outline: leaf(12, -52, 110, 26, 11, 0, 0.9), colour: tone.coral, shadow: [-2, -2] },
    ]) +
    oval(24, -80, 3.2, 4.4, '#5B4257') +
    oval(40, -80, 2.8, 4.2, '#5B4257') +
    lineOf('M27 -69q6 4 12 -1', '#8C6A78', 2.6) +
    lineOf(curl(-8, -26, 11, 1.6, 60), '#B7D3EA', 4) +
    lineOf('M14 -98l-8 -14M22 -100l2 -16M31 -98l10 -12', '#8E6250', 4)
  );
}

/** Ice that grew out of the ground. */
export function crystals(colour: string): string {
  const shard = (x: number, width: number, high: number, lean: number): Part => ({
    outline: [
      [x - width / 2, 3],
      [x - width / 2 + lean * 0.8, -high * 0.72],
      [x + lean, -high],
      [x + width / 2 + lean * 0.8, -high * 0.66],
      [x + width / 2, 3],
    ],
    corner: 4,
    colour,
    inside: plain(
      `M${x} 10L${n1(x + lean)} ${-high}L${n1(x - width)} ${n1(-high * 0.6)}L${x - width} 10Z`,
      light(colour, 1.4),
      0.8,
    ),
    shadow: [-width * 0.22, 0],
  });
  return (
    shadeOn(96) +
    shapes([
      shard(-26, 20, 50, -10),
      shard(28, 20, 44, 12),
      shard(-6, 28, 92, -4),
      shard(15, 20, 66, 8),
      shard(-16, 16, 30, -4),
    ])
  );
}

/** The first vorn of the park, carved in the stone that it slept in. */
export function statue(): string {
  const stone = '#E9C79A';
  const species = speciesOf(4);
  const hide = {
    ...species.hide,
    base: stone,
    belly: light(stone, 1),
    accent: shade(stone, 0.5),
    mark: shade(stone, 0.6),
  };
  const doll = vornDoll({ ...species, hide }, 3);
  const step = (y: number, width: number, high: number): Part => ({
    outline: points(`${-width / 2} ${y - high}, ${width / 2} ${y - high}, ${width / 2} ${y}, ${-width / 2} ${y}`),
    corner: 6,
    colour: shade(stone, 0.25),
    inside: lineOf(
      `M${-width / 2} ${y - high * 0.4}q${width / 4} 5 ${width / 2} 0t${width / 2} 0`,
      shade(stone, 0.6),
      4,
    ),
    shadow: [-8, -5],
    light: [3, 4],
  });
  return (
    shadeOn(250) +
    shapes([step(0, 230, 22), step(-20, 196, 24)]) +
    at(drawDoll({ ...doll, line: 1.6 }, { skins: { eyes: 'closed' } }), 0, -46, 0.84)
  );
}

/** Trodden ground before a building; it runs out into the road, whose edge lies at y 100. */
export function forecourt(road: string, edge: string, pebbles: readonly string[]): string {
  const rim = (drop: number) =>
    `M-10 ${112 + drop}C70 ${104 + drop} 90 ${30 + drop} 190 ${18 + drop}S300 ${8 + drop} 380 ${12 + drop}S560 ${10 + drop} 610 ${40 + drop}S650 ${104 + drop} 730 ${112 + drop}V140H-10Z`;
  const stones = Array.from({ length: 16 }, (_, i) =>
    oval(150 + ((i * 61.8) % 440), 44 + ((i * 37) % 70), 8 + (i % 4) * 2, 4 + (i % 4), pebbles[i % 3 ? 0 : 1], 0.8),
  );
  return plain(rim(-7), edge) + plain(rim(0), road) + stones.join('');
}

/** Reeds, a stone and a fern, as they stand at any water. */
export const bank = (leaves: string) => at(reed(leaves), -10, -4, 0.84) + at(fern(leaves), 22, 0, 0.6);

export const flowerBed = (colours: readonly string[]) =>
  Array.from({ length: 9 }, (_, i) => at(tuft('#7FB449', 0.9), -44 + i * 11, (i % 3) * 4)).join('') +
  Array.from({ length: 8 }, (_, i) => at(flower(colours[i % colours.length], 1), -40 + i * 11.5, (i % 2) * 5)).join('');

/** Ropes that lead a queue, on brass posts. */
export function ropes(length: number, posts: number): string {
  const gap = length / (posts - 1);
  const places = Array.from({ length: posts }, (_, i) => i * gap - length / 2);
  const rope = places.slice(0, -1).map((x) => {
    const d = `M${n1(x)} -34q${n1(gap / 2)} 20 ${n1(gap)} 0`;
    return lineOf(d, '#8B3A45', 9) + lineOf(d, tone.coral, 5);
  });
  const post = places.map((x) =>
    shapes([
      { outline: points('-8 1, 8 1, 5 -4, -5 -4').map(([u, v]): Pt => [u + x, v]), corner: 2, colour: '#C98F3C' },
      {
        outline: tube(
          [
            [x, -2],
            [x, -36],
          ],
          [3.4, 3.4],
        ),
        colour: '#E9B44C',
        shadow: [-2, 0],
      },
      { outline: blob(x, -40, 6.6, 6.6), colour: '#FFD978', shadow: [-2, -3] },
    ]),
  );
  return rope.join('') + post.join('');
}

export const bench = () => {
  const wood = '#D9935A';
  const slat = (y: number): Part => ({
    outline: points(`-52 ${y}, 52 ${y}, 52 ${y + 9}, -52 ${y + 9}`),
    corner: 3,
    colour: wood,
    shadow: [0, -3],
  });
  const leg = (x: number): Part => ({
    outline: points(`${x - 4} -22, ${x + 4} -22, ${x + 5} 2, ${x - 5} 2`),
    corner: 2,
    colour: '#8B5643',
  });
  return (
    shadeOn(124) +
    shapes([leg(-40), leg(40), slat(-54), slat(-42), slat(-25)]) +
    lineOf('M-42 -58V-24M42 -58V-24', '#8B5643', 5)
  );
};

/** A lamp of the park: its glass is the game's curl. */
export const lantern = () =>
  shadeOn(40) +
  shapes([
    { outline: tube(points('0 2, 0 -96'), [5, 4]), colour: '#8B5643', shadow: [-3, 0] },
    { outline: blob(0, 0, 12, 5), colour: '#8B5643', shadow: [0, -2] },
    { outline: blob(0, -112, 15, 17), colour: '#FFE9A0', shadow: [-4, -5] },
    { outline: points('-13 -124, 13 -124, 7 -135, -7 -135'), corner: 3, colour: tone.coral, shadow: [-3, -2] },
  ]) +
  lineOf(curl(0, -110, 8, 1.5, 60), '#E0A03C', 3);

export const boulders = (colour: string) =>
  at(boulder(92, 58, colour, true), -8, 0) + at(boulder(46, 26, light(colour, 0.5)), 44, 4);

/** Snow on whatever is given: its cap along the top. */
export const snowCap = (text: string): string =>
  shapes([{ outline: points(text), colour: '#F6FAFC', shadow: [-3, -5] }]);
