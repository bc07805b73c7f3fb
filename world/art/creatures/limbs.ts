import { light, mix, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, leaf, n1, type Pt, tube } from '../draw/shapes';
import { oval } from '../draw/svg';
import { type Anatomy, edgeAt, type Leg } from './anatomy';
import { flankCurl } from './body';
import { drawOrnament } from './ornaments';
import type { Hide } from './species';

/** A limb with its joint; legs and flippers hang on the ground's side of the figure, arms and wings on the body. */
export interface Limb {
  bone: string;
  far: boolean;
  at: Pt;
  parts: readonly Part[];
}

/** What lies on the far side stands in the shade. */
const farTone = ({ base }: Hide) => mix(base, shade(base, 1.8), 0.5);

function legParts({ species }: Anatomy, { far, height, width: w }: Leg): Part[] {
  const foot = species.stance === 'biped' ? 1.35 : 1;
  const outline: Pt[] = [
    [-w, -0.02 * height],
    [-w * 0.94, height * 0.5],
    [-w * 0.98, height - w * 0.34],
    [-w * 0.7, height],
    [w * 0.2, height],
    [w * 1.1 * foot, height],
    [w * 1.36 * foot, height - w * 0.42],
    [w * 0.98, height - w * 0.95],
    [w * 0.86, height * 0.45],
    [w * 1.02, -0.02 * height],
    [0, -0.02 * height - w * 0.95],
  ];
  const toe = (i: number) =>
    oval(w * (1.22 * foot - i * 0.52), height - w * 0.12, w * 0.24, w * 0.3, species.hide.horn ?? '#FFE9C4');
  const leg: Part = {
    outline,
    colour: far ? farTone(species.hide) : species.hide.base,
    inside: [0, 1, 2].map(toe).join(''),
    shadow: [-w * 0.38, -1],
    fade: [0, height * 0.1, 0, height * 0.62],
    soft: far ? 0 : 0.2,
  };
  if (!species.leg.claw) return [leg];
  const claw = drawOrnament(
    { shape: 'horn', length: w * 1.9, width: 0.5, angle: -62, bend: 0.35 },
    { ...species.hide, glow: undefined },
    [w * 1.05, height - w * 0.5],
    1,
  );
  return [{ ...claw, soft: 0.4 }, leg];
}

function flippers(anatomy: Anatomy): Limb[] {
  const { species, length, height, bodyY, factors } = anatomy;
  const pad = (bone: string, at: Pt, degrees: number, size: number, far = false): Limb => {
    const l = size * factors.leg;
    const rib = (t: number) =>
      `<path d="M${n1(l * t)} ${n1(-l * 0.3)}q8 ${n1(l * 0.3)} 0 ${n1(l * 0.7)}" stroke="${species.hide.mark}" stroke-width="3.4" fill="none" transform="rotate(${degrees})"/>`;
    const outline = leaf(0, 0, degrees, l, l * 0.5, 0.28, 0.9);
    const colour = far ? farTone(species.hide) : species.hide.base;
    const fade: Part['fade'] = [0, 0, outline[6][0] * 0.5, outline[6][1] * 0.5];
    return { bone, far, at, parts: [{ outline, colour, inside: rib(0.55) + rib(0.72), shadow: [-2, -6], fade }] };
  };
  return [
    pad('legFarFront', [length * 0.28, bodyY + height * 0.16], 8, 48, true),
    pad('legFront', [length * 0.14, bodyY + height * 0.12], 10, 60),
    pad('legHind', [-length * 0.3, bodyY + height * 0.2], 166, 42),
  ];
}

/** Legs or flippers, from the far side to the near one. */
export function legsOf(anatomy: Anatomy): Limb[] {
  if (anatomy.species.stance === 'flipper') return flippers(anatomy);
  return anatomy.legs.map((leg) => ({
    bone: leg.name,
    far: leg.far,
    at: [leg.x, leg.y - leg.height],
    parts: legParts(anatomy, leg),
  }));
}

function hand({ species, factors }: Anatomy, length: number, far: boolean): Part[] {
  const l = length * factors.leg;
  const w = species.arm?.width ?? 8;
  const outline = tube(
    [
      [0, 0],
      [l * 0.55, l * 0.34],
      [l * 0.95, l * 0.12],
    ],
    [w, w * 0.85, w * 0.75],
  );
  return [{ outline, colour: far ? farTone(species.hide) : species.hide.base, shadow: [-1, -4], soft: 0.42 }];
}

function wing(anatomy: Anatomy, length: number, far: boolean): Part[] {
  const { species, factors } = anatomy;
  const { hide } = species;
  const { feathers = 4, spread = 50 } = species.arm!;
  const grown = factors.ornament;
  const fan = Array.from({ length: feathers }, (_, i): Part => {
    const t = i / (feathers - 1);
    const colour = i % 2 ? (hide.second ?? light(hide.accent)) : hide.accent;
    const l = length * grown * (0.66 + 0.34 * t);
    return {
      outline: leaf(0, 0, 150 + spread * t, l, l * 0.3 + 5, -0.14, 0.8),
      colour: far ? shade(colour, 0.9) : colour,
      shadow: [-1, -4],
      soft: 0.45,
      glow: hide.glow,
    };
  });
  if (far) return fan;
  const r = 15 * (0.55 + 0.45 * grown);
  const shoulder: Part = {
    outline: blob(-r * 0.3, 0, r * 1.1, r * 0.95),
    colour: hide.base,
    shadow: [-1, -3],
    soft: 0.3,
    over: flankCurl(anatomy, -r * 0.3, 0, r * 0.62),
  };
  return [...fan, shoulder];
}

/** Arms or wings, if it has any. */
export function armsOf(anatomy: Anatomy): Limb[] {
  const { arm } = anatomy.species;
  if (!arm) return [];
  const [x, y] = edgeAt(anatomy.body, arm.at ?? 8);
  if (arm.kind === 'wing') {
    // Large heads would hide the wings of the young.
    const young = 1 - anatomy.factors.ornament;
    const at: Pt = [x * 0.46 - young * 44, y * 0.4 + young * 14];
    return [
      { bone: 'armFar', far: true, at: [at[0] + 12, at[1] - 4], parts: wing(anatomy, arm.length * 0.92, true) },
      { bone: 'arm', far: false, at, parts: wing(anatomy, arm.length, false) },
    ];
  }
  const at: Pt = [x * 0.62, y * 0.5];
  return [
    { bone: 'armFar', far: true, at: [at[0] + 13, at[1] - 3], parts: hand(anatomy, arm.length, true) },
    { bone: 'arm', far: false, at, parts: hand(anatomy, arm.length, false) },
  ];
}
