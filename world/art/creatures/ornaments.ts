import { light, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, leaf, move, n1, type Pt, pointAlong, rad, smooth, straight, tube, turn } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import type { Hide, Ornament, OrnamentShape } from './species';

/** An ornament's form, lying at 0, 0 and pointing to the right. */
interface Form {
  outline: readonly Pt[];
  corner?: number;
  /** Drawn inside it. */
  inside?: string;
}

const line = (from: Pt, to: Pt, width: number, colour: string) =>
  `<path d="M${n1(from[0])} ${n1(from[1])}L${n1(to[0])} ${n1(to[1])}" stroke="${colour}" stroke-width="${n1(width)}" stroke-linecap="round"/>`;

function flame(length: number, width: number, bend: number, colour: string): Form {
  const tongue = (scale: number): Pt[] => {
    const l = length * scale;
    const w = width * scale;
    const edge: Pt[] = [
      [0, -0.3 * w],
      [l * 0.22, -0.5 * w],
      [l * 0.5, -0.42 * w],
      [l * 0.76, -0.12 * w],
      [l, 0.06 * w],
      [l * 0.74, 0.24 * w],
      [l * 0.46, 0.5 * w],
      [l * 0.2, 0.48 * w],
      [0, 0.3 * w],
    ];
    return edge.map(([x, y]) => [x, y + bend * (x / length) ** 2 * length]);
  };
  const heart = plain(smooth(tongue(0.62)), light(colour, 2.2));
  return { outline: tongue(1), inside: heart };
}

function crystal(length: number, width: number, colour: string): Form {
  const w = width / 2;
  const upper: Pt[] = [
    [0, -w * 0.6],
    [length * 0.64, -w],
    [length, 0],
    [length * 0.2, 0],
  ];
  const facet = plain(straight(upper), light(colour, 2.4));
  const lower: Pt[] = [
    [length * 0.64, w],
    [0, w * 0.6],
  ];
  return { outline: [...upper.slice(0, 3), ...lower], corner: 3, inside: facet };
}

/** A round shape with a scalloped edge. */
export function cloud(rx: number, ry: number, lobes: number, depth = 0.22): Pt[] {
  return Array.from({ length: lobes * 7 }, (_, i): Pt => {
    const angle = (i / (lobes * 7)) * 360;
    const swell = 1.06 - depth + depth * Math.abs(Math.sin(rad((angle * lobes) / 2)));
    return [Math.cos(rad(angle)) * rx * swell, Math.sin(rad(angle)) * ry * swell];
  });
}

function swirl(length: number): Form {
  const spine = Array.from({ length: 17 }, (_, i): Pt => {
    const t = i / 16;
    const angle = rad(100 - 400 * t);
    const radius = length * (0.62 - 0.44 * t);
    return [length * 0.5 + Math.cos(angle) * radius, -length * 0.6 + Math.sin(angle) * radius];
  });
  return { outline: tube([[0, 0], ...spine], [length * 0.16, length * 0.16, length * 0.13, length * 0.07], 40) };
}

/** A hollow crest that bends back over its whole length. */
function pipe(length: number, width: number, _bend: number, colour: string): Form {
  const turned = -130;
  const radius = length / rad(turned);
  const spine = Array.from({ length: 9 }, (_, i): Pt => {
    const angle = rad((turned * i) / 8);
    return [Math.sin(angle) * radius, (1 - Math.cos(angle)) * radius];
  });
  const ring = (t: number) => {
    const [x, y] = pointAlong(spine, t);
    const across = rad(turned * t + 90);
    const reach = (side: number): Pt => [x + Math.cos(across) * width * side, y + Math.sin(across) * width * side];
    return line(reach(-0.6), reach(0.6), 4.4, light(colour, 2));
  };
  const w = width / 2;
  return { outline: tube(spine, [w * 1.2, w * 1.05, w * 0.9, w * 0.75], 24), inside: ring(0.5) + ring(0.72) };
}

/** A horn rolled up like an ammonite. */
function coil(length: number, _width: number, _bend: number, colour: string): Form {
  const r = length / 2;
  const ribs = Array.from({ length: 12 }, (_, i) => {
    const angle = rad(i * 30);
    return line(
      [r + Math.cos(angle) * r * 0.7, Math.sin(angle) * r * 0.7],
      [r + Math.cos(angle + 0.2) * r, Math.sin(angle + 0.2) * r],
      2.2,
      shade(colour, 0.9),
    );
  });
  const groove = lineOf(curl(r, 0, r * 0.66, 1.5, 60), shade(colour, 1.7), r * 0.18);
  return { outline: blob(r, 0, r, r, [[150, 0.14, 34]]), inside: ribs.join('') + groove };
}

function gem(length: number, width: number, colour: string): Form {
  const w = width / 2;
  const top: Pt[] = [
    [0, 0],
    [length * 0.42, -w],
    [length, 0],
  ];
  return {
    outline: [...top, [length * 0.42, w]],
    corner: 2.5,
    inside: plain(straight(top), light(colour, 2.5)),
  };
}

type FormOf = (length: number, width: number, bend: number, colour: string) => Form;

/** Usual width as a part of the length, and how the form is made. */
const forms: Record<OrnamentShape, [width: number, make: FormOf]> = {
  leaf: [
    0.52,
    (l, w, bend, c) => ({
      outline: leaf(0, 0, 0, l, w, bend, 0.75),
      inside: line([l * 0.2, 0], [l * 0.7, 0], 2.4, shade(c, 0.6)),
    }),
  ],
  plate: [
    0.74,
    (l, w, bend, c) => ({
      outline: leaf(0, 0, 0, l, w, bend, 0.42),
      inside: line([0, 0], [l * 0.62, 0], 2.4, light(c, 2)),
    }),
  ],
  horn: [
    0.42,
    (l, w, bend) => ({
      outline: tube(
        [
          [0, 0],
          [l * 0.5, 0],
          [l, bend * l],
        ],
        [w * 0.5, w * 0.36, 1.2],
      ),
    }),
  ],
  feather: [
    0.36,
    (l, w, bend, c) => ({
      outline: leaf(0, 0, 0, l, w, bend, 0.72),
      inside: line([0, 0], [l * 0.72, bend * l * 0.5], 2.6, light(c, 2)),
    }),
  ],
  fin: [
    0.6,
    (l, w, bend, c) => ({
      outline: leaf(0, 0, 0, l, w, bend, 0.8),
      inside: [-0.16, 0.16].map((side) => line([l * 0.12, 0], [l * 0.74, side * w * 1.6], 2.8, light(c, 1.8))).join(''),
    }),
  ],
  flame: [0.56, flame],
  crystal: [0.46, (l, w, _, c) => crystal(l, w, c)],
  puff: [0.9, (l, w) => ({ outline: move(cloud(l * 0.5, w * 0.5, 6), l * 0.42, 0) })],
  knob: [
    0.9,
    (l, w) => ({
      outline: tube(
        [
          [0, 0],
          [l * 0.5, 0],
          [l * 0.72, 0],
        ],
        [w * 0.36, w * 0.4, w * 0.5],
      ),
    }),
  ],
  club: [
    1.2,
    (l, w) => ({
      outline: blob(
        l * 0.3,
        0,
        l * 0.36,
        w * 0.4,
        [-90, 90].map((a) => [a, 0.16, 40] as const),
      ),
    }),
  ],
  pipe: [0.22, pipe],
  coil: [1, coil],
  swirl: [1, (l) => swirl(l)],
  gem: [0.7, (l, w, _, c) => gem(l, w, c)],
};

function colourOf(ornament: Ornament, hide: Hide): string {
  const horn = hide.horn ?? '#FFE9C4';
  const name = ornament.colour ?? (ornament.shape === 'horn' ? 'horn' : 'accent');
  return name === 'horn' ? horn : (hide[name] ?? hide.accent);
}

/** An ornament at a place; `grown` shrinks it on the young. */
export function drawOrnament(ornament: Ornament, hide: Hide, [x, y]: Pt, grown: number): Part {
  const [usualWidth, make] = forms[ornament.shape];
  const length = ornament.length * grown;
  const angle = ornament.angle ?? 0;
  const colour = colourOf(ornament, hide);
  const form = make(length, length * (ornament.width ?? usualWidth), ornament.bend ?? 0, colour);
  const inside = form.inside && `<g transform="translate(${n1(x)} ${n1(y)}) rotate(${n1(angle)})">${form.inside}</g>`;
  return {
    outline: move(turn(form.outline, angle), x, y),
    corner: form.corner,
    colour,
    inside,
    shadow: ornament.shape === 'swirl' ? undefined : [-length * 0.05 - 0.6, -length * 0.07 - 0.8],
    glow: hide.glow,
  };
}
