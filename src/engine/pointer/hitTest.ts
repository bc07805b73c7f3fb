import { Point, type Rectangle } from '../../foundation/geometry';
import type { Node } from '../tree/Node';
import { Sprite } from '../tree/Sprite';

const inside = new Point();

/** The topmost node that takes a press there, or null. x and y are measured in the space of the node's parent. */
export function hitTest(node: Node, x: number, y: number): Node | null {
  if (!(node instanceof Sprite)) return hitChildren(node, x, y);
  // What is squeezed to nothing has no place to press.
  if (!node.visible || !node.touchable || !node.scaleX || !node.scaleY) return null;
  node._fromParent(inside.setTo(x, y));
  const ownX = inside.x;
  const ownY = inside.y;
  if (node.clip && !contains(node.clip, ownX, ownY)) return null;
  const child = hitChildren(node, ownX, ownY);
  // Nobody means the buttons of a screen that isn't drawn yet.
  if (child) return node.view.renderable ? child : node;
  const hit = node.opaque && ownX >= 0 && ownY >= 0 && ownX < node.width && ownY < node.height;
  return hit ? node : null;
}

function hitChildren(node: Node, x: number, y: number): Node | null {
  for (let i = node.numChildren - 1; i >= 0; i -= 1) {
    const hit = hitTest(node.children[i], x, y);
    if (hit) return hit;
  }
  return null;
}

function contains(rect: Rectangle, x: number, y: number): boolean {
  return x >= rect.x && y >= rect.y && x < rect.right && y < rect.bottom;
}
