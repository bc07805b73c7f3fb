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

/** A stretch of the ground line above which a sheet is still empty. */
interface Ledge {
  x: number;
  y: number;
  width: number;
}

/** Lays rectangles onto as few and as small sheets as it can. One that is larger than a sheet gets a sheet of its own. */
export function pack(sizes: readonly Size[], largest: number): Sheet[] {
  const sheets: Sheet[] = [];
  let open = sizes
    .map((_, item) => item)
    .sort((a, b) => sizes[b].height - sizes[a].height || sizes[b].width - sizes[a].width || a - b);
  const oversize = open.filter((item) => Math.max(sizes[item].width, sizes[item].height) > largest);
  for (const item of oversize) sheets.push({ ...size4(sizes[item]), places: [{ item, x: 0, y: 0 }] });
  open = open.filter((item) => !oversize.includes(item));
  while (open.length > 0) {
    const sheet = smallestSheet(sizes, open, largest);
    sheets.push(sheet);
    const placed = new Set(sheet.places.map((place) => place.item));
    open = open.filter((item) => !placed.has(item));
  }
  return sheets;
}

/** The smallest sheet that holds all that is open; when none does, the largest one as full as it gets. */
function smallestSheet(sizes: readonly Size[], open: number[], largest: number): Sheet {
  const area = open.reduce((sum, item) => sum + sizes[item].width * sizes[item].height, 0);
  const shapes: Size[] = [];
  for (let width = 64; width <= largest; width *= 2) {
    shapes.push({ width, height: width });
    if (width * 2 <= largest) shapes.push({ width, height: width * 2 }, { width: width * 2, height: width });
  }
  for (const shape of shapes) {
    if (shape.width * shape.height < area) continue;
    const places = fill(sizes, open, shape);
    if (places.length === open.length) return trimmed(sizes, places, shape.width);
  }
  return trimmed(sizes, fill(sizes, open, { width: largest, height: largest }), largest);
}

const up4 = (length: number) => Math.ceil(length / 4) * 4;
const size4 = ({ width, height }: Size): Size => ({ width: up4(width), height: up4(height) });

function trimmed(sizes: readonly Size[], places: Place[], width: number): Sheet {
  const bottom = Math.max(...places.map((place) => place.y + sizes[place.item].height));
  return { width, height: up4(bottom), places };
}

/** Puts each rectangle as low as it can lie on the ground line. */
function fill(sizes: readonly Size[], items: number[], sheet: Size): Place[] {
  const places: Place[] = [];
  let ground: Ledge[] = [{ x: 0, y: 0, width: sheet.width }];
  for (const item of items) {
    const { width, height } = sizes[item];
    let best: { x: number; y: number } | null = null;
    for (let i = 0; i < ground.length; i += 1) {
      const y = restingHeight(ground, i, width, sheet.width);
      if (y + height <= sheet.height && (!best || y < best.y)) best = { x: ground[i].x, y };
    }
    if (!best) continue;
    places.push({ item, ...best });
    ground = raise(ground, best.x, width, best.y + height);
  }
  return places;
}

/** How high something of that width lies when its left edge stands at a ledge; endless where it would stick out. */
function restingHeight(ground: Ledge[], first: number, width: number, sheetWidth: number): number {
  const right = ground[first].x + width;
  if (right > sheetWidth) return Number.POSITIVE_INFINITY;
  let y = 0;
  for (let i = first; i < ground.length && ground[i].x < right; i += 1) y = Math.max(y, ground[i].y);
  return y;
}

function raise(ground: Ledge[], x: number, width: number, y: number): Ledge[] {
  const right = x + width;
  const next: Ledge[] = [];
  let inserted = false;
  for (const ledge of ground) {
    const end = ledge.x + ledge.width;
    if (ledge.x < x) next.push({ ...ledge, width: Math.min(end, x) - ledge.x });
    if (!inserted && end > x) {
      next.push({ x, y, width });
      inserted = true;
    }
    if (end > right) next.push({ x: Math.max(ledge.x, right), y: ledge.y, width: end - Math.max(ledge.x, right) });
  }
  return next;
}
