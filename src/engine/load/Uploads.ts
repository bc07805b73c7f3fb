import { Texture, type TextureSource, type WebGLRenderer } from '../pixi';
import { sendRows } from './bitmapUploader';

/** A picture on its way to the graphics card. */
interface Upload {
  source: TextureSource;
  /** How many of its rows have gone. */
  sent: number;
  done: () => void;
}

/** Brings pictures to the graphics card before a frame shows them, in pieces for which a frame has the time. */
export class Uploads {
  private readonly _waiting: Upload[] = [];

  constructor(private readonly _renderer: WebGLRenderer) {
    // When the card has lost all that it had, also the rows that have gone are to go again.
    _renderer.runners.contextChange.add({
      contextChange: () => {
        for (const upload of this._waiting) upload.sent = 0;
      },
    });
  }

  add(source: TextureSource, done: () => void): void {
    if (source.uploadMethodId === 'bitmap' && this._renderer.context.webGLVersion > 1) {
      // pixi makes an empty texture for it, also when a frame shows it before all has gone.
      source.uploadMethodId = 'unknown';
      this._waiting.push({ source, sent: 0, done });
      return;
    }
    // What can't be taken apart goes at once: into the texture that there is, or into a new one.
    source.update();
    this._renderer.texture.initSource(source);
    done();
  }

  /** Goes on until `performance.now()` has reached that time, but by one piece at least. */
  work(end: number): void {
    while (this._waiting.length) {
      const [upload] = this._waiting;
      if (!upload.source.destroyed) this._send(upload);
      if (upload.source.destroyed || upload.sent >= upload.source.pixelHeight) {
        this._waiting.shift();
        upload.done();
      }
      if (performance.now() >= end) return;
    }
  }

  private _send(upload: Upload): void {
    const { source, sent } = upload;
    const { texture, gl } = this._renderer;
    // pixi speaks to the right unit only when that gets another texture.
    texture.bind(Texture.EMPTY);
    texture.bind(source);
    upload.sent = sendRows(source, texture.getGlSource(source), gl, sent);
    if (upload.sent >= source.pixelHeight) source.updateMipmaps();
  }
}
