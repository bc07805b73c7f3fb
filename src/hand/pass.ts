import { engine } from '../engine/Engine';
import { frameClock } from '../foundation/FrameClock';

/** Length of the frames, and how much of it passes before the server is heard again. In seconds. */
const pace = { frame: 0.05, breath: 5 };

/** Time that the server has missed because it couldn't be reached. */
let owed = 0;

/**
 * Lets game time pass as if the player had waited, only faster: all timers run. The local server's clock moves along, so
 * that a reload doesn't go back in time.
 */
export async function pass(seconds: number): Promise<void> {
  for (let left = seconds; left > 0; left -= pace.breath) {
    const now = Math.min(left, pace.breath);
    // Its reply comes after those to the game's own requests, so that none of these seems to take for ever.
    await moveServer(now);
    for (let rest = now; rest > 0; rest -= pace.frame) frameClock.step(Math.min(rest, pace.frame) * 1000);
  }
  engine.render();
}

async function moveServer(seconds: number): Promise<void> {
  owed += seconds;
  const request = { method: 'POST', body: JSON.stringify({ seconds: owed }) };
  const reply = await fetch('/hand/pass', request).catch(() => null);
  if (reply?.ok) owed = 0;
}
