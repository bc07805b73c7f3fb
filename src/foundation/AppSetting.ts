import type { GmAccount } from '../../world/tables/types';
import { Cfg } from './Cfg';
import { Slot } from './Slot';
import { toNumber } from './values';

/** Who a build is for. */
export const DebugLevel = {
  /** Under the host's review, or played from a flagged region. */
  Review: 0,
  Release: 1,
  Test: 2,
  Debug: 3,
  /** Not set by hand. */
  _Auto: -1,

  /** A level in words, for developers. */
  descDebugLevel(level: number): string {
    return levelNames.get(level) ?? `未知-${level}`;
  },
} as const;

const levelNames = new Map<number, string>([
  [DebugLevel.Review, '审核'],
  [DebugLevel.Release, '发布'],
  [DebugLevel.Test, '测试'],
  [DebugLevel.Debug, '调试'],
  [DebugLevel._Auto, '默认'],
]);

/** What server and account say about this build. */
export interface BuildState {
  /** One of `DebugLevel`. */
  level(): number;
  /** The player's entry in the list of developers. */
  account(): GmAccount | undefined;
  /** Whether the game runs where the public plays it, and not in a tool or a browser. */
  isPublicHost(): boolean;
}

export const buildStateSlot = new Slot<BuildState>('build state', {
  level: () => DebugLevel.Release,
  account: () => undefined,
  isPublicHost: () => false,
});

/** What a build knows of itself before it has talked to a server. */
export class AppSetting {
  /** The game's name at its server. */
  static readonly game = 'Vorn';
  /** With the second number rises what a park may hold: older games leave such a one alone. */
  static readonly version = '0.2.0';
  /** The game's id at WeChat. */
  static readonly appid: string = import.meta.env?.VITE_APP_ID ?? '';
  /** Language of the texts; the local settings may name another. */
  static lan = 'ch';
  /** Address of the game's server, until the server itself names another. */
  static weburl: string = import.meta.env?.VITE_GAME_SERVER ?? 'https://localhost:8698/';
  /** Where the game's files lie, until the configuration says it. */
  static resourceUrl: string = import.meta.env?.VITE_RESOURCES ?? 'https://localhost/Vorn/cdn/';
  /** The address that the server has named; empty when it has named none. */
  static dynamicWebUrl = '';
  /** Whether the server knows the player as a developer. */
  static onlineGm = false;

  private static _innerDebugLevel: number = DebugLevel._Auto;

  /** With a "/" at its end, also when whoever has entered it left that out. */
  static getWebUrl(): string {
    const url = AppSetting.dynamicWebUrl || AppSetting.weburl;
    return url.endsWith('/') ? url : `${url}/`;
  }

  /** Where the server's websocket lies. */
  static getWssUrl(): string {
    return `${AppSetting.getWebUrl().replace(/^https?:/, 'wss:')}ws`;
  }

  /** Where the game's files lie. */
  static getResRootUrl(): string {
    const isInner = AppSetting.isTest;
    console.log(isInner ? 'inner url' : 'outer url');
    if (!Cfg.SystemCfg) return AppSetting.resourceUrl;
    return isInner ? Cfg.SystemCfg.innerResRootUrl : Cfg.SystemCfg.outerResRootUrl;
  }

  /** Sets the level by hand; `_Auto` goes back to the derived one. */
  static set innerDebugLevel(level: number) {
    AppSetting._innerDebugLevel = level;
  }

  /** Asked anew each time: login, version check and configuration may all change it. */
  static get debugLevel(): number {
    const byHand = AppSetting._innerDebugLevel;
    return byHand === DebugLevel._Auto ? buildStateSlot.use.level() : byHand;
  }

  static get isReview(): boolean {
    return AppSetting.debugLevel === DebugLevel.Review;
  }

  static get isRelease(): boolean {
    return AppSetting.debugLevel === DebugLevel.Release;
  }

  /** Anything the public may see. */
  static get isOuter(): boolean {
    return AppSetting.debugLevel <= DebugLevel.Release;
  }

  static get isTest(): boolean {
    return !AppSetting.isOuter;
  }

  /** Whether the developer tools answer to this player; who the server says is a developer is known late in the start. */
  static get hasGm(): boolean {
    return AppSetting.isTest || AppSetting.onlineGm;
  }

  static get isDebug(): boolean {
    return AppSetting.debugLevel >= DebugLevel.Debug;
  }

  static get myGMInfo(): GmAccount | undefined {
    return buildStateSlot.use.account();
  }

  /** Whether this player may see what is still being tried. */
  static get specialTest(): boolean {
    const account = AppSetting.myGMInfo;
    if (!account) return !buildStateSlot.use.isPublicHost();
    return toNumber(account.debug, DebugLevel.Test) >= DebugLevel.Test;
  }
}
