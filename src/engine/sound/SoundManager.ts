import type { Handler } from '../../foundation/Handler';

/** One sound that is playing. */
export interface SoundChannel {
  readonly url: string;
  volume: number;
  stop(): void;
  pause(): void;
  resume(): void;
}

/** Effects and music, with a limit on how many may start within a few seconds. */
export declare class SoundManager {
  static trafficCtrlDur: number;
  static trafficCtrlNum: number;
  static muted: boolean;
  static musicMuted: boolean;
  static soundMuted: boolean;
  static musicVolume: number;
  static soundVolume: number;
  static playSound(url: string, loops?: number, complete?: Handler | null, startTime?: number): SoundChannel | null;
  static playMusic(url: string, loops?: number, complete?: Handler | null, startTime?: number): SoundChannel | null;
  static stopMusic(): void;
  static stopAllSound(): void;
  static stopSound(url: string): void;
  static setMusicVolume(volume: number): void;
  static setSoundVolume(volume: number, url?: string): void;
}
