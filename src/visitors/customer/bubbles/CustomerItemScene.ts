/*
 * Shows the icon of the item named in the mood's data and offers that item on a tap. Payment
 * clears the mood and counts the entry's index.
 */
import type { ItemCustomer } from '../../../../world/tables/types';
import { ItemBag } from '../../../data/items/ItemBag';
import { Stat } from '../../../link/Stat';
import { randomEventSlot } from '../../../park/services';
import { CustomerEmotion } from '../kinds';
import { CustomerBubble } from './CustomerBubble';

/** The item that a visitor has brought. Who has left meanwhile still gives it. */
export class CustomerItemScene extends CustomerBubble {
  protected get asset(): string {
    return 'CustomerItemEmotion';
  }

  protected override onShow(): void {
    this._standOnFeet();
    this._stayReadable();
    // Item must be set together with its entry as data; without it this line throws.
    const { randomEventItemReward: reward } = this._customer.emotionData as ItemCustomer;
    this.SetIcon('eventLoader', ItemBag.me.fetchItemBase(reward.id).icon, this._root);
  }

  protected override _handleClick(): void {
    const { _customer: customer } = this;
    const { npc } = customer;
    // Entry and npc are read at the tap, because the customer may carry another visit's data when
    // the answer comes.
    const entry = customer.emotionData as ItemCustomer;
    const { randomEventItemReward: reward, itemCustomerTips: tips, freePromote, index } = entry;
    const handleDone = (isPaid: boolean) => {
      if (!isPaid) return;
      Stat.track(`${Stat.TrackName.CustomerItem}_${reward.id}`);
      // The same npc means the same visit; otherwise the newcomer keeps its mood.
      if (customer.npc === npc) customer.setEmotion(CustomerEmotion.Faceless);
      randomEventSlot.use.countItemVisitor(index);
    };
    randomEventSlot.use.offerReward(reward, handleDone, tips, freePromote);
  }
}
