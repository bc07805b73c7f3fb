import type { VornBase } from '../../data/tables/VornBase';
import { _Math } from '../../foundation/_Math';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Battleground } from './Battleground';
import type { BattleVornInfo } from './BattleVornInfo';
import { type BattleBuff, BattleBuffFactory, BattleBuffName, BattleBuffType } from './buffs';
import { type AttackRecord, BattleAttackType, SoldierCamp } from './kinds';
import type { SoldierView } from './SoldierView';
import type { BattleSkill } from './skills';
import { type BattleState, BattleStateEnum, StateFactory } from './states';

/** The skill that works by itself, with each blow. */
const springSkill = '102';

/**
 * A fighter on the field. What it suffers goes into its record, which stays when it is gone. Everything that it does runs in
 * states, and they in turn wait for its view.
 */
export class BattleVorn extends EventDispatcher {
  static readonly Events = {
    /** (hit points left). */
    hpChange: 'hpChange',
    dead: 'dead',
    /** It has left the field. */
    destroy: 'destroy',
  } as const;

  /** Makes its blows miss. */
  blindRate = 0;
  /** Its place, which takes it in. */
  sceneVorn!: SoldierView;

  private readonly _vorn: VornBase;
  private readonly _factory = new StateFactory();
  /** By falling order; one of each name. */
  private _buffs: BattleBuff[] = [];
  /** The last one is on; those below it wait. */
  private readonly _states: BattleState[] = [];
  private _records: AttackRecord[] = [];
  private _battleground!: Battleground;
  private _skill: BattleSkill | null = null;
  private _isDestroyed = false;

  constructor(
    readonly camp: SoldierCamp,
    readonly vornInfo: BattleVornInfo,
  ) {
    super();
    this._vorn = vornInfo.vornBase;
    if (vornInfo.hitBack > 0) this.addBuff(BattleBuffName.HitBack);
    if (vornInfo.extraHurt > 0) this.addBuff(BattleBuffName.TwoHits);
    if (String(this._vorn.skillId) === springSkill) this.addBuff(BattleBuffName.Vampire);
  }

  get battleground(): Battleground {
    return this._battleground;
  }

  set battleground(battleground: Battleground) {
    this._battleground = battleground;
    battleground.on(Battleground.Events.battleOver, this, this._dropPassingBuffs);
  }

  /** Where it stands between its hands. */
  get originX(): number {
    return this.sceneVorn.homeX;
  }

  get originY(): number {
    return this.sceneVorn.homeY;
  }

  get posIndex(): number {
    return this.sceneVorn.posIndex;
  }

  get isMyself(): boolean {
    return this.camp === SoldierCamp.friend;
  }

  get isDestroyed(): boolean {
    return this._isDestroyed;
  }

  get isDead(): boolean {
    return this.vornInfo.isDead;
  }

  get hp(): number {
    return this.vornInfo.hp;
  }

  get maxHp(): number {
    return this.vornInfo.maxHp;
  }

  get attack(): number {
    return this.vornInfo.attack;
  }

  get speed(): number {
    return this.vornInfo.speed;
  }

  get crit(): number {
    return this.vornInfo.crit;
  }

  get critHurt(): number {
    return this.vornInfo.critHurt;
  }

  get dodge(): number {
    return this.vornInfo.dodge;
  }

  get defend(): number {
    return this.vornInfo.defend;
  }

  get fight(): number {
    return this.vornInfo.fight;
  }

  get model(): string {
    return this._vorn.model;
  }

  get shadowWidth(): number {
    return this._vorn.shadowWidth;
  }

  get hpBarHeight(): number {
    return this._vorn.hpHeight;
  }

  get battleType(): number {
    return this._vorn.battleType;
  }

  get skillId(): string | undefined {
    return this._vorn.skillId;
  }

  get isGodVorn(): boolean {
    return this._vorn.isGodVorn;
  }

  /** What it does when luck has it; none for most. */
  get skill(): BattleSkill | null {
    return this._skill;
  }

  setSkill(skill: BattleSkill | null): void {
    this._skill = skill;
  }

  // Its hand.

  /** Goes to its target, strikes it and comes back. */
  doStartAttack(records: AttackRecord[]): void {
    this._records = records;
    const { x, y } = records[0].target.sceneVorn;
    this.setState(BattleStateEnum.walk, [x, y]);
  }

  /** The blows of a skill. */
  setAoeDatas(records: AttackRecord[]): void {
    this._records = records;
  }

  /** The blows of this hand land, with that effect on those whom they hit. */
  doAttack(effect?: string, ignoreCamp = false): void {
    if (this._isDestroyed) return;
    for (const record of this._records) {
      this.processBuffEffect(BattleBuffType.AtkBuff, record);
      record.target._doHit(record, effect, ignoreCamp);
    }
    const returned = this._records.flatMap(({ backHurt }) => backHurt ?? []);
    if (!returned.length) return;
    const sum = returned.reduce((total, hurt) => total + hurt, 0);
    this.setState(BattleStateEnum.hitBack, [sum], true);
  }

  /** Whom the blows of this hand miss get out of the way. */
  doDodge(): void {
    for (const { atkType, target } of this._records) {
      if (atkType === BattleAttackType.dodge) target.setState(BattleStateEnum.dodge);
    }
  }

  /** Ends its hand, and with that begins the next one. However many ends there are, the first counts. */
  doAttackOver(): void {
    if (this._battleground.actor !== this) return;
    // Its skill may be over before the counter hit that has interrupted it: nothing waits any more.
    this._states.splice(0, this._states.length - 1);
    for (const buff of this._buffs) buff.roundOver();
    this._dropBuffs(({ remainRound }) => remainRound === 0);
    this._battleground.startRound();
  }

  _doHit(record: AttackRecord, effect?: string, ignoreCamp = false): void {
    this.processBuffEffect(BattleBuffType.HitBuff, record);
    if (record.atkType !== BattleAttackType.dodge) {
      this.setState(BattleStateEnum.hit, [record, effect, ignoreCamp]);
    }
  }

  changeHp(difference: number): void {
    this.vornInfo.hp = _Math.clamp(0, this.maxHp, this.hp + difference);
    this.event(BattleVorn.Events.hpChange, this.hp);
    if (!this.isDead) return;
    this.vornInfo.isBattle = false;
    this.event(BattleVorn.Events.dead);
  }

  // States.

  /** The new state takes the place of the last one; with `interrupt` that one waits until the new one is over. */
  setState(kind: BattleStateEnum, args: unknown[] = [], interrupt = false): void {
    if (this._isDestroyed) return;
    const state = this._factory.getState(kind);
    state.setContext(this);
    if (interrupt) this._states.at(-1)?.pause();
    else this._states.pop()?.leave();
    this._states.push(state);
    state.handle(...args);
  }

  /** Goes back to the state that waits. */
  resumeState(): void {
    if (this._isDestroyed) return;
    this._states.pop()?.leave();
    const waiting = this._states.at(-1);
    if (waiting) waiting.resume();
    else this.setState(BattleStateEnum.idle);
  }

  // Buffs.

  addBuff(name: BattleBuffName, rounds?: number): void {
    if (this.isDead) return;
    const held = this.getBuffByName(name);
    if (held) {
      held.renew();
      return;
    }
    const buff = BattleBuffFactory.getBuffByName(name, this);
    const lower = this._buffs.findIndex(({ order }) => order < buff.order);
    this._buffs.splice(lower < 0 ? this._buffs.length : lower, 0, buff);
    buff.add(rounds);
  }

  removeBuff(name: BattleBuffName): void {
    this._dropBuffs(({ buffName }) => buffName === name);
  }

  getBuffByName(name: BattleBuffName): BattleBuff | undefined {
    return this._buffs.find(({ buffName }) => buffName === name);
  }

  hasBuff(name: BattleBuffName): boolean {
    return Boolean(this.getBuffByName(name));
  }

  processBuffEffect(type: BattleBuffType, record: AttackRecord): void {
    for (const buff of this._buffs) if (buff.buffType === type) buff.effect(record);
  }

  /** Leaves the field; its record is free for the next fight. */
  destroy(): void {
    if (this._isDestroyed) return;
    this._dropBuffs(() => true);
    this._isDestroyed = true;
    this.vornInfo.isBattle = false;
    this.event(BattleVorn.Events.destroy);
    this._battleground.off(Battleground.Events.battleOver, this, this._dropPassingBuffs);
    // Struck back in its own hand: nothing else would end that.
    this.doAttackOver();
  }

  private _dropPassingBuffs(): void {
    this._dropBuffs(({ remainRound }) => remainRound >= 0);
  }

  private _dropBuffs(isOver: (buff: BattleBuff) => boolean): void {
    const over = this._buffs.filter(isOver);
    this._buffs = this._buffs.filter((buff) => !over.includes(buff));
    for (const buff of over) buff.remove();
  }
}
