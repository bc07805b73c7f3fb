// For pages that need the park of a certain player, and none of the way there.
import { fillSlots } from '../../src/boot/slots';
import { RpcServer } from '../../src/data/records/RpcServer';
import { TableServer } from '../../src/data/tables/TableServer';
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { Cfg, replaceCfg } from '../../src/foundation/Cfg';
import { Handler } from '../../src/foundation/Handler';
import { GameDataKey } from '../../src/foundation/storageKeys';
import { Zip } from '../../src/foundation/Zip';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VornPark } from '../../src/park/VornPark';
import { Platform } from '../../src/platform/Platform';
import { DlgLayer } from '../../src/ui/DlgLayer';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { UIPrepare } from '../../src/ui/UIPrepare';
import { UIWrapperUtil } from '../../src/ui/UIWrapperUtil';

/** The park with the tables and packages as they are published. */
export async function standUp(roleData: Record<string, unknown>, ready: (park: VornPark) => void): Promise<void> {
  const build = () => {
    UIWrapperUtil.init();
    // The role data that StorageEntry.init took in `readTables` goes to the record server before
    // the park is constructed, so the park starts from the given player.
    new RpcServer().syncData(StorageEntry.remote.roleData, false);
    ready(new VornPark(DlgMgr.getLayerRoot(DlgLayer.Scene)));
  };
  // Runs when config.zip has arrived. Cfg is replaced first, because the guide names below are
  // read from it; those names mark the guides as done unless `roleData` brings its own entry under
  // the same key.
  const readTables = () => {
    replaceCfg(Zip.inflate2json(loader.getRes('config.zip')));
    new TableServer();
    // No guide leads this player.
    StorageEntry.init({ [GameDataKey.DoneGuide]: Object.values(Cfg.GuideName), ...roleData });
    // Each stage starts in the callback of the one before: fonts, then `loadLoader`, then
    // `loadMain`, and `build` last.
    loadFonts(Handler.create(null, () => UIPrepare.loadLoader(() => UIPrepare.loadMain(build))));
  };
  await engine.start({ canvas: document.querySelector('canvas'), background: '#7FCFD6' });
  loader.basePath = `${location.origin}/`;
  fillSlots();
  Platform.init({ createRankPolicy: () => null });
  DlgMgr.init();
  // Nothing awaits this load, so the promise can settle while the park doesn't exist yet. Callers
  // have to wait for `ready`.
  loader.load([{ url: 'config.zip', type: 'buffer' }], Handler.create(null, readTables));
}
