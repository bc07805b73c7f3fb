import { sheets } from '../engine/load/sheets';
import { Texture } from '../engine/pixi';
import { Drawing } from '../engine/tree/Drawing';
import type { Triangles } from '../engine/tree/Triangles';
import { type FillMethod, fillShape, type Shape } from './fillShape';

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

const nothing: Shape = {
  positions: new Float32Array(),
  uvs: new Float32Array(),
  indices: new Uint32Array(),
};

/** Stage units by which the edge of a fill moves before it is drawn anew. */
const leastStep = 1;

/** Draws a picture into a rectangle: stretched, flipped, tinted, or only a part of it. */
export class PictureView {
  readonly drawing = new Drawing((triangles) => this._draw(triangles));
  private _x = 0;
  private _y = 0;
  private _width = 0;
  private _height = 0;
  private _picture: Picture | null = null;
  private _colour = '#ffffff';
  private _fillMethod: FillMethod | null = null;
  private _fillAmount = 1;
  private _drawnAmount = 1;

  constructor(private readonly _flip: 'x' | 'y' | 'both' | null = null) {}

  get picture(): Picture | null {
    return this._picture;
  }

  set picture(picture: Picture | null) {
    if (picture === this._picture) return;
    this._picture = picture;
    this.drawing.texture = picture?.texture ?? Texture.EMPTY;
    // What is still being built may wait for long: its sheets come when it does.
    if (picture?.texture && this.drawing.parent) sheets.need(picture.texture.source);
    this.drawing.changed();
  }

  /** "#rrggbb" or "#rrggbbaa", multiplied into the picture. */
  get colour(): string {
    return this._colour;
  }

  set colour(colour: string) {
    this._colour = colour;
    this.drawing.changed();
  }

  get fillMethod(): FillMethod | null {
    return this._fillMethod;
  }

  set fillMethod(method: FillMethod | null) {
    if (method === this._fillMethod) return;
    this._fillMethod = method;
    this.drawing.changed();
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
    if (this._fillMethod && !(isBetween && step < leastStep)) this.drawing.changed();
  }

  place(x: number, y: number, width: number, height: number): void {
    if (x === this._x && y === this._y && width === this._width && height === this._height) return;
    this._x = x;
    this._y = y;
    this._width = width;
    this._height = height;
    this.drawing.changed();
  }

  private _draw(triangles: Triangles): void {
    const picture = this._picture;
    const amount = this._fillMethod ? Math.min(this._fillAmount, 1) : 1;
    this._drawnAmount = this._fillAmount;
    const isShown = picture?.texture && amount > 0 && this._width && this._height;
    const { indices, ...corners } = isShown ? this._shape(picture, picture.texture!, amount) : nothing;
    Object.assign(triangles, corners);
    triangles.tintWith(this._colour);
    // Others make pixi plan its drawing anew.
    const { indices: old } = triangles;
    const isSame = indices.length === old.length && indices.every((corner, i) => corner === old[i]);
    if (!isSame) triangles.indices = indices;
  }

  /** Its corners in the rectangle and in the sheet. */
  private _shape({ nine, inside }: Picture, { uvs: { x0, y0, x2, y2 } }: Texture, amount: number): Shape {
    const [x, y, width, height] = this._frame();
    const [, , ownWidth, ownHeight] = inside;
    const method = amount < 1 ? this._fillMethod : null;
    const shape = fillShape({ width, height, nine, ownWidth, ownHeight, method, amount: this._partOfFrame(amount) });
    const flipX = this._flip === 'x' || this._flip === 'both';
    const flipY = this._flip === 'y' || this._flip === 'both';
    const { positions, uvs } = shape;
    for (let i = 0; i < positions.length; i += 2) {
      const [right, down] = [x + positions[i], y + positions[i + 1]];
      positions[i] = this._x + (flipX ? this._width - right : right);
      positions[i + 1] = this._y + (flipY ? this._height - down : down);
      uvs[i] = x0 + uvs[i] * (x2 - x0);
      uvs[i + 1] = y0 + uvs[i + 1] * (y2 - y0);
    }
    return shape;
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
}
