import { randomEventSlot } from '../../../src/park/services';
import { DlgMgr } from '../../../src/ui/DlgMgr';
import { CustomerAdvScene } from '../../../src/visitors/customer/bubbles/CustomerAdvScene';
import type { CustomerBubble } from '../../../src/visitors/customer/bubbles/CustomerBubble';
import { CustomerHappyAfterScene } from '../../../src/visitors/customer/bubbles/CustomerHappyAfterScene';
import { CustomerItemScene } from '../../../src/visitors/customer/bubbles/CustomerItemScene';
import { CustomerHolder } from '../../../src/visitors/customer/CustomerHolder';
import { RandomEventMgr } from '../../../src/visitors/events/RandomEventMgr';
import { RandomEventRewardDlg } from '../../../src/visitors/events/RandomEventRewardDlg';
import type { Activity } from '../ParkPlayer';
import { accept, press } from '../screens';

/** Taps the bubbles of all visitors in sight, and helps who is lost. */
export const guests: Activity = {
  name: 'visitors',
  play(player) {
    help();
    const bubbles: CustomerBubble[] = [];
    const gifts: CustomerBubble[] = [];
    CustomerHolder.me.traverse(({ avatar }) => {
      const node = avatar.sceneNpc?.node;
      const coins = node?.getComponent(CustomerHappyAfterScene);
      const gift = node?.getComponent(CustomerAdvScene) ?? node?.getComponent(CustomerItemScene);
      if (coins) bubbles.push(coins);
      if (gift) gifts.push(gift);
    });
    for (const bubble of bubbles) tap(bubble);
    if (gifts.length && player.watches()) {
      tap(gifts[0]);
      const offer = DlgMgr.getDlg(RandomEventRewardDlg);
      if (offer) press(offer, 'videoBtn');
      accept();
    }
    if (bubbles.length || gifts.length) player.spend(1 + bubbles.length);
  },
};

/** Its picture is the bubble's own business. */
const tap = (bubble: CustomerBubble) => void Reflect.get(bubble, '_root').event('click');

function help(): void {
  const mgr = RandomEventMgr.me;
  const [event] = mgr.randomEvents;
  if (!event) return;
  randomEventSlot.use.showReward(event, () => {
    const stray = mgr.vornErrorInfo;
    if (stray) mgr.saveErrorVorn(stray.vornID, stray.targetHabitat);
    else mgr.saveCryCustomer();
  });
  DlgMgr.closeDlg(RandomEventRewardDlg);
  accept();
}
