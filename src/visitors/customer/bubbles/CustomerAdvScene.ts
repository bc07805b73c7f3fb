/*
 * Offers the configured diamonds on a tap, and clears the mood and counts the visitor once they
 * are paid.
 */
import { Cfg } from '../../../foundation/Cfg';
import { Stat } from '../../../link/Stat';
import { randomEventSlot } from '../../../park/services';
import { CustomerEmotion } from '../kinds';
import { CustomerBubble } from './CustomerBubble';

/** Diamonds of a special visitor. Who has left meanwhile still gives them. */
export class CustomerAdvScene extends CustomerBubble {
  protected get asset(): string {
    return 'CustomerAdvEmotion';
  }

  protected override onShow(): void {
    this._standOnFeet();
    this._stayReadable();
  }

  protected override _handleClick(): void {
    const { _customer: customer } = this;
    // Customers are reused, so the npc of the tap is kept to tell this visit from a later one.
    const { npc } = customer;
    const reward = Cfg.CustomerCfg.randomEventDiamondReward;
    randomEventSlot.use.offerReward(reward, (isPaid) => {
      if (!isPaid) return;
      Stat.track(`${Stat.TrackName.CustomerItem}_${reward.id}`);
      // With another npc the mood belongs to somebody else and stays; the count below still goes
      // up.
      if (customer.npc === npc) customer.setEmotion(CustomerEmotion.Faceless);
      randomEventSlot.use.countDiamondVisitor();
    });
  }
}
