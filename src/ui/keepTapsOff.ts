import { pointer } from '../engine/pointer/Pointer';
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';

/** How far from its first tap, to each side, a finger lands that goes on tapping. */
const reach = 60;

/**
 * For so many seconds a piece of glass keeps taps off what is open now, right where the finger is. What opens from now on lies
 * above it.
 */
export function keepTapsOff(seconds: number): void {
  const { x, y } = stage.mouse;
  const glass = DlgMgr.getLayerRoot(DlgLayer.Normal).addChild(new GComponent());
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
      pointer.press(stageX, stageY, finger);
    });
  });
  frameClock.later(seconds * 1000, () => glass.dispose());
}
