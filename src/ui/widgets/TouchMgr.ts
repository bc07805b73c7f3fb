import { stage } from '../../engine/tree/Stage';
import { FreeList } from '../../foundation/ferrun/FreeList';
import type { Point } from '../../foundation/geometry';
import type { GObject } from '../../kit/GObject';
import { Platform } from '../../platform/Platform';

/** Where a finger left the host's window, in the window's own units. */
interface HostTouch {
  clientX: number;
  clientY: number;
}

/**
 * Calls back inside the host's own notice of a finished touch: some functions of the hosts, such as subscriptions, may only
 * be called from there.
 */
export class TouchMgr {
  private static _me: TouchMgr | null = null;

  private readonly _listeners = new FreeList<{ ui: GObject; callback: () => void }>();

  static get me(): TouchMgr {
    TouchMgr._me ??= new TouchMgr();
    return TouchMgr._me;
  }

  /** An object that is registered twice is called twice. */
  registerListeners(ui: GObject, callback: () => void): void {
    this._listeners.push({ ui, callback });
  }

  unRegisterListeners(ui: GObject): void {
    this._listeners.removeFirstIf((listener) => listener.ui === ui);
  }

  handleTouchEnd(touches: readonly HostTouch[]): void {
    if (!this._listeners.length) return;
    const { windowWidth, windowHeight } = Platform.inst.getDeviceInfo();
    for (const { clientX, clientY } of touches) {
      const x = (clientX * stage.width) / windowWidth;
      const y = (clientY * stage.height) / windowHeight;
      // A callback may close the screen that others have registered from.
      this._listeners.foreach_safe(({ ui, callback }) => {
        if (covers(ui, x, y) && isInView(ui, x, y)) callback();
      });
    }
  }
}

function covers(ui: GObject, x: number, y: number): boolean {
  const { x: left, y: top } = cornerOf(ui);
  return x >= left && x <= left + ui.width && y >= top && y <= top + ui.height;
}

/** What is hidden, or scrolled out of its list there, can't have been meant. */
function isInView(ui: GObject, x: number, y: number): boolean {
  for (let at: GObject | null = ui; at; at = at.parent) {
    if (!at.shown || (at.asCom?.clipped && !covers(at, x, y))) return false;
  }
  return true;
}

/** An object that is anchored at its pivot measures from there. */
function cornerOf(ui: GObject): Point {
  return ui.pivotAsAnchor ? ui.localToGlobal(-ui.pivotX * ui.width, -ui.pivotY * ui.height) : ui.localToGlobal(0, 0);
}
