import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData, type VornOp } from '../../data/records/VornData';
import { _VornSpeci, type VornUnit, VornWhere } from '../../data/records/VornSpeci';
import { collectionBuffSlot, parkTargetSlot } from '../../data/services';
import { CollectionBuffType } from '../../data/tables/CollectionTable';
import type { HabitatBase } from '../../data/tables/HabitatTable';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import type { SceneNode } from '../../scene/SceneNode';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { Building } from '../Building';
import { countedUntil } from '../income';
import { HabitatScene } from './HabitatScene';

const nobody = new _VornSpeci({ type: 0, vorns: [] });

/** The home of one species: how many it has room for, what it earns, and which of its vorns could be merged. */
export class Habitat extends Building {
  static readonly Event = {
    /** (new level). */
    BuildingLevelup: 'building_levelup',
    /** As the vorn record tells it, for this species alone. */
    VornNum: 'vorn_num_changed',
    /** ({vornInfo, isAdd}): somebody of another species has strayed into this habitat, or is gone again. */
    VornFake: 'vorn_fake',
    /** ({vornInfo, isAdd}): one of the habitat's own has strayed away, or is back. */
    VornHide: 'vorn_hide',
    /** Somebody's child has got lost here. */
    ChildLost: 'child_lost',
    IncomeChange: 'incomeChange',
    /** Some merges wait for a park level. */
    ParkLevelup: 'park_levelup',
    /** (whether the page is on the screen). */
    Visible: 'visible',
  } as const;

  readonly hideVornList: VornUnit[] = [];
  readonly fakeVornList: VornUnit[] = [];

  private _scene: HabitatScene | null = null;
  private _canMerge = false;
  /** As the last check has found them; an id may stand there twice. */
  private _mergeableIDs: number[] = [];

  protected override onInit(): void {
    const { parkData, vornData } = RpcServer;
    parkData.on(ParkData.Event.BuildingLevelup, this, this._handleLevelup);
    vornData.on(VornData.Event.VornNum, this, this._handleVornNum);
    parkData.on(ParkData.Event.HabitatIncomeAdd, this, this._handleIncomeTick);
    parkTargetSlot.use.onLevelUp(this, () => this.event(Habitat.Event.ParkLevelup));
    this.checkOfflineIncome();
    this._checkMerge();
  }

  protected override onApplyNode(node: SceneNode): void {
    this._scene = node.addComponent(HabitatScene, this);
  }

  protected override onVisible(_node: SceneNode | null, visible: boolean): void {
    this.event(Habitat.Event.Visible, visible);
  }

  /** Nobody stops at an empty habitat. */
  protected override onAddStop(): void {
    const { vornData } = RpcServer;
    vornData.off(VornData.Event.VornNum, this, this.onAddStop);
    if (this.vornNum > 0) super.onAddStop();
    else vornData.on(VornData.Event.VornNum, this, this.onAddStop);
  }

  get level(): number {
    return this.data.level ?? 1;
  }

  /** What is to be seen of the habitat; null while the camera is far away. */
  get habitatScene(): HabitatScene | null {
    return this.ifAwake(this._scene);
  }

  // Who lives there.

  /** A habitat whose saved species could not be read stands empty until a new one comes. */
  get vornSpeci(): _VornSpeci {
    return RpcServer.vornData.getVornSpeciByBuilding(this.index) ?? nobody;
  }

  get vornType(): number {
    return this.vornSpeci.type;
  }

  /** Those in the habitat itself: who waits in the egg box or the nest doesn't count. */
  get vornNum(): number {
    return this.vornSpeci.getVornNum(0, VornWhere.Habitat);
  }

  get totalCapacity(): number {
    return this._roomRow.maxVorn;
  }

  get freeCapacity(): number {
    return Math.max(0, this.totalCapacity - this.vornNum);
  }

  /** An answer of false ends the walk. */
  traverseVorn(where: number, callback: (unit: VornUnit) => unknown): void {
    this.vornSpeci.traverse(callback, null, where);
  }

  /** 0 where there is nobody. */
  getMaxVornLevel(where: number): number {
    const ids = this._unitsAt(where).map(({ id }) => id);
    return TableServer.vornTable.getVornLevel(Math.max(0, ...ids));
  }

  /** The level that a vorn here must have before the next advance; 0 where none is asked for. */
  get wantedVornLevel(): number {
    const { vornLevel, godLevel = 0 } = this._row;
    if (!vornLevel || this.data.hasAdvance) return 0;
    return TableServer.vornTable.isSpecialVorn(this.vornType) ? godLevel : vornLevel;
  }

  /** Neither coins nor diamonds raise it until a vorn has grown. */
  get waitsForVorn(): boolean {
    return this.getMaxVornLevel(VornWhere.Habitat) < this.wantedVornLevel;
  }

  /** After an advance: the highest of the nest fill the new room. */
  habitatAdvance(): void {
    const { Nest, Habitat: Home } = VornWhere;
    for (const { id, num } of this._unitsAt(Nest).sort((a, b) => b.id - a.id)) {
      // One by one, since each arrival is an event of its own.
      for (let left = num; left > 0 && this.freeCapacity > 0; left -= 1) {
        RpcServer.vornData.transferVorn(id, 1, Nest, Home);
      }
    }
  }

  changeHideVornList(vornInfo: VornUnit, isAdd: boolean): void {
    if (changeList(this.hideVornList, vornInfo, isAdd)) this.event(Habitat.Event.VornHide, { vornInfo, isAdd });
  }

  changeFakeVornList(vornInfo: VornUnit, isAdd: boolean): void {
    if (changeList(this.fakeVornList, vornInfo, isAdd)) this.event(Habitat.Event.VornFake, { vornInfo, isAdd });
  }

  // Merges.

  /** Whether two are alike, below their highest level. */
  get vornCanMerge(): boolean {
    return this._canMerge;
  }

  /** Whether the park's level lets some of them merge now. */
  get vornMayMerge(): boolean {
    const pair = TableServer.vornTable.getVorn(this.getMinLvlCanMergeId());
    return pair !== undefined && pair.parkLevel <= parkTargetSlot.use.parkLevel();
  }

  /** -1 when no two are alike. */
  getMinLvlCanMergeId(): number {
    return this._mergeableIDs.length ? Math.min(...this._mergeableIDs) : -1;
  }

  // Coins.

  get income(): number {
    return this.data.income ?? 0;
  }

  get maxCoin(): number {
    return this._roomRow.maxCoin;
  }

  get maxCoinAfterBuff(): number {
    const buff = collectionBuffSlot.use.getBuffByType(CollectionBuffType.habitatMoneyMax);
    return Math.floor((this.maxCoin * ((1 + buff) * 1000)) / 1000);
  }

  /** Empties the till. Whoever calls this pays the coins out. */
  getIncome(): void {
    this._setIncome(0);
  }

  override checkOfflineIncome(): void {
    if (!this._earns) return;
    const now = TimeUtil.nowTime;
    this._earn(Math.floor(now - countedUntil(this.data, now)));
  }

  /** A game that was hidden comes back with one long frame, and a single tick for all of it. */
  private _handleIncomeTick(): void {
    if (this._earns) this._earn(Math.max(Cfg.SceneCfg.habitatMoneyAddInterval, Math.floor(TimeUtil.elapsed)));
  }

  /** Not while all are in the egg box, nor with a full till. */
  private get _earns(): boolean {
    return RpcServer.vornData.getVornTypeUnlock(this.vornType) && this.income < this.maxCoinAfterBuff;
  }

  private _earn(seconds: number): void {
    const income = Math.ceil(this.income + seconds * this._row.output);
    this.data.lastAddTime = TimeUtil.nowTime;
    this._setIncome(Math.min(income, this.maxCoinAfterBuff));
  }

  private _setIncome(income: number): void {
    this.data.income = income;
    RpcServer.parkData._internal_syncBuildingData();
    this.event(Habitat.Event.IncomeChange);
  }

  private get _row(): HabitatBase {
    return TableServer.habitatTable.getHabitatCfgByLevel(this.level)!;
  }

  /** An advance brings room and till of the next level before the level itself. */
  private get _roomRow(): HabitatBase {
    const next = this.data.hasAdvance ? TableServer.habitatTable.getHabitatCfgByLevel(this.level + 1) : undefined;
    return next ?? this._row;
  }

  private _unitsAt(where: number): VornUnit[] {
    const units: VornUnit[] = [];
    this.traverseVorn(where, ({ ...unit }) => void units.push(unit));
    return units;
  }

  private _handleLevelup(index: number, level: number): void {
    if (index === this.index) this.event(Habitat.Event.BuildingLevelup, level);
  }

  private _handleVornNum(type: number, id: number, change: number, where: number, op: VornOp): void {
    if (type !== this.vornType) return;
    this._checkMerge();
    this.event(Habitat.Event.VornNum, [type, id, change, where, op]);
  }

  private _checkMerge(): void {
    const { vornTable } = TableServer;
    const top = vornTable.getMaxLvByType(this.vornType);
    const seen = new Set<number>();
    this._mergeableIDs = [];
    for (const { id, num } of this._unitsAt(VornWhere.All)) {
      const isPair = num > 1 || seen.has(id);
      if (isPair && vornTable.getVornLevel(id) !== top) this._mergeableIDs.push(id);
      seen.add(id);
    }
    const canMerge = this._mergeableIDs.length > 0;
    if (canMerge === this._canMerge) return;
    this._canMerge = canMerge;
    NotifyMgr.me.invalidNode(NotifyNodeID.navigate);
  }
}

/** Answers whether there was anything to change. */
function changeList(list: VornUnit[], vornInfo: VornUnit, isAdd: boolean): boolean {
  if (isAdd) return list.push(vornInfo) > 0;
  const index = list.findIndex(({ id, where }) => id === vornInfo.id && where === vornInfo.where);
  if (index >= 0) list.splice(index, 1);
  return index >= 0;
}
