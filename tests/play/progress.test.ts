import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { GameState } from '../../src/hand/state';
import { Game } from './Game';

let game: Game;
let first: GameState;

beforeAll(async () => {
  game = await Game.prepare();
});

afterAll(() => game?.close());

/** A new player opens the park and takes the first coins from its gate. */
beforeEach(async () => {
  await game.newDevice();
  await game.start();
  first = await game.state();
  await game.click('park/gate');
  await game.click('TicketOpenDlg/openBtn');
  await game.shows('TicketOpenDlg', false);
  await game.pass(60);
  await collect();
});

/** The coins fly to the money bar before they count. */
async function collect(): Promise<void> {
  const before = await game.state();
  await game.click('park/gate/ticketLobby/incomeProgress');
  await game.page.waitForFunction((had) => window.hand.state()!.coins > had, before.coins);
}

it('finds the park after a reload as it was, and gives the first gifts once', async () => {
  const before = await game.state();
  await game.pass(2);
  await game.start();
  expect(await game.state()).toMatchObject({ coins: before.coins, diamonds: first.diamonds });
});

it('earns while nobody plays, also on another day', async () => {
  const aMinute = (await game.state()).coins - first.coins;
  await game.pass(2);
  await game.page.goto('about:blank');
  await game.waitOutside(86_400);
  await game.start();
  const { buildings } = await game.state();
  expect(buildings[0].income).toBeGreaterThan(aMinute);
  await collect();
});

it('goes on without its server, and brings everything there when it is back', async () => {
  await game.server.stop();
  await game.pass(60);
  await collect();
  const before = await game.state();
  await game.server.start();
  // Until the link is tried again and the next save is due.
  await game.pass(90);
  await game.forgetProgress();
  await game.start();
  expect((await game.state()).coins).toBe(before.coins);
});
