import { expect, it, vi } from 'vitest';
import { Player } from '../../../src/data/player/Player';
import { item } from '../../../world/tables/items';
import { openGame } from '../openGame';
import { ParkPlayer } from '../ParkPlayer';
import { kinds, playDays } from '../visits';

it('lets an ordinary player earn something with everything within three days', () => {
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  openGame(7, true);
  const { habits, visits } = kinds.ordinary;
  const player = new ParkPlayer(habits);
  playDays(player, 3, visits);
  const { accounts } = player.ledger.close();
  const paying = [item.coin, item.diamond].flatMap((id) =>
    [...accounts.get(id)!].filter(([, { gained }]) => gained > 0).map(([doing]) => doing),
  );
  const games = ['missions', 'calendar', 'visitors', 'eggs', 'fishing', 'hopscotch', 'expeditions', 'league'];
  expect(
    games.filter((game) => !paying.includes(game)),
    'what has paid neither coins nor diamonds',
  ).toEqual([]);
  expect(Player.level, 'park level after three days').toBeGreaterThan(16);
  expect(Player.level, 'park level after three days').toBeLessThan(48);
}, 300_000);
