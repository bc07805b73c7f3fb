import { AppSetting } from '../foundation/AppSetting';
import { AppVersion } from '../foundation/AppVersion';
import { frameClock } from '../foundation/FrameClock';
import { TimeUtil } from '../foundation/TimeUtil';
import { ttt } from '../foundation/text';
import { isNull, toNumber } from '../foundation/values';
import { Platform } from '../platform/Platform';
import type { WebReqItem } from '../platform/WebReqItem';
import { BGAsk } from './BGAsk';
import { loadingSlot } from './services';
import { tryAgain } from './tryAgain';
import { WebAPI } from './WebAPI';

/** What the server calls this build. */
const ServerState = { Test: 0, Review: 1, Release: 2 } as const;

/** How much a newer client matters to the running one. */
const ClientUpdate = { None: 0, Optional: 1, Required: 2 } as const;

/** Installs what the host has downloaded and starts the game anew. */
export interface UpdateManager {
  applyUpdate(): void;
}

/** Which reports the server wants. */
export interface ReportSwitch {
  track: unknown;
  settle: unknown;
  adv: unknown;
  share: unknown;
  err: boolean;
}

interface VersionReply {
  Url?: string;
  /** Milliseconds. */
  SrvTime?: number;
  State?: number;
  WsOk?: boolean | number;
  Resource?: string;
  ReportSwitch?: { [name in 'Track' | 'Settle' | 'Adv' | 'Share' | 'Err' | 'BlackIP']?: unknown };
  DataPutInterval?: number;
}

/** For who plays already. */
const millisecondsUntilRetry = 60_000;
const usualPutInterval = 15;

/** The first question to the game's server: where it lies, what time it is, what this build may do. */
export class VersionCheck {
  private static _state: number = ServerState.Release;
  private static _wsOK = false;
  private static _resourceVersion: string | null | undefined = null;
  private static _clientVersion = '0.0.0';
  private static _reportSwitch: ReportSwitch = { track: false, settle: false, adv: false, share: false, err: true };
  private static _dataPutInterval = usualPutInterval;
  private static _blackIP = false;
  private static _func: (() => void) | null = null;

  private static _wxNeedUpd = false;
  private static _updateManager: UpdateManager | null = null;
  private static _gameNeedUpd: number = ClientUpdate.None;
  private static _preCheckGameUpdTime = 0;

  static get state(): number {
    return VersionCheck._state;
  }

  static get isTest(): boolean {
    return VersionCheck._state === ServerState.Test;
  }

  static get isReview(): boolean {
    return VersionCheck._state === ServerState.Review || VersionCheck._blackIP;
  }

  static get isRelease(): boolean {
    return VersionCheck._state === ServerState.Release;
  }

  /** Names the overlays of the configuration; follows the debug level, and so a developer's account. */
  static get stateName(): 'test' | 'release' | 'review' {
    if (AppSetting.isTest) return 'test';
    return AppSetting.isRelease ? 'release' : 'review';
  }

  /** "base" or "base-diff": the lists of the versions of all files. */
  static get resourceVersion(): string | null | undefined {
    return VersionCheck._resourceVersion;
  }

  /** The newest client that the server knows. */
  static get clientVersion(): string {
    return VersionCheck._clientVersion;
  }

  static get reportSwitch(): ReportSwitch {
    return VersionCheck._reportSwitch;
  }

  /** Seconds between two uploads of the player's data. */
  static get dataPutInterval(): number {
    return VersionCheck._dataPutInterval;
  }

  static get wsOK(): boolean {
    return VersionCheck._wsOK;
  }

  /** Whether the player's address counts as sensitive. */
  static get isBlackIP(): boolean {
    return VersionCheck._blackIP;
  }

  /** Asks until the server answers, then calls back. A later `init` takes the place of an earlier one's callback. */
  static init(done: () => void): void {
    VersionCheck._func = done;
    VersionCheck._DoReqVersion();
  }

  private static _DoReqVersion(): void {
    loadingSlot.use.setInfo(ttt('检测游戏版本..'), 0.1);
    TimeUtil.startMeasureDelay();
    const pars = { cv: AppSetting.version };
    BGAsk.rpc_wild(WebAPI.Login.Version.Cfg_Get, pars).then(VersionCheck._RevVersionInfo);
  }

  private static readonly _RevVersionInfo = (item: WebReqItem): void => {
    TimeUtil.endMeasureDelay();
    if (!item.success) {
      const unreachable = ttt('访问服务器失败，请检查网络状态！');
      console.log('请求版本信息失败：', item.data);
      loadingSlot.use.debug(`请求版本信息失败${item.error}`);
      loadingSlot.use.warn(unreachable);
      if (tryAgain(unreachable, VersionCheck._DoReqVersion)) return;
      frameClock.once(millisecondsUntilRetry, VersionCheck, VersionCheck._DoReqVersion);
      return;
    }
    const reply: VersionReply = item.data ?? {};
    // Before all else: a test build may do what others may not.
    VersionCheck._state = reply.State ?? VersionCheck._state;
    AppSetting.dynamicWebUrl = serverAddress(reply.Url);
    setClock(reply.SrvTime);
    VersionCheck._wsOK = reply.WsOk === true || reply.WsOk === 1;
    VersionCheck._resourceVersion = reply.Resource;
    VersionCheck._parseReportSwitch(reply);
    VersionCheck._func?.();
  };

  private static _parseReportSwitch({ ReportSwitch: wished, DataPutInterval }: VersionReply): void {
    if (isNull(wished)) return;
    const { Track: track, Settle: settle, Adv: adv, Share: share, Err, BlackIP } = wished;
    VersionCheck._reportSwitch = { track, settle, adv, share, err: Err !== false };
    VersionCheck._dataPutInterval = toNumber(DataPutInterval) || usualPutInterval;
    VersionCheck._blackIP = BlackIP === true;
  }

  // Newer versions.

  /** Whether that version of the game may have saved what this one doesn't know. */
  static isTooOldFor(version: unknown): boolean {
    return typeof version === 'string' && updateLevel(AppVersion.parse(version)) === ClientUpdate.Required;
  }

  /** The host has downloaded a new version of the game, which its manager can put in place. */
  static setWxUpdate(manager?: UpdateManager | null): void {
    console.log('set wx update');
    VersionCheck._updateManager = manager ?? null;
    VersionCheck._wxNeedUpd = true;
    VersionCheck.applyUpdate();
  }

  /** Offers the update that waits, if one does. */
  static applyUpdate(): void {
    const level = VersionCheck._gameNeedUpd;
    const isDownloaded = VersionCheck._wxNeedUpd;
    VersionCheck._wxNeedUpd = false;
    VersionCheck._gameNeedUpd = ClientUpdate.None;
    if (isDownloaded) {
      Platform.inst.showModal({
        title: ttt('游戏更新'),
        content: ttt('新版本已准备好，马上体验'),
        confirmText: ttt('进入游戏'),
        showCancel: false,
        success: ({ confirm }) => confirm && VersionCheck._updateManager?.applyUpdate(),
      });
    } else if (level !== ClientUpdate.None) {
      Platform.inst.showModal({
        title: ttt('游戏更新'),
        content: ttt('游戏有新版本，请退出游戏再进入'),
        confirmText: ttt('退出游戏'),
        cancelText: ttt('继续游戏'),
        showCancel: level === ClientUpdate.Optional,
        success: ({ confirm }) => confirm && Platform.inst.exit(),
      });
    }
  }

  /** Asks for the newest client, at most once in so many minutes. */
  static checkGameUpdate(maxInterval?: unknown): void {
    const minutes = toNumber(maxInterval, 10);
    if (TimeUtil.nowTime - VersionCheck._preCheckGameUpdTime < minutes * 60) return;
    VersionCheck._preCheckGameUpdTime = TimeUtil.nowTime;
    const { api, post } = WebAPI.Login.Version.Client_Get;
    BGAsk.specialAsk(api, null, post, VersionCheck, VersionCheck._handleGameVersionGet);
  }

  private static _handleGameVersionGet(item: WebReqItem): void {
    if (item.success) {
      console.log('获取到客户端最新版本：', item.data);
      VersionCheck._clientVersion = item.data?.Version || '0.0.0';
      VersionCheck._gameNeedUpd = updateLevel(AppVersion.parse(VersionCheck._clientVersion));
    } else {
      console.error('请求客户端最新版本失败：', item.data);
    }
    VersionCheck.applyUpdate();
  }
}

/** All signed requests go there, so it must be a server, and for the public one that nobody can listen to. */
function serverAddress(url: string | null | undefined): string {
  if (!url) return '';
  const allowed = VersionCheck.isRelease ? /^https:\/\/./i : /^https?:\/\/./i;
  if (!allowed.test(url)) {
    console.error('server address refused:', url);
    return '';
  }
  return url;
}

function setClock(answer: unknown): void {
  const serverTime = toNumber(answer);
  if (!serverTime) {
    console.log('服务器没给时间戳，将使用本地时间');
    TimeUtil.resetStartTime(TimeUtil.localSeconds);
    TimeUtil.clearDelay();
  } else if (!TimeUtil.takeStoredTime()) {
    TimeUtil.catchUp(serverTime * 0.001 + TimeUtil.delay);
  }
}

function updateLevel(newest: AppVersion): number {
  const running = AppVersion.parse(AppSetting.version);
  if (!running.valid || !newest.greaterThan(running)) return ClientUpdate.None;
  const isSmall = newest.base === running.base && newest.release === running.release;
  return isSmall ? ClientUpdate.Optional : ClientUpdate.Required;
}
