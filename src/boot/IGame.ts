import type { LaunchInfo } from '../platform/host';

/** The game as the entry drives it. Each step that takes a callback calls it when the start may go on. */
export interface IGame {
  init_at_entry(callee: unknown, callback: () => void): void;
  init_before(callee: unknown, callback: () => void): void;
  /** After the login: builds the game and opens its first screen. */
  init(callee: unknown, callback: () => void): void;
  /** The loading screen gives way to the game. */
  enter(): void;
  /** Every frame of the running game. */
  update(): void;
  onVisible(visible: boolean, info?: LaunchInfo): void;
  onAudioInterruptionEnd(): void;
  onTouchEnd(touch: unknown): void;
  onExit(): void;
}
