import { engine } from '../engine/Engine';
import { _Math } from '../foundation/_Math';
import { frameClock } from '../foundation/FrameClock';
import { BGAsk } from '../link/BGAsk';

/** Seconds. A long time passes in longer frames, as it does on a device that was asleep. */
const frames = { shortest: 0.05, longest: 1, most: 5000 };

/** After so many seconds the server is told; while the game waits for a reply, it can't wait long. */
const breath = { quiet: 20, asking: 1 };

/** What the server hasn't heard of yet. */
let untold = 0;

/**
 * Lets game time pass as if the player had waited, only faster: all timers run. The local server's clock moves along, so
 * that a reload doesn't go back in time.
 */
export async function pass(seconds: number): Promise<void> {
  const usual = _Math.clamp(frames.shortest, frames.longest, seconds / frames.most);
  for (let left = seconds; left > 0; left -= usual) {
    const frame = Math.min(left, usual);
    frameClock.step(frame * 1000);
    untold += frame;
    if (untold >= (BGAsk.web.busy ? breath.asking : breath.quiet)) await tellServer();
  }
  await tellServer();
  // A whole frame: pictures that have come meanwhile get to the graphics card, also where no frames come by themselves.
  engine.step(0);
}

/** Its reply gives those to the game's own requests the time to come. */
async function tellServer(): Promise<void> {
  const seconds = untold;
  const reply = await fetch('/hand/pass', { method: 'POST', body: JSON.stringify({ seconds }) }).catch(() => null);
  if (reply?.ok) untold -= seconds;
}
