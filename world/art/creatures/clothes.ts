import type { Outfit } from '../../names';
import { light, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, move, n1, type Pt, pointAlong, points, rad, stretch, tube, turn, valueAlong } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import type { Anatomy } from './anatomy';
import { cloud } from './ornaments';
import type { Hide, Species } from './species';

/** Where an outfit puts what; each in the space of its joint. All of it finds its place and size by the anatomy. */
export interface Clothes {
  neck: Part[];
  /** On the head, whose radius is 40. */
  head?: Part[];
  /** Behind the whole figure, from the shoulders. */
  cape?: Part[];
}

/** What one remembers of an outfit. */
export const outfitTone: Record<Outfit, string> = {
  scarf: '#E8453C',
  garland: '#F2709C',
  medal: '#2FA866',
  cape: '#3F74D8',
  crown: '#F5A31F',
};
const crimson = '#D8324A';
const gold = '#FFC83A';
const ermine = '#FFF6E4';

// Round the neck.

/** A place on the neck: its middle, the way down along it, and half the breadth of what lies there. */
interface Place {
  at: Pt;
  down: Pt;
  half: number;
  /** How large a thing must be there to be seen: small heads on long necks carry more than would fit them. */
  size: number;
  /** How far down it may hang. */
  room: number;
}

/** Under the chin of a head that is shown alone. */
const chin: Place = { at: [-4, 37], down: [0.14, 0.99], half: 27, size: 1, room: 30 };

/** Right below the head, or at the shoulders. On a short neck, that is where the chest looks out from under the head. */
function placeOn({ neck, headAt, headScale, bodyY, neckAt }: Anatomy, low = false): Place {
  const reach = 40 * headScale * 0.98;
  const distance = (p: Pt) => Math.hypot(p[0] - headAt[0], p[1] - headAt[1]);
  const far = distance([0, 0]);
  const size = Math.max(1, (headAt[1] + neckAt[1] + bodyY) / -165);
  // Short legs leave little of it.
  const roomBelow = ([, y]: Pt) => -bodyY - neckAt[1] - y - 6;
  if (far < reach + 6) {
    const down: Pt = [-headAt[0] / far, -headAt[1] / far];
    const at: Pt = [headAt[0] + down[0] * reach, headAt[1] + down[1] * reach];
    return { at, down, half: Math.min(neck.radii[0] * 1.16, reach * 0.86), size, room: roomBelow(at) };
  }
  let t = low ? 0.12 : 1;
  while (!low && t > 0 && distance(pointAlong(neck.points, t)) < reach + 4) t -= 0.02;
  const [a, b] = [pointAlong(neck.points, Math.min(1, t + 0.1)), pointAlong(neck.points, Math.max(0, t - 0.1))];
  const long = Math.hypot(b[0] - a[0], b[1] - a[1]);
  const breadth = valueAlong(neck.radii, t);
  const at = pointAlong(neck.points, t);
  return {
    at,
    down: [(b[0] - a[0]) / long, (b[1] - a[1]) / long],
    half: low ? breadth : Math.max(21, breadth + 3),
    size,
    room: roomBelow(at),
  };
}

/** From a place's own measures, forward and down along the neck, to the neck's space. */
const on = ({ at, down }: Place, forward: number, along: number): Pt => [
  at[0] + down[1] * forward + down[0] * along,
  at[1] - down[0] * forward + down[1] * along,
];

/** Round the front of the neck, from its nape to its throat. */
const arc = (place: Place, sag: number): Pt[] =>
  [8, 40, 90, 140, 172].map((angle) =>
    on(place, -Math.cos(rad(angle)) * place.half, Math.sin(rad(angle)) * sag * 1.25 - 5),
  );

const band = (place: Place, colour: string, thick: number, sag: number, more: Partial<Part> = {}): Part => ({
  outline: tube(
    arc(place, sag),
    [0.55, 0.9, 1, 0.9, 0.55].map((share) => share * thick),
  ),
  colour,
  shadow: [-1, -thick * 0.5],
  light: [1, thick * 0.35],
  ...more,
});

function scarf(place: Place, { scarf: colour = outfitTone.scarf }: Hide): Part[] {
  const { half, size, room } = place;
  const long = Math.min(size, room / 42);
  const put = (across: number, along: number) => on(place, half * across, along * long);
  const spots = [put(-0.3, 15), put(0.36, 18), put(0.42, 30), put(0.8, 13)];
  return [
    {
      outline: [put(-1, 2), put(-0.3, 22), put(0.42, 42), put(0.9, 20), put(1.06, 2), put(0, 4)],
      corner: 5,
      colour,
      inside: spots.map(([x, y]) => dot(x, y, 3.4 * size, '#fff')).join(''),
      shadow: [-3, -5],
    },
    band(place, colour, 7.5 * size, 8, { soft: 0.7 }),
  ];
}

const flower = (x: number, y: number, radius: number, colour: string, heart: string): Part => ({
  outline: move(cloud(radius, radius, 5, 0.3), x, y),
  colour,
  over: dot(x, y, radius * 0.36, heart),
  shadow: [-1.5, -2.5],
  soft: 0.8,
});

const blossoms: readonly [petals: string, heart: string][] = [
  ['#FF8FB4', '#FFE08A'],
  ['#FFFFFF', '#FFB52E'],
  ['#FFD34D', '#E8653C'],
];

function garland(place: Place): Part[] {
  const count = place.half > 26 ? 6 : 4;
  const line = arc(place, 15);
  return Array.from({ length: count }, (_, i) => {
    const [x, y] = pointAlong(line, i / (count - 1));
    return flower(x, y, 11.5 * place.size, ...blossoms[i % blossoms.length]);
  });
}

const star = (x: number, y: number, radius: number, points = 5, waist = 0.5): Pt[] =>
  Array.from({ length: points * 2 }, (_, i): Pt => {
    const angle = rad(-90 + (i * 180) / points);
    const reach = i % 2 ? radius * waist : radius;
    return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach];
  });

const pathOf = (outline: readonly Pt[]) => `M${outline.map((point) => point.map(n1).join(' ')).join('L')}Z`;

function medal(place: Place): Part[] {
  const { size, room } = place;
  const [x, y] = on(place, place.half * 0.3, 12);
  const [mx, my] = [x + 2, y + Math.max(3, Math.min(20, room - 38))];
  const disc: Pt = [mx, my + 8 * size];
  return [
    band(place, outfitTone.medal, 7.5 * size, 10),
    {
      outline: [
        [x - 9, y - 4],
        [x + 11, y - 4],
        [mx + 7, my],
        [mx - 7, my],
      ],
      corner: 2,
      colour: outfitTone.medal,
      inside: lineOf(`M${n1(x + 1)} ${n1(y - 6)}L${n1(mx)} ${n1(my)}`, '#fff', 4.5),
      soft: 0.8,
    },
    {
      outline: blob(...disc, 18 * size, 18 * size),
      colour: gold,
      inside: dot(...disc, 13 * size, light(gold, 1.6)),
      over: plain(pathOf(star(...disc, 11.5 * size)), '#E8653C'),
      shadow: [-2, -3],
      soft: 1,
    },
  ];
}

const jewel = ([x, y]: Pt, radius: number, colour: string): Part => ({
  outline: blob(x, y, radius, radius),
  colour: gold,
  over: dot(x, y, radius * 0.62, colour) + dot(x - radius * 0.18, y - radius * 0.22, radius * 0.2, '#fff'),
  shadow: [-1, -3],
  soft: 1,
});

/** A golden band whose clasp holds a cape together. */
function clasp(place: Place): Part[] {
  return [band(place, gold, 7.5, 11), jewel(on(place, place.half * 0.3, 10), 11, '#39B7E8')];
}

function fur(place: Place): Part[] {
  const line = arc(place, 13);
  const tufts = Array.from({ length: 8 }, (_, i): Part => {
    const radius = 7 + 4.5 * Math.sin((Math.PI * i) / 7);
    return { outline: blob(...pointAlong(line, i / 7), radius, radius), colour: ermine };
  });
  return [...tufts, jewel(on(place, place.half * 0.3, 18), 12, '#E23A55')];
}

// On the head.

const crownTips: readonly Pt[] = [
  [-31, -30],
  [1, -41],
  [32, -29],
];

/** Points of a crown on the brow. Small heads carry it as proudly as large ones; horns must look out of it. */
function onBrow({ headScale, species }: Anatomy, points: readonly Pt[]): Pt[] {
  const scale = 1.12 * (1.1 / headScale) ** 0.6;
  const hasHorns = species.crest?.some(({ shape, front }) => shape === 'horn' && front);
  return move(turn(stretch(points, scale, hasHorns ? scale * 0.7 : scale), 4), 13, -25);
}

/** Its front lies over all that grows on the head, as if horns and feathers stood in it. */
function crown(anatomy: Anatomy): Part[] {
  const put = (...points: Pt[]) => onBrow(anatomy, points);
  const [left, middle, right] = crownTips;
  const stone = (x: number, y: number, radius: number, colour: string) => {
    const [[px, py]] = put([x, y]);
    return dot(px, py, radius, colour) + dot(px - radius * 0.3, py - radius * 0.35, radius * 0.33, '#fff');
  };
  return [
    {
      outline: put([-24, 0], left, [-14, -17], middle, [15, -17], right, [25, 0], [13, 4], [0, 5.5], [-13, 4]),
      corner: 3,
      colour: gold,
      over: stone(0, -13, 6.6, '#E23A55') + stone(-16, -10, 4, '#39C2B4') + stone(17, -10, 4, '#39C2B4'),
      shadow: [-3, -4],
      light: [3, 3],
    },
    ...put(...crownTips).map(([x, y]): Part => ({ outline: blob(x, y, 6.6, 6.6), colour: '#FFF3C4', soft: 1 })),
  ];
}

/** How far a crown reaches above the middle of a head. */
export const crownHeight = 84;

/** Where the crown glints, from the middle of the head. */
export const glintsOf = (anatomy: Anatomy): Pt[] =>
  onBrow(anatomy, [
    [42, -38],
    [-38, -8],
    [-42, -42],
  ]);

export function glint(): Part[] {
  const rays = star(0, 0, 17, 4, 0.36);
  const drawn = `<path d="${pathOf(rays)}" fill="#fff" stroke="#F2A93B" stroke-width="5" stroke-linejoin="round" paint-order="stroke"/>`;
  return [{ outline: rays, corner: 1, colour: 'none', bare: true, over: drawn }];
}

// From the shoulders.

/** How far a back rises above its body, so that a cape streams over it. */
function ridgeOf({ species, height, factors }: Anatomy): number {
  if (species.cover === 'shell') return height * 0.42;
  if (species.cover === 'sail') return 44 * factors.ornament;
  return species.cover === 'fleece' ? height * 0.16 : (species.back?.length ?? 0) * 0.4;
}

function cape(anatomy: Anatomy, colour: string, long: number): Part[] {
  const { neckAt, length, height, species } = anatomy;
  // Wings would hide one that flies over the back: it hangs down below them, and reaches further.
  const hung = species.arm?.kind === 'wing' ? -44 : 0;
  const top = -height * 0.5 - ridgeOf(anatomy) - neckAt[1];
  const end = -length * (hung ? long + 0.32 : long) - neckAt[0];
  const hem: Pt[] = [
    [end + 2, top - 46],
    [end - 8, top - 26],
    [end - 5, top - 4],
    [end - 14, top + 18],
    [end - 10, top + 36],
  ];
  const outline: Pt[] = [
    [10, Math.min(-20, top * 0.5)],
    [end * 0.28, top - 22],
    [end * 0.6, top - 26],
    [end * 0.84, top - 38],
    ...hem,
    [end * 0.8, top + 34],
    [end * 0.5, top + 40],
    [0, 14],
  ];
  const fold = (from: number, to: number) =>
    lineOf(
      `M${n1(end * 0.2)} ${n1(top * 0.6)}Q${n1(end * 0.6)} ${n1(top + from)} ${n1(end)} ${n1(top + to)}`,
      shade(colour, 1.3),
      4,
    );
  const lie = (points: readonly Pt[]) => turn(points, hung);
  return [
    {
      outline: lie(outline),
      colour,
      inside: at(fold(-14, -20) + fold(2, 8), 0, 0, 1, hung),
      shadow: [3, -7],
      light: [1, 5],
    },
    { outline: tube(lie(move(hem, 5, 0)), [5, 6.5, 6.5, 6.5, 5], 18), colour: gold, shadow: [-2, -2], soft: 0.55 },
  ];
}

export function clothesOf(anatomy: Anatomy, outfit: Outfit): Clothes {
  switch (outfit) {
    case 'scarf':
      return { neck: scarf(placeOn(anatomy), anatomy.species.hide) };
    case 'garland':
      return { neck: garland(placeOn(anatomy)), head: [flower(-20, -27, 15, ...blossoms[0])] };
    case 'medal':
      return { neck: medal(placeOn(anatomy)) };
    case 'cape':
      return { neck: clasp(placeOn(anatomy, true)), cape: cape(anatomy, outfitTone.cape, 0.6) };
    case 'crown':
      return { neck: fur(placeOn(anatomy, true)), head: crown(anatomy), cape: cape(anatomy, crimson, 0.74) };
  }
}

/** The high collar of a cape, behind a head. A frill would hide it: there it lies on the shoulders. */
const collar = (frill?: boolean): Part => ({
  outline: points(
    frill ? '-6 50, -36 56, -62 46, -79 12, -62 10, -6 20' : '-30 36, -49 24, -56 -2, -53 -16, -36 -4, -10 20',
  ),
  corner: 6,
  colour: outfitTone.cape,
  shadow: [-4, -4],
  light: [3, 3],
});

/** What a picture of the head alone shows of what is worn below it, behind the head. A crown is enough by itself. */
export function chinWear(outfit: Outfit, { hide, frill }: Species): readonly Part[] {
  switch (outfit) {
    case 'scarf':
      return scarf(chin, hide);
    case 'garland':
      return garland(chin);
    case 'medal':
      return medal(chin);
    case 'cape':
      return [collar(frill), ...clasp(chin)];
    case 'crown':
      return [];
  }
}
