import { Event as StageEvent } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { _Math } from '../foundation/_Math';
import type { EventDispatcher } from '../foundation/EventDispatcher';
import { Point } from '../foundation/geometry';
import { TimeUtil } from '../foundation/TimeUtil';
import { SceneNodeComponent } from './SceneNodeComponent';

/**
 * Turns what one finger does on its node into gestures. The press must hit the node; the finger may leave it afterwards.
 * Further fingers are ignored until it is lifted.
 */
export class TouchInput extends SceneNodeComponent {
  /** Each brings the input first. */
  static readonly Event = {
    TouchDown: 'touch_down',
    /** The last event of every touch. */
    TouchUp: 'touch_up',
    /** A tap. */
    Touch: 'touch',
    BeginDrag: 'begin_drag',
    /** With the way since the last move, in stage units. */
    Drag: 'drag',
    /** With the place of the press. */
    EndDrag: 'end_drag',
    /** A quick swipe, with its whole way. It comes in place of `EndDrag`, if anybody listens to it on the input itself. */
    Slide: 'slide',
  } as const;

  static readonly State = { Nil: 0, MouseDown: 1, Drag: 2 } as const;

  /** What tells the gestures apart, for all inputs: seconds, stage units, and stage units a second. */
  static readonly Setting = {
    clickSensitiveDur: 0.5,
    clickSensitiveDist: 15,
    dragSensitiveDur: 0.2,
    slideSensitiveDur: 0.08,
    slideSensitiveSpeed: 400,
  };

  /** Seconds that a frame counts at most while a finger rests: a slow one says nothing about the finger. */
  private static readonly _longestFrame = 0.04;

  /** Those that follow a finger. */
  private static readonly _busy = new Set<TouchInput>();

  /**
   * Seconds for which a finger has to rest here before this input follows it. Until then what lies behind follows it, too: a
   * finger that moves on earlier turns the page, wherever it began. A tap is told when it is over.
   */
  restTime = 0;

  private _dispatcher: EventDispatcher = this;
  /** Runs while the finger rests. */
  private _restTimer: number | null = null;
  private _rested = 0;
  private _state: number = TouchInput.State.Nil;
  private _touchID: number | null = null;
  private readonly _last = new Point();
  private readonly _down = new Point();
  private _downTime = 0;
  /** Whether the finger has been farther away than one that only trembles. */
  private _hasLeft = false;

  override onInit(dispatcher?: EventDispatcher | null): void {
    this.eventDispatcher = dispatcher;
  }

  protected override onEnabled(): void {
    this._state = TouchInput.State.Nil;
    stage.on(StageEvent.MOUSE_MOVE, this, this._handleMove);
    stage.on(StageEvent.MOUSE_OUT, this, this._handleUp);
    stage.on(StageEvent.MOUSE_UP, this, this._handleUp);
    this.node.sprite.on(StageEvent.MOUSE_DOWN, this, this._handleDown);
  }

  protected override onDisabled(): void {
    stage.off(StageEvent.MOUSE_MOVE, this, this._handleMove);
    stage.off(StageEvent.MOUSE_OUT, this, this._handleUp);
    stage.off(StageEvent.MOUSE_UP, this, this._handleUp);
    this.node.sprite.off(StageEvent.MOUSE_DOWN, this, this._handleDown);
    this._handleUp();
  }

  /** The dispatcher is bare afterwards, whoever it is. */
  protected override onDispose(): void {
    this._dispatcher.offAll();
  }

  /** Who sends the gestures; the input itself when there is nobody else. */
  get eventDispatcher(): EventDispatcher {
    return this._dispatcher;
  }

  set eventDispatcher(dispatcher: EventDispatcher | null | undefined) {
    this._dispatcher = dispatcher ?? this;
  }

  get mouseStageX(): number {
    return stage.mouse.x;
  }

  get mouseStageY(): number {
    return stage.mouse.y;
  }

  get mouseSceneX(): number {
    return this.scene.stage2sceneX(stage.mouse.x);
  }

  get mouseSceneY(): number {
    return this.scene.stage2sceneY(stage.mouse.y);
  }

  stage2sceneX(x: number): number {
    return this.scene.stage2sceneX(x);
  }

  stage2sceneY(y: number): number {
    return this.scene.stage2sceneY(y);
  }

  scene2stageX(x: number): number {
    return this.scene.scene2stageX(x);
  }

  scene2stageY(y: number): number {
    return this.scene.scene2stageY(y);
  }

  private _handleDown(event: StageEvent): void {
    if (this._touchID !== null) return;
    this._touchID = event.touchId;
    TouchInput._busy.add(this);
    this._last.setTo(event.stageX, event.stageY);
    this._down.setTo(event.stageX, event.stageY);
    this._downTime = TimeUtil.seconds;
    this._hasLeft = false;
    if (this.restTime > 0) {
      this._rested = 0;
      this._restTimer = this.addFrameTimer(-1, this._countRest);
      return;
    }
    // Who stands in front of a scene keeps the press from the scene's own input.
    event.stopPropagation();
    this._begin();
  }

  private _countRest(): void {
    this._rested += Math.min(TimeUtil.elapsed, TouchInput._longestFrame);
    if (this._rested >= this.restTime) this._begin();
  }

  private _begin(): void {
    if (this._restTimer) this._takeOver();
    this._state = TouchInput.State.MouseDown;
    this._dispatcher.event(TouchInput.Event.TouchDown, this);
  }

  /** From now on the finger is ours alone. */
  private _takeOver(): void {
    this._restTimer = this.clearTimer(this._restTimer);
    for (const other of TouchInput._busy) if (other !== this && other._touchID === this._touchID) other._lose();
  }

  /** The finger belongs to another input: this was no tap. */
  private _lose(): void {
    const isKnown = !this._restTimer;
    const dragged = this._state === TouchInput.State.Drag;
    this._forget();
    if (dragged) this._dispatcher.event(TouchInput.Event.EndDrag, [this, this._down.x, this._down.y]);
    if (isKnown) this._dispatcher.event(TouchInput.Event.TouchUp, this);
  }

  private _forget(): void {
    this._restTimer = this.clearTimer(this._restTimer);
    this._touchID = null;
    this._state = TouchInput.State.Nil;
    TouchInput._busy.delete(this);
  }

  private _handleMove(event: StageEvent): void {
    if (this._touchID === null || event.touchId !== this._touchID) return;
    const dx = event.stageX - this._last.x;
    const dy = event.stageY - this._last.y;
    this._last.setTo(event.stageX, event.stageY);
    this._hasLeft ||= this._isFar();
    if (this._restTimer) {
      if (this._hasLeft) this._forget();
      return;
    }
    if (this._state !== TouchInput.State.Drag) {
      if (!this._isDrag()) return;
      this._state = TouchInput.State.Drag;
      this._dispatcher.event(TouchInput.Event.BeginDrag, this);
    }
    // A listener may have ended the touch.
    if (this._state === TouchInput.State.Drag) this._dispatcher.event(TouchInput.Event.Drag, [this, dx, dy]);
  }

  /** Without an event the touch ends where it was last seen. */
  private _handleUp(event?: StageEvent): void {
    if (this._touchID === null || (event && event.touchId !== this._touchID)) return;
    if (event?.type === StageEvent.MOUSE_UP) this._last.setTo(event.stageX, event.stageY);
    if (this._restTimer) {
      if (event?.type !== StageEvent.MOUSE_UP || this._isFar()) {
        this._forget();
        return;
      }
      this._begin();
    }
    const dragged = this._state === TouchInput.State.Drag;
    this._forget();

    const { _down: down, _last: last } = this;
    const slides = this.hasListener(TouchInput.Event.Slide) && this._isSlide();
    if (slides) this._dispatcher.event(TouchInput.Event.Slide, [this, last.x - down.x, last.y - down.y]);
    else if (dragged) this._dispatcher.event(TouchInput.Event.EndDrag, [this, down.x, down.y]);
    else if (this._isTap()) this._dispatcher.event(TouchInput.Event.Touch, this);
    this._dispatcher.event(TouchInput.Event.TouchUp, this);
    // A drag that ends over a button doesn't click it. A slow tap does, though no thumb holds still.
    if (slides || (dragged && this._hasLeft)) event?.stopSequencePropagation();
  }

  private get _pressTime(): number {
    return TimeUtil.seconds - this._downTime;
  }

  private get _distanceSqr(): number {
    return _Math.distance_sqr(this._down.x, this._down.y, this._last.x, this._last.y);
  }

  private _isFar(): boolean {
    return this._distanceSqr > TouchInput.Setting.clickSensitiveDist ** 2;
  }

  private _isTap(): boolean {
    return this._pressTime <= TouchInput.Setting.clickSensitiveDur && !this._isFar();
  }

  private _isDrag(): boolean {
    return this._pressTime > TouchInput.Setting.dragSensitiveDur || this._isFar();
  }

  private _isSlide(): boolean {
    const { slideSensitiveDur, slideSensitiveSpeed } = TouchInput.Setting;
    const time = this._pressTime;
    return time <= slideSensitiveDur && this._isFar() && Math.sqrt(this._distanceSqr) >= slideSensitiveSpeed * time;
  }
}
