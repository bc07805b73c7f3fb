import { build } from '../buildings/parts';
import { light, mix, shade, tone } from '../draw/colour';
import { blob, curl, dice, layer, n1, type Pt, rad } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
import { shadeOn } from '../scenery/land';
import { bush, cycad, flower, goldTree, roundTree, tuft } from '../scenery/plants';
import { boulder } from '../scenery/rocks';
import { flowerBed } from '../scenery/things';

/** Higher than a usual screen: tall phones show more wood above, and more bushes below. */
export const lawnSize = { width: 720, height: 1600 };
/** What lies above a usual screen. */
export const lawnRise = 160;

/** A clearing on which somebody has laid out stones. */
export function lawn(): string {
  const { width, height } = lawnSize;
  const random = dice(77);
  const greens = ['#CDE58C', '#C3DF7A', '#B4D668', '#A6CC5E', '#98C054', '#89B34C'];
  const bands = greens.map((colour, i) => {
    const top = i * 262 - 132;
    const wave = (down: number, fill: string) =>
      plain(layer(-20, width + 20, top + down, 12, 98 + i * 9, i * 1.8, height), fill);
    return wave(0, i ? mix(colour, greens[i - 1], 0.4) : colour) + wave(14, colour);
  });
  const growth = Array.from({ length: 54 }, (_, i) => {
    const [x, y] = [random() * width, 380 + random() * 1200];
    return at(i % 4 ? tuft('#7FAE45', 1.1) : flower(['#FFFFFF', '#FFD15C', '#FF9C8C'][((i / 4) % 3) | 0], 1.1), x, y);
  });
  const wood = Array.from({ length: 11 }, (_, i) =>
    at(
      (i % 4 === 2 ? goldTree : roundTree)('#9CCB7E', i),
      i * 70 + 8,
      326 + ((i * 37) % 20),
      0.62 + ((i * 7) % 5) * 0.04,
    ),
  );
  const grove = [
    at(goldTree('#6DB063', 3), 214, 498, 0.8),
    at(roundTree('#6DB361', 2), 62, 532, 1),
    at(roundTree('#7DB86E', 6), 668, 526, 0.95),
    at(cycad('#62A85C'), 560, 510, 0.7),
    at(boulder(84, 52, '#D9B08A', true), 392, 490),
    at(bush('#7DB86E', 8), 470, 500, 0.7),
  ];
  const corners = [
    at(boulder(96, 60, '#D9B08A'), 352, 1376),
    at(flowerBed(['#FFFFFF', '#FF9C8C', '#FFD15C']), 470, 1378),
    at(cycad('#62A85C'), 46, 1422, 0.9),
    at(bush('#6DB063', 2), 664, 1428),
    at(bush('#7DB86E', 4), 590, 1444, 0.8),
    at(bush('#6DB063', 5), 128, 1442, 0.7),
    at(flowerBed(['#FFD15C', '#FFFFFF', '#FF9C8C']), 250, 1520),
    at(bush('#6DB063', 7), 30, 1592, 1.3),
    at(bush('#5FA557', 3), 690, 1596, 1.4),
    at(cycad('#5A9E55'), 560, 1590, 0.9),
  ];
  return [...bands, ...wood, ...growth, ...grove, ...corners].join('');
}

/** The trodden ground between the stones. */
export const sand = (width: number, height: number) =>
  oval(width / 2, height / 2, width / 2 - 1, height / 2 - 1, '#F1D49A');

/** A stone to hop on, seen a little from the front. */
export function stone(colour: string, mark = ''): string {
  const face: Pt[] = blob(0, -6, 48, 36, [], 36, 3.2);
  const side: Pt[] = blob(0, 4, 48, 37, [], 36, 3.2);
  return (
    build({ outline: side, colour: shade(colour, 1.3) }, { outline: face, colour, light: [3, 4], shadow: [-4, -3] }) +
    lineOf(`M-30 14Q0 22 32 12`, light(colour, 1.2), 3.4, 0.55) +
    mark
  );
}

/** An arrow trodden into the stone, so that colour isn't all that tells. */
export const arrows = (side: 1 | -1, colour: string) =>
  [-16, 4].map((x) => lineOf(`M${side * x} -20L${side * (x + 13)} -6L${side * x} 8`, colour, 7, 0.45)).join('');

/** What the figure stands on. */
export const foot = () =>
  shadeOn(92, 0, 6) +
  build({
    outline: blob(0, 0, 38, 13),
    colour: tone.amber,
    shadow: [-4, -4],
    light: [3, 2],
    over: lineOf('M-20 -2Q0 4 20 -2', '#FFF0C8', 3.4),
  });

/** Half a circle in three bands: the pointer over it says how far the walk goes. */
export const gauge = { width: 340, height: 196, hub: { x: 170, y: 176 }, reach: 152, half: 66 };

export function dial(): string {
  const { hub, reach, half } = gauge;
  const on = (degrees: number, radius: number) => {
    const angle = rad(degrees - 90);
    return `${n1(hub.x + Math.cos(angle) * radius)} ${n1(hub.y + Math.sin(angle) * radius)}`;
  };
  const ring = (from: number, to: number, inner: number, outer: number) =>
    `M${on(from, inner)}L${on(from, outer)}A${outer} ${outer} 0 0 1 ${on(to, outer)}L${on(to, inner)}A${inner} ${inner} 0 0 0 ${on(from, inner)}Z`;
  const whole = ring(-half, half, 58, reach);
  const bands = [tone.lagoon, tone.leaf, tone.coral].map((colour, i) => {
    const [from, to] = [-60 + i * 40, -20 + i * 40].map((degrees, edge) =>
      Math.abs(degrees) === 60 ? (edge ? half : -half) : degrees,
    );
    return plain(ring(from, to, 58, reach), colour) + plain(ring(from, to, 58, 74), shade(colour, 0.9), 0.6);
  });
  const joints = [-20, 20].map((degrees) => lineOf(`M${on(degrees, 58)}L${on(degrees, reach)}`, tone.ink, 4));
  return (
    inked(whole, '#fff', 5) +
    inside(whole, bands.join('') + lineOf(ring(-half, half, 60, reach - 3), '#fff', 5, 0.4)) +
    joints.join('')
  );
}

/** Stands upright; turns about its foot. */
export const needle = () =>
  build({
    outline: [
      [-9, 0],
      [-5, -104],
      [0, -122],
      [5, -104],
      [9, 0],
    ],
    corner: 4,
    colour: tone.cream,
    shadow: [-4, 0],
  }) +
  build({
    outline: blob(0, 0, 24, 24),
    colour: tone.amber,
    shadow: [-4, -5],
    light: [3, 3],
    over: lineOf(curl(0, 1, 13, 1.7, 60), '#FFF0C8', 4.4),
  });
