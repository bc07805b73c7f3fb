import { type Texture, ViewContainer } from '../pixi';
import { Triangles } from './Triangles';

/** Shows any parts of one sheet. To pixi it is a single object, however many there are. */
export class Drawing extends ViewContainer {
  override readonly renderPipeId = 'drawing';
  readonly batched = true;
  private readonly _triangles = new Triangles(this);
  private _isStale = false;

  /** `draw` writes the triangles, when somebody wants to see them after a change. */
  constructor(private readonly _draw: ((triangles: Triangles) => void) | null = null) {
    super({});
  }

  get triangles(): Triangles {
    if (this._isStale) {
      this._isStale = false;
      this._draw?.(this._triangles);
    }
    return this._triangles;
  }

  /** The sheet, which is kept ready while the drawing may be seen; known before anybody wants to see it. */
  get texture(): Texture {
    return this._triangles.texture;
  }

  set texture(texture: Texture) {
    this._triangles.texture = texture;
  }

  changed(): void {
    this._isStale = true;
    this.onViewUpdate();
  }

  protected override updateBounds(): void {
    const { positions } = this.triangles;
    this._bounds.clear();
    this._bounds.addVertexData(positions, 0, positions.length);
  }
}
