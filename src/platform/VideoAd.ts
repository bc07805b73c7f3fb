import { frameClock } from '../foundation/FrameClock';
import { smartCall } from '../foundation/values';
import { cinemaSlot } from './services';

/** How a rewarded video ended. The values go to the server. */
export const VideoAdResult = {
  /** There was none to be had or shown. */
  Failed: 1,
  /** Not watched to the end. */
  Cancel: 2,
  Success: 3,
  /** Another one is still loading. */
  Loading: 4,
  LoadError: 5,
} as const;

export type VideoAdResult = (typeof VideoAdResult)[keyof typeof VideoAdResult];

const endings: Partial<Record<VideoAdResult, string>> = {
  [VideoAdResult.Success]: '模拟视频广告观看成功',
  [VideoAdResult.Cancel]: '模拟视频广告中途取消',
};

/**
 * Plays rewarded videos. This one has none and shows a film of the game's own; without even that, its answers are failure,
 * cancel and success in turn.
 */
export class VideoAd {
  private _next: VideoAdResult = VideoAdResult.Failed;

  constructor(private readonly _callback?: ((result: VideoAdResult) => void) | null) {}

  /** The host refuses this player any further video. */
  get banned(): boolean {
    return false;
  }

  get id(): string | undefined {
    return undefined;
  }

  get playing(): boolean {
    return false;
  }

  /** Answers whether a result will follow. */
  play(_id: string): boolean {
    if (cinemaSlot.filled) {
      cinemaSlot.use.play((watched) => this._notify(watched ? VideoAdResult.Success : VideoAdResult.Cancel));
    } else {
      frameClock.once(1, this, this._simuRet);
    }
    return true;
  }

  protected _notify(state: VideoAdResult): void {
    console.log(endings[state] ?? '模拟视频广告拉取失败');
    smartCall(this._callback, null, state);
  }

  private _simuRet(): void {
    const result = this._next;
    this._next = result === VideoAdResult.Success ? VideoAdResult.Failed : ((result + 1) as VideoAdResult);
    this._notify(result);
  }
}
