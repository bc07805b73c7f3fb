import { frameClock } from '../../foundation/FrameClock';
import { Platform } from '../../platform/Platform';

const key = 'sRun';

/** Two tabs share one store. Only the game that was started last writes down there what the player has. */
export class DevicePen {
  private static _mine: number | null = null;

  static take(): void {
    const { now } = frameClock;
    Platform.inst.setLocalStorage(key, now);
    // A store that has dropped the mark would not show another game's either.
    DevicePen._mine = Platform.inst.getLocalStorage(key) === now ? now : null;
  }

  static get isOurs(): boolean {
    return DevicePen._mine === null || Platform.inst.getLocalStorage(key, DevicePen._mine) === DevicePen._mine;
  }
}
