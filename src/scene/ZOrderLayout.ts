import { SceneNodeComponent } from './SceneNodeComponent';
import { ZOrder } from './ZOrder';

/** Keeps the children that have a `ZOrder` in ascending depth. Only a child whose turn has changed is moved. */
export class ZOrderLayout extends SceneNodeComponent {
  /** In ascending depth, as far as told; their nodes stand in the same order among the children. */
  private readonly _orders: ZOrder[] = [];

  protected override onEnabled(): void {
    this.node.onBubble(ZOrder.Event.AddOrder, this._addOrder, this);
    this.node.onBubble(ZOrder.Event.RemoveOrder, this._removeOrder, this);
    this.node.onBubble(ZOrder.Event.PosChanged, this._reposition, this);
    this._takeStock();
  }

  protected override onDisabled(): void {
    this.node.offBubble(ZOrder.Event.AddOrder, this._addOrder, this);
    this.node.offBubble(ZOrder.Event.RemoveOrder, this._removeOrder, this);
    this.node.offBubble(ZOrder.Event.PosChanged, this._reposition, this);
  }

  /** Writes the present order to the console. */
  printZOrderInfo(): void {
    console.log('zlayout', this._orders.length);
    this._orders.forEach((order, i) => {
      const { name, sprite } = order.node;
      console.log('zorder', name, i, sprite.parent?.getChildIndex(sprite) ?? -1, order.z);
    });
  }

  /** Whatever came, went or moved while nobody listened. */
  private _takeStock(): void {
    this._orders.length = 0;
    this.node.traverse((child) => {
      const order = child.getComponent(ZOrder);
      if (order) this._addOrder(order);
    });
  }

  private _addOrder(order: ZOrder): void {
    if (!this._orders.includes(order)) this._reposition(order);
  }

  private _removeOrder(order: ZOrder): void {
    const index = this._orders.indexOf(order);
    if (index >= 0) this._orders.splice(index, 1);
  }

  private _reposition(order: ZOrder): void {
    let index = this._orders.indexOf(order);
    if (index < 0) {
      // One that sleeps would leave without a word.
      if (order.node.parent !== this.node || !order.enabled || !order.node.active) return;
      index = this._orders.push(order) - 1;
    }
    this._sortIn(index);
  }

  private _sortIn(index: number): void {
    const orders = this._orders;
    const order = orders[index];
    const { z } = order;
    let at = index;
    while (at > 0 && orders[at - 1].z > z) {
      orders[at] = orders[at - 1];
      at -= 1;
    }
    if (at === index) {
      while (at < orders.length - 1 && orders[at + 1].z < z) {
        orders[at] = orders[at + 1];
        at += 1;
      }
    }
    if (at === index) return;
    orders[at] = order;
    const { node } = this;
    node.setChildIndex(order.node, at === 0 ? node.indexOf(orders[1].node) : node.indexOf(orders[at - 1].node) + 1);
  }
}
