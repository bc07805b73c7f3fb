import { type Mover, setMoving, setResting } from '../../../engine/time/motion';
import { _Math } from '../../../foundation/_Math';
import { frameClock } from '../../../foundation/FrameClock';
import { AnimMgr } from '../../../walkers/AnimMgr';
import type { Avatar } from '../../../walkers/Avatar';
import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';

/** Where somebody walks to, as it is seen on the screen. */
export const Dir = { None: 0, Left: 1, Right: 2, Up: 3, Down: 4 } as const;
export type Dir = (typeof Dir)[keyof typeof Dir];

/** Speed at which the figures' steps cover the ground as they are drawn. */
const stepSpeed = 60;
/** Whom nobody sees takes the steps of so many milliseconds at once, and more of them where the camera isn't even near. */
const stride = { hidden: 100, far: 500 };
/** For whoever would never arrive. */
export const usualSpeed = 100;

/** Walks straight to a place. */
export class CustomerMoveLogic extends CustomerLogic implements Mover {
  static readonly Dir = Dir;

  private _destination!: CustomerRoadNode;
  private _speed = 0;
  private readonly _start = new CustomerRoadNode();
  /** By the frame clock. */
  private _startTime = 0;
  private _arrivalTime = 0;
  private _lastStepTime = 0;

  override get name(): string {
    return 'move';
  }

  override onReset(destination: CustomerRoadNode, speed: number): void {
    this._destination = destination;
    this._speed = speed > 0 && Number.isFinite(speed) ? speed : usualSpeed;
  }

  protected override onExecute(): void {
    const { customer, _destination: destination, _speed: speed } = this;
    const { x, y } = destination;
    const distance = _Math.distance(customer.x, customer.y, x, y);
    if (distance === 0) {
      this._arrive();
      return;
    }
    const direction = directionOf(x - customer.x, y - customer.y);
    this._startWalking(direction);
    const seconds = distance / speed;
    customer.event(CustomerLogic.LogicEvents.Move, [speed, direction, destination, seconds]);
    customer.location.copyTo(this._start);
    this._startTime = this._lastStepTime = frameClock.now;
    this._arrivalTime = this._startTime + seconds * 1000;
    setMoving(this);
  }

  /** The next move goes on in the same frame, and the feet with it. */
  protected override onComplete(): void {
    setResting(this);
    this.customer.avatar.stopAct(false);
  }

  _move(): void {
    const { now } = frameClock;
    const { customer, _start: from, _destination: to, _startTime: start, _arrivalTime: end } = this;
    if (now >= end) {
      this._arrive();
      return;
    }
    if (now - this._lastStepTime < strideOf(customer.avatar)) return;
    this._lastStepTime = now;
    const done = (now - start) / (end - start);
    const between = (a: number, b: number) => a + (b - a) * done;
    customer.setPlace(between(from.x, to.x), between(from.y, to.y), between(from.u, to.u), between(from.v, to.v));
  }

  private _startWalking(direction: Dir): void {
    const { avatar } = this.customer;
    const rate = this._speed / stepSpeed / Math.abs(avatar.scaleX);
    if (direction === Dir.Left) avatar.scaleX = -1;
    else if (direction === Dir.Right) avatar.scaleX = 1;
    avatar.playAct(direction === Dir.Up ? AnimMgr.walk_b : AnimMgr.walk, -1, rate);
  }

  private _arrive(): void {
    const { customer, _destination: destination } = this;
    customer.setPlace(destination.x, destination.y, destination.u, destination.v);
    customer.roadFlag = destination.flag;
    this.complete(true, destination);
  }
}

function strideOf({ isSeen, sceneNpc }: Avatar): number {
  if (isSeen) return 0;
  return sceneNpc ? stride.hidden : stride.far;
}

function directionOf(dx: number, dy: number): Dir {
  if (Math.abs(dx) >= Math.abs(dy)) return dx < 0 ? Dir.Left : Dir.Right;
  return dy < 0 ? Dir.Up : Dir.Down;
}
