import { Slot } from '../foundation/Slot';
import { Platform } from '../platform/Platform';

/** The loading screen. What comes while it is closed is lost, and nobody waits for it. */
export interface LoadingScreen {
  /** Title of the stage, and how far the start has come: 0 to 1. */
  setInfo(title: string, progress: number): void;
  /** An error in the place of the title. */
  popError(text: string): void;
  /** A line for developers; test builds show it. */
  debug(...values: unknown[]): void;
  /** A short warning over the screen, with a picture that is there from the start. */
  warn(text: string): void;
}

export const loadingSlot = new Slot<LoadingScreen>('loading screen', {
  setInfo: () => {},
  popError: () => {},
  debug: () => {},
  warn: () => {},
});

/** Who wants to know what the server says of the player at launch. */
export interface LaunchListener {
  /** `mid` is the server's id of the player; whether the player is a developer stands in `AppSetting.onlineGm`. */
  launched(mid: unknown): void;
}

export const launchSlot = new Slot<LaunchListener>('launch listener', { launched: () => {} });

/** The shell around the game on Android and iOS. */
export interface NativeShell {
  /** Asks the shell through which shop the game came; the answer goes to `Platform.channel`. */
  initChannelName(): void;
  /** The program is loaded: the shell's own picture may go. */
  postTsLoadFinish(): void;
  askChannel(done: (channel: string) => void): void;
  /** A step of the start, for the shell's own analytics. */
  startUp(step: string): void;
  /** Gains and costs of the player's items, for the same. */
  getItem(type: string, name: string, num: number): void;
  costItem(type: string, name: string, num: number): void;
}

export const nativeShellSlot = new Slot<NativeShell>('native shell', {
  initChannelName: () => {},
  postTsLoadFinish: () => {},
  askChannel: (done) => done(Platform.channel),
  startUp: () => {},
  getItem: () => {},
  costItem: () => {},
});
