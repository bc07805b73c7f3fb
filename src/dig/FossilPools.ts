import type { ItemCount } from '../../world/tables/types';
import type { GotFragments } from '../data/records/DigData';
import { RpcServer } from '../data/records/RpcServer';
import { TableServer } from '../data/tables/TableServer';
import { _Math } from '../foundation/_Math';
import { xlaya } from '../foundation/xlaya';

export type PoolID = 1 | 2 | 3;

const total = (entries: ItemCount[]) => entries.reduce((sum, { num }) => sum + num, 0);

/**
 * The fossils in the ground of each dig level: three pools, from which those are gone that the player has got. A pool that
 * has run empty is full again. What was got is all that is stored, so table and player may change between two digs.
 */
export const FossilPools = {
  /** Any of those left, each as likely as the others; undefined where the table has none. */
  draw(level: number, pool: PoolID): number | undefined {
    const left = leftIn(level, pool);
    if (left.length) return left[_Math.random_range_int(0, left.length)].id;
    xlaya.error('[G_ERR]', `dig level ${level} has no fossil in pool ${pool}`);
    return undefined;
  },

  /** Takes the fossil out. Answers all that was got from this pool, by level, for the record to store. */
  take(level: number, pool: PoolID, fossil: number): GotFragments {
    const got = RpcServer.digData.getGotFragmentsById(pool)!;
    const list = gotFrom(level, pool);
    const entry = list.find(({ id }) => id === fossil);
    if (entry) entry.num += 1;
    else list.push({ id: fossil, num: 1 });
    const isEmpty = total(list) >= total(fullPool(level, pool));
    if (isEmpty) console.log('poolReset', pool - 1);
    got[level] = isEmpty ? null : list;
    return got;
  },
};

function fullPool(level: number, pool: PoolID): ItemCount[] {
  return TableServer.digLevelTable.getDigLevel(level)?.[`pool${pool}`].filter(({ num }) => num > 0) ?? [];
}

/** Since the pool was full. More than the pool holds can only come from another table: then it is full again. */
function gotFrom(level: number, pool: PoolID): ItemCount[] {
  const got = RpcServer.digData.getGotFragmentsById(pool)?.[level] ?? [];
  return total(got) < total(fullPool(level, pool)) ? got : [];
}

function leftIn(level: number, pool: PoolID): ItemCount[] {
  const got = gotFrom(level, pool);
  return fullPool(level, pool).filter(({ id, num }) => num > (got.find((entry) => entry.id === id)?.num ?? 0));
}
