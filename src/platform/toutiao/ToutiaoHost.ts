import type { Ends, HostRectangle, MiniGameHost } from '../minigame/MiniGameHost';

export interface HostRecorder {
  start(record: { duration: number; microphoneEnabled: boolean }): void;
  stop(): void;
  onStop(listener: (film: { videoPath: string }) => void): void;
  onError(listener: (error: unknown) => void): void;
}

/** Toutiao's own object, for what it does otherwise than the one like WeChat's that stands beside it. */
export interface ToutiaoHost
  extends Pick<
    MiniGameHost,
    | 'onShow'
    | 'onHide'
    | 'createBannerAd'
    | 'createInnerAudioContext'
    | 'shareAppMessage'
    | 'getUserInfo'
    | 'getSetting'
  > {
  /** A player who isn't logged in has an anonymous code only; `force` asks for a login. */
  login(record: { force: boolean } & Ends<{ code?: string; anonymousCode?: string }>): void;
  getMenuButtonLayout?(): HostRectangle;
  getGameRecorderManager?(): HostRecorder;
  shareVideo?(record: { videoPath: string; query?: string; title: string } & Ends): void;
}

export function ttObject(): ToutiaoHost | undefined {
  return (globalThis as { tt?: ToutiaoHost }).tt;
}
