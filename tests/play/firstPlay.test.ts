import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeConfig } from '../../world/tables';
import type { GuideStep } from '../../world/tables/types';
import { Books } from './books';
import { Game } from './game';
import { LedPlayer } from './LedPlayer';

let game: Game;
let player: LedPlayer;

beforeAll(async () => {
  game = await Game.prepare({ newPlayer: '' });
  player = new LedPlayer(game);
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
  while (await isLed()) await player.follow();
  await books.check();
  const { vorns, buildings } = await game.state();
  expect([vorns, buildings.length]).toEqual([[{ id: 10011, where: 'Habitat' }], 2]);
  expect(game.complaints).toEqual([]);
});

const { GuideCfg } = makeConfig();
const words = (guide: string) => (GuideCfg[guide] as GuideStep[]).flatMap(({ tip }) => tip?.desc ?? []);

/** One player, who goes on where the guide before has ended. */
it.each([
  ['Dig', 'Active'],
  ['Active', 'Park'],
  ['Park', ''],
])('goes on after a reload at any step of %s', { timeout: 300_000 }, async (guide, next) => {
  if (guide === 'Dig') {
    await game.newDevice();
    await game.start();
  }
  const unheard = new Set(words(guide));
  for (let now = ''; next ? !words(next).includes(now) : await isLed(); now = await player.hears()) {
    if (unheard.delete(now)) await game.start();
    else await player.follow();
  }
  // The last words of all come after the first level.
  expect([...unheard]).toEqual(next ? [] : words(guide).slice(-1));
  expect(game.complaints).toEqual([]);
});
