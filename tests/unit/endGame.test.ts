import { afterEach, expect, it, vi } from 'vitest';
import { BlindGame } from '../play/BlindGame';
import { RandomPlayer } from '../play/RandomPlayer';

afterEach(() => vi.restoreAllMocks());

/** What somebody does in two minutes, and what comes of it. */
async function play(player: string, seed: number) {
  vi.spyOn(Date, 'now').mockReturnValue(new Date(2026, 0, 14, 8).getTime());
  const game = new BlindGame(player, seed);
  const hand = new RandomPlayer(game, seed);
  await hand.play(2);
  return { diary: hand.diary, state: await game.state(), complaints: game.complaints };
}

it('leaves the next game nothing of the one before', { timeout: 300_000 }, async () => {
  const first = await play('veteran', 3);
  await play('adventurer', 4);
  expect(await play('veteran', 3)).toEqual(first);
});
