import { ItemBag } from '../../data/items/ItemBag';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import type { MailReward } from './MailData';
import { inCoins } from './MailMgr';

/** One of the things that a mail brings. */
export class MailRewardWrapper extends UIWrapperBase {
  resetData(reward: MailReward): void {
    const { itemId, num } = inCoins(reward);
    this.SetIcon('icon', ItemBag.me.fetchItemBase(itemId).icon);
    this.SetText('numTxt', itemId === ItemBag.MoneyId ? BigIntegerVorn.formatCoin(num) : String(num));
  }
}
