import { build } from '../buildings/parts';
import { light, mix, shade, tone } from '../draw/colour';
import { nextId } from '../draw/parts';
import { blob, curl, dice, layer, n1, type Pt, rad } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
import { balloon, cloud, sun } from '../scenery/air';
import { lands } from '../scenery/areas';
import { fence } from '../scenery/backdrop';
import { shadeOn } from '../scenery/land';
import { bush, cycad, flower, goldTree, roundTree, tuft } from '../scenery/plants';
import { boulder, mesa } from '../scenery/rocks';
import { flowerBed } from '../scenery/things';

/** Higher than a usual screen: tall phones show more sky above, and more bushes below. */
export const lawnSize = { width: 720, height: 1600 };
/** What lies above a usual screen. */
export const lawnRise = 160;

/** Below the head of the screen, also on the lowest one, and above the stones. */
const horizon = 494;

/** What lies behind the park's back fence. */
function outlook(): string {
  const { sky, rock, hills, fence: wood } = lands.meadow;
  const id = nextId('air');
  const stops = ['0', '.5', '1'].map((offset, i) => `<stop offset="${offset}" stop-color="${sky[i]}"/>`).join('');
  const air = `<linearGradient id="${id}" x2="0" y2="1">${stops}</linearGradient><path d="M0 0H720V${horizon + 20}H0Z" fill="url(#${id})"/>`;
  const woods = Array.from({ length: 17 }, (_, i) =>
    at(
      (i % 5 === 2 ? goldTree : roundTree)(i % 2 ? '#97C988' : '#A3CF8C', i),
      i * 45 - 4,
      horizon + 12 + ((i * 53) % 12),
      0.4,
    ),
  );
  return [
    air,
    at(sun(), 262, 420),
    at(cloud(true), 566, 300, 1.1),
    at(cloud(false), 112, 262),
    at(cloud(false), 330, 160, 0.8),
    at(balloon(tone.coral), 424, 286, 1, 5),
    at(mesa(250, 74, light(rock, 0.4), 2), 156, horizon),
    at(mesa(230, 104, rock, 4), 590, horizon),
    plain(layer(-20, 740, horizon - 14, 7, 90, 1, 620), hills[0]),
    ...woods,
    plain(layer(-20, 740, horizon + 16, 5, 120, 3, 620), hills[1]),
    fence(horizon + 46, 720 / 14, wood),
  ].join('');
}

/** A meadow at the back fence, on which somebody has laid out stones. */
export function lawn(): string {
  const { width, height } = lawnSize;
  const random = dice(77);
  const greens = ['#BFDC76', '#B4D668', '#A6CC5E', '#98C054', '#89B34C'];
  const bands = greens.map((colour, i) => {
    const top = horizon + 48 + i * 216;
    const wave = (down: number, fill: string) =>
      plain(layer(-20, width + 20, top + down, i ? 12 : 3, 98 + i * 9, i * 1.8, height), fill);
    return i ? wave(0, mix(colour, greens[i - 1], 0.4)) + wave(14, colour) : wave(0, colour);
  });
  const growth = Array.from({ length: 50 }, (_, i) => {
    const [x, y] = [random() * width, 580 + random() * 1000];
    return at(i % 4 ? tuft('#7FAE45', 1.1) : flower(['#FFFFFF', '#FFD15C', '#FF9C8C'][((i / 4) % 3) | 0], 1.1), x, y);
  });
  const grove = [
    at(roundTree('#7DB86E', 6), 686, 572, 0.92),
    at(cycad('#62A85C'), 618, 574, 0.56),
    at(goldTree('#6DB063', 3), 28, 572, 0.8),
    at(bush('#7DB86E', 8), 92, 574, 0.62),
    at(boulder(64, 40, '#D9B08A', true), 350, 566),
    at(bush('#6DB063', 3), 404, 570, 0.5),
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
  return [outlook(), ...bands, ...growth, ...grove, ...corners].join('');
}

/** It reaches so far below the area of the stones. */
export const pathFoot = 40;

/** The trodden ground around stones at these places; the turf ends in a step. */
export function path(stones: readonly Pt[]): string {
  const around = (rx: number, ry: number, down: number, colour: string) =>
    stones.map(([x, y]) => oval(x, y + down, rx, ry, colour)).join('');
  return (
    around(86, 76, 13, '#86A846') +
    around(83, 73, 12, '#C4975C') +
    around(77, 67, 6, '#F1D49A') +
    stones.map(([x, y], i) => oval(x + ((i * 37) % 50) - 25, y + 64 - (i % 3) * 2, 5, 3.4, '#D9B376')).join('')
  );
}

/** A stone to hop on, seen a little from the front. */
export function stone(colour: string): string {
  const face: Pt[] = blob(0, -6, 48, 36, [], 36, 3.2);
  const side: Pt[] = blob(0, 4, 48, 37, [], 36, 3.2);
  return (
    build({ outline: side, colour: shade(colour, 1.3) }, { outline: face, colour, light: [3, 4], shadow: [-4, -3] }) +
    lineOf(`M-30 14Q0 22 32 12`, light(colour, 1.2), 3.4, 0.55)
  );
}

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
