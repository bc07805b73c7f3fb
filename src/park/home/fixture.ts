import { vi } from 'vitest';
import { Cfg } from '../../foundation/Cfg';
import { DlgMgr } from '../../ui/DlgMgr';
import { openPark } from '../fixture';
import { MoneyBarDlg } from './MoneyBarDlg';

/** For tests: a player with this role data has the park open, and the money bar over it. */
export function openHome(roleData: Record<string, unknown> = {}): MoneyBarDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  openPark(roleData);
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
