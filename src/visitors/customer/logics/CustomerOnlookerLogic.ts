/*
 * Takes a customer through three stages by its state: entering at the crazy speed, running to the
 * vorn to watch it, and walking out at the normal speed, after which its npc is destroyed. The
 * callbacks of the first two lead back to `onExecute`, which reads the state again. None of them
 * looks at success or failure, so a stage that fails simply leads on to the next.
 */
import { Npc } from '../../../walkers/Npc';
import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerState } from '../kinds';
import { CustomerCrazyLogic } from './CustomerCrazyLogic';
import { CustomerEnterLogic } from './CustomerEnterLogic';
import { CustomerMoveToLogic } from './CustomerMoveToLogic';

/** Comes running for a new vorn, watches it and goes home. */
export class CustomerOnlookerLogic extends CustomerLogic {
  /**
   * Bounds in scene x, handed on unchanged to CustomerCrazyLogic.
   */
  private _leftX = 0;
  private _rightX = 0;
  private _normalSpeed = 0;
  private _crazySpeed = 0;
  private _happyDuration = 0;
  private _stage: CustomerLogic | null = null;

  override onReset(
    leftX: number,
    rightX: number,
    normalSpeed: number,
    crazySpeed: number,
    happyDuration: number,
  ): void {
    this._leftX = leftX;
    this._rightX = rightX;
    this._normalSpeed = normalSpeed;
    this._crazySpeed = crazySpeed;
    this._happyDuration = happyDuration;
  }

  override get reentrant(): boolean {
    return true;
  }

  protected override onExecute(): void {
    this._stage = CustomerLogic.gabage(this._stage);
    const { customer, _crazySpeed: speed } = this;
    if (customer.state === CustomerState.Enter) {
      this._stage = CustomerLogic.create(CustomerEnterLogic, customer, speed);
      this._stage.execute(this._handleEntered, this);
    } else if (customer.state === CustomerState.TourIn) {
      // Who is called away to another vorn doesn't come back to this one.
      customer.state = CustomerState.TourBack;
      const { _leftX: leftX, _rightX: rightX, _happyDuration: happy } = this;
      this._stage = CustomerLogic.create(CustomerCrazyLogic, customer, leftX, rightX, speed, happy);
      // The state is TourBack by now, so this second call of `onExecute` ends in `_walkOut`. If
      // the state still were TourIn, the customer would run to the same vorn again.
      this._stage.execute(this.onExecute, this);
    } else {
      this._walkOut();
    }
  }

  protected override onComplete(): void {
    this._stage = CustomerLogic.gabage(this._stage);
  }

  /**
   * Also reached when entering failed; the customer then starts its run from wherever it stands.
   */
  private _handleEntered(): void {
    this.customer.state = CustomerState.TourIn;
    this.onExecute();
  }

  private _walkOut(): void {
    const { customer } = this;
    const entry = new CustomerRoadNode();
    customer.road.entry(customer.v, entry);
    // The direction is given as -1, the way back to the entry, and not derived from the customer's
    // u.
    this._stage = CustomerLogic.create(CustomerMoveToLogic, customer, entry, this._normalSpeed, -1);
    this._stage.execute(() => Npc.destroy(customer.npc));
  }
}
