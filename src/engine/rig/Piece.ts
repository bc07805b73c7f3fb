import type { SkinDef } from '../../../world/format/rig';
import { Sprite as PixiSprite, type Texture } from '../pixi';

/** One picture of a figure. The figure writes its matrix, which saves pixi the way through angles and back. */
export class Piece extends PixiSprite {
  private _skin: SkinDef | null = null;

  get skin(): SkinDef | null {
    return this._skin;
  }

  wear(skin: SkinDef, texture: Texture): void {
    this._skin = skin;
    this.texture = texture;
  }

  /** Puts the skin at the bone whose matrix begins at that index; `unit` is the size of an atlas pixel. */
  place(matrices: Float64Array, at: number, unit: number): void {
    const skin = this._skin as SkinDef;
    const scale = (skin.scale ?? 1) * unit;
    const m = this.localTransform;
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
    this.localTransform.set(0, 0, 0, 0, 0, 0);
  }

  override updateLocalTransform(): void {}
}
