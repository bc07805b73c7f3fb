import type { GObject } from '../kit/GObject';
import { UIBase } from './UIBase';

/**
 * Logic around one UI object: a cell, a bar, a panel. An owner starts it with `wrapUI` and ends it with itself; whoever
 * calls `init` instead calls `destroy`, too.
 */
export class UIWrapperBase extends UIBase {
  init(root: GObject, args: unknown[] = []): void {
    this._b_init(root);
    this.onInit(...args);
  }

  destroy(): void {
    this.onDestroy();
    this._b_destroy();
  }

  /** Whether it lives: from `init` to `destroy`. */
  get valid(): boolean {
    return this._b_root !== null;
  }

  // biome-ignore lint/suspicious/noExplicitAny: each wrapper has arguments of its own
  onInit(..._args: any[]): void {}

  /** Everything it owns still stands. */
  onDestroy(): void {}
}

/** A wrapper for objects that need no logic. */
export class UIEmptyWrapper extends UIWrapperBase {}
