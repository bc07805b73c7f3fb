import { ItemBag } from './items/ItemBag';
import { RewardType, type RewardVO } from './rewards';
import { TableServer } from './tables/TableServer';

/** How rewards look in the lists that show them. */
export class Reward {
  /** Address of the picture; empty when there is none. */
  static icon({ id, type }: Pick<RewardVO, 'id' | 'type'>): string {
    if (type === RewardType.Item) return ItemBag.me.fetchItemBase(id).icon;
    if (type === RewardType.Fossil) return TableServer.fossilTable.getFossil(id)?.fossilRes ?? '';
    if (type === RewardType.Vorn) return TableServer.vornTable.getVorn(id)?.illustration ?? '';
    return '';
  }
}
