import type { EaseName } from '../../../world/format/screen';

/** Value at a moment of a motion: elapsed time, start value, change, duration. */
export type EaseFunction = (elapsed: number, start: number, change: number, duration: number) => number;

/** How much a back curve swings beyond its ends: a tenth of the way. */
const usualOvershoot = 1.70158;

/** From a curve over 0 to 1 to the form that motions use. */
const curve =
  (shape: (u: number) => number): EaseFunction =>
  (t, b, c, d) =>
    c * shape(t / d) + b;

/** Two half-size copies of an "in" curve, the second one turned round. */
const inOut = (shape: (u: number) => number) => curve((u) => (u < 0.5 ? shape(2 * u) / 2 : 1 - shape(2 - 2 * u) / 2));

const quad = (u: number) => u * u;
const cubic = (u: number) => u ** 3;
const sine = (u: number) => 1 - Math.cos((u * Math.PI) / 2);
const circ = (u: number) => 1 - Math.sqrt(Math.max(0, 1 - u * u));

function bounce(u: number): number {
  const height = 7.5625;
  if (u < 1 / 2.75) return height * u * u;
  if (u < 2 / 2.75) return height * (u - 1.5 / 2.75) ** 2 + 0.75;
  if (u < 2.5 / 2.75) return height * (u - 2.25 / 2.75) ** 2 + 0.9375;
  return height * (u - 2.625 / 2.75) ** 2 + 0.984375;
}

/** The curves by the names that screen sources use. Back curves also take an overshoot, `elasticOut` amplitude and period. */
export const ease = {
  linear: curve((u) => u),
  quadIn: curve(quad),
  quadOut: curve((u) => u * (2 - u)),
  quadInOut: inOut(quad),
  cubicIn: curve(cubic),
  cubicOut: curve((u) => 1 - cubic(1 - u)),
  cubicInOut: inOut(cubic),
  sineIn: curve(sine),
  sineOut: curve((u) => Math.sin((u * Math.PI) / 2)),
  sineInOut: inOut(sine),
  circIn: curve(circ),
  circOut: curve((u) => 1 - circ(1 - u)),
  circInOut: inOut(circ),
  bounceOut: curve(bounce),

  backIn(t: number, b: number, c: number, d: number, overshoot = usualOvershoot): number {
    const u = t / d;
    return c * u * u * ((overshoot + 1) * u - overshoot) + b;
  },

  backOut(t: number, b: number, c: number, d: number, overshoot = usualOvershoot): number {
    const v = t / d - 1;
    return c * (v * v * ((overshoot + 1) * v + overshoot) + 1) + b;
  },

  /** An amplitude below the change counts as the change; the period is in the unit of the duration. */
  elasticOut(t: number, b: number, c: number, d: number, amplitude = 0, period = d * 0.3): number {
    if (t <= 0) return b;
    if (t >= d) return b + c;
    const full = amplitude > 0 && amplitude >= Math.abs(c);
    const a = full ? amplitude : c;
    const q = full ? (period / (2 * Math.PI)) * Math.asin(c / a) : period / 4;
    return a * 2 ** ((-10 * t) / d) * Math.sin(((t - q) * 2 * Math.PI) / period) + c + b;
  },
} satisfies Record<EaseName, EaseFunction>;
