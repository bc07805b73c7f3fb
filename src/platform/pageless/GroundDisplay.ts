import type { Display } from '../../engine/host/screen';
import type { Pointer } from '../../engine/pointer/Pointer';
import type { Stage } from '../../engine/tree/Stage';
import type { Ground, GroundTouch, TouchPhase } from './Ground';

/** The host's window: fits the stage to it and feeds the pointer. */
export class GroundDisplay implements Display {
  constructor(
    private readonly _ground: Ground,
    private readonly _stage: Stage,
    private readonly _pointer: Pointer,
  ) {
    this._fit();
    _ground.onResize?.(() => this._fit());
    _ground.onHide?.(() => this._pointer.leaveAll());
    _ground.onTouch((phase, touches) => {
      for (const touch of touches) this._follow(phase, touch);
    });
  }

  /** More than two are not seen and only cost. */
  get resolution(): number {
    return Math.min(2, this._stage.screenScale * this._ground.window.pixelRatio);
  }

  private _fit(): void {
    const { width, height } = this._ground.window;
    this._stage.fit(width, height);
  }

  private _follow(phase: TouchPhase, touch: GroundTouch): void {
    // 0 is the mouse's.
    const id = touch.id + 1;
    const x = touch.x / this._stage.screenScale;
    const y = touch.y / this._stage.screenScale;
    if (phase === 'press') this._pointer.press(x, y, id);
    else if (phase === 'move') this._pointer.move(x, y, id);
    else if (phase === 'release') this._pointer.release(x, y, id);
    else this._pointer.leave(id);
  }
}
