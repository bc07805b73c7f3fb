import type { ItemCount, Seconds, Url } from './common';

export interface ItemRow {
  id: number;
  type?: 'money' | 'diamond' | 'package' | 'collection';
  name: string;
  icon: Url;
  /** A larger picture. */
  icon2?: Url;
  /** What it does at once instead of going into the bag. */
  useFunc?: 'AddStamina' | 'AddVorn' | 'AddCollection';
  useArgs?: { type: number; w: number }[] | { id: number; weight: number }[];
}

export interface ShopItem {
  idx: number;
  globalID: number;
  id: number;
  number: number;
  name: string;
  icon?: Url;
  /** 1 an item, 2 a video, 3 nothing. */
  costTp: 1 | 2 | 3;
  costID?: number;
  costNum?: number;
  /** A day. */
  limit?: number;
  cd?: Seconds;
  lockFunc?: string;
}
export type ShopCfg = { items: ShopItem[]; lockItems: ShopItem[] }[];
export type ShopPoorItems = { itemID: number; shopGlobalID: number; name: string }[];

export interface PromoteLine {
  /** "adv" is a video with a share as stand-in, "share" a share only. */
  first?: 'adv' | 'share';
  icon?: Url;
  advChannel?: string;
  shareID?: string;
  shareFuncName?: string;
  shareExtra?: Record<string, unknown>;
  /** Asked before a share stands in for a video; "" asks nothing. */
  tips?: string;
  slip?: boolean;
}
export interface PromoteEntry {
  name: string;
  /** Used in order, one for each success. */
  promotes: PromoteLine[];
  /** Rounds through the list in a period; 0 stays on the last line for ever. */
  loop?: number;
  use18Storage?: boolean;
  shareLimit?: number;
  videoFailPass?: number;
}
export type FreePromoteCfg = {
  adv: PromoteLine;
  share: PromoteLine;
  failPass?: number;
} & { [rewardPoint: string]: PromoteEntry | PromoteLine | number | undefined };

/** Ids by the host's real name ("laya", "wx", "tt", "qqpro", "ios", "android"), and there perhaps by channel. */
export type AdUnits = Record<string, string | Record<string, string>>;
export interface ScreenPoint {
  sx: number;
  x: number;
  sy: number;
  y: number;
}
export interface BannerPlace {
  ads?: string;
  leftTop?: ScreenPoint;
  rightBottom?: ScreenPoint;
  align?: string;
  location?: { size: ScreenPoint; pivot: ScreenPoint; pos: ScreenPoint };
}
export type BannerIds = Record<string, string | string[] | Record<string, string | string[]>>;
export interface AdvCfg {
  /** Every rewarded video counts as watched. */
  isFree?: boolean;
  /** By function, {id: key of a unit}; by unit, its ids. */
  Video: { default: { id: string }; retWhenFailed?: boolean } & {
    [key: string]: { id: string } | AdUnits | boolean | undefined;
  };
  InterstitialAd: { default: Record<string, string>; interval: Seconds; newProtect: Seconds };
  Banner: {
    default: BannerPlace;
    preload: string;
    preloadDelay: Seconds;
    interval: { shift: Seconds; refresh: Seconds };
  } & { [set: string]: BannerPlace | BannerIds | { shift: Seconds; refresh: Seconds } | string | number };
  ExpressAd: Record<string, Record<string, string>>;
}

export interface ShareCard {
  id: string | number;
  title: string;
  image: Url;
  reviewTitle?: string;
  reviewImg?: Url;
  rank?: number;
  appendExtra?: unknown;
}
/** Cards by group, and the group of every occasion. */
export type ShareCards = { pools: Record<string, ShareCard[]> } & {
  [occasion: string]: number | Record<string, ShareCard[]>;
};
export interface SharePolicyCfg {
  /** Shortest time away that counts. */
  failTime: Seconds;
  /** Percent. */
  sucRate: number;
  /** Longest run of successes. */
  sucFailNum: number;
}

export interface InviteStep {
  needNew: number;
  rewards: { rewardId: number; num: number }[];
}
export interface InviteFriendsCfg {
  /** Tiers in use. */
  TypeNum: number;
  Bronze: InviteStep[];
  Sliver: InviteStep[];
  Gold: InviteStep[];
  /** For friends who came today. */
  rewards: { num: number; items: ItemCount }[];
  synInvitePeopleTime: Seconds;
}

/** Cash prizes of the native shell. */
export interface RedPacketCfg {
  open: boolean | string[];
  /** Tickets a yuan. */
  exchangeRate: number;
  moneyGears: { id: number; open: boolean; rmb: number; count: number; special?: boolean }[];
}
