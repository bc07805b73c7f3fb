import { afterAll, beforeAll, expect, it } from 'vitest';
import { Books } from './Books';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare({ newPlayer: 'veteran' });
});

afterAll(() => game?.close());

/** Longer than the game waits between two uploads. */
const untilSaved = 16;

it.each([
  { where: 'tab' as const, hasLink: true },
  { where: 'device' as const, hasLink: false },
])('goes on in another $where, and back here with one press', async ({ where, hasLink }) => {
  await game.newDevice();
  if (!hasLink) await game.page.context().routeWebSocket(/ws$/, (socket) => socket.close());
  let played = game;
  const books = new Books({
    keepJournal: () => played.keepJournal(),
    readJournal: () => played.readJournal(),
  });
  const playIn = async (one: Game, building: string) => {
    played = one;
    await books.open();
    await one.click(building);
    await one.pass(untilSaved);
    await books.check();
  };

  await game.start();
  await playIn(game, 'park/gate');
  const other = await game.besides(where);
  await other.start();
  await playIn(other, 'park/gate');
  // Without a link nobody tells the first game: it hears of the other when it saves.
  if (!hasLink) await game.pass(untilSaved);
  await game.page.bringToFront();
  await Promise.all([game.page.waitForEvent('load'), game.click('MessageBox/btn')]);
  await game.running();
  await playIn(game, 'park/gate');
  await other.page.bringToFront();
  if (!hasLink) await other.pass(untilSaved);
  await other.shows('MessageBox');
  expect([...game.complaints, ...other.complaints].filter((text) => !/websocket/i.test(text))).toEqual([]);
  await other.page.close();
});
