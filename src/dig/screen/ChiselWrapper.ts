import type { Listener } from '../../foundation/EventDispatcher';
import type { Handler } from '../../foundation/Handler';
import type { Transition } from '../../kit/Transition';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** The chisel that strikes a stone. */
export class ChiselWrapper extends UIWrapperBase {
  private _dig!: Transition;

  override onInit(): void {
    this._dig = this.GetTransition('dig')!;
  }

  setPos(x: number, y: number): void {
    this.setXY(x, y);
  }

  playTrans(done: Handler): void {
    this._dig.play({ done });
  }

  stopTrans(): void {
    this._dig.stop();
  }

  setTransHook(label: string, callback: Listener | null, caller?: unknown): void {
    this._dig.setHook(label, caller, callback);
  }
}
