import { rad } from './shapes';
/** The game's palette and its one way to make tones: shadows turn cool and plum, lights turn to the sun. Colours are "#rrggbb". */
export const tone = {
  ink: '#4A2A38',
  inkSoft: '#745057',
  white: '#FFFFFF',
  cream: '#FFF4DC',
  cream2: '#FBE3B8',
  sand: '#EFC88F',
  clay: '#C98A5A',
  soil: '#8A4E45',
  trough: '#6B4552',
  amber: '#FFB52E',
  coral: '#F0664F',
  leaf: '#7DB843',
  teal: '#2FAFA5',
  lagoon: '#57B9E2',
  plum: '#8A68BE',
  rose: '#F58FA0',
  stone: '#CDBBA6',
  red: '#E8362F',
  gold: '#FFE08A',
  dimmer: '#2A1426',
  groundShadow: '#23404A',
} as const;

export type ButtonTone = 'amber' | 'teal' | 'leaf' | 'coral' | 'lagoon' | 'stone';

/** The four tones of each button colour. */
export const buttonTones: Record<ButtonTone, { face: string; top: string; lip: string; text: string }> = {
  amber: { face: '#FFB52E', top: '#FFCE4F', lip: '#DA7800', text: '#B64400' },
  teal: { face: '#2FAFA5', top: '#56C0AC', lip: '#047B80', text: '#00515E' },
  leaf: { face: '#7DB843', top: '#A1C54D', lip: '#398941', text: '#006137' },
  coral: { face: '#F0664F', top: '#FD7F52', lip: '#BB2A43', text: '#8A003A' },
  lagoon: { face: '#57B9E2', top: '#68CCEB', lip: '#3783BA', text: '#265795' },
  stone: { face: '#CDBBA6', top: '#DBCEB8', lip: '#A08979', text: '#8E7A6C' },
};

type Lch = [lightness: number, chroma: number, hue: number];

const toLinear = (v: number) => (v <= 0.04045 ? v / 12.92 : ((v + 0.055) / 1.055) ** 2.4);
const toGamma = (v: number) => (v <= 0.0031308 ? v * 12.92 : 1.055 * v ** (1 / 2.4) - 0.055);

/** A colour in OKLCH; hue in degrees. */
function lchOf(hex: string): Lch {
  const n = Number.parseInt(hex.slice(1, 7), 16);
  const r = toLinear((n >> 16) / 255);
  const g = toLinear(((n >> 8) & 255) / 255);
  const b = toLinear((n & 255) / 255);
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  const a = 1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s;
  const c = 0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s;
  const lightness = 0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s;
  return [lightness, Math.hypot(a, c), ((Math.atan2(c, a) * 180) / Math.PI + 360) % 360];
}

function hexOf([lightness, chroma, hue]: Lch): string {
  const a = chroma * Math.cos(rad(hue));
  const b = chroma * Math.sin(rad(hue));
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3;
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3;
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3;
  const channels = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ];
  const byte = (v: number) => Math.round(Math.min(1, Math.max(0, toGamma(Math.max(0, v)))) * 255);
  return `#${channels.map((v) => byte(v).toString(16).padStart(2, '0')).join('')}`;
}

function turnTowards(hue: number, target: number, most: number): number {
  const way = ((target - hue + 540) % 360) - 180;
  return (hue + Math.sign(way) * Math.min(Math.abs(way), most) + 360) % 360;
}

/** The colour in shadow; `k` is how deep. */
export function shade(colour: string, k = 1): string {
  const [l, c, h] = lchOf(colour);
  const green = h > 105 && h < 215;
  const chroma = c * (green ? Math.max(0.55, 1 - 0.13 * k) : 1 + 0.02 * k);
  return hexOf([l - 0.115 * k, chroma, turnTowards(h, h > 112 && h < 300 ? 285 : 355, (green ? 10 : 11) * k)]);
}

/** The colour in the sun; `k` is how bright. */
export function light(colour: string, k = 1): string {
  const [l, c, h] = lchOf(colour);
  return hexOf([Math.min(0.985, l + 0.06 * k), c * (1 - 0.06 * k), turnTowards(h, 98, 9 * k)]);
}

/** From one colour (0) to another (1), through no grey. */
export function mix(from: string, to: string, t: number): string {
  const p = lchOf(from);
  const q = lchOf(to);
  const at = (x: number, y: number) => x + (y - x) * t;
  const x = at(p[1] * Math.cos(rad(p[2])), q[1] * Math.cos(rad(q[2])));
  const y = at(p[1] * Math.sin(rad(p[2])), q[1] * Math.sin(rad(q[2])));
  return hexOf([at(p[0], q[0]), Math.hypot(x, y), ((Math.atan2(y, x) * 180) / Math.PI + 360) % 360]);
}
