import { afterAll, beforeAll, expect, it } from 'vitest';
import { item } from '../../world/tables/items';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start();
});

afterAll(() => game?.close());

/** Watches the short film to its end; what it pays has landed then. */
async function watch(): Promise<void> {
  await game.shows('ClipDlg');
  await game.pass(6);
}

it('helps out who can’t pay, sells for a short film and for diamonds, and remembers all of it', async () => {
  await game.click('park/gate');
  await game.click('TicketOpenDlg/openBtn');
  await game.shows('TicketOpenDlg', false);
  await game.click('park/gate');
  while (!(await game.open()).includes('ItemPoorDlg')) await game.click('TicketLobbyDlg/upgradeBtn');
  await game.reads('ItemPoorDlg/title', '金币不足');
  const poor = await game.state();
  await game.click('ItemPoorDlg/button');
  await watch();
  const helped = await game.state();
  expect(helped.coins).toBeGreaterThan(poor.coins);
  expect(await game.open()).not.toContain('ItemPoorDlg');

  await game.click('MoneyTopDlg/diamond');
  await game.click('ShopDlg/list/1/buyBtn');
  await game.click('ClipDlg/sys_closeButton');
  await game.shows('ClipDlg', false);
  expect((await game.state()).diamonds, 'a film that was broken off').toBe(helped.diamonds);
  for (let films = 0; films < 2; films += 1) {
    await game.click('ShopDlg/list/1/buyBtn');
    await watch();
  }
  await game.click('ShopDlg/list/4/buyBtn');
  await game.click('MessageBox/btn');
  await game.pass(3);
  const tickets = { [item.fishingTicket]: helped.items[item.fishingTicket] + 1 };
  const rich = { coins: helped.coins, diamonds: helped.diamonds + 2 * 8 - 30, items: tickets };
  expect(await game.state()).toMatchObject(rich);

  await game.start();
  expect(await game.state()).toMatchObject(rich);
  expect(game.complaints).toEqual([]);
});
