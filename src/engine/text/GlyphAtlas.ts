import { fontFiles } from '../host/fontFiles';
import { DOMAdapter, type ICanvasRenderingContext2D, Texture } from '../pixi';
import { LetterSheet } from './LetterSheet';

const pageSize = 1024;
/** Letters larger than this are drawn so and enlarged. */
export const largestLetter = 160;

/** How letters are drawn, in white: one look for the face of a text, another for the thick line below it. */
export interface GlyphLook {
  /** As a canvas wants it, in pixels of the page. */
  font: string;
  /** Width of the line around the letters. */
  line: number;
  /** How much wider a letter wants it; depends on nothing but the font. */
  swell?: (character: string) => number;
}

/** A letter's place in a page, and where that place lies from the point on the baseline at which the letter begins. */
export interface Glyph {
  character: string;
  alphabet: Alphabet;
  page: GlyphPage;
  x: number;
  y: number;
  width: number;
  height: number;
  left: number;
  top: number;
}

/** The room that a letter takes. */
type Box = Pick<Glyph, 'width' | 'height' | 'left' | 'top'>;

/** The letters of one look that have been drawn; null for those that leave no mark. */
interface Alphabet {
  look: GlyphLook;
  letters: Map<string, Glyph | null>;
}

/** A picture full of letters that many texts share. It is emptied when it is needed anew and no text uses it. */
export class GlyphPage {
  /** Texts that show letters of this page. */
  users = 0;
  private readonly _sheet = new LetterSheet(pageSize, drawGlyph);
  readonly texture = new Texture({ source: this._sheet });
  private _x = 0;
  private _y = 0;
  private _rowHeight = 0;

  /** Finds room and draws the letter there; null when the page is full. */
  draw(character: string, alphabet: Alphabet, box: Box): Glyph | null {
    if (this._x + box.width > pageSize) {
      this._x = 0;
      this._y += this._rowHeight;
      this._rowHeight = 0;
    }
    if (this._y + box.height > pageSize) return null;
    const glyph = { ...box, character, alphabet, page: this, x: this._x, y: this._y };
    this._x += box.width;
    this._rowHeight = Math.max(this._rowHeight, box.height);
    this._sheet.add(glyph);
    alphabet.letters.set(character, glyph);
    return glyph;
  }

  clear(): void {
    for (const { alphabet, character } of this._sheet.letters) alphabet.letters.delete(character);
    this._sheet.clear();
    this._x = this._y = this._rowHeight = 0;
  }

  /** Hands new letters to the graphics memory. */
  upload(): void {
    this._sheet.bringUp();
  }
}

function drawGlyph(context: ICanvasRenderingContext2D, { character, alphabet, x, y, left, top }: Glyph): void {
  const { look } = alphabet;
  const line = lineOf(character, look);
  context.fillStyle = context.strokeStyle = 'white';
  context.lineWidth = line;
  context.lineJoin = 'round';
  context.font = fontFiles.fontFor(look.font, character);
  if (line) context.strokeText(character, x - left, y - top);
  // The face of a text lies on what its outline would fill.
  if (!look.line) context.fillText(character, x - left, y - top);
}

const lineOf = (character: string, { line, swell }: GlyphLook) => line + (swell?.(character) ?? 0);

/** How far a letter reaches from the point on the baseline at which it begins. */
interface Extent {
  before: number;
  after: number;
  above: number;
  below: number;
}

/** Room for any letter, where the host tells only how wide it is, or not even that. */
function usualExtent(character: string, font: string, width?: number): Extent {
  const em = Number(/([\d.]+)px/.exec(font)![1]);
  if (!character.trim()) return { before: 0, after: 0, above: 0, below: 0 };
  // Figures fill this much; their middle is asked for, too.
  if (/\d/.test(character))
    return { before: em * 0.1, after: (width ?? em) + em * 0.1, above: em * 0.8, below: em * 0.1 };
  return { before: em * 0.1, after: (width ?? em) + em * 0.1, above: em * 0.95, below: em * 0.3 };
}

/** All letters that texts show, each drawn once for its look. */
export class GlyphAtlas {
  private readonly _pages: GlyphPage[] = [];
  private _alphabets = new Map<string, Alphabet>();
  private _ruler: ICanvasRenderingContext2D | null = null;
  /** By font and letter: each letter comes in several looks. */
  private readonly _extents = new Map<string, Extent>();

  /** To be handed to `find`; the same for all equal looks. */
  alphabetOf(look: GlyphLook): Alphabet {
    const key = `${look.font}|${look.line}|${Boolean(look.swell)}`;
    let alphabet = this._alphabets.get(key);
    if (!alphabet) this._alphabets.set(key, (alphabet = { look, letters: new Map() }));
    return alphabet;
  }

  /** The letter in its look; null for one that leaves no mark, such as a blank. */
  find(character: string, alphabet: Alphabet): Glyph | null {
    const { look, letters } = alphabet;
    const known = letters.get(character);
    if (known !== undefined) return known;
    const box = this._measure(character, look);
    if (!box) {
      letters.set(character, null);
      return null;
    }
    for (let page = this._pages.at(-1); page; page = this._emptyPage()) {
      const glyph = page.draw(character, alphabet, box);
      if (glyph) return glyph;
    }
    this._pages.push(new GlyphPage());
    return this.find(character, alphabet);
  }

  /** How far above the baseline the middle of a font's figures lies. */
  centreOf(font: string): number {
    const { above, below } = this._extentOf('8', font);
    return (above - below) / 2;
  }

  upload(): void {
    for (const page of this._pages) page.upload();
  }

  /** Draws every letter anew from now on. What texts show stays until they are painted again. */
  forget(): void {
    this._alphabets = new Map();
    this._extents.clear();
  }

  /** Moves a page that nobody uses to the end, emptied. */
  private _emptyPage(): GlyphPage | undefined {
    const at = this._pages.findIndex((page) => !page.users);
    if (at < 0) return undefined;
    const [page] = this._pages.splice(at, 1);
    page.clear();
    this._pages.push(page);
    return page;
  }

  private _measure(character: string, look: GlyphLook): Box | null {
    const size = this._extentOf(character, look.font);
    // One pixel more on each side, so that neighbours never show at the edges of an enlarged letter.
    const margin = lineOf(character, look) / 2 + 1;
    const left = Math.floor(-size.before - margin);
    const top = Math.floor(-size.above - margin);
    const width = Math.ceil(size.after + margin) - left;
    const height = Math.ceil(size.below + margin) - top;
    const empty = size.after + size.before <= 0;
    return empty ? null : { left, top, width: Math.min(width, pageSize), height: Math.min(height, pageSize) };
  }

  private _extentOf(character: string, font: string): Extent {
    const key = `${font}|${character}`;
    let extent = this._extents.get(key);
    if (!extent) this._extents.set(key, (extent = this._measureExtent(character, font)));
    return extent;
  }

  private _measureExtent(character: string, font: string): Extent {
    this._ruler ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as ICanvasRenderingContext2D;
    this._ruler.font = fontFiles.fontFor(font, character);
    const size = this._ruler.measureText(character);
    if (size?.actualBoundingBoxAscent === undefined) return usualExtent(character, font, size?.width);
    return {
      before: size.actualBoundingBoxLeft,
      after: size.actualBoundingBoxRight,
      above: size.actualBoundingBoxAscent,
      below: size.actualBoundingBoxDescent,
    };
  }
}
