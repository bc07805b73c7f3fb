import type { ItemCount } from '../../../world/tables/types';
import { toNumber } from '../../foundation/values';
import { highest } from '../records/salvage';
import { ItemBag } from './ItemBag';
import type { ItemBase } from './ItemBase';

/** How many of one item the player holds. */
export class Item {
  readonly base: ItemBase;

  private constructor(
    readonly id: number,
    public num: number,
  ) {
    this.base = ItemBag.me.fetchItemBase(id);
  }

  /** One, unless `num` is a number. */
  static create(id: number, num?: number): Item {
    return new Item(id, toNumber(num, 1));
  }

  static deserialize({ id, num }: ItemCount): Item {
    return Item.create(id, num);
  }

  get type(): string {
    return this.base.type;
  }

  get name(): string {
    return this.base.name;
  }

  get icon(): string {
    return this.base.icon;
  }

  use(num?: number): void {
    this.base.use(num || 1, this);
  }

  /** Never more than the next start will read. */
  serialize(): ItemCount {
    return { id: this.id, num: Math.min(this.num, highest) };
  }
}
