/*
 * Keeps a child beside its parent by answering the events that the parent's logics send: a move
 * with a move, a watch with a watch, a cheer with a cheer. Each answer replaces the inner logic
 * before it, so no two of them run side by side. Once the parent's npc is destroyed, the child
 * drops its listeners, walks to the road's entry and has its own npc destroyed there. Nothing in
 * here completes the logic by itself.
 */
import type { RangePar } from '../../../../world/tables/types';
import { _Math } from '../../../foundation/_Math';
import { SMPar } from '../../../foundation/SMPar';
import { Npc } from '../../../walkers/Npc';
import type { CustomerRoad } from '../../../walkers/roads/CustomerRoad';
import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import type { Customer } from '../Customer';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerCrazyLogic } from './CustomerCrazyLogic';
import { CustomerHappyLogic } from './CustomerHappyLogic';
import { Dir } from './CustomerMoveLogic';
import { CustomerMoveToLogic } from './CustomerMoveToLogic';
import { CustomerViewLogic } from './CustomerViewLogic';

/** Seconds in which a child at least tries to catch up. */
const shortestWalk = 0.1;
/** How far from the middle of the road the ground is still free of fences and flowers. */
const roadSide = 60;

/** Stays behind a parent and does what that does. Without the parent the child goes home. */
export class CustomerFollowLogic extends CustomerLogic {
  private readonly _place = new CustomerRoadNode();
  private _parent: Customer | null = null;
  private _mainRoad: CustomerRoad | null = null;
  private _pars!: SMPar;
  private _uOffset = 0;
  private _vOffset = 0;
  private _radius = 0;
  private _inner: CustomerLogic | null = null;

  /** The offsets are the child's own place beside its parent; within the radius it is another one at each move. */
  override onReset(
    parent: Customer,
    pars: { speed: RangePar },
    uOffset: number,
    vOffset: number,
    radius: number,
  ): void {
    this._parent = parent;
    // The road at the time of the reset counts as the main road, to which `_returnToRoad` and
    // `onComplete` bring the child back.
    this._mainRoad = this.customer.road;
    this._pars = SMPar.wrap(pars);
    this._uOffset = uOffset;
    this._vOffset = vOffset;
    this._radius = radius;
    const { HappyEvent, ViewEvent, Crazy, Move, EnterForkRoad, ExistForkRoad } = CustomerLogic.LogicEvents;
    // All listeners are registered with this logic as the caller, on two emitters, the npc and the
    // parent, which is why `_leaveParent` has to clear both.
    parent.npc.on(Npc.Event.Destroy, this, this._goHome);
    parent
      .on(HappyEvent, this, this._cheer)
      .on(ViewEvent, this, this._watch)
      .on(Crazy, this, this._rush)
      .on(Move, this, this._follow)
      .on(EnterForkRoad, this, this._changeRoad)
      .on(ExistForkRoad, this, this._returnToRoad);
  }

  protected override onDestroy(): void {
    this._leaveParent();
    this._mainRoad = null;
    this._pars = SMPar.unwrap(this._pars) as never;
  }

  protected override onExecute(): void {
    if (!this._parent) return;
    const { x, y, u, v } = this._placeBeside(this._parent.location, Dir.None);
    // At the start the child is put in its place without walking; only later moves of the parent
    // make it walk.
    Object.assign(this.customer, { x, y, u, v });
  }

  protected override onComplete(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    if (this._mainRoad) this.customer.road = this._mainRoad;
  }

  private _leaveParent(): void {
    this._parent?.npc.offAllCaller(this);
    this._parent?.offAllCaller(this);
    this._parent = null;
  }

  /**
   * Returns the shared `_place`, which the next call overwrites. Callers use it at once, and
   * CustomerMoveToLogic copies u and v out of it.
   */
  private _placeBeside(target: CustomerRoadNode, direction: Dir): CustomerRoadNode {
    const { road, roadFlag } = this.customer;
    const { _place: place, _radius: radius } = this;
    const isAhead = direction === Dir.Left || direction === Dir.Up;
    // The offset changes its sign with the direction: with a target at 500, an offset of 40 and a
    // radius of 0, Left and Up give 540, the others and None 460. A radius of 10 spreads that by
    // up to 10 to both sides.
    const u = target.u + (isAhead ? this._uOffset : -this._uOffset) + _Math.random_range(-radius, radius);
    place.u = _Math.clamp(0, road.mileage, u);
    const v = target.v + this._vOffset + _Math.random_range(-radius, radius);
    place.v = _Math.clamp(-roadSide, roadSide, v);
    place.flag = roadFlag;
    // Where the road can't place the point, the child goes to the parent's own spot instead.
    if (!road.roadToScene(place)) target.copyTo(place);
    return place;
  }

  /**
   * Starts the logic without a callback: when it ends, the child stays as it is until the parent's
   * next event.
   */
  private _do(logic: CustomerLogic): void {
    this._inner = CustomerLogic.gabage(this._inner);
    this._inner = logic;
    logic.execute();
  }

  /** So fast that both arrive together. */
  private _follow(_speed: number, direction: Dir, destination: CustomerRoadNode, duration: number): void {
    const { customer } = this;
    const place = this._placeBeside(destination, direction);
    // A way of 120 in 2 seconds gives a speed of 60. The lower bound of 0.1 keeps a duration of 0
    // from dividing by zero, and a speed of 0, for a child already in place, is replaced in
    // CustomerMoveLogic.
    const speed = _Math.distance(customer.x, customer.y, place.x, place.y) / Math.max(shortestWalk, duration);
    this._do(CustomerLogic.create(CustomerMoveToLogic, customer, place, speed));
  }

  private _cheer(duration: number): void {
    this._do(CustomerLogic.create(CustomerHappyLogic, this.customer, duration));
  }

  private _watch(duration: number): void {
    // The 0 is the chance of a cheer of its own; the child cheers when the parent's HappyEvent
    // tells it to.
    this._do(CustomerLogic.create(CustomerViewLogic, this.customer, duration, 0));
  }

  private _rush(leftX: number, rightX: number, speed: number, happyDuration: number): void {
    this._do(CustomerLogic.create(CustomerCrazyLogic, this.customer, leftX, rightX, speed, happyDuration));
  }

  private _changeRoad(road: CustomerRoad): void {
    this.customer.road = road;
    // A u from the old road means nothing on the new one. The parent's u already belongs to the
    // new road here, because CustomerEnterForkRoadLogic sets it before it sends either event.
    this.customer.u = this._parent!.u;
  }

  private _returnToRoad(): void {
    this._changeRoad(this._mainRoad!);
  }

  private _goHome(): void {
    const { customer } = this;
    this._inner = CustomerLogic.gabage(this._inner);
    this._leaveParent();
    const entry = new CustomerRoadNode();
    // Without an entry for this v there is nowhere to walk to, so the npc goes at once.
    if (!customer.road.entry(customer.v, entry)) {
      Npc.destroy(customer.npc);
      return;
    }
    this._inner = CustomerLogic.create(CustomerMoveToLogic, customer, entry, this._pars.rangePar('speed'));
    this._inner.execute(() => Npc.destroy(customer.npc));
  }
}
