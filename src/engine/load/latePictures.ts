import { frameClock } from '../../foundation/FrameClock';
import { pictures } from '../host/pictures';
import type { TextureSource } from '../pixi';

type Fetch = (done: (picture: TextureSource | null) => void) => void;

interface Late {
  fetch: Fetch;
  isAsked: boolean;
  /** Somebody shows it. */
  isWanted: boolean;
}

const atOnce = 2;
/** Milliseconds until a picture that didn't come is asked for again. */
const pause = 3000;

/**
 * Pictures that nobody sees when the game opens. They are empty at first, and are fetched once the game runs; one that
 * somebody shows comes before all others.
 */
class LatePictures {
  /** All that have yet to come. */
  private readonly _late = new Map<TextureSource, Late>();

  /** `source` is empty until `fetch` has brought what belongs into it. */
  expect(source: TextureSource, fetch: Fetch): void {
    this._late.set(source, { fetch, isAsked: false, isWanted: false });
  }

  /** Somebody shows it. */
  want(source: TextureSource): void {
    const late = this._late.get(source);
    if (!late || late.isWanted) return;
    late.isWanted = true;
    this._fetch(source, late);
  }

  /** How many of those that somebody shows have yet to come. */
  get missing(): number {
    let missing = 0;
    for (const { isWanted } of this._late.values()) if (isWanted) missing += 1;
    return missing;
  }

  /** Whether nothing more will come. */
  get isOver(): boolean {
    return this._late.size === 0;
  }

  /** Fetches all of them, a few at a time. */
  fetchAll(): void {
    for (let line = 0; line < atOnce; line += 1) this._fetchNext();
  }

  private _fetchNext(): void {
    for (const [source, late] of this._late) {
      if (late.isAsked) continue;
      this._fetch(source, late, () => this._fetchNext());
      return;
    }
  }

  private _fetch(source: TextureSource, late: Late, done?: () => void): void {
    if (late.isAsked) return;
    late.isAsked = true;
    late.fetch((picture) => {
      if (picture || source.destroyed) this._late.delete(source);
      else {
        frameClock.later(pause, () => {
          late.isAsked = false;
          this._fetch(source, late);
        });
      }
      if (picture && !source.destroyed) fill(source, picture);
      done?.();
    });
  }
}

function fill(source: TextureSource, { uploadMethodId, resource }: TextureSource): void {
  Object.assign(source, { uploadMethodId, resource });
  source.update();
  // A dialog opens without a hitch also when nobody has looked at its pictures for a while.
  source.autoGarbageCollect = false;
  pictures.prepare(source);
}

export const latePictures = new LatePictures();
