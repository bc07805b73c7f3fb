import type { ItemCount, MinMax, Seconds, Url } from './common';

export interface DailyPlayCfg {
  funcType: { fishing: number; explore: number; knockEgg: number; battle: number; hopscotch: number };
  funcs: { type: number; icon: Url; lockIcon: Url; restText: string; newTimes: number }[];
}

export interface FishingReward {
  id: number;
  /** An item, or a fossil when no item has the id. */
  itemId: number;
  name: string;
  icon: Url[];
  /** For those that swim. */
  moveSpe?: MinMax;
  transName?: string;
}
export interface FishingCfg {
  rewards: FishingReward[];
  /** Casts of a run, and those that a video adds. */
  fishTime: number;
  advFishTime: number;
  boatStopTime: Seconds;
  downMaxTime: Seconds;
  adsorbDur: Seconds;
  boxInTime: Seconds;
  /** Reach of the hook, and its speeds with and without a catch. */
  adsorbDis: number;
  hookUpSpe: number;
  hookUpSpeEmpty: number;
  paopao: { effectName: string };
}

export interface FishingQuality {
  itemNum: MinMax;
  /** Numbers of the markers "posN" of the board. */
  pos: number[];
  rewards: {
    /** A deck that lasts over runs. */
    limit: { totalPool: ItemCount[]; randomNum: MinMax };
    normal: (ItemCount & { wight: number })[];
  };
}
export interface FishingLevel {
  specialVornId: number;
  showRwardID: number[];
  quality1: FishingQuality;
  quality2: FishingQuality;
  quality3: FishingQuality;
}
export type FishingLevelCfg = Record<`lv${number}`, FishingLevel>;

export interface FixedCatch extends ItemCount {
  pos: number;
  quality: number;
  isLimit?: boolean;
}
/** "level<fishing level>_<number of the run over all levels>". */
export type FishingLevelCustomCfg = Record<
  `level${number}_${number}`,
  { quality1: FixedCatch[]; quality2: FixedCatch[]; quality3: FixedCatch[] }
>;

export interface HopscotchCfg {
  /** Dice a day, and dice a video. */
  startDiceNum: number;
  advGetDiceNum: number;
  jumpTime: Seconds;
  effect: { diceTime: Seconds };
  pointer: { minRot: number; maxRot: number };
  rewards: {
    id: number;
    /** 0 start, 1 item, 2 effect. */
    type: 0 | 1 | 2;
    /** For effects: 1 dice, 2 forward, 3 back. */
    itemId: number;
    icon: Url;
  }[];
}
export interface HopscotchLevel {
  minBlankNum: number;
  maxBlankNum: number;
  spBlock: { block: number; type: 0 | 1 | 2; reward: { id: number; stayNum: number; passNum: number }[] }[];
}
export type HopscotchLevelCfg = { randomLvPool: number[] } & { [board: `lv${number}`]: HopscotchLevel };

export interface EggPrize {
  prob: number;
  itemId: number;
  num: number;
  /** 1 item, 2 fossil, 3 vorn. */
  type: 1 | 2 | 3;
}
export interface KnockEggCfg {
  goldRwdPool: EggPrize[];
  silverRwdPool: EggPrize[];
  goldTimes: number;
  freeTimes: number;
  silverTimes: number;
  silverCD: Seconds;
  cost: { itemId: number; num: number };
}
