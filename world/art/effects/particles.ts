/*
 * Holds a table of small SVG pictures for particle systems. A shape function paints around 0, 0,
 * and particle wraps it in a square box, prefixes its name with fx_ and shifts it to the middle
 * when the picture is drawn. A shape may therefore reach no farther than half its size from 0, 0.
 * Glow and rays also carry a gradient, which has to be put out together with the shape that it
 * fills.
 */
import type { Picture } from '../../format/picture';
import { shade } from '../draw/colour';
import { drawColours, drawGroups, nextId, type Part } from '../draw/parts';
import { blob, curl, leaf, n1, points, rad, roundRect, smooth, straight } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { star } from '../icons/draw';
import { coin } from '../icons/money';

/**
 * What particles are made of. Most are white, with tones of grey for their shadow: each system gives them its own colours.
 * Nothing is blurred; light is a shape like everything else, and thins out where it ends.
 */
const grey = '#D9D4DE';

const flat = (...parts: Part[]) => drawColours(parts, 0);
const disc = (radius: number, opacity = 1) => dot(0, 0, radius, '#fff', opacity);

/**
 * The tips lie 30 from the middle, 2 short of the edge of the 64 box.
 */
const spark = () =>
  plain(smooth(points('0 -30, 4 -8, 8 -4, 30 0, 8 4, 4 8, 0 30, -4 8, -8 4, -30 0, -8 -4, -4 -8')), '#fff');

/** White that thins out with its distance from the middle: [share of the radius, opacity]. */
function shine(radius: number, ...stops: [at: number, opacity: number][]): [svg: string, fill: string] {
  // Asked for at every drawing, because url(#id) searches the whole document and two gradients
  // under one id would be confused.
  const id = nextId('shine');
  // Here at is a share of the radius and hides the imported function of that name.
  const run = stops.map(([at, opacity]) => `<stop offset="${at}" stop-color="#fff" stop-opacity="${opacity}"/>`);
  // With userSpaceOnUse the gradient is measured in the units of the drawing, around 0, 0, and not
  // by the box of the filled shape. The shape must be centred there too, and be moved only by a
  // group around both. At radius 62 the stop 0.3 lies 18.6 from the middle.
  return [
    `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="${radius}">${run.join('')}</radialGradient>`,
    `url(#${id})`,
  ];
}

const glow = (radius: number): string => {
  const [run, fill] = shine(radius, [0, 1], [0.3, 0.86], [0.6, 0.36], [0.82, 0.1], [1, 0]);
  return run + dot(0, 0, radius, fill);
};

/** Long and short rays. They leave the middle free, since they shine before what stands there, run to a point and thin out. */
const rays = (count: number, radius: number): string => {
  // Up to 0.28 of the radius nothing shows: at radius 126 that is a free circle of about 35.
  const [run, fill] = shine(radius, [0.28, 0], [0.46, 0.8], [0.66, 0.4], [0.96, 0]);
  const ray = (i: number): string => {
    // Odd rays are the short ones. Long and short alternate all the way round only with an even
    // count, such as 18.
    const long = radius * (i % 2 ? 0.8 : 1);
    // A point on the ray: share runs along its length, turn sideways in steps between two rays.
    // With 18 rays a step is 20 degrees, so a turn of 0.3 is 6 degrees.
    const on = (share: number, turn: number) => {
      const angle = rad(((i + turn) * 360) / count);
      return `${n1(Math.cos(angle) * long * share)} ${n1(Math.sin(angle) * long * share)}`;
    };
    // From the middle to one shoulder at 0.4 of the length, in a curve to the tip, and back the
    // same way mirrored. Shoulders at 0.3 to either side leave 0.4 of a step open between
    // neighbours.
    return `M0 0L${on(0.4, -0.3)}Q${on(0.66, -0.26)} ${on(1, 0)}Q${on(0.66, 0.26)} ${on(0.4, 0.3)}Z`;
  };
  return run + plain(Array.from({ length: count }, (_, i) => ray(i)).join(''), fill);
};

/**
 * Half of the line lies outside the radius: 57 with a width of 7 reaches 60.5, which still fits
 * the 64 on each side of the middle.
 */
const ring = (radius: number, width: number) =>
  `<circle r="${radius}" fill="none" stroke="#fff" stroke-width="${width}"/>`;

/**
 * Overlapping circles that together make one cloud.
 */
const heap: readonly (readonly [x: number, y: number, r: number])[] = [
  [-17, 6, 17],
  [17, 8, 16],
  [-6, -11, 20],
  [12, -7, 17],
  [0, 12, 18],
];
/**
 * The whole heap goes down in grey, 5 lower, before the whole heap in white, 2 higher. Done circle
 * by circle, grey would cover the white of its neighbours; this way it shows only as a shaded
 * underside.
 */
const puff = () =>
  [grey, '#fff'].map((colour, i) => heap.map(([x, y, r]) => dot(x, y + (i ? -2 : 5), r, colour)).join('')).join('');

const flame = () =>
  flat({
    outline: points('0 -42, 10 -22, 22 -4, 22 16, 10 32, -6 34, -20 22, -22 4, -12 -10, -10 -24'),
    colour: '#FF9A3D',
    inside:
      plain(smooth(points('2 -20, 10 -4, 14 12, 6 30, -8 30, -14 14, -6 -2')), '#FFD15C') +
      plain(smooth(points('0 4, 7 16, 2 30, -6 28, -7 16')), '#FFF6C8'),
    shadow: [-4, -2],
  });

/**
 * The straight edge at x 0 parts the crystal into two faces. The other corners of the paler plane
 * lie beyond the outline, so the left half is covered up to its rim.
 */
const iceShard = () =>
  flat({
    outline: points('0 -36, 11 -14, 8 26, 0 34, -9 24, -11 -12'),
    corner: 3,
    colour: '#BFE9FA',
    inside: plain('M0 -40L0 40L-20 30V-30Z', '#EAFaFF'),
    shadow: [-3, 0],
  });

/** Six arms, each with a pair of barbs. */
const flake = () =>
  Array.from({ length: 6 }, (_, i) => {
    // The tip at 28 gains 2.5 from the round line end, so an arm reaches 30.5 of the 32 available.
    const arm = 'M0 0V-28M0 -17L-8 -24M0 -17L8 -24';
    return `<g transform="rotate(${i * 60})">${lineOf(arm, '#fff', 5)}</g>`;
  }).join('');

const gust = () => lineOf(curl(0, 0, 30, 1.35, 200, 0.9), '#fff', 9) + lineOf('M-6 34Q30 34 40 8', '#fff', 5, 0.8);

const droplet = () =>
  flat({
    outline: points('0 -30, 10 -10, 18 8, 13 24, 0 30, -13 24, -18 8, -10 -10'),
    colour: '#fff',
    inside: plain(smooth(blob(6, 12, 18, 20)), grey, 0.6) + plain(smooth(blob(-6, 6, 4, 8)), '#fff'),
  });

/**
 * The pale disc ends at 26, beneath the ring that covers 23 to 27, so no gap opens between them.
 */
const bubble = () =>
  disc(26, 0.22) + ring(25, 4) + lineOf('M-14 -9Q-11 -17 -3 -18', '#fff', 5) + dot(9, 11, 3.4, '#fff', 0.8);

const heart = () =>
  drawGroups(
    [
      [
        {
          outline: points('0 -10, 10 -22, 24 -18, 26 -2, 14 14, 0 26, -14 14, -26 -2, -24 -18, -10 -22'),
          colour: '#F0664F',
          shadow: [-4, -4],
          light: [3, 3],
        },
      ],
    ],
    3.4,
  );

/** Two triangles that heal: a plus with a soft heart. */
const plus = () =>
  drawGroups(
    [
      [
        {
          outline: points('-8 -24, 8 -24, 8 -8, 24 -8, 24 8, 8 8, 8 24, -8 24, -8 8, -24 8, -24 -8, -8 -8'),
          corner: 5,
          colour: '#A8DB5C',
          shadow: [-4, -4],
          light: [3, 3],
        },
      ],
    ],
    3.4,
  );

const shield = () =>
  drawGroups(
    [
      [
        {
          outline: points('0 -52, 24 -42, 46 -40, 44 0, 30 32, 0 54, -30 32, -44 0, -46 -40, -24 -42'),
          colour: '#9FD8F0',
          inside: plain('M0 -60V60H60V-60Z', '#6FBDE0') + lineOf(curl(0, 0, 22, 1.8, 60), '#EAF8FF', 7),
          shadow: [-6, -5],
          light: [5, 5],
        },
      ],
    ],
    4,
  );

/** Three claws have passed. */
const scratch = () =>
  [-20, 0, 20]
    .map((x, i) => plain(smooth(leaf(x + 16, -38 + i * 2, 112, 82 - Math.abs(x) * 0.5, 12, 0.14, 0.1)), '#fff'))
    .join('');

const stone = () =>
  drawGroups(
    [
      [
        {
          outline: points('-18 -6, -6 -18, 12 -14, 18 4, 6 16, -14 12'),
          corner: 4,
          colour: '#C98A5A',
          shadow: [-4, -4],
          light: [2, 3],
        },
      ],
    ],
    3,
  );

/**
 * Each T mirrors the control point before it, so moving one point bends the curves that follow it
 * up to the next Q or L.
 */
const ribbon = () => plain('M-8 -26Q10 -18 -2 -6T-6 14T4 28L12 24Q2 16 8 6T8 -14T0 -30Z', '#fff');
const leafShape = () =>
  flat({
    outline: leaf(-24, 0, 0, 48, 24, 0, 0.3),
    colour: '#8FC84F',
    inside: lineOf('M-22 0H18', shade('#8FC84F', 0.8), 3),
    shadow: [-2, -4],
  });

const iceBlock = () =>
  drawGroups(
    [
      [
        {
          outline: points('-62 40, -70 -8, -48 -44, -16 -58, 18 -54, 50 -40, 68 -2, 60 40, 0 48'),
          corner: 14,
          colour: '#BFE9FA',
          inside: plain('M-80 60L-30 -70H-6L-50 60Z', '#fff', 0.6) + plain('M10 60L46 -60H58L26 60Z', '#fff', 0.5),
          shadow: [-9, -7],
          light: [6, 6],
        },
      ],
    ],
    4,
  );

/**
 * What is given in more is spread last and wins over the values set here, even over name and draw.
 */
const particle = (name: string, size: number, draw: () => string, more: Partial<Picture> = {}): Picture => ({
  name: `fx_${name}`,
  width: size,
  height: size,
  density: 1.5,
  draw: () => at(draw(), size / 2, size / 2),
  ...more,
});

export const particles: Picture[] = [
  particle('spark', 64, spark),
  particle('star', 64, () => plain(smooth(star(0, 0, 5, 29, 0.52)), '#fff')),
  particle('goldstar', 64, () =>
    drawGroups(
      [[{ outline: star(0, 0, 5, 27, 0.54), corner: 5, colour: '#FFD23F', shadow: [-4, -4], light: [3, 3] }]],
      3.4,
    ),
  ),
  particle('dot', 32, () => disc(14)),
  particle('glow', 128, () => glow(62)),
  particle('ring', 128, () => ring(57, 7)),
  particle('rays', 256, () => rays(18, 126)),
  particle('burst', 128, () => plain(straight(star(0, 0, 10, 62, 0.56)), '#fff')),
  particle('puff', 84, puff),
  particle('flame', 92, flame),
  particle('ice', 76, iceShard),
  particle('flake', 64, flake),
  particle('gust', 92, gust),
  particle('drop', 64, droplet),
  particle('bubble', 60, bubble),
  particle('heart', 64, heart),
  particle('plus', 60, plus),
  particle('shield', 124, shield),
  particle('scratch', 96, scratch),
  particle('stone', 46, stone),
  particle('paper', 24, () => plain(roundRect(-8, -11, 16, 22, 3), '#fff')),
  particle('ribbon', 64, ribbon),
  particle('leaf', 56, leafShape),
  particle('curl', 64, () => lineOf(curl(0, 0, 25, 2, 60), '#fff', 7)),
  particle('coin', 64, coin),
  particle('frozen', 152, iceBlock),
];
