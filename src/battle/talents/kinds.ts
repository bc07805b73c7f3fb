export const TalentState = {
  /** Its parents are too low. */
  cant: 0,
  can: 1,
  /** Activated: level 1 or more. */
  has: 2,
} as const;
export type TalentState = (typeof TalentState)[keyof typeof TalentState];

/** Whom a talent makes stronger, within its battle type. */
export const TalentType = {
  /** One species. */
  small: 1,
  big: 2,
  /** The holy ones. */
  god: 3,
} as const;
export type TalentType = (typeof TalentType)[keyof typeof TalentType];

/** What it raises. */
export const TalentAffectType = {
  attack: 1,
  hp: 2,
  speed: 3,
  crit: 4,
  critHurt: 5,
  defend: 6,
  hitBack: 7,
  dodge: 8,
  extraHurt: 9,
  skill: 10,
  skillHurt: 11,
} as const;
export type TalentAffectType = (typeof TalentAffectType)[keyof typeof TalentAffectType];
