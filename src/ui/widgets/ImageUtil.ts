import { pictures } from '../../engine/host/pictures';
import { loader } from '../../engine/load/Loader';
import { DOMAdapter, type ICanvas, type TextureSource } from '../../engine/pixi';
import type { Listener } from '../../foundation/EventDispatcher';
import { Handler } from '../../foundation/Handler';

/** A line of text about a point of the picture. */
export class TextDrawInfo {
  text = '';
  x = 0;
  y = 0;
  clr = 'red';
  fontSize = 25;
}

/** A picture about a point of the larger one; a length of 0 is the picture's own. */
export class ImageDrawInfo {
  url = '';
  x = 0;
  y = 0;
  width = 0;
  height = 0;
}

/** Mini-game hosts write a canvas to a file for the time being. */
interface HostCanvas extends ICanvas {
  toTempFilePathSync?(region: Record<string, unknown>): string;
}

type Done = (url: string) => void;

/** Composes pictures outside the screens, for instance for shared cards. */
export class ImageUtil {
  /**
   * Draws icon and text into a picture and answers the address of the result. The icon lies behind the picture and shows
   * through its holes. Where the host writes no files, and without the picture, the answer is the source's address.
   */
  static drawTo(
    srcUrl: string,
    text: TextDrawInfo | null,
    icon: ImageDrawInfo | null,
    caller: unknown,
    complete?: Listener | null,
  ): void {
    if (!complete) return;
    const done: Done = (url) => complete.call(caller, url);
    load(srcUrl, (picture) => {
      if (!picture) {
        done(srcUrl);
        return;
      }
      const canvas = DOMAdapter.get().createCanvas(picture.width, picture.height);
      const finish = () => done(exportTo(canvas, picture, text) ?? srcUrl);
      if (!icon) {
        finish();
        return;
      }
      load(icon.url, (drawn) => {
        if (drawn) drawIcon(canvas, drawn, icon);
        finish();
      });
    });
  }
}

/** What is loaded to be shown lies on the graphics card only: a canvas can't have it. */
function load(url: string, done: (picture: TextureSource | null) => void): void {
  const read = (file: ArrayBuffer | null) => (file ? pictures.decode(file, done) : done(null));
  loader.load(url, Handler.create(null, read), 'buffer');
}

function penOf(canvas: ICanvas): CanvasRenderingContext2D {
  return canvas.getContext('2d') as unknown as CanvasRenderingContext2D;
}

function drawIcon(canvas: ICanvas, picture: TextureSource, icon: ImageDrawInfo): void {
  const width = icon.width || picture.width;
  const height = icon.height || picture.height;
  penOf(canvas).drawImage(picture.resource, icon.x - width / 2, icon.y - height / 2, width, height);
}

/** The address of the file; null where there can be none. */
function exportTo(canvas: HostCanvas, picture: TextureSource, text: TextDrawInfo | null): string | null {
  if (!canvas.toTempFilePathSync) return null;
  const { width, height } = picture;
  const pen = penOf(canvas);
  pen.drawImage(picture.resource, 0, 0, width, height);
  if (text) write(pen, text);
  const size = { x: 0, y: 0, width, height, destWidth: width, destHeight: height };
  const url = canvas.toTempFilePathSync({ ...size, fileType: 'jpg', quality: '0.8' });
  console.log(url);
  return url;
}

function write(pen: CanvasRenderingContext2D, { text, x, y, clr, fontSize }: TextDrawInfo): void {
  pen.textBaseline = 'middle';
  pen.font = `bold ${fontSize}px Arial`;
  pen.fillStyle = clr;
  const width = pen.measureText(text)?.width || 10;
  pen.fillText(text, x - width / 2, y);
}
