import type { ExploreCfg } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { ExploreData, type ExplorerTeamVO, type ExplorerVO } from '../../data/records/ExploreData';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import type { RewardVO } from '../../data/rewards';
import { parkTargetSlot } from '../../data/services';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Apc, type ApcBase } from '../../foundation/ferrun/Apc';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { isNull } from '../../foundation/values';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { rollRewards } from './rollRewards';

type Row<List extends 'ledge' | 'team' | 'quality' | 'buff'> = ExploreCfg[List][number];

const functionName = 'explore';

/** The rules of expeditions: explorers are hired, leave in teams for a dig level, and bring home what was drawn when they left. */
export class ExploreMgr extends EventDispatcher {
  static readonly Event = {
    /** With the team. */
    TeamDispacth: 'team_dispatch',
    ExplorerUpgrade: 'explorer_upgrade',
    /** With the team: its reward was collected. */
    ExploreFinished: 'explore_finished',
    UnlockedNewTeam: 'unlocked_new_team',
  } as const;

  private static _me: ExploreMgr | null = null;

  private readonly _ledges = keyed<Row<'ledge'>>(Cfg.ExploreCfg.ledge, 'ledgeLvl');
  private readonly _buffs = keyed<Row<'buff'>>(Cfg.ExploreCfg.buff, 'id');
  private readonly _qualities = keyed<Row<'quality'>>(Cfg.ExploreCfg.quality, 'level');
  private readonly _teams = keyed<Row<'team'>>(Cfg.ExploreCfg.team, 'id');

  constructor() {
    super();
    if (ExploreMgr._me) throw new Error('ExploreMgr constructed more than once!');
    ExploreMgr._me = this;
    NotifyMgr.me.invalidNode(NotifyNodeID.exploreLedgeTag);
    NotifyMgr.me.invalidNode(NotifyNodeID.explorerHireBtn);
    parkTargetSlot.use.onLevelUp(this, this._unlockTeam);
    ItemBag.me.on(ItemBag.Event_Add, this, this._handleReminder);
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._welcomeFirstExplorers);
    RpcServer.exploreData.on(ExploreData.Event.ExplorerChange, this, this._checkLedgeDot);
    this._welcomeFirstExplorers();
    this._unlockTeam();
    this.checkExploreOver();
  }

  static get me(): ExploreMgr {
    return ExploreMgr._me ?? new ExploreMgr();
  }

  // The tables.

  getTeamMaxCount(): number {
    return this._teams.size;
  }

  getAllTeamsId(): number[] {
    return this._teams.keys().map(Number);
  }

  getMaxQuality(): number {
    return this._qualities.size;
  }

  /** Diamonds for letting an explorer of that quality go. */
  getFireBack(quality: number): number {
    return this._qualities.getValue(quality)!.fireBack;
  }

  /** Weights of the qualities that an upgrade may bring. */
  getUpgradeProb(quality: number): number[] {
    return this._qualities.getValue(quality)!.upgradeProb;
  }

  getExplorerName(ex: ExplorerVO): string {
    return this._buffOf(ex).name;
  }

  getExplorerIcon(ex: ExplorerVO): string {
    return this._buffOf(ex).icon;
  }

  getExplorerBodyIcon(ex: ExplorerVO): string {
    return this._buffOf(ex).bodyIcon;
  }

  getBuffType(ex: ExplorerVO): number {
    return this._buffOf(ex).bufferType;
  }

  getBuffDesc(ex: ExplorerVO): string {
    return this._buffOf(ex).desc;
  }

  getBuffValue(ex: ExplorerVO): number {
    return this._buffOf(ex).bufferPer[ex.quality - 1];
  }

  /** Time is saved, so its value has a sign of its own. */
  getBuffText(ex: ExplorerVO): string {
    const sign = this.getBuffType(ex) === Cfg.ExploreCfg.buffType.Time ? '' : '+';
    return `${this.getBuffDesc(ex)}${sign}${this.getBuffValue(ex)}%`;
  }

  // Where expeditions can go.

  getledgePicture(ledgeLvl: number): string {
    return this._ledges.getValue(ledgeLvl)!.picture;
  }

  getExploreLedgeCount(): number {
    return this._ledges.size;
  }

  getUnlockLedgeParkLevel(ledgeLvl: number): number {
    return this._ledges.getValue(ledgeLvl)!.parkLvl;
  }

  checkLedgeUnlocked(ledgeLvl: number): boolean {
    const parkLevel = this.getUnlockLedgeParkLevel(ledgeLvl);
    return Boolean(parkLevel) && Player.level >= parkLevel;
  }

  get unlockLedgeNum(): number {
    return this._openLedges().length;
  }

  /** The last open one; 0 for none. */
  get unlockLedgeLevel(): number {
    return this._openLedges().at(-1)?.ledgeLvl ?? 0;
  }

  // Teams.

  /** A slot for the next expedition; -1 when all are taken. */
  getFreeTeamID(): number {
    const { exploreData } = RpcServer;
    return exploreData.unlockedTeamsId.find((id) => !exploreData.getExploringTeamData(id)) ?? -1;
  }

  get teamsNumIsMax(): boolean {
    return RpcServer.exploreData.exploreTeamUnlockedNum >= this.getTeamMaxCount();
  }

  /** Until the team is back; -1 when there is none. */
  exploreTeamRemainSeconds(teamID: number): number {
    const team = RpcServer.exploreData.getExploringTeamData(teamID);
    return team ? Math.max(0, team.endTime - TimeUtil.seconds) : -1;
  }

  /** The expedition is over: its slot and its members are free again. */
  breakTeam(team: ExplorerTeamVO): void {
    RpcServer.exploreData.removeExploreTeam(team.id);
    for (const id of team.members) RpcServer.exploreData.explorerQuitTeam(id);
  }

  /** Lights the red dot when that team comes back. */
  prepareExploreOver(teamId: number): void {
    const seconds = this.exploreTeamRemainSeconds(teamId);
    if (seconds === 0) this._checkLedgeDot();
    else if (seconds > 0) TimerServer.me.delay(seconds + 2, this, this._checkLedgeDot);
  }

  checkExploreOver(): void {
    if (!isOpen()) return;
    for (const id of RpcServer.exploreData.getExploringTeamIds()) this.prepareExploreOver(id);
  }

  /**
   * Brings a team home sooner for a video or a share. The call completes with whether it did; `callBack` runs when the team is
   * back by that.
   */
  speedUp(team: ExplorerTeamVO, callBack?: (() => void) | null, thisObj?: unknown): ApcBase {
    return Apc.process((complete) => {
      const refusal = this._refuseSpeedUp(team);
      if (refusal) {
        MessageTip.popInfoTip(refusal);
        complete(false);
        return;
      }
      FreePromote.me.execute(Cfg.FreePromoteCfg.ExploreSpeedUp).then((result) => {
        // It may have been collected meanwhile, and another one may have left in its place.
        const isSpedUp = result === FreePromoteResult.Success && isStillOut(team);
        if (isSpedUp) this._shorten(team, () => callBack?.call(thisObj));
        complete(isSpedUp);
      });
    });
  }

  // Explorers.

  explorerWorking({ teamID }: ExplorerVO): boolean {
    return !isNull(teamID) && teamID !== -1;
  }

  get allExplorerWorking(): boolean {
    return RpcServer.exploreData.myExplorers.every((ex) => this.explorerWorking(ex));
  }

  /** Idle ones first, then the better, then the newer. Sorts the list itself. */
  sortExplorer(arr: ExplorerVO[]): ExplorerVO[] {
    const busy = (ex: ExplorerVO) => Number(this.explorerWorking(ex));
    return arr.sort((a, b) => busy(a) - busy(b) || b.quality - a.quality || b.id - a.id);
  }

  getSortedAllExplorers(): ExplorerVO[] {
    return this.sortExplorer(RpcServer.exploreData.myExplorers);
  }

  /** The idle ones and the working ones. */
  getSortedExplorersParts(): [idle: ExplorerVO[], working: ExplorerVO[]] {
    const all = this.getSortedAllExplorers();
    return [all.filter((ex) => !this.explorerWorking(ex)), all.filter((ex) => this.explorerWorking(ex))];
  }

  /** What these explorers are worth together, by kind of buff. */
  calcBuffs(exs: readonly ExplorerVO[]): Record<number, number> {
    const sums: Record<number, number> = {};
    for (const type of Object.values(Cfg.ExploreCfg.buffType)) sums[type] = 0;
    for (const ex of exs) sums[this.getBuffType(ex)] += this.getBuffValue(ex);
    return sums;
  }

  /** Who comes for the hire that was counted last. The first ones are always the same. */
  randomExplorer(): ExplorerVO {
    const { openFreeExplorers, reserveExplorers, hireQualityProb } = Cfg.ExploreCfg;
    const reserved = reserveExplorers[RpcServer.exploreData.explorerHireTimes - openFreeExplorers.length - 1];
    if (reserved) return newExplorer(reserved);
    const quality = _Math.rand_weigth_array(hireQualityProb) + 1;
    const kinds = this._buffs.values().filter(({ weights }) => weights?.length >= quality);
    const kind = kinds[_Math.rand_weigth_array(kinds.map(({ weights }) => weights[quality - 1]))];
    return newExplorer({ quality, buffId: kind.id });
  }

  /** Draws what a team will bring home. */
  getRewardArr(team: Pick<ExplorerTeamVO, 'members' | 'level'>): RewardVO[] {
    const members = team.members.map((id) => RpcServer.exploreData.getExplorer(id)).filter((ex) => ex !== undefined);
    return rollRewards(team.level, this.calcBuffs(members));
  }

  // Red dots.

  /** Whether a team is back, or somebody could leave. */
  refreshReminder(): boolean {
    if (!isOpen()) return false;
    const { exploreData } = RpcServer;
    if (exploreData.restTeamNum > 0 && !this.allExplorerWorking) return true;
    return exploreData.getExploringTeamIds().some((id) => this.exploreTeamRemainSeconds(id) === 0);
  }

  /** Whether somebody can be hired: the first one of a day is free. */
  refreshExploreHireRemainder(): boolean {
    if (!isOpen()) return false;
    return RpcServer.exploreData.explorerHireTimesToday === 0 || ItemBag.me.hasItem(ItemBag.InviteLetter);
  }

  private _buffOf({ buffId }: ExplorerVO): Row<'buff'> {
    return this._buffs.getValue(buffId)!;
  }

  private _openLedges(): Row<'ledge'>[] {
    return this._ledges.values().filter(({ parkLvl }) => parkLvl <= Player.level);
  }

  private _checkLedgeDot(): void {
    NotifyMgr.me.invalidNode(NotifyNodeID.exploreLedgeTag);
  }

  private _refuseSpeedUp(team: ExplorerTeamVO): string | null {
    const { speedUpTimes } = Cfg.ExploreCfg;
    if (RpcServer.exploreData.speedUpTimesToday >= speedUpTimes) return ttt('每天只能加速{0}次哦', speedUpTimes);
    return this.exploreTeamRemainSeconds(team.id) <= 0 ? ttt('已经可以领奖了哦') : null;
  }

  private _shorten(team: ExplorerTeamVO, finished: () => void): void {
    const saved = Cfg.ExploreCfg.reduceTime * 3600;
    const isOver = this.exploreTeamRemainSeconds(team.id) <= saved;
    team.endTime = isOver ? TimeUtil.seconds : team.endTime - saved;
    RpcServer.exploreData.setExploreTeam(team);
    RpcServer.exploreData.speedUpTimesToday += 1;
    this.prepareExploreOver(team.id);
    if (isOver) finished();
  }

  /** There is a slot for each open dig level, up to the number in the table. */
  private _unlockTeam(): void {
    if (!isOpen() || this.teamsNumIsMax) return;
    const unlocked = RpcServer.exploreData.exploreTeamUnlockedNum;
    const wanted = Math.min(this.unlockLedgeNum, this.getTeamMaxCount());
    if (wanted <= unlocked) return;
    for (let id = unlocked + 1; id <= wanted; id += 1) RpcServer.exploreData.setExploreTeamUnlocked(id);
    this._checkLedgeDot();
  }

  private _handleReminder(itemId: number): void {
    if (itemId === ItemBag.InviteLetter) NotifyMgr.me.invalidNode(NotifyNodeID.explorerHireBtn);
  }

  /** Also at a start: expeditions may have opened when nobody was there to bring them. */
  private _welcomeFirstExplorers(): void {
    if (!isOpen() || RpcServer.exploreData.explorerHireTimes) return;
    for (const seed of Cfg.ExploreCfg.openFreeExplorers) {
      RpcServer.exploreData.explorerHireTimes += 1;
      RpcServer.exploreData.setExplorer(newExplorer(seed));
    }
  }
}

function isOpen(): boolean {
  return RpcServer.funcData.isFuncOpen(functionName);
}

function isStillOut(team: ExplorerTeamVO): boolean {
  return RpcServer.exploreData.getExploringTeamData(team.id)?.startTime === team.startTime;
}

/** The hire must be counted already: its number is the explorer's id. */
function newExplorer({ quality, buffId }: { quality: number; buffId: number }): ExplorerVO {
  return { id: RpcServer.exploreData.explorerID, time: TimeUtil.seconds, teamID: -1, quality, buffId };
}

function keyed<Entry extends object>(rows: readonly Entry[], key: keyof Entry): FastDict<Entry> {
  const dict = new FastDict<Entry>();
  for (const row of rows) dict.setValue(row[key] as number, row);
  return dict;
}
