import type { Drawings, Piece } from './drawings';
import type { Output } from './output';
import { pack, type Sheet } from './pack';
import { putPicture } from './pictureFile';

/** Pixels around each piece that repeat its edge, so that scaled pictures don't show their neighbours. */
const border = 1;
const largestSheet = 1024;
const largestSingle = 4096;

export interface AtlasOptions {
  /** Address of a sheet by its number. */
  address: (sheet: number) => string;
  /** All on one sheet, because the game asks for only one file. */
  single?: boolean;
}

export type AtlasPlace = [sheet: number, x: number, y: number];

/** Lays pieces out on sheets, neighbours together, writes these, and says where each piece lies, by its key. */
export async function makeAtlas(
  pieces: readonly Piece[],
  drawings: Drawings,
  output: Output,
  options: AtlasOptions,
): Promise<{ sheets: { url: string; size: [number, number] }[]; places: Map<string, AtlasPlace> }> {
  const items = [...new Map(pieces.map((piece) => [piece.key, piece])).values()];
  const sizes = items.map(({ width, height }) => ({ width: width + 2 * border, height: height + 2 * border }));
  const sheets = pack(sizes, options.single ? largestSingle : largestSheet);
  const places = new Map<string, AtlasPlace>();
  await Promise.all(
    sheets.map((sheet, number) => {
      for (const { item, x, y } of sheet.places) places.set(items[item].key, [number, x + border, y + border]);
      const address = options.address(number);
      const content = sheet.places.map(({ item, x, y }) => `${items[item].key} ${x} ${y}`).join();
      return putPicture(address, sheet, content, () => paint(sheet, items, drawings), output);
    }),
  );
  const named = sheets.map(({ width, height }, number) => ({
    url: options.address(number),
    size: [width, height] as [number, number],
  }));
  return { sheets: named, places };
}

async function paint(sheet: Sheet, items: Piece[], drawings: Drawings): Promise<Buffer> {
  const canvas = Buffer.alloc(sheet.width * sheet.height * 4);
  const target = wholePixels(canvas);
  for (const { item, x, y } of sheet.places) {
    const { width, height } = items[item];
    const pixels = wholePixels(await drawings.pixels(items[item]));
    for (let row = -border; row < height + border; row += 1) {
      const from = Math.min(Math.max(row, 0), height - 1) * width;
      const to = (y + border + row) * sheet.width + x + border;
      target.set(pixels.subarray(from, from + width), to);
      target[to - 1] = pixels[from];
      target[to + width] = pixels[from + width - 1];
    }
  }
  return canvas;
}

/** The same bytes, a number for each pixel. */
const wholePixels = ({ buffer, byteOffset, length }: Buffer) => new Uint32Array(buffer, byteOffset, length / 4);
