import { ImageSource, TextureSource } from '../pixi';

/** As the network brings it. */
export type PictureFile = ArrayBuffer | Blob;

/** Makes a picture that can be drawn from a file; answers later, with null for what is no picture. */
export type DecodePicture = (file: PictureFile, done: (source: TextureSource | null) => void) => void;

/** Width and height from the head of a PNG or JPEG file. */
function pictureSize(bytes: ArrayBuffer): [number, number] | null {
  const view = new DataView(bytes);
  if (view.byteLength > 24 && view.getUint32(0) === 0x89504e47) return [view.getUint32(16), view.getUint32(20)];
  if (view.byteLength < 4 || view.getUint16(0) !== 0xffd8) return null;
  // A JPEG is a chain of segments; the frame segment holds the size.
  for (let at = 2; at + 9 < view.byteLength; at += 2 + view.getUint16(at + 2)) {
    const kind = view.getUint8(at + 1);
    const isFrame = kind >= 0xc0 && kind <= 0xcf && kind !== 0xc4 && kind !== 0xc8 && kind !== 0xcc;
    if (isFrame) return [view.getUint16(at + 7), view.getUint16(at + 5)];
  }
  return null;
}

function decodeInBrowser(file: PictureFile, done: (source: TextureSource | null) => void): void {
  createImageBitmap(file instanceof Blob ? file : new Blob([file]))
    .then((resource) => Object.assign(new ImageSource({ resource }), { uploadMethodId: 'bitmap' }))
    .catch(() => null)
    .then(done);
}

/** Without a canvas a picture has its size and no pixels: layout and logic need no more. */
function measureOnly(bytes: ArrayBuffer, done: (source: TextureSource | null) => void): void {
  const size = pictureSize(bytes);
  const source = size && new TextureSource({ width: size[0], height: size[1] });
  queueMicrotask(() => done(source));
}

const canDecode = () => typeof createImageBitmap !== 'undefined';

/** How this device reads pictures; a host without a browser's functions puts its own in place. */
export const pictures: {
  decode: DecodePicture;
  readonly fileType: 'bytes' | 'blob';
  /** Hands a picture to the graphics card as soon as it is loaded, so that the frame that first shows it isn't late. */
  bringUp: (source: TextureSource, done: () => void) => void;
  /** The same at once, for what is small. */
  prepare: (source: TextureSource) => void;
} = {
  decode: (file, done) => (canDecode() ? decodeInBrowser(file, done) : measureOnly(file as ArrayBuffer, done)),
  /** A browser that gets the file whole need not copy it. */
  get fileType() {
    return canDecode() ? 'blob' : 'bytes';
  },
  bringUp: (_source, done) => done(),
  prepare: () => {},
};
