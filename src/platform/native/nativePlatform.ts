import { SoundManager } from '../../engine/sound/SoundManager';
import { Cfg } from '../../foundation/Cfg';
import { __any_to_str } from '../../foundation/text';
import { isNull, isNumber, toNumber } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import type { BannerAd, BannerRequest } from '../ads';
import { newLoginCode } from '../browser/loginCode';
import type { DeviceInfo, LaunchInfo } from '../host';
import { askHost, longestSilence } from '../minigame/askHost';
import { type IPlatformPolicy, Platform } from '../Platform';
import type { VideoAd, VideoAdResult } from '../VideoAd';
import { NativeFuncCaller } from './NativeFuncCaller';
import { nativeBannerAd } from './nativeBannerAd';
import { nativeVideoAd } from './nativeVideoAd';
import { conchObject, fillMissingObjects } from './shell';

/** Where the login code lies: in the store of the game, and in that of the shell. */
const codeKey = 'code';

/** The game in its own shell on Android and iOS. */
export class nativePlatform extends Platform {
  private _facts: Partial<DeviceInfo> | null = null;

  constructor(policy: IPlatformPolicy) {
    super(policy);
    fillMissingObjects();
    SoundManager.effectTypes = ['wav', 'ogg'];
  }

  override get name(): string {
    return 'native';
  }

  /** Filled part of the shell's own loading picture. */
  override setProgress(percent: number): void {
    xlaya.execute('loadingView', () => conchObject()?.loadingView?.loading(percent));
  }

  override onVisible(func: (visible: boolean, info?: LaunchInfo) => void): void {
    super.onVisible(func);
    NativeFuncCaller.me.setVisibleCall(func);
  }

  override getDeviceInfo(): DeviceInfo {
    this._facts ??= readFacts();
    return this._completeDeviceInfo({
      brand: '',
      model: '',
      pixelRatio: 0,
      screenWidth: 0,
      screenHeight: 0,
      windowWidth: 375,
      windowHeight: 667,
      statusBarHeight: 0,
      language: 'cn',
      version: '',
      system: '',
      platform: '',
      fontSizeSetting: 0,
      SDKVersion: '',
      benchmarkLevel: 0,
      ...this._facts,
    });
  }

  // The code on the device is the player's account: it is looked for in every place before a new one is made.

  /** A shell that stays silent gives no code: a new one would be another account. */
  override login(caller: unknown, func: (answer?: { Code: string }) => void): void {
    if (Platform.isAndroid) {
      NativeFuncCaller.me.getASVersion((version) => {
        Platform.pkgVer = version;
      });
    }
    askHost<string>(
      (ends) => this._findCode(ends.success),
      (Code) => func.call(caller, { Code }),
      () => func.call(caller),
      longestSilence,
    );
  }

  private _findCode(done: (code: string) => void): void {
    const stored: string = this.getLocalStorage(codeKey, '');
    this.getRequisiteData(stored, (kept) => {
      if (!kept) {
        this._makeCode(done);
        return;
      }
      if (kept !== stored) this.setLocalStorage(codeKey, kept);
      done(kept);
    });
  }

  /** The code itself, or the shell's copy of it where it is missing. */
  getRequisiteData(code: string, done: (code: string) => void): void {
    if (code) done(code);
    else NativeFuncCaller.me.getRequisiteData(codeKey, (kept) => done(typeof kept === 'string' ? kept : ''));
  }

  /** The id that the shell has for this device; empty for what is none. */
  _adjustDeviceID(id: unknown): string {
    if (typeof id === 'string') return /^[ 0]*$/.test(id) ? '' : id;
    return isNumber(id) && id ? String(id) : '';
  }

  private _makeCode(done: (code: string) => void): void {
    NativeFuncCaller.me.askAppOpenId((id) => {
      const known = this._adjustDeviceID(id);
      const code = known ? `laya_${known}` : newLoginCode();
      this.setLocalStorage(codeKey, code);
      NativeFuncCaller.me.setRequisiteData(codeKey, code);
      done(code);
    });
  }

  // Ads and the rest.

  override createBannerAd(request: BannerRequest): BannerAd {
    return new nativeBannerAd(request);
  }

  override createVideoAd(callback: (result: VideoAdResult) => void): VideoAd {
    return new nativeVideoAd(callback);
  }

  override setExpressAdVisible(visible: boolean): void {
    const id = Cfg.AdvCfg.ExpressAd[this.real_name]?.[Platform.channel];
    if (id) NativeFuncCaller.me.setExpressAdVisible(visible, id);
  }

  /** Records go there as JSON. */
  override copy2clipboard(value: unknown): boolean {
    if (isNull(value)) return false;
    NativeFuncCaller.me.copy2clipboard(__any_to_str(value));
    return true;
  }
}

/** What the runtime knows of the device. The longer side of the screen is its height, however it is held. */
function readFacts(): Partial<DeviceInfo> {
  try {
    const { devicename, phonemodel, os, osversion, resolution } = JSON.parse(conchObject()!.config!.getDeviceInfo());
    const [width, height] = String(resolution)
      .split('*')
      .map((length) => toNumber(length))
      .sort((a, b) => a - b);
    const size = width > 0 && { screenWidth: width, windowWidth: width, screenHeight: height, windowHeight: height };
    return { model: devicename || phonemodel || '', platform: os ?? '', system: osversion ?? '', ...size };
  } catch (error) {
    console.error('device info:', error);
    return {};
  }
}
