import { frameClock } from '../../foundation/FrameClock';
import { Platform } from '../../platform/Platform';

const key = 'sRun';

/** Two tabs share one store. Only the game that was started last writes down there what the player has. */
export class DevicePen {
  private static _mine: number | null = null;

  static take(): void {
    DevicePen._mine = frameClock.now;
    Platform.inst.setLocalStorage(key, DevicePen._mine);
  }

  static get isOurs(): boolean {
    return Platform.inst.getLocalStorage(key, DevicePen._mine) === DevicePen._mine;
  }
}
