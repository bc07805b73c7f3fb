import { expect, it } from 'vitest';
import { SeedRandom } from './SeedRandom';

it('goes on drawing from the whole range, the same for the same seed', () => {
  const [one, other] = [new SeedRandom(7), new SeedRandom(7)];
  const draws = Array.from({ length: 2000 }, () => one.randInt(0, 6));
  expect(Array.from({ length: 2000 }, () => other.randInt(0, 6))).toEqual(draws);
  for (let side = 0; side < 6; side += 1) {
    expect(draws.filter((draw) => draw === side).length).toBeGreaterThan(200);
  }
});
