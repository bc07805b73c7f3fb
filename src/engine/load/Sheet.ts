import { frameClock } from '../../foundation/FrameClock';
import { type PictureFile, pictures } from '../host/pictures';
import { TextureSource } from '../pixi';

type Fetch = (done: (file: PictureFile | null) => void) => void;

/** Milliseconds until a file that didn't come is asked for again. */
const pause = 3000;

/**
 * A file of one or many pictures. It is read, and lies on the graphics card, only while somebody shows one of them; what stays in
 * memory is the file, thirty times smaller.
 */
export class Sheet extends TextureSource {
  /** One of its pictures is on the stage. */
  isShown = false;
  /** When somebody needed it last. */
  usedAt = Number.NEGATIVE_INFINITY;
  /** Somebody draws it who isn't on the stage. */
  isKept = false;
  private _file: PictureFile | null = null;
  private _isAsked = false;
  private _isWanted = false;
  private _state: 'away' | 'being read' | 'here' = 'away';

  constructor(
    [width, height]: [number, number],
    private readonly _fetchFile: Fetch,
  ) {
    super({ width, height });
  }

  /** From a file that has come, whose size nobody knows yet; answers when it lies on the graphics card, with null for no picture. */
  static read(file: PictureFile, autoGenerateMipmaps: boolean, done: (sheet: Sheet | null) => void): void {
    pictures.decode(file, (picture) => {
      if (!picture) {
        done(null);
        return;
      }
      const sheet = new Sheet([picture.pixelWidth, picture.pixelHeight], () => {});
      sheet.autoGenerateMipmaps = autoGenerateMipmaps;
      sheet._file = file;
      sheet._isAsked = true;
      sheet._isWanted = true;
      sheet._state = 'being read';
      sheet._fill(picture, () => {
        sheet.usedAt = frameClock.now;
        done(sheet);
      });
    });
  }

  get hasFile(): boolean {
    return this._file !== null;
  }

  /** Whether it lies on the graphics card. */
  get isHere(): boolean {
    return this._state === 'here';
  }

  /** A moment later it is here. */
  get isBeingRead(): boolean {
    return this._state === 'being read';
  }

  /** Brings the file to this device; answers when it has come or failed for the first time. */
  fetch(done?: () => void): void {
    if (this._isAsked) {
      done?.();
      return;
    }
    this._isAsked = true;
    this._fetchFile((file) => {
      if (file) this._keep(file);
      else {
        frameClock.later(pause, () => {
          this._isAsked = false;
          this.fetch();
        });
      }
      done?.();
    });
  }

  /** Puts it onto the graphics card as soon as it can. */
  want(): void {
    if (this._isWanted) return;
    this._isWanted = true;
    if (this._file) this._read(this._file);
    else this.fetch();
  }

  /** Nobody shows it any more. */
  letGo(): void {
    if (!this._isWanted) return;
    this._isWanted = false;
    if (this._state === 'here') this._leaveCard();
  }

  private _keep(file: PictureFile): void {
    this._file = file;
    if (this._isWanted) this._read(file);
  }

  private _read(file: PictureFile): void {
    if (this._state !== 'away') return;
    this._state = 'being read';
    pictures.decode(file, (picture) => {
      if (picture && this._isWanted && !this.destroyed) this._fill(picture);
      // What can't be read won't get better: it stays empty.
      else this._state = this._isWanted ? 'here' : 'away';
    });
  }

  private _fill({ uploadMethodId, resource }: TextureSource, done?: () => void): void {
    Object.assign(this, { uploadMethodId, resource });
    pictures.bringUp(this, () => {
      // The card has it now.
      Object.assign(this, { uploadMethodId: 'unknown', resource: undefined });
      if (typeof ImageBitmap !== 'undefined' && resource instanceof ImageBitmap) resource.close();
      this._state = 'here';
      if (!this._isWanted) this._leaveCard();
      done?.();
    });
  }

  private _leaveCard(): void {
    this._state = 'away';
    this.unload();
  }
}
