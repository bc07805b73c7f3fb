import { Cfg } from '../../foundation/Cfg';
import { random } from '../../foundation/random';
import type { BattleVorn } from './BattleVorn';
import { type AttackRecord, BattleAttackType } from './kinds';

export const BattleBuffType = {
  /** Rewrites the blows that its master deals. */
  AtkBuff: 0,
  /** Rewrites the blows that hit its master. */
  HitBuff: 1,
  /** Changes its master while it lasts. */
  PropBuff: 2,
} as const;
export type BattleBuffType = (typeof BattleBuffType)[keyof typeof BattleBuffType];

export const BattleBuffName = {
  Invincible: 0,
  TwoHits: 1,
  HitBack: 2,
  HugeHurt: 3,
  Vampire: 4,
  Blind: 5,
  Freeze: 6,
} as const;
export type BattleBuffName = (typeof BattleBuffName)[keyof typeof BattleBuffName];

/** Something that a fighter has for a number of its hands, or as long as it stands on the field. */
export abstract class BattleBuff {
  abstract readonly buffName: BattleBuffName;
  abstract readonly buffType: BattleBuffType;
  /** The highest acts first. */
  readonly order: number = 0;
  /** Hands that it still lasts; -1 for one without an end. */
  protected _remainRound = -1;

  constructor(protected readonly _master: BattleVorn) {}

  get remainRound(): number {
    return this._remainRound;
  }

  add(_rounds?: number): void {}

  remove(): void {}

  /** In place of a second one of its kind. */
  renew(): void {}

  effect(_record: AttackRecord): void {}

  roundOver(): void {
    if (this._remainRound > 0) this._remainRound -= 1;
  }
}

export class BattleBuffInvincible extends BattleBuff {
  readonly buffName = BattleBuffName.Invincible;
  readonly buffType = BattleBuffType.HitBuff;
  override readonly order = 9999;

  override effect(record: AttackRecord): void {
    record.hurt = 0;
    record.extraHurt = 0;
  }
}

export class BattleBuffTwoHits extends BattleBuff {
  readonly buffName = BattleBuffName.TwoHits;
  readonly buffType = BattleBuffType.AtkBuff;

  override effect(record: AttackRecord): void {
    record.extraHurt = Math.ceil(this._master.vornInfo.extraHurt * record.hurt);
  }
}

export class BattleBuffHitBack extends BattleBuff {
  readonly buffName = BattleBuffName.HitBack;
  readonly buffType = BattleBuffType.HitBuff;
  override readonly order = 8000;

  override effect(record: AttackRecord): void {
    if (record.atkType === BattleAttackType.dodge) return;
    record.backHurt = Math.ceil(record.hurt * this._master.vornInfo.hitBack);
  }
}

export class BattleBuffHugeHurt extends BattleBuff {
  readonly buffName = BattleBuffName.HugeHurt;
  readonly buffType = BattleBuffType.AtkBuff;
  override readonly order = 9000;

  override effect(record: AttackRecord): void {
    record.hurt = 99_999_999;
  }
}

/** A blow that hits may heal the whole side. */
export class BattleBuffVampire extends BattleBuff {
  readonly buffName = BattleBuffName.Vampire;
  readonly buffType = BattleBuffType.AtkBuff;
  override readonly order = 8000;

  override effect(record: AttackRecord): void {
    const { vornInfo, maxHp, camp, battleground } = this._master;
    if (record.atkType === BattleAttackType.dodge || random() > (vornInfo.skillRate ?? 0)) return;
    const healed = battleground.battleHelper.getSameCompsVorn(camp);
    const hp = Math.floor(maxHp * vornInfo.getSkillHurt(healed.length));
    for (const unit of healed) {
      unit.changeHp(hp);
      unit.sceneVorn.doAddBlood(hp);
    }
  }
}

/** One that is laid on a fighter for some of its hands, and seen on it meanwhile. */
abstract class PassingBuff extends BattleBuff {
  readonly buffType = BattleBuffType.PropBuff;
  protected abstract readonly _particle: string;
  private _rounds = 0;

  override add(rounds = 1): void {
    this._rounds = rounds;
    this._remainRound = rounds;
    this._master.sceneVorn._playParticle(this._particle, { x: 0, y: -50 }, true, 'track');
  }

  override remove(): void {
    this._master.sceneVorn.removeParticle(this._particle);
  }

  override renew(): void {
    this._remainRound = this._rounds;
  }
}

/** Its master's blows miss more often. */
export class BattleBuffBlind extends PassingBuff {
  readonly buffName = BattleBuffName.Blind;
  protected readonly _particle = '30';
  private _rate = 0;

  override add(rounds?: number): void {
    super.add(rounds);
    this._rate = Cfg.BattleCfg.blindRate;
    this._master.blindRate += this._rate;
  }

  override remove(): void {
    this._master.blindRate -= this._rate;
    super.remove();
  }
}

/** Its master's hands are lost. */
export class BattleBuffFreeze extends PassingBuff {
  readonly buffName = BattleBuffName.Freeze;
  protected readonly _particle = '34';
}

const kinds: Record<BattleBuffName, new (master: BattleVorn) => BattleBuff> = {
  [BattleBuffName.Invincible]: BattleBuffInvincible,
  [BattleBuffName.TwoHits]: BattleBuffTwoHits,
  [BattleBuffName.HitBack]: BattleBuffHitBack,
  [BattleBuffName.HugeHurt]: BattleBuffHugeHurt,
  [BattleBuffName.Vampire]: BattleBuffVampire,
  [BattleBuffName.Blind]: BattleBuffBlind,
  [BattleBuffName.Freeze]: BattleBuffFreeze,
};

export class BattleBuffFactory {
  /** A new one, which its master still has to add. */
  static getBuffByName(name: BattleBuffName, master: BattleVorn): BattleBuff {
    return new kinds[name](master);
  }
}
