import type { VornBase } from '../../data/tables/VornBase';
import { BattlegroundHelper } from '../BattlegroundHelper';
import type { IBattleProperty } from './properties';

/** One fighter, also between its fights: what it can do, and how it is today. */
export class BattleVornInfo {
  hp: number;
  private _fight: number | null = null;

  /**
   * Without hit points it is fresh; 0 counts as dead. `hasRevive` says that it was revived today, `isBattle` that it stands on the
   * field.
   */
  constructor(
    readonly vornBase: VornBase,
    private readonly _property: IBattleProperty,
    hp?: number | null,
    public hasRevive = false,
    public isBattle = false,
  ) {
    this.hp = hp ?? _property.maxHp;
  }

  get isMaxHp(): boolean {
    return this.hp >= this.maxHp;
  }

  get isDead(): boolean {
    return this.hp <= 0;
  }

  get attack(): number {
    return this._property.attack;
  }

  get maxHp(): number {
    return this._property.maxHp;
  }

  get speed(): number {
    return this._property.speed;
  }

  get crit(): number {
    return this._property.crit;
  }

  get critHurt(): number {
    return this._property.critHurt;
  }

  get dodge(): number {
    return this._property.dodge;
  }

  get defend(): number {
    return this._property.defend;
  }

  get hitBack(): number {
    return this._property.hitBack;
  }

  get extraHurt(): number {
    return this._property.extraHurt;
  }

  get skillRate(): number | undefined {
    return this._property.skillRate;
  }

  get extraSkillHurt(): number {
    return this._property.skillExtraHurt;
  }

  getSkillHurt(targets: number): number {
    return this._property.getSkillHurt(targets);
  }

  /** Its power when it is unhurt. */
  get fight(): number {
    this._fight ||= BattlegroundHelper.calculatePropertyFight(this._property, this.vornBase.fightFactor);
    return this._fight;
  }

  set fight(fight: number) {
    this._fight = fight;
  }
}
