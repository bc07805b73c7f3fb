import type { SkinDef } from '../../../world/format/rig';
import type { Texture } from '../pixi';
import { quadIndices } from '../quadIndices';
import { Drawing } from '../tree/Drawing';

/** The pictures of a figure, back to front: a rectangle for each slot. */
export class Body extends Drawing {
  private readonly _skins: (SkinDef | null)[];
  /** For each slot where its picture lies, seen from the bone: left, top, width and height. */
  private readonly _boxes: Float32Array;

  constructor(slots: number, atlas: Texture) {
    super();
    const { triangles } = this;
    triangles.texture = atlas;
    triangles.positions = new Float32Array(slots * 8);
    triangles.uvs = new Float32Array(slots * 8);
    triangles.indices = quadIndices(slots);
    this._skins = Array(slots).fill(null);
    this._boxes = new Float32Array(slots * 4);
  }

  skinOf(slot: number): SkinDef | null {
    return this._skins[slot];
  }

  /** The frame must be of the figure's own atlas; `unit` is the size of one of its pixels. */
  wear(slot: number, skin: SkinDef, frame: Texture, unit: number): void {
    const { x, y, scale = 1 } = skin;
    const { x0, y0, x1, y1, x2, y2, x3, y3 } = frame.uvs;
    this._skins[slot] = skin;
    this._boxes.set([x, y, frame.width * scale * unit, frame.height * scale * unit], slot * 4);
    this.triangles.uvs.set([x0, y0, x1, y1, x2, y2, x3, y3], slot * 8);
  }

  /** Puts the slot's skin at the bone whose matrix begins at that index. */
  place(slot: number, matrices: Float64Array, bone: number): void {
    const boxes = this._boxes;
    const left = boxes[slot * 4];
    const top = boxes[slot * 4 + 1];
    const across = boxes[slot * 4 + 2];
    const down = boxes[slot * 4 + 3];
    const a = matrices[bone];
    const b = matrices[bone + 1];
    const c = matrices[bone + 2];
    const d = matrices[bone + 3];
    const x = a * left + c * top + matrices[bone + 4];
    const y = b * left + d * top + matrices[bone + 5];
    const corners = this.triangles.positions;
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
    this._skins[slot] = null;
    this.triangles.positions.fill(0, slot * 8, slot * 8 + 8);
  }
}
