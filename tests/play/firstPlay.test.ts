import { afterAll, beforeAll, expect, it } from 'vitest';
import { Books } from './Books';
import { Game } from './Game';
import { LedPlayer } from './LedPlayer';

let game: Game;
let player: LedPlayer;

beforeAll(async () => {
  game = await Game.prepare({ newPlayer: '' });
  player = new LedPlayer(game);
});

afterAll(() => game?.close());

/** On the board, over a skeleton and before the first reward; without a browser the game is left at every step. */
const reloads = ['这块石头下面也有，敲开它！', '剩下的也装上去！', '做到啦！领取奖励。'];

it('leads a new player from an empty park to the first level, also after reloads', async () => {
  await game.newDevice();
  await game.start();
  expect(await game.state()).toMatchObject({ vorns: [], buildings: [{ type: 'gate' }], parkLevel: 0 });
  const books = new Books(game);
  await books.open();
  const left = new Set(reloads);
  const isLed = async () => {
    const { vorns, parkLevel } = await game.state();
    return !(vorns.length && parkLevel);
  };
  while (await isLed()) {
    if (left.delete(await player.hears())) {
      await books.check();
      await game.start();
      await books.open();
    } else {
      await player.follow();
    }
  }
  await books.check();
  const { vorns, buildings } = await game.state();
  expect([vorns, buildings.length, [...left]]).toEqual([[{ id: 10011, where: 'Habitat' }], 2, []]);
  expect(game.complaints).toEqual([]);
});
