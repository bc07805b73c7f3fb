import type { ItemCount } from '../../../world/tables/types';
import { _Math } from '../../foundation/_Math';
import { smartCall } from '../../foundation/values';
import { RpcServer } from '../records/RpcServer';
import type { Item } from './Item';
import { ItemBag } from './ItemBag';
import { addRandomVorns } from './randomVorns';

/** What came out of an item. No item holds fossils so far. */
export const itemUseRetType = { power: 0, vorn: 1, fossil: 2, collection: 3 } as const;
export type itemUseRetType = (typeof itemUseRetType)[keyof typeof itemUseRetType];

/** Hears once of all that came out, one entry for each id. */
export type ItemUsed = (results: ItemCount[], kind: itemUseRetType) => void;

interface Effect {
  kind: itemUseRetType;
  /** Does it `num` times and answers what came out. */
  // biome-ignore lint/suspicious/noExplicitAny: each effect has arguments of its own
  apply(num: number, args: any): ItemCount[];
}

/** By their names in the item table. */
const effects: Record<string, Effect> = {
  AddStamina: { kind: itemUseRetType.power, apply: addStamina },
  AddVorn: { kind: itemUseRetType.vorn, apply: (num, choices) => count(addRandomVorns(num, choices)) },
  AddCollection: { kind: itemUseRetType.collection, apply: addCollection },
};

/** What items do that don't lie in the bag. */
export class ItemUse {
  /** Callers name the stack that it comes from, if any; no effect asks for it. */
  static useItem(id: number, num = 1, _item?: Item | null, callback?: ItemUsed | null, caller?: unknown): void {
    const base = ItemBag.me.getItemBase(id);
    if (!base?.useFunc) {
      console.error('invalidItem', id);
      return;
    }
    const effect = effects[base.useFunc];
    if (effect) smartCall(callback, caller, effect.apply(num, base.useArgs), effect.kind);
  }

  static addItemID(results: ItemCount[], id: number, num = 1): void {
    const entry = results.find((result) => result.id === id);
    if (entry) entry.num += num;
    else results.push({ id, num });
  }
}

function count(ids: number[]): ItemCount[] {
  const results: ItemCount[] = [];
  for (const id of ids) ItemUse.addItemID(results, id);
  return results;
}

function addStamina(num: number): ItemCount[] {
  RpcServer.powerData.addPower(num);
  return [{ id: ItemBag.PowerId, num }];
}

function addCollection(num: number, choices: { id: number; weight: number }[]): ItemCount[] {
  const drawn = Array.from({ length: num }, () => choices[_Math.rand_weights_by(choices, 'weight')].id);
  for (const id of drawn) ItemBag.me.addItem(id);
  return count(drawn);
}
