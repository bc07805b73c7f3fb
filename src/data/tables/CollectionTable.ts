import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { ItemBag } from '../items/ItemBag';
import { type ItemBase, ItemType } from '../items/ItemBase';
import { groupRows, readRows, SheetRow } from './SheetRow';

/** What a collectible makes better. */
export const CollectionBuffType = {
  vornMergeCost: 1,
  digMore: 2,
  habitatMoneyMax: 3,
  ticketLobbyIncome: 4,
  coinCustomer: 5,
  storeIncome: 6,
} as const;
export type CollectionBuffType = (typeof CollectionBuffType)[keyof typeof CollectionBuffType];

/** One collectible at one level. */
export class CollectionBase extends SheetRow<'collection'> {
  /** Also the id of its item. */
  readonly id = this._integer('id');
  readonly type = this._integer('type');
  /** Items that the next level costs; negative at the top. */
  readonly upgradeNum = this._integer('upgradeNum');
  readonly quality = this._integer('quality');
  /** The buff in percent. */
  readonly addition = this._integer('addition');
  readonly desc = this._text('desc');
  readonly name = this._text('name');
  readonly level = this._integer('level');
  readonly formula = this._text('formula');

  constructor(cells: readonly Cell[]) {
    super('collection', cells);
  }
}

export class CollectionTable {
  /** The levels of each collectible, from 0 up, in the order of the sheet. */
  readonly collectionDic: FastDict<CollectionBase[]>;

  constructor(sheet: Sheet, firstRow: number) {
    this.collectionDic = groupRows(readRows(sheet, firstRow, CollectionBase), 'id');
  }

  getCollection(id: number | string): CollectionBase[] | undefined {
    return this.collectionDic.getValue(id);
  }

  /** The items of all collectibles, in the order of the item table. */
  getAllCollections(): ItemBase[] {
    const collections: ItemBase[] = [];
    ItemBag.me.traverseItemBase((base) => {
      if (base.type === ItemType.Collection) collections.push(base);
    });
    return collections;
  }
}
