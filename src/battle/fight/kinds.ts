import type { BattleVorn } from './BattleVorn';

export const SoldierCamp = {
  /** The player's side. */
  friend: 0,
  enemy: 1,
} as const;
export type SoldierCamp = (typeof SoldierCamp)[keyof typeof SoldierCamp];

/** How a blow ends. */
export const BattleAttackType = { normalAttack: 0, critAttack: 1, dodge: 2, defend: 3 } as const;
export type BattleAttackType = (typeof BattleAttackType)[keyof typeof BattleAttackType];

export const BattleHurtType = { normalHurt: 0, skillHurt: 1 } as const;
export type BattleHurtType = (typeof BattleHurtType)[keyof typeof BattleHurtType];

/** One blow of one fighter on another. Buffs of both rewrite it before it lands. */
export interface AttackRecord {
  atkType: BattleAttackType;
  /** A dodged blow has a damage, too; nobody takes it. */
  hurt: number;
  target: BattleVorn;
  source: BattleVorn;
  /** The attacker's battle type beats the target's. */
  isRestrain: boolean;
  hurtType: BattleHurtType;
  /** Damage of a second hit. */
  extraHurt?: number;
  /** What comes back to the attacker; 0 comes back, too. */
  backHurt?: number;
}
