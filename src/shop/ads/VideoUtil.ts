import { Platform } from '../../platform/Platform';
import { SoundMgr } from '../../platform/SoundMgr';
import { type VideoAd, VideoAdResult } from '../../platform/VideoAd';

/** How a play ended; `success` is false when the player or the host stopped it. */
export interface VideoPlay {
  watchState: VideoAdResult;
  success: boolean;
}
type Watched = (play: VideoPlay) => void;

/** The host's one player of rewarded videos. Music is silent while it plays. */
export class VideoUtil {
  private static _video: VideoAd | null = null;
  private static _waiting: Watched[] = [];

  /** Whether the host lets this player see no more videos. */
  static get banned(): boolean {
    return VideoUtil._video?.banned ?? false;
  }

  /** Calls back once. */
  static play(id: string | undefined, thisObj: unknown, callback: Watched): void {
    const watched: Watched = (play) => callback.call(thisObj, play);
    if (!id || !VideoUtil._start(id)) {
      watched({ success: false, watchState: VideoAdResult.Failed });
      return;
    }
    SoundMgr.pause();
    VideoUtil._waiting.push(watched);
  }

  private static _start(id: string): boolean {
    // A video leaves nothing else to press: the host has lost the end of the last one, and its player would wait for that for good.
    if (VideoUtil._waiting.length) VideoUtil._video = null;
    VideoUtil._video ??= Platform.inst.createVideoAd(VideoUtil._end);
    return VideoUtil._video.play(id);
  }

  private static _end(watchState: VideoAdResult): void {
    const waiting = VideoUtil._waiting;
    VideoUtil._waiting = [];
    for (const watched of waiting) watched({ watchState, success: watchState !== VideoAdResult.Cancel });
    SoundMgr.resume();
  }
}
