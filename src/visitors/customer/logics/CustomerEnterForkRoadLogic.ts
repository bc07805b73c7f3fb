/*
 * Leads a customer over a fork road node by node, with one watch at a node picked beforehand, and
 * then puts it back on the main road. `_step` and `_handleStep` take turns through the callbacks
 * of the inner logic until the fork road has no next node. That failing step is the regular end,
 * so it completes this logic with success. The main road is remembered at reset and restored in
 * `onComplete`.
 */
import { _Math } from '../../../foundation/_Math';
import type { SMPar } from '../../../foundation/SMPar';
import type { CustomerRoad, ForkRoad } from '../../../walkers/roads/CustomerRoad';
import { CustomerRoadNodeFlag } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { usualSpeed } from './CustomerMoveLogic';
import { CustomerMoveNodeLogic } from './CustomerMoveNodeLogic';
import { watch } from './CustomerViewLogic';

/** Takes a side path from one end to the other, and stops once on the way. */
export class CustomerEnterForkRoadLogic extends CustomerLogic {
  private _fork!: ForkRoad;
  private _direction = 1;
  private _pars!: SMPar;
  private _mainRoad: CustomerRoad | null = null;
  /** The node that is reached next, and the one where the visitor stops. */
  private _walkIndex = 0;
  private _viewIndex = 0;
  private _inner: CustomerLogic | null = null;

  override onReset(fork: ForkRoad, direction: number, pars: SMPar): void {
    const { customer } = this;
    this._fork = fork;
    this._direction = direction;
    this._pars = pars;
    this._walkIndex = direction > 0 ? 0 : fork.road.numOfNodes - 1;
    this._viewIndex = _Math.random_range_int(1, fork.road.numOfNodes - 1);
    this._mainRoad = customer.road;
    // From here on u counts along the fork road, while `customer.road` changes only in
    // `onExecute`; the customer's place shouldn't be used between the two.
    customer.u = fork.road.getNode(this._walkIndex)!.u;
  }

  protected override onExecute(): void {
    const { road } = this._fork;
    this.customer.road = road;
    this.customer.event(CustomerLogic.LogicEvents.EnterForkRoad, road);
    this._step();
  }

  /** Wherever the visitor is by now, on the main road it comes out at the far end. */
  protected override onComplete(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    const { customer, _mainRoad: mainRoad } = this;
    if (!mainRoad) return;
    // Cleared so that another pass through here stops at the check above and neither moves the
    // customer nor sends the event again.
    this._mainRoad = null;
    const { enterNode, existNode } = this._fork;
    customer.road = mainRoad;
    customer.u = mainRoad.getNode(this._direction > 0 ? existNode : enterNode)?.u ?? customer.u;
    customer.event(CustomerLogic.LogicEvents.ExistForkRoad);
  }

  private _step(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    const { customer, _pars: pars, _direction: direction } = this;
    const speed = pars.rangePar('speed', usualSpeed);
    const v = customer.v + pars.rangePar('vOff', 0);
    const { NoStop } = CustomerRoadNodeFlag;
    this._inner = CustomerLogic.create(CustomerMoveNodeLogic, customer, NoStop, direction, speed, null, v);
    // Counted before the walk starts, so that in `_handleStep` the index names the node just
    // reached. With 5 nodes, direction 1 and view index 2, the first step ends at 1, the second at
    // 2, where the customer watches, and the walk then goes on to 3 and 4.
    this._walkIndex += direction;
    this._inner.execute(this._handleStep, this);
  }

  private _handleStep(step: CustomerLogic): void {
    if (step.state !== CustomerLogic.State.Success) {
      this.complete(true);
    } else if (this._walkIndex === this._viewIndex) {
      this._inner = CustomerLogic.gabage(this._inner);
      this._inner = watch(this.customer, this._pars);
      this._inner.execute(this._step, this);
    } else {
      this._step();
    }
  }
}
