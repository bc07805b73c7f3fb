import { afterAll, beforeAll, it } from 'vitest';
import { Game } from './game';
import { RandomPlayer } from './RandomPlayer';

/**
 * RANDOM_PLAY=60 plays an hour of the game; SEED=7 does again what the player with that seed did. CI meets the same player
 * each time, so that what it says is about the change, and refuses only what goes wrong again.
 */
const minutes = Number(process.env.RANDOM_PLAY ?? 10);
const seed = Number(process.env.SEED ?? (process.env.CI ? 1 : Date.now() % 1_000_000));

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
});

afterAll(() => game?.close());

const options = { timeout: minutes * 60_000, retry: process.env.CI ? 2 : 0 };

it(`keeps every coin for ${minutes} minutes, whatever happens`, options, async () => {
  await game.newDevice();
  const player = new RandomPlayer(game, seed);
  await player.play(minutes).catch((error) => {
    throw new Error([`SEED=${seed}: ${error.message}`, ...player.diary.slice(-40)].join('\n'));
  });
});
