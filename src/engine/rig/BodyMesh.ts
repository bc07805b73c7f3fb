import type { SkinDef } from '../../../world/format/rig';
import { type Batch, type Batcher, type DefaultBatchableMeshElement, Texture } from '../pixi';
import { quadIndices } from '../quadIndices';
import type { Body } from './Body';

/** The pictures of a figure, back to front, as pixi draws them together with all others: a rectangle for each slot. */
export class BodyMesh implements DefaultBatchableMeshElement {
  // What pixi wants to know of a mesh.
  readonly batcherName = 'default';
  readonly topology = 'triangle-list';
  readonly packAsQuad = false;
  readonly attributeOffset = 0;
  readonly indexOffset = 0;
  readonly roundPixels = 0;
  readonly attributeSize: number;
  readonly indexSize: number;
  readonly indices: Uint32Array;
  /** The corners of all pictures, in the space of the figure. */
  readonly positions: Float32Array;
  /** The same corners in the atlas. */
  readonly uvs: Float32Array;
  // What it notes on it.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher: Batcher = null as never;
  _batch: Batch = null as never;

  /** Beside the opacity of the figure's node. */
  alpha = 1;
  /** For each slot its part of the atlas. */
  readonly frames: Texture[];
  private readonly _skins: (SkinDef | null)[];

  constructor(
    private readonly _body: Body,
    count: number,
    public texture: Texture,
  ) {
    this.attributeSize = count * 4;
    this.indexSize = count * 6;
    this.indices = quadIndices(count);
    this.positions = new Float32Array(count * 8);
    this.uvs = new Float32Array(count * 8);
    this.frames = Array(count).fill(Texture.EMPTY);
    this._skins = Array(count).fill(null);
  }

  get transform() {
    return this._body.groupTransform;
  }

  get color() {
    const { groupColor, groupAlpha } = this._body;
    return groupColor + ((groupAlpha * this.alpha * 255) << 24);
  }

  get blendMode() {
    return this._body.groupBlendMode;
  }

  skinOf(slot: number): SkinDef | null {
    return this._skins[slot];
  }

  wear(slot: number, skin: SkinDef, frame: Texture): void {
    this._skins[slot] = skin;
    this.frames[slot] = frame;
    const { x0, y0, x1, y1, x2, y2, x3, y3 } = frame.uvs;
    this.uvs.set([x0, y0, x1, y1, x2, y2, x3, y3], slot * 8);
  }

  /** Puts the slot's skin at the bone whose matrix begins at that index; `unit` is the size of an atlas pixel. */
  place(slot: number, matrices: Float64Array, bone: number, unit: number): void {
    const { x: left, y: top, scale = 1 } = this._skins[slot] as SkinDef;
    const { width, height } = this.frames[slot];
    const a = matrices[bone];
    const b = matrices[bone + 1];
    const c = matrices[bone + 2];
    const d = matrices[bone + 3];
    const x = a * left + c * top + matrices[bone + 4];
    const y = b * left + d * top + matrices[bone + 5];
    const across = width * scale * unit;
    const down = height * scale * unit;
    const corners = this.positions;
    const first = slot * 8;
    corners[first] = x;
    corners[first + 1] = y;
    corners[first + 2] = x + a * across;
    corners[first + 3] = y + b * across;
    corners[first + 4] = x + a * across + c * down;
    corners[first + 5] = y + b * across + d * down;
    corners[first + 6] = x + c * down;
    corners[first + 7] = y + d * down;
  }

  /** Shrinks to nothing: fewer corners would make pixi plan its drawing anew. */
  vanish(slot: number): void {
    this.positions.fill(0, slot * 8, slot * 8 + 8);
  }
}
