import { frameClock } from '../../foundation/FrameClock';
import { type DecodePicture, pictures } from '../host/pictures';
import type { TextureSource } from '../pixi';

/**
 * Pictures that nobody sees when the game opens. The start doesn't wait for their pixels: these are read once the game runs,
 * one picture after another, or at once when somebody draws one sooner.
 */
class LatePictures {
  private readonly _waiting: { file: ArrayBuffer | Blob; source: TextureSource }[] = [];

  readonly open: DecodePicture = (file, done) =>
    pictures.open(file, (source) => {
      if (source) this._waiting.push({ file, source });
      done(source);
    });

  /** Makes all of them ready to be drawn, at most one a frame. */
  readAll(): void {
    const next = this._waiting.shift();
    if (!next) return;
    const { file, source } = next;
    pictures.decode(file, (read) => {
      frameClock.later(0, () => {
        if (read && !source.destroyed) {
          source.resource = read.resource;
          // A dialog opens without a hitch also when nobody has looked at its pictures for a while.
          source.autoGarbageCollect = false;
          pictures.prepare(source);
        }
        this.readAll();
      });
    });
  }
}

export const latePictures = new LatePictures();
