/*
 * Moves a customer along the road point by point and draws at each step whether it is curious. A
 * curious one takes a fork road if there is one here, or else may stop at places to watch from;
 * the others ask the road for plain nodes only. `_step` starts a walk or a fork, `_handleStep`
 * chooses between watching and the next step, and the loop ends when the road has no further
 * point.
 */
import { _Math } from '../../../foundation/_Math';
import type { SMPar } from '../../../foundation/SMPar';
import type { ForkRoad, RoadSegment } from '../../../walkers/roads/CustomerRoad';
import { type CustomerRoadNode, CustomerRoadNodeFlag as Flag } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerEnterForkRoadLogic } from './CustomerEnterForkRoadLogic';
import { usualSpeed } from './CustomerMoveLogic';
import { CustomerMoveNodeLogic } from './CustomerMoveNodeLogic';
import { watch } from './CustomerViewLogic';

/** Strolls along the road to its end, and stops here and there to watch. */
export class CustomerTourLogic extends CustomerLogic {
  private readonly _segment: RoadSegment = { leftIndex: -1, rightIndex: -1 };
  private _direction = 1;
  private _pars!: SMPar;
  /** The visitor's own lane, from which it never strays far. */
  private _v = 0;
  private _inner: CustomerLogic | null = null;

  /** 1 goes into the park, -1 back to its entry. */
  override onReset(direction: number, pars: SMPar): void {
    this._direction = direction;
    this._pars = pars;
  }

  protected override onExecute(): void {
    // Read once, because each step adds its random offset to this value and not to the current v.
    // In lane 20, offsets of 5 and then -3 lead to 25 and 17; they don't add up.
    this._v = this.customer.v;
    this._step();
  }

  protected override onComplete(): void {
    this._inner = CustomerLogic.gabage(this._inner);
  }

  private _step(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    const { customer, _pars: pars, _direction: direction } = this;
    const isCurious = _Math.rand_prob(pars.singlePar('viewProb', 0.4));
    const fork = isCurious ? this._forkHere() : undefined;
    if (fork) {
      this._inner = CustomerLogic.create(CustomerEnterForkRoadLogic, customer, fork, direction, pars);
      // Goes straight back to `_step`, as the fork logic has by then put the customer on the main
      // road again, at the far end of the fork.
      this._inner.execute(this._step, this);
      return;
    }
    const speed = pars.rangePar('speed', usualSpeed);
    const v = this._v + pars.rangePar('vOff', 0);
    const flags = isCurious ? Flag.All : Flag.NoStop;
    this._inner = CustomerLogic.create(CustomerMoveNodeLogic, customer, flags, direction, speed, null, v);
    this._inner.execute(this._handleStep, this);
  }

  private _forkHere(): ForkRoad | undefined {
    const { road, u } = this.customer;
    // `locateSeg` fills the reused `_segment`, so the fork may be asked for only after it has
    // found one; otherwise the indices would be those of an earlier call.
    return road.locateSeg(u, this._direction, this._segment)
      ? road.getForkRoad(this._segment, this._direction)
      : undefined;
  }

  private _handleStep(step: CustomerLogic, point: CustomerRoadNode): void {
    // A step fails at the road's end, which is how a tour is meant to finish, hence the success.
    if (step.state !== CustomerLogic.State.Success) {
      this.complete(true, point);
    } else if (point.flag === Flag.Stop) {
      // `point` belongs to the finished step, so its flag is read before that step is given back.
      this._inner = CustomerLogic.gabage(this._inner);
      this._inner = watch(this.customer, this._pars);
      this._inner.execute(this._step, this);
    } else {
      this._step();
    }
  }
}
