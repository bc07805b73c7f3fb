import { ExtensionType, type GLTextureUploader } from '../pixi';
import { Sheet } from './Sheet';

/** Bytes that go to the graphics card at once. Browsers take many times longer over a whole sheet than over its pieces. */
const piece = 2 ** 19;
/** Milliseconds for which a sheet is handed over before the next frame has its turn. */
const budget = 3;

/**
 * Hands pictures that the browser has decoded to the graphics card, as pixi's own "image" does, but piece by piece. A sheet may
 * take several calls.
 */
export const bitmapUploader = {
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'bitmap' },
  id: 'bitmap',
  upload(source, glTexture, gl, version) {
    const { resource, resourceWidth: width, resourceHeight: height } = source;
    const { target, internalFormat, format, type } = glTexture;
    const isNew = glTexture.width !== width || glTexture.height !== height;
    Object.assign(glTexture, { width, height });
    // The first version can't take a picture apart.
    if (version === 1) {
      gl.texImage2D(target, 0, internalFormat, format, type, resource);
      if (source instanceof Sheet) source.rowsHere = height;
      return;
    }
    if (isNew) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    const rows = Math.max(1, Math.floor(piece / (4 * width)));
    const end = source instanceof Sheet ? performance.now() + budget : Number.POSITIVE_INFINITY;
    let y = source instanceof Sheet && !isNew ? source.rowsHere : 0;
    do {
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y);
      gl.texSubImage2D(target, 0, 0, y, width, Math.min(rows, height - y), format, type, resource);
      y += rows;
    } while (y < height && performance.now() < end);
    gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
    if (source instanceof Sheet) source.rowsHere = y;
  },
} satisfies GLTextureUploader & { extension: object };
