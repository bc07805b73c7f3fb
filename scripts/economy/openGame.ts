import { IdleVornGame } from '../../src/boot/IdleVornGame';
import { managers } from '../../src/boot/managers';
import { fillSlots } from '../../src/boot/slots';
import { RpcServer } from '../../src/data/records/RpcServer';
import { digDrawsSlot } from '../../src/data/services';
import { network } from '../../src/engine/host/network';
import { replaceCfg } from '../../src/foundation/Cfg';
import { frameClock } from '../../src/foundation/FrameClock';
import { setRandomSource } from '../../src/foundation/random';
import { GameDataKey } from '../../src/foundation/storageKeys';
import { UIPackage } from '../../src/kit/UIPackage';
import { nativeShellSlot } from '../../src/link/services';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VornPark } from '../../src/park/VornPark';
import { Platform } from '../../src/platform/Platform';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { gameUi } from '../../world/screens/game';
import { makeConfig } from '../../world/tables/index';
import { makeGround } from './digging';

/**
 * Starts the game for a new player, once in a process: all of it but its screens. Nothing is drawn, loaded or sent, and the
 * same dice fall each time.
 */
export function openGame(seed = 7): void {
  setRandomSource(makeDice(seed));
  frameClock.now = new Date(2026, 0, 5, 8).getTime();
  network.send = () => () => {};
  const game = new IdleVornGame();
  fillSlots();
  nativeShellSlot.fill(null);
  if (!digDrawsSlot.filled) digDrawsSlot.fill(makeGround());
  Platform.init(game);
  replaceCfg(makeConfig());
  // Visitors would throw the same dice: nobody comes, not even for a new vorn.
  StorageEntry.init({ [GameDataKey.CloseCustomerBorn]: true });
  DlgMgr.init();
  UIPackage.addFile({ name: gameUi.name, components: gameUi.components, clips: [], atlases: [], pictures: {} });
  for (const { start } of managers) start?.();
  RpcServer.vornData.offAllCaller(VornPark.me.customerHolder);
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
