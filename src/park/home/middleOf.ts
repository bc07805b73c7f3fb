import type { Point } from '../../foundation/geometry';
import type { GObject } from '../../kit/GObject';

/** The middle of an object on the stage, as it stands there now. */
export function middleOf(object: GObject): Point {
  const { width, height } = object;
  const [originX, originY] = object.pivotAsAnchor ? [object.pivotX, object.pivotY] : [0, 0];
  return object.localToGlobal((0.5 - originX) * width, (0.5 - originY) * height);
}
