/*
 * Sends a customer forward along its road to the u that the holder names as the next one in the
 * queue. An inner move logic does the walking, and its callback ends this one with success.
 */
import { CustomerRoadNode, CustomerRoadNodeFlag } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerHolder } from '../CustomerHolder';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerMoveToLogic } from './CustomerMoveToLogic';

/** Walks from the road's entry to the end of the queue. Fails where the road has no room for that. */
export class CustomerEnterLogic extends CustomerLogic {
  private _speed = 0;
  private _walk: CustomerMoveToLogic | null = null;

  override onReset(speed: number): void {
    this._speed = speed;
  }

  protected override onExecute(): void {
    const { customer } = this;
    const { road } = customer;
    const u = CustomerHolder.me.getNextJamU(road.index);
    const place = new CustomerRoadNode(u, customer.v, CustomerRoadNodeFlag.Jam);
    // A false result ends the logic before a walk is made; CustomerNormalLogic reads that failure
    // and sends the customer on without queueing.
    if (!road.roadToScene(place, 1)) {
      this.complete(false);
      return;
    }
    this._walk = CustomerLogic.create(CustomerMoveToLogic, customer, place, this._speed, 1);
    this._walk.execute(() => this.complete(true));
  }

  protected override onComplete(): void {
    this._walk = CustomerLogic.gabage(this._walk);
  }
}
