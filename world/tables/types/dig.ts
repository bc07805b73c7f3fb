import type { ItemCount, MinMax, Seconds, Url } from './common';

export interface DigCfg {
  /** Stones by number: stone N is the component "stoneN". */
  normalStone: number[];
  gapStone: number[];
  boomCostItem: number;
  /** Introductions at the first find of an item. */
  introduceItems: { id: number; desc: string }[];
  reward: {
    diamond: MinMax;
    /** Coin parts. */
    moneyBag: MinMax;
  };
  /** How many digs have their chisels filled up for one video. How many chisels there are is `fullChisels` in src/dig/Dig.ts. */
  chisel: { odd: number };
  scaleInterval: Seconds;
  tipShowDelay: Seconds;
  /** The tip shows only while fewer digs than this were made. */
  tipShowCount: number;
  checkClickDis: number;
  confirmShowDelay: Seconds;
  noChiselTipAdv: string;
  absorb: { time: Seconds };
  endEffect: { redColor: string; scaleTime: Seconds; tTime: Seconds };
  /** Number of "dropTransN" transitions of a slot. */
  fragDropEffectNum: number;
}

/** A cell of a preset board; an empty object holds nothing. */
export interface DigCell {
  /** 0 nothing, 1 real fragment, 2 decoy, 3 item. */
  type?: 0 | 1 | 2 | 3;
  id?: number;
  /** Only for pieces that cover two cells: 0 lying, 1 standing. */
  orientation?: 0 | 1;
  needGuide?: boolean;
  /** The stone that covers it. */
  stone?: number;
}
export interface PresetDig {
  fossils: number[];
  /** 6 rows of 5 cells. */
  distribution: (DigCell | null)[][];
  canContinue: boolean;
}
/** "spLevel<dig level>_<how many digs there, from 1>". */
export type DigLevelCfg = Record<`spLevel${number}_${number}`, PresetDig>;

export interface CollectionCfg {
  firstFreeCollection: number;
}

export interface ExploreCfg {
  ledge: { ledgeLvl: number; parkLvl: number; picture: Url }[];
  team: { id: number }[];
  quality: {
    level: number;
    /** Diamonds for letting an explorer go. */
    fireBack: number;
    /** Weights by the quality that results. */
    upgradeProb: number[];
  }[];
  buff: {
    id: number;
    name: string;
    icon: Url;
    bodyIcon: Url;
    bufferType: number;
    /** Percent, by quality. */
    bufferPer: number[];
    desc: string;
    weights: number[];
  }[];
  buffType: { Time: number; Coin: number; Diamond: number; Fossil: number; Collection: number };
  openFreeExplorers: ExplorerSeed[];
  reserveExplorers: ExplorerSeed[];
  hireQualityProb: number[];
  time: Seconds;
  /** HOURS that a speed-up takes off. */
  reduceTime: number;
  memberCount: number;
  speedUpTimes: number;
  reward: { collection: (ItemCount & { weight: number })[] };
  newYearOutput: {
    confNum: number;
    /** Percent. */
    prop: number;
    ids: number[];
  };
  /** Quality from which an explorer counts as high. */
  highLv: number;
  /** Cells of the roster. */
  leisureBar: Url;
  workingBar: Url;
  emptyBarItem: Url;
  emptyExplorerItem: Url;
}
export interface ExplorerSeed {
  quality: number;
  buffId: number;
}
