import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import { isNumber, toNumber } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { Platform } from '../Platform';
import { gameServerSlot, noticeSlot } from '../services';
import { conchObject, createBridge, type NativeBridge } from './shell';

/** How a rewarded video ended, as newer shells tell it. */
const VideoState = { Error: 0, Closed: 1, Success: 2, Skipped: 3 } as const;

/** Older shells of these versions call every video watched; nobody watches one in less time. */
const hastyVersion = 2;
const shortestVideo = 13_000;
/** Two requests for a video within so many milliseconds are a fault of the game. */
const hastyLoad = 1000;
/** Seconds in which a success may still follow the report that the video was closed. */
const closeDelay = 1;
const expressAdVersion = 4;

type DeviceIds = { id?: unknown; mac?: unknown } | null | undefined;

/** The one who waits for the shell's answer to a question. Who asks the same anew takes the place. */
class Waiting<Answer extends unknown[]> {
  private _func: ((...answer: Answer) => void) | null | undefined = null;

  get isThere(): boolean {
    return Boolean(this._func);
  }

  wait(func?: ((...answer: Answer) => void) | null): void {
    this._func = func;
  }

  answer(...answer: Answer): void {
    const func = this._func;
    this._func = null;
    func?.(...answer);
  }
}

/**
 * The way to the native shell and back. Questions are calls of the shell's methods; its answers arrive at the functions of
 * this class, which the shell calls by name. Without a shell nothing is sent, and every question is answered at once.
 */
export class NativeFuncCaller {
  private static _me: NativeFuncCaller | null = null;
  private static _pushToken = '';

  /** Always so: the shells that could not do it are gone. */
  readonly hasCopyFunc = true;
  readonly isASVersionForTTReport = true;

  private readonly _isAndroid = Platform.isAndroid;
  private readonly _bridge: NativeBridge | null;
  private _persistentPath = '';
  private _channelName = '';
  private _iosVersion = 0;
  private _androidVersion: number | undefined;
  private _showStart = 0;
  private _lastLoad = 0;
  private _closeTimer: number | null = null;
  private _visibleCall: ((visible: boolean) => void) | null = null;

  private readonly _bannerLoad = new Waiting<[success: boolean]>();
  private readonly _rewardLoad = new Waiting<[success: boolean]>();
  private readonly _rewardClick = new Waiting<[]>();
  private readonly _rewardShown = new Waiting<[]>();
  private readonly _rewardResult = new Waiting<[success: boolean]>();
  private readonly _channel = new Waiting<[channel: string]>();
  private readonly _deviceId = new Waiting<[id: unknown, mac: unknown]>();
  private readonly _appOpenId = new Waiting<[id: unknown]>();
  private readonly _avatar = new Waiting<[success: boolean, file: string]>();

  private constructor() {
    this._bridge = this._isAndroid ? createBridge('demo.JSBridge') : Platform.isIOS ? createBridge('JSBridge') : null;
    // The shell finds the functions that it calls by this name.
    if (this._bridge) Object.assign(globalThis, { NativeFuncCaller });
    const version = conchObject()?.config?.getAppVersion?.();
    if (version === undefined) return;
    console.log('getAppVersion:', version);
    this._iosVersion = toNumber(version);
  }

  static get me(): NativeFuncCaller {
    NativeFuncCaller._me ??= new NativeFuncCaller();
    return NativeFuncCaller._me;
  }

  /** The number of the shell's bridge; none before the shell has told it. */
  get androidVersion(): number | undefined {
    return this._androidVersion;
  }

  get iosVersion(): number {
    return this._iosVersion;
  }

  get channelName(): string {
    return this._channelName;
  }

  /** Where the app may keep files. */
  get persistentPath(): string {
    return this._persistentPath;
  }

  get pushToken(): string {
    return NativeFuncCaller._pushToken;
  }

  // Sending. Each answers whether the shell took the call.

  private _send(method: string, args: unknown[]): boolean {
    try {
      const fault = this._bridge?.call(method, ...args);
      if (fault) console.log('shell:', method, fault);
      return this._bridge !== null && !fault;
    } catch (error) {
      console.error('shell:', method, error);
      return false;
    }
  }

  private _android(method: string, ...args: unknown[]): boolean {
    return this._isAndroid && this._send(method, args);
  }

  private _ios(method: string, ...args: unknown[]): boolean {
    return !this._isAndroid && this._send(method, args);
  }

  /** A method that both systems have; iOS counts its argument in the name. */
  private _both(method: string, ...args: unknown[]): boolean {
    return this._android(method, ...args) || this._ios(args.length ? `${method}:` : method, ...args);
  }

  private _ask(done: (answer: unknown) => void, method: string, ...args: unknown[]): void {
    const answer = new Waiting<[answer: unknown]>();
    answer.wait(done);
    try {
      if (this._bridge) this._bridge.callWithBack((value) => answer.answer(value), method, ...args);
      else answer.answer(undefined);
    } catch (error) {
      console.error('shell:', method, error);
      answer.answer(undefined);
    }
  }

  // The app.

  /** On Android, whose shops differ. */
  initChannelName(): void {
    if (!this._bridge || !this._isAndroid) return;
    this._ask((channel) => {
      if (typeof channel !== 'string') return;
      this._channelName = channel;
      Platform.channel = channel;
    }, 'getChannelName');
  }

  askChannel(done: (channel: string) => void): void {
    if (this._isAndroid && this._bridge) {
      done(this._channelName);
      return;
    }
    this._channel.wait(done);
    if (!this._ios('postChannel')) this._channel.answer(Platform.inst.name);
  }

  /** 0 for shells that don't know their version. */
  getASVersion(done: (version: number) => void): void {
    if (!this._isAndroid) {
      done(0);
      return;
    }
    const withVersion = (version: unknown) => {
      this._androidVersion = toNumber(version);
      done(this._androidVersion);
    };
    if (this._android('testHasASVersion')) this._ask(withVersion, 'getASVersion');
    else withVersion(0);
  }

  setVisibleCall(func: ((visible: boolean) => void) | null): void {
    this._visibleCall = func;
  }

  /** The game's code is loaded. */
  postTsLoadFinish(): void {
    this._both('tsLoadFinish');
  }

  callGameReady(): void {
    this._ios('setGameReady');
  }

  exitGame(): void {
    conchObject()?.exit?.();
  }

  setAutoSleep(enable: boolean): void {
    this._ios('setAutoSleep:', String(enable));
  }

  initPersistentPath(): void {
    this._both('initPersistentPath');
  }

  copy2clipboard(text: string): void {
    if (this._android('copy2clipboard', text)) noticeSlot.use.littleTip(ttt('复制成功'));
    else this._ios('copy2clipboard:', text);
  }

  /** The page of an app, and nothing else that an address can do. */
  openAppStore(url: string): void {
    if (/^(https|itms-apps):\/\//.test(url)) this._ios('openAppStore', url);
  }

  pickAvatar(done: (success: boolean, file: string) => void): void {
    this._avatar.wait(done);
    if (!this._both('pickAvatar')) this._avatar.answer(false, '');
  }

  // Who plays.

  askPhoneUniqueID(done: (id: unknown, mac: unknown) => void): void {
    this._deviceId.wait(done);
    if (!this._both('getPhoneUniqueID')) this._deviceId.answer('', '');
  }

  /** An id that the shell makes from what it knows of the device. */
  askAppOpenId(done: (id: unknown) => void): void {
    this._appOpenId.wait(done);
    if (!this._both('getAppOpenID')) this._appOpenId.answer('');
  }

  /** The iOS shell keeps some texts, also for the time after the game has been removed. */
  setRequisiteData(key: string, data: string): void {
    this._ios('setRequisiteData:and:', key, data);
  }

  getRequisiteData(key: string, done: (data: unknown) => void): void {
    if (this._isAndroid) done(undefined);
    else this._ask(done, 'getRequisiteData:', key);
  }

  // Ads.

  loadBanner(id: string | undefined, done: (success: boolean) => void): void {
    this._bannerLoad.wait(done);
    if (!this._both('loadBannerAd', JSON.stringify({ id }))) this._bannerLoad.answer(false);
  }

  setBannerVisible(visible: boolean): void {
    this._both('setBannerVisible', visible);
  }

  setExpressAdVisible(visible: boolean, id: string): void {
    const isKnown = !this._isAndroid || toNumber(this._androidVersion) >= expressAdVersion;
    if (isKnown) this._both('setExpressAdVisible', JSON.stringify({ id, visible }));
  }

  loadRewardAd(
    id: string,
    width: number,
    height: number,
    rewardName: string,
    rewardNum: number,
    openid: string,
    loaded: (success: boolean) => void,
    clicked?: () => void,
    shown?: () => void,
  ): void {
    const now = Date.now();
    if (now - this._lastLoad <= hastyLoad) xlaya.error('[G_ERR]', 'rewardCallLoadTwice');
    this._lastLoad = now;
    this._rewardLoad.wait(loaded);
    this._rewardClick.wait(clicked);
    this._rewardShown.wait(shown);
    const request = JSON.stringify({ id, width, height, rewardName, rewardNum, openid });
    if (!this._both('loadRewardAd', request)) this._rewardLoad.answer(false);
  }

  showRewardAd(done: (success: boolean) => void): void {
    this._closeTimer = TimerServer.me.destroy(this._closeTimer);
    this._rewardResult.wait(done);
    this._showStart = Date.now();
    if (!this._both('showRewardAd')) this._rewardResult.answer(false);
  }

  private _onRewardResult(success: boolean): void {
    const isHasty = toNumber(this._androidVersion) > hastyVersion && Date.now() - this._showStart < shortestVideo;
    this._rewardResult.answer(success && !isHasty);
  }

  private _onVideoState(state: number, message: unknown): void {
    if (!this._rewardResult.isThere) return;
    if (state === VideoState.Error || state === VideoState.Skipped || state === VideoState.Success) {
      this._closeTimer = TimerServer.me.destroy(this._closeTimer);
      this._rewardResult.answer(state === VideoState.Success);
      return;
    }
    xlaya.error('[G_ERR]', `rewardVideo: close time ${message}`);
    // The next frame may be as long as the video was, and would end any wait at once.
    this._closeTimer ??= TimerServer.me.nextFrame(this, () => {
      this._closeTimer = TimerServer.me.delay(closeDelay, this, () => {
        this._closeTimer = null;
        this._rewardResult.answer(false);
      });
    });
  }

  // Reports.

  ttReport(name: string, event: object): void {
    console.log('ttReport', name, event);
    const text = JSON.stringify(event);
    if (this._isAndroid) this._android('ttReport', name, text);
    else this._ios('trackEvent:params:', name, text);
  }

  /** How the player has registered. */
  setRegister(method: string, success: boolean): void {
    if (this._isAndroid) this._android('setRegister', method, success);
    else this._ios('setRegister:', JSON.stringify({ method, suc: success }));
  }

  purchase(
    itemType: unknown,
    itemName: unknown,
    itemId: unknown,
    itemNum: unknown,
    channel: unknown,
    moneyType: unknown,
    suc: boolean,
    moneyNum: number,
  ): void {
    this._android('reportPurchase', itemType, itemName, itemId, itemNum, channel, moneyType, suc, moneyNum);
  }

  setBuglyTag(sceneId: number): void {
    this._both('setBuglyTag', String(sceneId));
  }

  setBuglyUserId(userId: string): void {
    this._both('setBuglyUserId', userId);
  }

  setAppLogUserId(userId: string): void {
    this._both('setAppLogUserId', userId);
  }

  reportBuglyCustomException(info: string): void {
    this._both('reportBuglyCustomException', info);
  }

  /** Tries the shell's own crash report. */
  makeCrash(): void {
    this._both('makeCrash');
  }

  // What the shell calls. Anything may come here, so only the right kinds count.

  static setVisible(visible: unknown): void {
    if (typeof visible === 'boolean') NativeFuncCaller.me._visibleCall?.(visible);
  }

  static error2game(text: unknown): void {
    if (typeof text === 'string') xlaya.error('[G_ERR]', text);
  }

  static loadBannerBack(success: unknown): void {
    NativeFuncCaller.me._bannerLoad.answer(success === true);
  }

  static loadRewardAdBack(success: unknown): void {
    NativeFuncCaller.me._rewardLoad.answer(success === true);
  }

  static clickRewardAdBack(): void {
    NativeFuncCaller.me._rewardClick.answer();
  }

  static showSucCallback(): void {
    NativeFuncCaller.me._rewardShown.answer();
  }

  /** Older shells end a video so, newer ones by `videoShowCallback`. */
  static showRewardAdResult(success: unknown): void {
    NativeFuncCaller.me._onRewardResult(success === true);
  }

  static videoShowCallback(state: unknown, message?: unknown): void {
    if (isNumber(state)) NativeFuncCaller.me._onVideoState(state, message);
  }

  static getChannel(channel: unknown): void {
    NativeFuncCaller.me._channel.answer(String(channel ?? ''));
  }

  static getPhoneUniqueID(ids: unknown): void {
    const { id, mac } = (ids as DeviceIds) ?? {};
    NativeFuncCaller.me._deviceId.answer(id, mac);
  }

  static getAppOpenId(id: unknown): void {
    NativeFuncCaller.me._appOpenId.answer(id);
  }

  static pickAvatarBack(success: unknown, file: unknown): void {
    const isPicked = success === true && typeof file === 'string';
    NativeFuncCaller.me._avatar.answer(isPicked, isPicked ? file : '');
  }

  static setPersistentPath(path: unknown): void {
    if (typeof path !== 'string') return;
    NativeFuncCaller.me._persistentPath = path;
    console.log('setPersistentPath : ', path);
  }

  static recordPushToken(token: unknown): void {
    if (typeof token === 'string') NativeFuncCaller._pushToken = token;
  }

  static reportRewardAdError(type: unknown, message: unknown): void {
    gameServerSlot.use.log(`reward ad error: type : ${type}, msg : ${message}`);
  }
}
