import { type Texture, Vector4 } from 'three';
import type { EffectFile } from '../../../world/format/effect';
import type { Texture as PixiTexture } from '../pixi';
import { SharedTexture } from './SharedTexture';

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

/** A picture of an effect's atlas, or null when it has none of that name. */
export function effectPicture({ file, texture }: EffectResource, name?: string): Picture3D | null {
  const frame = name === undefined ? undefined : file.frames[name];
  if (!frame || !texture) return null;
  const [x, y, width, height] = frame;
  const { pixelWidth, pixelHeight } = texture.source;
  return {
    texture: SharedTexture.of(texture.source),
    frame: new Vector4(x / pixelWidth, y / pixelHeight, width / pixelWidth, height / pixelHeight),
    aspect: height / width,
  };
}
