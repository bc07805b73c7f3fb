import { setAudioOut } from '../../engine/host/audio';
import { DeviceStore } from '../../engine/host/storage';
import { Cfg } from '../../foundation/Cfg';
import { Rectangle } from '../../foundation/geometry';
import { TimerServer } from '../../foundation/TimerServer';
import { __any_to_str, ttt } from '../../foundation/text';
import { isNull, toNumber } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import type { DeviceInfo, HostModal, LaunchInfo } from '../host';
import { Platform } from '../Platform';
import { SoundMgr } from '../SoundMgr';
import { gameServerSlot } from '../services';
import type { VideoAd, VideoAdResult } from '../VideoAd';
import type { WebRequester } from '../WebRequester';
import { askHost, longestSilence } from './askHost';
import { HostPlayers } from './HostPlayers';
import { type HostRectangle, type MiniGameHost, wxObject } from './MiniGameHost';
import { WXWebRequester } from './WXWebRequester';
import { wxVideoAd } from './wxVideoAd';

/** Seconds in which requests for a collection become one. */
const usualGCDelay = 0.3;

/** All that these hosts allow on Android. */
const mostPlayers = 10;

const memoryWarnings: Record<number, string | undefined> = { 5: 'moderate', 10: 'low', 15: 'critical' };

type ArgsOf<Function> = Function extends (...args: infer Args) => unknown ? Args : never;

/** What WeChat, QQ and Toutiao have in common. A function that their host lacks, or breaks in, does nothing. */
export abstract class MiniGamePlatform extends Platform {
  private _device: DeviceInfo | null = null;
  private _gcTimer: number | null = null;

  constructor(...args: ConstructorParameters<typeof Platform>) {
    super(...args);
    setAudioOut(new HostPlayers(mostPlayers));
  }

  /** The host runs short of memory. Nothing can be given up at once: the textures in use are all that there are. */
  static onMemoryWarning(level: number): void {
    const name = memoryWarnings[level];
    console.warn(name ? `内存警告：${name}` : `未知内存警告等级：${level}`);
  }

  /** One that isn't there is one that can do nothing. */
  protected get _host(): MiniGameHost {
    return wxObject() ?? ({} as MiniGameHost);
  }

  /** Calls a function that the host may lack; answers whether it took the call. */
  protected _call<Name extends keyof MiniGameHost>(
    name: Name,
    ...args: ArgsOf<NonNullable<MiniGameHost[Name]>>
  ): boolean {
    const host = this._host;
    if (!host[name]) return false;
    try {
      (host[name] as (...args: unknown[]) => unknown)(...args);
      return true;
    } catch (error) {
      console.error(`${name}:`, error);
      return false;
    }
  }

  /** What the host answers at once; nothing where it breaks. */
  protected _read<Value>(what: string, read: () => Value): Value | undefined {
    try {
      return read();
    } catch (error) {
      console.log(what, error);
      return undefined;
    }
  }

  // Start.

  protected _watchUpdates(): void {
    this._read('updates:', () => {
      const manager = this._host.getUpdateManager?.();
      manager?.onCheckForUpdate(({ hasUpdate }) => hasUpdate && console.log('wx check has update'));
      manager?.onUpdateReady(() => gameServerSlot.use.offerUpdate(manager));
    });
  }

  protected _watchMemory(): void {
    // Some hosts hand over the level in a record.
    const listener = (warning: number | { level: number }) =>
      MiniGamePlatform.onMemoryWarning(typeof warning === 'number' ? warning : toNumber(warning?.level));
    console.log(this._call('onMemoryWarning', listener) ? 'register memory warning' : 'memory warning not support');
  }

  /** What the host doesn't say stays as it usually is. */
  protected _readDevice(done: () => void): void {
    askHost<Parameters<Platform['_completeDeviceInfo']>[0]>(
      (ends) => this._host.getSystemInfo(ends),
      (info) => {
        this._device = this._completeDeviceInfo({ ...super.getDeviceInfo(), safeArea: undefined, ...info });
        console.log('get sys info', info);
        done();
      },
      done,
      longestSilence,
    );
  }

  protected _openShareMenu(withShareTicket: boolean, done: () => void): void {
    askHost((ends) => this._host.showShareMenu!({ withShareTicket, ...ends }), done, done, longestSilence);
  }

  /** Whatever goes wrong in the game then, the host's other listeners hear of it, too. */
  protected _tellVisible(visible: boolean, info: LaunchInfo): void {
    xlaya.execute('platform.visible', () => this._viscb?.(visible, visible ? toLaunchInfo(info ?? {}) : info));
  }

  /** The running game reports itself that it is left; before it runs, nobody else would. */
  protected _tellHidden(info: LaunchInfo): void {
    if (this._viscb) this._tellVisible(false, info);
    else gameServerSlot.use.reportHide();
  }

  // Device and launch.

  override getDeviceInfo(): DeviceInfo {
    return this._device ?? super.getDeviceInfo();
  }

  override getLaunchInfo(): LaunchInfo {
    return toLaunchInfo(this._read('launch:', () => this._host.getLaunchOptionsSync()) ?? {});
  }

  override getMenuButtonBoundingClientRect(): Rectangle | null {
    return this._readRectangle(() => this._host.getMenuButtonBoundingClientRect?.({ success() {}, fail() {} }));
  }

  /** A host that doesn't know yet where its button lies says 0. */
  protected _readRectangle(read: () => HostRectangle | undefined): Rectangle | null {
    const { left = 0, top = 0, width = 0, height = 0 } = this._read('bound error', read) ?? {};
    return left && top ? new Rectangle(left, top, width, height) : null;
  }

  // Login.

  override login(caller: unknown, func: (answer?: { Code: string; AnoCode?: string }) => void): void {
    askHost<{ code: string }>(
      (ends) => this._host.login(ends),
      ({ code }) => {
        console.log('login');
        func.call(caller, { Code: code });
      },
      (error) => {
        console.log('login failed', error);
        func.call(caller);
      },
      longestSilence,
    );
  }

  /** Only the public's builds may use a login again: all others try the whole way each time. */
  override checkSession(caller: unknown, func: (valid: boolean) => void): void {
    if (!gameServerSlot.use.isReleaseBuild()) {
      func.call(caller, false);
      return;
    }
    console.log('check session');
    askHost(
      (ends) => this._host.checkSession(ends),
      () => func.call(caller, true),
      (error) => {
        console.log('wx check session failed:', error);
        func.call(caller, false);
      },
      longestSilence,
    );
  }

  // Storage on the device. The host keeps each value with its kind.

  protected override readonly _store = new DeviceStore<unknown>(() => ({
    getItem: (key) => this._host.getStorageSync(key),
    setItem: (key, value) => this._host.setStorageSync(key, value),
    removeItem: (key) => this._host.removeStorageSync(key),
    clear: () => this._host.clearStorageSync(),
  }));

  // biome-ignore lint/suspicious/noExplicitAny: its reader knows what was written
  override getLocalStorage(key: string, fallback?: unknown): any {
    const value = this._store.read(key);
    return isNull(value) || value === '' ? fallback : value;
  }

  protected override _writeStorage(key: string, value: unknown): boolean {
    return this._store.write(key, value);
  }

  override setUserCloudStorages(values: { key: string; value: string }[]): void {
    this._call('setUserCloudStorage', { KVDataList: values });
  }

  override setUserCloudStorage(key: string, value: string): void {
    const versionKey = gameServerSlot.use.isTestBuild() ? 'vc_test' : 'vc';
    this.setUserCloudStorages([
      { key, value },
      { key: versionKey, value: String(Cfg.SystemCfg.versionCode) },
    ]);
  }

  // Network and ads.

  override createWebRequester(): WebRequester {
    return new WXWebRequester();
  }

  override createVideoAd(callback: (result: VideoAdResult) => void): VideoAd {
    return new wxVideoAd(callback);
  }

  // Boxes, and the rest of what these hosts can do.

  override showSystemMessage(
    msg: string,
    title: string | null,
    confirmText: string | null,
    cancelText: string | null,
    caller: unknown,
    func: (confirmed: boolean) => void,
  ): void {
    const texts = {
      title: title || ttt('提示'),
      cancelText: cancelText || ttt('取消'),
      confirmText: confirmText || ttt('确定'),
    };
    askHost<{ confirm: boolean }>(
      (ends) => this._host.showModal!({ ...texts, content: msg, ...ends }),
      ({ confirm }) => func.call(caller, confirm),
      () => func.call(caller, false),
    );
  }

  override showModal(modal: HostModal): void {
    this._call('showModal', modal);
  }

  override navigatorTo(appId: string, extraData?: unknown, path?: string): boolean {
    return this._call('navigateToMiniProgram', { appId, path, extraData, success() {}, fail() {} });
  }

  override vibrate(long?: boolean): boolean {
    if (!SoundMgr.vibrateOpened) return false;
    return long ? this._call('vibrateLong') : this._call('vibrateShort', { type: 'light' });
  }

  /** Records go there as JSON. */
  override copy2clipboard(value: unknown): boolean {
    if (isNull(value)) return false;
    return this._call('setClipboardData', {
      data: __any_to_str(value),
      success: () => console.log('copyclip'),
      fail: () => console.error('copyclip failed'),
    });
  }

  /** After `delay` seconds; what is asked for until then becomes one collection. */
  override triggerGC(delay = usualGCDelay): void {
    if (delay > 0) {
      this._gcTimer ??= TimerServer.me.delay(delay, this, () => this.triggerGC(0));
      return;
    }
    this._gcTimer = TimerServer.me.destroy(this._gcTimer);
    this._call('triggerGC');
  }

  override exit(): void {
    if (!this._host.exitMiniProgram) {
      console.error('当前微信版本不支持退出小游戏');
      return;
    }
    console.log('try exit wx game');
    this._call('exitMiniProgram', {
      success: () => console.log('exit game success'),
      fail: () => console.log('exit game failed'),
    });
  }

  override previewImage(record: { current?: string; urls?: string[] } | null): boolean {
    if (!record) return false;
    const { current, urls } = record;
    return this._call('previewImage', {
      current,
      urls,
      success: () => console.log('previewImage'),
      fail: () => console.error('preview failed'),
    });
  }

  override openCustomerServiceConversation(record: object): void {
    this._call('openCustomerServiceConversation', record);
  }
}

/** The fields of a launch, or of a return, that the game knows. */
export function toLaunchInfo({ scene = 0, query, shareTicket, referrerInfo }: Partial<LaunchInfo>): LaunchInfo {
  return { scene, query: query ?? {}, shareTicket, referrerInfo };
}
