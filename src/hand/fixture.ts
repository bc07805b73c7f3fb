import { vi } from 'vitest';
import { packages } from '../../world/screens';
import { gameUi } from '../../world/screens/game';
import { loader as loaderUi } from '../../world/screens/loader';
import { makeConfig } from '../../world/tables';
import { IdleVornGame } from '../boot/IdleVornGame';
import { fillSlots } from '../boot/slots';
import { savedPlayer } from '../data/fixture';
import { deviceStore } from '../engine/host/storage';
import { loader } from '../engine/load/Loader';
import { pointer } from '../engine/pointer/Pointer';
import { replaceCfg } from '../foundation/Cfg';
import { UIPackage } from '../kit/UIPackage';
import { BGAsk } from '../link/BGAsk';
import { StorageEntry } from '../link/store/StorageEntry';
import { Platform } from '../platform/Platform';
import { SoundMgr } from '../platform/SoundMgr';
import { DlgMgr } from '../ui/DlgMgr';
import { pass } from '../ui/fixture';
import { layer3DSlot } from '../ui/services';
import { find } from './find';
import { state } from './state';

/**
 * For tests: the whole game without a page, as a player with this role data finds it. It starts once; who wants it again
 * imports this file anew, after `vi.resetModules()`.
 */
export function startGame(roleData: Record<string, unknown>) {
  for (const name of ['log', 'warn'] as const) vi.spyOn(console, name).mockImplementation(() => {});
  // Screens come at once; pictures, figures and sounds never.
  vi.spyOn(loader, 'load').mockImplementation((url, done) => void (Array.isArray(url) && done?.runWith(true)));
  vi.spyOn(UIPackage, 'addPackage').mockImplementation((path) => {
    const { name, components } = packages.find((pack) => pack.path === path)!;
    return UIPackage.addFile({ name, components, clips: [], atlases: [], pictures: {} });
  });
  // The server never answers.
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  deviceStore.backing = null;
  const game = new IdleVornGame();
  Platform.init(game);
  SoundMgr.soundOpened = false;
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
  StorageEntry.init(roleData);
  replaceCfg(makeConfig());
  for (const { path } of [loaderUi, gameUi]) UIPackage.addPackage(path);
  DlgMgr.init();
  fillSlots();
  // Effects are over at once where nothing draws them.
  layer3DSlot.fill(null);
  game.init(null, () => {});
  const tap = (x: number, y: number) => {
    pointer.press(x, y);
    pointer.release(x, y);
    pass(0.5);
  };
  return {
    find,
    state,
    pass,
    savedPlayer,
    tap,
    /** Taps the middle of what has that path. */
    click(path: string): void {
      const { x, y, width, height } = find(path)!;
      tap(x + width / 2, y + height / 2);
    },
    slide(from: number, to: number, y: number): void {
      pointer.press(from, y);
      for (let step = 1; step <= 8; step += 1) {
        pointer.move(from + ((to - from) * step) / 8, y);
        pass(0.02);
      }
      pointer.release(to, y);
    },
  };
}
