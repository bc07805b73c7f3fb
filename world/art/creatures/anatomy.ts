import type { Growth } from '../../names';
import { blob, lerp, type Pt, rad, tube, turn } from '../draw/shapes';
import { type GrowthFactors, growths } from './growth';
import type { Species } from './species';

/** A bent line with a thickness at each point. */
export interface Spine {
  points: readonly Pt[];
  radii: readonly number[];
  outline: readonly Pt[];
}

export interface Leg {
  name: 'legFront' | 'legHind' | 'legFarFront' | 'legFarHind';
  far: boolean;
  /** Where the foot stands. */
  x: number;
  y: number;
  height: number;
  width: number;
}

/** Measures and joints of one creature, before its size is applied: skin and skeleton are both drawn from them. */
export interface Anatomy {
  species: Species;
  growth: Growth;
  factors: GrowthFactors;
  /** Scales everything here to stage units. */
  size: number;
  /** The body's outline around its centre, which lies at 0, bodyY. */
  body: readonly Pt[];
  bodyY: number;
  length: number;
  height: number;
  /** Joints of neck and tail in the body's space; their spines start there. */
  neckAt: Pt;
  neck: Spine;
  tailAt: Pt;
  tail: Spine;
  /** The head's centre, from the neck's joint, and its scale: heads are drawn with a radius of 40. */
  headAt: Pt;
  headScale: number;
  head: readonly Pt[];
  /** Tip of the muzzle in the head's space. */
  muzzle: Pt;
  legs: readonly Leg[];
}

const polar = (degrees: number, radius: number): Pt => [
  Math.cos(rad(degrees)) * radius,
  Math.sin(rad(degrees)) * radius,
];

/** Where an outline around 0, 0 lies in a direction. */
export function edgeAt(outline: readonly Pt[], degrees: number): Pt {
  const [ux, uy] = polar(degrees, 1);
  let best: Pt = [0, 0];
  outline.forEach((a, i) => {
    const b = outline[(i + 1) % outline.length];
    const sideA = a[0] * uy - a[1] * ux;
    const sideB = b[0] * uy - b[1] * ux;
    if (sideA * sideB > 0 || sideA === sideB) return;
    const t = sideA / (sideA - sideB);
    const hit: Pt = [lerp(a[0], b[0], t), lerp(a[1], b[1], t)];
    if (hit[0] * ux + hit[1] * uy > best[0] * ux + best[1] * uy) best = hit;
  });
  return best;
}

const spineOf = (points: readonly Pt[], radii: readonly number[]): Spine => ({
  points,
  radii,
  outline: tube(points, radii),
});

function tailSpine({ tail }: Species, factor: number): Spine {
  const { angle = 175, curl = 0, width } = tail;
  const length = tail.length * factor;
  const points = [
    [0, 0] as Pt,
    polar(angle, length * 0.36),
    polar(angle + curl * 0.5, length * 0.72),
    polar(angle + curl, length),
  ];
  return spineOf(points, [width, width * 0.72, width * 0.42, width * (tail.end ?? 0.16)]);
}

function neckSpine({ neck }: Species, factor: number): Spine {
  const { angle = -50, bend = 20, width, taper = 0.75 } = neck;
  const length = neck.length * factor;
  const points = [[0, 0] as Pt, polar(angle + bend, length * 0.5), polar(angle, length)];
  return spineOf(points, [width, width * lerp(1, taper, 0.6), width * taper]);
}

function legsOf({ stance, leg }: Species, factors: GrowthFactors, length: number): Leg[] {
  if (stance === 'flipper') return [];
  const height = leg.height * factors.leg;
  const width = leg.width * (0.9 + 0.1 * factors.leg);
  const hind = -length * (leg.hind ?? 0.27);
  const make = (name: Leg['name'], x: number, y: number): Leg => {
    const far = name.startsWith('legFar');
    return { name, far, x, y, height, width: width * (far ? 0.93 : 1) };
  };
  if (stance === 'biped') return [make('legFarHind', hind + length * 0.26, -2), make('legHind', hind, 0)];
  const front = length * (leg.front ?? 0.27);
  return [
    make('legFarFront', front + length * 0.17, -4),
    make('legFarHind', hind + length * 0.17, -4),
    make('legFront', front, 0),
    make('legHind', hind, 0),
  ];
}

export function anatomyOf(species: Species, growth: Growth): Anatomy {
  const factors = growths[growth];
  const length = species.body.length * factors.body;
  const height = species.body.height * factors.body;
  const ellipse = blob(0, 0, length / 2, height / 2, species.body.bumps, 36, 2.15);
  const body = turn(ellipse, species.body.tilt ?? 0);
  const neckEdge = edgeAt(body, species.neck.at ?? -28);
  const tailEdge = edgeAt(body, species.tail.at ?? 172);
  const neck = neckSpine(species, factors.neck);
  const [, , neckTip] = neck.points;
  const { radius, muzzle = [0.42, 24, 34], tall = 1, dome = 0 } = species.head;
  const headRadius = radius * factors.head * 1.13;
  const [muzzleLength, muzzleAngle, muzzleBreadth] = muzzle;
  const noseLength = muzzleLength * factors.muzzle;
  const noseTip = polar(muzzleAngle, 40 * (1 + noseLength));
  return {
    species,
    growth,
    factors,
    size: factors.size * (species.size ?? 1),
    body,
    // Whoever has flippers lies on the belly.
    bodyY: species.stance === 'flipper' ? -height / 2 : -(species.leg.height * factors.leg + height * 0.38),
    length,
    height,
    neckAt: [neckEdge[0] * 0.68, neckEdge[1] * 0.68],
    neck,
    tailAt: [tailEdge[0] * 0.72, tailEdge[1] * 0.72],
    tail: tailSpine(species, factors.tail),
    headAt: [neckTip[0], neckTip[1] - headRadius * 0.16],
    headScale: headRadius / 40,
    head: blob(
      0,
      0,
      40,
      37 * tall,
      [
        [muzzleAngle, noseLength, muzzleBreadth],
        [100, 0.02, 40],
        [-90, dome, 42],
        [200, 0.03, 30],
      ],
      40,
    ),
    muzzle: [noseTip[0], noseTip[1] * 0.93],
    legs: legsOf(species, factors, length),
  };
}
