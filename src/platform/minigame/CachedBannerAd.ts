import { Cfg } from '../../foundation/Cfg';
import { arrays } from '../../foundation/ferrun/arrays';
import { BannerAd, type BannerRequest } from '../ads';
import type { PlacedBanner } from './PlacedBanner';

/** A banner as the game holds it, over one of the host's that may outlive it: the next request for its unit finds it again. */
export abstract class CachedBannerAd<Banner extends PlacedBanner> extends BannerAd {
  private _banner: Banner | null;

  constructor(
    private _req: BannerRequest,
    /** All banners of the host that live. */
    private readonly _cache: Banner[],
    private readonly _create: (request: BannerRequest, refreshSeconds: number) => Banner,
  ) {
    super();
    this._banner = this._fetch();
    this._banner.visible = true;
  }

  get adUnitId(): string {
    return this._banner?.id ?? '';
  }

  override get x(): number | undefined {
    return this._banner?.x;
  }

  override get y(): number | undefined {
    return this._banner?.y;
  }

  show(): void {
    if (this._banner) this._banner.visible = true;
  }

  hide(): void {
    if (this._banner) this._banner.visible = false;
  }

  /** The banner places itself. */
  onResize(_func: () => void): void {}

  override adjust(request: BannerRequest): void {
    if (!request) return;
    this._req = request;
    this._banner?.apply(request.location);
  }

  override refresh(): void {
    const visible = this._banner?.visible ?? false;
    this._release(true);
    this._banner = this._fetch();
    this._banner.visible = visible;
  }

  private _fetch(): Banner {
    const known = this._cache.find(({ id }) => id === this._req.id);
    if (known) {
      known.apply(this._req.location);
      return known;
    }
    const banner = this._create(this._req, Cfg.AdvCfg.Banner.interval.refresh);
    this._cache.push(banner);
    return banner;
  }

  /** One that works waits, hidden, unless it has to go. */
  protected _release(forGood: boolean): void {
    const banner = this._banner;
    this._banner = null;
    if (!banner) return;
    banner.visible = false;
    if (banner.valid && !forGood) return;
    arrays.remove(this._cache, banner);
    banner.destroy();
  }
}
