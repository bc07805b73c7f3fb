import type { ScrollDef } from '../../world/format/screen';
import { type Mover, setMoving, setResting } from '../engine/time/motion';
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { Point } from '../foundation/geometry';
import type { GComponent } from './GComponent';
import { press } from './press';
import { ScrollAxis } from './ScrollAxis';

/** How far a thumb moves before it drags; less is a click. */
const dragStart = 12;
const glideSeconds = 0.35;
const snapSeconds = 0.4;

const point = new Point();

/** Views that the thumb has pressed and may yet drag. One of them takes the drag, the others give up. */
const waiting = new Set<ScrollView>();

/** The scrolling of a component or list. Positions are clamped to the content. */
export class ScrollView extends EventDispatcher implements Mover {
  static readonly SCROLL = 'scroll';
  static readonly SCROLL_END = 'scrollEnd';

  /** Whether a thumb can drag it; scrolling by code always works. */
  dragEnabled: boolean;
  /** How far one can pull beyond the ends, as a fraction of the view. */
  pull: number;
  /** Speed kept after 1/60 s of free motion. */
  deceleration = 0.96;
  /** Where snapping rests next to a place; lists put their cells here. */
  snapToItem: ((place: number) => number) | null = null;

  private readonly _x = new ScrollAxis();
  private readonly _y = new ScrollAxis();
  private readonly _snap: 'item' | 'page' | undefined;
  private readonly _across: boolean;
  private readonly _down: boolean;
  private _stale = false;
  private _dragged = false;
  private _touch = -1;
  /** Where the thumb was, and where the view stood, when the drag began. */
  private readonly _thumb = new Point();
  private readonly _start = new Point();
  private readonly _last = new Point();

  constructor(
    private readonly _owner: GComponent,
    def: ScrollDef,
  ) {
    super();
    this.dragEnabled = def.drag ?? true;
    this.pull = def.pull ?? 0.3;
    this._snap = def.snap;
    this._across = def.direction !== 'vertical';
    this._down = def.direction !== 'horizontal';
    _owner.displayObject.on(Event.MOUSE_DOWN, this, this._pressed);
    if (this._down) _owner.displayObject.on(Event.MOUSE_WHEEL, this, this._wheelTurned);
    this._viewResized();
  }

  get posX(): number {
    this._measure();
    return this._x.clamp(this._x.place);
  }

  set posX(x: number) {
    this._goTo(this._x, x, false);
  }

  get posY(): number {
    this._measure();
    return this._y.clamp(this._y.place);
  }

  set posY(y: number) {
    this.setPosY(y);
  }

  setPosY(value: number, animated = false): void {
    this._goTo(this._y, value, animated);
  }

  get contentHeight(): number {
    this._measure();
    return this._y.content;
  }

  get viewWidth(): number {
    return this._owner.width;
  }

  get viewHeight(): number {
    return this._owner.height;
  }

  get dragged(): boolean {
    return this._dragged;
  }

  get moving(): boolean {
    return this._dragged || this._x.moving || this._y.moving;
  }

  /** Brings a rectangle of the content into view. */
  _show(left: number, top: number, width: number, height: number, animated: boolean, atTop: boolean): void {
    this._measure();
    const reach = (axis: ScrollAxis, from: number, size: number) => {
      if (atTop || from < axis.place || size > axis.view) return from;
      return Math.max(axis.place, from + size - axis.view);
    };
    if (this._across) this._goTo(this._x, reach(this._x, left, width), animated);
    if (this._down) this._goTo(this._y, reach(this._y, top, height), animated);
  }

  /** A child changed. Measuring waits until somebody asks, unless the view may now stand beyond the end. */
  _contentChanged(): void {
    this._stale = true;
    if (this._x.place > 0 || this._y.place > 0) this._measure();
  }

  _viewResized(): void {
    this._x.view = this._owner.width;
    this._y.view = this._owner.height;
    this._contentChanged();
  }

  /** The content grew by that much before what is in view. */
  _shiftContent(x: number, y: number): void {
    this._x.shift(x);
    this._y.shift(y);
    this._start.setTo(this._start.x + x, this._start.y + y);
    this._last.setTo(this._last.x + x, this._last.y + y);
    this._placeContainer();
  }

  _move(seconds: number): void {
    if (this._dragged) {
      this._feelSpeed(seconds);
      return;
    }
    const movedX = this._x.step(seconds, this.deceleration, this.pull * this._x.view);
    const movedY = this._y.step(seconds, this.deceleration, this.pull * this._y.view);
    if (movedX || movedY) this._moved();
    else {
      setResting(this);
      this.event(ScrollView.SCROLL_END);
    }
  }

  _dispose(): void {
    this._letGo();
    setResting(this);
    this.offAll();
  }

  private _goTo(axis: ScrollAxis, place: number, animated: boolean): void {
    this._measure();
    const from = axis.place;
    axis.goTo(place, animated ? glideSeconds : 0);
    if (axis.moving) setMoving(this);
    else if (axis.place !== from) this._moved();
  }

  private _moved(): void {
    this._placeContainer();
    this._owner._scrolled();
    this.event(ScrollView.SCROLL);
  }

  private _placeContainer(): void {
    this._owner.container.pos(-this._x.place, -this._y.place);
  }

  private _measure(): void {
    if (!this._stale) return;
    this._stale = false;
    this._owner._measureContent(point);
    this._x.content = point.x;
    this._y.content = point.y;
    if (this.moving) return;
    const x = this._x.clamp(this._x.place);
    const y = this._y.clamp(this._y.place);
    if (x === this._x.place && y === this._y.place) return;
    this._x.place = x;
    this._y.place = y;
    this._moved();
  }

  private _wheelTurned(event: Event): void {
    this._measure();
    if (!this.dragEnabled || this._dragged || !this._y.limit) return;
    event.stopPropagation();
    this.posY += event.wheel;
  }

  private _pressed(event: Event): void {
    if (!this.dragEnabled || this._touch >= 0) return;
    this._measure();
    if (!(this._across && this._x.limit) && !(this._down && this._y.limit)) return;
    this._touch = event.touchId;
    this._owner.globalToLocal(event.stageX, event.stageY, this._thumb);
    waiting.add(this);
    stage.on(Event.MOUSE_MOVE, this, this._thumbMoved);
    stage.on(Event.ANY_RELEASE, this, this._released);
    stage.on(Event.MOUSE_OUT, this, this._released);
    // A thumb on a moving list stops it, and presses nothing in it.
    if (this._x.moving || this._y.moving) this._take();
  }

  private _thumbMoved(event: Event): void {
    if (event.touchId !== this._touch) return;
    this._owner.globalToLocal(event.stageX, event.stageY, point);
    const x = this._across ? point.x - this._thumb.x : 0;
    const y = this._down ? point.y - this._thumb.y : 0;
    if (!this._dragged) {
      const way = Math.max(Math.abs(x), Math.abs(y));
      const beside = Math.max(Math.abs(point.x - this._thumb.x), Math.abs(point.y - this._thumb.y));
      if (way < dragStart || way < beside) return;
      // The view starts from under the thumb: no leap over the way that made it a drag.
      this._thumb.setTo(point.x, point.y);
      this._take();
      return;
    }
    if (this._x.limit) this._x.drag(this._start.x - x, this.pull * this._x.view);
    if (this._y.limit) this._y.drag(this._start.y - y, this.pull * this._y.view);
    this._moved();
  }

  /** The thumb now drags this view and nothing else. */
  private _take(): void {
    this._dragged = true;
    this._x.halt();
    this._y.halt();
    this._start.setTo(this._x.place, this._y.place);
    this._last.setTo(this._x.place, this._y.place);
    press.letGo?.();
    for (const other of waiting) if (other !== this) other._letGo();
    setMoving(this);
  }

  private _released(event: Event): void {
    if (event.touchId !== this._touch) return;
    const dragged = this._dragged;
    this._letGo();
    if (!dragged) return;
    if (event.type === Event.ANY_RELEASE) press.cancelClick();
    if (this._snap) {
      this._snapTo(this._x, this._across);
      this._snapTo(this._y, this._down);
    }
  }

  private _letGo(): void {
    if (this._touch < 0) return;
    this._touch = -1;
    this._dragged = false;
    waiting.delete(this);
    stage.off(Event.MOUSE_MOVE, this, this._thumbMoved);
    stage.off(Event.ANY_RELEASE, this, this._released);
    stage.off(Event.MOUSE_OUT, this, this._released);
  }

  private _snapTo(axis: ScrollAxis, used: boolean): void {
    if (!used) return;
    const target = axis.target(this.deceleration);
    const page = Math.round(target / axis.view) * axis.view;
    axis.goTo(this._snap === 'item' && this.snapToItem ? this.snapToItem(target) : page, snapSeconds);
  }

  /** Speed of the thumb, smoothed over a few frames; a thumb that rests before it lifts throws nothing. */
  private _feelSpeed(seconds: number): void {
    if (!(seconds > 0)) return;
    this._x.speed = (this._x.speed + (this._x.place - this._last.x) / seconds) / 2;
    this._y.speed = (this._y.speed + (this._y.place - this._last.y) / seconds) / 2;
    this._last.setTo(this._x.place, this._y.place);
  }
}
