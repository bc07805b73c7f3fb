import type { Listener } from '../foundation/EventDispatcher';
import type { GObject } from '../kit/GObject';
import type { PlayerInfo } from './PlayerInfo';

/** Where on the screen a tap may ask the player for the profile; lengths in units of the host's window. */
export interface UserBtnRequest {
  bind?: GObject | null;
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  /** Draws an outline. */
  visible?: boolean;
  /** Asks although the profile is there. */
  rudely?: boolean;
  callee?: unknown;
  onTap?: Listener | null;
}

/** The host's own button for its profile, laid over a control of ours. Most hosts have none: then nothing happens. */
export class PlayerInfoBtn {
  /** The requests, each once, in the order in which they came. */
  readonly userBtnData: UserBtnRequest[] = [];

  constructor(readonly playerInfo: PlayerInfo) {}

  /** Whether buttons may show. */
  get visible(): boolean {
    return false;
  }

  set visible(_on: boolean) {}

  /** Takes the profile without a tap, when the player has allowed it before. */
  tryGet(): void {}

  createUserButton(_request: UserBtnRequest | null): void {}

  destroyUserButton(): void {}

  resetBtnDatas(): void {}
}
