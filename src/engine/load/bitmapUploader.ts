import { ExtensionType, type GLTextureUploader } from '../pixi';

/** Bytes that go to the graphics card at once. Browsers take many times longer over a whole sheet than over its pieces. */
const piece = 2 ** 19;

/** Hands pictures that the browser has decoded to the graphics card, as pixi's own "image" does, but piece by piece. */
export const bitmapUploader = {
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'bitmap' },
  id: 'bitmap',
  upload({ resource, resourceWidth: width, resourceHeight: height }, glTexture, gl, version) {
    const { target, internalFormat, format, type } = glTexture;
    const isNew = glTexture.width !== width || glTexture.height !== height;
    Object.assign(glTexture, { width, height });
    // The first version can't take a picture apart.
    if (version === 1) {
      gl.texImage2D(target, 0, internalFormat, format, type, resource);
      return;
    }
    if (isNew) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    const rows = Math.max(1, Math.floor(piece / (4 * width)));
    for (let y = 0; y < height; y += rows) {
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y);
      gl.texSubImage2D(target, 0, 0, y, width, Math.min(rows, height - y), format, type, resource);
    }
    gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
  },
} satisfies GLTextureUploader & { extension: object };
