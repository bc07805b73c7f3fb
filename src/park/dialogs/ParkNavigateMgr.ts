import { ItemBag } from '../../data/items/ItemBag';
import { parkTargetSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import { VornPark } from '../VornPark';

/** Whether the button of the navigator has something to tell. */
export class ParkNavigateMgr {
  private static _me: ParkNavigateMgr | null = null;

  /** Set once the player has seen the navigator in this run: from then on it is silent. */
  navDlgOpened = false;

  static get me(): ParkNavigateMgr {
    ParkNavigateMgr._me ??= new ParkNavigateMgr();
    return ParkNavigateMgr._me;
  }

  /** Whether some habitat has a merge that the player can have now. */
  refreshReminder(): boolean {
    if (this.navDlgOpened) return false;
    return VornPark.me.getAllUnlockHabitat().some((habitat) => {
      const row = TableServer.vornTable.getVorn(habitat.getMinLvlCanMergeId());
      if (!row || row.parkLevel > parkTargetSlot.use.parkLevel()) return false;
      return ItemBag.me.getItemNum(row.upgradeCost.id) >= row.upgradeCostAfterBuff;
    });
  }
}
