/*
 * Turns touches into wiping: a press stamps at once, and moves stamp along the way from the anchor
 * until release. The anchor doubles as the sign that a wipe is going on, so moves and releases
 * without a press here do nothing.
 */
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { DigMask } from './DigMask';

const earth = { bg: 'dig/浮土.png', penHead: 'dig/penHead.png', penTrace: 'dig/penTrace.png', density: 10 };
const penStep = 20;

/** Loose earth over a component's child "upHook", to be wiped away with a finger. */
export class DigMaskWrapper extends UIWrapperBase {
  private _mask!: DigMask;
  /** Where the finger was last, while it wipes. */
  private _anchor: { x: number; y: number } | null = null;

  override onInit(): void {
    this._mask = new DigMask(this, [{ hook: this.GetUIChild('upHook')!, ...earth }], penStep);
    // Only the press has to hit the component; the stage hears the rest, so a finger may slide off
    // it and still be followed.
    this.root.displayObject.on(Event.MOUSE_DOWN, this, this._handleDown);
    stage.on(Event.MOUSE_MOVE, this, this._handleMove);
    stage.on(Event.MOUSE_UP, this, this._handleUp);
  }

  override onDestroy(): void {
    this._mask.dispose();
    this.root.displayObject.off(Event.MOUSE_DOWN, this, this._handleDown);
    stage.off(Event.MOUSE_MOVE, this, this._handleMove);
    stage.off(Event.MOUSE_UP, this, this._handleUp);
  }

  private _handleDown(event: Event): void {
    event.stopPropagation();
    this._anchor = { x: event.stageX, y: event.stageY };
    this._mask.drawMaskPen(event.stageX, event.stageY);
  }

  private _handleMove({ stageX, stageY }: Event): void {
    if (!this._anchor) return;
    const hasDrawn = this._mask.drawMaskPenTrace(this._anchor.x, this._anchor.y, stageX, stageY);
    // A way too short leaves the anchor alone, so slow moves add up: 15 to the right draws
    // nothing, 10 more makes 25 and stamps once.
    if (hasDrawn) this._anchor = { x: stageX, y: stageY };
  }

  private _handleUp(event: Event): void {
    if (!this._anchor) return;
    this._anchor = null;
    event.stopSequencePropagation();
  }
}
