import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { VersionCheck } from '../../link/VersionCheck';
import type { BannerAd, BannerRequest } from '../../platform/ads';
import { Platform } from '../../platform/Platform';

/** Shows the host's banner as the newest of the open dialogs wants it. */
export class BannerMgr {
  /** Whether the screen of the moment may have a banner in an unusual place. */
  static sceneMess = false;

  /** One for each dialog, the newest last. */
  private static _requests: BannerRequest[] = [];
  private static _banner: BannerAd | null = null;
  /** Runs until the next frame, when all that this one brings is known. */
  private static _decision: number | null = null;
  /** Until then the present banner stays, whatever unit is asked for; seconds of the game clock. */
  private static _shiftTime = 0;

  static get canMess(): boolean {
    const isAllowed = !VersionCheck.isBlackIP && !AppSetting.isReview && Occlude.notOccluded(Cfg.Occ.bannerMess);
    return BannerMgr.sceneMess && isAllowed;
  }

  /** A dialog is shown and says what it wants. `from` tells developers who asked. */
  static opBanner(request: BannerRequest, _from: string): void {
    if (Occlude.isOccluded(Cfg.Occ?.banner) || !request.user) return;
    BannerMgr._requests = [...BannerMgr._requests.filter(({ user }) => user !== request.user), request];
    BannerMgr._decideSoon();
  }

  /** A dialog has gone. */
  static cancel(user: unknown, _from: string): void {
    if (Occlude.isOccluded(Cfg.Occ?.banner)) return;
    const wasNewest = BannerMgr._newest?.user === user;
    BannerMgr._requests = BannerMgr._requests.filter((request) => request.user !== user);
    if (wasNewest) BannerMgr._decideSoon();
  }

  static refreshBanner(): void {
    BannerMgr._banner?.refresh();
  }

  static _destroyBanner(): void {
    BannerMgr._banner?.destroy();
    BannerMgr._banner = null;
  }

  private static get _newest(): BannerRequest | undefined {
    return BannerMgr._requests.at(-1);
  }

  private static _decideSoon(): void {
    BannerMgr._decision ??= TimerServer.me.nextFrame(BannerMgr, BannerMgr._decide);
  }

  private static _decide(): void {
    BannerMgr._decision = null;
    const request = BannerMgr._newest;
    if (!request?.id) BannerMgr._banner?.hide();
    else if (BannerMgr._banner && TimeUtil.seconds < BannerMgr._shiftTime) {
      console.log('banner间隔时间未过，直接显示');
      BannerMgr._banner.adjust(request);
      BannerMgr._banner.show();
    } else BannerMgr._replace(request);
  }

  private static _replace(request: BannerRequest): void {
    BannerMgr._destroyBanner();
    const banner = Platform.inst.createBannerAd(request);
    BannerMgr._banner = banner;
    if (!banner) return;
    BannerMgr._shiftTime = TimeUtil.seconds + Cfg.AdvCfg.Banner.interval.shift;
    banner.onResize(() => {
      if (BannerMgr._newest?.pars) BannerMgr._banner?.adjust(BannerMgr._newest);
    });
    banner.show();
  }
}
