import type { SkinDef } from '../../../world/format/rig';
import { type Batch, type Batcher, type DefaultBatchableQuadElement, Matrix, type Texture } from '../pixi';
import type { Body } from './Body';

/** One picture of a figure, as pixi draws it together with all others. */
export class Piece implements DefaultBatchableQuadElement {
  // What pixi wants to know of a picture.
  readonly batcherName = 'default';
  readonly topology = 'triangle-list';
  readonly packAsQuad = true;
  readonly attributeSize = 4;
  readonly indexSize = 6;
  readonly roundPixels = 0;
  readonly bounds = { minX: 0, minY: 0, maxX: 0, maxY: 0 };
  /** From the picture to all that is planned with it. */
  readonly transform = new Matrix();
  color = 0;
  // What it notes on them.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher: Batcher = null as never;
  _batch: Batch = null as never;

  alpha = 1;
  /** From the picture to the figure. */
  readonly matrix = new Matrix();
  private _skin: SkinDef | null = null;

  constructor(
    private readonly _body: Body,
    public texture: Texture,
  ) {}

  get skin(): SkinDef | null {
    return this._skin;
  }

  get blendMode() {
    return this._body.groupBlendMode;
  }

  /** The texture must be of the figure's own atlas. */
  wear(skin: SkinDef, texture: Texture): void {
    this._skin = skin;
    this.texture = texture;
    this.bounds.maxX = texture.width;
    this.bounds.maxY = texture.height;
  }

  /** Puts the skin at the bone whose matrix begins at that index; `unit` is the size of an atlas pixel. */
  place(matrices: Float64Array, at: number, unit: number): void {
    const skin = this._skin as SkinDef;
    const scale = (skin.scale ?? 1) * unit;
    const m = this.matrix;
    const a = matrices[at];
    const b = matrices[at + 1];
    const c = matrices[at + 2];
    const d = matrices[at + 3];
    m.a = a * scale;
    m.b = b * scale;
    m.c = c * scale;
    m.d = d * scale;
    m.tx = a * skin.x + c * skin.y + matrices[at + 4];
    m.ty = b * skin.x + d * skin.y + matrices[at + 5];
  }

  /** Shrinks to nothing: a piece that is switched off would make pixi plan its drawing anew. */
  vanish(): void {
    this.matrix.set(0, 0, 0, 0, 0, 0);
  }

  /** Takes on the place and the colour of the body. */
  follow(): void {
    const { groupTransform, groupColor, groupAlpha } = this._body;
    this.transform.appendFrom(this.matrix, groupTransform);
    this.color = groupColor + ((groupAlpha * this.alpha * 255) << 24);
  }
}
