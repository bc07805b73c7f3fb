import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { TimerServer } from '../../foundation/TimerServer';
import { playerSlot } from '../services';
import { VideoAd, VideoAdResult } from '../VideoAd';
import { NativeFuncCaller } from './NativeFuncCaller';
import { TTReport } from './TTReport';

/** The shell wants a name and a number for the reward; the game keeps its own count. */
const reward = { name: 'xxx', num: 1 };

/** Rewarded videos of the native shell: each is loaded anew, then shown. */
export class nativeVideoAd extends VideoAd {
  private _req: { adUnitId: string } | null = null;
  private _failTimer: number | null = null;

  override get id(): string | undefined {
    return this._req?.adUnitId;
  }

  override play(id: string, promoteName?: string, _fromType?: unknown, fromName?: string): boolean {
    console.log('播放激励视频', id);
    if (Occlude.isOccluded(Cfg.Occ?.adv)) {
      console.log('广告组件未开启，直接返回');
      this._req = null;
      this._failTimer ??= TimerServer.me.delay(1, this, () => this._notify(VideoAdResult.Failed));
      return true;
    }
    this._failTimer = TimerServer.me.destroy(this._failTimer);
    this._req = { adUnitId: id };
    this._load(id, ['激励视频', promoteName, fromName, 0]);
    return true;
  }

  /** A shell may answer at once, but whoever plays a video waits for its result only when `play` has returned. */
  protected override _notify(state: VideoAdResult): void {
    this._failTimer = TimerServer.me.destroy(this._failTimer);
    TimerServer.me.nextFrame(this, () => super._notify(state));
  }

  private _load(id: string, details: Parameters<TTReport['advSend']>): void {
    const report = TTReport.me;
    report.advRequest(...details);
    NativeFuncCaller.me.loadRewardAd(
      id,
      stage.width,
      stage.height,
      reward.name,
      reward.num,
      playerSlot.use.openID(),
      (loaded) => {
        if (!loaded) {
          this._notify(VideoAdResult.LoadError);
          return;
        }
        report.advSend(...details);
        this._show();
      },
      () => report.advClick(...details),
      () => report.advShow(...details),
    );
  }

  private _show(): void {
    console.log('展示激励视频, 剩余尝试次数');
    NativeFuncCaller.me.showRewardAd((success) => {
      console.log(success ? '激励视频展示成功' : '拉取激励视频失败');
      this._notify(success ? VideoAdResult.Success : VideoAdResult.Failed);
    });
  }
}
