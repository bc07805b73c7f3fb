import type { Point, Rectangle } from '../../foundation/geometry';
import type { Container } from '../pixi';
import { Node } from './Node';

/** Twenty numbers, four rows of five: how each colour channel comes from the four old ones, plus an offset of 0 to 255. */
export type ColourMatrix = readonly number[];

/** A node that is drawn. Its pixi container only draws; place, size and touch are the game's own rules. */
export declare class Sprite extends Node {
  /** The pixi container below; drawings may be added to it, children of the tree may not. */
  readonly view: Container;
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
  /** Degrees, clockwise. */
  rotation: number;
  alpha: number;
  visible: boolean;
  /** Logical size: what can be hit, and what pivots are measured against. */
  width: number;
  height: number;
  /** The point of the node's own space that x and y place and about which it turns and scales. */
  pivotX: number;
  pivotY: number;
  pos(x: number, y: number): this;
  size(width: number, height: number): this;
  scale(x: number, y: number): this;
  pivot(x: number, y: number): this;

  /** Off: neither the node nor anything below it takes presses. */
  touchable: boolean;
  /** On: the whole rectangle of width and height takes presses; off: only what lies in it does. */
  opaque: boolean;
  /** Shows and hits only what lies inside; null for no limit. */
  clip: Rectangle | null;
  colourFilters: readonly ColourMatrix[] | null;
  /** "bitmap" keeps the drawing as one picture until it is switched back to "none". */
  cacheAs: 'none' | 'bitmap';

  /** From the node's own space to the stage, through all parents as they stand now. Writes into `out`. */
  localToGlobal(x: number, y: number, out?: Point): Point;
  globalToLocal(x: number, y: number, out?: Point): Point;
}
