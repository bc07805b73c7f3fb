/*
 * Lets tests of the side games open a dialog in one call and decide when, and with which result, a
 * promotion video ends.
 */
import { vi } from 'vitest';
import { Promise5T3 } from '../foundation/Promise5';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../shop/promotions/FreePromote';
import type { DlgBase } from '../ui/DlgBase';
import { DlgMgr } from '../ui/DlgMgr';

export function open<D extends DlgBase>(type: new () => D): D {
  DlgMgr.fetchDlg(type);
  return DlgMgr.getDlg(type)!;
}

/** Videos wait for a test to end them. */
export class Videos {
  private readonly _waiting: ((result: FreePromoteResult) => void)[] = [];

  constructor() {
    vi.spyOn(FreePromote.me, 'execute').mockImplementation(
      () => new Promise5T3((resolve) => this._waiting.push((result) => resolve(result, FreePromoteWay.Adv, undefined))),
    );
  }

  get count(): number {
    return this._waiting.length;
  }

  /**
   * Ends the one that has waited longest; at least one must be waiting.
   */
  end(result: FreePromoteResult = FreePromoteResult.Success): void {
    this._waiting.shift()!(result);
  }
}
