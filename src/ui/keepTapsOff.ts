import { pointer } from '../engine/pointer/Pointer';
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { UiRoot } from '../kit/UiRoot';

/** Quick fingers tap twice: for so long after a change nobody means what lies below his finger now. */
export const secondsToSee = 0.4;

/** How far from its first tap, to each side, a finger lands that goes on tapping. */
const reach = 60;

/** For so many seconds a piece of glass, right where the finger is, keeps taps off all that lies or opens below it. */
export function keepTapsOff(seconds = secondsToSee, ground: GComponent = UiRoot.inst): void {
  const { x, y } = stage.mouse;
  const glass = ground.addChild(new GComponent());
  glass.setXY(x - reach, y - reach);
  glass.setSize(2 * reach, 2 * reach);
  glass.opaque = true;
  const letGo = () => stage.offAllCaller(glass);
  glass.on(Event.MOUSE_DOWN, glass, ({ touchId: finger }: Event) => {
    stage.on(Event.ANY_RELEASE, glass, letGo).on(Event.MOUSE_OUT, glass, letGo);
    // Who moves on doesn't tap: from there on the finger drags what lies below.
    stage.on(Event.MOUSE_MOVE, glass, ({ touchId, stageX, stageY }: Event) => {
      if (touchId !== finger || Math.max(Math.abs(stageX - x), Math.abs(stageY - y)) < reach) return;
      letGo();
      pointer.grasp(stageX, stageY, finger);
    });
  });
  frameClock.later(seconds * 1000, () => glass.dispose());
}
