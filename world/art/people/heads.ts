import { type Doll, drawDoll, outlinePoints } from '../draw/doll';
import { circleAround } from '../draw/shapes';
import { at } from '../draw/svg';

/** A figure's head and hat, made to fit a circle of that width. */
export function drawHead(doll: Doll, width: number): string {
  const slots = doll.slots.filter((slot) => slot.bone === 'head');
  const [x, y, radius] = circleAround(outlinePoints({ ...doll, slots }));
  const scale = (width / 2 - 4) / radius;
  return at(drawDoll({ ...doll, slots, line: 2.8 / scale }), width / 2 - x * scale, width / 2 - y * scale, scale);
}
