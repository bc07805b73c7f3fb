import { afterEach, it, vi } from 'vitest';
import { chosen, seed } from '../unit/chosen';
import { BlindGame } from './BlindGame';
import { Game } from './Game';
import { type Played, RandomPlayer } from './RandomPlayer';

/**
 * RANDOM_PLAY=60 plays an hour of the game, SEED=7 does again what the player with that seed did, and PLAYER=complete begins as
 * that prepared player. CI meets the same player each time, so that what it says is about the change, and refuses only what
 * goes wrong again. For long plays, leave the page out: -t "without a page".
 */
const { PLAYER: newPlayer, CI } = process.env;
const minutes = (usual: number) => chosen('RANDOM_PLAY', usual);
const options = { timeout: minutes(10) * 120_000, retry: CI ? 2 : 0 };

async function play(game: Played, length: number): Promise<void> {
  const player = new RandomPlayer(game, seed);
  await player.play(length).catch((error) => {
    throw new Error([`SEED=${seed}: ${error.message}`, ...player.diary.slice(-40)].join('\n'));
  });
}

afterEach(() => vi.restoreAllMocks());

it('keeps every coin, whatever happens', options, async () => {
  const game = await Game.prepare({ newPlayer: newPlayer ?? 'settled' });
  try {
    await game.newDevice();
    await play(game, minutes(7));
  } finally {
    await game.close();
  }
});

it('keeps every coin without a page, too', options, async () => {
  await play(new BlindGame(newPlayer ?? 'adventurer', seed), minutes(10));
});
