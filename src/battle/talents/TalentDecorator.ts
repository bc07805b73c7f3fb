/*
 * Adds the player's talents to the values of a wrapped property. The constructor walks the talents
 * of the vorn's battle type once and sums their percentages by what they raise; the getters then
 * work from these sums alone. Attack, hp and speed grow by a share and are rounded down, while
 * rates are simply added to.
 */
import type { VornBase } from '../../data/tables/VornBase';
import { type IBattleProperty, PropertyDecorator } from '../fight/properties';
import { TalentAffectType, TalentType } from './kinds';
import { TalentMgr } from './TalentMgr';
import type { TalentNode } from './TalentNode';

/** A vorn with the talents that the player has now. Who wants to see later ones makes a new decorator. */
export class TalentDecorator extends PropertyDecorator {
  /** Fractions, by what they raise. */
  private readonly _sums: Partial<Record<TalentAffectType, number>> = {};

  constructor(inner: IBattleProperty, vorn: VornBase) {
    super(inner);
    TalentMgr.me.traverseByType(vorn.battleType, (node) => {
      // Percent becomes a fraction here: talents of 10 and 15 percent for the same value leave
      // 0.25. One at level 0 adds 0.
      if (isFor(node, vorn)) this._sums[node.affectType] = this._sum(node.affectType) + node.curFactor / 100;
    });
  }

  /**
   * The shares are summed before they multiply: 130 with 0.25 gives floor(162.5) = 162.
   */
  override get attack(): number {
    return Math.floor(this._inner.attack * (1 + this._sum(TalentAffectType.attack)));
  }

  override get maxHp(): number {
    return Math.floor(this._inner.maxHp * (1 + this._sum(TalentAffectType.hp)));
  }

  override get speed(): number {
    return Math.floor(this._inner.speed * (1 + this._sum(TalentAffectType.speed)));
  }

  /**
   * Added, not multiplied: 0.05 turns a rate of 0.1 into 0.15.
   */
  override get crit(): number {
    return this._inner.crit + this._sum(TalentAffectType.crit);
  }

  override get critHurt(): number {
    return this._inner.critHurt + this._sum(TalentAffectType.critHurt);
  }

  override get dodge(): number {
    return this._inner.dodge + this._sum(TalentAffectType.dodge);
  }

  override get defend(): number {
    return this._inner.defend + this._sum(TalentAffectType.defend);
  }

  override get hitBack(): number {
    return this._inner.hitBack + this._sum(TalentAffectType.hitBack);
  }

  override get extraHurt(): number {
    return this._inner.extraHurt + this._sum(TalentAffectType.extraHurt);
  }

  /** Still missing without a skill. */
  override get skillRate(): number | undefined {
    const { skillRate } = this._inner;
    // A plain addition would turn undefined into NaN.
    return skillRate === undefined ? undefined : skillRate + this._sum(TalentAffectType.skill);
  }

  override get skillExtraHurt(): number {
    return this._inner.skillExtraHurt + this._sum(TalentAffectType.skillHurt);
  }

  private _sum(affectType: TalentAffectType): number {
    return this._sums[affectType] ?? 0;
  }
}

/**
 * Doesn't look at the battle type, since the constructor visits only talents of the vorn's own.
 */
function isFor(node: TalentNode, vorn: VornBase): boolean {
  if (node.type === TalentType.small) return node.vornType === vorn.type;
  return node.type === TalentType.big || (node.type === TalentType.god && vorn.isGodVorn);
}
