/*
 * Checks the pool's bound, its counts and its guard against objects that are handed back twice.
 */
import { expect, it, vi } from 'vitest';
import { ResourceObject } from './ResourceObject';
import { ResourcePool } from './ResourcePool';

/**
 * Mocks as instance fields count the calls for each object separately.
 */
class Thing extends ResourceObject {
  _gabage = vi.fn();
  _dispose = vi.fn();
}

it('keeps what it has room for, and ends the rest', () => {
  const pool = new ResourcePool(2, () => new Thing());
  const things = [pool.fetch(), pool.fetch(), pool.fetch()];
  for (const thing of things) expect(pool.gabage(thing)).toBe(null);
  expect(things.map(({ _dispose }) => _dispose.mock.calls.length)).toEqual([0, 0, 1]);
  // The last object kept is the first to leave again, and fetching clears its mark.
  expect([pool.fetch(), things[1]._recycled]).toEqual([things[1], false]);
  expect(pool.profile('Thing')).toBe('Thing 1/1 (max=2)');
});

it('cleans up once, also when the clean-up hands the same object back', () => {
  const pool = new ResourcePool(5, () => new Thing());
  const thing = pool.fetch();
  // Calls back into the pool during the clean-up; without the mark set beforehand this would
  // recurse endlessly.
  thing._gabage.mockImplementation(() => pool.gabage(thing));
  pool.gabage(thing);
  pool.gabage(thing);
  expect([thing._gabage.mock.calls.length, pool.poolNum, pool.usedNum]).toEqual([1, 1, 0]);
});
