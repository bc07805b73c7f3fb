import type { ItemCount } from '../../../world/tables/types';
import { _Math } from '../../foundation/_Math';
import { smartCall } from '../../foundation/values';
import { RpcServer } from '../records/RpcServer';
import { RewardType, RewardVO } from '../rewards';
import { drawVorns } from './drawVorns';
import type { Item } from './Item';
import { ItemBag } from './ItemBag';

/** What came out of an item. No item holds fossils so far. */
export const itemUseRetType = { power: 0, vorn: 1, fossil: 2, collection: 3 } as const;
export type itemUseRetType = (typeof itemUseRetType)[keyof typeof itemUseRetType];

/** Hears once of all that came out, one entry for each id. */
export type ItemUsed = (results: ItemCount[], kind: itemUseRetType) => void;

interface Effect {
  kind: itemUseRetType;
  /** What comes out when it is done `num` times. */
  // biome-ignore lint/suspicious/noExplicitAny: each effect has arguments of its own
  draw(num: number, args: any): ItemCount[];
  give(result: ItemCount): void;
}

/** By their names in the item table. */
const effects: Record<string, Effect> = {
  AddStamina: {
    kind: itemUseRetType.power,
    draw: (num) => [{ id: ItemBag.PowerId, num }],
    give: ({ num }) => RpcServer.powerData.addPower(num),
  },
  AddVorn: {
    kind: itemUseRetType.vorn,
    draw: (num, choices) => count(drawVorns(num, choices)),
    give: ({ id, num }) => void RpcServer.vornData.addVorn(id, num),
  },
  AddCollection: {
    kind: itemUseRetType.collection,
    draw: (num, choices) => count(drawRelics(num, choices)),
    give: ({ id, num }) => void ItemBag.me.addItem(id, num),
  },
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
    if (!effect) return;
    const results = effect.draw(num, base.useArgs);
    for (const result of results) effect.give(result);
    smartCall(callback, caller, results, effect.kind);
  }

  /** What comes out of so many of them, for whoever gives it later. */
  static draw(id: number, num: number): RewardVO[] {
    const { useFunc, useArgs } = ItemBag.me.fetchItemBase(id);
    const effect = useFunc && effects[useFunc];
    if (!effect) return [];
    const type = effect.kind === itemUseRetType.vorn ? RewardType.Vorn : RewardType.Item;
    return effect.draw(num, useArgs).map((result) => new RewardVO(result.id, result.num, type));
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

function drawRelics(num: number, choices: { id: number; weight: number }[]): number[] {
  return Array.from({ length: num }, () => choices[_Math.rand_weights_by(choices, 'weight')].id);
}
