import { light, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, lerp, move, n1, type Pt, pointAlong, rad, smooth, tube, turn, valueAlong } from '../draw/shapes';
import { dot, lineOf, plain } from '../draw/svg';
import { type Anatomy, edgeAt, type Spine } from './anatomy';
import { cloud, drawOrnament } from './ornaments';
import { bodyMarks, spineMarks } from './pattern';
import type { Species } from './species';

/** The family's mark: it winds on with age and turns to gold in adults. */
export function flankCurl({ species, factors, growth }: Anatomy, x: number, y: number, radius: number): string {
  const colour = species.hide.curl ?? (growth === 3 ? '#FFE3A0' : species.hide.belly);
  const width = n1(4.9 - growth * 0.35);
  const turns = Math.min(factors.turns, radius / 6.5);
  return lineOf(curl(x, y, radius, turns, 60), colour, width);
}

export function bodyPart(anatomy: Anatomy): Part {
  const { species, body, length, height, factors } = anatomy;
  const upright = species.stance === 'biped';
  const tummy = turn(blob(0, 0, length * 0.47, height * 0.36), (species.body.tilt ?? 0) * 0.8 - 6);
  const belly = plain(smooth(move(tummy, length * 0.1, height * (upright ? 0.3 : 0.4))), species.hide.belly);
  const bare = species.cover !== 'shell' && species.cover !== 'fleece';
  const marked = bare && species.arm?.kind !== 'wing';
  // Upright cubs carry their large heads over the flank.
  const low = upright ? (1 - factors.ornament) * 0.26 : 0;
  return {
    outline: body,
    colour: species.hide.base,
    inside: (bare ? bodyMarks(anatomy) : '') + belly,
    shadow: [-2, -height * 0.14],
    light: [2, height * 0.07],
    over: marked
      ? flankCurl(anatomy, -length * (0.24 + low * 0.7), height * (low - 0.03), 14 * (0.6 + 0.4 * factors.ornament))
      : undefined,
  };
}

/** Plates, spikes, flames or crystals in a row along the back. */
export function backRow({ species, body, factors }: Anatomy): Part[] {
  const row = species.back;
  if (!row) return [];
  const one = (i: number, shaded: boolean): Part => {
    const t = (i + (shaded ? 1 : 0.5)) / row.count;
    const direction = lerp(row.from ?? -168, row.to ?? -38, t);
    const [x, y] = edgeAt(body, direction);
    const size = factors.ornament * (0.55 + 0.45 * Math.sin(Math.PI * Math.min(1, t * 0.9 + 0.08)));
    const angle = lerp(direction, -90, 0.45) - (row.lean ?? 0);
    const part = drawOrnament({ ...row, angle }, species.hide, [x * 0.9, y * 0.9], size);
    return shaded ? { ...part, colour: shade(part.colour, 0.9) } : part;
  };
  const far = row.double ? Array.from({ length: row.count - 1 }, (_, i) => one(i, true)) : [];
  return [...far, ...Array.from({ length: row.count }, (_, i) => one(i, false))];
}

/** A high fin with ribs, from the rump to the shoulders. */
function sail({ species, body, height, factors }: Anatomy): Part {
  const { hide } = species;
  const gaps = 7;
  const foot = (i: number): Pt => {
    const [x, y] = edgeAt(body, lerp(-168, -34, i / gaps));
    return [x * 0.93, y * 0.93];
  };
  const tip = (i: number): Pt => {
    const [x, y] = foot(i);
    const rise = 70 * factors.ornament * Math.sin(Math.PI * ((i / gaps) * 0.86 + 0.09)) ** 0.8;
    return [x - rise * 0.12, y - rise + (i % 2 ? 5 : 0) * factors.ornament];
  };
  const tips = Array.from({ length: gaps + 1 }, (_, i) => tip(i));
  const first = foot(0);
  const last = foot(gaps);
  const outline: Pt[] = [[first[0], first[1] + 8], ...tips, [last[0], last[1] + 10], [0, -height * 0.2]];
  const ribs = tips
    .slice(1, gaps)
    .map(([x, y], i) => {
      const [fx, fy] = foot(i + 1);
      return `<path d="M${n1(fx)} ${n1(fy)}L${n1(x)} ${n1(y + 9)}" stroke="${light(hide.accent, 1.6)}" stroke-width="3.4" stroke-linecap="round"/>`;
    })
    .join('');
  const id = `sail${species.id}`;
  const sunset = `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${hide.second ?? light(hide.accent, 2)}"/><stop offset=".75" stop-color="${hide.accent}" stop-opacity="0"/></linearGradient><path d="${smooth(outline)}" fill="url(#${id})"/>`;
  return { outline, colour: hide.accent, inside: sunset + ribs, shadow: [-5, -3] };
}

/** What stands up behind the back. */
export const backParts = (anatomy: Anatomy): Part[] =>
  anatomy.species.cover === 'sail' ? [sail(anatomy)] : backRow(anatomy);

/** An ammonite's shell, ribbed and coiled. */
function shell({ species, length, height, factors }: Anatomy): Part {
  const { accent } = species.hide;
  const r = height * 0.64 * (0.8 + 0.2 * factors.ornament);
  const x = -length * 0.1;
  const y = -height * 0.3;
  const rib = (i: number) => {
    const at = (degrees: number, reach: number) =>
      `${n1(Math.cos(rad(degrees)) * r * reach)} ${n1(Math.sin(rad(degrees)) * r * reach)}`;
    const a = i * 24 + 8;
    return lineOf(
      `M${n1(x + Math.cos(rad(a)) * r * 0.66)} ${n1(y + Math.sin(rad(a)) * r * 0.62)}q${at(a + 30, 0.2)} ${at(a + 8, 0.5)}`,
      shade(accent),
      3.6,
    );
  };
  const coil =
    dot(x, y, r * 0.64, light(accent, 0.8)) +
    lineOf(curl(x, y, r * 0.66, 1.1 + factors.turns * 0.7, 100, 0.5), shade(accent, 1.6), 5);
  return {
    outline: move(cloud(r * 1.12, r * 1.04, 12, 0.07), x, y),
    colour: accent,
    inside: Array.from({ length: 15 }, (_, i) => rib(i)).join('') + coil,
    shadow: [-5, -9],
    light: [4, 6],
    soft: 0.6,
  };
}

/** A coat of soft clouds. */
function fleece(anatomy: Anatomy): Part {
  const { species, length, height } = anatomy;
  const { accent, second, glow } = species.hide;
  const wisp = (x: number, y: number, r: number) =>
    lineOf(curl(length * x, height * y, r, 0.8, 190), second ?? accent, 4.4);
  return {
    outline: move(cloud(length * 0.56, height * 0.6, 11), -length * 0.04, -height * 0.1),
    colour: accent,
    inside: wisp(0.12, -0.34, 10) + wisp(-0.36, 0.06, 9) + wisp(0.24, 0.04, 9) + wisp(-0.2, -0.42, 8),
    over: flankCurl(anatomy, -length * 0.08, -height * 0.08, 17),
    shadow: [-4, -9],
    soft: 0.4,
    glow,
  };
}

/** What lies over body and legs. */
export function coverParts(anatomy: Anatomy): Part[] {
  if (anatomy.species.cover === 'shell') return [shell(anatomy)];
  return anatomy.species.cover === 'fleece' ? [fleece(anatomy)] : [];
}

export function tailParts(anatomy: Anatomy): Part[] {
  const { species, tail, factors } = anatomy;
  const { points, radii } = tail;
  const width = species.tail.width;
  const skin: Part = {
    outline: tail.outline,
    colour: species.hide.base,
    inside: spineMarks(anatomy, tail, 0.25, 0.95),
    shadow: [1, -width * 0.42],
    light: [0, width * 0.2],
    fade: [-width * 0.4, 0, points[1][0] - width * 0.4, points[1][1]],
  };
  const [end, before] = [points[3], points[2]];
  const direction = (Math.atan2(end[1] - before[1], end[0] - before[0]) * 180) / Math.PI;
  const tips = tailTips(
    species,
    [lerp(before[0], end[0], 0.9), lerp(before[1], end[1], 0.9)],
    direction,
    factors.ornament,
  );
  const blunt = radii[3] > width * 0.3;
  return blunt ? [skin, ...tips] : [...tips, skin];
}

/** What grows at the end of a tail that points in a direction. */
export function tailTips({ tail, hide }: Species, at: Pt, direction: number, grown: number): Part[] {
  const { tip } = tail;
  if (!tip) return [];
  const { count = 1, spread = 0 } = tip;
  return Array.from({ length: count }, (_, i) => {
    const across = count > 1 ? i / (count - 1) - 0.5 : 0;
    const colour = tip.colour ?? (i % 2 && hide.second ? 'second' : 'accent');
    const ornament = { ...tip, colour, angle: direction + across * spread };
    return drawOrnament(ornament, hide, at, grown * (1 - Math.abs(across) * 0.4));
  });
}

/** The throat: all of the neck that lies in front of its own outline moved back. */
const throat = ({ outline, radii }: Spine, colour: string) =>
  `<path d="M-2000-2000H2000V2000H-2000Z${smooth(move(outline, -radii[1] * 0.85, -radii[1] * 0.1))}" fill="${colour}" fill-rule="evenodd"/>`;

export function neckParts(anatomy: Anatomy): Part[] {
  const { species, neck, factors } = anatomy;
  const { points, radii } = neck;
  const tip = points[2];
  const long = Math.hypot(tip[0], tip[1]);
  const skin: Part = {
    outline: tube(points, radii),
    colour: species.hide.base,
    inside:
      (long > 60 ? spineMarks(anatomy, neck, 0.2, 0.95) : '') + (long > 40 ? throat(neck, species.hide.belly) : ''),
    shadow: [-radii[1] * 0.34, -2],
    light: [radii[1] * 0.2, 1],
    fade: [0, 0, tip[0] * 0.6, tip[1] * 0.6],
  };
  const mane = species.back?.neck ?? 0;
  const angle = species.neck.angle ?? -50;
  const tufts = Array.from({ length: mane }, (_, i) => {
    const t = (i + 0.8) / (mane + 0.6);
    const [x, y] = pointAlong(points, t);
    const r = valueAlong(radii, t) * 0.7;
    const outward = angle - 90;
    const at: Pt = [x + Math.cos(rad(outward)) * r, y + Math.sin(rad(outward)) * r];
    return drawOrnament(
      { ...species.back!, angle: outward + 14 },
      species.hide,
      at,
      factors.ornament * (0.8 - 0.1 * i),
    );
  });
  return [...tufts, skin];
}
