import { IdleVornGame } from '../../src/boot/IdleVornGame';
import { managers } from '../../src/boot/managers';
import { fillSlots } from '../../src/boot/slots';
import { RpcServer } from '../../src/data/records/RpcServer';
import { network } from '../../src/engine/host/network';
import { Cfg, replaceCfg } from '../../src/foundation/Cfg';
import { frameClock } from '../../src/foundation/FrameClock';
import { setRandomSource } from '../../src/foundation/random';
import { GameDataKey } from '../../src/foundation/storageKeys';
import { UIPackage } from '../../src/kit/UIPackage';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VornPark } from '../../src/park/VornPark';
import { Platform } from '../../src/platform/Platform';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { UILoader } from '../../src/ui/UILoader';
import { gameUi } from '../../world/screens/game';
import { loader as loaderUi } from '../../world/screens/loader';
import { makeConfig } from '../../world/tables/index';

/** The die of the dice board comes in a package of its own. */
const die = { name: 'dice', width: 10, height: 10, frames: [], interval: 1 };

/**
 * Starts the game for a new player who needs no guide, once in a process: all of it but the home screen. Nothing is drawn,
 * loaded, kept or sent, videos are over at once, and the same dice fall each time.
 */
export function openGame(seed = 7, hasVisitors = false): void {
  setRandomSource(makeDice(seed));
  frameClock.now = new Date(2026, 0, 5, 8).getTime();
  network.send = () => () => {};
  const game = new IdleVornGame();
  fillSlots();
  Platform.init(game);
  Platform.inst.setLocalStorageAsync = () => true;
  replaceCfg(makeConfig());
  Cfg.AdvCfg.isFree = true;
  // Visitors throw the same dice: without them nobody comes, not even for a new vorn.
  StorageEntry.init({
    [GameDataKey.CloseCustomerBorn]: !hasVisitors,
    [GameDataKey.DoneGuide]: Object.values(Cfg.GuideName),
  });
  DlgMgr.init();
  for (const { name, components } of [loaderUi, gameUi]) {
    UIPackage.addFile({ name, components, clips: [die], atlases: [], pictures: {} });
  }
  for (const { start } of managers) start?.();
  if (!hasVisitors) RpcServer.vornData.offAllCaller(VornPark.me.customerHolder);
  UILoader.me.loadUI = (name, _, came, caller) => came?.call(caller, UIPackage.createObject(gameUi.name, name));
  game._newPlayerReward();
}

/** From 0 up to 1, 2,147,483,646 throws before the first comes again. */
export function makeDice(seed: number): () => number {
  let last = seed;
  return () => {
    last = (last * 48_271) % 2_147_483_647;
    return last / 2_147_483_647;
  };
}
