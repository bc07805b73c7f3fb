import { Slot } from '../foundation/Slot';

/** Places for what the host's script draws into our screens. */
export interface OpenGUI {
  /** Answers null, so that its owner clears the field in the same statement. */
  removeWidget(widget: object | null | undefined): null;
}

/** The way into the host's script that may read the player's friends. Where there is none, messages go nowhere. */
export class Open {
  init(): void {}

  get openGUI(): OpenGUI | null {
    return null;
  }

  postMsg(_cmd: string, _msg?: unknown): void {}

  rpc(_callee: string, _func: string, _argsOfJson?: Record<string, unknown>): void {}
}

export const openDataSlot = new Slot<{ create(): Open }>('open data', { create: () => new Open() });
