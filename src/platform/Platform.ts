import { onPageLeft, reloadPage } from '../engine/host/leaving';
import { playerCookie } from '../engine/host/playerCookie';
import { type DeviceStore, deviceStore } from '../engine/host/storage';
import { type SoundChannel, SoundManager } from '../engine/sound/SoundManager';
import { _Math } from '../foundation/_Math';
import { AppSetting } from '../foundation/AppSetting';
import type { Rectangle } from '../foundation/geometry';
import { Promise5 } from '../foundation/Promise5';
import { TimeUtil } from '../foundation/TimeUtil';
import { smartCall } from '../foundation/values';
import type { BannerAd, BannerRequest, InterstitialAd } from './ads';
import { LayaWebRequester } from './browser/LayaWebRequester';
import { newLoginCode } from './browser/loginCode';
import { WebSocket } from './browser/WebSocket';
import { readEnvelope, toEnvelope } from './envelope';
import {
  type DeviceInfo,
  findPlatformType,
  type HostModal,
  type LaunchInfo,
  PlatformType,
  type SafeArea,
} from './host';
import { type Open, openDataSlot } from './Open';
import { type HostProfile, PlayerInfo } from './PlayerInfo';
import { PlayerInfoBtn } from './PlayerInfoBtn';
import { RankListEntry } from './ranks/RankListEntry';
import type { IRankPolicy } from './ranks/rank';
import { Sharer } from './Sharer';
import { noticeSlot } from './services';
import { VideoAd, type VideoAdResult } from './VideoAd';
import type { WebRequester } from './WebRequester';
import type { WSocket } from './WSocket';

/** The game object, as the host asks it. */
export interface IPlatformPolicy {
  createRankPolicy(rankName: string): IRankPolicy | null | undefined;
}

/** The adaptor of each host that has one of its own. */
export type Adaptors = Partial<Record<PlatformType, new (policy: IPlatformPolicy) => Platform>>;

const loginCodeKey = '_login_code';
const provinces = ['彭浦', '门头沟', '八里台', '丁家坡', '三棵树', '铁岭', '南天门'];

/**
 * The one object between the game and whatever runs it. This class serves browsers; each adaptor overrides what its host
 * does otherwise. A service that the host lacks does nothing and says so in its answer, so that no caller asks for the host.
 */
export class Platform {
  /** Version of the installed package; 0 where there is none. */
  static pkgVer = 0;
  /** Through which shop the game came to the player. */
  static channel = 'laya';

  private static _type: PlatformType | null = null;
  private static _ins: Platform | null = null;

  private _playerInfo: PlayerInfo | null = null;
  private _pibtn: PlayerInfoBtn | null = null;
  private _sharer: Sharer | null = null;
  private _open: Open | null = null;
  private _rankListEntry: RankListEntry | null = null;
  protected _bgmChannel: SoundChannel | null = null;
  /** By which a browser's player is known. */
  private _loginCode = '';

  protected _viscb: ((visible: boolean, info?: LaunchInfo) => void) | null = null;
  protected _audioInterruptionEndCB: (() => void) | null = null;
  protected _touchendcb: ((touch: unknown) => void) | null = null;
  protected _exitcb: (() => void) | null = null;

  constructor(private readonly _policy: IPlatformPolicy) {}

  // What runs the game.

  static get type(): PlatformType {
    Platform._type ??= findPlatformType();
    return Platform._type;
  }

  /** There from `init` on. */
  static get inst(): Platform {
    return Platform._ins!;
  }

  /** Makes the one platform of this run. */
  static init(policy: IPlatformPolicy, adaptors: Adaptors = {}): void {
    const Adaptor = adaptors[Platform.type] ?? Platform;
    Platform._ins ??= new Adaptor(policy);
  }

  /** The developer tool of WeChat. */
  static get isWeixinIDE(): boolean {
    return Platform.inst.getDeviceInfo().brand === 'devtools';
  }

  static get isWeixin(): boolean {
    return Platform.type === PlatformType.WX;
  }

  static get isQQ(): boolean {
    return Platform.type === PlatformType.QQPro;
  }

  static get isTT(): boolean {
    return Platform.type === PlatformType.TT;
  }

  static get isRealWeixin(): boolean {
    return Platform.isWeixin && !Platform.isWeixinIDE;
  }

  static get isFacebook(): boolean {
    return Platform.type === PlatformType.FB;
  }

  static get compatibleWithWX(): boolean {
    return Platform.isWeixin || Platform.isQQ || Platform.isTT;
  }

  /** Anything but a mini-game. */
  static get isBrowser(): boolean {
    return !Platform.compatibleWithWX;
  }

  /** A browser in which the game is made and tried. */
  static get isLayaIDE(): boolean {
    return Platform.type === PlatformType.Web;
  }

  static get isIOS(): boolean {
    return Platform.inst.getDeviceInfo().platform === 'ios';
  }

  static get isAndroid(): boolean {
    return Platform.inst.getDeviceInfo().platform === 'android';
  }

  static get isNative(): boolean {
    return Platform.type === PlatformType.Native;
  }

  get policy(): IPlatformPolicy {
    return this._policy;
  }

  /** Names the host in tables and reports. */
  get name(): string {
    return 'laya';
  }

  /** `name`, with the two systems of the shell told apart. */
  get real_name(): string {
    if (this.name !== 'native') return this.name;
    return Platform.isIOS ? 'ios' : 'android';
  }

  get version(): string {
    return AppSetting.version;
  }

  /** Set up the host; the game waits for the answer. */
  initAsyn(): Promise5 {
    this._tellProfile('layauser', '');
    return new Promise5((resolve) => resolve());
  }

  startGameAsync(): Promise5 {
    return new Promise5((resolve) => resolve());
  }

  /** Percent of the start that are done, for hosts that show it. */
  setProgress(_percent: number): void {}

  // Device and launch.

  getLaunchInfo(): LaunchInfo {
    return { scene: 0, query: {} };
  }

  getDeviceInfo(): DeviceInfo {
    return this._completeDeviceInfo({
      brand: '',
      model: '',
      language: 'cn',
      version: '',
      system: '',
      platform: '',
      fontSizeSetting: 0,
      SDKVersion: '',
      benchmarkLevel: 0,
      pixelRatio: 0,
      screenWidth: 720,
      screenHeight: 1280,
      windowWidth: 375,
      windowHeight: 667,
      statusBarHeight: 0,
    });
  }

  /** Without a safe area of the host's, the whole window is safe. */
  protected _completeDeviceInfo(info: Omit<DeviceInfo, 'safeArea'> & { safeArea?: SafeArea }): DeviceInfo {
    const { windowWidth: width, windowHeight: height } = info;
    info.safeArea ??= { left: 0, right: width, top: 0, bottom: height, width, height };
    return info as DeviceInfo;
  }

  /** Where the host's own menu button lies, in units of its window. */
  getMenuButtonBoundingClientRect(): Rectangle | null {
    return null;
  }

  // Player and login.

  get playerInfo(): PlayerInfo {
    this._playerInfo ??= new PlayerInfo();
    return this._playerInfo;
  }

  get piBtn(): PlayerInfoBtn {
    this._pibtn ??= this._createPIBtn();
    return this._pibtn;
  }

  /** Path of the server that turns the host's login code into a login. */
  get codeapi(): { api: string; post: boolean } {
    return { api: 'wx/code', post: true };
  }

  /** Calls back once with the host's code, or with nothing when there is none. */
  login(caller: unknown, func: (answer?: { Code: string; AnoCode?: string }) => void): void {
    const code = this.getLocalStorage(loginCodeKey, '') || playerCookie.read() || newLoginCode();
    this._keepLoginCode(code);
    const ownProvince = AppSetting.isTest ? provinces[_Math.random_range_int(0, provinces.length)] : '本省';
    this._tellProfile(code.slice(0, 8), this.getLocalStorage('province') || ownProvince);
    func.call(caller, { Code: code });
  }

  /** Calls back once with whether a stored login may be used again. */
  checkSession(caller: unknown, func: (valid: boolean) => void): void {
    const code = this.getLocalStorage(loginCodeKey, '');
    if (code) this._keepLoginCode(code);
    func.call(caller, Boolean(code));
  }

  private _keepLoginCode(code: string): void {
    this._loginCode = code;
    this.setLocalStorage(loginCodeKey, code);
    playerCookie.write(code);
  }

  protected _createPIBtn(): PlayerInfoBtn {
    return new PlayerInfoBtn(this.playerInfo);
  }

  private _tellProfile(nickName: string, province: string): void {
    const profile: HostProfile = { nickName, avatarUrl: '', gender: 0, city: '', province, country: '' };
    this.playerInfo.__revData(profile, false);
  }

  // Storage on the device.

  protected readonly _store = deviceStore as DeviceStore<unknown>;

  /** Answers whether the device has kept it. */
  setLocalStorage(key: string, value: unknown): boolean {
    const isKept = this._writeStorage(key, value);
    TimeUtil.storeChanged();
    return isKept;
  }

  /** For large values: hosts that can write them without stopping the game. Tells then whether the device has kept it. */
  setLocalStorageAsync(key: string, value: unknown, done: (isKept: boolean) => void): void {
    done(this.setLocalStorage(key, value));
  }

  /** Answers `fallback` when nothing was ever written. */
  // biome-ignore lint/suspicious/noExplicitAny: its reader knows what was written
  getLocalStorage(key: string, fallback?: unknown): any {
    return readEnvelope(this._store.read(key) as string | null, fallback);
  }

  removeLocalStorage(key: string): void {
    this._store.remove(key);
    TimeUtil.storeChanged();
  }

  clearLocalStorage(): void {
    this._store.clear();
    TimeUtil.storeChanged();
  }

  protected _writeStorage(key: string, value: unknown): boolean {
    return this._store.write(key, toEnvelope(value));
  }

  // Network.

  createWebRequester(): WebRequester {
    return new LayaWebRequester();
  }

  createWebSocket(url: string): WSocket {
    return new WebSocket(url);
  }

  // Sound.

  playSound(url: string, volume?: number): void {
    SoundManager.setSoundVolume(volume || 0.5);
    SoundManager.playSound(url, 1);
  }

  playMusic(url: string, volume: number): void {
    const channel = SoundManager.playMusic(url, 0);
    if (!channel) return;
    channel.volume = volume;
    this._bgmChannel = channel;
  }

  stopMusic(): void {
    this._bgmChannel?.stop();
    this._bgmChannel = null;
  }

  pauseMusic(): void {
    this._bgmChannel?.pause();
  }

  resumeMusic(): void {
    this._bgmChannel?.resume();
  }

  // What the host tells the game. Each keeps the last function it got.

  onVisible(func: (visible: boolean, info?: LaunchInfo) => void): void {
    this._viscb = func;
  }

  onAudioInterruptionEnd(func: () => void): void {
    this._audioInterruptionEndCB = func;
  }

  onTouchEnd(func: (touch: unknown) => void): void {
    this._touchendcb = func;
  }

  /** Browsers don't tell hiding from leaving: both may be the end. Other hosts tell the first by `onVisible`. */
  onExit(func: () => void): void {
    if (!this._exitcb) onPageLeft(() => this._leave());
    this._exitcb = func;
  }

  private _leave(): void {
    // Whoever has emptied the browser while playing still wants his park.
    if (this._loginCode && !this.getLocalStorage(loginCodeKey)) this._keepLoginCode(this._loginCode);
    this._exitcb?.();
  }

  // Ads.

  createBannerAd(_request: BannerRequest): BannerAd | null {
    return null;
  }

  preloadBannerAds(_requests: BannerRequest[]): void {}

  createInterstitialAd(_id: string): InterstitialAd | null {
    return null;
  }

  createVideoAd(callback: (result: VideoAdResult) => void): VideoAd {
    return new VideoAd(callback);
  }

  setExpressAdVisible(_visible: boolean): void {}

  // Sharing, ranks and friends.

  get sharer(): Sharer {
    this._sharer ??= this._createSharer();
    return this._sharer;
  }

  get open(): Open {
    this._open ??= this._createOpen();
    return this._open;
  }

  get rankListEntry(): RankListEntry {
    this._rankListEntry ??= this._createRankListEntry();
    return this._rankListEntry;
  }

  protected _createSharer(): Sharer {
    return new Sharer();
  }

  protected _createOpen(): Open {
    const open = openDataSlot.use.create();
    open.init();
    return open;
  }

  protected _createRankListEntry(): RankListEntry {
    return new RankListEntry(this);
  }

  setUserCloudStorages(_values: { key: string; value: string }[]): void {}

  setUserCloudStorage(_key: string, _value: string): void {}

  /** Calls back with the path of the film, or with null. */
  startRecorder(_duration: number, _withMicrophone: boolean, func: (path: string | null) => void): void {
    func(null);
  }

  stopRecorder(): void {}

  shareVideo(_path: string, _query: object, _title: string, func: (success: boolean) => void): void {
    func(false);
  }

  // Boxes, and the rest of what a host can do.

  /** Asks the player yes or no; anything but the confirm button is a no. */
  showSystemMessage(
    msg: string,
    title: string | null,
    confirmText: string | null,
    _cancelText: string | null,
    caller: unknown,
    func: (confirmed: boolean) => void,
  ): void {
    noticeSlot.use.askYesNo(msg, title, confirmText, (confirmed) => smartCall(func, caller, confirmed));
  }

  showModal(_modal: HostModal): void {}

  navigatePage(_url: string, _params?: unknown): boolean {
    console.warn('Platform.navigatePage not supported');
    return false;
  }

  navigatorTo(_appId: string, _extraData?: unknown, _path?: string): boolean {
    return false;
  }

  vibrate(_long?: boolean): boolean {
    console.warn('vibrate not supported');
    return false;
  }

  copy2clipboard(_value: string): boolean {
    return false;
  }

  triggerGC(_delay?: number): void {}

  exit(): void {}

  /** Starts the game anew. Where the host can't do that, the game ends, and the player opens it again. */
  restart(): void {
    if (!reloadPage()) this.exit();
  }

  previewImage(_record: object): void {}

  openCustomerServiceConversation(_record: object): void {}

  creatDesktop(): void {}

  // Reports to the host's own analytics.

  report(_data: unknown): void {}

  logToFile(_msg: string): void {}

  sdkDot(_type: unknown, _param?: unknown): void {}

  sdkEvent(_key: string, _param?: unknown): void {}

  sdkTrack(_id: unknown, _name?: unknown, _value?: unknown): void {}

  sdkLogin(_param?: unknown): void {}

  sdkActive(): void {}

  sdkLoadingFinish(): void {}

  sdkRefuseAuth(): void {}

  sdkLaunch(_key: string): void {}

  sdkGetData(_type: unknown): unknown {
    return undefined;
  }

  sdkInit(_record: { appId: string; openId: string }): void {}
}
