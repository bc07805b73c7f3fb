export interface Size {
  width: number;
  height: number;
}

export interface Place {
  /** Index of the size that was given. */
  item: number;
  x: number;
  y: number;
}

export interface Sheet extends Size {
  places: Place[];
}

interface Box extends Size {
  x: number;
  y: number;
}

/**
 * Lays rectangles onto as few and as small sheets as it can, and neighbours in the list on the same one. One that is larger than
 * a sheet gets a sheet of its own.
 */
export function pack(sizes: readonly Size[], largest: number): Sheet[] {
  const isOversize = ({ width, height }: Size) => Math.max(width, height) > largest;
  const all = sizes.map((_, item) => item);
  const sheets: Sheet[] = all
    .filter((item) => isOversize(sizes[item]))
    .map((item) => ({ ...size4(sizes[item]), places: [{ item, x: 0, y: 0 }] }));
  let open = all.filter((item) => !isOversize(sizes[item]));
  while (open.length > 0) {
    const sheet = smallestSheet(sizes, nextOf(open, sizes, largest), largest);
    sheets.push(sheet);
    const placed = new Set(sheet.places.map((place) => place.item));
    open = open.filter((item) => !placed.has(item));
  }
  return sheets;
}

const areaOf = ({ width, height }: Size) => width * height;

/** Some more than a sheet holds, so that small ones fill its gaps. */
const plenty = 1.05;

/** What the next sheet is filled with: the first of the list, the highest before the others. */
function nextOf(open: readonly number[], sizes: readonly Size[], largest: number): number[] {
  let area = 0;
  const end = open.findIndex((item) => (area += areaOf(sizes[item])) > plenty * largest * largest);
  return open
    .slice(0, end < 0 ? undefined : end)
    .sort((a, b) => sizes[b].height - sizes[a].height || sizes[b].width - sizes[a].width || a - b);
}

/** The smallest sheet that holds all that is open; when none does, the largest one as full as it gets. */
function smallestSheet(sizes: readonly Size[], open: number[], largest: number): Sheet {
  const area = open.reduce((sum, item) => sum + areaOf(sizes[item]), 0);
  const shapes: Size[] = [];
  for (let width = 64; width <= largest; width *= 2) {
    shapes.push({ width, height: width });
    if (width * 2 <= largest) shapes.push({ width, height: width * 2 }, { width: width * 2, height: width });
  }
  for (const shape of shapes) {
    if (areaOf(shape) < area) continue;
    const places = fill(sizes, open, shape);
    if (places.length === open.length) return trimmed(sizes, places);
  }
  return trimmed(sizes, fill(sizes, open, { width: largest, height: largest }));
}

const up4 = (length: number) => Math.ceil(length / 4) * 4;
const size4 = ({ width, height }: Size): Size => ({ width: up4(width), height: up4(height) });

function trimmed(sizes: readonly Size[], places: Place[]): Sheet {
  const right = Math.max(...places.map((place) => place.x + sizes[place.item].width));
  const bottom = Math.max(...places.map((place) => place.y + sizes[place.item].height));
  return { ...size4({ width: right, height: bottom }), places };
}

/** Puts each rectangle into the free space that it leaves the least of, on its tighter side. */
function fill(sizes: readonly Size[], items: number[], sheet: Size): Place[] {
  const places: Place[] = [];
  let free: Box[] = [{ x: 0, y: 0, ...sheet }];
  for (const item of items) {
    const { width, height } = sizes[item];
    let best: Box | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const space of free) {
      const left = Math.min(space.width - width, space.height - height);
      if (left < 0 || left > least || (left === least && best && best.y <= space.y)) continue;
      best = space;
      least = left;
    }
    if (!best) continue;
    const { x, y } = best;
    places.push({ item, x, y });
    free = takeOut({ x, y, width, height }, free);
  }
  return places;
}

/** What remains free: the largest boxes that don't touch the taken one; they may overlap each other. */
function takeOut(taken: Box, free: Box[]): Box[] {
  const right = taken.x + taken.width;
  const bottom = taken.y + taken.height;
  const kept: Box[] = [];
  const cut: Box[] = [];
  for (const space of free) {
    const { x, y, width, height } = space;
    if (x >= right || y >= bottom || x + width <= taken.x || y + height <= taken.y) {
      kept.push(space);
      continue;
    }
    if (taken.x > x) cut.push({ x, y, width: taken.x - x, height });
    if (taken.y > y) cut.push({ x, y, width, height: taken.y - y });
    if (right < x + width) cut.push({ x: right, y, width: x + width - right, height });
    if (bottom < y + height) cut.push({ x, y: bottom, width, height: y + height - bottom });
  }
  const holds = (outer: Box, inner: Box) =>
    outer.x <= inner.x &&
    outer.y <= inner.y &&
    outer.x + outer.width >= inner.x + inner.width &&
    outer.y + outer.height >= inner.y + inner.height;
  const needed = cut.filter(
    (box, i) =>
      !kept.some((other) => holds(other, box)) &&
      !cut.some((other, j) => j !== i && holds(other, box) && (j < i || !holds(box, other))),
  );
  return [...kept, ...needed];
}
