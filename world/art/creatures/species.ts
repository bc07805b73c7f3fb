import type { Bump } from '../draw/shapes';

/** The colours of a species by what they are for. */
export interface Hide {
  base: string;
  belly: string;
  /** Plates, frills, wings, tips. */
  accent: string;
  /** Every other ornament, where two colours alternate. */
  second?: string;
  /** Spots and stripes. */
  mark: string;
  /** Horns, beaks and toes. */
  horn?: string;
  /** The curl, where the usual gold would not show. */
  curl?: string;
  /** The kerchief, where the usual red would not show. */
  scarf?: string;
  /** The ring of light around the ornaments of holy species. */
  glow?: string;
}

export type OrnamentShape =
  | 'leaf'
  | 'plate'
  | 'horn'
  | 'feather'
  | 'fin'
  | 'flame'
  | 'crystal'
  | 'puff'
  | 'knob'
  | 'club'
  | 'pipe'
  | 'coil'
  | 'swirl'
  | 'gem';

/** Something that grows out of the skin. Its base sits at a place and it points along the angle; 0 is forward, -90 up. */
export interface Ornament {
  shape: OrnamentShape;
  length: number;
  /** As a part of the length. */
  width?: number;
  angle?: number;
  bend?: number;
  colour?: 'base' | 'accent' | 'second' | 'belly' | 'horn' | 'mark';
}

/** An ornament of the head, whose radius is 40. */
export interface Crest extends Ornament {
  x: number;
  y: number;
  angle: number;
  /** Grows on the near side, over the face. */
  front?: boolean;
}

export interface Species {
  id: number;
  name: string;
  stance: 'quad' | 'biped' | 'flipper';
  size?: number;
  hide: Hide;
  body: { length: number; height: number; tilt?: number; bumps?: readonly Bump[] };
  /** `front` and `hind` are the feet's places as parts of the body's length. */
  leg: { height: number; width: number; front?: number; hind?: number; claw?: boolean };
  /** `at` is the direction in which neck and tail leave the body's centre. */
  neck: { length: number; width: number; angle?: number; bend?: number; taper?: number; at?: number };
  head: { radius: number; muzzle?: Bump; tall?: number; dome?: number; beak?: boolean; teeth?: number };
  tail: {
    length: number;
    width: number;
    angle?: number;
    curl?: number;
    end?: number;
    at?: number;
    /** Several tips spread like a fan. */
    tip?: Ornament & { count?: number; spread?: number };
  };
  arm?: { kind: 'hand' | 'wing'; length: number; width?: number; at?: number; feathers?: number; spread?: number };
  crest?: readonly Crest[];
  frill?: boolean;
  /** A row along the back, from one direction of the body to another. */
  back?: Ornament & { count: number; from?: number; to?: number; lean?: number; double?: boolean; neck?: number };
  cover?: 'sail' | 'shell' | 'fleece';
  pattern?: { kind: 'spots' | 'stripes' | 'scales' | 'diamonds'; count: number; size?: number; span?: number };
}

const cream = '#FFF1CB';

const ordinary: readonly Species[] = [
  {
    id: 1,
    name: '嫩叶沃恩',
    stance: 'quad',
    hide: { base: '#F8A25C', belly: cream, accent: '#7CC15A', mark: '#E87A45' },
    body: { length: 118, height: 88, tilt: -6, bumps: [[-100, 0.05, 50]] },
    leg: { height: 38, width: 16 },
    neck: { length: 72, width: 26, angle: -64, bend: 16, taper: 0.68, at: -32 },
    head: { radius: 36, muzzle: [0.36, 24, 34] },
    tail: {
      length: 82,
      width: 23,
      angle: 170,
      curl: 36,
      tip: { shape: 'leaf', length: 34, width: 0.5, count: 2, spread: 50 },
    },
    crest: [
      { shape: 'leaf', x: -4, y: -32, angle: -142, length: 36, width: 0.56 },
      { shape: 'leaf', x: -2, y: -32, angle: -50, length: 34, width: 0.56 },
      { shape: 'leaf', x: -4, y: -33, angle: -96, length: 44, width: 0.52 },
    ],
    pattern: { kind: 'spots', count: 5 },
  },
  {
    id: 2,
    name: '石角沃恩',
    stance: 'quad',
    hide: { base: '#4DB9B2', belly: '#FFF0C8', accent: '#F0715A', mark: '#2C9199' },
    body: { length: 128, height: 92, bumps: [[-80, 0.05, 50]] },
    leg: { height: 36, width: 17 },
    neck: { length: 26, width: 31, angle: -36, taper: 0.95, at: -18 },
    head: { radius: 42, muzzle: [0.34, 26, 34], beak: true },
    tail: { length: 60, width: 24, angle: 172, curl: 18 },
    frill: true,
    crest: [
      { shape: 'horn', x: 26, y: -26, angle: -58, length: 40, bend: 0.1 },
      { shape: 'horn', x: -8, y: -31, angle: -74, length: 46, bend: 0.12, front: true },
      { shape: 'horn', x: 46, y: 2, angle: -66, length: 20, width: 0.8, front: true },
    ],
    pattern: { kind: 'spots', count: 4, size: 0.9 },
  },
  {
    id: 3,
    name: '短尾沃恩',
    stance: 'biped',
    hide: { base: '#F6C64B', belly: '#FFF6D6', accent: '#F0715A', mark: '#E29B2C', curl: '#C9741F' },
    body: { length: 96, height: 104, tilt: -16, bumps: [[90, 0.08, 60]] },
    leg: { height: 28, width: 18, hind: 0.16 },
    neck: { length: 24, width: 30, angle: -60, taper: 1, at: -50 },
    head: { radius: 42, muzzle: [0.26, 26, 34] },
    tail: { length: 50, width: 17, angle: 184, curl: 54, end: 0.5, at: 152 },
    arm: { kind: 'hand', length: 27, width: 8, at: 8 },
    crest: [{ shape: 'pipe', x: 0, y: -24, angle: -112, length: 118, width: 0.24 }],
    pattern: { kind: 'spots', count: 4, size: 0.8 },
  },
  {
    id: 4,
    name: '长颈沃恩',
    stance: 'quad',
    hide: { base: '#63B7DE', belly: '#FFF0CC', accent: '#F7A53C', mark: '#3C8FC4' },
    body: { length: 104, height: 78, tilt: -14, bumps: [[-100, 0.05, 50]] },
    leg: { height: 58, width: 13.5 },
    neck: { length: 136, width: 23, angle: -74, bend: 18, taper: 0.56, at: -38 },
    head: { radius: 30, muzzle: [0.42, 24, 32] },
    tail: { length: 66, width: 15, angle: 150, curl: -34, tip: { shape: 'puff', length: 24 } },
    crest: [
      { shape: 'knob', x: 10, y: -30, angle: -78, length: 44, width: 0.5 },
      { shape: 'knob', x: -10, y: -30, angle: -104, length: 48, width: 0.5 },
    ],
    pattern: { kind: 'spots', count: 5, size: 1.15 },
  },
  {
    id: 5,
    name: '甲背沃恩',
    stance: 'quad',
    hide: { base: '#E9A3A0', belly: '#FFF0DA', accent: '#F5C86B', mark: '#D07F86' },
    body: { length: 116, height: 78 },
    leg: { height: 24, width: 16 },
    neck: { length: 34, width: 22, angle: -28, taper: 0.9, at: 4 },
    head: { radius: 37, muzzle: [0.3, 24, 36] },
    tail: { length: 50, width: 18, angle: 172, curl: 22 },
    cover: 'shell',
    crest: [-146, -118, -90, -62].map(
      (angle): Crest => ({
        shape: 'knob',
        x: Math.round(Math.cos((angle * Math.PI) / 180) * 32),
        y: Math.round(Math.sin((angle * Math.PI) / 180) * 30),
        angle,
        length: 17,
        width: 1.2,
      }),
    ),
  },
  {
    id: 6,
    name: '快爪沃恩',
    stance: 'biped',
    hide: { base: '#9CC653', belly: '#FBF3C0', accent: '#FF8F4A', mark: '#5E9A3C' },
    body: { length: 96, height: 58, tilt: -8 },
    leg: { height: 58, width: 13, hind: 0.06, claw: true },
    neck: { length: 46, width: 18, angle: -44, bend: 14, taper: 0.85, at: -22 },
    head: { radius: 33, muzzle: [0.62, 20, 26], teeth: 1 },
    tail: { length: 122, width: 19, angle: 186, curl: 8, end: 0.12, at: 176 },
    arm: { kind: 'hand', length: 40, width: 7, at: 20 },
    crest: [
      { shape: 'feather', x: -30, y: -12, angle: -172, length: 44, width: 0.34 },
      { shape: 'feather', x: -26, y: -22, angle: -156, length: 50, width: 0.34 },
    ],
    pattern: { kind: 'stripes', count: 5, size: 0.8, span: 140 },
  },
  {
    id: 7,
    name: '帆背沃恩',
    stance: 'quad',
    hide: { base: '#8E7BD0', belly: '#FBE6D6', accent: '#FF7F6B', second: '#FFC65A', mark: '#6B56B2' },
    body: { length: 130, height: 74 },
    leg: { height: 28, width: 15 },
    neck: { length: 28, width: 23, angle: -24, taper: 0.95, at: -8 },
    head: { radius: 37, muzzle: [0.46, 20, 32], teeth: 1 },
    tail: { length: 92, width: 20, angle: 176, curl: 24 },
    cover: 'sail',
    pattern: { kind: 'stripes', count: 4, size: 0.8 },
  },
  {
    id: 8,
    name: '锤尾沃恩',
    stance: 'quad',
    hide: { base: '#C98F5E', belly: '#F8E2B8', accent: '#6F8F8C', mark: '#A56E48' },
    body: { length: 136, height: 82, bumps: [[-90, 0.05, 60]] },
    leg: { height: 28, width: 17 },
    neck: { length: 24, width: 27, angle: -16, taper: 0.95, at: -4 },
    head: { radius: 38, muzzle: [0.3, 24, 36], tall: 0.92 },
    tail: { length: 92, width: 19, angle: 186, curl: 40, end: 0.4, tip: { shape: 'club', length: 46 } },
    crest: [
      { shape: 'horn', x: 28, y: -26, angle: -50, length: 24, width: 0.8, colour: 'accent' },
      { shape: 'horn', x: -4, y: -30, angle: -80, length: 26, width: 0.8, colour: 'accent', front: true },
    ],
    back: { shape: 'horn', count: 7, length: 30, width: 0.62, from: -176, to: -34, colour: 'accent' },
    pattern: { kind: 'spots', count: 5, size: 1.05 },
  },
  {
    id: 9,
    name: '羽冠沃恩',
    stance: 'biped',
    hide: { base: '#D9658F', belly: '#FFE9D2', accent: '#FFC145', second: '#4FB7C4', mark: '#A83F74' },
    body: { length: 84, height: 78, tilt: -24 },
    leg: { height: 42, width: 13, hind: 0.04 },
    neck: { length: 44, width: 19, angle: -66, bend: 18, taper: 0.9, at: -40 },
    head: { radius: 36, muzzle: [0.4, 22, 28], beak: true },
    tail: {
      length: 34,
      width: 18,
      angle: 190,
      curl: 16,
      end: 0.5,
      at: 160,
      tip: { shape: 'feather', length: 66, width: 0.36, count: 5, spread: 84 },
    },
    arm: { kind: 'wing', length: 62, at: 4, feathers: 4, spread: 44 },
    crest: [
      { shape: 'feather', x: -30, y: -12, angle: -170, length: 46, width: 0.4, colour: 'second' },
      { shape: 'feather', x: -26, y: -20, angle: -146, length: 56, width: 0.4 },
      { shape: 'feather', x: -18, y: -26, angle: -122, length: 62, width: 0.4, colour: 'second' },
      { shape: 'feather', x: -8, y: -29, angle: -98, length: 60, width: 0.4 },
      { shape: 'feather', x: 4, y: -29, angle: -74, length: 48, width: 0.4, colour: 'second' },
    ],
    pattern: { kind: 'stripes', count: 3, size: 0.8, span: 74 },
  },
  {
    id: 10,
    name: '巨颚沃恩',
    stance: 'biped',
    hide: { base: '#EC6A63', belly: '#FFE2BF', accent: '#8C3F6B', mark: '#B83F58', scarf: '#2FA8B8' },
    body: { length: 100, height: 102, tilt: -28, bumps: [[90, 0.06, 50]] },
    leg: { height: 38, width: 19, hind: 0.1 },
    neck: { length: 34, width: 31, angle: -50, taper: 1, at: -42 },
    head: { radius: 50, muzzle: [0.58, 20, 42], teeth: 3 },
    tail: { length: 92, width: 28, angle: 176, curl: 26, at: 150 },
    arm: { kind: 'hand', length: 25, width: 7.5, at: 6 },
    crest: [
      { shape: 'horn', x: 28, y: -27, angle: -50, length: 25, width: 0.8, colour: 'accent' },
      { shape: 'horn', x: -4, y: -32, angle: -80, length: 28, width: 0.8, colour: 'accent', front: true },
    ],
    pattern: { kind: 'stripes', count: 4, span: 84 },
  },
];

/** A rarer family: deep colours, ornaments of an element with light around them, and a gem on the brow. */
const holy: readonly Species[] = [
  {
    id: 100,
    name: '圣焰沃恩',
    stance: 'quad',
    hide: { base: '#B8476B', belly: '#FFE3B0', accent: '#FF9A3D', second: '#FFD15C', mark: '#FF9A5C', glow: '#FFE38A' },
    body: { length: 112, height: 80, tilt: -12 },
    leg: { height: 44, width: 14 },
    neck: { length: 58, width: 25, angle: -58, bend: 14, taper: 0.8, at: -34 },
    head: { radius: 36, muzzle: [0.4, 22, 32] },
    tail: {
      length: 74,
      width: 18,
      angle: 172,
      curl: 44,
      end: 0.3,
      tip: { shape: 'flame', length: 62, width: 0.6, count: 3, spread: 64 },
    },
    crest: [
      { shape: 'flame', x: -30, y: -10, angle: -160, length: 50, bend: -0.2 },
      { shape: 'flame', x: -20, y: -24, angle: -130, length: 60, bend: -0.2 },
      { shape: 'flame', x: -4, y: -30, angle: -100, length: 52, bend: -0.2 },
    ],
    back: { shape: 'flame', count: 4, length: 44, from: -160, to: -70, lean: 30, bend: -0.2, neck: 2 },
    pattern: { kind: 'stripes', count: 4, size: 0.7 },
  },
  {
    id: 101,
    name: '圣雾沃恩',
    stance: 'quad',
    hide: { base: '#8577B8', belly: '#F3E9F7', accent: '#EFE6FA', second: '#D8C8F0', mark: '#B6A5DC', glow: '#FFF6FF' },
    body: { length: 118, height: 88 },
    leg: { height: 32, width: 15 },
    neck: { length: 40, width: 26, angle: -48, taper: 0.9, at: -28 },
    head: { radius: 38, muzzle: [0.3, 24, 34] },
    tail: { length: 44, width: 16, angle: 176, curl: 30, end: 0.4, tip: { shape: 'puff', length: 46 } },
    cover: 'fleece',
    crest: [
      { shape: 'puff', x: -2, y: -30, angle: -96, length: 40, width: 1.3 },
      { shape: 'coil', x: -24, y: -2, angle: -110, length: 40, colour: 'horn', front: true },
    ],
  },
  {
    id: 102,
    name: '圣泉沃恩',
    stance: 'flipper',
    hide: { base: '#3F7FC9', belly: '#DDF3EE', accent: '#7FE0DA', second: '#BDF3E6', mark: '#7CC4EA', glow: '#D8FFF4' },
    body: { length: 126, height: 78, bumps: [[-90, 0.05, 60]] },
    leg: { height: 20, width: 14 },
    neck: { length: 82, width: 22, angle: -62, bend: 22, taper: 0.72, at: -22 },
    head: { radius: 35, muzzle: [0.36, 22, 34] },
    tail: {
      length: 70,
      width: 22,
      angle: 176,
      curl: 34,
      tip: { shape: 'fin', length: 46, width: 0.6, count: 2, spread: 76 },
    },
    crest: [
      { shape: 'fin', x: -28, y: -6, angle: 176, length: 50, width: 0.6, bend: -0.2, colour: 'second' },
      { shape: 'fin', x: -22, y: -20, angle: -146, length: 66, width: 0.56, bend: -0.2 },
    ],
    back: { shape: 'fin', count: 4, length: 40, width: 0.7, from: -158, to: -70, lean: 34, bend: -0.2 },
    pattern: { kind: 'scales', count: 4 },
  },
  {
    id: 103,
    name: '圣霜沃恩',
    stance: 'quad',
    hide: { base: '#97B3EA', belly: '#F4FAFD', accent: '#D9F5FF', second: '#A6DBF6', mark: '#6E8CD0', glow: '#EFFFFF' },
    body: { length: 118, height: 84, tilt: -6 },
    leg: { height: 40, width: 15 },
    neck: { length: 44, width: 26, angle: -48, taper: 0.85, at: -26 },
    head: { radius: 37, muzzle: [0.34, 24, 34] },
    tail: { length: 62, width: 20, angle: 174, curl: 30, tip: { shape: 'crystal', length: 44, count: 3, spread: 80 } },
    crest: [
      { shape: 'crystal', x: -26, y: -18, angle: -150, length: 34 },
      { shape: 'crystal', x: -16, y: -26, angle: -118, length: 50 },
      { shape: 'crystal', x: 20, y: -28, angle: -58, length: 36 },
    ],
    back: { shape: 'crystal', count: 5, length: 52, from: -160, to: -48 },
    pattern: { kind: 'diamonds', count: 4 },
  },
  {
    id: 104,
    name: '圣岚沃恩',
    stance: 'biped',
    hide: { base: '#3E9C8C', belly: '#F1F8DC', accent: '#D5F5D0', second: '#A5E3C6', mark: '#83CFB4', glow: '#F6FFE6' },
    body: { length: 80, height: 82, tilt: -30 },
    leg: { height: 34, width: 14, hind: 0.06 },
    neck: { length: 42, width: 20, angle: -60, bend: 16, taper: 0.9, at: -40 },
    head: { radius: 37, muzzle: [0.44, 20, 28], beak: true },
    tail: { length: 66, width: 17, angle: 172, curl: 26, at: 152, tip: { shape: 'swirl', length: 34 } },
    arm: { kind: 'wing', length: 104, at: -30, feathers: 5, spread: 80 },
    crest: [
      { shape: 'swirl', x: -18, y: -22, angle: -60, length: 34 },
      { shape: 'swirl', x: -28, y: -8, angle: -84, length: 24, colour: 'second' },
    ],
    pattern: { kind: 'stripes', count: 3, size: 0.8, span: 70 },
  },
];

export const allSpecies: readonly Species[] = [...ordinary, ...holy];

export function speciesOf(id: number): Species {
  const species = allSpecies.find((one) => one.id === id);
  if (!species) throw new Error(`No creature is drawn for species ${id}`);
  return species;
}
