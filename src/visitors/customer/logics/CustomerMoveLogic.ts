import { Tween } from '../../../engine/time/Tween';
import { _Math } from '../../../foundation/_Math';
import { frameClock } from '../../../foundation/FrameClock';
import { Handler } from '../../../foundation/Handler';
import { AnimMgr } from '../../../walkers/AnimMgr';
import type { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';

/** Where somebody walks to, as it is seen on the screen. */
export const Dir = { None: 0, Left: 1, Right: 2, Up: 3, Down: 4 } as const;
export type Dir = (typeof Dir)[keyof typeof Dir];

/** Speed at which the figures' steps cover the ground as they are drawn. */
const stepSpeed = 60;
/** Whom nobody sees takes the steps of so many frames at once, and not all in the same one. */
const unseenFrames = 6;
/** For whoever would never arrive. */
export const usualSpeed = 100;

/** Walks straight to a place. */
export class CustomerMoveLogic extends CustomerLogic {
  static readonly Dir = Dir;

  private _destination!: CustomerRoadNode;
  private _speed = 0;
  private _tween: Tween | null = null;
  private readonly _start = { x: 0, y: 0, u: 0, v: 0 };
  /** How much of the way is done, from 0 to 1. */
  private readonly _way = { done: 0 };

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
    Object.assign(this._start, { x: customer.x, y: customer.y, u: customer.u, v: customer.v });
    this._way.done = 0;
    const done = Handler.create(this, this._arrive);
    this._tween = Tween.to(this._way, { done: 1 }, seconds * 1000, { step: this._step, done });
  }

  /** The next move goes on in the same frame, and the feet with it. */
  protected override onComplete(): void {
    this._tween?.clear();
    this._tween = null;
    this.customer.avatar.stopAct(false);
  }

  private _startWalking(direction: Dir): void {
    const { avatar } = this.customer;
    const rate = this._speed / stepSpeed / Math.abs(avatar.scaleX);
    if (direction === Dir.Left) avatar.scaleX = -1;
    else if (direction === Dir.Right) avatar.scaleX = 1;
    avatar.playAct(direction === Dir.Up ? AnimMgr.walk_b : AnimMgr.walk, -1, rate);
  }

  private readonly _step = (): void => {
    const { customer, _start: from, _destination: to } = this;
    const { done } = this._way;
    if (!customer.avatar.isSeen && (frameClock.frame + customer.npc.globalID) % unseenFrames) return;
    const between = (start: number, end: number) => start + (end - start) * done;
    customer.setPlace(between(from.x, to.x), between(from.y, to.y), between(from.u, to.u), between(from.v, to.v));
  };

  private _arrive(): void {
    const { customer, _destination: destination } = this;
    customer.setPlace(destination.x, destination.y, destination.u, destination.v);
    customer.roadFlag = destination.flag;
    this.complete(true, destination);
  }
}

function directionOf(dx: number, dy: number): Dir {
  if (Math.abs(dx) >= Math.abs(dy)) return dx < 0 ? Dir.Left : Dir.Right;
  return dy < 0 ? Dir.Up : Dir.Down;
}
