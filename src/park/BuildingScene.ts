import type { CloudDrift, LevelPicture, MinMax } from '../../world/tables/types';
import type { Tween } from '../engine/time/Tween';
import { _Math } from '../foundation/_Math';
import { Cfg } from '../foundation/Cfg';
import type { GObject } from '../kit/GObject';
import type { SceneNode } from '../scene/SceneNode';
import { SceneNodeComponent } from '../scene/SceneNodeComponent';
import { ZOrder } from '../scene/ZOrder';
import { ZOrderLayout } from '../scene/ZOrderLayout';
import { Building } from './Building';

interface Cloud {
  picture: GObject;
  homeX: number;
  homeY: number;
  drift: CloudDrift;
  motion: Tween | null;
}

/** Milliseconds between two steps of a cloud: none is much longer than half a stage unit. */
const cloudStep = 30;

/** Brings a page to life while it is near the camera: sorts what stands on it, shows its level, lets its clouds wander. */
export class BuildingScene extends SceneNodeComponent {
  /**
   * Children of the page. What lies between the first two is drawn by depth; the landmark stands still while the camera moves;
   * visitors pass behind the leaves, though they walk before the page.
   */
  static readonly SysObj = {
    splite_z0: 'sys_split_z0',
    splite_z1: 'sys_split_z1',
    landmark: 'landmark',
    leaves: 'leaves',
  } as const;

  private _building!: Building;
  private _zStart = -1;
  private readonly _clouds: Cloud[] = [];
  private _leaves: SceneNode | null = null;

  override _b_init(root: GObject): void {
    super._b_init(root);
    this._sortChildren();
  }

  override onInit(building: Building): void {
    this._building = building;
    const { cloud_1, cloud_2 } = Cfg.SceneCfg.cloudsAnim;
    this._addCloud('cloud_1', cloud_1);
    this._addCloud('cloud_2', cloud_2);
    this._holdLandmark();
    this._liftLeaves();
  }

  protected override onEnabled(): void {
    for (const cloud of this._clouds) this._drift(cloud);
    if (this._leaves) this._leaves.activeSelf = true;
  }

  protected override onDisabled(): void {
    for (const cloud of this._clouds) cloud.motion = this.clearTween(cloud.motion);
    if (this._leaves) this._leaves.activeSelf = false;
  }

  protected override onDispose(): void {
    this._leaves = this._leaves?.dispose() ?? null;
    super.onDispose();
  }

  get building(): Building {
    return this._building;
  }

  /** Where new nodes go in among the page's children, to be sorted with them; -1 for a page without depth. */
  get zStart(): number {
    return this._zStart;
  }

  /** The node of a child that stands between the markers. */
  protected _findNode(name: string): SceneNode | null {
    let found: SceneNode | null = null;
    this.node.traverse((child) => {
      if (child.name === name) found = child;
      return !found;
    });
    return found;
  }

  /** Shows the pictures of that building level. */
  _updateElementsByLevel(level: number): void {
    for (const { name, theme } of this._building.cfg.element ?? []) {
      const picture = this._findPicture(theme, level);
      if (picture) this._setPicture(name, picture);
    }
  }

  /** The picture that an element of the page shows at that level. */
  getResByNameLv(name: string, level: number): string | undefined {
    const element = this._building.cfg.element?.findLast((one) => one.name === name);
    return element && this._findPicture(element.theme, level);
  }

  private _findPicture(theme: string, level: number): string | undefined {
    const stages = this._building.provider.rootCfg[theme] as LevelPicture[] | undefined;
    return stages?.find(({ minLv, maxLv }) => minLv <= level && level <= maxLv)?.res;
  }

  private _setPicture(path: string, url: string): void {
    const names = path.split('.');
    const last = names.pop()!;
    let parent = this.b_root_com;
    for (const name of names) parent = parent?.getChild(name)?.asCom ?? null;
    const loader = parent?.getChild(last)?.asLoader;
    if (loader) loader.url = url;
  }

  private _sortChildren(): void {
    this.addComponent(ZOrderLayout);
    const first = this.GetUIIndex(BuildingScene.SysObj.splite_z0);
    const last = this.GetUIIndex(BuildingScene.SysObj.splite_z1);
    if (first < 0 || last < 0) return;
    const children = [...(this.b_root_com?.children ?? [])];
    const sorted = children.slice(first + 1, last);
    for (const child of sorted) this.node.wrapChild(child)?.addComponent(ZOrder);
    // As nodes, too, they stay in front of whoever comes to walk on the page.
    for (const child of children.slice(last + 1)) this.node.wrapChild(child);
    this._zStart = sorted.length;
  }

  private _holdLandmark(): void {
    const motion = this._child(BuildingScene.SysObj.landmark)?.asCom?.getTransition('move');
    if (!motion) return;
    this.addEvent(this._building, Building.EventBase.SceneFocusChanged, (_building: Building, focused: boolean) => {
      motion.timeScale = focused ? 1 : 0;
    });
  }

  private _liftLeaves(): void {
    const leaves = this._child(BuildingScene.SysObj.leaves);
    if (!leaves) return;
    const { x, y, provider } = this._building;
    const place = { x: x + leaves.x, y: y + leaves.y };
    this._leaves = provider.leavesNode.createChild(leaves);
    this._leaves.setPosition(place.x, place.y);
  }

  /** What only some pages have. */
  private _child(name: string): GObject | null {
    return this.b_root_com?.findChild(name) ?? null;
  }

  private _addCloud(name: string, drift: CloudDrift): void {
    const picture = this._child(name);
    if (picture) this._clouds.push({ picture, homeX: picture.x, homeY: picture.y, drift, motion: null });
  }

  /** From place to place around its home, as long as the page is seen. */
  private _drift(cloud: Cloud): void {
    const { picture, drift } = cloud;
    const x = cloud.homeX + anyOf(drift.horizontal);
    const y = cloud.homeY + anyOf(drift.vertical);
    const seconds = _Math.distance(picture.x, picture.y, x, y) / anyOf(drift.speed);
    cloud.motion = this.tweenTo(picture, { x, y }, seconds, null, null, () => this._drift(cloud));
    cloud.motion.interval = cloudStep;
  }
}

const anyOf = ({ min, max }: MinMax) => _Math.random_range(min, max);
