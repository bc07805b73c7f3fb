import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import { noticeSlot } from '../services';
import { VideoAd, VideoAdResult } from '../VideoAd';
import { awaitHost, longestSilence } from './askHost';
import { type HostError, type HostVideo, wxObject } from './MiniGameHost';

const Status = { Idle: 0, Loading: 1, Shown: 2 } as const;

const loadsAtMost = 3;
/** The host's code for a player who gets no further videos. */
const bannedCode = 1004;

/** The rewarded videos of the mini-game hosts, which have one player for them all. */
export class wxVideoAd extends VideoAd {
  private _status: number = Status.Idle;
  private _banned = false;
  private _host: HostVideo | null = null;
  private _failTimer: number | null = null;

  override get banned(): boolean {
    return this._banned;
  }

  override get id(): string | undefined {
    return this._host?.adUnitId;
  }

  /** The result of a video that runs already answers whoever asks for the same one. */
  override play(id: string): boolean {
    console.log('播放激励视频', id, this._status);
    this._host ??= this._create(id);
    if (!this._host) {
      this._failSoon();
      return true;
    }
    // Whoever still waits for that failure gets this video's result.
    this._failTimer = TimerServer.me.destroy(this._failTimer);
    if (this._status !== Status.Idle) return this._host.adUnitId === id;
    this._host.adUnitId = id;
    this._show(this._host, loadsAtMost);
    return true;
  }

  private _show(host: HostVideo, tries: number): void {
    console.log('展示激励视频, 剩余尝试次数', tries);
    this._status = Status.Loading;
    awaitHost(
      () => host.load(),
      () => this._showLoaded(host),
      (error) => {
        console.log('拉取激励视频失败');
        if (isBan(error) || tries === 1) this._fail(error);
        else this._show(host, tries - 1);
      },
      // Whoever asks for a video later would wait for this one, too.
      longestSilence,
    );
  }

  private _showLoaded(host: HostVideo): void {
    awaitHost(
      () => host.show(),
      () => {
        // An answer may come after the player has closed the video.
        if (this._status === Status.Loading) this._status = Status.Shown;
        this._banned = false;
        console.log('激励视频展示成功');
      },
      (error) => {
        console.warn('激励视频意外错误');
        this._fail(error);
      },
    );
  }

  private _fail(error: unknown): void {
    noticeSlot.use.infoTip(ttt('暂无视频可观看！'));
    if (isBan(error)) this._banned = true;
    this._status = Status.Idle;
    this._notify(VideoAdResult.Failed);
  }

  /** One answer for all who ask within that second. */
  private _failSoon(): void {
    this._failTimer ??= TimerServer.me.delay(1, this, () => {
      console.log('wx videoAd timer');
      this._failTimer = null;
      this._notify(VideoAdResult.Failed);
    });
  }

  private _create(adUnitId: string): HostVideo | null {
    const wx = wxObject();
    if (!wx?.createRewardedVideoAd) {
      console.log('wx videoAd not supported');
      return null;
    }
    if (Occlude.isOccluded(Cfg.Occ?.adv)) {
      console.log('广告组件未开启，直接返回');
      return null;
    }
    try {
      const host = wx.createRewardedVideoAd({ adUnitId });
      if (host) this._listen(host);
      else console.warn('create wx videoAd failed');
      return host ?? null;
    } catch (error) {
      console.warn('create wx videoAd failed', error);
      return null;
    }
  }

  private _listen(host: HostVideo): void {
    // Failures come as answers to load and show; this only tells the developer.
    host.onError((error) => console.warn('wx videoAd error', error));
    host.onLoad(() => console.log('wx videoAd loaded'));
    host.onClose((end) => this._onClose(end));
  }

  private _onClose(end?: { isEnded: boolean }): void {
    console.log('wx videoAd closed');
    this._status = Status.Idle;
    this._notify(end && !end.isEnded ? VideoAdResult.Cancel : VideoAdResult.Success);
  }
}

function isBan(error: unknown): boolean {
  return (error as HostError | null | undefined)?.errCode === bannedCode;
}
