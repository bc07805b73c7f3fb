import { type Texture, ViewContainer } from '../pixi';
import { BodyMesh } from './BodyMesh';

/** What is drawn of a figure. */
export class Body extends ViewContainer {
  override readonly renderPipeId = 'figure';
  readonly batched = true;
  readonly mesh: BodyMesh;

  constructor(
    slots: number,
    /** The atlas, which is kept ready while the figure may be seen. */
    readonly texture: Texture,
  ) {
    super({});
    this.mesh = new BodyMesh(this, slots, texture);
  }

  /** The pictures have been moved. */
  changed(): void {
    this.onViewUpdate();
  }

  protected override updateBounds(): void {
    const { positions } = this.mesh;
    this._bounds.clear();
    this._bounds.addVertexData(positions, 0, positions.length);
  }
}
