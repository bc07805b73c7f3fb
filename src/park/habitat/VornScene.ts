import type { AiMachine } from '../../../world/tables/types';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { ease } from '../../engine/time/ease';
import type { Tween } from '../../engine/time/Tween';
import { Cfg } from '../../foundation/Cfg';
import type { Listener } from '../../foundation/EventDispatcher';
import { Rect } from '../../foundation/Rect';
import { SceneDisplayComponent } from '../../scene/SceneDisplayComponent';
import type { SceneNode } from '../../scene/SceneNode';
import { ZOrder } from '../../scene/ZOrder';
import { layer3DSlot } from '../../ui/services';
import { UIWrapperUtil } from '../../ui/UIWrapperUtil';
import { BonesAnim } from '../../ui/widgets/BonesAnim';
import { AnimMgr } from '../../walkers/AnimMgr';
import { Npc } from '../../walkers/Npc';
import { NpcAIScene } from '../../walkers/NpcAIScene';
import { NpcData } from '../../walkers/NpcData';
import { NpcScene } from '../../walkers/NpcScene';
import { ShadowScene } from '../ShadowScene';

/** Whoever has room for a vorn: a rectangle in the space in which the vorn's node is placed. */
export interface VornZone {
  readonly vornZone: Rect;
}

/** Only this species has a machine of its own. */
const restlessType = 100;
/** Seconds for which a newcomer is surrounded by sparkles. */
const newcomerSeconds = 3;

/** A living vorn: it wanders about its zone, sorts itself among the others by its feet, and can be lifted. */
export class VornScene extends SceneDisplayComponent {
  /** How high it is lifted. */
  readonly dragHeight = 100;

  private _home!: VornZone;
  private _view!: NpcScene;
  private _zOrder!: ZOrder;
  private _ai!: NpcAIScene;
  private _shadow!: ShadowScene;
  private _lifted = false;
  private _tween: Tween | null = null;

  /** Makes a vorn under a node. It ends with its own node. */
  static create(
    parent: SceneNode,
    row: VornBase,
    zone: VornZone,
    aiConfig?: AiMachine | null,
    idx?: number,
  ): VornScene {
    const data = NpcData.create();
    data.globalID = NpcData.nextGlobalID;
    data.npcBase = row;
    const npc = Npc.createNpc(data, true);
    const node = parent.createChild(npc.name, undefined, idx);
    NpcScene.create(node, npc, UIWrapperUtil.getObject('VornScene'));
    return node.addComponent(VornScene, zone, aiConfig);
  }

  /** Brings the figure of one that is about to come: it would else be missing at its own welcome. */
  static fetchFigure(vornID: number): void {
    const { model } = TableServer.vornTable.getVorn(vornID)!;
    BonesAnim.fetch(TableServer.animTable.getAnim(model)!.res);
  }

  /** The node has its NPC's view already. Without a machine of its own the vorn lives as in a habitat. */
  override onInit(zone: VornZone, aiConfig?: AiMachine | null): void {
    this._home = zone;
    this._view = this.getComponent(NpcScene)!;
    this._view.anim.defaultActor = AnimMgr.idle;
    this._view.touchable = true;
    this._zOrder = this.addComponent(ZOrder);
    const { type, shadowWidth } = this.npc.npcBase as VornBase;
    const { SM0, SM1 } = Cfg.AICfg.HabitatVorn;
    this._ai = this.addComponent(NpcAIScene, aiConfig ?? (type === restlessType ? SM1 : SM0), zone.vornZone);
    this._shadow = this._view.shadowRoot.addComponent(ShadowScene, shadowWidth);
  }

  protected override onDispose(): void {
    Npc.destroy(this.npc);
  }

  /** Who has room for it. */
  get home(): VornZone {
    return this._home;
  }

  get vornID(): number {
    return this.npc.npcID;
  }

  get npc(): Npc {
    return this._view.npc;
  }

  get sceneNpc(): NpcScene {
    return this._view;
  }

  get shadow(): ShadowScene {
    return this._shadow;
  }

  get zOrder(): ZOrder {
    return this._zOrder;
  }

  get ai(): NpcAIScene {
    return this._ai;
  }

  /** Whoever is hidden rests, and goes on later. */
  get visible(): boolean {
    return this.b_root.visible;
  }

  set visible(visible: boolean) {
    this.node.activeSelf = visible;
  }

  /** Sparkles for a newcomer; the callback also comes when the vorn ends before them. */
  playNewPartical(callback?: Listener | null): void {
    this.playParticle('07', this.b_root, null, newcomerSeconds, callback, 'track');
  }

  /** Stop its machine before: it would go on at once. */
  playDragUpAnim(): void {
    this._lifted = true;
    layer3DSlot.use.preloadEffect('landing');
    this._view.anim.play(AnimMgr.catched, true);
    this._moveTo(this._view.modelRoot, { localY: -this.dragHeight }, 0.12);
    this._shadow.playDragUpAnim();
  }

  /** What it does next is up to its machine. */
  playDragDowmAnim(): void {
    this._lifted = false;
    this._moveTo(this._view.modelRoot, { localY: 0 }, 0.1, ease.quadIn, () => {
      this._playModel('downAni');
      this.playParticle('landing', this.b_root, null, undefined, null, 'track');
    });
    this._shadow.playDragDowmAnim();
  }

  /** Runs to a place while it shrinks. */
  playShrinkAnim(x: number, y: number, callback?: Listener | null): void {
    this._moveTo(this, { localX: x, localY: y }, 0.32, ease.circIn, callback);
    this._playModel('shrink');
  }

  playGrowAnim(callback?: Listener | null): void {
    this._playModel('grow');
    this.playNewPartical(callback);
  }

  /** Where it can be touched, in the scene or in the parent's space. */
  getTouchRect(rect: Rect = new Rect(), global = false): Rect {
    this._view.getTouchRect(rect, global);
    if (this._lifted) rect.y -= this.dragHeight;
    return rect;
  }

  private _playModel(transition: string): void {
    this._view.modelRoot.container?.getTransition(transition)?.play();
  }

  /** Each motion takes the place of the one before. */
  private _moveTo(
    target: object,
    props: Record<string, number>,
    seconds: number,
    curve: typeof ease.linear = ease.linear,
    done?: Listener | null,
  ): void {
    this.clearTween(this._tween);
    this._tween = this.tweenTo(target, props, seconds, curve, null, done);
  }
}
