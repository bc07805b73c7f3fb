import { ItemBag } from '../../../src/data/items/ItemBag';
import { RpcServer } from '../../../src/data/records/RpcServer';
import { TableServer } from '../../../src/data/tables/TableServer';
import { Cfg } from '../../../src/foundation/Cfg';
import { random } from '../../../src/foundation/random';
import { FishingDlg } from '../../../src/sidegames/fishing/FishingDlg';
import { FishingEndDlg } from '../../../src/sidegames/fishing/FishingEndDlg';
import { FishingEntryDlg } from '../../../src/sidegames/fishing/FishingEntryDlg';
import { FishingMgr } from '../../../src/sidegames/fishing/FishingMgr';
import { DlgMgr } from '../../../src/ui/DlgMgr';
import type { Activity } from '../ParkPlayer';
import { press, watchFor } from '../screens';

const longestRun = 90;
/** So many tickets are used up even by who would do something else. */
const pile = 4;
/** Seconds that the boat glides on after a press, and how far off the player's eye is at most, in stage units. */
const glide = 0.2;
const error = 70;
/** Nobody waits longer than this for a good place. */
const patience = 6;

interface Point {
  x: number;
  y: number;
}

/** Goes where a holy vorn is still to be found, and tries for what lies deepest. */
export const fishing: Activity = {
  name: 'fishing',
  play(player) {
    const mgr = FishingMgr.me;
    if (!mgr.isFishingUnlocked() || !ItemBag.me.hasItem(ItemBag.FishingTicket)) return;
    const isEnough = ItemBag.me.getItemNum(ItemBag.FishingTicket) < pile;
    if (mgr.fishingCountToday >= player.habits.rounds && isEnough) return;
    const open = Cfg.SpVornCfg.spVorn.filter(({ id }) => mgr.isSpVornUnlocked(id));
    const isNew = (vorn: number) => !RpcServer.vornData.getVornTypeUnlock(TableServer.vornTable.getVornType(vorn));
    const water = open.find(({ id }) => isNew(id)) ?? open.at(-1);
    if (!water) return;
    FishingEntryDlg.show(water.fishLv);
    press(DlgMgr.getDlg(FishingEntryDlg)!, 'fishingBtn');
    fishOut(DlgMgr.getDlg(FishingDlg)!);
    player.spend(2);
  },
};

/** Uses all hooks. */
function fishOut(board: FishingDlg): void {
  for (let casts = 0; casts < longestRun && !DlgMgr.getDlg(FishingEndDlg); casts += 1) {
    awaitPlace(board);
    press(board, 'fishBtn');
    watchFor(1);
  }
  press(DlgMgr.getDlg(FishingEndDlg)!, 'returnBtn');
}

/** Until the boat will stop over the deepest thing, as far as one can tell. */
function awaitPlace(board: FishingDlg): void {
  const floating = (Reflect.get(board, '_floating') as (Point | undefined)[]).filter((one) => one !== undefined);
  const hook: Point = Reflect.get(board, '_hook');
  const aim = floating.sort((a, b) => b.y - a.y)[0];
  const off = error * (2 * random() - 1);
  for (let waited = 0; aim && waited < patience; waited += 0.1) {
    const before = hook.x;
    watchFor(0.1);
    const stop = hook.x + ((hook.x - before) / 0.1) * glide;
    if (Math.abs(stop + off - aim.x) < 15) return;
  }
}
