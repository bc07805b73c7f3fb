import { frameClock } from '../foundation/FrameClock';
import { loadingSlot } from './services';

const millisecondsBetweenTries = 5000;

/**
 * The start can't go on. The loading screen says why, and the game tries again when the player presses its button, or by
 * itself after a while. Answers false, and does nothing, when there is no loading screen.
 */
export function tryAgain(why: string, what: () => void): boolean {
  const isShown = loadingSlot.use.offerRetry(why, () => {
    stopWaiting();
    what();
  });
  const stopWaiting = isShown ? frameClock.later(millisecondsBetweenTries, what) : () => {};
  return isShown;
}
