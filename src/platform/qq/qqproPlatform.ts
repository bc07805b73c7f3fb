import type { Rectangle } from '../../foundation/geometry';
import type { Promise5 } from '../../foundation/Promise5';
import { Promise5T } from '../../foundation/Promise5';
import type { BannerAd, BannerRequest } from '../ads';
import { readEnvelope, toEnvelope } from '../envelope';
import type { LaunchInfo } from '../host';
import { MiniGamePlatform, toLaunchInfo } from '../minigame/MiniGamePlatform';
import { wxPlayerInfoBtn } from '../minigame/wxPlayerInfoBtn';
import type { IPlatformPolicy } from '../Platform';
import type { PlayerInfoBtn } from '../PlayerInfoBtn';
import { qqproBannerAd } from './qqproBannerAd';
import { qqproSharer } from './qqproSharer';

/** How the player came to the game, or back to it, as the host told it last. */
let qqProLaunchInfo: LaunchInfo | null = null;

/** The game in QQ, which also has an object like WeChat's; its own one knows how the player came back. */
export class qqproPlatform extends MiniGamePlatform {
  constructor(policy: IPlatformPolicy) {
    super(policy);
    const { qq } = globalThis as { qq?: { onShow?(listener: (info: LaunchInfo) => void): void } };
    this._read('events:', () =>
      qq?.onShow?.((info) => {
        qqProLaunchInfo = info;
      }),
    );
  }

  override get name(): string {
    return 'qqpro';
  }

  override get codeapi(): { api: string; post: boolean } {
    return { api: 'nqq/code', post: true };
  }

  override get sharer(): qqproSharer {
    return super.sharer as qqproSharer;
  }

  override initAsyn(): Promise5 {
    this._watchUpdates();
    this._watchMemory();
    return new Promise5T((resolve) => {
      this._readDevice(() => this._openShareMenu(true, () => resolve(true)));
      this._hearHost();
    });
  }

  private _hearHost(): void {
    this._call('onShow', (info) => {
      this._tellVisible(true, info);
      this.sharer._onShow();
    });
    this._call('onHide', (info) => this._tellHidden(info));
  }

  override getLaunchInfo(): LaunchInfo {
    return qqProLaunchInfo ? toLaunchInfo(qqProLaunchInfo) : super.getLaunchInfo();
  }

  /** The host's developer tool answers with a place that is none. */
  override getMenuButtonBoundingClientRect(): Rectangle | null {
    const { platform, brand } = this.getDeviceInfo();
    return platform === 'devtools' || brand === 'devtools' ? null : super.getMenuButtonBoundingClientRect();
  }

  // This host keeps texts only.

  // biome-ignore lint/suspicious/noExplicitAny: its reader knows what was written
  override getLocalStorage(key: string, fallback?: unknown): any {
    return readEnvelope(super.getLocalStorage(key), fallback);
  }

  protected override _writeStorage(key: string, value: unknown): boolean {
    return super._writeStorage(key, toEnvelope(value));
  }

  override createBannerAd(request: BannerRequest): BannerAd {
    return new qqproBannerAd(request);
  }

  override preloadBannerAds(requests: BannerRequest[]): void {
    qqproBannerAd.preload(requests);
  }

  protected override _createSharer(): qqproSharer {
    return new qqproSharer();
  }

  protected override _createPIBtn(): PlayerInfoBtn {
    return new wxPlayerInfoBtn(this.playerInfo);
  }
}
