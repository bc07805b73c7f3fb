/*
 * Splits the way to a place into steps from point to point, each walked by an inner
 * CustomerMoveNodeLogic. `_stopThere` cuts a step short where it would pass the target, and
 * `_handleStep` runs `onExecute` again until the target's u is reached or a step fails.
 */
import { _Math } from '../../../foundation/_Math';
import { type CustomerRoadNode, CustomerRoadNodeFlag } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerMoveNodeLogic } from './CustomerMoveNodeLogic';

/** Walks along the road to a place on it, or to the road's end if that comes first. Never fails. */
export class CustomerMoveToLogic extends CustomerLogic {
  private _u = 0;
  private _v = 0;
  private _speed = 0;
  private _direction = 0;
  private _step: CustomerMoveNodeLogic | null = null;

  /** Without a direction it is the one in which the place lies. */
  override onReset(destination: CustomerRoadNode, speed: number, direction?: number): void {
    // Only the numbers are kept, so the caller may reuse its node afterwards.
    this._u = Math.max(0, destination.u);
    this._v = destination.v;
    this._speed = speed;
    this._direction = direction ?? (this.customer.u <= destination.u ? 1 : -1);
  }

  protected override onExecute(): void {
    this._step = CustomerLogic.gabage(this._step);
    const { customer, _direction: direction, _speed: speed } = this;
    this._step = CustomerLogic.create(CustomerMoveNodeLogic, customer, CustomerRoadNodeFlag.NoStop, direction, speed);
    this._step.setAdjust((point) => this._stopThere(point));
    this._step.execute(this._handleStep, this);
  }

  protected override onComplete(): void {
    this._step = CustomerLogic.gabage(this._step);
  }

  private _stopThere(point: CustomerRoadNode): void {
    // Going forward to 250, a node at 200 stays as it is, and the next one at 300 is cut to 250.
    point.u = this._direction > 0 ? Math.min(point.u, this._u) : Math.max(point.u, this._u);
    // The target's v holds from the first step on, so the customer changes lanes early, not at the
    // end.
    point.v = this._v;
  }

  private _handleStep(step: CustomerLogic, point: CustomerRoadNode): void {
    const hasMoved = step.state === CustomerLogic.State.Success;
    if (hasMoved && !_Math.is_equal(this.customer.u, this._u)) this.onExecute();
    else this.complete(true, point);
  }
}
