import type { ItemCount, PrizeType, Seconds, Url, XY } from './common';

export interface CalendarTime {
  /** Without it, the day comes every year. */
  year?: number;
  /** 1 to 12. */
  mon: number;
  day: number;
  hour: number;
  min: number;
  sec: number;
}
export interface ActivityCfg {
  newYear: {
    name: 'newYear';
    startTime: CalendarTime;
    /** Earning ends, then the exchange. */
    endTime: CalendarTime;
    entryEndTime: CalendarTime;
    rewardList: {
      /** Its own position in the list. */
      id: number;
      rewardId: number;
      rewardNum: number;
      rewardType: 1 | 3;
      costList: ItemCount[];
      limit: number;
    }[];
  };
}

export type DailyMissionKind =
  | 'dig'
  | 'vornAwake'
  | 'vornMerge'
  | 'habitatUp'
  | 'hopscotch'
  | 'coin'
  | 'diamond'
  | 'power'
  | 'fishing'
  | 'explore'
  | 'randomEvent'
  | 'battle';
export interface DailyMissionCfg {
  missionType: Record<DailyMissionKind, number>;
  missions: {
    id: number;
    type: number;
    need: number;
    icon: Url;
    title: string;
    desc: string;
    rewardId: number;
    rewardNum: number;
  }[];
  finishNeed: number;
  finishRewards: { rewardId: number; num: number }[];
  /** How long every pointing hand of the game stays. */
  guidHandShowTime: Seconds;
}

export interface FunctionEntry {
  /** Written by the game: its own key. */
  name?: string;
  condition?: { parkLevel?: number };
  /** False opens it without a popup. */
  unlock?: boolean;
  complete?: { guide?: string };
  title?: string;
  desc?: string;
  icon?: Url;
}
export type FuncList = Record<string, FunctionEntry>;

export interface SignDay {
  /** 1 to 7. */
  id: number;
  type: PrizeType;
  rewardId: number;
  num: number;
  showRewardId: number;
  rewardDes: string;
  canMul: boolean;
}
export interface SevenDayLoginCfg {
  FirstRewards: SignDay[];
  Rewards: SignDay[];
  /** Multiplier when a video is watched. */
  multiGet: number;
}

export interface RandomRwdEvent {
  id: number;
  type: 'adv' | 'share';
  itemId: number;
  num: number;
  /** A day; 0 never, negative or absent without limit. */
  max?: number;
}
export interface RandomRwdCfg {
  events: RandomRwdEvent[];
  initInterval: Seconds;
  cutDown: Seconds;
  minInterval: Seconds;
  existDuration: Seconds;
}

export interface GuideStep {
  /** By which code finds it, wherever it stands. */
  name?: string;
  /** 0 talk, 1 arrow, 2 hand, 3 pointing hand, 4 nothing shown. */
  type: 0 | 1 | 2 | 3 | 4;
  btn?: string;
  rectui?: { x: number; y: number; width: number; height: number };
  movePoint?: { from: XY; to: XY };
  /** The park's page on which its target stands. */
  page?: number;
  /** Only code ends the step. */
  selfTrigger?: boolean;
  delay?: Seconds | true;
  evt?: string;
  reportId?: number;
  noSave?: boolean;
  saveTo?: number;
  tip?: { desc: string; pos?: 'b' | 't' | 'l' | 'r' | 'ori'; ox?: number; oy?: number };
  /** Shape of the hole: 0 circle, 1 rectangle. */
  midType?: 0 | 1;
  alpha?: number;
  rscale?: number;
  arrow?: { x?: number; y?: number; scaleX?: number; scaleY?: number };
  touch?: { x?: number; y?: number };
  handIcon?: { url: Url; alpha?: number; offset?: XY };
}
/** Steps by the guide's name, beside the three numbers of the sliding hand. */
export type GuideCfg = {
  /** Stage units a second. */
  pointHandSpe: number;
  pointHandStartInterval: Seconds;
  pointHandInterval: Seconds;
} & { [guide: string]: GuideStep[] | number };

export interface GuideFuncCfg {
  minTypeRes: { circle: Url; rect: Url };
}

export type GuideKey =
  | 'Dig'
  | 'Active'
  | 'Park'
  | 'Login'
  | 'KnockEgg'
  | 'Collect'
  | 'Explore'
  | 'UseBoom'
  | 'Merge'
  | 'Store'
  | 'GateHabitat'
  | 'Fish'
  | 'Battle'
  | 'Talent'
  | 'Hopscotch';
export type GuideName = Record<GuideKey, string>;

export type GuideEvent = 'vornEggOut' | 'startActiveGuide' | 'habitatGuide' | 'sceneSlideShield' | 'showBoomRule';
export type GuideStartEvt = Record<GuideEvent, string>;

export type GuideTarget =
  | HomeTarget
  | ParkTarget
  | DigTarget
  | BattleTarget
  | SideGameTarget
  | 'shopCloseBtn'
  | 'buyBoomBtn'
  | 'target'
  | 'nextTarget';
type HomeTarget =
  'level' | 'moreBtn' | 'start' | 'puzzleBtn' | 'dailyPlayBtn' | 'sevenDay' | 'collect' | 'shopBtn' | 'talentBtn';
type ParkTarget = 'ticket' | 'boardBtn' | 'box' | 'store' | 'mergeBtn' | 'open' | 'desertArea';
type DigTarget =
  | 'chooseLedge'
  | 'confirm'
  | 'boomBtn'
  | 'fossilStone'
  | 'fossilCell'
  | 'return'
  | 'puzzleChooseBtn'
  | 'puzzleFossil'
  | 'firstCollect';
type BattleTarget = 'battleOneKey' | 'battleStart' | 'startChapter' | 'firstTalent' | 'talentUpgrade';
type SideGameTarget =
  | 'battle'
  | 'egg'
  | 'exploreBtn'
  | 'fish'
  | 'hopscotchBtn'
  | 'exploreOneKey'
  | 'exploreSureBtn'
  | 'employToggle'
  | 'exploreToggle'
  | 'employBtn'
  | 'employSuccessBtn'
  | 'startExploreBtn'
  | 'fishChoose'
  | 'startFish'
  | 'diceBtn';
export type GuideUIID = Record<GuideTarget, string>;

/** Positions of the steps that code ends. */
export interface SelfTriggerGuideStep {
  Dig: {
    breakStone: number;
    breakAnim1: number;
    dragUpFrag: number;
    breakSecondStone: number;
    breakAnim2: number;
    dragAllFrag: number;
    wipeAsh: number;
  };
  Active: {
    puzzleVorn: number;
    puzzleAll: number;
    startBox: number;
    breakEgg: number;
    breakAnim1: number;
    dragScene: number;
  };
  GateHabitat: { dragHabitat: number; closeHabitat: number };
  Hopscotch: { diceClick: number };
}
