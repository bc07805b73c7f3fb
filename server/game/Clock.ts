import type { Later } from '../store/later';
import type { Notes } from './Notes';

const file = 'clock.json';
const secondsAtMost = 10 * 365 * 86_400;

/** The time of the game's world. It can be moved ahead, and stays ahead: the players' data hold times of theirs. */
export class Clock {
  constructor(private readonly _notes: Notes) {}

  /** Milliseconds since 1970. */
  get now(): number {
    return Date.now() + Math.round((this._notes.read(file)?.secondsAhead ?? 0) * 1000);
  }

  pass(seconds: number): Later<void> {
    return this._notes.change(file, (text = '{}') => {
      const { secondsAhead = 0 } = JSON.parse(text);
      return JSON.stringify({ secondsAhead: Math.min(secondsAtMost, secondsAhead + seconds) });
    });
  }
}
