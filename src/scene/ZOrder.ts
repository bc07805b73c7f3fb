import { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Gives its node a place in the drawing order of the siblings: what stands lower on the screen is drawn in front. */
export class ZOrder extends SceneNodeComponent {
  static readonly Event = {
    AddOrder: 'z_order_add',
    RemoveOrder: 'z_order_rvm',
    PosChanged: 'z_order_pos_changed',
  } as const;

  private _zOrder: number | null = null;

  /** Without a depth of its own the node's feet count. */
  override onInit(customizedZ?: number | null): void {
    this._zOrder = customizedZ ?? null;
  }

  protected override onEnabled(): void {
    this.node.addPosChangeCallback(this._handlePosChanged, this);
    this._announce(ZOrder.Event.AddOrder);
  }

  protected override onDisabled(): void {
    this._zOrder = null;
    this.node.removePosChangeCallback(this._handlePosChanged, this);
    this._announce(ZOrder.Event.RemoveOrder);
  }

  get z(): number {
    return this._zOrder ?? this.node.localY + this.node.height;
  }

  /** A depth of its own lasts until the order is next disabled; null gives the feet their say again. */
  set z(z: number | null | undefined) {
    const next = z ?? null;
    if (next === this._zOrder) return;
    this._zOrder = next;
    this._announce(ZOrder.Event.PosChanged);
  }

  private _handlePosChanged(_xChanged: boolean, yChanged: boolean): void {
    if (yChanged) this._announce(ZOrder.Event.PosChanged);
  }

  private _announce(event: string): void {
    this.node.bubble(event, SceneNode.BubbleType.Ancestor, this);
  }
}
