import { ItemBag } from '../../../src/data/items/ItemBag';
import { RpcServer } from '../../../src/data/records/RpcServer';
import { ShopDlg } from '../../../src/shop/ShopDlg';
import { ShopMgr } from '../../../src/shop/ShopMgr';
import { item } from '../../../world/tables/items';
import type { ShopItem } from '../../../world/tables/types';
import type { Activity, ParkPlayer } from '../ParkPlayer';
import { accept, openScreen, press } from '../screens';

/** Takes each offer as often as a game is played in a day: stamina when there is none left, others when there is enough for them. */
export const shop: Activity = {
  name: 'shop',
  play(player) {
    const offers = ShopMgr.me.getItems();
    const index = offers.findIndex((offer) => isWanted(offer, player));
    if (index < 0 || (!offers[index].costID && !player.watches())) return;
    player.countToday(deed(offers[index]));
    const screen = openScreen(ShopDlg);
    press(screen, `list/${index}/buyBtn`);
    accept();
    player.spend(4);
    screen.Close();
  },
};

const deed = ({ globalID }: ShopItem) => `offer ${globalID}`;

function isWanted(offer: ShopItem, player: ParkPlayer): boolean {
  const { id, globalID, costID, costNum = 0 } = offer;
  // Coins are too dear in diamonds, and a bomb only saves time.
  if (id === item.coinPart && (costID || !player.habits.watchesForCoins)) return false;
  if (id === item.bomb || player.timesToday(deed(offer)) >= player.habits.rounds) return false;
  if (id === item.stamina && RpcServer.powerData.curPower > 0) return false;
  if (id === item.fishingTicket && ItemBag.me.hasItem(id)) return false;
  if (!ShopMgr.me.checkLimit(offer) || ShopMgr.me.getItemBuyCDRest(globalID) > 0) return false;
  return costID ? costNum <= player.spareDiamonds : player.timesToday('video') < player.habits.videos;
}
