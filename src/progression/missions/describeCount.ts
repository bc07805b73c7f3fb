import { ItemBag } from '../../data/items/ItemBag';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';

/** How many of an item there are to win; a money bag says what it is worth at the present park level. */
export function describeCount(item: number, num: number): string {
  return item === ItemBag.MoneyBagId ? BigIntegerVorn.formatCoin(ItemBag.me.goldCoinPartToNum(num)) : String(num);
}
