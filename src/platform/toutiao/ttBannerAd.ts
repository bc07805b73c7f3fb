/*
 * Lets a banner be shown before the host has loaded it. Showing records the wish, and the load
 * callback repeats the call if hiding hasn't withdrawn it meanwhile.
 */
import { BannerAd } from '../ads';
import { awaitHost } from '../minigame/askHost';
import type { HostBanner } from '../minigame/MiniGameHost';

/** A banner of the host; shown as soon as it has loaded, if it is still wanted then. */
export class ttBannerAd extends BannerAd {
  private _loaded = false;
  private _wanted = false;

  constructor(private readonly _host: HostBanner) {
    super();
    _host.onError((error) => console.error('ttbanner:', error));
    _host.onLoad(() => {
      this._loaded = true;
      if (this._wanted) this.show();
    });
  }

  get adUnitId(): string {
    return this._host.adUnitId ?? '';
  }

  show(): void {
    this._wanted = true;
    // Too early a call leaves only the wish behind.
    if (!this._loaded) return;
    awaitHost(
      () => this._host.show(),
      () => console.log('banner广告展示成功'),
      (error) => console.error('广告组件出现问题', error),
    );
  }

  hide(): void {
    this._wanted = false;
    this._host.hide();
  }

  destroy(): void {
    // After this, show stops short of the host unless another load is reported.
    this._loaded = false;
    this._host.destroy();
  }

  onResize(func: () => void): void {
    this._host.onResize(func);
  }
}
