import sharp from 'sharp';
import type { Drawings, Piece } from './drawings';
import type { Output } from './output';
import { pack, type Sheet } from './pack';
import { digest } from './sources';
import { inTurn } from './turns';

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
      const key = digest(address, lookOf(address), `${sheet.width} ${sheet.height}`, content);
      const make = async () => encode(await paint(sheet, items, drawings), sheet, address);
      return output.put(address, key, () => inTurn(make));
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

/** Sheets of this name keep all their colours: soft light and skies that are stretched would show steps. */
export const smooth = 'smooth';

/** How a file is packed; part of its key. The world's flat colours fit into 256, which makes a third of the size. */
export const lookOf = (address: string): string =>
  /\.(jpg|webp)$/.test(address)
    ? address.slice(-3)
    : address.includes(smooth) || address.startsWith('effect/')
      ? 'all colours'
      : 'palette';

/** A picture file of the kind that its address names. */
export function encode(pixels: Buffer, { width, height }: { width: number; height: number }, address: string) {
  const picture = sharp(pixels, { raw: { width, height, channels: 4 } });
  if (address.endsWith('.jpg')) {
    return picture.flatten().jpeg({ quality: 90, chromaSubsampling: '4:4:4', mozjpeg: true }).toBuffer();
  }
  // The smallest, for the page around the game; hosts without a page needn't know the format.
  if (address.endsWith('.webp')) return picture.flatten().webp({ quality: 76, effort: 6 }).toBuffer();
  const few = lookOf(address) === 'palette';
  return picture.png(few ? { palette: true, quality: 90, effort: 7 } : { compressionLevel: 9 }).toBuffer();
}
