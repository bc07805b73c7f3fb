/*
 * Builds the tall picture behind the loading bar, the pieces of the bar itself and a leafy sprig,
 * as strings of SVG. SVG paints in the order of its text, so the order in which scene and its
 * helpers join their strings decides what covers what. Trees, clouds and rocks are outlined around
 * an origin, which lets one shape serve at several places and sizes. Trough, water and rim are
 * separate pictures with matching measures. The list at the end ties each name to its size and
 * draw function.
 */
import type { Picture } from '../../format/picture';
import { light, shade, tone } from '../draw/colour';
import { drawColours, type Part } from '../draw/parts';
import { blob, dice, layer, leaf, lerp, n1, type Pt, points, rad, roundRect, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { finds } from '../scenery/backdrop';
import { fade, inside } from './surfaces';

const [width, height] = [720, 1600];
/** Where the grass ends and the earth begins. */
const ground = 880;
/**
 * From top to bottom. The six colours are matched by index with the six depths in earth, and the
 * factor 5.9 for the pebbles counts on six as well.
 */
const soils = ['#C58355', '#B4714D', '#A15F48', '#8A4E45', '#74404A', '#5E3444'];

const scenery = (parts: Part[]) => drawColours(parts, 0);

function sky(): string {
  const [high, highFill] = fade('#6DC2CF', '#C3EBD3');
  const [low, lowFill] = fade('#C3EBD3', '#FFF0C4');
  return (
    `${high}<path d="M0 0H${width}V560H0Z" fill="${highFill}"/>${low}<path d="M0 559H${width}V${ground}H0Z" fill="${lowFill}"/>` +
    dot(360, 690, 250, '#FFF6D2', 0.25) +
    dot(360, 690, 176, '#FFF6D2', 0.35) +
    dot(360, 690, 112, '#FFF3C4', 0.95)
  );
}

function cloud(x: number, y: number, scale: number): string {
  const puffs: Pt[] = points(
    '-70 14, -64 -4, -42 -10, -28 -28, -2 -32, 18 -20, 38 -20, 54 -4, 72 2, 70 14, 30 17, -30 17',
  );
  return at(scenery([{ outline: puffs, colour: '#FFFDF0', shadow: [-4, -11] }]), x, y, scale);
}

/** A table rock whose layers show. */
function mesa(x: number, y: number, w: number, h: number, colour: string): string {
  // Shares of w and h with the foot at y 0, so the given y is where the rock stands. With w 300 at
  // x 590 it runs from 404 to 776, past the right edge of the scene.
  const outline: Pt[] = points(
    '-0.62 0, -0.45 -0.55, -0.36 -0.62, -0.3 -1, -0.02 -1.03, 0.24 -0.97, 0.3 -0.7, 0.4 -0.64, 0.46 -0.3, 0.62 0',
  ).map(([u, v]) => [u * w, v * h]);
  const bands = [0.86, 0.66, 0.42, 0.2].map((u, i) =>
    lineOf(
      `M${-w} ${n1(-h * u)}Q0 ${n1(-h * u + (i % 2 ? 6 : -5))} ${w} ${n1(-h * u)}`,
      shade(colour, i % 2 ? 0.7 : 0.4),
      h * 0.09,
    ),
  );
  return at(
    scenery([{ outline, corner: 12, colour, inside: bands.join(''), shadow: [-w * 0.08, 0], light: [4, 4] }]),
    x,
    y,
  );
}

function tree(x: number, y: number, scale: number, colour: string): string {
  return at(
    scenery([
      {
        outline: tube(
          [
            [0, 2],
            [-2, -40],
            [3, -70],
          ],
          [8, 6, 5],
        ),
        colour: '#A8724F',
      },
      { outline: blob(-20, -78, 28, 24), colour: shade(colour, 0.4) },
      { outline: blob(22, -82, 28, 25), colour: shade(colour, 0.3) },
      {
        outline: blob(0, -100, 36, 31, [
          [200, 0.08, 20],
          [300, 0.08, 20],
        ]),
        colour,
        shadow: [-4, -8],
        light: [5, 6],
      },
    ]),
    x,
    y,
    scale,
  );
}

const bone = '#FFE8BF';
const boneShade = '#DDB183';

/** A vorn that lay down to sleep when the hills were young: its spine is the game's own curl. */
export function sleeper(cx: number, cy: number, size: number): string {
  const turns = 1.52;
  // Runs from the head at t 0 to the tip of the tail at t 1, while the distance from the centre
  // falls from size to 0.17 of it. With size 172 the head lies 149 left of the centre and 86 below
  // it, and the tail ends 29 away. The angle is returned too, since it points straight outward for
  // ribs and spikes.
  const spine = (t: number) => {
    const angle = rad(150 + t * turns * 360);
    const r = size * (1 - 0.83 * t ** 0.86);
    return { x: cx + Math.cos(angle) * r, y: cy + Math.sin(angle) * r, angle };
  };
  // The radius of the spine swells from 0.066 to 0.098 of size up to t 0.3, then thins to 0.02.
  // Both branches give 0.098 at 0.3, so there is no step.
  const thick = (t: number) => size * (t < 0.3 ? lerp(0.066, 0.098, t / 0.3) : lerp(0.098, 0.02, (t - 0.3) / 0.7));
  let ribs = '';
  for (let i = 0; i < 9; i += 1) {
    const t = 0.13 + i * 0.031;
    const { x, y, angle } = spine(t);
    const long = size * (0.3 + 0.15 * Math.sin((i / 8) * Math.PI));
    const inward = angle + Math.PI;
    const to: Pt = [x + Math.cos(inward - 0.2) * long, y + Math.sin(inward - 0.2) * long];
    const bend: Pt = [x + Math.cos(inward + 0.5) * long * 0.62, y + Math.sin(inward + 0.5) * long * 0.62];
    const d = `M${n1(x)} ${n1(y)}Q${n1(bend[0])} ${n1(bend[1])} ${n1(to[0])} ${n1(to[1])}`;
    ribs +=
      lineOf(d, boneShade, size * 0.05) + `<g transform="translate(-1.500 -2)">${lineOf(d, bone, size * 0.036)}</g>`;
  }
  let vertebrae = '';
  // Steps grow in t, but the winding tightens faster, so the discs move closer as the tail thins.
  // At size 172 the first two lie about 22 apart with a radius near 11.7, so they still overlap.
  for (let t = 0.02; t < 1; t += 0.0135 + 0.006 * t) {
    const { x, y, angle } = spine(t);
    const r = thick(t);
    const tip = (k: number) => `${n1(x + Math.cos(angle) * r * k)} ${n1(y + Math.sin(angle) * r * k)}`;
    vertebrae +=
      lineOf(`M${tip(0)}L${tip(1.75)}`, boneShade, r * 0.62) +
      dot(x, y, r, boneShade) +
      dot(x - r * 0.12, y - r * 0.18, r * 0.82, bone);
  }
  const limb = (x: number, y: number, length: number, degrees: number) =>
    at(
      scenery([
        {
          outline: points(
            '-0.5 -0.05, -0.56 -0.13, -0.46 -0.16, -0.36 -0.07, 0.36 -0.07, 0.46 -0.16, 0.56 -0.12, 0.52 0, 0.56 0.12, 0.46 0.16, 0.36 0.07, -0.36 0.07, -0.46 0.16, -0.56 0.13',
          ).map(([u, v]): Pt => [u * length, v * length]),
          colour: bone,
          shadow: [-2, -5],
        },
      ]),
      x,
      y,
      1,
      degrees,
    );
  const head = spine(0);
  // Skull and face are drawn to fit size 172, where the scale is 1; a sleeper of 76 gets about
  // 0.44.
  const k = n1((size / 172) * 10) / 10;
  const skull = scenery([
    { outline: leaf(-8, -34, -116, 46, 20, -0.1, 0.4), colour: boneShade },
    { outline: leaf(14, -42, -92, 44, 19, 0.1, 0.4), colour: boneShade },
    {
      outline: blob(18, 0, 62, 52, [
        [-22, 0.4, 30],
        [62, -0.08, 40],
      ]),
      colour: bone,
      shadow: [-5, 9],
      light: [5, -6],
    },
  ]);
  // Drawn upside down, because the negative y scale below flips it: the arch of the eye becomes a
  // lowered lid before the head is turned by 52 degrees.
  const face =
    oval(37, 3, 27, 21, '#F2D2A2') +
    oval(-14, -8, 9, 13, '#C99B70') +
    lineOf('M20 8Q36 -12 54 4', '#7C4743', 8) +
    lineOf('M26 -42Q62 -46 96 -29', '#B9875F', 5) +
    lineOf('M48 -43V-36M62 -43V-35M76 -39V-31', '#B9875F', 4) +
    dot(102, -10, 4.6, '#B9875F');
  return (
    ribs +
    vertebrae +
    limb(cx + size * 0.12, cy + size * 0.46, size * 0.62, -16) +
    limb(cx - size * 0.44, cy + size * 0.08, size * 0.52, 64) +
    `<g transform="translate(${n1(head.x)} ${n1(head.y)}) rotate(52) scale(${k} ${-k})">${skull}${face}</g>`
  );
}

/**
 * The kinds in the list of buried things count in this shorter list, so kind 2 there is finds[3].
 */
const smallFinds = [finds[0], finds[1], finds[3]];

function earth(): string {
  const random = dice(11);
  const depth = height - ground;
  const layers = soils.map((colour, i) => {
    // With a depth of 720 the layers start at about 874, 989, 1119, 1263, 1400 and 1515. The first
    // lies 6 above the ground line, where the grass painted later covers its edge.
    const y = ground - 6 + depth * [0, 0.16, 0.34, 0.54, 0.73, 0.89][i];
    return plain(layer(-20, width + 20, y, 9 + i, 120 - i * 8, i * 1.9 + 0.5, height + 10), colour);
  });
  const pebbles = Array.from({ length: 70 }, () => {
    // One draw sets both depth and colour, so a pebble is a lighter tint of a soil near its own
    // depth: t 0.9 gives y 1525 and index 5, the lowest soil. The factor 5.9 keeps the index at 5
    // or less for t up to 1.
    const t = random();
    const r = 2 + random() * 5;
    return oval(
      random() * width,
      ground + 60 + t * (depth - 70),
      r * 1.5,
      r,
      light(soils[Math.floor(t * 5.9)], 0.9),
      0.5,
    );
  });
  const buried = (
    [
      [0, 66, 990, 14],
      [1, 624, 968, -14],
      [2, 92, 1240, 20],
      [0, 662, 1212, 200],
      [2, 380, 1548, -12],
      [1, 130, 1530, 16],
      [0, 602, 1530, 80],
    ] as const
  ).map(([kind, x, y, degrees]) => at(`<g opacity=".34">${smallFinds[kind]('#F3CF9E')}</g>`, x, y, 1.1, degrees));
  return layers.join('') + pebbles.join('') + buried.join('');
}

/** The hollow in which it sleeps, softly lit as every find is. */
function hollow(cx: number, cy: number, size: number): string {
  const shape = (k: number): Pt[] =>
    blob(cx, cy, size * k, size * k * 0.93, [
      [20, 0.07, 26],
      [95, -0.04, 30],
      [140, 0.08, 26],
      [215, 0.04, 24],
      [300, 0.07, 30],
    ]);
  return scenery([
    { outline: shape(1.62), colour: '#BE7C52' },
    { outline: shape(1.47), colour: '#CC8F5E' },
    { outline: shape(1.33), colour: '#7C4743', shadow: [5, 12] },
    { outline: blob(cx, cy + 8, size * 0.98, size * 0.9), colour: '#875049' },
  ]);
}

function grass(): string {
  const tufts = Array.from({ length: 37 }, (_, i) => {
    const x = i * 20 - 4;
    // Blades hang down over the earth: the control point lies 24 to 35 below the start, and a
    // blade is half as long. They start at ground + 14, just inside the front band of the same
    // green, so both join without a seam.
    return `M${x - 11} ${ground + 14}q${(i % 3) * 3 + 6} ${24 + ((i * 7) % 12)} ${22} 0Z`;
  });
  return (
    plain(layer(-20, 740, ground - 66, 8, 95, 2.2, ground + 20), '#C6E2A4') +
    plain(layer(-20, 740, ground - 34, 6, 120, 0.4, ground + 20), '#B4D668') +
    plain(layer(-20, 740, ground - 8, 4, 90, 1.4, ground + 16), '#8FC24F') +
    plain(tufts.join(''), '#8FC24F')
  );
}

function scene(): string {
  const trees = Array.from({ length: 12 }, (_, i) =>
    tree(
      i * 66 - 4 + ((i * 37) % 17),
      ground - 70 + ((i * 53) % 9),
      0.42 + ((i * 29) % 10) / 80,
      i % 5 === 2 ? '#F7CD62' : '#97C988',
    ),
  );
  // The far trees and the left near tree come before the grass and stand behind it; the right near
  // tree comes after and stands in front. The hollow has to follow the earth and precede the
  // sleeper.
  return (
    sky() +
    cloud(120, 470, 0.9) +
    cloud(610, 560, 0.7) +
    cloud(560, 250, 1.1) +
    cloud(90, 170, 0.8) +
    mesa(590, ground - 66, 300, 150, '#F2CFA4') +
    mesa(110, ground - 60, 330, 112, '#F0C79C') +
    trees.join('') +
    earth() +
    tree(54, ground - 24, 1.2, '#6DB063') +
    grass() +
    tree(676, ground - 2, 1.4, '#7DB85F') +
    hollow(360, 1160, 168) +
    sleeper(360, 1160, 172)
  );
}

/** The water that fills the loading bar; it repeats every 120, so that it can flow. */
function water(w: number, h: number): string {
  const wave = (y: number, tall: number, phase: number) => {
    // One point for every 10 units, so w has to be a multiple of 10 for the last to reach the
    // edge, and of 120 for the ends to meet: 720 holds six whole waves. Inside this function
    // points hides the import of that name.
    const points = Array.from(
      { length: w / 10 + 1 },
      (_, i) => `${i * 10} ${n1(y + Math.sin(((i * 10 + phase) / 120) * Math.PI * 2) * tall)}`,
    );
    return `M${points.join('L')}V${h}H0Z`;
  };
  return (
    plain(`M0 0H${w}V${h}H0Z`, '#FFCE4F') +
    plain(wave(h * 0.42, 4.5, 0), tone.amber) +
    plain(wave(h * 0.68, 4, 50), '#EE8F14') +
    plain(roundRect(0, 4, w, 4.5, 0), '#fff', 0.5)
  );
}

/** Its rim, which also rounds the ends of what fills it. */
const rim = () =>
  `<path d="${roundRect(0, 0, 560, 52, 26)}${roundRect(7, 7, 546, 38, 19)}" fill="${tone.ink}" fill-rule="evenodd"/>` +
  lineOf(roundRect(2.5, 2.5, 555, 47, 23.5), '#9C6C60', 2.5);

const trough = () => {
  // The groove is 52 less 5 above and below, which gives the 42 of the water's height. The opening
  // of the rim is inset by 7, so the rim laps 2 over the edge of the groove.
  const d = roundRect(5, 5, 550, 42, 21);
  return (
    plain(roundRect(0, 0, 560, 52, 26), tone.ink) +
    plain(d, '#4E2C3B') +
    inside(d, plain('M0 0H560V14H0Z', tone.ink, 0.5))
  );
};

/** A sprig for the game's name. */
const sprig = () =>
  at(
    `<g stroke="${tone.ink}" stroke-width="10" stroke-linejoin="round" paint-order="stroke" fill="#8FC84F"><path d="M0 0Q-34 -4 -40 -34Q-8 -34 0 0Z"/><path d="M0 0Q2 -32 34 -40Q36 -6 0 0Z"/></g><path d="M0 0Q-34 -4 -40 -34Q-8 -34 0 0Z" fill="#8FC84F"/><path d="M0 0Q2 -32 34 -40Q36 -6 0 0Z" fill="#A9D868"/>${lineOf('M-30 -26Q-14 -18 0 0Q10 -22 25 -31', '#5B9A3C', 3)}`,
    48,
    50,
  );

export const loading: Picture[] = [
  { name: 'loading_scene', width, height, density: 1, large: true, draw: scene },
  { name: 'loading_trough', width: 560, height: 52, nine: [26, 0, 26, 0], draw: trough },
  { name: 'loading_rim', width: 560, height: 52, nine: [26, 0, 26, 0], draw: rim },
  { name: 'loading_water', width: 720, height: 42, density: 1, draw: () => water(720, 42) },
  { name: 'sprig', width: 96, height: 60, draw: sprig },
];
