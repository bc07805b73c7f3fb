import { ask } from './ask';
import type { GroundHost } from './GroundHost';

/** Milliseconds without a word after which a host has forgotten that it fetches a sub-package. A slow line only takes its time. */
const longestSilence = 120_000;

/** A part of the game that the host fetches when its first file is asked for. */
export class SubPackage {
  private _isHere = false;
  private _lastWord = Number.NEGATIVE_INFINITY;
  private _waiting: ((isHere: boolean) => void)[] = [];

  constructor(
    private readonly _host: GroundHost,
    private readonly _name: string,
  ) {}

  /** After a failure, and a long silence, the next file tries again; whichever try succeeds serves all. */
  load(done: (isHere: boolean) => void): void {
    if (this._isHere) {
      done(true);
      return;
    }
    this._waiting.push(done);
    if (Date.now() < this._lastWord + longestSilence) return;
    const listen = () => {
      this._lastWord = Date.now();
    };
    listen();
    ask((question) => this._host.loadSubpackage(question)?.onProgressUpdate?.(listen), {
      name: this._name,
      success: () => this._end(true),
      fail: () => this._end(false),
    });
  }

  private _end(isHere: boolean): void {
    this._isHere ||= isHere;
    this._lastWord = Number.NEGATIVE_INFINITY;
    for (const done of this._waiting.splice(0)) done(this._isHere);
  }
}
