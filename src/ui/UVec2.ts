import { Point } from '../foundation/geometry';

/** The four numbers of a `UVec2` as the configuration writes them; what is missing is 0. */
export interface UVec2Like {
  sx?: number;
  x?: number;
  sy?: number;
  y?: number;
}

/** A place that follows the size of its parent: on each axis a fraction of it, and an offset. */
export class UVec2 {
  sx: number;
  x: number;
  sy: number;
  y: number;

  constructor(scaleX = 0, relativeX = 0, scaleY = 0, relativeY = 0) {
    this.sx = scaleX;
    this.x = relativeX;
    this.sy = scaleY;
    this.y = relativeY;
  }

  static left(x?: number, sx?: number): UVec2 {
    return new UVec2(sx, x, 0, 0);
  }

  static top(y?: number, sy?: number): UVec2 {
    return new UVec2(0, 0, sy, y);
  }

  static leftTop(x?: number, y?: number): UVec2 {
    return new UVec2(0, x, 0, y);
  }

  /** Where it lies in a parent of that size. */
  static absPos(at: UVec2Like, parentWidth: number, parentHeight: number, out: Point = new Point()): Point {
    out.x = parentWidth * (at.sx ?? 0) + (at.x ?? 0);
    out.y = parentHeight * (at.sy ?? 0) + (at.y ?? 0);
    return out;
  }
}
