import { type Batch, type Batcher, type DefaultBatchableMeshElement, Texture } from '../pixi';
import { readColour } from '../readColour';
import type { Drawing } from './Drawing';

const noCorners = new Float32Array();
const noIndices = new Uint32Array();

/** Parts of one sheet, as pixi draws them in one go with all others. */
export class Triangles implements DefaultBatchableMeshElement {
  // What pixi wants to know of a mesh.
  readonly batcherName = 'default';
  readonly topology = 'triangle-list';
  readonly packAsQuad = false;
  readonly attributeOffset = 0;
  readonly indexOffset = 0;
  readonly roundPixels = 0;
  /** Corners in the space of the drawing: x and y of each. */
  positions = noCorners;
  /** Where they lie in the sheet, from 0 to 1. */
  uvs = noCorners;
  /** Three corners for each triangle. */
  indices: Uint32Array = noIndices;
  texture = Texture.EMPTY;
  // What it notes on it.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher: Batcher = null as never;
  _batch: Batch = null as never;

  /** The indices with which pixi has planned its drawing; null before it has. */
  planned: Uint32Array | null = null;
  /** Blue, green and red in one number. */
  private _tint = 0xffffff;
  /** Beside the opacity of the drawing. */
  alpha = 1;

  constructor(private readonly _drawing: Drawing) {}

  get attributeSize() {
    return this.positions.length / 2;
  }

  get indexSize() {
    return this.indices.length;
  }

  get transform() {
    return this._drawing.groupTransform;
  }

  get color() {
    return this._tint + ((this._drawing.groupAlpha * this.alpha * 255) << 24);
  }

  get blendMode() {
    return this._drawing.groupBlendMode;
  }

  /** Multiplies a colour into the sheet: "#rrggbb" or "#rrggbbaa". */
  tintWith(colour: string): void {
    const [rgb, alpha] = readColour(colour);
    this._tint = ((rgb & 0xff) << 16) | (rgb & 0xff00) | (rgb >> 16);
    this.alpha = alpha;
  }
}
