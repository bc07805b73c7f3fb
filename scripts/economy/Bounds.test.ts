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
  expect(dullVisits).toBeLessThanOrEqual(1);
  expect(dullDays).toBeLessThanOrEqual(2);
  expect(levelWait).toBeLessThanOrEqual(3);
  expect(hoard).toBeLessThan(0.5);
  expect(film).toBeGreaterThan(15);
  expect(rich).toBeGreaterThan(0.8);
  expect(end).toBeNull();
}, 120_000);
