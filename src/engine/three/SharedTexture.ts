import { ExternalTexture, RepeatWrapping } from 'three';
import { Sheet } from '../load/Sheet';
import type { TextureSource, WebGLRenderer } from '../pixi';

/** A texture of the 2D side for the 3D side: both draw from the same place on the graphics card, and it ends with its source. */
export class SharedTexture extends ExternalTexture {
  private static readonly _all = new Map<TextureSource, SharedTexture>();

  private constructor(private readonly _source: TextureSource) {
    super();
    Object.assign(this, { image: { width: _source.pixelWidth, height: _source.pixelHeight } });
    // As pixi uploads it.
    this.premultiplyAlpha = true;
    // The 2D side doesn't see when it is drawn.
    if (_source instanceof Sheet) _source.isKept = true;
    _source.once('destroy', () => SharedTexture._all.delete(_source));
  }

  static of(source: TextureSource): SharedTexture {
    let texture = SharedTexture._all.get(source);
    if (!texture) SharedTexture._all.set(source, (texture = new SharedTexture(source)));
    return texture;
  }

  /** Learns where all of them lie now; one that the graphics card doesn't have is brought there. */
  static findAll({ texture: textures }: WebGLRenderer): void {
    for (const [source, texture] of SharedTexture._all) {
      texture.sourceTexture = textures.getGlSource(source).texture;
    }
  }

  /** Told when it is to go on in another way beyond its edges. */
  override set needsUpdate(_isChanged: boolean) {
    const { style } = this._source;
    style.addressMode = this.wrapS === RepeatWrapping ? 'repeat' : 'clamp-to-edge';
    style.update();
  }
}
