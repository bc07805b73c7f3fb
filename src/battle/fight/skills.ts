import type { SkillInfo } from '../../../world/tables/types';
import { _Math } from '../../foundation/_Math';
import type { BattleVorn } from './BattleVorn';
import { BattleBuffName } from './buffs';
import { type AttackRecord, BattleAttackType, BattleHurtType } from './kinds';
import type { Done } from './SoldierView';

/** How far its master steps forward. */
const step = 50;

/** What a holy species does in place of a plain attack: it strikes everybody on the other side. */
export abstract class BattleSkill {
  /** One for each opponent. */
  protected _records: AttackRecord[] = [];
  private _isPaused = false;
  private _isOver = false;
  private _complete: Done | null = null;

  constructor(
    protected readonly _master: BattleVorn,
    private readonly _info: SkillInfo,
  ) {}

  /** Runs once, when the master is back on its place. */
  setCompleteCallback(callback: Done): void {
    this._complete = callback;
  }

  cast(): void {
    this._isOver = false;
    this.onCast();
  }

  /** A counter hit begins. It holds up nothing that is on its way. */
  pause(): void {
    this._isPaused = true;
  }

  resume(): void {
    this._isPaused = false;
    this.finish();
  }

  finish(): void {
    if (!this._isPaused && this._isOver) this.onFinish();
  }

  onCast(): void {
    const { battleground, camp, isMyself, originX } = this._master;
    const { battleHelper } = battleground;
    const targets = battleHelper.getDiffCompsVorn(camp);
    this._records = targets.map((target) =>
      battleHelper.getAtkData(this._master, target, targets.length, BattleHurtType.skillHurt),
    );
    this._master.setAoeDatas(this._records);
    this._walk(originX + (isMyself ? step : -step), () => this._strike());
  }

  onFinish(): void {
    this._isOver = true;
    this._walk(this._master.originX, () => {
      const complete = this._complete;
      this._complete = null;
      complete?.();
    });
  }

  /** Plays the skill, deals its blows and goes on to `onFinish`. */
  protected abstract _strike(): void;

  /** Lays it on whoever was hit, if luck has it. */
  protected _spread(buff: BattleBuffName): void {
    const { effectRate, round } = this._info;
    for (const { atkType, target } of this._records) {
      if (atkType !== BattleAttackType.dodge && _Math.expect(effectRate)) target.addBuff(buff, round);
    }
  }

  private _walk(x: number, arrived: Done): void {
    // A master that has fallen may be gone before its skill is over; its place is another's then.
    if (!this._master.isDestroyed) this._master.sceneVorn.doWalk(x, this._master.originY, arrived);
  }
}

/** Flames. */
export class BattleSkillGodOne extends BattleSkill {
  protected _strike(): void {
    this._master.sceneVorn.doSkill(
      () => {
        this._master.doAttack('25');
        this._master.doDodge();
      },
      () => this.onFinish(),
    );
  }
}

/** Mist: who breathes it sees badly. */
export class BattleSkillGodTwo extends BattleSkill {
  protected _strike(): void {
    this._master.sceneVorn.doSkill2(
      () => {
        this._master.doAttack('31');
        this._master.doDodge();
        this._spread(BattleBuffName.Blind);
      },
      () => this.onFinish(),
    );
  }
}

/** Frost: it bites before the figure moves, and some freeze. */
export class BattleSkillGodThree extends BattleSkill {
  protected _strike(): void {
    this._master.doAttack('33', true);
    this._master.sceneVorn.doSkill2(
      () => {
        this._master.doDodge();
        this._spread(BattleBuffName.Freeze);
      },
      () => this.onFinish(),
    );
  }
}

/** Wind. */
export class BattleSkillGodFour extends BattleSkill {
  protected _strike(): void {
    this._master.sceneVorn.doSkill2(
      () => {
        this._master.doAttack('35');
        this._master.doDodge();
      },
      () => this.onFinish(),
    );
  }
}

const kinds: Record<string, new (master: BattleVorn, info: SkillInfo) => BattleSkill> = {
  100: BattleSkillGodOne,
  101: BattleSkillGodTwo,
  103: BattleSkillGodThree,
  110: BattleSkillGodFour,
};

/** None for a skill that works by itself. */
export function createSkill(master: BattleVorn, info: SkillInfo): BattleSkill | null {
  const Skill = kinds[master.skillId ?? ''];
  return Skill ? new Skill(master, info) : null;
}
