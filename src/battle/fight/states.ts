import type { BattleVorn } from './BattleVorn';
import type { AttackRecord } from './kinds';
import type { Done } from './SoldierView';

export const BattleStateEnum = {
  idle: 0,
  walk: 1,
  walkBack: 2,
  attack: 3,
  /** Takes a blow. */
  hit: 4,
  dodge: 5,
  skill: 6,
  /** Takes what comes back for its own blow. */
  hitBack: 7,
} as const;
export type BattleStateEnum = (typeof BattleStateEnum)[keyof typeof BattleStateEnum];

/** How far from its target an attacker stops. */
const armLength = 100;

/** One step of what a fighter does. It shows itself on the view, and goes on when the view is done. */
export abstract class BattleState {
  protected _unit!: BattleVorn;
  protected _isPaused = false;
  protected _isComplete = false;
  /** Grows whenever the state begins or ends: a call that the view still owes an earlier time counts for nothing. */
  private _time = 0;

  setContext(unit: BattleVorn): void {
    this._unit = unit;
  }

  /** Begins. */
  handle(..._args: unknown[]): void {
    this._isPaused = false;
    this._isComplete = false;
    this._time += 1;
  }

  /** Another state has taken its place. */
  leave(): void {
    this._time += 1;
  }

  /** The step is done; each goes on in its own way, once. */
  doNextState(): void {
    if (this._isPaused || this._isComplete) return;
    this._isComplete = true;
    this._goOn();
  }

  pause(): void {
    if (this._isPaused) return;
    this._isPaused = true;
    this.onPause();
  }

  /** It was held up long enough: its step counts as done. */
  resume(): void {
    if (!this._isPaused) return;
    this._isPaused = false;
    this.doNextState();
    this.onResume();
  }

  onPause(): void {}

  onResume(): void {}

  protected _goOn(): void {}

  /** For the view, to be called at the end of what it plays. */
  protected get _whenPlayed(): Done {
    const time = this._time;
    return () => {
      if (this._time === time) this.doNextState();
    };
  }
}

export class BattleIdleState extends BattleState {
  override handle(): void {
    super.handle();
    this._isComplete = true;
    this._unit.sceneVorn.doIdle();
  }

  override doNextState(): void {
    if (!this._isPaused) this._unit.sceneVorn.doIdle();
  }
}

export class BattleWalkState extends BattleState {
  override handle(x: number, y: number): void {
    super.handle();
    this._unit.sceneVorn.doWalk(x + (this._unit.isMyself ? -armLength : armLength), y, this._whenPlayed);
  }

  protected override _goOn(): void {
    this._unit.setState(BattleStateEnum.attack);
  }
}

export class BattleWalkBackState extends BattleState {
  override handle(x: number, y: number): void {
    super.handle();
    this._unit.sceneVorn.reverseScale();
    this._unit.sceneVorn.doWalk(x, y, this._whenPlayed);
  }

  protected override _goOn(): void {
    this._unit.setState(BattleStateEnum.idle);
    this._unit.doAttackOver();
  }
}

export class BattleAttackState extends BattleState {
  override handle(): void {
    super.handle();
    this._unit.sceneVorn.doAttack(
      () => this._unit.doAttack(),
      () => this._unit.doDodge(),
      this._whenPlayed,
    );
  }

  protected override _goOn(): void {
    this._unit.setState(BattleStateEnum.walkBack, [this._unit.originX, this._unit.originY]);
  }
}

export class BattleHitState extends BattleState {
  override handle(record: AttackRecord, effect?: string, ignoreCamp?: boolean): void {
    super.handle();
    this._unit.changeHp(-(record.hurt + (record.extraHurt ?? 0)));
    this._unit.sceneVorn.doHit(record, this._whenPlayed, effect, ignoreCamp);
  }

  protected override _goOn(): void {
    if (!this._unit.isDead) this._unit.setState(BattleStateEnum.idle);
  }
}

export class BattleDodgeState extends BattleState {
  override handle(): void {
    super.handle();
    this._unit.sceneVorn.doDodge(this._whenPlayed);
  }

  protected override _goOn(): void {
    this._unit.setState(BattleStateEnum.idle);
  }
}

/** Ends when its skill says so, also after a counter hit. */
export class BattleSkillState extends BattleState {
  override handle(): void {
    super.handle();
    const { skill } = this._unit;
    if (skill) {
      skill.setCompleteCallback(() => this._endHand());
      skill.cast();
    } else {
      this._endHand();
    }
  }

  override onPause(): void {
    this._unit.skill?.pause();
  }

  override onResume(): void {
    this._unit.skill?.resume();
  }

  private _endHand(): void {
    this._unit.setState(BattleStateEnum.idle);
    this._unit.doAttackOver();
  }
}

export class BattleHitBackState extends BattleState {
  override handle(hurt: number): void {
    super.handle();
    this._unit.changeHp(-hurt);
    this._unit.sceneVorn.doHitBack(hurt, this._whenPlayed);
  }

  protected override _goOn(): void {
    this._unit.resumeState();
  }
}

const kinds: Record<BattleStateEnum, new () => BattleState> = {
  [BattleStateEnum.idle]: BattleIdleState,
  [BattleStateEnum.walk]: BattleWalkState,
  [BattleStateEnum.walkBack]: BattleWalkBackState,
  [BattleStateEnum.attack]: BattleAttackState,
  [BattleStateEnum.hit]: BattleHitState,
  [BattleStateEnum.dodge]: BattleDodgeState,
  [BattleStateEnum.skill]: BattleSkillState,
  [BattleStateEnum.hitBack]: BattleHitBackState,
};

/** One fighter's states: one of each kind, used again and again. */
export class StateFactory {
  private readonly _states: Partial<Record<BattleStateEnum, BattleState>> = {};

  getState(kind: BattleStateEnum): BattleState {
    this._states[kind] ??= new kinds[kind]();
    return this._states[kind];
  }
}
