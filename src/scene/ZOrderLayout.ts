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
    const index = this._orders.indexOf(order);
    if (index >= 0) this._sortIn(index);
    // One that sleeps would leave without a word.
    else if (order.node.parent === this.node && order.enabled && order.node.active) this._takeIn(order);
  }

  private _takeIn(order: ZOrder): void {
    const last = this._orders.push(order) - 1;
    if (this._sortIn(last) || last === 0) return;
    // It may have been attached, or have slept, among those that it now stands in front of.
    const { node } = this;
    if (node.indexOf(order.node) < node.indexOf(this._orders[last - 1].node)) this._place(last);
  }

  /** Finds the new turn of an order whose depth may have changed; answers whether it has moved. */
  private _sortIn(index: number): boolean {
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
    if (at === index) return false;
    orders[at] = order;
    this._place(at);
    return true;
  }

  /** Puts the node of an order next to that of its neighbour. */
  private _place(index: number): void {
    const { node, _orders: orders } = this;
    const at = index === 0 ? node.indexOf(orders[1].node) : node.indexOf(orders[index - 1].node) + 1;
    node.setChildIndex(orders[index].node, at);
  }
}
