import type { Animator3D } from '../engine/three/Animator3D';
import type { Node3D } from '../engine/three/Node3D';
import { TimerServer } from '../foundation/TimerServer';
import { TimeUtil } from '../foundation/TimeUtil';
import type { SceneNode } from '../scene/SceneNode';
import { ScenePlaceholder } from '../scene/ScenePlaceholder';
import { Res3DUtil } from '../scene/three/Res3DUtil';
import { NpcComponent } from './NpcComponent';
import { NpcScene } from './NpcScene';
import { crowdSlot } from './services';

/**
 * The place is that of the feet: part of the figure is still to the left of it, and the figure may have come nearer by the time
 * it is next looked at.
 */
const rightMargin = 120;

/** What the figure was last told to do. A view that comes later still shows it. */
interface Act {
  name: string;
  /** Game time after which it isn't worth beginning; null for what goes on and on. */
  overdue: number | null;
  playRate?: number;
}

/** Where an NPC is, and its view while the camera is near. The NPC lives on without one. */
export class Avatar extends NpcComponent {
  static readonly Event = {
    /** (avatar): the view is there. */
    SceneProjected: 'scene_projected',
    /** (avatar, view): the view is about to go. */
    SceneUnproject: 'scene_un_project',
  } as const;

  private _placeholder!: ScenePlaceholder;
  private _view: NpcScene | null = null;
  private _act: Act | null = null;
  private _stopTimer: number | null = null;

  /** What moves a 3D figure. */
  static find_animator(figure: Node3D | null | undefined): Animator3D | null {
    return Res3DUtil.findAnimator(figure);
  }

  protected override onInit(): void {
    const { parent, originX, originY, originWidth, originHeight } = this.npcData;
    this._placeholder = parent
      ? parent.scene.projector
          .addPlaceholder(originX, originY, originWidth, originHeight)
          .setCallback(this._handleMount, this._handleUnmount, this, this._handleVisible)
      : ScenePlaceholder.create(null, originX, originY, originWidth, originHeight);
  }

  protected override onDestroy(): void {
    const { parent } = this.npcData;
    this._placeholder = (
      parent
        ? parent.scene.projector.removePlaceholder(this._placeholder, true)
        : ScenePlaceholder.gabage(this._placeholder)
    ) as never;
    this._act = null;
    this._cancelStop();
  }

  /** The view, while there is one. */
  get sceneNpc(): NpcScene | null {
    return this._view;
  }

  /** Whether there is a view, and the camera, or an open screen, leaves it to be seen. */
  get isSeen(): boolean {
    return this._view?.node.sprite.visible ?? false;
  }

  /** Place, size and turn are those of the scene. */
  get x(): number {
    return this._placeholder.x;
  }

  set x(x: number) {
    this._placeholder.x = x;
  }

  get y(): number {
    return this._placeholder.y;
  }

  set y(y: number) {
    this._placeholder.y = y;
  }

  setPosition(x: number, y: number): void {
    this._placeholder.setPosition(x, y);
  }

  get rotation(): number {
    return this._placeholder.rotation;
  }

  set rotation(degrees: number) {
    this._placeholder.rotation = degrees;
  }

  get scaleX(): number {
    return this._placeholder.scaleX;
  }

  set scaleX(x: number) {
    this._placeholder.scaleX = x;
  }

  get scaleY(): number {
    return this._placeholder.scaleY;
  }

  set scaleY(y: number) {
    this._placeholder.scaleY = y;
  }

  setScale(scaleX: number, scaleY: number): void {
    this._placeholder.setScale(scaleX, scaleY);
  }

  /**
   * Below 0 the action goes on until it is stopped. Otherwise it is played once, also by a view that comes within
   * `overDurSecs`.
   */
  playAct(name: string, overDurSecs = 2, playRate?: number): void {
    this._cancelStop();
    this._act = { name, overdue: overDurSecs < 0 ? null : TimeUtil.seconds + overDurSecs, playRate };
    this._show(this._act);
  }

  /** With `immediate` off the figure goes on until the next frame, in case somebody wants the same of it again. */
  stopAct(immediate = true): void {
    this._act = null;
    if (this._view && !immediate) {
      this._stopTimer ??= TimerServer.me.nextFrame(this, this._stopView);
    } else {
      this._stopView();
    }
  }

  private _show({ name, overdue, playRate }: Act): void {
    this._view?.anim.play(name, overdue === null, null, null, null, playRate);
  }

  private _stopView(): void {
    this._cancelStop();
    this._view?.anim.stop();
  }

  private _cancelStop(): void {
    this._stopTimer = TimerServer.me.destroy(this._stopTimer);
  }

  private _handleMount({ x, y }: ScenePlaceholder): SceneNode {
    this._cancelStop();
    const node = this.npcData.parent!.createChild(this.npc.name);
    this._view = NpcScene.create(node, this.npc);
    this._view.setPosition(x, y);
    const act = this._act;
    if (act && (act.overdue === null || act.overdue > TimeUtil.seconds)) this._show(act);
    this.event(Avatar.Event.SceneProjected, this);
    return node;
  }

  private _handleUnmount(_placeholder: ScenePlaceholder, node: SceneNode): void {
    const view = this._view;
    this._view = null;
    this.event(Avatar.Event.SceneUnproject, [this, view]);
    node.dispose();
  }

  /** Where an open screen hides everybody, the camera has no say. */
  private _handleVisible(node: SceneNode | null, visible: boolean): void {
    if (node && crowdSlot.use.isShown()) node.sprite.visible = visible || this._isAtRightEdge();
  }

  private _isAtRightEdge(): boolean {
    const { camera } = this.npcData.parent!.scene;
    const beyond = this.x - camera.x - camera.viewWidth;
    return beyond >= 0 && beyond < rightMargin;
  }
}
