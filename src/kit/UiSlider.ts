/*
 * Lets the player set a bar's value by dragging its grip. Pressing the grip notes where it was
 * taken and starts listening on the stage; a move then becomes a value, whose setter redraws fill
 * and grip, until the release ends the listening.
 */
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { Point } from '../foundation/geometry';
import { UiProgress } from './UiProgress';

const corner = new Point();

/** A bar with a child "grip" that the player drags. */
export class UiSlider extends UiProgress {
  static readonly CHANGED = 'changed';

  /**
   * Pointer x less the fill's width. With a full width of 200 filled to a quarter, a press at 58
   * notes 8; a move to 108 then gives (108 - 8) / 200, half of max.
   */
  private _grabbed = 0;

  override get asSlider(): UiSlider {
    return this;
  }

  override _built(): void {
    super._built();
    this.findChild('grip')?.displayObject.on(Event.MOUSE_DOWN, this, this._grab);
  }

  protected override _show(): void {
    super._show();
    const grip = this.findChild('grip');
    if (grip) grip.setCorner(this._start + this._fullWidth * this._part - grip.width / 2, grip.top);
  }

  protected override _disposing(): void {
    // A slider disposed in mid-drag must not stay registered on the stage.
    this._release();
    super._disposing();
  }

  /** Left end of the fill. */
  private get _start(): number {
    return this.findChild('fill')?.left ?? 0;
  }

  private _grab(event: Event): void {
    // The list around it stays where it is.
    event.stopPropagation();
    this.globalToLocal(event.stageX, event.stageY, corner);
    this._grabbed = corner.x - this._fullWidth * this._part;
    stage.on(Event.MOUSE_MOVE, this, this._drag);
    stage.on(Event.ANY_RELEASE, this, this._release);
  }

  private _drag(event: Event): void {
    this.globalToLocal(event.stageX, event.stageY, corner);
    const value = ((corner.x - this._grabbed) / this._fullWidth) * this.max;
    this.value = Math.max(0, Math.min(value, this.max));
    // Comes after the value is set, so listeners read the new one.
    this.event(UiSlider.CHANGED);
  }

  private _release(): void {
    stage.off(Event.MOUSE_MOVE, this, this._drag);
    stage.off(Event.ANY_RELEASE, this, this._release);
  }
}
