import { Cfg } from '../../foundation/Cfg';
import type { EventDispatcher } from '../../foundation/EventDispatcher';
import type { ApcBase } from '../../foundation/ferrun/Apc';
import { FreeList } from '../../foundation/ferrun/FreeList';
import { GameDataKey } from '../../foundation/storageKeys';
import { toNumber } from '../../foundation/values';
import { Stat } from '../../link/Stat';
import { SoundMgr } from '../../platform/SoundMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { BuildingType } from '../kinds';
import { Player } from '../player/Player';
import { TableServer } from '../tables/TableServer';
import type { VornBase } from '../tables/VornBase';
import type { BuildingData } from './buildings';
import { ParkData } from './ParkData';
import { type Fields, RpcDataBase } from './RpcDataBase';
import { RpcServer } from './RpcServer';
import { choiceForm, type Form, flagForm, listForm, mapForm, recordForm, wholeForm } from './salvage';
import { _VornSpeci, type VornSpeciData, type VornUnit, VornWhere } from './VornSpeci';

/** Why numbers have changed. */
export const VornOp = {
  /** Revived, won or bought. */
  AddRvm: 1,
  Merge: 2,
  Transfer: 3,
} as const;
export type VornOp = (typeof VornOp)[keyof typeof VornOp];

/** Answers how many of `num` new vorns go to the place. */
export type WhereSort = (type: number, vornID: number, num: number, where: number) => number;

/** Events that wait until their owner fires them. */
export interface EventQueue {
  thisObj: EventDispatcher;
  pushEvents(name: string, args: unknown[]): void;
}

/**
 * The player's vorns: how many there are of each, where they are, and what becomes of them; with them the fossils and
 * collectibles. The species lie in the park's list of buildings, each in the entry of its habitat.
 */
export class VornData extends RpcDataBase {
  static readonly Key = { Exhibit: 'Exhibit', MergeCount: 'MergeCount', AddVornTimes: 'AddCount' } as const;

  static readonly bagMsg = {
    /** {id, num}; a negative number uses fossils up. */
    addFossilNum: 'addFossilNum',
  } as const;

  static readonly Event = {
    /** (type, id): the first of a species. */
    VornSpeciUnlocked: 'unlock_vorn_speci',
    /** (type, id, change, place, `VornOp`). */
    VornNum: 'vorn_num_changed',
    /** (type, id of the new one, id of the two). */
    VornMerge: 'vorn_merged',
    /** (type, id, number, from, to). */
    VornTransfer: 'vorn_transfer',
    /** (type, id): seen in a habitat, or made by a merge, for the first time. */
    NewVornExhibit: 'new_vorn_exhibit',
    /** (type): the egg box has been opened. */
    HabitatUnlock: 'HabitatUnlock',
    /** (id, level). */
    CollectionChange: 'CollectChange',
  } as const;

  private readonly _species = new FreeList<_VornSpeci>();
  private _sort: WhereSort | null = null;

  // Who is there. A type of 0 or none asks about all species; a walk goes on correctly whatever its callbacks change.

  traverseVornSpeci(walk: (species: _VornSpeci) => unknown, thisObj?: unknown): boolean {
    return this._species.foreach_safe((species) => walk.call(thisObj, species));
  }

  findFirstVornSpeci(compare: (species: _VornSpeci) => boolean): _VornSpeci | undefined {
    return this._species.findFirstIf(compare);
  }

  getVornSpeci(vornType: number): _VornSpeci | undefined {
    return this.findFirstVornSpeci(({ type }) => type === vornType);
  }

  getVornSpeciByVorn(vornID: number): _VornSpeci | undefined {
    return this.getVornSpeci(TableServer.vornTable.getVornType(vornID));
  }

  getVornSpeciByIndex(index: number): _VornSpeci | undefined {
    return this._species.at(index);
  }

  getVornSpeciByBuilding(buildingIndex: number): _VornSpeci | undefined {
    return this.findFirstVornSpeci(({ building }) => building === buildingIndex);
  }

  /** 0 where no species lives. */
  getVornTypeByBuilding(buildingIndex: number): number {
    return this.getVornSpeciByBuilding(buildingIndex)?.type ?? 0;
  }

  /** Where the species has its habitat; -1 while the player doesn't own it. */
  getBuildingIndex(vornType: number): number {
    return this.getVornSpeci(vornType)?.building ?? -1;
  }

  /** How many species have somebody there. */
  getVornSpeciNum(where?: number): number {
    return this._speciesOf().filter((species) => species.hasVorn(0, where)).length;
  }

  /** Walks all vorns, those of one id and place at a time. A call that answers false ends it. */
  traverseVorn(where: number | undefined, vornType: number | undefined, walk: (unit: VornUnit) => unknown): boolean {
    return this._species.foreach_safe(
      (species) => (vornType && species.type !== vornType) || species.traverse(walk, null, where),
    );
  }

  findFirstVorn(compare: (unit: VornUnit) => boolean, where?: number, vornType?: number): VornUnit | undefined {
    return this._units(where, vornType).find(compare);
  }

  getVorn(vornID: number, where?: number): VornUnit | undefined {
    return this.getVornSpeciByVorn(vornID)?.getVorn(vornID, where);
  }

  getVornNum(where?: number, vornType?: number, vornID?: number): number {
    const type = vornType || (vornID ? TableServer.vornTable.getVornType(vornID) : 0);
    return this._speciesOf(type).reduce((sum, species) => sum + species.getVornNum(vornID, where), 0);
  }

  /** 0 where there is nobody. */
  getVornMaxLevelBySpeci(vornType: number, where?: number): number {
    return Math.max(0, ...this._units(where, vornType).map(({ id }) => TableServer.vornTable.getVornLevel(id)));
  }

  getVornIDOfMaxLevelInSpeci(vornType: number, where?: number): number {
    const top = this.getVornMaxLevelBySpeci(vornType, where);
    const isTop = ({ id }: VornUnit) => TableServer.vornTable.getVornLevel(id) === top;
    return this.findFirstVorn(isTop, where, vornType)?.id ?? 0;
  }

  /** The ids of which there are two at one place. */
  findCanMergeVorn(): number[] {
    return this._units(VornWhere.Habitat | VornWhere.Nest)
      .filter(({ num }) => num >= 2)
      .map(({ id }) => id);
  }

  /** Everybody in the habitats, and all lower levels of the same species. */
  getOwnIdsInHabitat(): number[] {
    const { sortedVornTypes, vornTypeDic } = TableServer.vornTable;
    return sortedVornTypes.flatMap((type) => {
      const top = this.getVornMaxLevelBySpeci(type, VornWhere.Habitat);
      return vornTypeDic
        .getValue(type)!
        .filter(({ level }) => level <= top)
        .map(({ id }) => id);
    });
  }

  canMerge(vornID: number): boolean {
    const held = this.getVorn(vornID, VornWhere.Habitat)?.num ?? 0;
    return held >= 2 && TableServer.vornTable.getMergeVornID(vornID) > 0;
  }

  // What becomes of them.

  /** The park says where new vorns go; until then all stay in the box. */
  _internal_setWhereSort(sort: WhereSort, thisObj: unknown): void {
    this._sort = sort.bind(thisObj);
  }

  /**
   * Adds vorns of one id; a new species brings its habitat. The callback is for the camera: it runs once the habitat is
   * there, and before anybody arrives where it was there before.
   */
  addVorn(vornID: number, num: number, callback?: (() => void) | null): ApcBase {
    return this.spc(() => this._addVorn(vornID, num, callback));
  }

  /** Moves vorns from one place to another; all of them without a number. Answers whether it did. */
  transferVorn(vornID: number, num: number, from: number, to: number): boolean {
    const held = this.getVorn(vornID, from);
    if (from === to || !held || num > held.num) return false;
    const moved = num > 0 ? num : held.num;
    const species = this.getVornSpeciByVorn(vornID)!;
    insertOrRemoveVorn(species, vornID, -moved, from);
    insertOrRemoveVorn(species, vornID, moved, to);
    RpcServer.parkData._internal_syncBuildingData();
    this.event(VornData.Event.VornNum, [species.type, vornID, -moved, from, VornOp.Transfer]);
    this.event(VornData.Event.VornNum, [species.type, vornID, moved, to, VornOp.Transfer]);
    this.event(VornData.Event.VornTransfer, [species.type, vornID, moved, from, to]);
    if (to === VornWhere.Habitat) this._checkVornExhibit(vornID);
    return true;
  }

  /**
   * Turns two vorns into one of the next level, those of the habitat first. Everything changes at once; the events of the
   * merge wait in the queue until it has been shown.
   */
  mergeVorn(vornID: number, queue: EventQueue): ApcBase {
    return this.spc(() => this._mergeVorn(vornID, queue));
  }

  /** Merges two vorns of the habitat, and tells it at once. Ask `canMerge` before. */
  mergeHabitatVorn(vornID: number): ApcBase {
    return this.spc(() => {
      const species = this.getVornSpeciByVorn(vornID);
      const merged = TableServer.vornTable.getMergeVornID(vornID);
      if (!species || !merged) return false;
      insertOrRemoveVorn(species, vornID, -2, VornWhere.Habitat);
      insertOrRemoveVorn(species, merged, 1, VornWhere.Habitat);
      RpcServer.parkData._internal_syncBuildingData();
      this.event(VornData.Event.VornNum, [species.type, vornID, -2, VornWhere.Habitat, VornOp.Merge]);
      this.event(VornData.Event.VornNum, [species.type, merged, 1, VornWhere.Habitat, VornOp.Merge]);
      this.event(VornData.Event.VornMerge, [species.type, merged, vornID]);
      this._checkVornExhibit(merged);
      SoundMgr.playSound(Cfg.SoundCfg.lvUpSound);
      return true;
    });
  }

  // Counts; whoever merges or revives raises them.

  get mergeCount(): number {
    return this.getValue(VornData.Key.MergeCount, 0);
  }

  set mergeCount(count: number) {
    this.setValue(VornData.Key.MergeCount, count);
  }

  get mergeCountToday(): number {
    return toNumber(this.getTodayValue(VornData.Key.MergeCount, 0));
  }

  set mergeCountToday(count: number) {
    this.setTodayValue(VornData.Key.MergeCount, count);
  }

  get addVornTimesToday(): number {
    return toNumber(this.getTodayValue(VornData.Key.AddVornTimes, 0));
  }

  set addVornTimesToday(count: number) {
    this.setTodayValue(VornData.Key.AddVornTimes, count);
  }

  // Fossils, collectibles and egg boxes.

  getFossilNum(id: number): number {
    return this._entries(GameDataKey.Fossils).find((entry) => entry.id === id)?.num ?? 0;
  }

  addFossilNum(id: number, num: number): void {
    const fossils = this._entries(GameDataKey.Fossils);
    const held = fossils.find((entry) => entry.id === id);
    if (held) held.num = Math.max(0, held.num + num);
    else if (num > 0) fossils.push({ id, num });
    this.setValue(GameDataKey.Fossils, fossils);
    NotifyMgr.me.invalidNode(NotifyNodeID.fossilGeted);
    if (num > 0) SoundMgr.playSound(Cfg.SoundCfg.rewardSound);
  }

  getCollectionLevel(id: number): number {
    return this._entries(GameDataKey.Collection).find((entry) => entry.id === id)?.level ?? 0;
  }

  setCollectionLevel(id: number, level: number): void {
    const collection = this._entries(GameDataKey.Collection);
    const held = collection.find((entry) => entry.id === id);
    if (held) held.level = level;
    else collection.push({ id, level });
    this.setValue(GameDataKey.Collection, collection);
    this.event(VornData.Event.CollectionChange, [id, level]);
  }

  /** Whether the egg box of the species has been opened. */
  getVornTypeUnlock(type: number): boolean {
    return this._entries(GameDataKey.VornTypeUnlock).find((entry) => entry.tp === type)?.unlock ?? false;
  }

  setVornTypeUnlock(type: number, unlock: boolean): void {
    const boxes = this._entries(GameDataKey.VornTypeUnlock);
    const box = boxes.find((entry) => entry.tp === type);
    if (box) box.unlock = unlock;
    else boxes.push({ tp: type, unlock });
    // Whoever hears of it finds the box open, also the very first one.
    this._ssdata[GameDataKey.VornTypeUnlock] = boxes;
    this.event(VornData.Event.HabitatUnlock, type);
    this.setValue(GameDataKey.VornTypeUnlock, boxes);
  }

  /** The first dig level with fossils of the vorn. */
  findDigLevelByVornId(vornID: number): number | undefined {
    const levels = TableServer.digLevelTable.digLevelDic.values();
    return levels.find(({ existVorn }) => existVorn.includes(vornID))?.id;
  }

  /** The vorns of all open dig levels. */
  getAllUnlockCfg(): VornBase[] {
    const levels = TableServer.digLevelTable.digLevelDic.values();
    const closed = levels.findIndex(({ unlockLv }) => unlockLv > Player.level);
    return levels
      .slice(0, closed < 0 ? levels.length : closed)
      .flatMap(({ existVorn }) => existVorn.map((id) => TableServer.vornTable.getVorn(id)))
      .filter((row) => row !== undefined);
  }

  protected override _forms(): Record<string, Form> {
    const whole = wholeForm();
    return {
      [VornData.Key.Exhibit]: mapForm(choiceForm(true)),
      [VornData.Key.MergeCount]: whole,
      [GameDataKey.Fossils]: listForm(recordForm({ id: whole, num: whole })),
      [GameDataKey.Collection]: listForm(recordForm({ id: whole, level: whole })),
      [GameDataKey.VornTypeUnlock]: listForm(recordForm({ tp: whole, unlock: flagForm })),
    };
  }

  /** Only now is the park's list of buildings there. */
  protected override onAfterSync(): void {
    this._species.clear();
    for (const [index, { type, vorn }] of RpcServer.parkData.buildingDatas.entries()) {
      if (type !== BuildingType.habitat || !vorn) continue;
      vorn.building = index;
      this._addSpeci(vorn);
    }
  }

  /** Ignores names that it doesn't know. */
  // biome-ignore lint/suspicious/noExplicitAny: each message has its own payload
  protected override onMsg(_msgType: string, name: string, payload: any): boolean {
    if (name === VornData.bagMsg.addFossilNum) this.addFossilNum(payload.id, payload.num);
    return true;
  }

  private _addVorn(vornID: number, num: number, callback?: (() => void) | null): boolean {
    const type = TableServer.vornTable.getVornType(vornID);
    if (!type) {
      console.error('沃恩id无效', vornID);
      return false;
    }
    if (!(num > 0)) {
      console.error('沃恩num无效', num);
      return false;
    }
    const owned = this.getVornSpeci(type);
    if (owned) callback?.();
    const species = owned ?? this._addSpeci({ type, vorns: [] });
    const placed = this._whereCheck(type, vornID, num);
    for (const [where, count] of placed) insertOrRemoveVorn(species, vornID, count, where);
    if (owned) {
      RpcServer.parkData._internal_syncBuildingData();
    } else {
      this._openHabitat(species, vornID);
      callback?.();
    }
    for (const [where, count] of placed) {
      this.event(VornData.Event.VornNum, [type, vornID, count, where, VornOp.AddRvm]);
    }
    if (placed.some(([where]) => where === VornWhere.Habitat)) this._checkVornExhibit(vornID);
    Stat.track(`${Stat.TrackName.AddVorn}_${vornID}`);
    return true;
  }

  /** Where new vorns go, and how many; nobody goes where there is no room. */
  private _whereCheck(type: number, vornID: number, num: number): [where: number, count: number][] {
    let left = num;
    const placed: [number, number][] = [];
    for (const where of [VornWhere.Box, VornWhere.Habitat, VornWhere.Nest]) {
      const count = left > 0 ? (this._sort?.(type, vornID, left, where) ?? left) : 0;
      if (count > 0) placed.push([where, count]);
      left -= count;
    }
    return placed;
  }

  /**
   * The new species gets a habitat that stands empty, since its own could not be read, or else the park grows up to its habitat.
   * The habitat's entry holds the species itself, not a copy.
   */
  private _openHabitat(species: _VornSpeci, vornID: number): void {
    const park = RpcServer.parkData;
    const start = park.buildingNum;
    const empty = park.buildingDatas.find(({ type, vorn }) => type === BuildingType.habitat && !vorn);
    const habitat: BuildingData = empty ?? { type: BuildingType.habitat };
    habitat.vorn = species.vo;
    if (!empty) park._internal_unlockNextSeqBuildings(habitat);
    species.vo.building = park.buildingDatas.indexOf(habitat);
    // The species stand in the order of their habitats.
    const next = this._species.indexIf(({ building }) => building > species.building);
    this._species.remove(species);
    this._species.insert(species, next);
    park._internal_syncBuildingData();
    this.event(VornData.Event.VornSpeciUnlocked, [species.type, vornID]);
    for (let index = start; index < park.buildingNum; index += 1) park.event(ParkData.Event.BuildingUnlocked, index);
  }

  private _mergeVorn(vornID: number, queue: EventQueue): boolean {
    const { Habitat, Nest } = VornWhere;
    const species = this.getVornSpeciByVorn(vornID);
    const merged = TableServer.vornTable.getMergeVornID(vornID);
    if (!species || !merged) return false;
    const inHabitat = species.getVornNum(vornID, Habitat);
    if (inHabitat + species.getVornNum(vornID, Nest) < 2) return false;

    queue.thisObj = this;
    const change = (id: number, num: number, where: number) => {
      insertOrRemoveVorn(species, id, num, where);
      queue.pushEvents(VornData.Event.VornNum, [species.type, id, num, where, VornOp.Merge]);
    };
    change(vornID, -1, inHabitat >= 1 ? Habitat : Nest);
    change(vornID, -1, inHabitat >= 2 ? Habitat : Nest);
    if (inHabitat === 0) {
      // From the nest, the new one takes the place of somebody lower in the habitat.
      const lowest = Math.min(...idsAt(species, Habitat));
      const isHigher = lowest < merged;
      if (isHigher) this.transferVorn(lowest, 1, Habitat, Nest);
      change(merged, 1, isHigher ? Habitat : Nest);
    } else {
      change(merged, 1, Habitat);
      // Two of the habitat have become one: the highest of the nest moves in.
      const highest = Math.max(...idsAt(species, Nest));
      if (inHabitat >= 2 && highest > 0) this.transferVorn(highest, 1, Nest, Habitat);
    }
    RpcServer.parkData._internal_syncBuildingData();
    queue.pushEvents(VornData.Event.VornMerge, [species.type, merged, vornID]);
    if (this._checkVornExhibit(merged, false)) {
      queue.pushEvents(VornData.Event.NewVornExhibit, [species.type, merged]);
    }
    return true;
  }

  /** Remembers that the vorn has been seen; answers whether that was the first time. */
  private _checkVornExhibit(vornID: number, dispatch = true): boolean {
    const seen: Fields = this.getValue(VornData.Key.Exhibit, {});
    if (seen[vornID]) return false;
    seen[vornID] = true;
    this.setValue(VornData.Key.Exhibit, seen);
    const type = TableServer.vornTable.getVornType(vornID);
    if (dispatch) this.event(VornData.Event.NewVornExhibit, [type, vornID]);
    return true;
  }

  private _addSpeci(data: VornSpeciData): _VornSpeci {
    const species = new _VornSpeci(data);
    this._species.push(species);
    return species;
  }

  private _speciesOf(vornType?: number): _VornSpeci[] {
    const species: _VornSpeci[] = this._species.copyTo([]);
    return vornType ? species.filter(({ type }) => type === vornType) : species;
  }

  private _units(where?: number, vornType?: number): VornUnit[] {
    const units: VornUnit[] = [];
    this.traverseVorn(where, vornType, (unit) => void units.push(unit));
    return units;
  }

  private _entries(key: string): Fields[] {
    return this.getValue(key, []);
  }
}

/** Nobody stays behind an entry that has run empty. */
function insertOrRemoveVorn(species: _VornSpeci, id: number, change: number, where: number): void {
  const index = species.getVornIndex(id, where);
  const held = species.getRecord(index);
  if (held) {
    held.num += change;
    if (held.num <= 0) species.removeRecord(index);
  } else if (change > 0) {
    species.addRecord({ id, num: change, where });
  }
}

function idsAt(species: _VornSpeci, where: number): number[] {
  return species.vo.vorns.filter((unit) => unit.where === where).map(({ id }) => id);
}
