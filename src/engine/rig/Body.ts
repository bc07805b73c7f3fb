import { type Texture, ViewContainer } from '../pixi';
import { Piece } from './Piece';

/** All pictures of a figure, back to front. To pixi they are one object, which comes, goes and moves much faster than twenty. */
export class Body extends ViewContainer {
  override readonly renderPipeId = 'figure';
  readonly batched = true;
  readonly pieces: readonly Piece[];

  constructor(count: number, atlas: Texture) {
    super({});
    this.pieces = Array.from({ length: count }, () => new Piece(this, atlas));
  }

  /** The pieces have been moved. */
  changed(): void {
    this._boundsDirty = true;
    this._onUpdate();
  }

  protected override updateBounds(): void {
    this._bounds.clear();
    for (const { matrix, bounds } of this.pieces) this._bounds.addBounds(bounds, matrix);
  }
}
