import type { EnemyBase } from '../../data/tables/BattleTable';
import type { VornBase } from '../../data/tables/VornBase';

/** What a fighter can do. Rates are fractions of 1. */
export interface IBattleProperty {
  /** Damage of a plain hit. */
  readonly attack: number;
  readonly maxHp: number;
  /** The fastest acts first. */
  readonly speed: number;
  readonly crit: number;
  /** Multiplies the damage of a critical hit. */
  readonly critHurt: number;
  readonly dodge: number;
  readonly defend: number;
  /** Share of a received hit that goes back to the attacker. */
  readonly hitBack: number;
  /** Share of a dealt hit that is dealt once more. */
  readonly extraHurt: number;
  /** Missing without a skill. */
  readonly skillRate: number | undefined;
  /** Raises the damage of a skill that hits several. */
  readonly skillExtraHurt: number;
  /** Damage factor of a skill that hits so many. */
  getSkillHurt(targets: number): number;
}

/** A vorn as its row tells it. */
export class BaseProperty implements IBattleProperty {
  readonly hitBack = 0;
  readonly extraHurt = 0;
  readonly skillExtraHurt = 0;

  constructor(private readonly _vorn: VornBase) {}

  get attack(): number {
    return this._vorn.atk;
  }

  get maxHp(): number {
    return this._vorn.hp;
  }

  get speed(): number {
    return this._vorn.spe;
  }

  get crit(): number {
    return this._vorn.critRate;
  }

  get critHurt(): number {
    return this._vorn.critHurt;
  }

  get dodge(): number {
    return this._vorn.dodgeRate;
  }

  get defend(): number {
    return this._vorn.defendRate;
  }

  get skillRate(): number | undefined {
    return this._vorn.skillRate;
  }

  getSkillHurt(targets: number): number {
    return this._vorn.skillHurts[targets - 1];
  }
}

export class EnemyProperty implements IBattleProperty {
  readonly hitBack = 0;
  readonly extraHurt = 0;
  readonly skillExtraHurt = 0;

  constructor(private readonly _enemy: EnemyBase) {}

  get attack(): number {
    return this._enemy.attack;
  }

  get maxHp(): number {
    return this._enemy.hp;
  }

  get speed(): number {
    return this._enemy.speed;
  }

  get crit(): number {
    return this._enemy.critRate;
  }

  get critHurt(): number {
    return this._enemy.critHurt;
  }

  get dodge(): number {
    return this._enemy.dodgeRate;
  }

  get defend(): number {
    return this._enemy.defendRate;
  }

  get skillRate(): number | undefined {
    return this._enemy.skillRate;
  }

  getSkillHurt(targets: number): number {
    return this._enemy.skillHurts[targets - 1];
  }
}

/** Shows another fighter's values; who changes some derives from it. */
export class PropertyDecorator implements IBattleProperty {
  constructor(protected readonly _inner: IBattleProperty) {}

  get attack(): number {
    return this._inner.attack;
  }

  get maxHp(): number {
    return this._inner.maxHp;
  }

  get speed(): number {
    return this._inner.speed;
  }

  get crit(): number {
    return this._inner.crit;
  }

  get critHurt(): number {
    return this._inner.critHurt;
  }

  get dodge(): number {
    return this._inner.dodge;
  }

  get defend(): number {
    return this._inner.defend;
  }

  get hitBack(): number {
    return this._inner.hitBack;
  }

  get extraHurt(): number {
    return this._inner.extraHurt;
  }

  get skillRate(): number | undefined {
    return this._inner.skillRate;
  }

  get skillExtraHurt(): number {
    return this._inner.skillExtraHurt;
  }

  getSkillHurt(targets: number): number {
    return this._inner.getSkillHurt(targets);
  }
}

/** An enemy as strong as its level wants it. */
export class EnemyLevelDecorator extends PropertyDecorator {
  constructor(
    inner: IBattleProperty,
    private readonly _attackFactor: number,
    private readonly _hpFactor: number,
  ) {
    super(inner);
  }

  override get attack(): number {
    return Math.floor(this._inner.attack * this._attackFactor);
  }

  override get maxHp(): number {
    return Math.floor(this._inner.maxHp * this._hpFactor);
  }
}
