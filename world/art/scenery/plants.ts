import { light, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { type Bump, blob, dice, leaf, n1, type Pt, points, rad, smooth, tube } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import { shadeOn, shapes } from './land';

/** A plant with its foot at 0, 0. */
export type Plant = (colour: string, seed?: number) => string;

const bark = '#A8724F';

/** A leafy crown: bumpy outline, a sunlit cap, short strokes for the leaves. */
function crown(x: number, y: number, rx: number, ry: number, colour: string, seed: number): string {
  const random = dice(seed * 97 + Math.round(x * 3 + y));
  const bumps = Array.from({ length: 9 }, (_, i): Bump => [i * 40 + random() * 12, 0.07 + random() * 0.06, 14]);
  const leaves = Array.from({ length: 9 }, (_, i) => {
    const angle = rad(random() * 360);
    const far = random() * 0.72;
    const size = rx * 0.085 + 2.2;
    const [u, v] = [x + Math.cos(angle) * rx * far - size, y + Math.sin(angle) * ry * far - ry * 0.1];
    const d = `M${n1(u)} ${n1(v)}q${n1(size)} ${n1(size * 1.3)} ${n1(size * 2)} 0`;
    return lineOf(d, i % 3 ? shade(colour, 0.8) : light(colour, 1.2), size * 0.5);
  });
  const cap = blob(x - rx * 0.14, y - ry * 0.2, rx * 0.82, ry * 0.74, bumps, 40);
  return shapes([
    {
      outline: blob(x, y, rx, ry, bumps, 40),
      colour,
      inside: plain(smooth(cap), light(colour, 0.8)) + leaves.join(''),
      shadow: [-rx * 0.08, -ry * 0.18],
    },
  ]);
}

export const roundTree: Plant = (colour, seed = 1) =>
  shadeOn(68) +
  shapes([
    { outline: points('-17 4, -8 -6, -7 -20, 7 -20, 9 -6, 18 5, 6 3, 0 6, -6 3'), colour: bark, shadow: [-5, 0] },
    { outline: tube(points('0 -8, -2 -40, 4 -78'), [8, 7, 6]), colour: bark, shadow: [-5, 0] },
    { outline: tube(points('1 -52, 12 -70, 20 -84'), [4, 3, 2]), colour: bark },
  ]) +
  crown(-24, -92, 34, 28, shade(colour, 0.4), seed + 1) +
  crown(26, -96, 34, 30, shade(colour, 0.3), seed + 2) +
  crown(0, -118, 42, 36, colour, seed);

export const goldTree: Plant = (_colour, seed = 1) => {
  const puffs = [
    [-26, -84, 26],
    [25, -90, 27],
    [-14, -116, 28],
    [14, -122, 28],
    [0, -100, 28],
  ];
  return (
    shadeOn(68) +
    shapes([
      { outline: points('-15 4, -7 -6, -6 -18, 7 -18, 8 -6, 16 5, 5 3, 0 6, -5 3'), colour: bark, shadow: [-4, 0] },
      { outline: tube(points('1 -8, 3 -44, -3 -92'), [7, 6.5, 5]), colour: bark, shadow: [-4, 0] },
    ]) +
    puffs.map(([x, y, r], i) => crown(x, y, r, r * 0.82, i % 2 ? '#F2BE4B' : '#F7CD62', seed + i)).join('')
  );
};

export const bush: Plant = (colour, seed = 1) =>
  shadeOn(60) +
  crown(-22, -12, 24, 18, shade(colour, 0.35), seed + 3) +
  crown(20, -13, 26, 19, shade(colour, 0.2), seed + 4) +
  crown(0, -20, 28, 22, colour, seed);

/** A bent leaf with its rib. */
function frond(x: number, y: number, angle: number, length: number, width: number, colour: string, bend: number) {
  const tip = leaf(x, y, angle, length * 0.86, 0.1, bend)[6];
  const middle = leaf(x, y, angle, length * 0.5, 0.1, bend * 0.5)[6];
  const rib = `M${n1(x)} ${n1(y)}Q${middle.map(n1).join(' ')} ${tip.map(n1).join(' ')}`;
  return (
    shapes([{ outline: leaf(x, y, angle, length, width, bend), colour, shadow: [-1, -2] }]) +
    lineOf(rib, light(colour, 1.1), Math.max(1.4, width * 0.11))
  );
}

/** Fronds that fall to both sides of a point. */
const fan = (y: number, angles: readonly number[], length: number, width: number, colour: string) =>
  angles
    .map((angle, i) => {
      const side = Math.sign(angle + 90);
      return frond(0, y, angle, length - (i % 3) * 5, width, i % 2 ? colour : shade(colour, 0.5), side * 0.43);
    })
    .join('');

export const fern: Plant = (colour) =>
  shadeOn(56) + fan(0, [-168, -12, -146, -34, -122, -58, -98, -80], 44, 14, colour);

export const cycad: Plant = (colour) => {
  let scales = '';
  for (let row = 0; row < 6; row += 1) {
    for (let i = -2; i < 3; i += 1) {
      scales += plain(`M${i * 9 + (row % 2) * 4.5} ${-row * 9 - 4}l4.5 4.5l-4.5 4.5l-4.5 -4.5z`, shade(bark, 0.8));
    }
  }
  const trunk = points('-15 3, -17 -28, -12 -54, 12 -54, 17 -28, 15 3');
  return (
    shadeOn(60) +
    shapes([{ outline: trunk, colour: bark, inside: scales, shadow: [-6, 0] }]) +
    fan(-52, [-172, -8, -152, -28, -132, -48, -110, -70, -90], 62, 19, colour)
  );
};

/** A tall palm that leans into the wind. */
export const palm: Plant = (colour) => {
  const rings = Array.from({ length: 9 }, (_, i) => {
    const t = i / 9;
    const x = 26 * t * t;
    return lineOf(`M${n1(x - 9 + t * 3)} ${n1(-12 - 116 * t)}q9 5 ${n1(18 - t * 5)} 0`, shade('#C08A5C', 0.7), 2.6);
  });
  const leaves = [-176, -4, -150, -26, -124, -56, -92]
    .map((angle, i) =>
      frond(26, -132, angle, 70 - (i % 2) * 8, 17, i % 2 ? colour : shade(colour, 0.45), Math.sign(angle + 90) * 0.5),
    )
    .join('');
  return (
    shadeOn(56) +
    shapes([{ outline: tube(points('0 3, 5 -50, 26 -132'), [10, 8, 5.5]), colour: '#C08A5C', shadow: [-5, 0] }]) +
    rings.join('') +
    shapes([-7, 5].map((x) => ({ outline: blob(26 + x, -126, 7, 7.6), colour: '#B5663F', shadow: [-2, -3] }))) +
    leaves
  );
};

export const cactus: Plant = (colour, seed = 1) => {
  const arm = (spine: readonly Pt[], r: number): Part => ({
    outline: tube(spine, [r, r, r * 0.92]),
    colour,
    shadow: [-5, -3],
    light: [3, 3],
  });
  const ribs = [-7, 0, 7].map((x) => lineOf(`M${x} -8V-98`, shade(colour, 0.5), 2.2)).join('');
  const flower = (x: number, y: number) =>
    shapes([-140, -90, -40].map((angle) => ({ outline: leaf(x, y, angle, 13, 9, 0, 0.8), colour: '#F58FA0' })));
  const high = seed % 2 ? -58 : -44;
  return (
    shadeOn(52) +
    shapes([
      arm(
        [
          [0, 4],
          [0, -50],
          [0, -100],
        ],
        16,
      ),
    ]) +
    ribs +
    shapes([
      arm(
        [
          [12, high + 18],
          [36, high + 8],
          [37, high - 26],
        ],
        9,
      ),
      arm(
        [
          [-12, high + 34],
          [-34, high + 26],
          [-35, high],
        ],
        8,
      ),
    ]) +
    flower(0, -114) +
    flower(37, high - 34)
  );
};

/** Fleshy leaves in a rosette, flat on hot ground. */
export const agave: Plant = (colour) =>
  shadeOn(58) +
  shapes(
    [-170, -10, -150, -30, -128, -52, -106, -74, -90].map((angle, i) => ({
      outline: leaf(0, 0, angle, 40 - (i % 2) * 4, 15, 0, 0.25),
      colour: i % 2 ? colour : shade(colour, 0.4),
      shadow: [-2, -3] as Pt,
    })),
  );

/** Three storeys of needles, each with its load of snow. */
export const fir: Plant = (colour, seed = 1) => {
  const storey = (y: number, w: number, h: number, tone: string): string => {
    const hem = [-1, -0.62, -0.3, 0, 0.34, 0.66, 1].map((u, i): Pt => [u * w, y + (i % 2 ? 5 : -3)]);
    const outline: Pt[] = [[0, y - h], ...hem.reverse()];
    const snow = points(
      '0 -1.04, 0.42 -0.5, 0.24 -0.36, 0.12 -0.5, -0.06 -0.3, -0.2 -0.48, -0.4 -0.34, -0.52 -0.44',
    ).map(([u, v]): Pt => [u * w, y + v * h]);
    return shapes([
      { outline, corner: 9, colour: tone, shadow: [-w * 0.16, -3] },
      { outline: snow, corner: 7, colour: '#F4FAF8', shadow: [-3, -4] },
    ]);
  };
  const wide = 40 + (seed % 3) * 3;
  return (
    shadeOn(72) +
    shapes([{ outline: tube(points('0 3, 0 -24'), [8, 7]), colour: '#8E6250', shadow: [-4, 0] }]) +
    storey(-18, wide, 60, shade(colour, 0.35)) +
    storey(-52, wide * 0.8, 56, shade(colour, 0.15)) +
    storey(-84, wide * 0.58, 52, colour)
  );
};

/** A bush that winter has covered. */
export const snowyBush: Plant = (colour, seed = 1) =>
  bush(colour, seed) +
  shapes([
    {
      outline: points('-36 -22, -20 -40, 0 -46, 22 -38, 38 -24, 28 -20, 16 -27, 4 -20, -10 -29, -22 -19'),
      colour: '#F4FAF8',
      shadow: [-3, -5],
    },
  ]);

export const reed: Plant = (colour) => {
  const stalks: readonly [number, number, number][] = [
    [-13, 74, 0.5],
    [12, 92, 0.2],
    [0, 112, 0],
  ];
  return stalks
    .map(([x, high, dark]) => {
      const tone = shade(colour, dark);
      let joints = '';
      for (let y = 17; y < high; y += 17) {
        const size = 17 - y / 17;
        joints +=
          lineOf(`M${x - 4} ${-y}h8`, shade(tone, 1.1), 3) +
          plain(smooth(leaf(x, -y, -158, size, 6, -0.3)), tone) +
          plain(smooth(leaf(x, -y, -22, size, 6, 0.3)), tone);
      }
      const head = shapes([{ outline: blob(x, -high - 5, 6, 10), colour: '#E0975A', shadow: [-2, -2] }]);
      return lineOf(`M${x} 2V${-high}`, tone, 8.4) + joints + head;
    })
    .join('');
};

export const tuft = (colour: string, scale = 1) =>
  `<g transform="scale(${n1(scale * 10) / 10})">${[-125, -90, -58]
    .map((angle, i) => plain(smooth(leaf(0, 0, angle, i === 1 ? 17 : 13, 6, 0, 0.2)), colour))
    .join('')}</g>`;

export function flower(colour: string, scale = 1): string {
  const petals = [0, 72, 144, 216, 288]
    .map(
      (angle) => `<ellipse cy="-5" rx="3.4" ry="4.2" fill="${colour}" transform="translate(0 -13) rotate(${angle})"/>`,
    )
    .join('');
  return `<g transform="scale(${n1(scale * 10) / 10})"><path d="M0 0V-10" stroke="#5E9E4C" stroke-width="2.6"/>${petals}<circle cy="-13" r="2.7" fill="#FFF2B0"/></g>`;
}
