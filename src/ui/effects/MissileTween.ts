import { _Math } from '../../foundation/_Math';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { Vec2 } from '../../foundation/Vec2';
import { EffectTween } from './EffectTween';

/** Where something that was thrown is on its curve. Seconds and stage units. */
export interface Flight {
  readonly startTime: number;
  readonly dur: number;
  readonly fromX: number;
  readonly fromY: number;
  readonly toX: number;
  readonly toY: number;
  readonly v0x: number;
  readonly v0y: number;
  readonly ax: number;
  readonly ay: number;
  x: number;
  y: number;
  /** How far the latest refresh has carried it. */
  dX: number;
  dY: number;
  vx: number;
  vy: number;
  /** 0 to 1. */
  r: number;
  complete: boolean;
}

interface Target {
  x: number;
  y: number;
  rotation: number;
}

type Place<T> = (target: T, x: number, y: number, local: boolean) => void;
type Turn<T> = (target: T, degrees: number) => void;

/** Throws something to a point: it leaves at an angle and bends back onto the point. */
export class MissileTween<T extends Target = Target> extends EffectTween {
  private _timer: number | null = null;
  private _place: Place<T> = setPlace;
  private _turn: Turn<T> = setRotation;

  private constructor(
    private _handle: Flight | null,
    private readonly _target: T,
    private readonly _orient: boolean,
    private readonly _local: boolean,
  ) {
    super();
    this._timer = TimerServer.me.frame(-1, this, this._fly);
  }

  /**
   * A flight that begins now. It starts `angle` degrees off the straight line, to the other side when it goes left, and
   * comes as fast as if it flew straight at `factor` times its speed. Without a way or a speed it is over at once.
   */
  static createHandle(
    fromX: number,
    fromY: number,
    toX: number,
    toY: number,
    angle: number,
    speed: number,
    factor: number,
  ): Flight {
    const straight = new Vec2(toX - fromX, toY - fromY);
    const distance = Math.hypot(straight.x, straight.y);
    const flies = distance > 0 && speed > 0 && factor > 0;
    const dur = flies ? distance / speed / factor : 0;
    const start = _Math.catesianRotate(straight, fromX <= toX ? angle : -angle);
    const v0x = flies ? (start.x / distance) * speed : 0;
    const v0y = flies ? (start.y / distance) * speed : 0;
    const ax = flies ? (2 * (straight.x - v0x * dur)) / dur ** 2 : 0;
    const ay = flies ? (2 * (straight.y - v0y * dur)) / dur ** 2 : 0;
    const way = { startTime: TimeUtil.seconds, dur, fromX, fromY, toX, toY, v0x, v0y, ax, ay };
    return { ...way, x: fromX, y: fromY, dX: 0, dY: 0, vx: v0x, vy: v0y, r: 0, complete: false };
  }

  /** Moves the flight to the present time; answers whether it has arrived. */
  static refreshHandle(handle: Flight | null | undefined): boolean {
    if (!handle) return true;
    const { x: oldX, y: oldY, dur, v0x, v0y, ax, ay } = handle;
    const t = TimeUtil.seconds - handle.startTime;
    handle.complete = !(t < dur);
    const flown = handle.complete ? dur : t;
    handle.x = handle.complete ? handle.toX : handle.fromX + v0x * t + 0.5 * ax * t * t;
    handle.y = handle.complete ? handle.toY : handle.fromY + v0y * t + 0.5 * ay * t * t;
    handle.vx = v0x + ax * flown;
    handle.vy = v0y + ay * flown;
    handle.r = handle.complete ? 1 : t / dur;
    handle.dX = handle.x - oldX;
    handle.dY = handle.y - oldY;
    return handle.complete;
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static gabageHandle(_handle: Flight | null | undefined): null {
    return null;
  }

  /** `orient` turns the target along its way; `local` adds the way to wherever the target is meanwhile. */
  static missle<T extends Target>(
    target: T,
    fromX: number,
    fromY: number,
    toX: number,
    toY: number,
    angle: number,
    speed: number,
    factor: number,
    orient = false,
    local = false,
  ): MissileTween<T> {
    const handle = MissileTween.createHandle(fromX, fromY, toX, toY, angle, speed, factor);
    return new MissileTween(handle, target, orient, local);
  }

  /** The target stays where it is. Answers null, so that its owner clears the field in the same statement. */
  static destroy<T extends Target>(tween: MissileTween<T> | null | undefined, notify = true): null {
    if (tween?._handle) {
      tween._timer = TimerServer.me.destroy(tween._timer);
      tween._handle = MissileTween.gabageHandle(tween._handle);
      tween._tellComplete(notify);
    }
    return null;
  }

  get complete(): boolean {
    return this._handle?.complete ?? true;
  }

  /** Placing the target by other means than its x and y. */
  setPosCallback(place: Place<T>): void {
    this._place = place;
  }

  setRotCallback(turn: Turn<T>): void {
    this._turn = turn;
  }

  private _fly(): void {
    const handle = this._handle!;
    const arrived = MissileTween.refreshHandle(handle);
    if (this._local) this._place(this._target, handle.dX, handle.dY, true);
    else this._place(this._target, handle.x, handle.y, false);
    if (this._orient && (handle.vx || handle.vy)) {
      this._turn(this._target, _Math.cartesian2polarAngle(handle.vx, handle.vy));
    }
    if (!arrived) return;
    this._timer = TimerServer.me.destroy(this._timer);
    this._tellComplete();
  }
}

function setPlace(target: Target, x: number, y: number, local: boolean): void {
  target.x = local ? target.x + x : x;
  target.y = local ? target.y + y : y;
}

function setRotation(target: Target, degrees: number): void {
  target.rotation = degrees;
}
