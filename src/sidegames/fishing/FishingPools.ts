import type { FishingLevel, ItemCount } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { deepClone, toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';

export const qualities = [1, 2, 3] as const;
export type Quality = (typeof qualities)[number];

/** The rare finds of one water: what is left of them, by quality. */
export type FishingLvPool = Record<`quality${Quality}`, ItemCount[]>;

export function levelCfg(lv: number): FishingLevel | undefined {
  return Cfg.FishingLevelCfg[`lv${lv}`];
}

/**
 * The rare finds are decks that last over runs: only what is landed leaves them, and a deck is dealt anew when it has run
 * out. What was taken is stored, not what is left, so that a changed table counts from the next start on.
 */
export class FishingPools {
  /** By level; nothing where nobody has landed anything yet. */
  private readonly _taken: (FishingLvPool | null | undefined)[] = readTaken();
  private _left = new Map<number, FishingLvPool>();

  constructor() {
    this._deal();
  }

  left(lv: number, quality: Quality): readonly ItemCount[] {
    return this._left.get(lv)?.[`quality${quality}`] ?? [];
  }

  take(lv: number, quality: Quality, id: number, num: number): void {
    const key = `quality${quality}` as const;
    const left = this._left.get(lv)?.[key];
    if (!left) return;
    subtract(left, { id, num });
    this._taken[lv] ??= { quality1: [], quality2: [], quality3: [] };
    const taken = this._taken[lv];
    if (left.length) {
      const entry = taken[key].find((one) => one.id === id);
      if (entry) entry.num += num;
      else taken[key].push({ id, num });
    } else {
      console.log('resetFishingLimitPool', lv, quality);
      taken[key] = [];
      this._deal();
    }
    StorageEntry.remote.setValue(GameDataKey.FishingFragmentPool, this._taken);
  }

  private _deal(): void {
    this._left = new Map();
    for (let lv = 1; levelCfg(lv); lv += 1) {
      const pools = qualities.map((quality) => {
        const key = `quality${quality}` as const;
        const left = deepClone(levelCfg(lv)![key]?.rewards.limit.totalPool ?? []);
        for (const entry of this._taken[lv]?.[key] ?? []) subtract(left, entry);
        return [key, left];
      });
      this._left.set(lv, Object.fromEntries(pools));
    }
  }
}

function readTaken(): (FishingLvPool | null | undefined)[] {
  const stored: unknown = StorageEntry.remote.getValue(GameDataKey.FishingFragmentPool, []);
  return Array.isArray(stored) ? stored.map(readPool) : [];
}

/** A stored list has null where its holes were. */
function readPool(stored: Partial<Record<string, unknown>> | null | undefined): FishingLvPool | null {
  if (!stored) return null;
  const entries = (key: string) => {
    const list = stored[key];
    if (!Array.isArray(list)) return [];
    return list.map((entry) => ({ id: toNumber(entry?.id), num: toNumber(entry?.num) }));
  };
  return { quality1: entries('quality1'), quality2: entries('quality2'), quality3: entries('quality3') };
}

function subtract(pool: ItemCount[], { id, num }: ItemCount): void {
  const index = pool.findIndex((entry) => entry.id === id);
  if (index < 0) return;
  pool[index].num -= num;
  if (pool[index].num <= 0) pool.splice(index, 1);
}
