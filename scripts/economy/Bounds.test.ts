import { expect, it, vi } from 'vitest';
import { Bounds } from './Bounds';
import { openGame } from './openGame';
import { ParkPlayer } from './ParkPlayer';
import { kinds, playDays } from './visits';

it('keeps the two weeks of somebody in a hurry free of walls, and coins worth having', () => {
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  openGame(7, true);
  const { habits, visits } = kinds.hurried;
  const player = new ParkPlayer(habits);
  const bounds = new Bounds(player);
  playDays(player, 14, visits, bounds);
  const { dullVisits, dullDays, levelWait, hoard, film, rich, end } = bounds;
  // Bad luck can cost one visit its news.
  expect(dullVisits, 'visits of the first days without anything new').toBeLessThanOrEqual(1);
  expect(dullDays, 'later days in a row without anything new').toBeLessThanOrEqual(2);
  expect(levelWait, 'days without a new park level').toBeLessThanOrEqual(3);
  expect(hoard, 'coins left at the end of a visit, in days of income').toBeLessThan(0.5);
  expect(film, 'minutes of income that a film for coins brings').toBeGreaterThan(15);
  expect(rich, 'part of the visits that begin with enough for something').toBeGreaterThan(0.8);
  expect(end, 'the day on which the goals are used up').toBeNull();
}, 120_000);
