import { vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { adaptors } from '../adaptors';
import { Platform } from '../Platform';

/** Starts the platform of a test on a host: once, since a run has one host for good. */
export function startOn(host: object): void {
  Object.assign(globalThis, host);
  Platform.init({ createRankPolicy: () => null }, adaptors);
  moveDate();
  frameClock.loop(null, moveDate);
}

/** The device's clock goes with the frames. */
const moveDate = () => vi.setSystemTime(frameClock.now);

/** Lets so many seconds pass, in frames of a tenth, and the host's promises settle in between. */
export async function pass(seconds: number): Promise<void> {
  for (let left = Math.ceil(seconds * 10); left > 0; left -= 1) {
    frameClock.step(100);
    for (let i = 0; i < 8; i += 1) await null;
  }
}

/** Keeps the console free of what the game says to its developers. */
export function quiet(): void {
  for (const channel of ['log', 'warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
}
