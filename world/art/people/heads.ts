import { type Doll, drawDoll, outlinePoints, type Pose } from '../draw/doll';
import { circleAround } from '../draw/shapes';
import { at } from '../draw/svg';

/** A figure's head and hat within a picture. */
export interface Head {
  doll: Doll;
  x: number;
  y: number;
  scale: number;
}

/** The head fills a circle of that radius around the place. */
export function headAt(doll: Doll, middle: readonly [x: number, y: number], radius: number, line: number): Head {
  const slots = doll.slots.filter((slot) => slot.bone === 'head');
  const [x, y, own] = circleAround(outlinePoints({ ...doll, slots }));
  const scale = radius / own;
  return { doll: { ...doll, slots, line: line / scale }, x: middle[0] - x * scale, y: middle[1] - y * scale, scale };
}

export const drawHeadAt = ({ doll, x, y, scale }: Head, pose?: Pose) => at(drawDoll(doll, pose), x, y, scale);

/** The same, made to fit a circle of that width. */
export const drawHead = (doll: Doll, width: number) =>
  drawHeadAt(headAt(doll, [width / 2, width / 2], width / 2 - 4, 2.8));
