import { vi } from 'vitest';
import { PendingCredits } from '../../data/PendingCredits';
import { Cfg } from '../../foundation/Cfg';
import { FreeList } from '../../foundation/ferrun/FreeList';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { openPark } from '../fixture';
import { ItemFly } from './ItemFly';
import { MoneyBarDlg } from './MoneyBarDlg';

/** For tests: a player with this role data has the park open, and the money bar over it. */
export function openHome(roleData: Record<string, unknown> = {}): MoneyBarDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // What flew and what stood open has gone with the run before.
  Reflect.set(ItemFly, 's_flyList', []);
  Reflect.set(PendingCredits, '_own', new Set());
  Reflect.set(ItemFly, 's_nextGlobalID', 1);
  Reflect.set(DlgMgr, '_dlgs', new FreeList());
  openPark(roleData);
  if (!DlgMgr.getLayerRoot(DlgLayer.Scene)) DlgMgr.init();
  for (let layer = 0; layer < DlgLayer.LayerCount; layer += 1) {
    DlgMgr.getLayerRoot(layer as DlgLayer).removeChildren(true);
  }
  DlgMgr.fetchDlg(MoneyBarDlg);
  return DlgMgr.getDlg(MoneyBarDlg)!;
}

/** Lets icons fly for half a second, one leaving a tenth after the other: so many for coins, one for anything else. */
export function flyPlainly(coinIcons: number): void {
  const flight = {
    ...{ fov: 90, speed: 100, dur: 0.5, delay: 0.1, fromScale: 1, toScale: 1 },
    ...{ width: 50, height: 50, endAlpha: 1 },
  };
  Cfg.ItemFlyCfg = {
    Fly: { iconPool: 10, default: flight, effect1: flight, popularIcon: flight, throw: flight },
    CoinFlyNum: [{ floor: 0, num: coinIcons }],
    FlyNum: [{ floor: 0, num: 1 }],
  };
}
