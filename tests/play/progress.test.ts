import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { Game } from './game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare({ emptyPark: true });
});

afterAll(() => game?.close());

/** A new player opens the park and takes the first coins from its gate. */
beforeEach(async () => {
  await game.newDevice();
  await game.start();
  expect(await game.state()).toMatchObject({ coins: 200, diamonds: 20, parkLevel: 0, buildings: [{ type: 'gate' }] });
  await game.click('park/gate');
  await game.click('TicketOpenDlg/openBtn');
  await game.shows('TicketOpenDlg', false);
  await game.pass(60);
  await collect();
});

/** The coins fly to the money bar before they count. */
async function collect(): Promise<void> {
  const { coins } = await game.state();
  await game.click('park/gate/ticketLobby/incomeProgress');
  await game.page.waitForFunction((before) => window.hand.state()!.coins > before, coins);
}

it('finds the park after a reload as it was, and gives the first gifts once', async () => {
  const { coins } = await game.state();
  await game.pass(2);
  await game.start();
  expect(await game.state()).toMatchObject({ coins, diamonds: 20 });
});

it('earns while nobody plays, also on another day', async () => {
  const { coins } = await game.state();
  await game.pass(2);
  await game.page.goto('about:blank');
  await game.waitOutside(86_400);
  await game.start();
  const { buildings } = await game.state();
  expect(buildings[0].income).toBeGreaterThan(coins - 200);
  await collect();
});

it('goes on without its server, and brings everything there when it is back', async () => {
  await game.server.stop();
  await game.pass(60);
  await collect();
  const { coins } = await game.state();
  await game.server.start();
  // Until the link is tried again and the next save is due.
  await game.pass(90);
  await game.forgetProgress();
  await game.start();
  expect((await game.state()).coins).toBe(coins);
});
