import type { Ground, GroundCanvas, GroundFont, GroundTouch, TouchPhase } from '../../../src/platform/pageless/Ground';
import type { Beginning } from './page';

/** Stands in for the script that a host's package brings: the game's needs, answered by a worker's functions. */
export class WorkerGround implements Ground {
  readonly canvas: GroundCanvas;
  readonly window: Ground['window'];
  private readonly _folder: string;
  private _touched: Parameters<Ground['onTouch']>[0] = () => {};

  constructor({ canvas, window, folder }: Beginning) {
    this.canvas = canvas;
    this.window = window;
    this._folder = folder;
  }

  makeCanvas(width: number, height: number): GroundCanvas {
    return new OffscreenCanvas(width, height);
  }

  requestFrame(callback: (time?: number) => void): void {
    requestAnimationFrame(callback);
  }

  readFile(path: string, done: (bytes: ArrayBuffer | null) => void): void {
    fetch(this._folder + path)
      .then((reply) => (reply.ok ? reply.arrayBuffer() : null))
      .catch(() => null)
      .then(done);
  }

  readPicture(file: ArrayBuffer, done: (picture: ImageBitmap | null) => void): void {
    createImageBitmap(new Blob([file]))
      .catch(() => null)
      .then(done);
  }

  addFont({ family, weight, file, range }: GroundFont, done: (added: boolean) => void): void {
    const face = new FontFace(family, `url("${this._folder}${file}")`, { weight: `${weight}`, unicodeRange: range });
    (self as unknown as { fonts: FontFaceSet }).fonts.add(face);
    face.load().then(
      () => done(true),
      () => done(false),
    );
  }

  onTouch(listener: (phase: TouchPhase, touches: readonly GroundTouch[]) => void): void {
    this._touched = listener;
  }

  touch(phase: TouchPhase, touches: readonly GroundTouch[]): void {
    this._touched(phase, touches);
  }
}
