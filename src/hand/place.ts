import { engine } from '../engine/Engine';
import { hitTest } from '../engine/pointer/hitTest';
import { stage } from '../engine/tree/Stage';
import { Point, Rectangle } from '../foundation/geometry';
import type { GObject } from '../kit/GObject';

/** Something on the screen, in pixels of the page. */
export interface Place {
  x: number;
  y: number;
  width: number;
  height: number;
  /** Whether some of it is to be seen. What lies over it doesn't count. */
  visible: boolean;
  /** Whether a press in its middle reaches it. */
  touchable: boolean;
  text: string;
}

export function placeOf(object: GObject): Place {
  const box = boxOf(object);
  const middle = new Rectangle(box.x + box.width / 2, box.y + box.height / 2);
  const pressed = meets(middle, screen()) ? hitTest(stage, middle.x, middle.y) : null;
  return {
    ...toPage(box),
    visible: isSeen(object, box),
    touchable: object.displayObject.contains(pressed),
    text: object.text,
  };
}

const screen = () => new Rectangle(0, 0, stage.width, stage.height);

/** The upright box around an object, on the stage. */
function boxOf(object: GObject): Rectangle {
  const { left, top, x, y, width, height } = object;
  const corners = [
    [0, 0],
    [width, 0],
    [0, height],
    [width, height],
  ].map(([right, down]) => object.localToGlobal(left - x + right, top - y + down));
  const [xs, ys] = [corners.map((corner) => corner.x), corners.map((corner) => corner.y)];
  const [fromX, fromY] = [Math.min(...xs), Math.min(...ys)];
  return new Rectangle(fromX, fromY, Math.max(...xs) - fromX, Math.max(...ys) - fromY);
}

function isSeen(object: GObject, box: Rectangle): boolean {
  let seen = meets(box, screen());
  for (let at: GObject | null = object; at && seen; at = at.parent) {
    seen = at.shown && at.alpha > 0 && (!at.asCom?.clipped || meets(box, boxOf(at)));
  }
  return seen;
}

function meets(one: Rectangle, other: Rectangle): boolean {
  return one.x < other.right && other.x < one.right && one.y < other.bottom && other.y < one.bottom;
}

export function toPage({ x, y, width, height }: Rectangle): Pick<Place, 'x' | 'y' | 'width' | 'height'> {
  const canvas = engine.renderer?.canvas as HTMLCanvasElement | undefined;
  const { left, top } = canvas?.getBoundingClientRect?.() ?? { left: 0, top: 0 };
  const scale = stage.screenScale;
  return { x: left + x * scale, y: top + y * scale, width: width * scale, height: height * scale };
}

/** The middle of a place, on the stage. */
export function toStage({ x, y, width, height }: Place): Point {
  const { x: left, y: top, width: unit } = toPage(new Rectangle(0, 0, 1, 1));
  return new Point((x + width / 2 - left) / unit, (y + height / 2 - top) / unit);
}

/** Along the names of children. A list's cells, and children without a name, are told by their place. */
export function descend(object: GObject, names: string[]): GObject | null {
  return names.reduce<GObject | null>(childOf, object);
}

function childOf(parent: GObject | null, name: string): GObject | null {
  const place = /^\d+$/.test(name) ? Number(name) : null;
  if (place === null) return parent?.asCom?.findChild(name) ?? null;
  return parent?.asList?.cellAt(place) ?? parent?.asCom?.children[place] ?? null;
}
