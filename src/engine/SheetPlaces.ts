import {
  type Batch,
  type BatcherPipe,
  GlBatchAdaptor,
  State,
  type TextureSource,
  UniformGroup,
  type WebGLRenderer,
} from './pixi';

/**
 * Hands lots of pictures to the graphics card, which finds their sheets at a few places. pixi fills these anew for each lot, so
 * that the sheets of the park and those of the buttons push each other out in every frame. Here a sheet stays where it is, and
 * the card is told where to look.
 */
export class SheetPlaces extends GlBatchAdaptor {
  private readonly _state = State.for2d();
  private _sheets: (TextureSource | null)[] = [];
  /** The lot that needed the place last. */
  private _usedBy: number[] = [];
  private _lot = 0;
  /** For each sheet of a lot its place, as the card knows it. */
  private _known!: UniformGroup<{ uTextures: { value: Int32Array; type: 'i32' } }>;

  override init(pipe: BatcherPipe): void {
    super.init(pipe);
    pipe.renderer.runners.contextChange.add({
      contextChange: () => this._clear(pipe.renderer.limits.maxBatchableTextures),
    });
  }

  override execute(pipe: BatcherPipe, { blendMode, textures, topology, size, start }: Batch): void {
    const renderer = pipe.renderer as WebGLRenderer;
    this._state.blendMode = blendMode;
    renderer.state.set(this._state);
    this._lot += 1;
    for (let i = 0; i < textures.count; i += 1) {
      const place = this._placeOf(textures.textures[i]);
      renderer.texture.bind(textures.textures[i], place);
      this._tell(i, place);
    }
    renderer.shader.updateUniformGroup(this._known);
    renderer.geometry.draw(topology, size, start);
  }

  private _clear(places: number): void {
    this._sheets = Array(places).fill(null);
    this._usedBy = Array(places).fill(0);
    const uTextures = { value: new Int32Array(places), type: 'i32', size: places } as const;
    this._known = new UniformGroup({ uTextures }, { isStatic: true });
  }

  /** A new sheet takes the place that has been idle for longest. */
  private _placeOf(sheet: TextureSource): number {
    let place = this._sheets.indexOf(sheet);
    if (place < 0) place = this._usedBy.indexOf(Math.min(...this._usedBy));
    this._sheets[place] = sheet;
    this._usedBy[place] = this._lot;
    return place;
  }

  private _tell(index: number, place: number): void {
    const places = this._known.uniforms.uTextures;
    if (places[index] === place) return;
    places[index] = place;
    this._known.update();
  }
}
