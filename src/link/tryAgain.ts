import { frameClock } from '../foundation/FrameClock';
import { loadingSlot } from './services';

const millisecondsBetweenTries = 5000;

/**
 * The start can't go on. The loading screen says why, and the game tries again when the player presses its button, or by
 * itself after a while. Answers false, and does nothing, when there is no loading screen.
 */
export function tryAgain(why: string, what: () => void): boolean {
  const again = () => {
    stopWaiting();
    // The button goes: two logins at once would be two games, and one of them take the park from the other.
    loadingSlot.use.popError(why);
    what();
  };
  const isShown = loadingSlot.use.offerRetry(why, again);
  const stopWaiting = isShown ? frameClock.later(millisecondsBetweenTries, again) : () => {};
  return isShown;
}
