/*
 * Lets a customer stand for a while, walk a little across the road and stand again, until the
 * gate's event completes the logic. `_stand` sets a timer, the timer calls `_shuffle`, and the end
 * of that walk calls `_stand`. At most one of timer and walk is alive at a time.
 */
import type { SMPar } from '../../../foundation/SMPar';
import { TimerServer } from '../../../foundation/TimerServer';
import { Gate } from '../../../park/Gate';
import { VornPark } from '../../../park/VornPark';
import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerMoveLogic } from './CustomerMoveLogic';

/** Waits in the queue until the gate opens, now and then stepping aside. */
export class CustomerJamLogic extends CustomerLogic {
  private readonly _place = new CustomerRoadNode();
  private _pars!: SMPar;
  private _timer: number | null = null;
  private _move: CustomerMoveLogic | null = null;

  override onReset(pars: SMPar): void {
    this._pars = pars;
  }

  protected override onExecute(): void {
    // Expects a gate that is still closed, since only its opening is heard; CustomerNormalLogic
    // asks for `isOpen` before it chooses the queue.
    VornPark.me.gate.on(Gate.Event.GateOpen, this, this._leave);
    this._stand();
  }

  protected override onComplete(): void {
    this._rest();
    VornPark.me.gate.off(Gate.Event.GateOpen, this, this._leave);
  }

  private _leave(): void {
    this.complete(true);
  }

  private _rest(): void {
    this._timer = TimerServer.me.destroy(this._timer);
    this._move = CustomerLogic.gabage(this._move);
  }

  private _stand(): void {
    this._rest();
    this._timer = TimerServer.me.delay(this._pars.rangePar('jamIdle'), this, this._shuffle);
  }

  private _shuffle(): void {
    const { customer, _place: place, _pars: pars } = this;
    this._timer = null;
    const speed = pars.rangePar('jamSpeed');
    // Written as a negation so that NaN, like 0, means no walk and just another wait.
    if (!(speed > 0)) {
      this._stand();
      return;
    }
    // Only v changes, so the customer steps sideways and keeps its place in the queue.
    place.u = customer.u;
    place.v = pars.rangePar('jamRadius');
    place.flag = customer.roadFlag;
    if (!customer.road.roadToScene(place)) return;
    this._move = CustomerLogic.create(CustomerMoveLogic, customer, place, speed);
    this._move.execute(this._stand, this);
  }
}
