import type { Node } from './Node';

/** Where a finger is. */
export interface TouchPoint {
  id: number;
  stageX: number;
  stageY: number;
}

/**
 * What pointer listeners are handed. One shared object serves every dispatch: read it, never keep it.
 */
export class Event {
  static readonly MOUSE_DOWN = 'mousedown';
  static readonly MOUSE_UP = 'mouseup';
  static readonly MOUSE_MOVE = 'mousemove';
  /** The pointer left the node; a press that it had begun there is over. */
  static readonly MOUSE_OUT = 'mouseout';
  static readonly CLICK = 'click';
  static readonly DOUBLE_CLICK = 'doubleclick';
  static readonly RIGHT_MOUSE_DOWN = 'rightmousedown';
  static readonly RIGHT_MOUSE_UP = 'rightmouseup';
  static readonly RIGHT_CLICK = 'rightclick';
  static readonly MOUSE_WHEEL = 'mousewheel';
  /** Sent to the stage alone, before anybody else hears of it: every press, also one that an object will stop. */
  static readonly ANY_PRESS = 'anypress';
  static readonly ANY_RELEASE = 'anyrelease';
  static readonly DISPLAY = 'display';
  static readonly UNDISPLAY = 'undisplay';
  static readonly ADDED = 'added';
  static readonly REMOVED = 'removed';
  static readonly RESIZE = 'resize';
  /** Sent to the stage: the graphics card has lost everything. What was drawn once and kept has to be drawn anew. */
  static readonly REDRAW = 'redraw';

  type = '';
  /** The node that was hit. */
  target!: Node;
  /** The node whose listener is running. */
  currentTarget!: Node;
  stageX = 0;
  stageY = 0;
  touchId = 0;
  /** How far a wheel has turned, down counts up; in stage units. */
  wheel = 0;
  /** The finger that this event is about. Several fingers come one by one. */
  readonly touches: readonly TouchPoint[] = [{ id: 0, stageX: 0, stageY: 0 }];

  _stoped = false;
  _sequenceStoped = false;

  /** Nodes further up do not get this event; the click of a release still follows. */
  stopPropagation(): void {
    this._stoped = true;
  }

  /** Like `stopPropagation`, and on a release it cancels the click, too. Later listeners of the same node are skipped. */
  stopSequencePropagation(): void {
    this._stoped = true;
    this._sequenceStoped = true;
  }
}
