import type { BuildingCfg, BuildingKind, PageEntry, PageTheme } from '../../world/tables/types';
import type { BuildingData } from '../data/records/buildings';
import { RpcServer } from '../data/records/RpcServer';
import { sheets } from '../engine/load/sheets';
import { EventDelegate } from '../foundation/EventDelegate';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import { CameraGlue } from '../scene/CameraGlue';
import type { CameraSlider } from '../scene/CameraSlider';
import type { SceneNode } from '../scene/SceneNode';
import type { ScenePlaceholder } from '../scene/ScenePlaceholder';
import { ZOrder } from '../scene/ZOrder';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';
import type { CustomerRoad } from '../walkers/roads/CustomerRoad';
import { BuildingScene } from './BuildingScene';
import { OpenLand } from './OpenLand';
import { PageRoads } from './PageRoads';

/** How far trees and clouds reach over a page's right edge at most: so much longer it has to be drawn. */
const overhang = 200;

/** All that a page gets from the park. */
export interface BuildingProvider {
  /** Holds the nodes of all pages. */
  parentNode: SceneNode;
  /** Holds what grows nearer than those who walk before the pages. */
  leavesNode: SceneNode;
  slider: CameraSlider;
  rootCfg: BuildingCfg;
  /** The page's place in the park. */
  index: number;
  /** The saved building itself: whoever changes it has the record store it. */
  data: BuildingData;
  cfg: PageEntry;
  /** The page's top left corner in the scene. */
  x: number;
  y: number;
  /** Makes the road where it is missing. */
  fetchRoad(index: number): CustomerRoad;
}

/**
 * A page of the park: its logic lives as long as the park, what is to be seen of it only while the camera is near. Each page
 * has a stop for the camera in its middle and adds its part to the roads of the visitors.
 */
export class Building extends EventDispatcher {
  static readonly EventBase = {
    /** (building, focused): the camera has come to rest on the page, or leaves it. */
    SceneFocusChanged: 'scene_focusChanged',
  } as const;

  private _provider!: BuildingProvider;
  private _roads!: PageRoads;
  private _placeholder: ScenePlaceholder | null = null;
  private _glue: CameraGlue | null = null;
  private _hasProjected = false;
  /** The page's node while the camera is far away: it is built once. */
  private _asleep: SceneNode | null = null;
  private _onceProjected: EventDelegate | null = null;

  get provider(): BuildingProvider {
    return this._provider;
  }

  get cfg(): PageEntry {
    return this._provider.cfg;
  }

  get data(): BuildingData {
    return this._provider.data;
  }

  get index(): number {
    return this._provider.index;
  }

  /** The page's place among those of its type, from 0; -1 for one that isn't saved. */
  get typeIndex(): number {
    return RpcServer.parkData.getBuildingIndexOfType(this.index);
  }

  get type(): BuildingKind {
    return this.cfg.type;
  }

  get x(): number {
    return this._placeholder?.x ?? this._provider.x;
  }

  get y(): number {
    return this._placeholder?.y ?? this._provider.y;
  }

  get width(): number {
    return this.cfg.width || this._provider.rootCfg.defaultWidth;
  }

  get height(): number {
    return this.cfg.height || this._provider.rootCfg.defaultHeight;
  }

  /** Whether any of the page lies on the screen. What reaches over its right edge doesn't count. */
  get isInView(): boolean {
    const { camera } = this._provider.parentNode.scene;
    return this.x < camera.x + camera.viewWidth && this.x + this.width > camera.x;
  }

  /** Whether the page is there to be seen, or was to be and couldn't. */
  get hasProjected(): boolean {
    return this._hasProjected;
  }

  /** The page's scene while the camera is near; null when it sleeps or has ended. */
  protected ifAwake<S extends BuildingScene>(scene: S | null): S | null {
    return this._hasProjected && !scene?.isDisposed ? scene : null;
  }

  /** Calls back once, the next time the page is projected. */
  addOnceProjectedCallback(callback: Listener, caller?: unknown): void {
    this._onceProjected ??= EventDelegate.create();
    this._onceProjected.add(caller, callback);
  }

  _internal_init(provider: BuildingProvider): void {
    const { parentNode, slider, x, y } = provider;
    this._provider = provider;
    this._roads = new PageRoads(provider);
    this.onInit();
    this._placeholder = parentNode.scene.projector
      .addPlaceholder(x, y, this.width + overhang, this.height)
      .setCallback(this._handleProject, this._handleUnproject, this, this._handleSceneVisible);
    const middle = slider.camera.viewHeight * 0.5;
    this._glue = slider.addComponent(CameraGlue, x + this.width * 0.5, middle);
    this._glue.on(CameraGlue.Event.FocusChanged, this, this._handleFocus);
    this.onAddRoad();
    this.onAddStop();
    this.onAddEnterPath();
  }

  _internal_destroy(): void {
    this.onRemoveStop();
    this.onRemoveRoad();
    this.onRemoveEnterPath();
    this._glue = this._glue?.dispose() ?? null;
    const { projector } = this._provider.parentNode.scene;
    this._placeholder = projector.removePlaceholder(this._placeholder, true);
    this._asleep = this._asleep?.dispose() ?? null;
    this.onDestroy();
  }

  // For the kinds of buildings.

  /** Comes before anything of the page exists. */
  protected onInit(): void {}
  protected onDestroy(): void {}

  /** Makes the page's node; null leaves the place empty until the next look. */
  protected onProject(placeholder: ScenePlaceholder): SceneNode | null {
    const { parentNode, rootCfg } = this._provider;
    const theme = rootCfg[this.cfg.theme] as PageTheme | undefined;
    if (!theme) {
      console.error('未找到建筑主题', this.cfg.theme);
      return null;
    }
    const page = UIWrapperUtil.getObject(theme.res);
    if (!page) {
      console.error('加载建筑主题失败', theme.res);
      return null;
    }
    const node = parentNode.createChild(page);
    node.setPosition(placeholder.x, placeholder.y);
    // What reaches over a page's right edge lies on its neighbour.
    node.addComponent(ZOrder, -placeholder.x);
    return node;
  }

  /** Once built, a page sleeps while the camera is far away. */
  protected onUnproject(_placeholder: ScenePlaceholder, node: SceneNode): void {
    this._asleep = node;
  }

  /** Brings the page's node to life. */
  protected onApplyNode(node: SceneNode): void {
    node.addComponent(BuildingScene, this);
  }

  /** `visible`: on the screen, not merely near it. */
  protected onVisible(_node: SceneNode | null, _visible: boolean): void {}

  protected onAddRoad(): void {
    this._roads.addWalkways();
  }

  protected onRemoveRoad(): void {
    this._roads.removeWalkways();
  }

  protected onAddStop(): void {
    this._roads.addStops();
  }

  protected onRemoveStop(): void {
    this._roads.removeStops();
  }

  protected onAddEnterPath(): void {
    this._roads.addEnterPaths();
  }

  protected onRemoveEnterPath(): void {
    this._roads.removeEnterPaths();
  }

  /** Counts the coins of the time in which nobody counted. */
  checkOfflineIncome(): void {}

  private _handleProject(placeholder: ScenePlaceholder): SceneNode | null {
    if (!this._asleep && !this.isInView && this._provider.parentNode.scene.camera.isMoving) {
      // To build a page takes longer than a sliding picture can wait.
      placeholder.invalidate();
      return null;
    }
    const node = this._asleep ?? this.onProject(placeholder);
    if (node && !this._asleep) this.onApplyNode(node);
    this._asleep = null;
    if (node) this._keepReady(node);
    this._hasProjected = true;
    const waiting = this._onceProjected;
    this._onceProjected = null;
    waiting?.execute();
    EventDelegate.gabage(waiting);
    return node;
  }

  private _keepReady({ sprite, container }: SceneNode): void {
    const { view } = sprite.displayObject;
    sheets.keepReady(view);
    if (container && sheets.missingIn(view)) new OpenLand(container);
  }

  private _handleUnproject(placeholder: ScenePlaceholder, node: SceneNode): void {
    sheets.letGo(node.sprite.displayObject.view);
    this.onUnproject(placeholder, node);
    this._hasProjected = false;
  }

  private _handleSceneVisible(node: SceneNode | null, visible: boolean): void {
    if (node && node.activeSelf !== visible) {
      node.activeSelf = visible;
      // Its place in the drawing order was lost in its sleep.
      if (visible) node.getComponent(ZOrder)!.z = -this.x;
    }
    this.onVisible(node, visible && this.isInView);
  }

  private _handleFocus(_glue: CameraGlue, focused: boolean): void {
    this.event(Building.EventBase.SceneFocusChanged, [this, focused]);
  }
}
