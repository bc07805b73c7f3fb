import { pictures } from '../host/pictures';
import {
  DOMAdapter,
  ExtensionType,
  type GLTextureUploader,
  type ICanvas,
  type ICanvasRenderingContext2D,
  TextureSource,
} from '../pixi';

type GlTexture = Parameters<GLTextureUploader['upload']>[1];
type Card = Parameters<GLTextureUploader['upload']>[2];

/** Where a letter lies in its sheet. */
interface Place {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where letters are drawn before they go to the graphics card. */
let canvas: ICanvas | null = null;

/**
 * A texture that is filled from left to right, row by row. Only what is new goes to the graphics card: for a single letter,
 * a whole sheet would cost a phone a frame. A card that has lost the sheet has all of it drawn anew.
 */
export class LetterSheet<Letter extends Place> extends TextureSource {
  override uploadMethodId = 'letters';
  private readonly _letters: Letter[] = [];
  /** How many letters the card has. */
  private _sent = 0;
  private _isBlank = true;

  /** `_draw` draws a letter in the sheet's own space. */
  constructor(
    size: number,
    private readonly _draw: (context: ICanvasRenderingContext2D, letter: Letter) => void,
  ) {
    super({ width: size, height: size });
  }

  get letters(): readonly Letter[] {
    return this._letters;
  }

  add(letter: Letter): void {
    this._letters.push(letter);
  }

  clear(): void {
    this._letters.length = 0;
    this._sent = 0;
    this._isBlank = true;
  }

  /** Hands what is new to the graphics card. */
  bringUp(): void {
    if (this._sent === this._letters.length) return;
    // It makes a place for a new sheet, which is filled with that.
    pictures.prepare(this);
    if (this._sent < this._letters.length) this.update();
  }

  _upload(glTexture: GlTexture, gl: Card): void {
    const { target, internalFormat, format, type } = glTexture;
    const { pixelWidth: size } = this;
    if (this._isBlank || glTexture.width !== size) {
      gl.texImage2D(target, 0, internalFormat, size, size, 0, format, type, null);
      glTexture.width = glTexture.height = size;
      this._isBlank = false;
      this._sent = 0;
    }
    while (this._sent < this._letters.length) {
      const row = this._nextRow();
      gl.texSubImage2D(target, 0, row[0].x, row[0].y, format, type, this._paint(row) as TexImageSource);
      this._sent += row.length;
    }
  }

  /** The next letters that stand side by side. */
  private _nextRow(): Letter[] {
    const letters = this._letters.slice(this._sent);
    const end = letters.findIndex(({ y }) => y !== letters[0].y);
    return end < 0 ? letters : letters.slice(0, end);
  }

  private _paint(row: Letter[]): ICanvas {
    const [{ x, y }] = row;
    const last = row.at(-1)!;
    canvas ??= DOMAdapter.get().createCanvas();
    // A new size also empties it.
    canvas.width = last.x + last.width - x;
    canvas.height = Math.max(...row.map(({ height }) => height));
    // Otherwise the graphics card would draw it, and a place there is slow to get for each new size.
    const context = canvas.getContext('2d', { willReadFrequently: true }) as ICanvasRenderingContext2D;
    context.translate(-x, -y);
    for (const letter of row) this._draw(context, letter);
    return canvas;
  }
}

/** Teaches pixi how these sheets get to the graphics card. */
export const letterUploader = {
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'letters' },
  id: 'letters',
  upload: (source, glTexture, gl) => (source as LetterSheet<never>)._upload(glTexture, gl),
} satisfies GLTextureUploader & { extension: object };
