import { dice, leaf, n1, type Pt, pointAlong, rad, smooth, straight, valueAlong } from '../draw/shapes';
import { lineOf, oval, plain } from '../draw/svg';
import { type Anatomy, edgeAt, type Spine } from './anatomy';

const degreesOf = ([x, y]: Pt) => (Math.atan2(y, x) * 180) / Math.PI;
const wedge = (at: Pt, degrees: number, length: number, width: number, colour: string) =>
  plain(smooth(leaf(at[0], at[1], degrees, length, width, 0, 0.2)), colour);
const diamond = (x: number, y: number, r: number, colour: string) =>
  plain(
    straight([
      [x, y - r],
      [x + r * 0.66, y],
      [x, y + r],
      [x - r * 0.66, y],
    ]),
    colour,
  );

/** Marks on the back and flanks, to be clipped to the body. */
export function bodyMarks({ species, factors, body, height }: Anatomy): string {
  const { pattern, hide } = species;
  if (!pattern) return '';
  const { size = 1 } = pattern;
  const count = Math.max(1, Math.round(pattern.count * factors.marks));
  const roll = dice(species.id * 31 + 7);
  const along = (from: number, span: number, n: number) =>
    Array.from({ length: n }, (_, i) => edgeAt(body, from + (span * (i + 0.5)) / n));
  switch (pattern.kind) {
    case 'spots':
      return along(-168, 156, count * 2)
        .map(([x, y], i) => {
          const depth = i % 2 ? 0.58 : 0.86;
          const r = (i % 2 ? 5 : 8.5) * size * (0.8 + roll() * 0.4);
          return oval(x * depth, y * depth, r * 1.12, r, hide.mark);
        })
        .join('');
    case 'stripes':
      return along(-172, pattern.span ?? 118, count)
        .map(([x, y], i) => {
          const inward = degreesOf([x, y]) + 180 + (i - count / 2) * 3;
          return wedge([x * 1.12, y * 1.12], inward, height * (0.44 + 0.12 * (i % 2)), 13 * size, hide.mark);
        })
        .join('');
    case 'scales': {
      const r = 7.5 * size;
      const rows = [0, 1, 2, 3].map((row) => {
        const arcs = Array.from({ length: 11 }, (_, i) => {
          const x = (i - 5) * 2 * r + (row % 2) * r;
          return `M${n1(x - r)} ${n1(row * 11 * size - height * 0.5 + 3)}a${n1(r)} ${n1(r)} 0 0 0 ${n1(2 * r)} 0`;
        });
        return lineOf(arcs.join(''), hide.mark, 2.6, 1 - row * 0.2);
      });
      return rows.join('');
    }
    case 'diamonds':
      return along(-160, 130, count)
        .map(([x, y], i) => diamond(x * 0.7, y * 0.66, (i % 2 ? 6 : 9) * size, hide.mark))
        .join('');
  }
}

/** Marks along the upper side of a neck or tail. */
export function spineMarks({ species }: Anatomy, { points, radii }: Spine, from: number, to: number): string {
  const { pattern, hide } = species;
  if (!pattern) return '';
  return [0, 1, 2, 3]
    .map((i) => {
      const t = from + ((to - from) * (i + 0.5)) / 4;
      const [x, y] = pointAlong(points, t);
      const [ax, ay] = pointAlong(points, Math.max(0, t - 0.03));
      const [bx, by] = pointAlong(points, Math.min(1, t + 0.03));
      const r = valueAlong(radii, t);
      const degrees = degreesOf([bx - ax, by - ay]);
      const up = Math.cos(rad(degrees)) >= 0 ? -1 : 1;
      const nx = -Math.sin(rad(degrees)) * up;
      const ny = Math.cos(rad(degrees)) * up;
      if (pattern.kind === 'stripes') {
        const at: Pt = [x + nx * r * 1.2, y + ny * r * 1.2];
        return wedge(at, degreesOf([-nx, -ny]), r * 1.5, Math.min(11, r * 0.62), hide.mark);
      }
      if (pattern.kind === 'diamonds')
        return diamond(x + nx * r * 0.4, y + ny * r * 0.4, Math.min(7, r * 0.4), hide.mark);
      return oval(x + nx * r * 0.42, y + ny * r * 0.42, Math.min(6, r * 0.34), Math.min(6, r * 0.34), hide.mark);
    })
    .join('');
}

/** Marks on the crown of the head, whose radius is 40. */
export function headMarks({ species }: Anatomy): string {
  const { pattern, hide } = species;
  switch (pattern?.kind) {
    case 'spots':
      return oval(-14, -26, 7, 7, hide.mark) + oval(1, -33, 5, 5, hide.mark) + oval(-27, -13, 5, 5, hide.mark);
    case 'stripes':
      return [-128, -104, -78]
        .map((a) => wedge([Math.cos(rad(a)) * 44, Math.sin(rad(a)) * 42], a + 180, 20, 9, hide.mark))
        .join('');
    case 'diamonds':
      return diamond(-20, -18, 6, hide.mark) + diamond(-6, -27, 5, hide.mark);
    default:
      return '';
  }
}
