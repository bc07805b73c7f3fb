import { Vector2 } from './geometry';
import { random } from './random';
import { Vec2 } from './Vec2';
import { isNull } from './values';

const tolerance = 0.001;
const chineseDigits = '零一二三四五六七八九';

/** Chances and weighted picks, comparisons with a tolerance, curves and angles. */
export class _Math {
  /** True with the chance `r`. */
  static expect(r: number): boolean {
    return random() < r;
  }

  static random_range(min: number, max: number): number {
    return min + (max - min) * random();
  }

  /** A whole number from `min` to just below `max_exclusive`. */
  static random_range_int(min: number, max_exclusive: number): number {
    return Math.min(Math.floor(_Math.random_range(min, max_exclusive)), Math.ceil(max_exclusive) - 1);
  }

  /** A whole number from `min` to `max`, both included. */
  static random_closed_int(min: number, max: number): number {
    return Math.min(Math.floor(_Math.random_range(min, max + 1)), Math.floor(max));
  }

  static random_inside_unit_circle(): Vector2 {
    return _Math.random_inside_ring(0, 1);
  }

  static random_inside_ring(min_radius: number, max_radius: number): Vector2 {
    const angle = random() * 2 * Math.PI;
    const radius = _Math.random_range(min_radius, max_radius);
    return new Vector2(Math.cos(angle) * radius, Math.sin(angle) * radius);
  }

  /** A position, picked by the weight that stands there; -1 for none. */
  static rand_weigth_array(weights: number[]): number {
    const draw = _Math.random_range(
      0,
      weights.reduce((total, weight) => total + weight, 0),
    );
    let sum = 0;
    return weights.findIndex((weight) => draw <= (sum += weight));
  }

  static rand_weights(...weights: number[]): number {
    return _Math.rand_weigth_array(weights);
  }

  /** A position, picked by that field of the items; an item without it weighs 1. */
  static rand_weights_by(arys: readonly unknown[] | null | undefined, fieldName?: string | null): number {
    if (!arys?.length) return -1;
    if (!fieldName) return _Math.rand_weigth_array(arys as number[]);
    const picked = _Math.rand_weigth_array(
      arys.map((item) => (item as Record<string, number | null | undefined>)[fieldName] ?? 1),
    );
    return picked < 0 ? arys.length - 1 : picked;
  }

  /** True with the chance `prob`; never without one. */
  static rand_prob(prob: number | null | undefined): boolean {
    return !isNull(prob) && _Math.expect(prob);
  }

  static lerp(min: number, max: number, t: number): number {
    return min + t * (max - min);
  }

  /** Keeps `t` between the two edges, whichever is the larger. */
  static clamp(edge1: number, edge2: number, t: number): number {
    return Math.max(Math.min(edge1, edge2), Math.min(Math.max(edge1, edge2), t));
  }

  static clamp01(t: number): number {
    return _Math.clamp(0, 1, t);
  }

  static is_equal(left: number, right: number, epsilon = tolerance): boolean {
    return Math.abs(left - right) < epsilon;
  }

  static greaterThan(left: number, right: number, epsilon = tolerance): boolean {
    return left - right > epsilon;
  }

  static greaterOrEqualThan(left: number, right: number, epsilon = tolerance): boolean {
    return _Math.is_equal(left, right, epsilon) || _Math.greaterThan(left, right, epsilon);
  }

  static lessThan(left: number, right: number, epsilon = tolerance): boolean {
    return left - right < -epsilon;
  }

  static lessOrEqualThan(left: number, right: number, epsilon = tolerance): boolean {
    return _Math.is_equal(left, right, epsilon) || _Math.lessThan(left, right, epsilon);
  }

  /** How many digits the number has beyond the first. */
  static fastFakeLn10(val: number): number {
    let tens = 0;
    for (let rest = val; rest >= 10 && tens < 309; rest /= 10) tens += 1;
    return tens;
  }

  /** The digits in Chinese, the lowest first. */
  static toCNNum(num: number): string {
    let text = '';
    for (let rest = Math.trunc(num); rest > 0; rest = Math.trunc(rest / 10)) text += chineseDigits[rest % 10];
    return text;
  }

  static distance_sqr(x0: number, y0: number, x1: number, y1: number): number {
    return (x0 - x1) ** 2 + (y0 - y1) ** 2;
  }

  static distance(x0: number, y0: number, x1: number, y1: number): number {
    return Math.sqrt(_Math.distance_sqr(x0, y0, x1, y1));
  }

  /** A curve from `p0` to `p1` with the tangents `m0` and `m1`. */
  static hermite(t: number, m0: number, m1: number, p0: number, p1: number): number {
    const t2 = t * t;
    const t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * p0 + (t3 - 2 * t2 + t) * m0 + (t3 - t2) * m1 + (3 * t2 - 2 * t3) * p1;
  }

  /** The slope of `hermite`. */
  static hermiteD(t: number, m0: number, m1: number, p0: number, p1: number): number {
    const t2 = t * t;
    return (6 * t2 - 6 * t) * (p0 - p1) + (3 * t2 - 4 * t + 1) * m0 + (3 * t2 - 2 * t) * m1;
  }

  static degree_radian(degree: number): number {
    return (degree / 180) * Math.PI;
  }

  /** x is the angle in radians, y the radius. */
  static cartesian2polar(x: number, y: number): Vec2 {
    return new Vec2(Math.atan2(y, x), Math.hypot(x, y));
  }

  static polar2cartesian(radian: number, radius: number): Vec2 {
    return new Vec2(Math.cos(radian) * radius, Math.sin(radian) * radius);
  }

  /** Degrees from -180 to 180. */
  static cartesian2polarAngle(x: number, y: number): number {
    return (Math.atan2(y, x) * 180) / Math.PI;
  }

  /** The vector turned by so many degrees, from the x axis towards the y axis. */
  static catesianRotate(v: { x: number; y: number }, angle: number): Vec2 {
    const polar = _Math.cartesian2polar(v.x, v.y);
    // biome-ignore lint/suspicious/noApproximativeNumericConstant: every flight path has been drawn with it
    return _Math.polar2cartesian(polar.x + (angle * 3.1415926) / 180, polar.y);
  }
}
