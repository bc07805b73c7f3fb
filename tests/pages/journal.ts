import { coinsPerSecond } from '../../scripts/economy/steps';
import { frameClock } from '../../src/foundation/FrameClock';
import { type GameState, state } from '../../src/hand/state';

/** What the player had from one frame of the game on, until something changed. */
export interface Entry extends GameState {
  /** The last frame in which all was still the same; seconds of the game's clock. */
  until: number;
  /** Coins a second, while all buildings earn. */
  earning: number;
}

const journal: Entry[] = [];
let before = '';

/** Loaded into the running game, this writes down what each frame has brought. `tests/play/books.ts` checks the sums. */
function look(): void {
  const { time, ...rest } = state()!;
  const now = JSON.stringify(rest);
  if (now !== before) journal.push({ time, ...rest, until: time, earning: coinsPerSecond() });
  else journal[journal.length - 1].until = time;
  before = now;
}

look();
frameClock.loopLate(null, look);

/** All that is new since the last call, and the last entry of that one. */
function readJournal(): Entry[] {
  look();
  return [...journal.splice(0, journal.length - 1), ...journal];
}
Object.assign(window, { readJournal });
