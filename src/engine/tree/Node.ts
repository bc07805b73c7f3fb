import { EventDispatcher } from '../../foundation/EventDispatcher';
import type { NodeComponent } from './NodeComponent';

// biome-ignore lint/suspicious/noExplicitAny: attach arguments belong to each component class
type Args = any[];

/** A place in the display tree: children, components and an exact life. Drawing begins with `Sprite`. */
export declare class Node extends EventDispatcher {
  name: string;
  readonly parent: Node | null;
  readonly children: readonly Node[];
  readonly numChildren: number;
  readonly destroyed: boolean;
  /** Whether the node hangs on the stage; reading it turns tracking on for the node and all above it. */
  readonly displayedInStage: boolean;

  /** Appends; a child that is already here becomes the topmost. */
  addChild<T extends Node>(child: T): T;
  addChildAt<T extends Node>(child: T, index: number): T;
  removeChild<T extends Node>(child: T): T;
  removeSelf(): this;
  getChildAt(index: number): Node | null;
  getChildIndex(child: Node): number;
  setChildIndex(child: Node, index: number): void;
  contains(node: Node): boolean;
  /** Ends the node for good, with its components and (unless told otherwise) its children. */
  destroy(destroyChildren?: boolean): void;

  addCom<T extends NodeComponent>(type: new () => T, ...args: Args): T;
  addComCustom<T extends NodeComponent, P>(type: unknown, factory: (par: P) => T, factoryArg: P, ...args: Args): T;
  getCom<T extends NodeComponent>(type: new (...a: Args) => T): T | null;
  removeCom(type: new (...a: Args) => NodeComponent): boolean;
  removeThisCom(com: NodeComponent): boolean;
  clearAllComs(): void;
  traverseComs<T extends NodeComponent>(
    type: new (...a: Args) => T,
    visitor: (com: T) => unknown,
    caller?: unknown,
    deep?: boolean,
  ): false | undefined;
  traverseAllComs(visitor: (com: NodeComponent) => unknown, caller?: unknown, deep?: boolean): false | undefined;
}
