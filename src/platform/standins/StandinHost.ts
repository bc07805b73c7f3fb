import { type HttpEnd, network, Socket } from '../../engine/host/network';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { frameClock } from '../../foundation/FrameClock';
import type { DeviceInfo, HostModal, LaunchInfo } from '../host';
import type {
  Ends,
  HostBanner,
  HostCard,
  HostError,
  HostInterstitial,
  HostOpenData,
  HostRectangle,
  HostRequest,
  HostSocketTask,
  HostUserInfo,
  HostVideo,
  MiniGameHost,
} from '../minigame/MiniGameHost';
import type { Director } from './Director';
import { StandinAudio } from './StandinAudio';
import { StandinBanner } from './StandinBanner';
import { StandinVideo } from './StandinVideo';
import { shelf } from './shelf';

/** Milliseconds after which the host answers, and those that it takes a player to send a card. */
const pause = 50;
const sharingTime = 4000;

/** What differs from host to host, or from test to test. */
export interface Manners {
  device?: Partial<Omit<DeviceInfo, 'safeArea'>>;
  launch?: Partial<LaunchInfo>;
  /** Where the host lays its own menu over the game. */
  menuButton?: HostRectangle;
  /** The code by which the host knows its player. */
  code?: string;
  user?: HostUserInfo;
  /** Says what became of a share, instead of leaving that to the game. */
  reportsShares?: boolean;
  /** What the next loads of a video fail with, one after the other. */
  videoFaults?: HostError[];
  bannerFault?: HostError;
  /** The script that knows the player's friends; not every host has one. */
  openData?: HostOpenData;
}

type Shared = HostCard & Ends & { cancel?: () => void };

/**
 * Plays the host of a mini-game: for whoever tries the game in a browser, and for tests. It offers what the game asks for,
 * and lets a director decide how things end.
 */
export class StandinHost extends EventDispatcher implements MiniGameHost {
  readonly audios: StandinAudio[] = [];
  readonly banners: StandinBanner[] = [];
  /** What the game puts on the card when the player shares from the host's menu. */
  menuCard: (() => HostCard) | null = null;
  private readonly _store;

  constructor(
    name: string,
    protected readonly _director: Director,
    readonly manners: Manners = {},
  ) {
    super();
    this._store = shelf(name);
  }

  // Device and launch.

  getSystemInfo({ success, complete }: Ends<Omit<DeviceInfo, 'safeArea'>>): void {
    const info = {
      brand: 'standin',
      model: 'Standin 1',
      language: 'zh_CN',
      version: '8.0.0',
      system: 'Android 12',
      platform: 'android',
      fontSizeSetting: 16,
      SDKVersion: '2.19.0',
      benchmarkLevel: 30,
      pixelRatio: 2,
      screenWidth: 375,
      screenHeight: 667,
      windowWidth: 375,
      windowHeight: 667,
      statusBarHeight: 20,
      ...this.manners.device,
    };
    this._soon(success, info);
    this._soon(complete, info);
  }

  getMenuButtonBoundingClientRect(): HostRectangle {
    return this.manners.menuButton ?? { left: 0, top: 0, width: 0, height: 0 };
  }

  getLaunchOptionsSync(): Partial<LaunchInfo> {
    return { scene: 1001, ...this.manners.launch };
  }

  onShow(listener: (info: LaunchInfo) => void): void {
    this.on('show', null, listener);
  }

  onHide(listener: (info: LaunchInfo) => void): void {
    this.on('hide', null, listener);
  }

  onAudioInterruptionEnd(listener: () => void): void {
    this.on('audioInterruptionEnd', null, listener);
  }

  onTouchEnd(listener: (touch: unknown) => void): void {
    this.on('touchEnd', null, listener);
  }

  /** The player leaves the game, or comes back. */
  tellVisible(visible: boolean): void {
    this.event(visible ? 'show' : 'hide', { ...this.getLaunchOptionsSync(), query: {} });
  }

  // The player.

  login({ success, fail }: Ends<{ code: string }>): void {
    this._director.decide('login', '', (end) => {
      if (end === 'ok') this._soon(success, { code: this.manners.code ?? 'standin' });
      else this._soon(fail, { errMsg: 'login:fail' });
    });
  }

  checkSession({ success }: Ends): void {
    this._soon(success, {});
  }

  getSetting({ success }: Ends<{ authSetting: Record<string, boolean> }>): void {
    this._soon(success, { authSetting: { 'scope.userInfo': Boolean(this.manners.user) } });
  }

  getUserInfo({ success, fail }: Ends<{ userInfo: HostUserInfo }>): void {
    const { user } = this.manners;
    if (user) this._soon(success, { userInfo: user });
    else this._soon(fail, { errMsg: 'getUserInfo:fail' });
  }

  // Storage on the device.

  setStorageSync(key: string, value: unknown): void {
    this._store.write(key, JSON.stringify(value ?? null));
  }

  setStorage({ key, data, success }: { key: string; data: unknown } & Ends): void {
    this.setStorageSync(key, data);
    this._soon(success, {});
  }

  getStorageSync(key: string): unknown {
    return JSON.parse(this._store.read(key) ?? '""');
  }

  removeStorageSync(key: string): void {
    this._store.remove(key);
  }

  clearStorageSync(): void {
    this._store.clear();
  }

  // Network.

  request({ url, data, method, header, dataType, responseType, complete }: HostRequest): void {
    const form = typeof data === 'string' ? data : toForm(data);
    const isPost = method === 'POST';
    const address = isPost || !form ? url : `${url}${url.includes('?') ? '&' : '?'}${form}`;
    const reply = responseType === 'arraybuffer' ? 'bytes' : 'text';
    network.send({ url: address, method, headers: header, body: isPost ? form : undefined, reply }, (end) => {
      complete(toReply(end, dataType === 'json'));
    });
  }

  connectSocket({ url }: { url: string }): HostSocketTask {
    const socket = new Socket(url);
    return {
      onOpen: (listener) => void socket.on('open', null, listener),
      onMessage: (listener) => void socket.on('message', null, (data) => listener({ data })),
      onClose: (listener) => void socket.on('close', null, listener),
      onError: (listener) => void socket.on('error', null, listener),
      send: ({ data }) => socket.send(data),
      close: ({ complete }) => {
        socket.close();
        this._soon(complete, {});
      },
    };
  }

  // Sounds and ads.

  createInnerAudioContext(): StandinAudio {
    const audio = new StandinAudio();
    this.audios.push(audio);
    return audio;
  }

  createBannerAd({ adUnitId, style }: Parameters<NonNullable<MiniGameHost['createBannerAd']>>[0]): HostBanner {
    const banner = new StandinBanner(adUnitId, style, this.manners.bannerFault);
    this.banners.push(banner);
    return banner;
  }

  createInterstitialAd({ adUnitId }: { adUnitId: string }): HostInterstitial {
    return {
      show: () => Promise.resolve(console.log('interstitial', adUnitId)),
      onError: () => {},
    };
  }

  createRewardedVideoAd({ adUnitId }: { adUnitId: string }): HostVideo {
    this.manners.videoFaults ??= [];
    return new StandinVideo(adUnitId, this._director, this.manners.videoFaults);
  }

  // Friends and other games.

  /** The player leaves the game for as long as it takes to choose a friend. */
  shareAppMessage(card: Shared): void {
    const start = frameClock.now;
    this.tellVisible(false);
    this._director.decide('share', card.title, (end) => {
      const left = end === 'sent' ? start + sharingTime - frameClock.now : 0;
      frameClock.later(Math.max(pause, left), () => {
        if (end === 'cancelled') card.cancel?.();
        else if (this.manners.reportsShares) (end === 'sent' ? card.success : card.fail)?.({});
        this.tellVisible(true);
      });
    });
  }

  onShareAppMessage(card: () => HostCard): void {
    this.menuCard = card;
  }

  showShareMenu({ success, complete }: Ends): void {
    this._soon(success, {});
    this._soon(complete, {});
  }

  getOpenDataContext(): HostOpenData | undefined {
    return this.manners.openData;
  }

  navigateToMiniProgram({ appId, success }: { appId: string } & Ends): void {
    console.log('navigateToMiniProgram', appId);
    this._soon(success, {});
  }

  requestSubscribeMessage({ tmplIds, success, complete }: { tmplIds: string[] } & Ends): void {
    this._director.decide('confirm', `订阅 ${tmplIds.join(' ')}`, (end) => {
      const choices = tmplIds.map((id) => [id, end === 'yes' ? 'accept' : 'reject']);
      this._soon(success, { errMsg: 'requestSubscribeMessage:ok', ...Object.fromEntries(choices) });
      this._soon(complete, {});
    });
  }

  // Boxes and the rest.

  showModal({ title, content, success }: HostModal): void {
    this._director.decide('confirm', `${title}：${content}`, (end) => this._soon(success, { confirm: end === 'yes' }));
  }

  vibrateShort(): void {
    console.log('vibrate');
  }

  vibrateLong(): void {
    console.log('vibrate long');
  }

  setClipboardData({ data, success }: { data: string } & Ends): void {
    console.log('clipboard', data);
    this._soon(success, {});
  }

  /** Hosts answer later, and without a game in the middle of a frame. */
  protected _soon<Answer>(listener: ((answer: Answer) => void) | undefined, answer: Answer): void {
    if (listener) frameClock.later(pause, () => listener(answer));
  }
}

function toForm(data: unknown): string {
  return Object.entries(data ?? {})
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');
}

function toReply({ how, status, statusText, data }: HttpEnd, isJson: boolean): Parameters<HostRequest['complete']>[0] {
  if (how !== 'load') return { errMsg: `request:fail ${how} ${statusText}` };
  return { data: isJson ? parsed(data) : data, statusCode: status, errMsg: 'request:ok' };
}

/** What can't be read stays text. */
function parsed(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    return text;
  }
}
