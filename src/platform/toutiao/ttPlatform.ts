import { stage } from '../../engine/tree/Stage';
import type { Rectangle } from '../../foundation/geometry';
import type { Promise5 } from '../../foundation/Promise5';
import { Promise5T } from '../../foundation/Promise5';
import { smartCall } from '../../foundation/values';
import type { BannerAd, BannerRequest } from '../ads';
import { askHost, longestSilence } from '../minigame/askHost';
import { MiniGamePlatform } from '../minigame/MiniGamePlatform';
import type { PlayerInfoBtn } from '../PlayerInfoBtn';
import { Sharer } from '../Sharer';
import { type HostRecorder, type ToutiaoHost, ttObject } from './ToutiaoHost';
import { ttBannerAd } from './ttBannerAd';
import { ttPlayerInfoBtn } from './ttPlayerInfoBtn';
import { ttSharer } from './ttSharer';

/** Of a banner on a screen of the usual shape, in units of the host's window. */
const banner = { width: 160, height: 90 };

interface Codes {
  code?: string;
  anonymousCode?: string;
}

/** The game in Toutiao, which has an object of its own beside the one like WeChat's. */
export class ttPlatform extends MiniGamePlatform {
  private _isAnonymous = true;
  private _firstLogin = true;

  static get tt(): ToutiaoHost | undefined {
    return ttObject();
  }

  override get name(): string {
    return 'tt';
  }

  override get codeapi(): { api: string; post: boolean } {
    return { api: 'tt/code', post: true };
  }

  override get sharer(): ttSharer {
    return super.sharer as ttSharer;
  }

  override initAsyn(): Promise5 {
    this._watchUpdates();
    return new Promise5T((resolve) => {
      this._readDevice(() => resolve(true));
      this._read('events:', () => this._hearHost());
    });
  }

  private _hearHost(): void {
    const tt = ttObject();
    tt?.onShow((info) => {
      this._tellVisible(true, info);
      this.sharer._onVisible(true);
    });
    tt?.onHide((info) => {
      this._tellHidden(info);
      this.sharer._onVisible(false);
    });
  }

  // Login. Who isn't logged in at the host has an anonymous code only, which is no login.

  override login(caller: unknown, func: (answer?: { Code: string; AnoCode?: string }) => void): void {
    this._askCodes(
      false,
      ({ code, anonymousCode }) => func.call(caller, { Code: code ?? '', AnoCode: anonymousCode }),
      () => func.call(caller),
    );
  }

  /** Asks the player to log in at the host; once a run is enough. */
  forceLogin(): void {
    if (!this._isAnonymous || !this._firstLogin) {
      console.log('拒绝登录 ', this._isAnonymous, this._firstLogin);
      return;
    }
    this._firstLogin = false;
    this._askCodes(true);
  }

  private _askCodes(force: boolean, done?: (codes: Codes) => void, failed?: () => void): void {
    askHost<Codes>(
      (ends) => ttObject()!.login({ force, ...ends }),
      (codes) => {
        console.log('login调用成功');
        this._isAnonymous = !codes.code;
        done?.(codes);
      },
      (error) => {
        console.log('login调用失败', error);
        failed?.();
      },
      // A forced one waits for the player.
      force ? undefined : longestSilence,
    );
  }

  // Screen, sound and ads.

  override getMenuButtonBoundingClientRect(): Rectangle | null {
    return this._readRectangle(() => ttObject()?.getMenuButtonLayout?.());
  }

  /** This host's banners have one size, and their place at the foot of the screen. */
  override createBannerAd({ id = '' }: BannerRequest): BannerAd | null {
    const { windowWidth, windowHeight } = this.getDeviceInfo();
    const foot = (banner.height * (windowHeight / windowWidth)) / (stage.height / stage.width);
    const style = { left: (windowWidth - banner.width) / 2, top: windowHeight - foot, width: banner.width };
    const host = this._read('ttbanner:', () => ttObject()?.createBannerAd?.({ adUnitId: id, style }));
    return host ? new ttBannerAd(host) : null;
  }

  /** This host shows no boxes of ours: whoever asks goes on as if the player had said no. */
  override showSystemMessage(
    _msg: string,
    _title: string | null,
    _confirmText: string | null,
    _cancelText: string | null,
    caller: unknown,
    func: (confirmed: boolean) => void,
  ): void {
    smartCall(func, caller, false);
  }

  // Films of the game.

  override startRecorder(duration: number, microphoneEnabled: boolean, func: (path: string | null) => void): void {
    const recorder = this._recorder;
    if (!recorder) {
      func(null);
      return;
    }
    recorder.onError((error) => console.error('录屏出错：', error));
    recorder.onStop(({ videoPath }) => func(videoPath));
    recorder.start({ duration, microphoneEnabled });
  }

  override stopRecorder(): void {
    this._recorder?.stop();
  }

  private get _recorder(): HostRecorder | undefined {
    return ttObject()?.getGameRecorderManager?.();
  }

  override shareVideo(videoPath: string, param: object | null, title: string, func: (success: boolean) => void): void {
    const query = param ? Sharer.obj2url({ ...param }) : undefined;
    askHost(
      (ends) => ttObject()!.shareVideo!({ videoPath, query, title, ...ends }),
      () => {
        console.log('分享视频成功！');
        func(true);
      },
      () => {
        console.log('分享视频失败！');
        func(false);
      },
    );
  }

  protected override _createSharer(): ttSharer {
    return new ttSharer();
  }

  protected override _createPIBtn(): PlayerInfoBtn {
    return new ttPlayerInfoBtn(this.playerInfo);
  }
}
