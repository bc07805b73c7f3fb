export type FillMethod = 'right' | 'left' | 'up' | 'down' | 'ring';

/** Triangles in stage units, with the places of their corners in the picture, 0 to 1. */
export interface Shape {
  positions: Float32Array;
  uvs: Float32Array;
  indices: Uint32Array;
}

/** Lines across a picture: where they are drawn, and where in the picture they come from. */
interface Cut {
  at: number;
  from: number;
}

export interface FillOptions {
  width: number;
  height: number;
  /** Borders that keep their size: left, top, right, bottom, in stage units, and the picture's own size. */
  nine?: readonly [number, number, number, number];
  ownWidth: number;
  ownHeight: number;
  method: FillMethod | null;
  /** 0 to 1 of the picture. */
  amount: number;
}

/** The part of a picture that a fill leaves, its borders unstretched. A ring runs clockwise from the top. */
export function fillShape(options: FillOptions): Shape {
  const { width, height, nine = [0, 0, 0, 0], ownWidth, ownHeight, method, amount } = options;
  if (method === 'ring' && amount < 1) return ringShape(width, height, amount);
  const [left, top, right, bottom] = nine;
  // Too small for its borders: they shrink as they are, so that corners stay round.
  const part = Math.min(1, width / (left + right || 1), height / (top + bottom || 1));
  let across = cuts(width, ownWidth, left, right, part);
  let down = cuts(height, ownHeight, top, bottom, part);
  if (method === 'right') across = between(across, 0, width * amount);
  if (method === 'left') across = between(across, width * (1 - amount), width);
  if (method === 'down') down = between(down, 0, height * amount);
  if (method === 'up') down = between(down, height * (1 - amount), height);
  return gridShape(across, down);
}

function cuts(size: number, ownSize: number, before: number, after: number, part: number): Cut[] {
  const ends = [
    { at: 0, from: 0 },
    { at: size, from: 1 },
  ];
  if (!before && !after) return ends;
  const inner = [
    { at: before * part, from: before / ownSize },
    { at: size - after * part, from: 1 - after / ownSize },
  ];
  return [ends[0], ...inner, ends[1]];
}

/** The same lines, cut off at both sides. */
function between(lines: Cut[], start: number, end: number): Cut[] {
  const fromAt = (at: number) => {
    const i = Math.max(
      1,
      lines.findIndex((line) => line.at >= at),
    );
    const [a, b] = [lines[i - 1], lines[i]];
    return b.at > a.at ? a.from + ((b.from - a.from) * (at - a.at)) / (b.at - a.at) : a.from;
  };
  const inside = lines.filter((line) => line.at > start && line.at < end);
  return [{ at: start, from: fromAt(start) }, ...inside, { at: end, from: fromAt(end) }];
}

function gridShape(across: Cut[], down: Cut[]): Shape {
  const positions: number[] = [];
  const uvs: number[] = [];
  for (const y of down) {
    for (const x of across) {
      positions.push(x.at, y.at);
      uvs.push(x.from, y.from);
    }
  }
  const indices = gridIndices(across.length - 1, down.length - 1);
  return { positions: new Float32Array(positions), uvs: new Float32Array(uvs), indices };
}

/** There are few kinds of grids and thousands of pictures, which share them. */
const grids = new Map<string, Uint32Array>();

function gridIndices(columns: number, rows: number): Uint32Array {
  const key = `${columns} ${rows}`;
  const known = grids.get(key);
  if (known) return known;
  const indices: number[] = [];
  const row = columns + 1;
  for (let y = 0; y < rows; y += 1) {
    for (let x = 0; x < columns; x += 1) {
      const corner = y * row + x;
      indices.push(corner, corner + 1, corner + row, corner + 1, corner + row + 1, corner + row);
    }
  }
  const grid = new Uint32Array(indices);
  grids.set(key, grid);
  return grid;
}

function ringShape(width: number, height: number, amount: number): Shape {
  const end = Math.max(0, amount) * 2 * Math.PI;
  const corner = Math.atan2(width, height);
  const corners = [corner, Math.PI - corner, Math.PI + corner, 2 * Math.PI - corner];
  const positions = [width / 2, height / 2];
  for (const angle of [0, ...corners.filter((one) => one < end), end]) {
    const x = Math.sin(angle);
    const y = -Math.cos(angle);
    const toEdge = Math.min(width / 2 / Math.abs(x), height / 2 / Math.abs(y));
    positions.push(width / 2 + x * toEdge, height / 2 + y * toEdge);
  }
  const uvs = positions.map((at, i) => at / (i % 2 ? height : width));
  const indices: number[] = [];
  for (let i = 2; i < positions.length / 2; i += 1) indices.push(0, i - 1, i);
  return { positions: new Float32Array(positions), uvs: new Float32Array(uvs), indices: new Uint32Array(indices) };
}
