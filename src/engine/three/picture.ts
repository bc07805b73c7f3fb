import { Texture, Vector4 } from 'three';
import type { EffectFile } from '../../../world/format/effect';
import type { Texture as PixiTexture, TextureSource } from '../pixi';

/** A loaded effect: what `loader` answers for type "effect". */
export interface EffectResource {
  file: EffectFile;
  texture: PixiTexture | null;
}

/** A part of a texture as materials want it. */
export interface Picture3D {
  texture: Texture;
  /** Left, top, width and height as fractions of the texture. */
  frame: Vector4;
  /** Height by width. */
  aspect: number;
}

const textures = new WeakMap<TextureSource, Texture>();

/** A texture of the 2D side for the 3D side; both are freed together. */
export function shareTexture(source: TextureSource): Texture {
  let texture = textures.get(source);
  if (!texture) {
    // Without a canvas it has its size and no pixels.
    texture = new Texture(source.resource ?? { width: source.pixelWidth, height: source.pixelHeight });
    // As pixi uploads it: rows from above, colours multiplied by their alpha.
    texture.flipY = false;
    texture.premultiplyAlpha = true;
    texture.generateMipmaps = false;
    texture.needsUpdate = Boolean(source.resource);
    textures.set(source, texture);
    source.once('destroy', texture.dispose, texture);
  }
  return texture;
}

/** A picture of an effect's atlas, or null when it has none of that name. */
export function effectPicture({ file, texture }: EffectResource, name?: string): Picture3D | null {
  const frame = name === undefined ? undefined : file.frames[name];
  if (!frame || !texture) return null;
  const [x, y, width, height] = frame;
  const { pixelWidth, pixelHeight } = texture.source;
  return {
    texture: shareTexture(texture.source),
    frame: new Vector4(x / pixelWidth, y / pixelHeight, width / pixelWidth, height / pixelHeight),
    aspect: height / width,
  };
}
