import type { AiMachine, AiState } from '../../world/tables/types';
import { Rect } from '../foundation/Rect';
import { SceneNodeComponent } from '../scene/SceneNodeComponent';
import { AnimMgr } from './AnimMgr';
import { SMActCreator } from './ai/SMActCreator';
import { SMAI } from './ai/SMAI';
import type { ActionCallback, AIActPar, SMProxy } from './ai/SMProxy';
import { NpcScene } from './NpcScene';

/** What the machine waits for. */
interface Action {
  name: string;
  callback: ActionCallback | null | undefined;
  thisObj: unknown;
  playHandle: number | null;
}

/** Lets a machine move and animate the view of an NPC on the same node, for as long as it is enabled. */
export class NpcAIScene extends SceneNodeComponent implements SMProxy {
  private _cfg!: AiMachine;
  private _zone!: Rect;
  private readonly _wayIn = new Rect();
  private _view: NpcScene | null = null;
  private _ai: SMAI | null = null;
  private _action: Action | null = null;

  /** The zone is a rectangle of the parent's space. */
  override onInit(cfg: AiMachine, zone: Rect): void {
    this._cfg = cfg;
    this._zone = zone;
  }

  protected override onEnabled(): void {
    this.startAI();
  }

  protected override onDisabled(): void {
    this.stopAI();
  }

  protected override onDispose(): void {
    this._ai = SMAI.gabage(this._ai);
  }

  /** Goes on where the machine was stopped, or from the beginning. False while there is nothing to move. */
  startAI(restart = false): boolean {
    this._view ??= this.getComponent(NpcScene);
    if (!this._view) return false;
    this._ai ??= SMAI.create(this, this._cfg);
    this._ai.start(restart);
    return true;
  }

  stopAI(): void {
    this._ai?.stop();
  }

  get ai_x(): number {
    return this.node.localX;
  }

  set ai_x(x: number) {
    this.node.localX = x;
  }

  get ai_y(): number {
    return this.node.localY;
  }

  set ai_y(y: number) {
    this.node.localY = y;
  }

  get ai_turn(): number {
    return this.node.localScaleX;
  }

  set ai_turn(turn: number) {
    this.node.localScaleX = turn < 0 ? -1 : 1;
  }

  /** Who is outside, since its zone has moved, strolls back in: the way closes behind it, and it never jumps. */
  get ai_zone(): Rect {
    const { left, right, top, bottom } = this._zone;
    const { localX, localY } = this.node;
    const [x, y] = [Math.min(left, localX), Math.min(top, localY)];
    this._wayIn.setTo(x, y, Math.max(right, localX) - x, Math.max(bottom, localY) - y);
    return this._wayIn;
  }

  ai_setPos(x: number, y: number): void {
    this.node.setLocalPosition(x, y);
  }

  ai_playAction(
    actName: string,
    pars: AIActPar,
    _cfg: AiState,
    _extra?: unknown,
    callback?: ActionCallback | null,
    thisObj?: unknown,
  ): void {
    this._end(this._action);
    const action: Action = { name: actName, callback, thisObj, playHandle: null };
    this._action = action;
    if (actName === SMActCreator.NormalAct.Actor) {
      const anim = pars.arrayPar('anim', AnimMgr.idle);
      const loops = pars.rangePar('loop', -1, true);
      const seconds = pars.rangePar('dur', -1);
      const rate = pars.singlePar('playRate', 1);
      // Each play tells its end to its own action: an older one may end while the newer one begins.
      action.playHandle = this._view!.anim.play(anim, loops, seconds, () => this._end(action), null, rate);
      return;
    }
    if (actName === SMActCreator.NormalAct.SlotSkin) {
      this._view!.anim.native.showSlotSkinByName(pars.singlePar('slot', ''), pars.arrayPar('skin'));
    }
    this._end(action);
  }

  ai_cancelAction(): void {
    const action = this._action;
    this._action = null;
    this._view?.anim.stop(action?.playHandle);
  }

  private _end(action: Action | null): void {
    if (!action || action !== this._action) return;
    this._action = null;
    action.callback?.call(action.thisObj, action.name);
  }
}
