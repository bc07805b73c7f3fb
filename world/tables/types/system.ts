import type { ItemCount, Seconds, SoundRef, Url } from './common';

export interface SystemCfg {
  btnClickSound?: SoundRef;
  versionCode: number | string;
  /** Root of the resource server for test builds, and for all others. */
  innerResRootUrl: string;
  outerResRootUrl: string;
  /** Time limit of a websocket request; 0 or absent means 5.89. */
  httpSimuTimeout?: Seconds;
  /** Device models that never, and always, have a notch. */
  NotNotchDevs: string[];
  NotchDevs: string[];
}

/** A developer's account: open id and debug level (0 review, 1 release, 2 test, 3 debug). */
export interface GmAccount {
  id: string;
  debug?: number;
}

/** Closed at the levels that the text lists ("0,1"), at all of them ("all"), or never (absent). */
export type OccRule = string | { debug?: string; tips?: string };
export interface OccElement {
  /** Name of the dialog's child. */
  name: string;
  debug?: string;
  op?: 'hide' | 'show' | 'disable' | 'enable' | 'text';
  opPar?: string;
}
/** Switches that close functions at some debug levels. */
export interface Occ {
  log?: OccRule;
  share?: OccRule;
  adv?: OccRule;
  banner?: OccRule;
  bannerMess?: OccRule;
  service?: OccRule;
  invite?: OccRule;
  UI?: Record<string, OccElement[]>;
}

export interface PackageLoad {
  name: string;
  path: string;
  resources: { url: string; type: string }[];
}
export interface PackageLoadCfg {
  gameUI: PackageLoad;
  /** Clips of the dig screen and the dice. */
  frameEffect: PackageLoad;
  /** The egg box of the habitats. */
  animEffect0: PackageLoad;
}

export interface MiniCfg {
  TimeFormat: {
    /** Patterns such as "{h=0}{th=:}{m=0}{tm=:}{s=0}". */
    HMS: string;
    MS: string;
    T_DHM: string;
    /** Texts of the units. */
    td: string;
    th: string;
    tm: string;
    ts: string;
  };
  Tip: { info: Url; success: Url; warn: Url; error: Url; little: 'little' };
}

export interface MixCfg {
  /** Shown amounts never exceed these caps; up to `…Keep` digits they are written out, beyond in K and M. */
  maxCoin: number;
  coinKeep: number;
  maxDiamond: number;
  diamondKeep: number;
  maxPopular: number;
  popularKeep: number;
  /** A drag turns the page when the next centre is nearer than this. */
  DragDist: number;
  /** A hand points at the egg box while min <= species shown < max. */
  vornBoxHandMin: number;
  vornBoxHandMax: number;
  qqGroup: string;
}

export interface SoundCfg {
  bg: SoundRef;
  battleBg: SoundRef;
  fishBg: SoundRef;
  createVorn: SoundRef;
  lvUpSound: SoundRef;
  rewardSound: SoundRef;
  moneyIncrease: SoundRef;
  digStone: SoundRef;
  breakStone: SoundRef;
  battleWin: SoundRef;
  battleLose: SoundRef;
  /** Sounds that take turns when the first of them is asked for. */
  takes: string[][];
  /** At most so many effects start within one window. */
  setting: { trafficCtrlDur: Seconds; trafficCtrlNum: number };
}

export interface ParticleCfg {
  Camera: { default: { size: number; pos: { x: number; y: number; z: number }; color: string } };
  /** An empty path: the name is the path. */
  particles: { name: string; path: string }[];
}

/** One to choose for each icon: a number, a list of one, or the two ends. */
export type FlyPick = number | [number] | [number, number];
/** How icons fly from where they were earned to where they are counted. */
export interface FlyConfig {
  /** Degrees about the straight line within which they start. */
  fov?: FlyPick;
  speed?: FlyPick;
  dur?: FlyPick;
  /** Mean speed along the line as a share of the start speed. */
  aspeed?: FlyPick;
  delay?: FlyPick;
  fromScale?: FlyPick;
  toScale?: FlyPick;
  width: number;
  height: number;
  endAlpha: number;
  /** Picture of thrown coins. */
  res?: Url;
}
export interface ItemFlyCfg {
  Fly: {
    /** Idle icons are trimmed by so many at a time. */
    iconPool: number;
    default: FlyConfig;
    effect1: FlyConfig;
    popularIcon: FlyConfig;
    throw: FlyConfig;
  };
  /** How many icons fly for an amount, in coin parts; largest floor first. */
  CoinFlyNum: { floor: number; num: number }[];
  FlyNum: { floor: number; num: number }[];
}

export interface InitCfg {
  NewPlayerReward: ItemCount[];
  initPopular: number;
}

/** Effects that data strings of our own packages name as "@UIOpEffect.<name>". */
export interface UIOpEffectEntry {
  type: 'bind' | 'breath' | 'bubble' | 'missle';
  [parameter: string]: unknown;
}
export type UIOpEffect = Record<string, UIOpEffectEntry | UIOpEffectEntry[]>;

export interface LocalSetting {
  config?: { lan?: string };
  resourceLocal?: unknown;
}

export interface AppGuide {
  miniGame: { rewards: ItemCount[] };
}

/** Cross-promotion of other games; no screen opens the box. */
export interface GameBoxGame {
  appId: string;
  name: string;
  /** One picture, or several that take turns; an entry to the box may have its own. */
  icon: Url | { url?: Url | Url[]; entryUrl?: Url | Url[]; frq?: Seconds };
  cp?: string;
  path?: string;
  extraData?: unknown;
  /** Other than "release": an internal version. */
  envVersion?: string;
  fontSize?: number;
  /** Badges by their names; "anim" is no badge, but names a transition of the cell. */
  flag?: Record<string, GameBoxFlag>;
  close?: boolean;
  debug?: string | boolean;
  time?: { begin: string; end: string };
}
export interface GameBoxFlag {
  url?: Url;
  /** Fixed, and as a part of the picture's size. */
  pos?: { x?: number; y?: number; rx?: number; ry?: number };
  /** Goes with the first visit, unless it is false. */
  once?: boolean;
  close?: boolean;
  name?: string;
}
export interface GameBoxCfg {
  GameList: GameBoxGame[];
  /** "index:weight|index:weight" within the list as filtered. */
  EntryList: string;
}

export interface SubscribeMsgCfg {
  MsgArray: string[];
  Msgs: Record<string, { key: string }>;
  /** Digs a day before the question. */
  digCount: number;
}
