/*
 * Fits the shared mini-game platform to WeChat. A start sets up the watches for updates and
 * memory, reads the device, opens the share menu and then resolves, while the host's events flow
 * through _hearHost to the callbacks that the game has registered. Banners, interstitials, sockets
 * and the sharer are built from the WeChat classes.
 */
import type { Promise5 } from '../../foundation/Promise5';
import { Promise5T } from '../../foundation/Promise5';
import { TimeUtil } from '../../foundation/TimeUtil';
import type { BannerAd, BannerRequest, InterstitialAd } from '../ads';
import { askHost } from '../minigame/askHost';
import { type MiniGameHost, wxObject } from '../minigame/MiniGameHost';
import { MiniGamePlatform } from '../minigame/MiniGamePlatform';
import { wxPlayerInfoBtn } from '../minigame/wxPlayerInfoBtn';
import type { PlayerInfoBtn } from '../PlayerInfoBtn';
import type { WSocket } from '../WSocket';
import { wxBannerAd } from './wxBannerAd';
import { wxInterstitialAd } from './wxInterstitialAd';
import { wxSharer } from './wxSharer';
import { wxWebSocket } from './wxWebSocket';

/** What the analytics plug-in adds to the host's object. */
interface WithAnalytics {
  aldSendEvent?(eventKey: string, param?: unknown): void;
}

/** The game in WeChat. */
export class wxPlatform extends MiniGamePlatform {
  /** The host's own object, for what only some features ask of it. */
  static get wx(): MiniGameHost | undefined {
    return wxObject();
  }

  override get name(): string {
    return 'wx';
  }

  override get sharer(): wxSharer {
    // The cast rests on _createSharer below, which makes a wxSharer; change the two together.
    return super.sharer as wxSharer;
  }

  override initAsyn(): Promise5 {
    this._watchUpdates();
    this._watchMemory();
    return new Promise5T((resolve) => {
      // The share menu has to wait until the device has been read. No path here rejects, so the
      // start ends with true or not at all.
      this._readDevice(() => this._openShareMenu(false, () => resolve(true)));
      // Outside the callbacks above, so events are heard even while the device has not answered.
      this._hearHost();
    });
  }

  private _hearHost(): void {
    this._call('onShow', (info) => {
      this._tellVisible(true, info);
      this.sharer._onShow();
    });
    this._call('onHide', (info) => this._tellVisible(false, info));
    // The callback is looked up when the event comes, so one registered after the start is heard
    // too.
    this._call('onAudioInterruptionEnd', () => this._audioInterruptionEndCB?.());
    this._call('onTouchEnd', (touch) => this._touchendcb?.(touch));
  }

  override setLocalStorageAsync(key: string, value: unknown, done: (isKept: boolean) => void): void {
    // On a host without setStorage the call throws inside askHost, and done hears false as for any
    // other failure.
    askHost(
      (ends) => this._host.setStorage!({ key, data: value, ...ends }),
      () => done(true),
      () => done(false),
    );
    TimeUtil.storeChanged();
  }

  override createWebSocket(url: string): WSocket {
    return new wxWebSocket(url);
  }

  // Sound.

  /** Music that is on already goes on. */
  override playMusic(url: string, volume: number): void {
    // Resuming ignores the new volume. A channel that is over can't go on, so the same URL is then
    // started afresh.
    if (this._bgmChannel?.url === url && !this._bgmChannel.isOver) this._bgmChannel.resume();
    else super.playMusic(url, volume);
  }

  // Ads.

  override createBannerAd(request: BannerRequest): BannerAd {
    return new wxBannerAd(request);
  }

  override preloadBannerAds(requests: BannerRequest[]): void {
    wxBannerAd.preload(requests);
  }

  override createInterstitialAd(adUnitId: string): InterstitialAd | null {
    const create = () => {
      const host = this._host.createInterstitialAd?.({ adUnitId });
      return host && new wxInterstitialAd(host);
    };
    // A host without such ads, a throw from the host and a throw from the wrapper's constructor
    // all end as null, so callers have one case to check.
    return this._read('interstitial:', create) ?? null;
  }

  override sdkEvent(eventKey: string, param?: unknown): void {
    this._read('sdkEvent:', () => (this._host as WithAnalytics).aldSendEvent?.(eventKey, param));
  }

  protected override _createSharer(): wxSharer {
    return new wxSharer();
  }

  protected override _createPIBtn(): PlayerInfoBtn {
    return new wxPlayerInfoBtn(this.playerInfo);
  }
}
