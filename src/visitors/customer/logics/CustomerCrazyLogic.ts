/*
 * Sends a customer to a stretch of road from which a vorn can be seen and then lets it watch
 * there. The run and the watch are two inner logics that take turns in `_inner`, so the first is
 * given back before the second is made. The end of the watch completes this logic with success; a
 * road that finds no stop between the two x values completes it with failure.
 */
import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerHolder } from '../CustomerHolder';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerMoveToLogic } from './CustomerMoveToLogic';
import { CustomerViewLogic } from './CustomerViewLogic';

/** Runs to a new vorn and watches it. Fails where there is no place to watch from. */
export class CustomerCrazyLogic extends CustomerLogic {
  private _leftX = 0;
  private _rightX = 0;
  private _speed = 0;
  private _happyDuration = 0;
  private _inner: CustomerLogic | null = null;

  /** Between these x of the scene the vorn can be seen. */
  override onReset(leftX: number, rightX: number, speed: number, happyDuration: number): void {
    this._leftX = leftX;
    this._rightX = rightX;
    this._speed = speed;
    this._happyDuration = happyDuration;
  }

  protected override onExecute(): void {
    const { customer, _leftX: leftX, _rightX: rightX, _speed: speed } = this;
    // Sent before the place is checked, so a child that follows this customer hears of the rush
    // even if the logic then fails.
    customer.event(CustomerLogic.LogicEvents.Crazy, [leftX, rightX, speed, this._happyDuration]);
    // Both bounds are exclusive: with 100 and 300, a customer at x 100 still looks for a stop,
    // while one at 101 watches at once.
    if (leftX < customer.x && customer.x < rightX) {
      this._watch();
      return;
    }
    const place = new CustomerRoadNode();
    if (!customer.road.randomStopByX(leftX, rightX, customer.v, place)) {
      this.complete(false);
      return;
    }
    this._inner = CustomerLogic.create(CustomerMoveToLogic, customer, place, speed);
    this._inner.execute(this._watch, this);
  }

  protected override onComplete(): void {
    this._inner = CustomerLogic.gabage(this._inner);
  }

  private _watch(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    const { customerPar } = CustomerHolder.me;
    const seconds = customerPar.rangePar('crazyViewDur', 3);
    const happyProb = customerPar.singlePar('crazyHappyProb', 0.5);
    this._inner = CustomerLogic.create(CustomerViewLogic, this.customer, seconds, happyProb, this._happyDuration);
    this._inner.execute(() => this.complete(true));
  }
}
