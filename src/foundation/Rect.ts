import { Rectangle } from './geometry';

/** A rectangle that also knows its left-top corner and its centre by name. */
export class Rect extends Rectangle {
  get left(): number {
    return this.x;
  }

  get top(): number {
    return this.y;
  }

  get centerX(): number {
    return this.x + this.width * 0.5;
  }

  get centerY(): number {
    return this.y + this.height * 0.5;
  }
}
