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
type Draw = (context: ICanvasRenderingContext2D) => void;

/** Letters side by side that go to the graphics card together. */
interface Strip {
  x: number;
  y: number;
  width: number;
  height: number;
  letters: Draw[];
}

/** Where strips are drawn, one after the other. */
let canvas: ICanvas | null = null;

/**
 * A texture that is filled from left to right, row by row. Only what is new goes to the graphics card: for a single letter,
 * a whole sheet would cost a phone a frame. A card that has lost the sheet has all of it drawn anew.
 */
export class LetterSheet extends TextureSource {
  override uploadMethodId = 'letters';
  private _strips: Strip[] = [];
  /** How many strips the card has. */
  private _sent = 0;
  private _isBlank = true;

  constructor(size: number) {
    super({ width: size, height: size });
  }

  /** Room for one more letter, drawn in the sheet's own space. */
  add(x: number, y: number, width: number, height: number, draw: Draw): void {
    let strip = this._strips.at(-1);
    if (!strip || this._strips.length === this._sent || strip.y !== y) {
      this._strips.push((strip = { x, y, width: 0, height: 0, letters: [] }));
    }
    strip.width += width;
    strip.height = Math.max(strip.height, height);
    strip.letters.push(draw);
  }

  clear(): void {
    this._strips = [];
    this._sent = 0;
    this._isBlank = true;
  }

  /** Hands what is new to the graphics card. */
  bringUp(): void {
    if (this._sent === this._strips.length) return;
    // It makes a place for a new sheet, which is filled with that.
    pictures.prepare(this);
    if (this._sent < this._strips.length) this.update();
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
    for (; this._sent < this._strips.length; this._sent += 1) {
      const strip = this._strips[this._sent];
      gl.texSubImage2D(target, 0, strip.x, strip.y, format, type, paint(strip) as TexImageSource);
    }
  }
}

function paint({ x, y, width, height, letters }: Strip): ICanvas {
  canvas ??= DOMAdapter.get().createCanvas();
  // A new size also empties it.
  canvas.width = width;
  canvas.height = height;
  // Otherwise the graphics card would draw it, and a place there is slow to get for each new size.
  const context = canvas.getContext('2d', { willReadFrequently: true }) as ICanvasRenderingContext2D;
  context.translate(-x, -y);
  for (const draw of letters) draw(context);
  return canvas;
}

/** Teaches pixi how these sheets get to the graphics card. */
export const letterUploader = {
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'letters' },
  id: 'letters',
  upload: (source, glTexture, gl) => (source as LetterSheet)._upload(glTexture, gl),
} satisfies GLTextureUploader & { extension: object };
