import type { ItemCount, ListPar, MinMax, RangePar, Seconds, Url, XY } from './common';

/** 1 gate, 2 habitat, 3 store, 4 construction site. */
export type BuildingKind = 1 | 2 | 3 | 4;

/** One page of the park; `theme`, `path`, `stop`, `enter` and `construct` name further entries of the same object. */
export interface PageEntry {
  type: BuildingKind;
  width?: number;
  height?: number;
  /** The construction site behind this page. */
  construct?: string;
  /** Name and picture of the area that begins here. */
  name?: string;
  card?: Url;
  theme: string;
  /** Pictures that change with the building's level: the path of a child, and the list that holds its pictures. */
  element?: { name: string; theme: string }[];
  path?: string;
  stop?: string;
  enter?: string;
}
/** The component that draws a page, and the building's shown name. */
export interface PageTheme {
  res: string;
  name: string;
}
export interface LevelPicture {
  minLv: number;
  maxLv: number;
  res: Url;
}
/** Lists by road. Flag 8 marks the head of the ticket queue. */
export type Walkways = { x: number; y: number; flag: number }[][];
export type ViewingStops = { left: number; right: number }[][];
export type EnterPaths = XY[][];

export interface BuildingCfg {
  /** Page i of the park for ever: entries are only ever appended. */
  layout: PageEntry[];
  defaultWidth: number;
  defaultHeight: number;
  construct_default: PageEntry;
  [name: string]: PageEntry[] | PageEntry | PageTheme | LevelPicture[] | Walkways | ViewingStops | EnterPaths | number;
}

export interface CloudDrift {
  horizontal: MinMax;
  vertical: MinMax;
  speed: MinMax;
}
export interface SceneCfg {
  building: BuildingCfg;
  cloudsAnim: { cloud_1: CloudDrift; cloud_2: CloudDrift };
  /** Income tick of gate and stores, and of habitats. */
  moneyAddInterval: Seconds;
  habitatMoneyAddInterval: Seconds;
}

export interface TicketLobbyUpdateCfg {
  /** Level n stands at n - 1; `time` is how long the lobby stays open after a collection. */
  update: { time: Seconds; parkLv: number; cost: ItemCount }[];
}

export interface StoreLevel {
  /** Coins that it holds, and coins a second. */
  size: number;
  income: number;
  cost: ItemCount;
  parkLv: number;
}
/** The n-th store of the layout, from 0; its level l stands at l - 1. */
export type StoreUpdateCfg = Record<`update${number}`, StoreLevel[]>;

export interface MoneyStorageCfg {
  /** One coin part at park level L is worth a * L * L + b coins. */
  moneyBag: { a: number; b: number };
  /** The lobby holds (popularity + m) * a * (b + c * level) coins. */
  gateIncome: { m: number; a: number; b: number; c: number };
}

export interface PowerCfg {
  InitialValue: number;
  /** Seconds per point. */
  RecoverTime: Seconds;
  /** The maximum is MaxValue plus one for every LevelAdd park levels. */
  MaxValue: number;
  LevelAdd: number;
}

export interface ParkTargetCfg {
  /** Functions that the target page announces. */
  showUnlockedFuncs: { name: string; banner: Url }[];
}

/** How a visitor walks: unnamed values have defaults. */
export interface TourPars {
  speed?: RangePar;
  viewProb?: ListPar<number>;
  vOff?: RangePar;
  viewDur?: RangePar;
  happyProb?: ListPar<number>;
  happyDur?: RangePar;
}
export interface VisitPars extends TourPars {
  jamIdle?: RangePar;
  jamSpeed?: RangePar;
  jamRadius?: RangePar;
  in?: TourPars;
  back?: TourPars;
}

export interface EventTips {
  id: number;
  rewardID: number;
  rewardNum: number;
  title: string;
  /** {0} is the area in which it happens. */
  content: string;
  contentSave: string;
}
export interface ItemCustomer {
  /** Its own position in the list. */
  index: number;
  unlockFollow: string;
  itemCustomerGetTimes: number;
  randomEventItemReward: ItemCount;
  itemCustomerTips: { title: string; content: string };
  freePromote: string;
}
export interface CustomerCfg {
  /** Wanted visitors: min(maxCustomer, ceil(species shown + popularity ^ customerPow + baseCustomer)). */
  customerPow: number;
  baseCustomer: number;
  maxCustomer: number;
  creatInterval: RangePar;
  /** Groups of the customer sheet: ordinary, event, onlooker, child. */
  random: [CustomerFlag[], CustomerFlag[], CustomerFlag[], CustomerFlag[]];
  AI: { normal: VisitPars; event: VisitPars; child: { speed: RangePar } };
  vRadius: RangePar;
  customerChildProb: ListPar<number>;
  jamInterval: RangePar;
  /** The crowd that runs to a newly shown vorn. */
  crazyCustomerMax: number;
  crazySpeed: RangePar;
  crazyViewDur?: RangePar;
  crazyHappyProb?: ListPar<number>;
  onlookerNum: RangePar;
  speed: RangePar;
  happyDur: RangePar;
  happyStayDur?: RangePar;
  happyCoinDur: Seconds;
  happyCustomerReward: { id: 11; num: MinMax };
  diamondCustomerGetTimes: number;
  diamondCustomerInterval: [Seconds, Seconds];
  randomEventDiamondReward: ItemCount;
  itemCustomerInterval: [Seconds, Seconds];
  itemCustomerCfgs: ItemCustomer[];
  /** Random events a day, and the pause after each. */
  rdmEventSolveTimes: number;
  rdmEventCoolingTime: Seconds;
  cryCustomerInterval: [Seconds, Seconds];
  vornErrorInterval: [Seconds, Seconds];
  cryCustomerTips: EventTips;
  vornErrorTips: EventTips;
  shareEventTips: {
    id: 3;
    rewardID: number;
    rewardNum: number;
    descs: { title: string; content: string; contentSave: string }[];
  };
  specialCustomerTips: { title: string; content: string };
}
export type CustomerFlag = string | number;
