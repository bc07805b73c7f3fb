import type { AdUnits } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { Promise5T } from '../../foundation/Promise5';
import { SysDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { format_string } from '../../foundation/text';
import { xlaya } from '../../foundation/xlaya';
import { BGAsk } from '../../link/BGAsk';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import { Platform } from '../../platform/Platform';
import { VideoAdResult } from '../../platform/VideoAd';
import { type VideoPlay, VideoUtil } from './VideoUtil';

/** Seconds after which a video that never answered keeps others waiting no longer. */
const longestPlay = 30;

/** Today's videos. */
interface VideoDay {
  /** How many were played, by function. */
  plays?: Record<string, number>;
  banned?: boolean;
}

/** Plays rewarded videos, one at a time, and tells the server how each ended. */
export class AdvMgr {
  static readonly Watch_Failed = VideoAdResult.Failed;
  static readonly Watch_Cancel = VideoAdResult.Cancel;
  static readonly Watch_Success = VideoAdResult.Success;
  static readonly Watch_Loading = VideoAdResult.Loading;

  private static _me: AdvMgr | null = null;
  private _busyUntil = 0;

  static get me(): AdvMgr {
    AdvMgr._me ??= new AdvMgr();
    return AdvMgr._me;
  }

  /** For a function of the game, which decides the ad unit. */
  play(funcName = 'default'): Promise5T<VideoAdResult> {
    return new Promise5T((resolve) => xlaya.execute('VideoAdv', () => this._play(funcName || 'default', resolve)));
  }

  /** Videos played today. */
  get playTimes(): number {
    return Object.values(this._plays).reduce((sum, times) => sum + times, 0);
  }

  getPlayTimes(funcName: string): number {
    return this._plays[funcName] ?? 0;
  }

  /** Unless the host has had enough of this player today. */
  get canPlay(): boolean {
    return !this._day.banned;
  }

  /** Forgets what was played for the function, or everything. */
  clearData(funcName?: string): void {
    if (funcName) delete this._plays[funcName];
    else this._day.plays = {};
  }

  private get _day(): VideoDay {
    return StorageEntry.today.getValue<VideoDay>(SysDataKey.Adv, {});
  }

  private get _plays(): Record<string, number> {
    const day = this._day;
    day.plays ??= {};
    return day.plays;
  }

  private _play(funcName: string, resolve: (result: VideoAdResult) => void): void {
    if (Cfg.AdvCfg.isFree) {
      resolve(VideoAdResult.Success);
      return;
    }
    const id = findUnit(funcName);
    if (!id) {
      resolve(VideoAdResult.Failed);
      return;
    }
    if (this._busyUntil > TimeUtil.seconds) {
      resolve(VideoAdResult.Loading);
      return;
    }
    this._busyUntil = TimeUtil.seconds + longestPlay;
    VideoUtil.play(id, this, (play) => {
      this._busyUntil = 0;
      resolve(this._book(funcName, play));
    });
  }

  /** Reports and counts a play; answers how it ends for the game. */
  private _book(funcName: string, { watchState, success }: VideoPlay): VideoAdResult {
    const { channel, pkgVer } = Platform;
    const Func = `${channel}_${funcName}`;
    BGAsk.req(WebAPI.Statistics.VideoAdv, { Channel: channel, Func, State: watchState, Pkg: pkgVer });
    console.log(format_string('video report: [{0}] [{1}] [{2}]', funcName, watchState, pkgVer));

    const day = this._day;
    if (VideoUtil.banned !== Boolean(day.banned)) {
      StorageEntry.today.setValue(SysDataKey.Adv, { ...day, banned: VideoUtil.banned });
    }
    const isForgiven = watchState === VideoAdResult.Failed && Boolean(Cfg.AdvCfg.Video.retWhenFailed);
    if (success || isForgiven) this._plays[funcName] = this.getPlayTimes(funcName) + 1;
    return isForgiven ? VideoAdResult.Success : watchState;
  }
}

/** The ad unit that this host and shop give a function of the game. */
function findUnit(funcName: string): string | undefined {
  const { Video } = Cfg.AdvCfg;
  const { real_name: host } = Platform.inst;
  const { channel } = Platform;
  console.log(format_string('parse adv {0} {1} {2}', host, channel, funcName));
  const own = Object.hasOwn(Video, funcName) ? (Video[funcName] as { id: string }) : Video.default;
  const units = (Video[own.id] ?? Video[Video.default.id]) as AdUnits | undefined;
  const unit = units?.[host];
  if (!unit || typeof unit === 'string') return unit;
  const id = unit[channel] ?? unit.default;
  console.log(format_string('to play ad {0}', id));
  return id;
}
