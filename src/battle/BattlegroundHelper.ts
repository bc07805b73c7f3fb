import type { BattleType, SkillInfo } from '../../world/tables/types';
import { _Math } from '../foundation/_Math';
import { Cfg } from '../foundation/Cfg';
import { FastDict } from '../foundation/ferrun/FastDict';
import { random } from '../foundation/random';
import { layer3DSlot } from '../ui/services';
import type { BattleVorn } from './fight/BattleVorn';
import type { BattleVornInfo } from './fight/BattleVornInfo';
import { type AttackRecord, BattleAttackType, type BattleHurtType, SoldierCamp } from './fight/kinds';
import type { IBattleProperty } from './fight/properties';

/** The rules of fights: those of one field, and those that also count outside of it. */
export class BattlegroundHelper {
  private static _types: FastDict<BattleType> | null = null;

  static getBattleTypeCfg(type: number): BattleType | undefined {
    if (!BattlegroundHelper._types) {
      BattlegroundHelper._types = new FastDict();
      for (const entry of Cfg.BattleCfg.fight) BattlegroundHelper._types.setValue(entry.type, entry);
    }
    return BattlegroundHelper._types.getValue(type);
  }

  /** Under the id of a holy species' skill, or the number of a talent's effect. */
  static getSkillInfos(key: string | number): SkillInfo | undefined {
    return Cfg.BattleCfg.skillInfos[key];
  }

  /** Power in a fight: a whole number. Skills don't count. */
  static calculateFight(
    hp: number,
    attack: number,
    critRate: number,
    critHurt: number,
    dodge: number,
    defend: number,
    hitBack: number,
    extraHurt: number,
    _skillRate: number | undefined,
    _skillExtraHurt: number,
    factor: number,
  ): number {
    const { defendFactor, fightFactor } = Cfg.BattleCfg;
    const dealt = critRate * critHurt + 1 - critRate - dodge - defend * defendFactor;
    const taken = 1 - dodge - defend * defendFactor;
    const returned = 1 + hitBack + extraHurt;
    return Math.ceil(((attack * dealt * hp) / taken / fightFactor) * returned * factor);
  }

  static calculatePropertyFight(property: IBattleProperty, factor: number): number {
    return BattlegroundHelper.calculateFight(
      property.maxHp,
      property.attack,
      property.crit,
      property.critHurt,
      property.dodge,
      property.defend,
      property.hitBack,
      property.extraHurt,
      property.skillRate,
      property.skillExtraHurt,
      factor,
    );
  }

  /** `_soldiers` is the field's own list: everybody on it, the fastest first. */
  constructor(private readonly _soldiers: readonly BattleVorn[]) {}

  checkIsEnemy(one: BattleVorn, other: BattleVorn): boolean {
    return one.camp !== other.camp;
  }

  /** 1 when the first one's battle type beats the other's, -1 when it is beaten, else 0. */
  checkIsRestraint(one: BattleVorn, other: BattleVorn): number {
    const beats = (a: BattleVorn, b: BattleVorn) =>
      BattlegroundHelper.getBattleTypeCfg(a.battleType)?.restraint.includes(b.battleType);
    if (beats(one, other)) return 1;
    return beats(other, one) ? -1 : 0;
  }

  isAllDead(camp: SoldierCamp): boolean {
    return !this.getSameCompsVorn(camp).length;
  }

  /** Of several as low as each other, the first. */
  chooseLowHpVorn(units: readonly BattleVorn[]): BattleVorn | undefined {
    const [first, ...others] = units;
    return others.reduce((lowest, unit) => (unit.hp < lowest.hp ? unit : lowest), first);
  }

  /** Throws the dice for one blow. */
  getAtkData(source: BattleVorn, target: BattleVorn, targets: number, hurtType: BattleHurtType): AttackRecord {
    const { critFactors, defendFactor, restraintHurtUp, atkFloat } = Cfg.BattleCfg;
    const luck = random();
    const crit = source.crit * critFactors[targets - 1];
    const dodge = crit + target.dodge + source.blindRate;
    let hurt = source.attack;
    let atkType: BattleAttackType = BattleAttackType.normalAttack;
    if (luck <= crit) {
      atkType = BattleAttackType.critAttack;
      hurt *= source.critHurt;
    } else if (luck <= dodge) {
      atkType = BattleAttackType.dodge;
    } else if (luck <= dodge + target.defend) {
      atkType = BattleAttackType.defend;
      hurt *= 1 - defendFactor;
    }
    if (targets > 1) {
      hurt *= source.vornInfo.getSkillHurt(targets);
      hurt *= 1 + source.vornInfo.extraSkillHurt;
    }
    const isRestrain = this.checkIsRestraint(source, target) === 1;
    if (isRestrain) hurt *= 1 + restraintHurtUp;
    hurt *= 1 + _Math.random_range(-atkFloat, atkFloat);
    hurt += _Math.random_range_int(1, 6);
    return { atkType, hurt: Math.ceil(hurt), target, source, isRestrain, hurtType };
  }

  /** Who lives on that side, the fastest first. */
  getSameCompsVorn(camp: SoldierCamp): BattleVorn[] {
    return this._soldiers.filter((unit) => !unit.isDead && unit.camp === camp);
  }

  /** Who lives on the other side. */
  getDiffCompsVorn(camp: SoldierCamp): BattleVorn[] {
    return this.getSameCompsVorn(camp === SoldierCamp.friend ? SoldierCamp.enemy : SoldierCamp.friend);
  }

  /** Makes that place free; `units` loses who stood there. */
  removeBattleVornByPosIndex(posIndex: number | undefined, units: BattleVorn[], camp: SoldierCamp): void {
    const index = units.findIndex((unit) => unit.camp === camp && unit.posIndex === posIndex);
    if (index < 0) return;
    const [unit] = units.splice(index, 1);
    unit.destroy();
  }

  calculateCampFights(camp: SoldierCamp, units: readonly BattleVorn[]): number {
    return units.reduce((sum, unit) => (unit.camp === camp && !unit.isDead ? sum + unit.fight : sum), 0);
  }

  /**
   * The strongest first; of the same power, the higher id, then the healthier one. Changes the list itself. Equal ones stand as
   * the exchanges leave them, not as they stood before.
   */
  sort(records: BattleVornInfo[]): void {
    const lead = (a: BattleVornInfo, b: BattleVornInfo) =>
      a.fight - b.fight || a.vornBase.id - b.vornBase.id || a.hp - b.hp;
    for (let i = 0; i < records.length; i += 1) {
      for (let j = i + 1; j < records.length; j += 1) {
        if (lead(records[j], records[i]) > 0) [records[i], records[j]] = [records[j], records[i]];
      }
    }
  }

  loadParticles(): void {
    for (const name of Cfg.BattleCfg.preloadParticles) this.preloadParticle(name);
  }

  preloadParticle(name: string): void {
    layer3DSlot.use.preloadEffect(name);
  }
}
