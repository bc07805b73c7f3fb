import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { frameClock } from '../../foundation/FrameClock';
import { toNumber } from '../../foundation/values';
import type { GObject } from '../../kit/GObject';

const usualFactor = 100;

/** Lets an object of the screens' root follow the pointer until that is released. */
export class DragManager {
  /** Sent on the dragged object's node whenever it moves, and when the pointer is released: then with the pointer's event. */
  static readonly DRAG_MOVE = 'dragmove';
  static readonly DRAG_END = 'dragend';

  private static _inst: DragManager | null = null;

  private _target: GObject | null = null;
  private _trackFactor = usualFactor;

  static get inst(): DragManager {
    DragManager._inst ??= new DragManager();
    return DragManager._inst;
  }

  /** The larger, the slower it follows: after so many milliseconds it would be there. */
  set trackFactor(factor: number) {
    const wanted = toNumber(factor);
    this._trackFactor = wanted > 0 ? wanted : usualFactor;
  }

  startDrag(target: GObject): void {
    this._target = target;
    stage.on(Event.ANY_RELEASE, this, this._release);
    frameClock.loop(this, this._follow);
  }

  /** Leaves the object where it is, without a word to anybody. */
  stopDrag(): void {
    this._target = null;
    stage.off(Event.ANY_RELEASE, this, this._release);
    frameClock.clear(this, this._follow);
  }

  private _follow(): void {
    const target = this._target!;
    const distanceX = stage.mouse.x - target.x;
    const distanceY = stage.mouse.y - target.y;
    if (Math.abs(distanceX) < 1 && Math.abs(distanceY) < 1) return;
    // A long frame doesn't carry it beyond the pointer.
    const part = Math.min(1, frameClock.delta / this._trackFactor);
    target.setXY(target.x + distanceX * part, target.y + distanceY * part);
    target.displayObject.event(DragManager.DRAG_MOVE);
  }

  private _release(event: Event): void {
    const target = this._target!;
    this.stopDrag();
    target.displayObject.event(DragManager.DRAG_END, event);
  }
}
