import { onTestFinished } from 'vitest';
import { frameClock } from '../../src/foundation/FrameClock';
import { missSlot } from '../../src/kit/missSlot';
import { endGame } from './endGame';

let isRunning = false;

/**
 * A test starts a game, which ends with the test, or when that starts the next one. Slots, spies and dice that were set before the
 * first start are there for it; the next one begins without them. Whatever its code looks for in a screen must be there.
 */
export function beginGame(): void {
  if (isRunning) leaveGame();
  else onTestFinished(endGame);
  isRunning = true;
  missSlot.fill({ tell: refuse });
}

/** The frame clock would go on after an exception, and the test with it. */
function refuse(miss: string): void {
  const error = new Error(miss);
  onTestFinished(() => {
    throw error;
  });
}

/** The game ends in the middle of a test: only time goes on. For tests that arrange something anew before the next start. */
export function leaveGame(): void {
  const { now } = frameClock;
  endGame();
  frameClock.now = now;
}
