import { ease } from '../engine/time/ease';
import type { Tween } from '../engine/time/Tween';
import { stage } from '../engine/tree/Stage';
import { Cfg } from '../foundation/Cfg';
import type { Listener } from '../foundation/EventDispatcher';
import { smartCall } from '../foundation/values';
import { guideSlot } from '../ui/services';
import { CameraGlue } from './CameraGlue';
import { SceneCamera } from './SceneCamera';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Seconds from page to page. */
const slideTime = 0.3;
/** The last page that can be reached while the first guide holds the player's hand. */
const lastGuidedPage = 1;
/** A glue counts as reached when the camera is off by less than this. */
const tolerance = 0.5;

/** Turns a scene into a strip of pages: the camera follows the finger and comes to rest on a glue. Sits on the camera's node. */
export class CameraSlider extends SceneNodeComponent {
  /** Tells which glue the camera has arrived at. */
  static readonly Event = { Focus: 'camera_focus' } as const;

  /** How far the camera can be dragged beyond the first and the last glue. */
  offsetLeft = -38;
  offsetRight = 38;

  private _camera!: SceneCamera;
  /** From left to right. */
  private readonly _glues: CameraGlue[] = [];
  private _target = -1;
  /** The one that was told last that the camera has arrived, until it moves on. */
  private _focused: CameraGlue | null = null;
  /** How far the camera has been dragged since it last set out or came to rest. */
  private _dragX = 0;
  private _sliding: Tween | null = null;

  override onInit(): void {
    this._camera = this.getComponent(SceneCamera)!;
  }

  protected override onEnabled(): void {
    this.node.onBubble(CameraGlue.Event.AddGlue, this._refreshGlue, this);
    this.node.onBubble(CameraGlue.Event.RemoveGlue, this._refreshGlue, this);
    this.node.onBubble(CameraGlue.Event.PosChanged, this._refreshGlue, this);
    this._slideToNearest();
  }

  protected override onDisabled(): void {
    this.node.offBubble(CameraGlue.Event.AddGlue, this._refreshGlue, this);
    this.node.offBubble(CameraGlue.Event.RemoveGlue, this._refreshGlue, this);
    this.node.offBubble(CameraGlue.Event.PosChanged, this._refreshGlue, this);
    this._stopSliding();
  }

  get camera(): SceneCamera {
    return this._camera;
  }

  /** The page that the camera rests on or slides to; -1 for none. */
  get curIndex(): number {
    return this._target;
  }

  get rangeLeft(): number {
    return this._glues[0]?.x ?? 0;
  }

  get rangeRight(): number {
    return this._glues.at(-1)?.x ?? 0;
  }

  slideHome(): void {
    this._slide(0, false);
  }

  slideNext(): void {
    this._slide(this._target + 1, true);
  }

  slidePrev(): void {
    this._slide(this._target - 1, true);
  }

  /** Calls back on arrival, or at once when the page is the current one; never when something else moves the camera first. */
  slideTo(index: number, callback?: Listener | null, caller?: unknown): void {
    this._slide(index, false, callback, caller);
  }

  /** Everything near the new place is there when this answers. */
  jumpTo(index: number): void {
    this._dragX = 0;
    const next = this._clampIndex(index);
    if (next === this._target || !this._glues.length) return;
    this._stopSliding();
    const left = this._glues[this._target];
    const glue = this._glues[next];
    this._target = next;
    this._camera.centerX = glue.x;
    this.scene.projector.invalidatePlaceholder(null, 0);
    this._focus(glue);
    left?.event(CameraGlue.Event.FocusChanged, [left, false]);
  }

  /** Moves the camera by so much; only the horizontal part counts. Beyond the ends it gives way but little. */
  drag(offX: number, _offY?: number): void {
    if (!this._glues.length) return;
    this._stopSliding();
    const { rangeLeft, rangeRight } = this;
    const before = this._camera.centerX;
    const isFree = before > rangeLeft && before < rangeRight;
    const step = isFree ? offX : (offX / stage.width) * this.offsetRight;
    const left = rangeLeft + this.offsetLeft;
    const right = rangeRight + this.offsetRight;
    const after = Math.max(left, Math.min(before + step, right));
    this._camera.centerX = after;
    this._dragX += after - before;
  }

  /** Goes on to the next glue in the direction of the drag when it is no further than `minDist`, else back. */
  endDrag(minDist: number): void {
    const from = this._camera.centerX;
    const found = this._dragX > 0 ? this._findRight(from) : this._findLeft(from);
    const isNear = found >= 0 && Math.abs(this._glues[found].x - from) <= minDist;
    this._slide(isNear ? found : this._target, true);
  }

  /** `forced` brings the camera back to the middle of its page, too. */
  private _slide(index: number, forced: boolean, callback?: Listener | null, caller?: unknown): void {
    const isGuided = guideSlot.use.checkIsGuiding(Cfg.GuideName?.Active);
    this._dragX = 0;
    if (!this._glues.length) return;
    const next = this._clampIndex(isGuided ? Math.min(index, lastGuidedPage) : index);
    const changed = next !== this._target;
    if (!changed && !forced) {
      smartCall(callback, caller);
      return;
    }
    const left = this._glues[this._target];
    const glue = this._glues[next];
    this._target = next;
    this._stopSliding();
    this._sliding = this.tweenTo(this._camera, { centerX: glue.x }, slideTime, ease.circOut, null, () => {
      this._sliding = null;
      // The way there may have been broken off by a finger, and only now be at its end.
      if (glue !== this._focused && this._glues[this._target] === glue) this._focus(glue);
      smartCall(callback, caller);
    });
    if (changed) this._leave(left);
  }

  private _stopSliding(): void {
    this._sliding = this.clearTween(this._sliding);
  }

  private _focus(glue: CameraGlue): void {
    this._focused = glue;
    glue.event(CameraGlue.Event.FocusChanged, [glue, true]);
    this.event(CameraSlider.Event.Focus, glue);
  }

  private _leave(glue: CameraGlue | undefined): void {
    this._focused = null;
    glue?.event(CameraGlue.Event.FocusChanged, [glue, false]);
  }

  private _slideToNearest(): void {
    this._slide(this._findRight(this._camera.centerX), false);
  }

  private _clampIndex(index: number): number {
    return Math.max(0, Math.min(index, this._glues.length - 1));
  }

  /** The first glue from there on, or the last of all; -1 when there is none. */
  private _findRight(x: number): number {
    const found = this._glues.findIndex((glue) => glue.x >= x - tolerance);
    return found < 0 ? this._glues.length - 1 : found;
  }

  private _findLeft(x: number): number {
    const found = this._glues.findLastIndex((glue) => glue.x <= x + tolerance);
    return found < 0 ? Math.min(0, this._glues.length - 1) : found;
  }

  /** A glue came, went or moved. */
  private _refreshGlue(glue: CameraGlue): void {
    if (!glue.enabled) {
      this._removeGlue(glue);
      return;
    }
    let index = this._glues.indexOf(glue);
    if (index < 0) index = this._insertGlue(glue);
    if (index === this._target || this._glues.length === 1) this._slideToNearest();
  }

  private _insertGlue(glue: CameraGlue): number {
    const { x } = glue;
    const after = this._glues.findIndex((one) => one.x > x);
    const index = after < 0 ? this._glues.length : after;
    this._glues.splice(index, 0, glue);
    // The camera stays with its page.
    if (index <= this._target) this._target += 1;
    return index;
  }

  private _removeGlue(glue: CameraGlue): void {
    const index = this._glues.indexOf(glue);
    if (index < 0) return;
    this._glues.splice(index, 1);
    if (index < this._target) this._target -= 1;
    else if (index === this._target) this._loseTarget(glue);
  }

  private _loseTarget(glue: CameraGlue): void {
    this._target = -1;
    this._leave(glue);
    // A listener may have chosen another page.
    if (this._target < 0) this._slideToNearest();
  }
}
