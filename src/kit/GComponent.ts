import type { Sprite } from '../engine/tree/Sprite';
import type { Controller } from './Controller';
import { GObject } from './GObject';
import type { ScrollView } from './ScrollView';
import type { Transition } from './Transition';

/** An object that holds others, with controllers (pages) and transitions (animations) by name. */
export declare class GComponent extends GObject {
  /** Takes foreign nodes (figures, 3D scenes, drawings) beside the UI children and moves with the component. */
  readonly container: Sprite;
  /** Whether the empty area takes presses. */
  opaque: boolean;
  /** Whether children show only inside the component's rectangle. */
  clipped: boolean;
  /** Set when the component scrolls. */
  readonly scroll: ScrollView | null;

  readonly numChildren: number;
  readonly children: readonly GObject[];
  addChild<T extends GObject>(child: T): T;
  addChildAt<T extends GObject>(child: T, index: number): T;
  removeChild(child: GObject, dispose?: boolean): void;
  removeChildren(dispose?: boolean): void;
  /** First direct child of that name, or null. */
  getChild(name: string): GObject | null;
  getChildAt(index: number): GObject | null;
  getChildIndex(child: GObject): number;
  setChildIndex(child: GObject, index: number): void;

  readonly controllers: readonly Controller[];
  getController(name: string): Controller | null;
  getControllerAt(index: number): Controller | null;
  getTransition(name: string): Transition | null;
  getTransitionAt(index: number): Transition | null;
}
