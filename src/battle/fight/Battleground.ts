import type { EnemyBase } from '../../data/tables/BattleTable';
import { TableServer } from '../../data/tables/TableServer';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { random } from '../../foundation/random';
import { ttt } from '../../foundation/text';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { BattlegroundHelper } from '../BattlegroundHelper';
import { BattleMgr } from '../BattleMgr';
import { battleScreenSlot } from '../services';
import { BattleVorn } from './BattleVorn';
import { BattleVornInfo } from './BattleVornInfo';
import { BattleBuffName } from './buffs';
import { BattleHurtType, SoldierCamp } from './kinds';
import { EnemyLevelDecorator, EnemyProperty } from './properties';
import { createSkill } from './skills';
import { BattleStateEnum } from './states';

const placesOfASide = 3;

/**
 * The field of a battle, from the choice of a level until the player leaves. Fighters act one after another, the fastest
 * first; each ends its own hand, and with that begins the next.
 */
export class Battleground extends EventDispatcher {
  static readonly Events = {
    /** (unit, place); without a place it takes the first free one of its side. */
    soldierAdd: 'soldierAdd',
    battleStart: 'battleStart',
    /** One side has won. */
    battleOver: 'battleOver',
    /** (whether the player has won): the field is ready for the next fight. */
    battleClear: 'battleClear',
    /** (power, side). */
    fightChange: 'fightChange',
  } as const;

  readonly maxSoldierNum = 2 * placesOfASide;
  /** Everybody on the field, the fastest first. The dead stay until the field is cleared. */
  private readonly _soldiers: BattleVorn[] = [];
  readonly battleHelper = new BattlegroundHelper(this._soldiers);
  private readonly _awaitSoldiers = BattleMgr.me.getBattleVornInfo();
  private readonly _fights: Record<SoldierCamp, number> = { [SoldierCamp.friend]: 0, [SoldierCamp.enemy]: 0 };
  /** What everybody gets who joins that side. */
  private readonly _buffs: Record<SoldierCamp, BattleBuffName[]> = {
    [SoldierCamp.friend]: [],
    [SoldierCamp.enemy]: [],
  };
  private _handIndex = 0;
  private _actor: BattleVorn | null = null;
  private _isFighting = false;
  private _levelId = 0;
  private _placeIsChooseIndex = 0;

  constructor() {
    super();
    battleScreenSlot.use.openField(this);
    this.battleHelper.loadParticles();
  }

  /** Leaves the field as it is: what the present fight has changed is forgotten. */
  destroy(): void {
    this._actor = null;
    for (const unit of this._soldiers) unit.offAllCaller(this);
    battleScreenSlot.use.closeField();
  }

  /** The level whose enemies stand on the field. */
  get levelId(): number {
    return this._levelId;
  }

  /** From the start of a fight until its result has been seen. Nobody joins the player's side meanwhile. */
  get isFighting(): boolean {
    return this._isFighting;
  }

  /** Whose hand it is. */
  get actor(): BattleVorn | null {
    return this._actor;
  }

  /** All who may fight for the player, also those on the field. */
  get awaitSoldiers(): BattleVornInfo[] {
    return this._awaitSoldiers;
  }

  /** The same list, the strongest first from now on. */
  get sortedAwaitSoldiers(): BattleVornInfo[] {
    this.battleHelper.sort(this._awaitSoldiers);
    return this._awaitSoldiers;
  }

  /** The place for whom the player is about to choose. */
  set placeIsChooseIndex(index: number) {
    this._placeIsChooseIndex = index;
  }

  get isSelfEmpty(): boolean {
    return this.battleHelper.isAllDead(SoldierCamp.friend);
  }

  // Who joins.

  /** Puts the enemies of the level on the field, but for those who fell there earlier today. */
  setLevelId(levelId: number): void {
    this._levelId = levelId;
    const { npcIds, attackFactors, hpFactors } = TableServer.battleTable.getLevelByID(levelId);
    const left = BattleMgr.me.getEnemyInfo();
    for (const [i, npcId] of npcIds.entries()) {
      if (npcId === 0 || left[i] === 0) continue;
      this.addEnemyVorn(npcId, left[i], Number(attackFactors[i]), Number(hpFactors[i]), i);
    }
    this._refreshFight(SoldierCamp.enemy);
  }

  /** `hp` is what it has left, all without it. */
  addEnemyVorn(
    enemy: number | EnemyBase,
    hp: number | undefined,
    attackFactor = 0,
    hpFactor = 0,
    position?: number,
  ): void {
    const row = typeof enemy === 'number' ? TableServer.battleTable.getEnemyByID(enemy) : enemy;
    if (!row) {
      console.log('不存在的敌人id：', enemy);
      return;
    }
    const vorn = TableServer.vornTable.getVorn(row.vornId);
    if (!vorn) {
      console.log('敌人配置错误:', enemy);
      return;
    }
    const property = new EnemyLevelDecorator(new EnemyProperty(row), attackFactor, hpFactor);
    this._join(new BattleVorn(SoldierCamp.enemy, new BattleVornInfo(vorn, property, hp, true)), position);
  }

  /** Puts it on the chosen place, in the stead of whoever stands there. */
  addFriendVornByChooseWay(record: BattleVornInfo): void {
    if (this._isFighting) return;
    this._addFriendVorn(record, this._placeIsChooseIndex);
    this._refreshFight(SoldierCamp.friend);
  }

  /** Fills the free places with the strongest. */
  addFriendVornByOneKey(): void {
    const free = placesOfASide - this.battleHelper.getSameCompsVorn(SoldierCamp.friend).length;
    if (this._isFighting || free <= 0) return;
    const ready = this.sortedAwaitSoldiers.filter(({ isBattle, isDead }) => !isBattle && !isDead).slice(0, free);
    if (!ready.length) {
      MessageTip.popLittleTip(ttt('已无可上阵沃恩'));
      return;
    }
    for (const record of ready) this._addFriendVorn(record);
    this._refreshFight(SoldierCamp.friend);
  }

  /** Everybody of that side gets it, also those who join later. */
  addBuffs(camp: SoldierCamp, name: BattleBuffName): void {
    for (const unit of this._soldiers) if (unit.camp === camp) unit.addBuff(name);
    this._buffs[camp].push(name);
  }

  removeBuffs(camp: SoldierCamp, name: BattleBuffName): void {
    for (const unit of this._soldiers) if (unit.camp === camp) unit.removeBuff(name);
    this._buffs[camp] = this._buffs[camp].filter((other) => other !== name);
  }

  applyBuffs(unit: BattleVorn): void {
    for (const name of this._buffs[unit.camp]) unit.addBuff(name);
  }

  applySkill(unit: BattleVorn): void {
    const info = unit.skillId ? BattlegroundHelper.getSkillInfos(unit.skillId) : undefined;
    if (!info) return;
    for (const name of info.particles) this.battleHelper.preloadParticle(name);
    unit.setSkill(createSkill(unit, info));
  }

  private _addFriendVorn(record: BattleVornInfo, position?: number): void {
    this.battleHelper.removeBattleVornByPosIndex(position, this._soldiers, SoldierCamp.friend);
    record.isBattle = true;
    this._join(new BattleVorn(SoldierCamp.friend, record), position);
  }

  private _join(unit: BattleVorn, position?: number): void {
    unit.battleground = this;
    this.applyBuffs(unit);
    this.applySkill(unit);
    const slower = this._soldiers.findIndex(({ speed }) => speed < unit.speed);
    this._soldiers.splice(slower < 0 ? this._soldiers.length : slower, 0, unit);
    this.event(Battleground.Events.soldierAdd, [unit, position]);
  }

  private _refreshFight(camp: SoldierCamp): void {
    const fight = this.battleHelper.calculateCampFights(camp, this._soldiers);
    if (fight === this._fights[camp]) return;
    this._fights[camp] = fight;
    this.event(Battleground.Events.fightChange, [fight, camp]);
  }

  // The fight.

  startBattle(): void {
    if (this._isFighting) return;
    this._isFighting = true;
    this.event(Battleground.Events.battleStart);
    this.startRound();
  }

  /** Begins the next hand. Each fighter calls it at the end of its own. */
  startRound(): void {
    this._actor = null;
    // Should nobody be left at all, the player has won.
    if (this.battleHelper.isAllDead(SoldierCamp.enemy)) this._win(SoldierCamp.friend);
    else if (this.battleHelper.isAllDead(SoldierCamp.friend)) this._win(SoldierCamp.enemy);
    else this._beginHand(this._nextAttacker());
  }

  private _beginHand(attacker: BattleVorn): void {
    this._actor = attacker;
    attacker.sceneVorn.goTop();
    const target = this._chooseTarget(attacker);
    if (attacker.hasBuff(BattleBuffName.Freeze)) {
      attacker.doAttackOver();
    } else if (attacker.skill && random() <= (attacker.vornInfo.skillRate ?? 0)) {
      attacker.setState(BattleStateEnum.skill);
    } else {
      attacker.doStartAttack([this.battleHelper.getAtkData(attacker, target, 1, BattleHurtType.normalHurt)]);
    }
  }

  clearGround(): void {
    const living = this._soldiers.filter(({ isDead }) => !isDead);
    this._soldiers.splice(0, this._soldiers.length, ...living);
    this._handIndex = 0;
  }

  /** Somebody lives: both sides were asked. */
  private _nextAttacker(): BattleVorn {
    let attacker: BattleVorn;
    do {
      if (this._handIndex >= this._soldiers.length) this._handIndex = 0;
      attacker = this._soldiers[this._handIndex];
      this._handIndex += 1;
    } while (attacker.isDead);
    return attacker;
  }

  /** The weakest of those whose battle type it beats, else the weakest of all. */
  private _chooseTarget(attacker: BattleVorn): BattleVorn {
    const opponents = this.battleHelper.getDiffCompsVorn(attacker.camp);
    const beaten = opponents.filter((unit) => this.battleHelper.checkIsRestraint(attacker, unit) === 1);
    return this.battleHelper.chooseLowHpVorn(beaten.length ? beaten : opponents)!;
  }

  private _win(winner: SoldierCamp): void {
    for (const { sceneVorn } of this.battleHelper.getSameCompsVorn(winner)) sceneVorn.doCheer();
    this._awaitFallen(winner);
  }

  /** The result would hide the last one's fall. */
  private _awaitFallen(winner: SoldierCamp): void {
    const falling = this._soldiers.find(({ isDead, isDestroyed }) => isDead && !isDestroyed);
    if (falling) falling.once(BattleVorn.Events.destroy, this, this._awaitFallen, [winner]);
    else this._battleOver(winner);
  }

  private _battleOver(winner: SoldierCamp): void {
    const isWin = winner === SoldierCamp.friend;
    this.event(Battleground.Events.battleOver);
    const isLast = BattleMgr.me.levelProgress >= BattleMgr.me.chapter.levelCount - 1;
    battleScreenSlot.use.showResult(
      isWin,
      () => this._save(isWin, isLast),
      () => this._prepareNext(isWin, isLast),
    );
  }

  private _save(isWin: boolean, isLast: boolean): void {
    const progress = BattleMgr.me;
    progress.saveBattleVornInfo(this._awaitSoldiers);
    if (isWin) {
      if (isLast) progress.revertMyself();
      progress.levelPass();
      progress.saveEnemyInfo();
    } else {
      const left: number[] = [];
      for (const { posIndex, hp } of this.battleHelper.getSameCompsVorn(SoldierCamp.enemy)) left[posIndex] = hp;
      progress.saveEnemyInfo(left);
    }
  }

  private _prepareNext(isWin: boolean, isLast: boolean): void {
    this.clearGround();
    const { chapter, levelProgress } = BattleMgr.me;
    if (isWin && !isLast) this.setLevelId(chapter.levels[levelProgress]);
    if (!isWin) {
      this._fights[SoldierCamp.friend] = 0;
      this.event(Battleground.Events.fightChange, [0, SoldierCamp.friend]);
      this._refreshFight(SoldierCamp.enemy);
    }
    this._isFighting = false;
    this.event(Battleground.Events.battleClear, isWin);
  }
}
