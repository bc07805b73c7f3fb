import { AppSetting } from '../foundation/AppSetting';
import { Promise5T } from '../foundation/Promise5';
import { random } from '../foundation/random';
import { TimeUtil } from '../foundation/TimeUtil';
import { __any_to_str } from '../foundation/text';
import { toNumber } from '../foundation/values';
import type { DeviceInfo, LaunchInfo } from '../platform/host';
import { askHost, longestSilence } from '../platform/minigame/askHost';
import type { Ends } from '../platform/minigame/MiniGameHost';
import { NativeFuncCaller } from '../platform/native/NativeFuncCaller';
import { TTReport } from '../platform/native/TTReport';
import { Platform } from '../platform/Platform';
import { WebReqItem } from '../platform/WebReqItem';
import { BGAsk } from './BGAsk';
import { type LaunchType, launchReport } from './launchReport';
import { launchSlot } from './services';
import { VersionCheck } from './VersionCheck';
import { WebAPI } from './WebAPI';

/** Steps of the start, in their order. */
const StartupStep = {
  Start: 'start',
  OpenLoadDlg: 'OpenLoadDlg',
  CheckVersion: 'CheckVersion',
  WSInit: 'WSInit',
  ResSync: 'ResSync',
  PlatformInit: 'PlatformInit',
  UIInit: 'UIInit',
  LoadScene: 'LoadScene',
  Login: 'Login',
  GameInit: 'GameInit',
  CloseLoadDlg: 'CloseLoadDlg',
} as const;

/** What the player pressed or reached. Some senders append "_" and an id. */
const TrackName = {
  OpenShare: 'OpenShare',
  TargetComplete: 'TargetComplete',
  AddVorn: 'AddVorn',
  LedgeDig: 'LedgeDig',
  LedgeStone: 'LedgeStone',
  LedgeItem: 'LedgeItem',
  LedgeBuyChisel: 'LedgeBuyChisel',
  ChiselDlgBuyBtn: 'ChiselDlgBuyBtn',
  MissionBtn: 'MissionBtn',
  TicketLobby: 'TicketLobby',
  VornChooseBtn: 'VornChooseBtn',
  VornChooseItem: 'VornChooseItem',
  PuzzleDragOn: 'PuzzleDragOn',
  HabitatBoard: 'HabitatBoard',
  HabitatUpBtn: 'HabitatUpBtn',
  VornMergeBtn: 'VornMergeBtn',
  DailyPlayBtn: 'DailyPlayBtn',
  FishingEntryBtn: 'FishingEntryBtn',
  FishingClickScreen: 'FishingClickScreen',
  FishingEndBuyBtn: 'FishingEndBuyBtn',
  ExploreHireBtn: 'ExploreHireBtn',
  ExplorerUpBtn: 'ExplorerUpBtn',
  BattleStartBtn: 'BattleStartBtn',
  BattleChooseArrow: 'BattleChooseArrow',
  CustomerCoin: 'CustomerCoin',
  CustomerItem: 'CustomerItem',
  RandomEventBtn: 'RandomEventBtn',
  MoreListBtn: 'MoreListBtn',
  CollectionBtn: 'CollectionBtn',
  LoginBtn: 'LoginBtn',
  InviteBtn: 'InviteBtn',
  ShopBtn: 'ShopBtn',
  ShopAdvCoin: 'ShopAdvCoin',
  ShopAdvDiamond: 'ShopAdvDiamond',
  ShopAdvPower: 'ShopAdvPower',
} as const;

/** What the server is told about one share. */
export interface ShareReport {
  ShareTickets?: string[] | null;
  ShareCardID?: string | number;
  ShareFunc?: string;
  ShareSuccess?: boolean;
  VoucherUnique?: unknown;
  VoucherID?: unknown;
  /** The game's own policy has decided whether the share counts. */
  Simulate?: boolean;
  ShareDur?: number;
}
type ShareReported = (
  success: boolean,
  cardID: string | number | undefined,
  openGID: string | undefined,
  ticket: string | undefined,
  simulate: boolean | undefined,
) => void;

/** The host's profile of the player as it comes with a permission. */
export interface UserInfo {
  nickName?: string;
  avatarUrl?: string;
  country?: string;
  province?: string;
  city?: string;
  gender?: number;
  language?: string;
  encryptedData?: string;
  iv?: string;
}

/** WeChat tells by this what stands behind a share ticket. */
interface ShareInfoHost {
  getShareInfo?(record: { shareTicket: string } & Ends<ShareInfo>): void;
}

interface ShareInfo {
  encryptedData: string;
  iv: string;
}

/** Keys on this device; the entry sets the second one when the last step has been reported. */
const startupIdKey = 'startup_id';
export const startupCompleteKey = 'startup_complte';

const roundStarts = 4;

/** Tells the server what happens in the game. The server decides which of it it wants to know. */
export class Stat {
  static readonly TrackName = TrackName;
  static readonly StartupStep = StartupStep;

  private static _roundId: unknown = 0;

  // The player comes and goes.

  static gameLaunch(type: LaunchType, launchInfo: LaunchInfo | null | undefined): void {
    if (type === 'appLaunch' && Platform.isNative) {
      NativeFuncCaller.me.askChannel((channel) => Stat._reportLaunch(type, launchInfo, channel));
    } else {
      Stat._reportLaunch(type, launchInfo, Platform.channel);
    }
  }

  static gameHide(): void {
    BGAsk.req(WebAPI.Login.Launch, { Event: 'appHide' });
  }

  static uploadUserInfo(userInfo: UserInfo): void {
    const device: Partial<DeviceInfo> = Platform.inst.getDeviceInfo() ?? {};
    BGAsk.req(WebAPI.Login.Profile, {
      NickName: userInfo.nickName,
      AvatarUrl: userInfo.avatarUrl,
      Country: userInfo.country,
      Province: userInfo.province,
      City: userInfo.city,
      Gender: userInfo.gender,
      Language: userInfo.language,
      EncryptedData: userInfo.encryptedData,
      IV: userInfo.iv,
      Brand: device.brand ?? '',
      Model: device.model ?? '',
      PixelRatio: device.pixelRatio ?? 0,
      Version: device.version ?? '',
      System: device.system ?? '',
      Platform: device.platform ?? '',
      SDKVersion: device.SDKVersion ?? '',
    });
  }

  private static _reportLaunch(type: LaunchType, launchInfo: LaunchInfo | null | undefined, channel: string): void {
    if (!launchInfo?.query) return;
    const report = launchReport(type, launchInfo, channel);
    BGAsk.req(WebAPI.Login.Launch, { OpenId: BGAsk.openID, ...report }, Stat, (item: WebReqItem) => {
      if (!item.success || !item.data) return;
      const { CityGrade, MID, GM } = item.data;
      Platform.inst.playerInfo.cityLevel = toNumber(CityGrade, 2);
      AppSetting.onlineGm = GM === 1;
      launchSlot.use.launched(MID);
    });
  }

  // What the player does.

  /** `name` is one of `TrackName`, perhaps with a detail behind it. */
  static track(name: string): void {
    if (VersionCheck.reportSwitch.track) BGAsk.rpc(WebAPI.Statistics.Track, { TrackName: name });
  }

  /** Reports a share, and calls back with what is known of it. */
  static gameShare(reportParams: ShareReport | null, callback: ShareReported): void {
    const report = { ...reportParams };
    const { ShareCardID, Simulate } = report;
    const ticket = report.ShareTickets?.[0];
    const isWanted = Boolean(VersionCheck.reportSwitch.share);
    const host = (globalThis as { wx?: ShareInfoHost }).wx;
    if (!ticket || !isWanted || !host?.getShareInfo) {
      if (isWanted) BGAsk.req(WebAPI.Statistics.Share, report);
      callback(true, ShareCardID, undefined, ticket, Simulate);
      return;
    }
    const withGroup = ({ encryptedData, iv }: ShareInfo) => {
      const pars = { ...report, EncryptedData: encryptedData, IV: iv };
      BGAsk.req(WebAPI.Statistics.Share, pars, null, ({ success, data }: WebReqItem) => {
        callback(success, ShareCardID, success ? data?.OpenGID : undefined, ticket, Simulate);
      });
    };
    const withoutGroup = () => {
      BGAsk.req(WebAPI.Statistics.Share, report);
      callback(false, ShareCardID, undefined, ticket, Simulate);
    };
    askHost((ends) => host.getShareInfo!({ shareTicket: ticket, ...ends }), withGroup, withoutGroup, longestSilence);
  }

  // The start, and the log.

  /** Reports one step of the start, until one run on this device has reported them all. */
  static start(name: string, param?: unknown): Promise5T<WebReqItem> {
    const platform = Platform.inst;
    if (platform.getLocalStorage(startupCompleteKey, false) === true)
      return new Promise5T((answer) => answer(unsent()));
    let id = platform.getLocalStorage(startupIdKey, '');
    if (!id) {
      id = `id_${random().toString(36).slice(2)}_${Math.floor(TimeUtil.seconds * 1000)}`;
      platform.setLocalStorage(startupIdKey, id);
    }
    TTReport.me.startUp(name);
    return BGAsk.subReq(WebAPI.Statistics.StartUp, { UserID: id, State: name, data: param });
  }

  /** A line for the server's log; goes out only while the websocket carries requests. */
  static log(msg: unknown, ...args: unknown[]): void {
    if (!BGAsk.openID || !BGAsk.isWssSimu) return;
    BGAsk.ask('wx/log/print', { Info: [msg, ...args].map(__any_to_str).join(',') }, true);
  }

  // Rounds, and the host's own analytics.

  static gameStart(times = 0): void {
    BGAsk.rpc(WebAPI.Statistics.Game.Start).then((item) => {
      if (item.success) Stat._roundId = item.data?.RoundID;
      else if (times + 1 < roundStarts) Stat.gameStart(times + 1);
    });
  }

  static gameEnd(param: Record<string, unknown>): void {
    if (VersionCheck.reportSwitch.settle) BGAsk.rpc(WebAPI.Statistics.Game.End, param);
  }

  static getRoundId(): unknown {
    return Stat._roundId;
  }

  static event(name: string, ...args: unknown[]): void {
    Stat.log(name, ...args);
    Platform.inst.sdkEvent(name, args.length ? { ext_val: args.join('|') } : undefined);
  }

  static trackId(id: unknown, event: unknown, needSelf = false, args?: unknown): void {
    if (needSelf) Stat.log(event, args);
    Platform.inst.sdkTrack(id, event, args);
  }

  static report(event: string, ...args: unknown[]): void {
    Stat.track(['track_fifo', event, ...args].join('_'));
  }
}

/** The answer to a report that nobody needs any more. */
function unsent(): WebReqItem {
  const item = new WebReqItem(WebAPI.Statistics.StartUp.api, null, true);
  item.error = 'reported before';
  return item;
}
