import { join } from 'node:path';
import { readJson, writeWhole } from './files';

const secondsAtMost = 10 * 365 * 86_400;

/** The time of the game's world. It can be moved ahead, and stays ahead: the players' data hold times of theirs. */
export class Clock {
  private readonly _file: string;
  private _secondsAhead: number;

  constructor(folder: string) {
    this._file = join(folder, 'clock.json');
    this._secondsAhead = readJson(this._file)?.secondsAhead ?? 0;
  }

  /** Milliseconds since 1970. */
  get now(): number {
    return Date.now() + Math.round(this._secondsAhead * 1000);
  }

  pass(seconds: number): void {
    this._secondsAhead = Math.min(secondsAtMost, this._secondsAhead + seconds);
    writeWhole(this._file, JSON.stringify({ secondsAhead: this._secondsAhead }));
  }
}
