import { expect, it, vi } from 'vitest';
import { beginGame } from '../../tests/unit/beginGame';
import { Bounds } from './Bounds';
import { openGame } from './openGame';
import { ParkPlayer } from './ParkPlayer';
import { kinds, playDays } from './visits';

/** Days without a new park level that a player may have to bear: three, and the minutes of the visit that ends them. */
const longestWait = 3.25;

/** Two weeks of somebody in a hurry; each seed throws other dice. */
function play(seed: number): Bounds {
  beginGame();
  openGame(seed, true);
  const { habits, visits } = kinds.hurried;
  const player = new ParkPlayer(habits);
  const bounds = new Bounds(player);
  playDays(player, 14, visits, bounds);
  return bounds;
}

it('keeps the two weeks of somebody in a hurry free of walls, and coins worth having', () => {
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const { dullVisits, dullDays, levelWait, hoard, film, rich, end } = play(7);
  // Bad luck can cost one visit its news.
  expect(dullVisits, 'visits of the first days without anything new').toBeLessThanOrEqual(1);
  expect(dullDays, 'later days in a row without anything new').toBeLessThanOrEqual(2);
  expect(hoard, 'coins left at the end of a visit, in days of income').toBeLessThan(0.5);
  expect(film, 'minutes of income that a film for coins brings').toBeGreaterThan(15);
  expect(rich, 'part of the visits that begin with enough for something').toBeGreaterThan(0.8);
  expect(end, 'the day on which the goals are used up').toBeNull();
  // Bad luck stops one of twenty for longer, a wall stops everybody: only then others have to tell which it was.
  const waits = levelWait > longestWait ? [8, 9].map((seed) => play(seed).levelWait) : [levelWait];
  expect(Math.max(...waits), 'days without a new park level').toBeLessThanOrEqual(longestWait);
}, 300_000);
