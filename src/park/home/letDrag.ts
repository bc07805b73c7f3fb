import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import type { GObject } from '../../kit/GObject';
import { press } from '../../kit/press';

/** Thumbs tremble. */
const slack = 12;

/** Lets the player pull an object about. A press that has moved it is no tap. */
export function letDrag(object: GObject): void {
  object.on(Event.MOUSE_DOWN, object, () => {
    const { x: mouseX, y: mouseY } = stage.mouse;
    const { x, y } = object;
    let moved = false;
    const follow = () => {
      const [dx, dy] = [stage.mouse.x - mouseX, stage.mouse.y - mouseY];
      moved ||= Math.hypot(dx, dy) > slack;
      if (moved) object.setXY(x + dx, y + dy);
    };
    stage.on(Event.MOUSE_MOVE, object, follow);
    stage.once(Event.ANY_RELEASE, object, () => {
      stage.off(Event.MOUSE_MOVE, object, follow);
      if (moved) press.cancelClick();
    });
  });
}
