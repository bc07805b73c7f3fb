/** The shape functions that every picture is made of. Points are [x, y], y down; angles are degrees, 0 to the right, -90 up. */
export type Pt = readonly [number, number];

/** An outline written as "x y, x y, …". */
export function points(text: string): Pt[] {
  return text.split(',').map((pair): Pt => {
    const [x, y] = pair.trim().split(' ').map(Number);
    return [x, y];
  });
}

export const rect = (x: number, y: number, width: number, height: number): Pt[] => [
  [x, y],
  [x + width, y],
  [x + width, y + height],
  [x, y + height],
];

export const rad = (degrees: number) => (degrees * Math.PI) / 180;
export const lerp = (a: number, b: number, t: number) => a + (b - a) * t;

/** A number as short as the eye needs it. */
export function n1(value: number): number {
  const rounded = Math.round(value * 10) / 10;
  return rounded === 0 ? 0 : rounded;
}

/** Dice that always fall alike for one seed, so that pictures never change by themselves. */
export function dice(seed: number): () => number {
  let state = seed | 0;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

export const move = (points: readonly Pt[], dx: number, dy: number): Pt[] => points.map(([x, y]) => [x + dx, y + dy]);
export const stretch = (points: readonly Pt[], sx: number, sy = sx): Pt[] => points.map(([x, y]) => [x * sx, y * sy]);
export function turn(points: readonly Pt[], degrees: number): Pt[] {
  const c = Math.cos(rad(degrees));
  const s = Math.sin(rad(degrees));
  return points.map(([x, y]) => [x * c - y * s, x * s + y * c]);
}

/** A smooth path through the points. */
export function smooth(points: readonly Pt[], closed = true): string {
  const n = points.length;
  const at = (i: number) => (closed ? points[(i + n) % n] : points[Math.max(0, Math.min(n - 1, i))]);
  let d = `M${n1(points[0][0])} ${n1(points[0][1])}`;
  for (let i = 0; i < (closed ? n : n - 1); i += 1) {
    const [a, b, c, e] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    d += `C${n1(b[0] + (c[0] - a[0]) / 6)} ${n1(b[1] + (c[1] - a[1]) / 6)}`;
    d += ` ${n1(c[0] - (e[0] - b[0]) / 6)} ${n1(c[1] - (e[1] - b[1]) / 6)} ${n1(c[0])} ${n1(c[1])}`;
  }
  return d + (closed ? 'Z' : '');
}

/** Straight edges. */
export const straight = (points: readonly Pt[]) => `M${points.map(([x, y]) => `${n1(x)} ${n1(y)}`).join('L')}Z`;

/** Straight edges with round corners. */
export function rounded(points: readonly Pt[], radius = 4): string {
  const n = points.length;
  return `${points
    .map((b, i) => {
      const a = points[(i + n - 1) % n];
      const c = points[(i + 1) % n];
      const toA = Math.hypot(a[0] - b[0], a[1] - b[1]) || 1;
      const toC = Math.hypot(c[0] - b[0], c[1] - b[1]) || 1;
      const k = Math.min(radius, toA / 2.1, toC / 2.1);
      const on = (p: Pt, length: number) =>
        `${n1(b[0] + ((p[0] - b[0]) / length) * k)} ${n1(b[1] + ((p[1] - b[1]) / length) * k)}`;
      return `${i ? 'L' : 'M'}${on(a, toA)}Q${n1(b[0])} ${n1(b[1])} ${on(c, toC)}`;
    })
    .join('')}Z`;
}

/** A rectangle with round corners. */
export function roundRect(x: number, y: number, width: number, height: number, radius: number): string {
  const r = Math.min(radius, width / 2, height / 2);
  const [l, t, R, b] = [x, y, x + width, y + height].map(n1);
  const [li, ti, Ri, bi] = [x + r, y + r, x + width - r, y + height - r].map(n1);
  return `M${li} ${t}H${Ri}Q${R} ${t} ${R} ${ti}V${bi}Q${R} ${b} ${Ri} ${b}H${li}Q${l} ${b} ${l} ${bi}V${ti}Q${l} ${t} ${li} ${t}Z`;
}

function onCurve(at: (i: number) => number, t: number, last: number): number {
  const u = Math.min(last - 1e-6, Math.max(0, t * last));
  const i = Math.floor(u);
  const k = u - i;
  const [a, b, c, e] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
  return 0.5 * (2 * b + (c - a) * k + (2 * a - 5 * b + 4 * c - e) * k * k + (3 * b - a - 3 * c + e) * k * k * k);
}

/** The value at a part (0 to 1) of the way along a smooth line of numbers. */
export function valueAlong(values: readonly number[], t: number): number {
  const last = values.length - 1;
  return onCurve((i) => values[Math.max(0, Math.min(last, i))], t, last);
}

/** The point at a part (0 to 1) of the way along a smooth line. */
export function pointAlong(points: readonly Pt[], t: number): Pt {
  const last = points.length - 1;
  const coordinate = (axis: 0 | 1) => onCurve((i) => points[Math.max(0, Math.min(last, i))][axis], t, last);
  return [coordinate(0), coordinate(1)];
}

/** TUBE: a spine with a radius at each point and round ends: tails, necks, legs, trunks, arms. */
export function tube(spine: readonly Pt[], radii: readonly number[], steps = 14): Pt[] {
  const left: Pt[] = [];
  const right: Pt[] = [];
  const ends: { dx: number; dy: number; r: number; p: Pt }[] = [];
  for (let i = 0; i <= steps; i += 1) {
    const t = i / steps;
    const p = pointAlong(spine, t);
    const a = pointAlong(spine, Math.max(0, t - 0.02));
    const b = pointAlong(spine, Math.min(1, t + 0.02));
    const length = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1;
    const dx = (b[0] - a[0]) / length;
    const dy = (b[1] - a[1]) / length;
    const r = Math.max(0.3, valueAlong(radii, t));
    left.push([p[0] + dy * r, p[1] - dx * r]);
    right.push([p[0] - dy * r, p[1] + dx * r]);
    if (i === 0 || i === steps) ends.push({ dx, dy, r, p });
  }
  const cap = ({ dx, dy, r, p }: (typeof ends)[0], side: 1 | -1): Pt[] =>
    [-50, 0, 50].map((angle) => {
      const forward = Math.cos(rad(angle)) * r * side;
      const across = Math.sin(rad(angle)) * r * side;
      return [p[0] + dx * forward - dy * across, p[1] + dy * forward + dx * across];
    });
  return [...left, ...cap(ends[1], 1), ...right.reverse(), ...cap(ends[0], -1)];
}

/** A soft bump of a blob: where (degrees), how high (fraction of the radius), how wide (degrees). */
export type Bump = readonly [angle: number, height: number, width: number];

/** BLOB: an ellipse with soft bumps: bodies, heads, bushes, stones. A higher `power` squares it. */
export function blob(
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  bumps: readonly Bump[] = [],
  steps = 30,
  power = 2,
): Pt[] {
  return Array.from({ length: steps }, (_, i) => {
    const angle = (i / steps) * 360;
    const c = Math.cos(rad(angle));
    const s = Math.sin(rad(angle));
    const radius = (Math.abs(c / rx) ** power + Math.abs(s / ry) ** power) ** (-1 / power);
    const grown = bumps.reduce((sum, [at, height, width]) => {
      const off = Math.abs(((angle - at + 540) % 360) - 180);
      return sum + height * Math.exp(-(off * off) / (width * width));
    }, 1);
    return [cx + c * radius * grown, cy + s * radius * grown] as Pt;
  });
}

/** LEAF: plates, feathers, petals, fins. Its base lies at x, y and it points along the angle; 0 is pointed, 1 blunt. */
export function leaf(
  x: number,
  y: number,
  degrees: number,
  length: number,
  width: number,
  bend = 0,
  blunt = 0.5,
): Pt[] {
  const steps = [0, 0.2, 0.45, 0.7, 0.88, 0.97];
  const pointed = [0.28, 0.47, 0.5, 0.33, 0.14, 0.05];
  const round = [0.28, 0.44, 0.5, 0.47, 0.34, 0.18];
  const k = Math.min(1, Math.max(0, blunt));
  const edge: Pt[] = steps.map((u, i) => [length * u, -width * lerp(pointed[i], round[i], k)]);
  const outline: Pt[] = [...edge, [length, 0], ...edge.map(([u, v]): Pt => [u, -v]).reverse()];
  const bent = outline.map(([u, v]): Pt => [u, v + bend * (u / length) ** 2 * length]);
  return move(turn(bent, degrees), x, y);
}

/** CURL: the ammonite spiral, the mark of the whole game. An open path, to be drawn with round ends. */
export function curl(cx: number, cy: number, radius: number, turns = 1.6, start = 0, tightness = 0.62): string {
  const steps = Math.ceil(turns * 10);
  const points = Array.from({ length: steps + 1 }, (_, i): Pt => {
    const t = i / steps;
    const angle = rad(start) + t * turns * Math.PI * 2;
    const r = radius * (1 - t * 0.9) * (1 - t * (1 - tightness) * 0.3);
    return [cx + Math.cos(angle) * r, cy + Math.sin(angle) * r];
  });
  return smooth(points, false);
}

/** LAYER: a wavy upper edge from x0 to x1, filled down to `bottom`. */
export function layer(
  x0: number,
  x1: number,
  y: number,
  amplitude: number,
  wave: number,
  phase: number,
  bottom: number,
  step = 24,
): string {
  const points: Pt[] = [];
  for (let x = x0; x <= x1 + step; x += step) {
    const slow = Math.sin(x / wave + phase) * amplitude;
    const fast = Math.sin(x / wave / 2.7 + phase * 2) * amplitude * 0.6;
    points.push([x, y + slow + fast]);
  }
  return `${smooth(points, false)}L${x1 + step} ${bottom}L${x0} ${bottom}Z`;
}

/** A circle around all points, hardly larger than the smallest one. */
export function circleAround(points: readonly Pt[]): [x: number, y: number, radius: number] {
  const far = (x: number, y: number) =>
    points.reduce((best, p) => (Math.hypot(p[0] - x, p[1] - y) > Math.hypot(best[0] - x, best[1] - y) ? p : best));
  let [x, y] = points[0];
  // Steps towards the farthest point, smaller and smaller, end near the middle.
  for (let i = 1; i <= 200; i += 1) {
    const [fx, fy] = far(x, y);
    x += (fx - x) / (i + 1);
    y += (fy - y) / (i + 1);
  }
  const [fx, fy] = far(x, y);
  return [x, y, Math.hypot(fx - x, fy - y)];
}
