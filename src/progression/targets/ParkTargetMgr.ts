import type { FunctionEntry } from '../../../world/tables/types';
import { DigData } from '../../data/records/DigData';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import type { MissionBase } from '../../data/tables/MissionTable';
import { TableServer } from '../../data/tables/TableServer';
import { LedgeChooseMgr } from '../../dig/LedgeChooseMgr';
import { VornChooseMgr } from '../../dig/VornChooseMgr';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { GameDataKey } from '../../foundation/storageKeys';
import { ttt } from '../../foundation/text';
import { StorageEntry } from '../../link/store/StorageEntry';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { FuncMgr } from '../functions/FuncMgr';
import { MissionDlg } from '../missions/MissionDlg';
import { getGoalTargetNum, getGoalValue } from './goals';
import { leadTo } from './leadTo';
import { ParkTargetType } from './ParkTargetType';

/** So many targets are open at a time; the next come when all of them are claimed. */
const groupSize = 4;

/** The ladder of goals: how many targets the player has claimed is the park level. */
export class ParkTargetMgr extends EventDispatcher {
  /** The player has seen the new park level. The level itself has risen at the claim. */
  static readonly Event_ParkLevelUp = 'ParkLevelUp';

  private static _me: ParkTargetMgr | null = null;

  private _shown = chooseShown(this.parkLevel);
  /** The announced functions, those of the highest levels first. */
  private _announced: FunctionEntry[] | null = null;

  private constructor() {
    super();
    const { digData, vornData, parkData } = RpcServer;
    digData.on(DigData.Event.DigCountChange, this, refreshRedDot);
    vornData.on(VornData.Event.VornNum, this, refreshRedDot);
    vornData.on(VornData.Event.VornMerge, this, refreshRedDot);
    parkData.on(ParkData.Event.BuildingLevelup, this, refreshRedDot);
    VornChooseMgr.me.on(VornChooseMgr.Event.NewVornLighten, this, refreshRedDot);
  }

  static get me(): ParkTargetMgr {
    ParkTargetMgr._me ??= new ParkTargetMgr();
    return ParkTargetMgr._me;
  }

  // What is claimed.

  /** Ids of the claimed targets, the oldest claim first. */
  get completeArr(): number[] {
    return StorageEntry.remote.getValue(GameDataKey.ParkTargetComplete, []);
  }

  set completeArr(ids: number[]) {
    StorageEntry.remote.setValue(GameDataKey.ParkTargetComplete, ids);
  }

  get parkLevel(): number {
    return this.completeArr.length;
  }

  checkGot(id: number): boolean {
    return this.completeArr.includes(id);
  }

  // Single targets.

  getGoalValue(id: number): number {
    return getGoalValue(TableServer.missionTable.getMission(id)!);
  }

  getGoalTargetNum(id: number): number {
    return getGoalTargetNum(TableServer.missionTable.getMission(id)!);
  }

  checkGoal(id: number): boolean {
    return this.getGoalValue(id) >= this.getGoalTargetNum(id);
  }

  missionRwdCanGet(id: number): boolean {
    return !this.checkGot(id) && this.checkGoal(id);
  }

  // The targets on show.

  /** Those that can be claimed first, those that are claimed last. */
  getCurShowListConf(): readonly MissionBase[] {
    if (this.curTargetRewardsAllGet()) this._shown = chooseShown(this.parkLevel);
    const bands = new Map(this._shown.map(({ id }) => [id, this._bandOf(id)]));
    return this._shown.sort((a, b) => bands.get(a.id)! - bands.get(b.id)! || a.id - b.id);
  }

  curTargetRewardsAllGet(): boolean {
    return this._shown.every(({ id }) => this.checkGot(id));
  }

  /** The shown targets that want a vorn of a higher level. */
  getCurVornLvTypes(): { type: number; target: number }[] {
    return this.getCurShowListConf()
      .filter(({ id, tp }) => tp === ParkTargetType.VornLv && !this.checkGoal(id))
      .map(({ target }) => ({ type: TableServer.vornTable.getVornType(target), target: Number(target) }));
  }

  private _bandOf(id: number): number {
    if (this.checkGot(id)) return 2;
    return this.checkGoal(id) ? 0 : 1;
  }

  /** Sends the player to where the target can be advanced. Without a way to go, the missions stay open. */
  goToComplete(row: MissionBase): void {
    if (leadTo(row)) DlgMgr.closeDlg(MissionDlg);
  }

  // The red dot.

  /** Whether the player has seen the targets today. */
  get hasViewDialog(): boolean {
    return StorageEntry.today.getValue(GameDataKey.ViewTargetDlg, false);
  }

  set hasViewDialog(hasViewed: boolean) {
    if (hasViewed === this.hasViewDialog) return;
    StorageEntry.today.setValue(GameDataKey.ViewTargetDlg, hasViewed);
    refreshRedDot();
  }

  refreshReminder(): boolean {
    return !this.hasViewDialog || this.hasReward;
  }

  /** Whether one of the targets on show can be claimed. */
  get hasReward(): boolean {
    return this._shown.some(({ id }) => this.missionRwdCanGet(id));
  }

  // What the next levels bring.

  /** The announced function that opens next; none when the level for all of them is reached. */
  getNextFunc(): FunctionEntry | undefined {
    this._announced ??= Cfg.ParkTargetCfg.showUnlockedFuncs
      .map(({ name }) => FuncMgr.me.getFuncCfg(name)!)
      .sort((a, b) => levelOf(b) - levelOf(a));
    return this._announced.findLast((entry) => levelOf(entry) > this.parkLevel);
  }

  getBanner(funcName: string): string | undefined {
    return Cfg.ParkTargetCfg.showUnlockedFuncs.findLast(({ name }) => name === funcName)?.banner;
  }

  /** The first open dig level where a vorn of a species lies that the player has never had; -1 when there is none. */
  findVornTypeLedge(): number {
    const { digLevelTable, vornTable } = TableServer;
    const isNew = (vorn: number) => !RpcServer.vornData.getVornTypeUnlock(vornTable.getVornType(vorn));
    const levels = digLevelTable.digLevelDic.values().sort((a, b) => a.id - b.id);
    const found = levels.find(({ id, existVorn }) => LedgeChooseMgr.me.ledgeUnlocked(id) && existVorn.some(isNew));
    return found?.id ?? -1;
  }

  // For developers.

  gmOneKeyUpgrade(): void {
    this.completeArr = allIds();
    MessageTip.popLittleTip(ttt('已满级'));
    this.event(ParkTargetMgr.Event_ParkLevelUp);
  }

  gmUpgradeOneLevel(): void {
    const next = allIds().find((id) => !this.checkGot(id));
    if (next !== undefined) this.completeArr = [...this.completeArr, next];
    MessageTip.popLittleTip(ttt('升一级'));
    this.event(ParkTargetMgr.Event_ParkLevelUp);
  }
}

const refreshRedDot = () => NotifyMgr.me.invalidNode(NotifyNodeID.parkMission);

const levelOf = ({ condition }: FunctionEntry) => condition!.parkLevel!;

const allIds = () =>
  TableServer.missionTable.missionDic
    .values()
    .map(({ id }) => id)
    .sort((a, b) => a - b);

/** The group to which the next target belongs; at the end of the table its last four. */
function chooseShown(claimed: number): MissionBase[] {
  const { missionDic } = TableServer.missionTable;
  const first = Math.min(claimed - (claimed % groupSize) + 1, missionDic.length - groupSize + 1);
  return Array.from({ length: groupSize }, (_, i) => missionDic.getValue(first + i)!);
}
