import { sheets } from '../engine/load/sheets';
import {
  type Container,
  Mesh,
  MeshGeometry,
  NineSliceSprite,
  Sprite as PixiSprite,
  type Texture,
} from '../engine/pixi';
import { readColour } from '../engine/readColour';
import { type FillMethod, fillShape } from './fillShape';

/** A picture of a package or a file of its own. Without a canvas it has its size and no texture. */
export interface Picture {
  /** Logical size in stage units. */
  width: number;
  height: number;
  texture: Texture | null;
  /** The part of the logical size that the texture holds: x, y, width, height. The rest is empty. */
  inside: readonly [number, number, number, number];
  /** Borders that keep their size when it is stretched: left, top, right, bottom. */
  nine?: readonly [number, number, number, number];
}

/** A picture that a file holds, in atlas pixels of the given density. */
export function pictureOfFile(texture: Texture, density: number): Picture {
  const width = texture.width / density;
  const height = texture.height / density;
  return { width, height, texture, inside: [0, 0, width, height] };
}

/** Stage units by which the edge of a fill moves before it is drawn anew. */
const leastStep = 1;

/** Draws a picture into a rectangle: stretched, flipped, tinted, or only a part of it. */
export class PictureView {
  private _drawing: PixiSprite | NineSliceSprite | Mesh | null = null;
  private _x = 0;
  private _y = 0;
  private _width = 0;
  private _height = 0;
  private _picture: Picture | null = null;
  private _colour = '#ffffff';
  private _fillMethod: FillMethod | null = null;
  private _fillAmount = 1;
  private _drawnAmount = 1;

  constructor(
    private readonly _view: Container,
    private readonly _flip: 'x' | 'y' | 'both' | null = null,
  ) {}

  get picture(): Picture | null {
    return this._picture;
  }

  set picture(picture: Picture | null) {
    if (picture === this._picture) return;
    this._picture = picture;
    // What is still being built may wait for long: its sheets come when it does.
    if (picture?.texture && this._view.parent) sheets.need(picture.texture.source);
    this._draw();
  }

  /** "#rrggbb" or "#rrggbbaa", multiplied into the picture. */
  get colour(): string {
    return this._colour;
  }

  set colour(colour: string) {
    this._colour = colour;
    this._tint();
  }

  get fillMethod(): FillMethod | null {
    return this._fillMethod;
  }

  set fillMethod(method: FillMethod | null) {
    if (method === this._fillMethod) return;
    this._fillMethod = method;
    this._draw();
  }

  get fillAmount(): number {
    return this._fillAmount;
  }

  set fillAmount(amount: number) {
    if (amount === this._fillAmount) return;
    this._fillAmount = amount;
    // Full and empty are drawn as they are, however near the last step came.
    const isBetween = amount > 0 && amount < 1;
    const step = Math.abs(amount - this._drawnAmount) * 2 * (this._width + this._height);
    if (this._fillMethod && !(isBetween && step < leastStep)) this._draw();
  }

  place(x: number, y: number, width: number, height: number): void {
    if (x === this._x && y === this._y && width === this._width && height === this._height) return;
    this._x = x;
    this._y = y;
    this._width = width;
    this._height = height;
    this._draw();
  }

  private _draw(): void {
    const texture = this._picture?.texture;
    this._drawnAmount = this._fillAmount;
    const amount = this._fillMethod ? Math.min(this._fillAmount, 1) : 1;
    if (!texture || !(amount > 0) || !this._width || !this._height) {
      this._clear();
      return;
    }
    if (amount < 1) this._drawPart(texture, amount);
    else if (this._picture?.nine) this._drawNine(texture);
    else this._drawPlain(texture);
    this._tint();
  }

  private _drawPlain(texture: Texture): void {
    if (!(this._drawing instanceof PixiSprite)) this._replace(new PixiSprite(texture));
    const drawing = this._drawing as PixiSprite;
    drawing.texture = texture;
    const [x, y, width, height] = this._frame();
    this._put(drawing, x, y, width / texture.width, height / texture.height);
  }

  private _drawNine(texture: Texture): void {
    if (!(this._drawing instanceof NineSliceSprite)) this._replace(new NineSliceSprite({ texture }));
    const drawing = this._drawing as NineSliceSprite;
    const { nine, inside } = this._picture!;
    const [x, y, width, height] = this._frame();
    // Borders are measured in the picture's own pixels.
    const density = texture.width / inside[2];
    drawing.texture = texture;
    [drawing.leftWidth, drawing.topHeight, drawing.rightWidth, drawing.bottomHeight] = nine!.map((a) => a * density);
    drawing.width = width * density;
    drawing.height = height * density;
    this._put(drawing, x, y, 1 / density, 1 / density);
  }

  private _drawPart(texture: Texture, amount: number): void {
    const picture = this._picture!;
    const [x, y, width, height] = this._frame();
    const shape = fillShape({
      width,
      height,
      nine: picture.nine,
      ownWidth: picture.width,
      ownHeight: picture.height,
      method: this._fillMethod,
      amount: this._partOfFrame(amount),
    });
    // A mesh keeps the number of its corners for life.
    const old = this._drawing instanceof Mesh ? (this._drawing.geometry as MeshGeometry) : null;
    if (old?.positions.length === shape.positions.length && old.indices.length === shape.indices.length) {
      old.positions = shape.positions;
      old.uvs = shape.uvs;
      (this._drawing as Mesh).texture = texture;
    } else {
      this._replace(new Mesh({ geometry: new MeshGeometry(shape), texture }));
    }
    this._put(this._drawing!, x, y, 1, 1);
  }

  /** Where the texture lies once the picture is stretched over the rectangle. */
  private _frame(): [number, number, number, number] {
    const { inside, width, height } = this._picture!;
    const across = this._width / width;
    const down = this._height / height;
    return [inside[0] * across, inside[1] * down, inside[2] * across, inside[3] * down];
  }

  /** A fill counts empty edges, the texture lacks them. */
  private _partOfFrame(amount: number): number {
    const { inside, width, height } = this._picture!;
    const [x, y, ownWidth, ownHeight] = inside;
    const parts = {
      right: (amount * width - x) / ownWidth,
      left: (amount * width - (width - x - ownWidth)) / ownWidth,
      down: (amount * height - y) / ownHeight,
      up: (amount * height - (height - y - ownHeight)) / ownHeight,
      ring: amount,
    };
    return Math.max(0, Math.min(this._fillMethod ? parts[this._fillMethod] : 1, 1));
  }

  private _put(drawing: Container, x: number, y: number, scaleX: number, scaleY: number): void {
    const flipX = this._flip === 'x' || this._flip === 'both';
    const flipY = this._flip === 'y' || this._flip === 'both';
    drawing.position.set(this._x + (flipX ? this._width - x : x), this._y + (flipY ? this._height - y : y));
    drawing.scale.set(flipX ? -scaleX : scaleX, flipY ? -scaleY : scaleY);
  }

  private _tint(): void {
    if (!this._drawing) return;
    const [rgb, alpha] = readColour(this._colour);
    this._drawing.tint = rgb;
    this._drawing.alpha = alpha;
  }

  private _replace(drawing: PixiSprite | NineSliceSprite | Mesh): void {
    this._clear();
    this._drawing = this._view.addChildAt(drawing, 0);
  }

  private _clear(): void {
    this._drawing?.destroy();
    this._drawing = null;
  }
}
