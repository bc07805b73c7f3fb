import { pointer } from '../../engine/pointer/Pointer';
import { stage } from '../../engine/tree/Stage';
import { Point, Rectangle } from '../../foundation/geometry';
import type { GObject } from '../../kit/GObject';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';

/** Where the object is on the stage. */
export function placeOf(object: GObject): Rectangle {
  // Its own space begins at the anchor.
  const x = object.left - object.x;
  const y = object.top - object.y;
  const from = object.localToGlobal(x, y);
  const to = object.localToGlobal(x + object.width, y + object.height);
  return new Rectangle(
    Math.min(from.x, to.x),
    Math.min(from.y, to.y),
    Math.abs(to.x - from.x),
    Math.abs(to.y - from.y),
  );
}

export function centreOf(object: GObject): Point {
  const { x, y, width, height } = placeOf(object);
  return new Point(x + width / 2, y + height / 2);
}

/** Whether the player could press it now: it is to be seen on the stage, and no other screen covers it. */
export function isWithinReach(object: GObject): boolean {
  const screen = screenOf(object).displayObject;
  // A screen whose pictures are on their way isn't drawn yet.
  if (!object.displayObject.displayedInStage || !screen.view.renderable) return false;
  const { x, y } = centreOf(object);
  if (x < 0 || y < 0 || x >= stage.width || y >= stage.height) return false;
  return screen.contains(pointer.nodeAt(x, y));
}

/** The window that shows the object, or the whole park. */
function screenOf(object: GObject): GObject {
  const park: GObject = DlgMgr.getLayerRoot(DlgLayer.Scene);
  let at = object;
  while (at !== park && at.parent?.parent && at.parent.parent !== park.parent) at = at.parent;
  return at;
}
