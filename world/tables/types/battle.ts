import type { Url } from './common';

export interface BattleType {
  type: number;
  /** The types that it beats. */
  restraint: number[];
  icon: Url;
  bottomBg: Url;
  otherName: string;
}
export interface SkillInfo {
  name: string;
  /** {0} is the value. */
  desc: string;
  icon: Url;
  particles: string[];
  /** 0 to 1. */
  effectRate: number;
  round: number;
}
export interface TalentPageStyle {
  cant: Url;
  can: Url;
  has: Url;
  /** In the order can, cant, has. */
  titleColor: string[];
  progressColor: string[];
}
export interface BattleCfg {
  /** Lowest level of an ordinary vorn that may fight. */
  minBattleLevel: number;
  /** A day. */
  reviveTimes: number;
  fight: BattleType[];
  /** By skill id (100, 101, 102, 103, 110), and by the talent effects that show as passive skills (5, 7, 9). */
  skillInfos: Record<string, SkillInfo>;
  fightFactor: number;
  /** Share of an attack that a block takes away. */
  defendFactor: number;
  /** Factor of the crit chance for 1, 2 and 3 targets. */
  critFactors: number[];
  restraintHurtUp: number;
  atkFloat: number;
  blindRate: number;
  preloadParticles: string[];
  modelScale: number;
  /** Of the developers' preview. */
  scale: number;
  talentBgs: TalentPageStyle[];
}
