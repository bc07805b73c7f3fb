import { Slot } from '../foundation/Slot';

/** The loading screen. What comes while it is closed is lost, and nobody waits for it. */
export interface LoadingScreen {
  /** Title of the stage, and how far the start has come: 0 to 1. */
  setInfo(title: string, progress: number): void;
  /** An error in the place of the title, without a button. */
  popError(text: string): void;
  /** The same, with a button to try again. Answers false, and shows nothing, while the screen is closed. */
  offerRetry(text: string, retry: () => void): boolean;
  /** A line for developers; test builds show it. */
  debug(...values: unknown[]): void;
  /** A short warning over the screen, with a picture that is there from the start. */
  warn(text: string): void;
}

export const loadingSlot = new Slot<LoadingScreen>('loading screen', {
  setInfo: () => {},
  popError: () => {},
  offerRetry: () => false,
  debug: () => {},
  warn: () => {},
});

/** Who wants to know what the server says of the player at launch. */
export interface LaunchListener {
  /** `mid` is the server's id of the player; whether the player is a developer stands in `AppSetting.onlineGm`. */
  launched(mid: unknown): void;
}

export const launchSlot = new Slot<LaunchListener>('launch listener', { launched: () => {} });
