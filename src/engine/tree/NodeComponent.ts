import { EventDispatcher } from '../../foundation/EventDispatcher';
import type { Node } from './Node';

// biome-ignore lint/suspicious/noExplicitAny: attach arguments belong to each component class
type Args = any[];

/** A small object that lives with its node and is on only while the node is shown. */
export class NodeComponent extends EventDispatcher {
  private _node: Node | null = null;
  private _enabled = true;
  /** Whether it is on: its own switch is, and the node is shown. */
  private _on = false;
  private _ready = false;

  /** The node it is attached to; none before and after its life. */
  get node(): Node {
    return this._node as Node;
  }

  get enabled(): boolean {
    return this._enabled;
  }

  set enabled(enabled: boolean) {
    this._enabled = enabled;
    this._internal_refreshEnabled();
  }

  dispose(): void {
    this._node?.removeThisCom(this);
  }

  protected onEnabled(): void {}
  protected onDisabled(): void {}
  protected _b_onInit(..._args: Args): void {}
  protected _b_onDispose(): void {}

  _internal_Init(node: Node, args: Args): void {
    this._node = node;
    this._b_onInit(...args);
    this._ready = true;
    this._internal_refreshEnabled();
  }

  _internal_refreshEnabled(): void {
    if (!this._ready || !this._node) return;
    const on = this._enabled && this._node.displayedInStage;
    if (on === this._on) return;
    this._on = on;
    if (on) this.onEnabled();
    else this.onDisabled();
  }

  _internal_Dispose(): void {
    if (!this._node) return;
    this.enabled = false;
    this._b_onDispose();
    this._node = null;
  }
}
