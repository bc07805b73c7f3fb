import type { SkinDef } from '../../../world/format/rig';
import { Texture } from '../pixi';
import { quadIndices } from '../quadIndices';
import { Drawing } from '../tree/Drawing';

/** The pictures of a figure, back to front: a rectangle for each slot. */
export class Body extends Drawing {
  private readonly _skins: (SkinDef | null)[];
  private readonly _frames: Texture[];

  constructor(slots: number, atlas: Texture) {
    super();
    const { triangles } = this;
    triangles.texture = atlas;
    triangles.positions = new Float32Array(slots * 8);
    triangles.uvs = new Float32Array(slots * 8);
    triangles.indices = quadIndices(slots);
    this._skins = Array(slots).fill(null);
    this._frames = Array(slots).fill(Texture.EMPTY);
  }

  skinOf(slot: number): SkinDef | null {
    return this._skins[slot];
  }

  /** The frame must be of the figure's own atlas. */
  wear(slot: number, skin: SkinDef, frame: Texture): void {
    this._skins[slot] = skin;
    this._frames[slot] = frame;
    const { x0, y0, x1, y1, x2, y2, x3, y3 } = frame.uvs;
    this.triangles.uvs.set([x0, y0, x1, y1, x2, y2, x3, y3], slot * 8);
  }

  /** Puts the slot's skin at the bone whose matrix begins at that index; `unit` is the size of an atlas pixel. */
  place(slot: number, matrices: Float64Array, bone: number, unit: number): void {
    const { x: left, y: top, scale = 1 } = this._skins[slot] as SkinDef;
    const { width, height } = this._frames[slot];
    const a = matrices[bone];
    const b = matrices[bone + 1];
    const c = matrices[bone + 2];
    const d = matrices[bone + 3];
    const x = a * left + c * top + matrices[bone + 4];
    const y = b * left + d * top + matrices[bone + 5];
    const across = width * scale * unit;
    const down = height * scale * unit;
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
    this.triangles.positions.fill(0, slot * 8, slot * 8 + 8);
  }
}
