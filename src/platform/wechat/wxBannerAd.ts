/*
 * Wraps one WeChat banner and serves requests for banners from a cache that all instances share.
 * The banner is created hidden in the constructor; the host's load and error callbacks then set
 * its state, load and resize place it again, and _synVisible passes its visibility on. Without a
 * host object the banner starts in the error state, and showing or destroying it does nothing.
 */
import type { BannerRequest } from '../ads';
import { awaitHost } from '../minigame/askHost';
import { CachedBannerAd } from '../minigame/CachedBannerAd';
import { type HostError, wxObject } from '../minigame/MiniGameHost';
import { BannerState, PlacedBanner } from '../minigame/PlacedBanner';
import type { BannerLocation } from '../minigame/placeBanner';

/** Seconds; the host refuses less. */
const shortestInterval = 30;

/** One banner of the host, which changes what it shows by itself. */
export class _Banner extends PlacedBanner {
  constructor(id: string, location: BannerLocation | undefined, refreshSeconds: number) {
    super(id, location, Number.POSITIVE_INFINITY);
    try {
      // A refresh of 10 seconds is raised to 30, one of 60 stays as it is.
      this._create(Math.max(refreshSeconds, shortestInterval));
    } catch (error) {
      console.log('banner create', id, error);
    }
    // Reached with no host both when the host lacks createBannerAd and when that call throws, so
    // one check covers the two.
    if (!this._host) this._state = BannerState.Error;
  }

  destroy(): void {
    if (!this._host) return;
    console.log('banner destroy', this._id);
    this._host.destroy();
    // With the reference gone, a second destroy or a later change of visibility does nothing.
    this._host = null;
  }

  protected override _synVisible(): void {
    const host = this._host;
    if (!host) return;
    if (this.visible)
      awaitHost(
        () => host.show(),
        () => {},
        (error) => console.log('banner show', error),
      );
    else host.hide();
  }

  private _create(adIntervals: number): void {
    const style = this._calculateLocation();
    console.log('banner create', style);
    const host = wxObject()?.createBannerAd?.({ adUnitId: this._id, adIntervals, style });
    if (!host) return;
    this._host = host;
    host.onResize(() => {
      console.log('banner resize', this._id);
      this._relocation(this._count);
    });
    host.onLoad(() => {
      console.log('banner load success', this._id);
      this._state = BannerState.Ready;
      this._relocation(0);
    });
    host.onError(({ errMsg, errCode }: HostError) => {
      console.log('banner load error', this._id, errMsg, errCode);
      this._state = BannerState.Error;
    });
    // Hidden from the start; from here on _synVisible decides whether it is seen.
    host.hide();
  }
}

/** WeChat's banners: one that worked is kept for the next request. */
export class wxBannerAd extends CachedBannerAd<_Banner> {
  private static readonly _cache: _Banner[] = [];

  constructor(request: BannerRequest) {
    super(request, wxBannerAd._cache, ({ id = '', location }, seconds) => new _Banner(id, location, seconds));
  }

  /** The host loads banners fast enough. */
  static preload(_requests: BannerRequest[]): void {}

  destroy(): void {
    this._release(false);
  }
}
