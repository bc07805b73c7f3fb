import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { VornData } from '../data/records/VornData';
import { VornWhere } from '../data/records/VornSpeci';
import type { ChapterBase } from '../data/tables/BattleTable';
import { TableServer } from '../data/tables/TableServer';
import type { VornBase } from '../data/tables/VornBase';
import { Cfg } from '../foundation/Cfg';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { functionSlot } from '../park/services';
import { BattlegroundHelper } from './BattlegroundHelper';
import { Battleground } from './fight/Battleground';
import { BattleVornInfo } from './fight/BattleVornInfo';
import { BaseProperty } from './fight/properties';
import { TalentDecorator } from './talents/TalentDecorator';

/** Of the day map: the battles of the new day have begun. */
const refreshedKey = 'battleRefresh';
const enemyPlaces = [0, 1, 2] as const;

/** A vorn that is hurt, or was revived today. */
interface UnitRecord {
  hp: number;
  hasRevive: boolean;
}

/** How far the player has come in the battles: in the chapters for ever, in the present chapter until midnight. */
export class BattleMgr extends EventDispatcher {
  static readonly Event = {
    /** The number of battles won today has changed. */
    levelPass: 'levelPass',
  } as const;

  private static _me: BattleMgr | null = null;

  /** The player has seen the chapters in this run: the red dot has done its work. */
  hasClickBattle = false;

  private _chapterId: number;
  private _levelProgress: number;
  private _battleground: Battleground | null = null;

  private constructor() {
    super();
    this._chapterId = StorageEntry.remote.getValue(GameDataKey.BattleChapterID, 1);
    if (!TableServer.battleTable.getChapterByID(this._chapterId)) this._chapterId = 1;
    this._levelProgress = StorageEntry.today.getValue(GameDataKey.BattleLevelID, 0);
    RpcServer.vornData.on(VornData.Event.VornNum, this, this._handleVornNum);
    this.openTalents();
  }

  static get me(): BattleMgr {
    BattleMgr._me ??= new BattleMgr();
    return BattleMgr._me;
  }

  // Progress.

  /** The present chapter. Only one that the tables know can be set. */
  get chapterId(): number {
    return this._chapterId;
  }

  set chapterId(id: number) {
    if (!TableServer.battleTable.getChapterByID(id)) return;
    this._chapterId = id;
    StorageEntry.remote.setValue(GameDataKey.BattleChapterID, id);
  }

  get chapter(): ChapterBase {
    return TableServer.battleTable.getChapterByID(this._chapterId)!;
  }

  /** Levels of the present chapter that were won today; the next one has this place in its list. */
  get levelProgress(): number {
    return this._levelProgress;
  }

  set levelProgress(progress: number) {
    this._levelProgress = progress;
    StorageEntry.today.setValue(GameDataKey.BattleLevelID, progress);
  }

  /** Levels of the present chapter that have paid for being won the first time. */
  get firstRewardProgress(): number {
    return StorageEntry.remote.getValue(GameDataKey.BattleLFirstPass, 0);
  }

  set firstRewardProgress(progress: number | null) {
    StorageEntry.remote.setValue(GameDataKey.BattleLFirstPass, progress);
  }

  /** The last chapter that has paid. */
  get chapterRewardProgress(): number {
    return StorageEntry.remote.getValue(GameDataKey.BattleCFirstPass, 0);
  }

  set chapterRewardProgress(chapterId: number) {
    StorageEntry.remote.setValue(GameDataKey.BattleCFirstPass, chapterId);
  }

  /**
   * Opens the talents for a player whom a chapter has paid with points for them. Answers whether they were shut. Also at a start:
   * the game may have ended right after the prize.
   */
  openTalents(): boolean {
    const { talent } = Cfg.FuncList;
    const hasPaid = ({ id, rewards }: ChapterBase) =>
      id <= this.chapterRewardProgress && rewards.some((reward) => reward.id === ItemBag.TalentPoint);
    if (functionSlot.use.isFuncOpen(talent) || !TableServer.battleTable.getChapters().some(hasPaid)) return false;
    functionSlot.use.unlockFunc(talent);
    return true;
  }

  /** One that was won before the game ended, and has yet to pay. */
  get unpaidChapter(): ChapterBase | undefined {
    const next = TableServer.battleTable.getChapterByID(this.chapterRewardProgress + 1);
    if (!next || next.id > this._chapterId) return undefined;
    // No other chapter follows the last one; its levels start over each day, but what they have paid is kept.
    const isWon = next.id < this._chapterId || this.firstRewardProgress >= next.levelCount;
    return isWon ? next : undefined;
  }

  /** Battles won today. */
  get dayChallengeTimes(): number {
    return StorageEntry.today.getValue(GameDataKey.BattleDayChallengeTimes, 0);
  }

  set dayChallengeTimes(times: number) {
    StorageEntry.today.setValue(GameDataKey.BattleDayChallengeTimes, times);
    this.event(BattleMgr.Event.levelPass);
  }

  get dayReviveTimes(): number {
    return StorageEntry.today.getValue(GameDataKey.BattleReviveTimes, 0);
  }

  set dayReviveTimes(times: number) {
    StorageEntry.today.setValue(GameDataKey.BattleReviveTimes, times);
  }

  get dayHasRefresh(): boolean {
    return StorageEntry.today.getValue(refreshedKey, false);
  }

  set dayHasRefresh(hasRefresh: boolean) {
    StorageEntry.today.setValue(refreshedKey, hasRefresh);
  }

  /** A level has been won. */
  levelPass(): void {
    const progress = this._levelProgress + 1;
    this.dayChallengeTimes += 1;
    if (this.firstRewardProgress < progress) this.firstRewardProgress = progress;
    const next = this._chapterId + 1;
    if (progress >= this.chapter.levelCount && TableServer.battleTable.getChapterByID(next)) {
      this.levelProgress = 0;
      this.firstRewardProgress = null;
      this.chapterId = next;
    } else {
      this.levelProgress = progress;
    }
  }

  /** Begins the day, once: all are healthy again, and the chapter starts over. */
  revertData(): void {
    if (this.dayHasRefresh) return;
    this.revertMyself();
    this.saveEnemyInfo();
    this.levelProgress = 0;
    this.dayHasRefresh = true;
  }

  /** Everybody of the player's is healthy again. */
  revertMyself(): void {
    StorageEntry.today.setValue(GameDataKey.BattleData, null);
  }

  /** For developers: back to the first chapter. */
  revert(): void {
    this.revertMyself();
    this.saveEnemyInfo();
    this.chapterId = 1;
    this.levelProgress = 0;
  }

  /** Whether there is a level to win, and somebody to fight. */
  refreshReminder(): boolean {
    if (!functionSlot.use.isFuncOpen(Cfg.FuncList.battle) || this.hasClickBattle) return false;
    if (this._levelProgress >= this.chapter.levelCount) return false;
    return this._fighters().some(({ id, num }) => {
      const records = this._unitRecords[id] ?? [];
      return num > records.length || records.slice(0, num).some(({ hp }) => hp > 0);
    });
  }

  // The battle.

  /** The one that goes on. */
  get battleground(): Battleground | null {
    return this._battleground;
  }

  /** Opens the field, if it isn't open yet, and puts the level's enemies on it. */
  startBattle(levelId: number): void {
    // A level that was chosen before midnight: the chapter has to start over.
    const isYesterdays = !this._battleground && !this.dayHasRefresh;
    if (!this._battleground) {
      this.revertData();
      this._battleground = new Battleground();
    }
    this._battleground.setLevelId(isYesterdays ? this.chapter.levels[0] : levelId);
  }

  endBattle(): void {
    const battleground = this._battleground;
    this._battleground = null;
    battleground?.destroy();
  }

  /** All who may fight in the present chapter, as they are today: one for each vorn. */
  getBattleVornInfo(): BattleVornInfo[] {
    return this._fighters().flatMap(({ id, num, row }) => {
      const property = new TalentDecorator(new BaseProperty(row), row);
      const fight = BattlegroundHelper.calculatePropertyFight(property, row.fightFactor);
      if (fight <= this.chapter.vaildFights) return [];
      const records = this._unitRecords[id] ?? [];
      return Array.from({ length: num }, (_, i) => {
        const info = new BattleVornInfo(row, property, records[i]?.hp, records[i]?.hasRevive);
        info.fight = fight;
        return info;
      });
    });
  }

  /** Keeps how they are for the day. Without a list it takes that of the present battle. */
  saveBattleVornInfo(fighters = this._battleground?.awaitSoldiers): void {
    if (!fighters) return;
    const records: Record<number, UnitRecord[]> = {};
    for (const { vornBase, hp, hasRevive, isMaxHp } of fighters) {
      if (isMaxHp && !hasRevive) continue;
      records[vornBase.id] ??= [];
      records[vornBase.id].push({ hp, hasRevive });
    }
    StorageEntry.today.setValue(GameDataKey.BattleData, records);
  }

  /**
   * Brings a fallen fighter back, for today: in the records, and on the field where the player is now. He may have left the one where
   * he asked for it.
   */
  revive(fallen: BattleVornInfo): void {
    const isSame = ({ vornBase, isDead, isBattle, hasRevive }: BattleVornInfo) =>
      vornBase === fallen.vornBase && isDead && !isBattle && !hasRevive;
    const kept = this.getBattleVornInfo();
    const present = this._battleground?.awaitSoldiers ?? [];
    for (const fighter of [kept.find(isSame), present.includes(fallen) ? fallen : present.find(isSame)]) {
      if (!fighter) continue;
      fighter.hp = fighter.maxHp;
      fighter.hasRevive = true;
    }
    this.saveBattleVornInfo(kept);
    this.dayReviveTimes += 1;
  }

  /** Hit points left to the enemies of the present level, by place; undefined for those that nobody has met yet. */
  getEnemyInfo(): (number | undefined)[] {
    const stored = StorageEntry.today.getValue<Record<number, number> | null>(GameDataKey.BattleEnemyData, null);
    return enemyPlaces.map((place) => stored?.[place]);
  }

  /** A place without a number is empty from now on. Without a list all are there again. */
  saveEnemyInfo(hps?: readonly (number | undefined)[]): void {
    const stored = hps && Object.fromEntries(enemyPlaces.map((place) => [place, hps[place] || 0]));
    StorageEntry.today.setValue(GameDataKey.BattleEnemyData, stored ?? null);
  }

  private get _unitRecords(): Record<number, UnitRecord[] | undefined> {
    return StorageEntry.today.getValue(GameDataKey.BattleData, null) ?? {};
  }

  /** The vorns of the habitats that are old enough or holy. */
  private _fighters(): { id: number; num: number; row: VornBase }[] {
    const fighters: { id: number; num: number; row: VornBase }[] = [];
    RpcServer.vornData.traverseVorn(VornWhere.Habitat, undefined, ({ id, num }) => {
      const row = TableServer.vornTable.getVorn(id);
      if (row && (row.isGodVorn || row.level >= Cfg.BattleCfg.minBattleLevel)) fighters.push({ id, num, row });
    });
    return fighters;
  }

  /** Who leaves a habitat is one of those that were hurt. */
  private _handleVornNum(_type: number, id: number, change: number, where: number): void {
    const records = this._unitRecords;
    const held = records[id];
    if (where !== VornWhere.Habitat || change >= 0 || !held) return;
    const left = held.slice(-change);
    const { [id]: _, ...others } = records;
    StorageEntry.today.setValue(GameDataKey.BattleData, left.length ? { ...others, [id]: left } : others);
  }
}
