/*
 * Pays a random amount of coins on a tap, raised by the collection's buff, and then clears the
 * mood.
 */
import { book } from '../../../data/booking';
import { ItemBag } from '../../../data/items/ItemBag';
import { RewardVO } from '../../../data/rewards';
import { collectionBuffSlot } from '../../../data/services';
import { CollectionBuffType } from '../../../data/tables/CollectionTable';
import { _Math } from '../../../foundation/_Math';
import { Cfg } from '../../../foundation/Cfg';
import { Stat } from '../../../link/Stat';
import { showGains } from '../../../park/home/showGain';
import { CustomerEmotion } from '../kinds';
import { CustomerBubble } from './CustomerBubble';

/** Coins of a visitor that has cheered. */
export class CustomerHappyAfterScene extends CustomerBubble {
  protected get asset(): string {
    return 'CustomerHappyAfterEmotion';
  }

  protected override onShow(): void {
    this._fitFigure();
    this._standOnFeet();
  }

  protected override _handleClick(): void {
    // Comes first, so that a second touch can't book the coins again.
    this._root.touchable = false;
    const { id, num } = Cfg.CustomerCfg.happyCustomerReward;
    if (id === ItemBag.MoneyBagId) {
      Stat.track(Stat.TrackName.CustomerCoin);
      const coins = ItemBag.me.goldCoinPartToNum(_Math.random_range(num.min, num.max));
      const buff = collectionBuffSlot.use.getBuffByType(CollectionBuffType.coinCustomer);
      // Rounded down after the buff: 101 coins with a buff of 0.5 make 151.5, and 151 are booked.
      const gain = [RewardVO.item(ItemBag.MoneyId, Math.floor(coins * (1 + buff)))];
      // The gain starts from the bubble's icon, so this must run before the mood changes:
      // CustomerScene then disposes of the bubble.
      showGains(book({ gain }), [this.GetUIChild('eventLoader', this._root)!]);
    }
    this._customer.setEmotion(CustomerEmotion.Faceless);
  }
}
