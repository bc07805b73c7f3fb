import { CustomerRoadNode } from '../../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerMoveLogic } from './CustomerMoveLogic';

/** May change u and v of the next point before anybody goes there. */
export type AdjustPoint = (point: CustomerRoadNode) => void;

/** Walks to the next point of the road: a node, or a place to watch from. Fails at the road's end. */
export class CustomerMoveNodeLogic extends CustomerLogic {
  private readonly _point = new CustomerRoadNode();
  private _flags = 0;
  private _direction = 0;
  private _speed = 0;
  private _adjust: AdjustPoint | null = null;
  private _v: number | null = null;
  private _move: CustomerMoveLogic | null = null;

  override get name(): string {
    return 'move_next';
  }

  /** Without `v` the visitor keeps its distance to the middle of the road. */
  override onReset(
    flags: number,
    direction: number,
    speed: number,
    adjust?: AdjustPoint | null,
    v?: number | null,
  ): void {
    this._flags = flags;
    this._direction = direction;
    this._speed = speed;
    this._adjust = adjust ?? null;
    this._v = v ?? null;
  }

  /** Before it starts. */
  setAdjust(adjust: AdjustPoint | null): void {
    this._adjust = adjust;
  }

  protected override onExecute(): void {
    const { customer, _point: point } = this;
    const v = this._v ?? customer.v;
    if (!customer.road.next(customer.u, v, this._flags, this._direction, point, this._adjust)) {
      this.complete(false, point);
      return;
    }
    this._move = CustomerLogic.create(CustomerMoveLogic, customer, point, this._speed);
    this._move.execute(() => this.complete(true, point));
  }

  protected override onComplete(): void {
    this._move = CustomerLogic.gabage(this._move);
  }

  protected override onDestroy(): void {
    this._adjust = null;
  }
}
