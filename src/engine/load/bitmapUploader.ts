import { DOMAdapter, ExtensionType, type GLTextureUploader } from '../pixi';

type Upload = GLTextureUploader['upload'];
type Source = Parameters<Upload>[0];
type GlTexture = Parameters<Upload>[1];
type Card = Parameters<Upload>[2];

/** Bytes that go to the graphics card at once. Browsers take many times longer over a whole sheet than over its pieces. */
const piece = 2 ** 17;

/** It converts the whole sheet for each piece, and in a process of its own: the page can't tell by the time that a call takes. */
const isFirefox = () => DOMAdapter.get().getNavigator().userAgent.includes('Firefox/');

/** Hands the next rows of a picture that the browser has decoded to the texture that is bound; answers how many have gone then. */
export function sendRows(source: Source, { target, format, type }: GlTexture, gl: Card, sent: number): number {
  const { resource, resourceWidth: width, resourceHeight: height } = source;
  const left = height - sent;
  const rows = isFirefox() ? left : Math.min(left, Math.max(1, Math.floor(piece / (4 * width))));
  gl.pixelStorei(gl.UNPACK_SKIP_ROWS, sent);
  gl.texSubImage2D(target, 0, 0, sent, width, rows, format, type, resource);
  gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
  return sent + rows;
}

/** Hands a whole picture to the graphics card, as pixi's own "image" does, but piece by piece. */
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
      return;
    }
    if (isNew) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    for (let sent = 0; sent < height; ) sent = sendRows(source, glTexture, gl, sent);
  },
} satisfies GLTextureUploader & { extension: object };
