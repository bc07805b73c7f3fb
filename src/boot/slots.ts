import { ItemBag } from '../data/items/ItemBag';
import { Player } from '../data/player/Player';
import {
  collectionBuffSlot,
  digDrawsSlot,
  fightSlot,
  parkSlot,
  parkTargetSlot,
  redDotSlot,
  shopSlot,
} from '../data/services';
import { buildStateSlot } from '../foundation/AppSetting';
import { noticeSlot } from '../foundation/notices';
import { deviceStoreSlot, timeSourceSlot } from '../foundation/TimeUtil';
import { languageSlot } from '../foundation/text';
import { BGAsk } from '../link/BGAsk';
import { buildState, serverTime } from '../link/fillings';
import { launchSlot, loadingSlot, nativeShellSlot } from '../link/services';
import { pendingSavesSlot } from '../link/store/pendingSaves';
import { StorageEntry } from '../link/store/StorageEntry';
import { openDataSlot } from '../platform/Open';
import { gameServerSlot, playerSlot } from '../platform/services';
import { loadingScreen, notices } from '../ui/fillings';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { bannerSlot, guideSlot, layer3DSlot, openWidgetSlot, parkVisibilitySlot, touchEndSlot } from '../ui/services';
import { TouchMgr } from '../ui/widgets/TouchMgr';

/** Every slot of the game, and who answers there. Nobody yet, where it says null: then the slot's defaults do. */
export function fillSlots(): void {
  // foundation/
  buildStateSlot.fill(buildState);
  deviceStoreSlot.fill(StorageEntry.local);
  timeSourceSlot.fill(serverTime);
  noticeSlot.fill(notices);
  languageSlot.fill(null);

  // platform/
  gameServerSlot.fill({
    rpc: (path, pars) => BGAsk.rpc(path, pars),
    getValue: (key, fallback) => StorageEntry.remote.getValue(key, fallback),
    setValue: (key, value) => StorageEntry.remote.setValue(key, value),
  });
  playerSlot.fill({ mid: () => Player.mid });
  openDataSlot.fill(null);

  // link/
  loadingSlot.fill(loadingScreen);
  launchSlot.fill({
    launched: (mid) => {
      Player.mid = mid;
    },
  });
  pendingSavesSlot.fill(ItemBag);
  nativeShellSlot.fill(null);

  // ui/
  touchEndSlot.fill(TouchMgr.me);
  guideSlot.fill(null);
  parkVisibilitySlot.fill(null);
  layer3DSlot.fill(null);
  openWidgetSlot.fill(null);
  bannerSlot.fill(null);

  // data/
  redDotSlot.fill({ refresh: (dot) => NotifyMgr.me.invalidNode(NotifyNodeID[dot]) });
  digDrawsSlot.fill(null);
  collectionBuffSlot.fill(null);
  fightSlot.fill(null);
  parkTargetSlot.fill(null);
  parkSlot.fill(null);
  shopSlot.fill(null);
}
