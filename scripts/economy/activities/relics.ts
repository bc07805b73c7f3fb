import { CollectionMgr } from '../../../src/dig/CollectionMgr';
import { CollectionDlg } from '../../../src/dig/collection/CollectionDlg';
import { relics as relicIds } from '../../../world/tables/items';
import type { Activity } from '../ParkPlayer';
import { openScreen, press } from '../screens';

/** Puts up collectibles, and raises them. */
export const relics: Activity = {
  name: 'relics',
  play(player) {
    if (!CollectionMgr.me.refreshReminder()) return;
    const screen = openScreen(CollectionDlg);
    for (const i of relicIds.keys()) {
      while (CollectionMgr.me.getCollectionStatus(relicIds[i]) > 1 && press(screen, `list/${i}/upgradeBtn`)) {
        player.spend(1.5);
      }
    }
    screen.Close();
  },
};
