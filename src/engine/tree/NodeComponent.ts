import { EventDispatcher } from '../../foundation/EventDispatcher';
import type { Node } from './Node';

/** A small object that lives with its node and is on only while the node is shown. */
export declare class NodeComponent extends EventDispatcher {
  readonly node: Node;
  enabled: boolean;
  dispose(): void;
  protected onEnabled(): void;
  protected onDisabled(): void;
  // biome-ignore lint/suspicious/noExplicitAny: attach arguments belong to each component class
  protected _b_onInit(...args: any[]): void;
  protected _b_onDispose(): void;
}
