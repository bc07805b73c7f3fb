/*
 * Runs a visit as a chain of stages picked by `customer.state`. The callback of a stage sets the
 * next state and calls `onExecute`, which gives back the finished stage and makes the new one; the
 * last callback sets Exit and destroys the npc. Since the progress is kept in the customer and not
 * here, a new logic can take up a visit halfway.
 */
import type { VisitPars } from '../../../../world/tables/types';
import { SMPar } from '../../../foundation/SMPar';
import { VornPark } from '../../../park/VornPark';
import { Npc } from '../../../walkers/Npc';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerState } from '../kinds';
import { CustomerEnterLogic } from './CustomerEnterLogic';
import { CustomerJamLogic } from './CustomerJamLogic';
import { usualSpeed } from './CustomerMoveLogic';
import { CustomerTourLogic } from './CustomerTourLogic';

/** An ordinary visit: to the gate, into the park, back, and home. Goes on with the stage that the visitor's state names. */
export class CustomerNormalLogic extends CustomerLogic {
  private _pars!: SMPar;
  private _stage: CustomerLogic | null = null;

  override onReset(pars: VisitPars): void {
    this._pars = SMPar.wrap(pars);
  }

  protected override onDestroy(): void {
    this._pars = SMPar.unwrap(this._pars) as never;
  }

  /**
   * `onExecute` runs once for each stage; it can, because it first drops the old stage and then
   * reads everything else from the customer's state.
   */
  override get reentrant(): boolean {
    return true;
  }

  protected override onExecute(): void {
    this._stage = CustomerLogic.gabage(this._stage);
    const { customer, _pars: pars } = this;
    const { Enter, Jam, TourIn } = CustomerState;
    if (customer.state === Enter) {
      this._stage = CustomerLogic.create(CustomerEnterLogic, customer, pars.rangePar('speed', usualSpeed));
      this._stage.execute(this._handleEntered, this);
    } else if (customer.state === Jam) {
      this._stage = CustomerLogic.create(CustomerJamLogic, customer, pars);
      this._stage.execute(() => this._goOn(TourIn));
    } else if (customer.state === TourIn) {
      // Parameters under `in` apply to this way alone; without them the common set is used, as
      // with `back` below.
      this._stage = CustomerLogic.create(CustomerTourLogic, customer, 1, pars.sub('in') ?? pars);
      this._stage.execute(() => this._goOn(CustomerState.TourBack));
    } else {
      // Takes in whatever state is left, so a customer in TourBack walks to the entry from where
      // it stands.
      this._stage = CustomerLogic.create(CustomerTourLogic, customer, -1, pars.sub('back') ?? pars);
      this._stage.execute(this._goHome, this);
    }
  }

  protected override onComplete(): void {
    this._stage = CustomerLogic.gabage(this._stage);
  }

  private _goOn(state: CustomerState): void {
    this.customer.state = state;
    this.onExecute();
  }

  private _handleEntered(walk: CustomerLogic): void {
    // Only a customer that got to its place and finds the gate closed has to queue. One whose
    // entering failed starts its tour at once, even with a closed gate.
    const waits = walk.state === CustomerLogic.State.Success && !VornPark.me.gate.isOpen;
    this._goOn(waits ? CustomerState.Jam : CustomerState.TourIn);
  }

  private _goHome(): void {
    this.customer.state = CustomerState.Exit;
    Npc.destroy(this.customer.npc);
  }
}
