import type { ItemRow } from '../../../world/tables/types';
import type { Item } from './Item';
import { ItemUse, type ItemUsed } from './ItemUse';

/** Types of items on which the game's own code depends. */
export const ItemType = { Money: 'money', Collection: 'collection', Default: 'default' } as const;

/** A row of the item table, or what stands in for one. */
type Row = Omit<ItemRow, 'type'> & { type?: string };

/** What the item table says of an item. */
export class ItemBase {
  /** `cfg` is the whole row, for columns that only some screens read. */
  constructor(readonly cfg: Row) {}

  get id(): number {
    return this.cfg.id;
  }

  get type(): string {
    return this.cfg.type ?? ItemType.Default;
  }

  get name(): string {
    return this.cfg.name;
  }

  get icon(): string {
    return this.cfg.icon;
  }

  /** What the item does at once; one that does something is never kept in the bag. */
  get useFunc(): ItemRow['useFunc'] {
    return this.cfg.useFunc;
  }

  get useArgs(): ItemRow['useArgs'] {
    return this.cfg.useArgs;
  }

  use(num = 1, item?: Item | null, callback?: ItemUsed | null, caller?: unknown): void {
    ItemUse.useItem(this.id, num, item, callback, caller);
  }
}
