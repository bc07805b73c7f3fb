import { afterAll, beforeAll, expect, it } from 'vitest';
import { Books } from './books';
import { Game } from './game';
import { LedPlayer } from './LedPlayer';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare({ newPlayer: '' });
});

afterAll(() => game?.close());

const isLed = async () => {
  const { vorns, parkLevel } = await game.state();
  return !(vorns.length && parkLevel);
};

it('leads a new player from an empty park to a living vorn, an open gate and the first level', async () => {
  await game.newDevice();
  await game.start();
  expect(await game.state()).toMatchObject({ vorns: [], buildings: [{ type: 'gate' }], parkLevel: 0 });
  const books = new Books(game);
  await books.open();
  const player = new LedPlayer(game);
  while (await isLed()) await player.follow();
  await books.check();
  const { vorns, buildings } = await game.state();
  expect([vorns, buildings.length]).toEqual([[{ id: 10011, where: 'Habitat' }], 2]);
  expect(game.complaints).toEqual([]);
});

it('goes on after a reload at any step', async () => {
  await game.newDevice();
  await game.start();
  const player = new LedPlayer(game);
  const heard = new Set<string>();
  while (await isLed()) {
    const words = await player.hears();
    if (!words || heard.has(words)) {
      await player.follow();
    } else {
      heard.add(words);
      await game.pass(1);
      await game.start();
    }
  }
  expect(heard.size).toBeGreaterThan(15);
  expect(game.complaints).toEqual([]);
});
