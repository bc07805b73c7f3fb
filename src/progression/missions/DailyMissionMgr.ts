/*
 * Answers what each daily mission has reached, whether its reward was taken and in which order the
 * missions are listed. Config gives the missions and their numeric types, missionKinds gives each
 * type its counter, function and lead, and the constructor joins the two by name. The counts are
 * read live from their owners, while the taken rewards lie in the day's store. Events of those
 * owners only invalidate the red dot, whose state is worked out in refreshReminder.
 */
import type { DailyMissionCfg, DailyMissionKind } from '../../../world/tables/types';
import { BattleMgr } from '../../battle/BattleMgr';
import { ItemBag } from '../../data/items/ItemBag';
import { DigData } from '../../data/records/DigData';
import { ExploreData } from '../../data/records/ExploreData';
import { ParkData } from '../../data/records/ParkData';
import { PowerData } from '../../data/records/PowerData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { Cfg } from '../../foundation/Cfg';
import type { EventDispatcher } from '../../foundation/EventDispatcher';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { FishingMgr } from '../../sidegames/fishing/FishingMgr';
import { HopscotchMgr } from '../../sidegames/hopscotch/HopscotchMgr';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { RandomEventMgr } from '../../visitors/events/RandomEventMgr';
import { FuncMgr } from '../functions/FuncMgr';
import { MissionDlg } from './MissionDlg';
import { type MissionKind, missionKinds } from './missionKinds';

export type DailyMission = DailyMissionCfg['missions'][number];

/** What there is to do today. Those who own the deeds count them; the day's store forgets counts and rewards at midnight. */
export class DailyMissionMgr {
  private static _me: DailyMissionMgr | null = null;

  readonly missionTypeDic = new FastDict<DailyMission>();
  /**
   * A copy, because sorting happens in place and must not reorder the config. The mission objects
   * themselves are shared with it.
   */
  private readonly _missions: DailyMission[] = [...Cfg.DailyMissionCfg.missions];
  private readonly _kinds = new Map<number, MissionKind>();

  private constructor() {
    for (const mission of this._missions) this.missionTypeDic.setValue(mission.type, mission);
    // Config names the kinds and numbers them; from here on a kind is found by its number alone.
    for (const [name, type] of Object.entries(Cfg.DailyMissionCfg.missionType)) {
      this._kinds.set(type, missionKinds[name as DailyMissionKind]);
    }
    const { digData, exploreData, powerData, vornData, parkData } = RpcServer;
    const deeds: [EventDispatcher, string][] = [
      [digData, DigData.Event.DigCountChange],
      [FishingMgr.me, FishingMgr.Event.FishingCountChange],
      [exploreData, ExploreData.Event.ExploreCount],
      [powerData, PowerData.Event.PowerBuyCount],
      [RandomEventMgr.me, RandomEventMgr.Events.change],
      [ItemBag.me, ItemBag.Event_Item_Bay],
      [vornData, VornData.Event.VornNum],
      [vornData, VornData.Event.VornMerge],
      [parkData, ParkData.Event.HabitatUpgrade],
      [BattleMgr.me, BattleMgr.Event.levelPass],
      [HopscotchMgr.me, HopscotchMgr.Event.diceTimesChange],
    ];
    // The events carry no counts that are used here; each just has the dot worked out again.
    for (const [owner, event] of deeds) owner.on(event, this, refreshRedDot);
    // What was done before this object existed sent it no event, so the dot is asked for once at
    // the start.
    refreshRedDot();
  }

  static get me(): DailyMissionMgr {
    DailyMissionMgr._me ??= new DailyMissionMgr();
    return DailyMissionMgr._me;
  }

  // Single missions, by their type.

  isMissionUnlocked(type: number): boolean {
    // A kind without a function, such as digging, is open from the beginning.
    const func = this._kinds.get(type)?.func;
    return !func || FuncMgr.me.isFuncOpen(func);
  }

  /** The park level that opens it. */
  missionUnlockedLevel(type: number): number {
    // Gives 0 for a kind that needs no function.
    const func = this._kinds.get(type)?.func;
    return (func && FuncMgr.me.getFuncUnlockLvl(Cfg.FuncList[func])) || 0;
  }

  /** How far it is done, up to what it needs. */
  getNumByMissionType(type: number): number {
    // The type must belong to one of the config's missions, as its need is read without a check.
    // With a need of 5, a count of 8 gives 5 and a count of 2 gives 2.
    return Math.min(this._kinds.get(type)?.times.get() ?? 0, this.missionTypeDic.getValue(type)!.need);
  }

  MissionCompleted(type: number): boolean {
    return this.getNumByMissionType(type) >= this.missionTypeDic.getValue(type)!.need;
  }

  missionRewardGot(type: number): boolean {
    // A type that was never marked has no entry, which counts as not taken.
    return rewardsGot()[type] === true;
  }

  setMissionRewardGot(type: number): void {
    // Stores a new object with the earlier marks copied in, so the others of today are kept and
    // the stored one isn't altered in place.
    StorageEntry.today.setValue(GameDataKey.MissionRewardGot, { ...rewardsGot(), [type]: true });
  }

  /**
   * Leaves the lock out of account; _pays adds that for the order and the red dot.
   */
  missionRwdCanGet(type: number): boolean {
    return this.MissionCompleted(type) && !this.missionRewardGot(type);
  }

  /** Leads the player to where the mission is done. */
  goToComplete(type: number): void {
    const kind = this._kinds.get(type);
    // Only an exact false keeps the dialog open. Most leads return nothing or a dialog call's
    // result, and then it closes; an unknown type leaves it as it is.
    if (kind && kind.lead() !== false) DlgMgr.closeDlg(MissionDlg);
  }

  // The day.

  getMissionCompletedNum(): number {
    return this._missions.filter(({ type }) => this.MissionCompleted(type)).length;
  }

  getMissionRwdGotNum(): number {
    return this._missions.filter(({ type }) => this.missionRewardGot(type)).length;
  }

  /** Whether enough rewards were taken for the day's own. */
  completeFinishNeed(): boolean {
    // Counts rewards taken, not missions done: a finished mission helps only once its reward was
    // collected.
    return this.getMissionRwdGotNum() >= Cfg.DailyMissionCfg.finishNeed;
  }

  get dailyRewardGot(): boolean {
    return StorageEntry.today.getValue(GameDataKey.AllMissionRewardGot, false);
  }

  /**
   * Setting this doesn't touch the red dot; whoever sets it has to invalidate the node.
   */
  set dailyRewardGot(isGot: boolean) {
    StorageEntry.today.setValue(GameDataKey.AllMissionRewardGot, isGot);
  }

  /** What pays now comes first, then what can be done. */
  getSortedMissions(): readonly DailyMission[] {
    // Gives 0 for what pays, 1 for open and unfinished, 2 for open and already paid, 3 for locked,
    // and 4 for locked though its count is full.
    const rank = (mission: DailyMission) => {
      if (this._pays(mission)) return 0;
      return (this.isMissionUnlocked(mission.type) ? 1 : 3) + (this.MissionCompleted(mission.type) ? 1 : 0);
    };
    // Worked out once per mission before sorting, so that comparisons don't go through counters
    // and stores again and again.
    const ranks = new Map(this._missions.map((mission) => [mission, rank(mission)]));
    // Equal ranks go by id, which keeps the order steady. The array returned is the manager's own,
    // and the next call reorders it.
    return this._missions.sort((a, b) => ranks.get(a)! - ranks.get(b)! || a.id - b.id);
  }

  refreshReminder(): boolean {
    if (!FuncMgr.me.isFuncOpen(Cfg.FuncList.dailyMission)) return false;
    const isPaying = this._missions.some((mission) => this._pays(mission));
    // With the day's reward still open, the dot also shows when no single mission pays but enough
    // rewards were taken.
    return isPaying || (!this.dailyRewardGot && this.completeFinishNeed());
  }

  /** For developers: the day begins anew. */
  clearDailyReward(): void {
    StorageEntry.today.setValue(GameDataKey.MissionRewardGot, {});
    this.dailyRewardGot = false;
    // Goes through every kind, also those that no mission of the config asks for, and sets the
    // owners' own counters to 0.
    for (const { times } of Object.values(missionKinds)) times.clear();
    refreshRedDot();
  }

  private _pays({ type }: DailyMission): boolean {
    return this.isMissionUnlocked(type) && this.missionRwdCanGet(type);
  }
}

/**
 * Defined after the class, so it is ready only when this module has loaded. The constructor uses
 * it, which is why the manager is built on first use and not while loading.
 */
const refreshRedDot = () => NotifyMgr.me.invalidNode(NotifyNodeID.dailyMission);

/**
 * With nothing taken today there is no entry, and the empty object lets callers look up any type.
 */
const rewardsGot = (): Record<number, boolean | undefined> =>
  StorageEntry.today.getValue(GameDataKey.MissionRewardGot, {});
