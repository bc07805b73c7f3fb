import { light, shade, tone } from './colour';
import { move, n1, type Pt, rad, rounded, smooth } from './shapes';

/** Six numbers of a 2D transform, as SVG's matrix() takes them. */
export type Matrix = readonly [number, number, number, number, number, number];
export const identity: Matrix = [1, 0, 0, 1, 0, 0];

/** A transform within another one. */
export function within([a, b, d, e, g, h]: Matrix, own: Matrix): Matrix {
  return [
    a * own[0] + d * own[1],
    b * own[0] + e * own[1],
    a * own[2] + d * own[3],
    b * own[2] + e * own[3],
    a * own[4] + d * own[5] + g,
    b * own[4] + e * own[5] + h,
  ];
}

/** A child's transform within its parent's: moved, then turned, then scaled. */
export function place(parent: Matrix, x: number, y: number, degrees = 0, scaleX = 1, scaleY = scaleX): Matrix {
  const c = Math.cos(rad(degrees));
  const s = Math.sin(rad(degrees));
  return within(parent, [c * scaleX, s * scaleX, -s * scaleY, c * scaleY, x, y]);
}

/** One lit part of a drawing: an outline with its colour, a crescent of shadow and one of light. */
export interface Part {
  /** Which moving part it belongs to, where that matters. */
  id?: string;
  outline: readonly Pt[];
  /** Straight edges with corners of this radius instead of a smooth outline. */
  corner?: number;
  colour: string;
  matrix?: Matrix;
  /** How far the outline moves to leave the crescents. */
  shadow?: Pt;
  light?: Pt;
  /** The crescents fade in along this line: they must not show at a joint. */
  fade?: readonly [number, number, number, number];
  /** SVG inside the outline, below the crescents. */
  inside?: string;
  /** SVG on top. */
  over?: string;
  /** An inner ink line of that strength, 0 to 1, where the part lies on others. */
  soft?: number;
  /** No ink line around it. */
  bare?: boolean;
  /** A ring of this colour outside the ink line. */
  glow?: string;
}

let lastId = 0;
/** An id for gradients and clips, unique among all pictures. */
export const nextId = (prefix = 'i') => `${prefix}${(lastId++).toString(36)}`;

/** Starts the ids anew, so that a picture's text never depends on what was drawn before it. */
export function resetIds(): void {
  lastId = 0;
}

const svgMatrix = (m: Matrix) => `matrix(${m.map((v) => Math.round(v * 1000) / 1000).join(' ')})`;
const pathOf = (part: Part, dx = 0, dy = 0) =>
  part.corner !== undefined ? rounded(move(part.outline, dx, dy), part.corner) : smooth(move(part.outline, dx, dy));

/** Everything but the outline moved by dx, dy: clipped to the part itself, this leaves a crescent. */
const allBut = (part: Part, [dx, dy]: Pt) => `M-2000-2000H2000V2000H-2000Z${pathOf(part, dx, dy)}`;

/** What a part moved by so much leaves free of itself. A shadow that fades in is not multiplied: it lies on the part as it is. */
function crescent(part: Part, by: Pt, colour: string, opacity: number, multiplied = false): string {
  let [defs, fill, style] = ['', colour, multiplied ? ' style="mix-blend-mode:multiply"' : ''];
  if (part.fade) {
    const id = nextId('f');
    const [x1, y1, x2, y2] = part.fade.map(n1);
    const stops = `<stop stop-color="${colour}" stop-opacity="0"/><stop offset="1" stop-color="${colour}"/>`;
    defs = `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops}</linearGradient>`;
    [fill, style] = [`url(#${id})`, ''];
  }
  return `${defs}<path d="${allBut(part, by)}" fill="${fill}" fill-rule="evenodd" fill-opacity="${opacity}"${style}/>`;
}

function drawColour(part: Part, line: number): string {
  const d = pathOf(part);
  let svg = '';
  if (part.soft) {
    svg += `<path d="${d}" fill="none" stroke="${tone.ink}" stroke-opacity="${part.soft}" stroke-width="${n1(line * 1.5)}" stroke-linejoin="round"/>`;
  }
  svg += `<path d="${d}" fill="${part.colour}"/>`;
  if (part.shadow || part.light || part.inside) {
    const clip = nextId('c');
    svg += `<clipPath id="${clip}"><path d="${d}"/></clipPath><g clip-path="url(#${clip})">${part.inside ?? ''}`;
    if (part.light) svg += crescent(part, part.light, light(part.colour, 1.3), 0.75);
    if (part.shadow) svg += crescent(part, part.shadow, shade(part.colour, 1.5), 0.5, true);
    svg += '</g>';
  }
  return svg + (part.over ?? '');
}

/** Every outline grown by so much, all in one colour. */
export function drawGrown(parts: readonly Part[], by: number, colour: string): string {
  return parts
    .map((part) => {
      const m = part.matrix ?? identity;
      const width = n1((by * 2) / Math.hypot(m[0], m[1]));
      return `<path transform="${svgMatrix(m)}" d="${pathOf(part)}" fill="${colour}" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round"/>`;
    })
    .join('');
}

/** How far a glow reaches beyond the outline, in line widths. */
export const glowReach = 4.4;

/** The glow below a group: two flat rings, since nothing is ever blurred. */
export function drawGlow(parts: readonly Part[], line: number): string {
  const colours = new Set(parts.flatMap((part) => part.glow ?? []));
  return [...colours]
    .map((colour) => {
      const shining = parts.filter((part) => part.glow === colour);
      const ring = (reach: number, opacity: number) =>
        `<g opacity="${opacity}">${drawGrown(shining, line * reach, colour)}</g>`;
      return ring(glowReach, 0.35) + ring(2.7, 0.6);
    })
    .join('');
}

/** The ink below a group: every outline grown by the line. */
export const drawInk = (parts: readonly Part[], line: number) =>
  drawGrown(
    parts.filter((part) => !part.bare),
    line,
    tone.ink,
  );

/** The colours of a group. */
export function drawColours(parts: readonly Part[], line: number): string {
  return parts
    .map((part) => {
      const m = part.matrix ?? identity;
      return `<g transform="${svgMatrix(m)}">${drawColour(part, line / Math.hypot(m[0], m[1]))}</g>`;
    })
    .join('');
}

/** Groups from back to front: first all ink of a group, then its colours, so that joints vanish and one line runs round it. */
export function drawGroups(groups: readonly (readonly Part[])[], line = 3.2): string {
  return groups.map((parts) => drawGlow(parts, line) + drawInk(parts, line) + drawColours(parts, line)).join('');
}
