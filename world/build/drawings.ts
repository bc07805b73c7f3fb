import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { deflate, inflate } from 'node:zlib';
import sharp from 'sharp';
import { resetIds } from '../art/draw/parts';
import type { Picture } from '../format/picture';
import { readJson, writeWhole } from './output';
import { digest } from './sources';
import { inTurn } from './turns';

sharp.cache(false);
// Many pictures at a time, each on one core.
sharp.concurrency(1);

/** A drawn picture, its empty edges cut off where that's allowed. Lengths are pixels. */
export interface Piece {
  key: string;
  width: number;
  height: number;
  /** Where it lies within the whole picture. */
  left: number;
  top: number;
  /** At which sides the drawing is larger than its box. */
  over?: string;
}

/** Lies beside the packed pixels of each piece and says how large they are. */
const index = 'pieces.json';

/** Landscapes go on beyond the screen. */
const mayGoOn = ({ width, large, goesOn }: Picture) => Boolean(goesOn || large || width >= 720);

/** Empty pixels drawn around a picture, to see whether it fits into its box. */
const around = (density: number) => Math.ceil(2 * density);

const checks = (width: number, height: number) =>
  `<pattern id="c" width="24" height="24" patternUnits="userSpaceOnUse"><path d="M0 0H24V24H0Z" fill="#FF00E6"/>` +
  `<path d="M0 0H12V24H24V12H0Z" fill="#1A001A"/></pattern><path d="M0 0H${width}V${height}H0Z" fill="url(#c)"/>`;

/** Stands where a picture is missing; nobody takes it for art. */
export const placeholder = (name: string, width = 96, height = 96): Picture => ({
  name,
  width,
  height,
  draw: () => checks(width, height),
});

/**
 * Keys of what was drawn before, by density and cut, for a process that builds the world again and again: to write the
 * SVG of every picture just to compare it takes seconds. A picture never changes; an edited source makes a new one.
 */
const knownKeys = new WeakMap<Picture, Record<string, string>>();

/** Draws the world's pictures, each only once as long as its drawing stays the same. */
export class Drawings {
  /** What could not be drawn, and why. */
  readonly faults: string[] = [];
  wanted = 0;
  drawn = 0;
  private readonly _known: Record<string, Omit<Piece, 'key'>>;
  private readonly _pieces = new Map<string, Promise<Piece>>();

  constructor(private readonly _folder: string) {
    mkdirSync(_folder, { recursive: true });
    this._known = readJson(join(_folder, index), {});
  }

  async draw(picture: Picture, density: number, cut: boolean): Promise<Piece> {
    const key = knownKeys.get(picture)?.[`${density} ${cut}`] ?? '';
    const place = this._known[key];
    if (place) {
      const same = { key, ...place };
      this._pieces.set(key, Promise.resolve(same));
      return same;
    }
    this.wanted += 1;
    const piece = await inTurn(() => this._drawAnew(picture, density, cut));
    this.drawn += 1;
    return piece;
  }

  private _drawAnew(picture: Picture, density: number, cut: boolean): Promise<Piece> {
    const instead = (error: unknown) => {
      this.faults.push(`picture "${picture.name}" can't be drawn: ${(error as Error).message}`);
      return this._drawAnew(placeholder(picture.name, picture.width, picture.height), density, cut);
    };
    let svg: string;
    try {
      svg = svgOf(picture, density);
    } catch (error) {
      return instead(error);
    }
    const key = digest(svg, String(cut));
    if (svg.includes('<text')) {
      this.faults.push(`picture "${picture.name}" draws a text, which no two machines do alike`);
    } else {
      knownKeys.set(picture, { ...knownKeys.get(picture), [`${density} ${cut}`]: key });
    }
    let piece = this._pieces.get(key);
    if (!piece) {
      piece = this._render(key, svg, cut, around(density)).then((drawn) => {
        if (drawn.over && !mayGoOn(picture)) {
          this.faults.push(`picture "${picture.name}" is larger than its box: ${drawn.over}`);
        }
        return drawn;
      }, instead);
      this._pieces.set(key, piece);
    }
    return piece;
  }

  /** Red, green, blue and alpha of every pixel of a piece. */
  async pixels(piece: Piece): Promise<Buffer> {
    return promisify(inflate)(readFileSync(this._fileOf(piece.key)));
  }

  /** Remembers the pieces of this build and drops the others. */
  async save(): Promise<void> {
    const kept: typeof this._known = {};
    for (const { key, ...place } of await Promise.all(this._pieces.values())) kept[key] = place;
    writeWhole(join(this._folder, index), JSON.stringify(kept));
    for (const file of readdirSync(this._folder)) {
      if (file !== index && !(file in kept)) rmSync(join(this._folder, file));
    }
  }

  private _fileOf(key: string): string {
    return join(this._folder, key);
  }

  private async _render(key: string, svg: string, cut: boolean, margin: number): Promise<Piece> {
    const place = this._known[key];
    if (place) return { key, ...place };
    const { data, info } = await sharp(Buffer.from(svg)).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
    const whole = { left: margin, top: margin, width: info.width - 2 * margin, height: info.height - 2 * margin };
    const { left, top, width, height } = cut ? visibleBox(data, info.width, whole) : whole;
    const over = sidesOver(data, info.width, info.height, margin);
    for (let y = 0; y < height; y += 1) {
      const start = ((top + y) * info.width + left) * 4;
      data.copyWithin(y * width * 4, start, start + width * 4);
    }
    writeFileSync(this._fileOf(key), await promisify(deflate)(data.subarray(0, width * height * 4), { level: 1 }));
    return { key, left: left - margin, top: top - margin, width, height, ...(over && { over }) };
  }
}

function svgOf(picture: Picture, density: number): string {
  resetIds();
  const margin = around(density);
  const width = Math.ceil(picture.width * density) + 2 * margin;
  const height = Math.ceil(picture.height * density) + 2 * margin;
  const view = `${-margin / density} ${-margin / density} ${width / density} ${height / density}`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view}">${picture.draw()}</svg>`;
}

/** The sides at which more than a hair of the drawing reaches into the margin. */
function sidesOver(pixels: Buffer, width: number, height: number, margin: number): string {
  const [right, bottom] = [width - 1, height - 1];
  const count = (length: number, at: (i: number) => number) =>
    Array.from({ length: length - 2 * margin }, (_, i) => pixels[at(i + margin) * 4 + 3]).filter((alpha) => alpha > 110)
      .length;
  const sides = {
    left: count(height, (y) => y * width),
    top: count(width, (x) => x),
    right: count(height, (y) => y * width + right),
    bottom: count(width, (x) => bottom * width + x),
  };
  const over = Object.entries(sides).filter(([, pixels]) => pixels > margin);
  return over.map(([side]) => side).join(', ');
}

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The box around everything that shows, with one empty pixel around it where there is one. */
function visibleBox(pixels: Buffer, row: number, whole: Box): Box {
  const [wholeRight, wholeBottom] = [whole.left + whole.width, whole.top + whole.height];
  let [left, top, right, bottom] = [wholeRight, wholeBottom, -1, -1];
  for (let y = whole.top; y < wholeBottom; y += 1) {
    for (let x = whole.left; x < wholeRight; x += 1) {
      if (pixels[(y * row + x) * 4 + 3] === 0) continue;
      if (x < left) left = x;
      if (x > right) right = x;
      if (y < top) top = y;
      bottom = y;
    }
  }
  if (right < 0) return { left: whole.left, top: whole.top, width: 1, height: 1 };
  left = Math.max(whole.left, left - 1);
  top = Math.max(whole.top, top - 1);
  return { left, top, width: Math.min(wholeRight, right + 2) - left, height: Math.min(wholeBottom, bottom + 2) - top };
}
