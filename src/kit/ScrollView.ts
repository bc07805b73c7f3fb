import { EventDispatcher } from '../foundation/EventDispatcher';
import type { GObject } from './GObject';

/** The scrolling of a component or list. Positions are clamped to the content. */
export declare class ScrollView extends EventDispatcher {
  static readonly SCROLL: 'scroll';
  static readonly SCROLL_END: 'scrollEnd';
  posX: number;
  posY: number;
  setPosX(value: number, animated?: boolean): void;
  setPosY(value: number, animated?: boolean): void;
  readonly contentWidth: number;
  readonly contentHeight: number;
  readonly viewWidth: number;
  readonly viewHeight: number;
  scrollToView(target: GObject, animated?: boolean, atTop?: boolean): void;
  scrollTop(animated?: boolean): void;
  scrollBottom(animated?: boolean): void;
  /** Whether a thumb can drag it; scrolling by code always works. */
  dragEnabled: boolean;
  /** How far one can pull beyond the ends, as a fraction of the view. */
  pull: number;
  /** Speed kept after 1/60 s of free motion. */
  deceleration: number;
  readonly dragged: boolean;
  /** Cancels the drag under way. */
  cancelDrag(): void;
}
