import type { AnimBase } from '../data/tables/AnimTable';
import { TableServer } from '../data/tables/TableServer';
import { Rect } from '../foundation/Rect';
import type { GObject } from '../kit/GObject';
import { SceneDisplayComponent } from '../scene/SceneDisplayComponent';
import type { SceneNode } from '../scene/SceneNode';
import { SkeletonAnimScene } from '../scene/SkeletonAnimScene';
import { Touchable } from '../scene/Touchable';
import { AnimMgr } from './AnimMgr';
import type { Npc } from './Npc';

/** Where a figure without a touch area of its own can be touched, seen from its feet. */
const standardClick = { x: -100, y: -100, w: 200, h: 100 };

/** An NPC as it is seen: its figure with a place for the shadow below it, and with gestures once it is touchable. */
export class NpcScene extends SceneDisplayComponent {
  private _npc!: Npc;
  private _row!: AnimBase;
  private _shadowRoot!: SceneNode;
  private _modelRoot!: SceneNode;
  private _anim!: SkeletonAnimScene;
  private _touch: Touchable | null = null;

  static create(node: SceneNode, npc: Npc, modelRoot?: GObject | null): NpcScene {
    return node.addComponent(NpcScene, npc, modelRoot);
  }

  /** `modelRoot` is the object that holds the figure; without it there is a bare one. */
  override onInit(npc: Npc, modelRoot?: GObject | null): void {
    this._npc = npc;
    this._row = TableServer.animTable.getAnim(npc.npcBase.model)!;
    this._shadowRoot = this.node.createChild('shadow');
    this._modelRoot = this.node.createChild(modelRoot ?? 'model');
    this._anim = this._modelRoot.addComponent(SkeletonAnimScene, this._row.res);
    this._anim.setScale(this._row.scale, this._row.scale);
    for (const [action, factor] of Object.entries(this._row.extra.playRate ?? {})) {
      this._anim.setPlayRateScale(action, factor);
    }
    this._anim.defaultActor = AnimMgr.idle;
  }

  get npc(): Npc {
    return this._npc;
  }

  get anim(): SkeletonAnimScene {
    return this._anim;
  }

  get modelRoot(): SceneNode {
    return this._modelRoot;
  }

  get shadowRoot(): SceneNode {
    return this._shadowRoot;
  }

  /** Touches are told by events of this component, named as in `TouchInput.Event`. */
  get touchable(): boolean {
    return this._touch?.enabled ?? false;
  }

  set touchable(touchable: boolean) {
    if (touchable && !this._touch) {
      const { x, y, w, h } = this._row.extra.click ?? standardClick;
      this._touch = this.addComponent(Touchable, this, w, h, x, y);
    }
    if (this._touch) this._touch.enabled = touchable;
  }

  /** Whether a point of the parent's space lies where the figure can be touched. */
  ptInNpc(x: number, y: number): boolean {
    if (!this._touch) return this.ptInLocalRect(x, y);
    const { left, top, right, bottom } = this._touch.getTouchRect(touched);
    return x >= left && x < right && y >= top && y < bottom;
  }

  /** Where the figure can be touched, in the scene or in the parent's space. */
  getTouchRect(rect: Rect = new Rect(), global = false): Rect {
    if (this._touch) return this._touch.getTouchRect(rect, global);
    const { x, y } = global ? this : this.localPosition;
    return rect.setTo(x, y, this.width, this.height);
  }
}

const touched = new Rect();
