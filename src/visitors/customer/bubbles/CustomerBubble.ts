import type { AnimBase } from '../../../data/tables/AnimTable';
import { TableServer } from '../../../data/tables/TableServer';
import type { GComponent } from '../../../kit/GComponent';
import { SceneNode } from '../../../scene/SceneNode';
import { SceneNodeComponent } from '../../../scene/SceneNodeComponent';
import type { Customer } from '../Customer';

/** By so much a bubble hangs lower over a figure that is drawn at scale 0. */
const lowering = 50;

/** The bubble over a visitor's head, with what a tap on it does. */
export abstract class CustomerBubble extends SceneNodeComponent {
  protected _customer!: Customer;
  protected _root!: GComponent;

  override onInit(customer: Customer): void {
    this._customer = customer;
    this._root = this.loadUIComp(this.asset)!;
    this._root.name = this.asset;
    this.node.container!.addChild(this._root);
    this._root.onClick(this, this._handleClick);
    this.onShow();
  }

  protected override onDispose(): void {
    this._root.dispose();
  }

  /** The component that is shown. */
  protected abstract get asset(): string;

  protected onShow(): void {}

  protected _handleClick(): void {}

  /** Small visitors carry it lower. */
  protected _fitFigure(): void {
    const { scale } = TableServer.animTable.getAnim(this._customer.npc.npcBase.model) as AnimBase;
    this._root.height -= (1 - scale) * lowering;
  }

  /** Its middle was at the visitor's feet. */
  protected _standOnFeet(): void {
    this._root.y -= this._root.height / 2;
  }

  /** A visitor that turns round is mirrored; what can be read isn't. */
  protected _stayReadable(): void {
    this.addEvent(this.node, SceneNode.Event.ScaleXChange, this._handleScaleChange);
    this._handleScaleChange();
  }

  private _handleScaleChange(): void {
    this._root.scaleX = this._customer.avatar.scaleX;
  }
}
