import type { DeviceInfo, HostModal, LaunchInfo, SafeArea } from '../host';

// What the mini-game hosts offer, as far as the game uses it. WeChat calls its object "wx"; QQ and Toutiao bring one like
// it under the same name.

/** How most functions of a host answer: later, and by one of these. */
export interface Ends<Result = unknown> {
  success?: (result: Result) => void;
  fail?: (error: unknown) => void;
  /** After either. */
  complete?: (result: unknown) => void;
}

/** How some of its objects answer. */
export type HostPromise = PromiseLike<unknown> | undefined;

export interface HostRequest {
  url: string;
  data?: unknown;
  method: 'GET' | 'POST';
  header: Record<string, string>;
  /** "json" lets the host read the reply as such; what it can't read stays text. */
  dataType: 'json' | 'other';
  responseType: 'text' | 'arraybuffer';
  complete: (reply: { data?: unknown; statusCode?: number; errMsg?: string }) => void;
}

/** One player of sounds. */
export interface HostAudio {
  src: string;
  volume: number;
  autoplay: boolean;
  loop: boolean;
  /** Seconds of the beginning to leave out. */
  startTime?: number;
  play(): void;
  pause(): void;
  stop(): void;
  destroy(): void;
  onEnded(listener: () => void): void;
  onError?(listener: () => void): void;
}

export interface HostSocketTask {
  onOpen(listener: (event: unknown) => void): void;
  onMessage(listener: (message: { data: unknown }) => void): void;
  onClose(listener: () => void): void;
  onError(listener: (error: unknown) => void): void;
  send(record: { data: string } & Ends): void;
  close(record: { code: number; reason: string } & Ends): void;
}

/** Lengths in units of the host's window. */
export interface HostBannerStyle {
  left: number;
  top: number;
  width: number;
  height?: number;
  /** Known when the banner has loaded. */
  realWidth?: number;
  realHeight?: number;
}

export interface HostBanner {
  readonly adUnitId?: string;
  readonly style: HostBannerStyle;
  show(): HostPromise;
  hide(): void;
  destroy(): void;
  onLoad(listener: () => void): void;
  onError(listener: (error: HostError) => void): void;
  offError(listener: (error: HostError) => void): void;
  onResize(listener: () => void): void;
  offResize(listener: () => void): void;
}

export interface HostError {
  errMsg?: string;
  errCode?: number;
}

export interface HostVideo {
  adUnitId: string;
  load(): HostPromise;
  show(): HostPromise;
  onLoad(listener: () => void): void;
  onError(listener: (error: HostError) => void): void;
  /** Old hosts say nothing of how it ended. */
  onClose(listener: (end?: { isEnded: boolean }) => void): void;
}

export interface HostInterstitial {
  show(): HostPromise;
  onError(listener: (error: HostError) => void): void;
}

/** A card on its way to the player's friends. */
export interface HostCard {
  title: string;
  imageUrl: string;
  /** Comes back with whoever taps the card. */
  query?: string;
}

export interface HostUpdateManager {
  onCheckForUpdate(listener: (answer: { hasUpdate: boolean }) => void): void;
  onUpdateReady(listener: () => void): void;
  applyUpdate(): void;
}

export interface HostUserInfo {
  nickName?: string;
  avatarUrl?: string;
  gender?: number;
  city?: string;
  province?: string;
  country?: string;
}

export interface HostUserButton {
  show(): void;
  hide(): void;
  destroy(): void;
  /** Without `userInfo` the player has refused. */
  onTap(listener: (answer: { userInfo?: HostUserInfo }) => void): void;
}

export interface HostRectangle {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The host's script draws on it; only the game sets its size. */
export interface SharedCanvas {
  width: number;
  height: number;
}

/** The host's script that may read the player's friends. */
export interface HostOpenData {
  readonly canvas?: SharedCanvas;
  postMessage(message: object): void;
}

export interface MiniGameHost {
  // Device and launch.
  getSystemInfo(ends: Ends<Omit<DeviceInfo, 'safeArea'> & { safeArea?: SafeArea }>): void;
  getLaunchOptionsSync(): Partial<LaunchInfo>;
  getMenuButtonBoundingClientRect?(ends?: Ends): HostRectangle;
  getUpdateManager?(): HostUpdateManager | undefined;
  onMemoryWarning?(listener: (warning: number | { level: number }) => void): void;
  onShow(listener: (info: LaunchInfo) => void): void;
  onHide(listener: (info: LaunchInfo) => void): void;
  onAudioInterruptionEnd?(listener: () => void): void;
  onTouchEnd?(listener: (touch: unknown) => void): void;
  exitMiniProgram?(ends: Ends): void;
  triggerGC?(): void;

  // The player.
  login(ends: Ends<{ code: string }>): void;
  checkSession(ends: Ends): void;
  getSetting?(ends: Ends<{ authSetting?: Record<string, boolean> }>): void;
  getUserInfo?(ends: Ends<{ userInfo: HostUserInfo }>): void;
  createUserInfoButton?(record: object): HostUserButton | undefined;
  setUserCloudStorage?(record: { KVDataList: { key: string; value: string }[] }): void;

  // Storage on the device; a value keeps its kind.
  setStorageSync(key: string, value: unknown): void;
  setStorage?(record: { key: string; data: unknown } & Ends): void;
  getStorageSync(key: string): unknown;
  removeStorageSync(key: string): void;
  clearStorageSync(): void;

  // Network.
  request(request: HostRequest): void;
  /** Old hosts answer nothing: then there is one socket, and the functions below are its own. */
  connectSocket?(record: { url: string }): HostSocketTask | undefined;
  onSocketOpen?: HostSocketTask['onOpen'];
  onSocketMessage?: HostSocketTask['onMessage'];
  onSocketClose?: HostSocketTask['onClose'];
  onSocketError?: HostSocketTask['onError'];
  sendSocketMessage?: HostSocketTask['send'];
  closeSocket?: HostSocketTask['close'];

  // Sounds and ads.
  createInnerAudioContext(): HostAudio;
  createBannerAd?(record: {
    adUnitId: string;
    adIntervals?: number;
    style: HostBannerStyle;
  }): HostBanner | null | undefined;
  createInterstitialAd?(record: { adUnitId: string }): HostInterstitial | null | undefined;
  createRewardedVideoAd?(record: { adUnitId: string }): HostVideo | null | undefined;

  // Friends and other games.
  shareAppMessage(card: HostCard & Ends & { cancel?: () => void }): void;
  onShareAppMessage(card: () => HostCard): void;
  showShareMenu?(record: { withShareTicket: boolean } & Ends): void;
  getOpenDataContext?(): HostOpenData | undefined;
  navigateToMiniProgram?(record: { appId: string; path?: string; extraData?: unknown } & Ends): void;

  // Boxes and the rest.
  showModal?(modal: HostModal & Ends<{ confirm: boolean }>): void;
  vibrateShort?(record: { type: 'heavy' | 'medium' | 'light' }): void;
  vibrateLong?(): void;
  setClipboardData?(record: { data: string } & Ends): void;
  previewImage?(record: { current?: string; urls?: string[] } & Ends): void;
  openCustomerServiceConversation?(record: object): void;
}

/** The host's object; only a mini-game has one. */
export function wxObject(): MiniGameHost | undefined {
  return (globalThis as { wx?: MiniGameHost }).wx;
}
