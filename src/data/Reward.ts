import { ttt } from '../foundation/text';
import { BigIntegerVorn } from '../ui/widgets/BigIntegerVorn';
import { ItemBag } from './items/ItemBag';
import { RewardType, RewardVO } from './rewards';
import { TableServer } from './tables/TableServer';

type Shown = Pick<RewardVO, 'id' | 'type'>;
type Counted = Pick<RewardVO, 'id' | 'type' | 'number'>;

/** How rewards look wherever they are shown, and how they are named and counted there. */
export class Reward {
  /** Address of the picture; empty when there is none. */
  static icon({ id, type }: Shown): string {
    if (type === RewardType.Item) return ItemBag.me.fetchItemBase(id).icon;
    if (type === RewardType.Fossil) return TableServer.fossilTable.getFossil(id)?.fossilRes ?? '';
    if (type === RewardType.Vorn) return TableServer.vornTable.getVorn(id)?.merry ?? '';
    return '';
  }

  /** For places with more room. */
  static largeIcon(reward: Shown): string {
    const large = reward.type === RewardType.Item && ItemBag.me.fetchItemBase(reward.id).cfg.icon2;
    return large || Reward.icon(reward);
  }

  static name({ id, type }: Shown): string {
    const { vornTable } = TableServer;
    if (type === RewardType.Item) return ItemBag.me.fetchItemBase(id).name;
    if (type === RewardType.Vorn) return vornTable.getVorn(id)?.name ?? '';
    return `${vornTable.getVornByFossilID(id)?.name ?? ''}${ttt('化石')}`;
  }

  /** Coins, also those of a money bag. */
  static isCoins({ id, type }: Shown): boolean {
    return type === RewardType.Item && (id === ItemBag.MoneyId || id === ItemBag.MoneyBagId);
  }

  static isDiamonds({ id, type }: Shown): boolean {
    return type === RewardType.Item && id === ItemBag.DiamondId;
  }

  /** How many of it the player gets: parts of a money bag are worth more with each park level. */
  static count({ id, number, type }: Counted): number {
    const isBag = type === RewardType.Item && id === ItemBag.MoneyBagId;
    return isBag ? ItemBag.me.goldCoinPartToNum(number) : number;
  }

  /** A money bag as the coins that it holds; all else as it is. */
  static inCoins(reward: RewardVO): RewardVO {
    if (!Reward.isCoins(reward)) return reward;
    return new RewardVO(ItemBag.MoneyId, Reward.count(reward), reward.type, reward.log);
  }

  /** The count as it is written: that of coins in short. */
  static amount(reward: Counted): string {
    const count = Reward.count(reward);
    return Reward.isCoins(reward) ? BigIntegerVorn.formatCoin(count) : String(count);
  }
}
