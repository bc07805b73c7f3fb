import { TimerServer } from '../../foundation/TimerServer';
import type { BannerRequest } from '../ads';
import { awaitHost } from '../minigame/askHost';
import { CachedBannerAd } from '../minigame/CachedBannerAd';
import { type HostError, wxObject } from '../minigame/MiniGameHost';
import { BannerState, PlacedBanner } from '../minigame/PlacedBanner';
import type { BannerLocation } from '../minigame/placeBanner';

/**
 * One banner of the host. This host loads one at a time and never changes what a banner shows: the game queues them, and
 * loads each anew now and then.
 */
export class qqproBanner extends PlacedBanner {
  /** Those that load or wait for it; the first one loads. */
  private static readonly _queue: qqproBanner[] = [];

  private _timer: number | null = null;

  constructor(
    id: string,
    location: BannerLocation | undefined,
    private readonly _refreshSeconds: number,
  ) {
    super(id, location, 2);
    this._refreshContent();
  }

  destroy(): void {
    this._drop();
    this._cancelBannerLoad();
    console.log('banner destroy');
  }

  private _refreshContent(): void {
    console.log('banner refresh', this._id);
    this._drop();
    this._cancelBannerLoad();
    this._count = 0;
    this._state = BannerState.Loading;
    qqproBanner._queue.push(this);
    if (qqproBanner._queue.length === 1) this._invokeLoadContent();
  }

  private _drop(): void {
    const host = this._host;
    if (!host) return;
    this._host = null;
    host.offError(this._onError);
    host.offResize(this._onResize);
    host.destroy();
    this._timer = TimerServer.me.destroy(this._timer);
    console.log('qq.banner destroy', this._id);
  }

  private _cancelBannerLoad(): void {
    const queue = qqproBanner._queue;
    const at = queue.indexOf(this);
    if (at < 0) return;
    queue.splice(at, 1);
    if (at === 0) queue[0]?._invokeLoadContent();
  }

  private _invokeLoadContent(): void {
    console.log('qq.banner create', this._id);
    try {
      this._host = wxObject()?.createBannerAd?.({ adUnitId: this._id, style: this._calculateLocation() }) ?? null;
    } catch (error) {
      console.log('qq.banner create', error);
    }
    if (!this._host) {
      this._fail();
      return;
    }
    this._host.onResize(this._onResize);
    this._host.onError(this._onError);
    this._synVisible();
  }

  protected override _synVisible(): void {
    const host = this._host;
    if (!host) return;
    if (!this.visible) {
      host.hide();
      return;
    }
    // What an older banner of the host still answers is no news.
    awaitHost(
      () => host.show(),
      () => host === this._host && this._onShown(),
      (error) => host === this._host && this._onError(error as HostError),
    );
    this._relocation(0);
    this._timer ??= TimerServer.me.delay(this._refreshSeconds, this, () => {
      this._timer = null;
      this._refreshContent();
    });
  }

  protected override _relocation(count: number): void {
    if (this._state === BannerState.Ready) console.log('banner location', this._id, count);
    super._relocation(count);
  }

  private _onShown(): void {
    if (this._state !== BannerState.Loading && this.visible) return;
    this._state = BannerState.Ready;
    this._synVisible();
    this._cancelBannerLoad();
  }

  private readonly _onResize = () => {
    if (this.visible) this._relocation(this._count);
  };

  private readonly _onError = (error?: HostError) => {
    if (this._state !== BannerState.Loading) return;
    console.log('banner load error', this._id, error?.errMsg, error?.errCode);
    this._fail();
  };

  /** Makes way for the others. */
  private _fail(): void {
    this._state = BannerState.Error;
    this._cancelBannerLoad();
  }
}

/** QQ's banners; one that isn't needed any more is gone. */
export class qqproBannerAd extends CachedBannerAd<qqproBanner> {
  private static readonly _cache: qqproBanner[] = [];

  constructor(request: BannerRequest) {
    super(request, qqproBannerAd._cache, ({ id = '', location }, seconds) => new qqproBanner(id, location, seconds));
  }

  /** The host loads one banner at a time: more requests would only make the first one wait. */
  static preload(_requests: BannerRequest[]): void {}

  destroy(): void {
    this._release(true);
  }
}
