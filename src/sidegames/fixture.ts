import { vi } from 'vitest';
import { parkTargetSlot } from '../data/services';
import { Promise5T3 } from '../foundation/Promise5';
import { setRandomSource } from '../foundation/random';
import { functionSlot } from '../park/services';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../shop/promotions/FreePromote';
import type { DlgBase } from '../ui/DlgBase';
import { DlgMgr } from '../ui/DlgMgr';
import { pass } from '../ui/fixture';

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

  end(result: FreePromoteResult = FreePromoteResult.Success): void {
    this._waiting.shift()!(result);
  }
}

/** For tests, after each: nothing stays open or filled. */
export function endGames(): void {
  DlgMgr.traverse((dlg) => dlg.Close());
  pass(1);
  setRandomSource();
  for (const slot of [parkTargetSlot, functionSlot]) slot.fill(null);
  vi.restoreAllMocks();
}
