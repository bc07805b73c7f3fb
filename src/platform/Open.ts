import { Slot } from '../foundation/Slot';
import type { GObject } from '../kit/GObject';

/** The way into the host's script that may read the player's friends. Where there is none, messages go nowhere. */
export class Open {
  init(): void {}

  postMsg(_cmd: string, _msg?: unknown): void {}

  openGUI(): GObject | null {
    return null;
  }

  rpc(_callee: string, _func: string, _argsOfJson?: Record<string, unknown>): void {}
}

export const openDataSlot = new Slot<{ create(): Open }>('open data', { create: () => new Open() });
