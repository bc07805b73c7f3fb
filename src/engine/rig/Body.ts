import { type Texture, ViewContainer } from '../pixi';
import { BodyMesh } from './BodyMesh';

/** What is drawn of a figure. */
export class Body extends ViewContainer {
  override readonly renderPipeId = 'figure';
  readonly batched = true;
  readonly mesh: BodyMesh;

  constructor(slots: number, atlas: Texture) {
    super({});
    this.mesh = new BodyMesh(this, slots, atlas);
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
