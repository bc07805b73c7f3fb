import type { BuildingCfg, PageEntry } from '../../world/tables/types';
import { BuildingType } from '../data/kinds';
import type { BuildingData } from '../data/records/buildings';
import { ParkData } from '../data/records/ParkData';
import { RpcServer } from '../data/records/RpcServer';
import { VornWhere } from '../data/records/VornSpeci';
import { TableServer } from '../data/tables/TableServer';
import { Event as StageEvent } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { _Math } from '../foundation/_Math';
import { Cfg } from '../foundation/Cfg';
import { developerFlagSlot } from '../foundation/developerFlags';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { FreeList } from '../foundation/ferrun/FreeList';
import { TimeUtil } from '../foundation/TimeUtil';
import type { GComponent } from '../kit/GComponent';
import { Platform } from '../platform/Platform';
import { CameraSlider } from '../scene/CameraSlider';
import { Scene } from '../scene/Scene';
import type { SceneNode } from '../scene/SceneNode';
import { TouchInput } from '../scene/TouchInput';
import { ZOrderLayout } from '../scene/ZOrderLayout';
import { CustomerRoad } from '../walkers/roads/CustomerRoad';
import { CustomerRoadScene, roadFlag } from '../walkers/roads/CustomerRoadScene';
import type { Building } from './Building';
import { Construct } from './Construct';
import { Gate } from './Gate';
import { Habitat } from './habitat/Habitat';
import { Store } from './Store';
import { type Visitors, visitorSlot } from './services';

/** The site isn't saved, so it has the same record each time. */
const siteRecord: BuildingData = { type: BuildingType.construct, level: 1 };

/** On a lower screen, a tablet's, the view ends above the floor: coins to collect would lie behind the money bar. */
const leastView = 1000;

/**
 * The park: a strip of pages that the player drags and flicks through. The gate comes first, a building site last. Each saved
 * building is the page at the same place, for ever.
 */
export class VornPark extends EventDispatcher {
  static readonly Event = {
    /** With the stage point of a vorn that has just come into its habitat. */
    NewVornInHabitat: 'new_vorn',
  } as const;

  private static _instance: VornPark | null = null;

  private readonly _buildings = new FreeList<Building>();
  private readonly _roads: CustomerRoad[] = [];
  private _scene!: Scene;
  private _slider!: CameraSlider;
  private _touchInput!: TouchInput;
  private _buildNode!: SceneNode;
  private _customerNode!: SceneNode;
  private _leavesNode!: SceneNode;
  /** Holds the drawings of the roads. */
  private _roadNode!: SceneNode;
  private readonly _customerHolder: Visitors;
  /** The lower edge of all pages. */
  private _floor = 0;

  constructor(sceneRoot: GComponent) {
    super();
    if (VornPark._instance) throw new Error('BuildingMgr constructed more than once!');
    // From here on: the pages ask the park while they are made.
    VornPark._instance = this;
    this._initScene(sceneRoot);
    this._initBuildings();
    this._customerHolder = visitorSlot.use.create();
    this._customerHolder.moveIn();
    const { parkData, vornData } = RpcServer;
    parkData._internal_setUnlock(this._handleUnlockNextSeqBuildings, this);
    vornData._internal_setWhereSort(this._handleSortVorn, this);
    parkData.on(ParkData.Event.BuildingUnlocked, this, this._handleBuildingUnlocked);
    parkData.startCheckIncome();
    this._checkSwitchFistHabitat();
  }

  /** The one park; there is none before the game has built it. */
  static get me(): VornPark {
    return VornPark._instance as VornPark;
  }

  get scene(): Scene {
    return this._scene;
  }

  /** Holds the pages. */
  get buildNode(): SceneNode {
    return this._buildNode;
  }

  /** Holds everybody who walks in front of the pages. */
  get customerNode(): SceneNode {
    return this._customerNode;
  }

  /** Those who come to see the park. */
  get customerHolder(): Visitors {
    return this._customerHolder;
  }

  // Pages.

  get buildingRootCfg(): BuildingCfg {
    return Cfg.SceneCfg.building;
  }

  /** How the page at that place is laid out, also before it stands. */
  getBuildingCfg(index: number): PageEntry | undefined {
    return this.buildingRootCfg.layout[index];
  }

  /** The building site counts, too. */
  get buildingNum(): number {
    return this._buildings.length;
  }

  getBuilding(index: number): Building | undefined {
    return this._buildings.at(index);
  }

  get gate(): Gate {
    return this._buildings.front as Gate;
  }

  /** In the order of the park; an answer of false ends it. */
  traverseBuilding(callback: (building: Building) => unknown): void {
    this._buildings.foreach_safe(callback);
  }

  getAllUnlockHabitat(): Habitat[] {
    const habitats: Habitat[] = [];
    this.traverseBuilding((building) => {
      if (building instanceof Habitat) habitats.push(building);
    });
    return habitats;
  }

  getHabitatByVornType(vornType: number): Habitat | undefined {
    // Type 0 is nobody, and so is who lives in a habitat that was lost.
    return vornType ? this.getAllUnlockHabitat().find(({ vornSpeci }) => vornSpeci.type === vornType) : undefined;
  }

  getHabitatByVornID(vornID: number): Habitat | undefined {
    return this.getHabitatByVornType(TableServer.vornTable.getVornType(vornID));
  }

  /**
   * Place of the habitat with the lowest level, the first of several; -1 without habitats. One that waits for a bigger vorn is
   * passed over while another can still rise to `goal`.
   */
  getMinLevelHabitat(goal = Number.POSITIVE_INFINITY): number {
    const habitats = this.getAllUnlockHabitat();
    const ready = habitats.filter((habitat) => habitat.level < goal && !habitat.waitsForVorn);
    const [lowest] = (ready.length ? ready : habitats).sort((a, b) => a.level - b.level);
    return lowest?.index ?? -1;
  }

  /** Places of the habitats that have that level or a higher one. */
  getAchieveLevelHabitats(level: number): number[] {
    return this.getAllUnlockHabitat()
      .map(({ index }) => index)
      .filter((index) => RpcServer.parkData.getBuildingLevel(index) >= level);
  }

  /** After the game has been away. */
  checkBuidingOfflineIncome(): void {
    this.traverseBuilding((building) => building.checkOfflineIncome());
  }

  // The camera.

  /** The page that the camera rests on or slides to; -1 for none. */
  get curBuildingIndex(): number {
    return this._slider.curIndex;
  }

  /**
   * Takes the camera to a page, at once or by sliding. `callback` runs as soon as the page is there to be seen, for a jump
   * before this returns; `jumpCB` when the slide has arrived.
   */
  locateBuilding(
    index: number,
    isJump = true,
    callback?: Listener | null,
    caller?: unknown,
    jumpCB?: Listener | null,
    jumpCaller?: unknown,
  ): void {
    const building = this.getBuilding(index);
    if (callback && building?.hasProjected) callback.call(caller);
    else if (callback) building?.addOnceProjectedCallback(callback, caller);
    if (isJump) this._slider.jumpTo(index);
    else this._slider.slideTo(index, jumpCB, jumpCaller);
  }

  /** Jumps to the habitat of that vorn's species; false when there is none. */
  locateBuildingByVornID(vornID: number, callback?: Listener | null, caller?: unknown): boolean {
    const habitat = this.getHabitatByVornID(vornID);
    if (habitat) this.locateBuilding(habitat.index, true, callback, caller);
    return Boolean(habitat);
  }

  locateBuildingByVornType(vornType: number): boolean {
    const habitat = this.getHabitatByVornType(vornType);
    if (habitat) this.locateBuilding(habitat.index);
    return Boolean(habitat);
  }

  /** Whether the player can move the camera. */
  setSliderEnable(enabled: boolean): void {
    this._touchInput.enabled = enabled;
  }

  // Roads of the visitors.

  get roadNum(): number {
    return this._roads.length;
  }

  getRoad(index: number): CustomerRoad | undefined {
    return this._roads[index];
  }

  get randomRoad(): CustomerRoad | undefined {
    return this._roads[_Math.random_range_int(0, this._roads.length)];
  }

  /** Makes the road where it is missing. */
  fetchRoad(index: number): CustomerRoad {
    while (this._roads.length <= index) this._roads.push(this._makeRoad(this._roads.length));
    return this._roads[index];
  }

  private _makeRoad(index: number): CustomerRoad {
    const road = new CustomerRoad(index);
    if (Platform.isLayaIDE) {
      const node = this._roadNode.createChild();
      node.activeSelf = Boolean(developerFlagSlot.use.getLocalFlag(roadFlag, false));
      node.addComponent(CustomerRoadScene, road);
    }
    return road;
  }

  private _initScene(sceneRoot: GComponent): void {
    sceneRoot.touchable = true;
    sceneRoot.opaque = true;
    // The camera moves all of it with every frame of a slide.
    sceneRoot.displayObject.apart = true;
    this._scene = new Scene(sceneRoot);
    const { root, camera } = this._scene;
    this._slider = camera.addComponent(CameraSlider);
    this._touchInput = root.addComponent(TouchInput);
    this._touchInput.on(TouchInput.Event.Drag, this, (_: TouchInput, dx: number, dy: number) => {
      this._slider.drag(-dx, -dy);
    });
    this._touchInput.on(TouchInput.Event.EndDrag, this, () => this._slider.endDrag(Cfg.MixCfg.DragDist));
    this._touchInput.on(TouchInput.Event.Slide, this, (_: TouchInput, dx: number) => {
      if (dx > 0) this._slider.slidePrev();
      else if (dx < 0) this._slider.slideNext();
      // A flick that ends where it began turns no page, but the finger may have moved the camera in between.
      else this._slider.endDrag(Cfg.MixCfg.DragDist);
    });
    this._buildNode = root.createChild('build');
    this._buildNode.addComponent(ZOrderLayout);
    this._customerNode = root.createChild('customer');
    this._customerNode.addComponent(ZOrderLayout);
    this._leavesNode = root.createChild('leaves');
    this._roadNode = root.createChild('road');
    this._floor = camera.viewHeight;
    this._restOnFloor();
    stage.on(StageEvent.RESIZE, this, this._restOnFloor);
  }

  /** A screen that grows shows more sky. */
  private _restOnFloor(): void {
    const { camera } = this._scene;
    camera.y = this._floor - Math.max(leastView, camera.viewHeight);
  }

  private _initBuildings(): void {
    RpcServer.parkData.buildingDatas.every((data, index) => this._addBuilding(data, index));
    this._appendSite();
  }

  /** A page that doesn't fit the layout is refused, and with it all that come later: they would stand at a wrong place. */
  private _addBuilding(data: BuildingData, index: number): boolean {
    const cfg = data.type === BuildingType.construct ? this._siteCfg : this.getBuildingCfg(index);
    if (cfg?.type !== data.type || index !== this.buildingNum) {
      console.error('build error: ', data);
      return false;
    }
    const building = makeBuilding(data.type);
    if (!building) {
      console.error('非法建筑类型', data.type);
      return false;
    }
    const last = this._buildings.back;
    const rootCfg = this.buildingRootCfg;
    this._buildings.push(building);
    building._internal_init({
      parentNode: this._buildNode,
      leavesNode: this._leavesNode,
      slider: this._slider,
      rootCfg,
      index,
      data,
      cfg,
      x: last ? last.x + last.width : 0,
      y: this._floor - (cfg.height || rootCfg.defaultHeight),
      fetchRoad: (road) => this.fetchRoad(road),
    });
    return true;
  }

  private get _siteCfg(): PageEntry | undefined {
    const { construct = '' } = this._buildings.back?.cfg ?? {};
    return (this.buildingRootCfg[construct] as PageEntry | undefined) ?? this.buildingRootCfg.construct_default;
  }

  private _appendSite(): void {
    const last = this._buildings.back;
    if (last && !(last instanceof Construct)) this._addBuilding(siteRecord, this.buildingNum);
  }

  private _removeSite(): void {
    if (this._buildings.back instanceof Construct) this._buildings.pop()?._internal_destroy();
  }

  private _handleBuildingUnlocked(index: number): void {
    this._removeSite();
    this._addBuilding(RpcServer.parkData.getBuildingData(index)!, index);
    this._appendSite();
  }

  /** Adds to the saved buildings what the layout brings up to the new one, and behind it up to the next of its kind. */
  private _handleUnlockNextSeqBuildings(buildings: BuildingData[], newBuilding: BuildingData): void {
    let isPlaced = false;
    for (let cfg = this.getBuildingCfg(buildings.length); cfg; cfg = this.getBuildingCfg(buildings.length)) {
      const isNew = cfg.type === newBuilding.type;
      if (isNew && isPlaced) return;
      isPlaced ||= isNew;
      const building: BuildingData = isNew ? newBuilding : { type: cfg.type };
      building.level ||= 1;
      if (building.type === BuildingType.store) {
        building.income = 0;
        building.lastAddTime = TimeUtil.nowTime;
      }
      buildings.push(building);
    }
  }

  /** How many of the vorns that are still to be placed go there; asked for the box first, then habitat and nest. */
  private _handleSortVorn(vornType: number, _vornID: number, count: number, place: number): number {
    if (place === VornWhere.Box) return RpcServer.vornData.getVornTypeUnlock(vornType) ? 0 : count;
    if (place !== VornWhere.Habitat) return count;
    return Math.min(count, this.getHabitatByVornType(vornType)?.freeCapacity ?? count);
  }

  /** An egg that waits in the first habitat wants to be seen. */
  private _checkSwitchFistHabitat(): void {
    const species = RpcServer.vornData.getVornSpeciByBuilding(1);
    if (species?.hasVorn(0, VornWhere.Box) && !species.hasVorn(0, VornWhere.Habitat)) this._slider.slideNext();
  }
}

function makeBuilding(type: BuildingType): Building | null {
  if (type === BuildingType.gate) return new Gate();
  if (type === BuildingType.habitat) return new Habitat();
  if (type === BuildingType.store) return new Store();
  return type === BuildingType.construct ? new Construct() : null;
}
