import { afterAll, beforeAll, expect, it } from 'vitest';
import { item } from '../../world/tables/items';
import { Books } from './Books';
import { Game } from './Game';

let game: Game;
let books: Books;

beforeAll(async () => {
  game = await Game.prepare();
});

afterAll(() => game?.close());

async function start(): Promise<void> {
  await game.start();
  await books.open();
}

const coins = async () => (await game.state()).coins;
const numberOn = async (path: string) => Number((await game.find(path))!.text);

/** By the map. */
async function travel(park: number, to: string): Promise<void> {
  await game.click('MainDlg/bottomPanel/parkNavigateBtn');
  await game.click(`ParkNavigateDlg/list/${park}/${to}`);
  await game.shows('ParkNavigateDlg', false);
}

async function leave(dialog: string): Promise<void> {
  await game.click(`${dialog}/sys_closeButton`);
  await game.shows(dialog, false);
}

/** Empties a till, and waits until its coins have arrived. */
async function collect(till: string): Promise<void> {
  const before = await coins();
  await game.click(till);
  await game.page.waitForFunction((had) => window.hand.state()!.coins > had, before);
  await books.check();
}

/** Pays exactly what the button says. */
async function buy(button: string): Promise<void> {
  const before = await coins();
  await game.ready(button);
  const price = await numberOn(button.replace(/\w+$/, 'costNum'));
  await game.click(button);
  await game.page.waitForFunction((had) => window.hand.state()!.coins !== had, before);
  expect([price > 0, await coins()]).toEqual([true, before - price]);
  await books.check();
}

it('brings a new player through the first ten minutes, and keeps the books', async () => {
  books = new Books(game);
  await game.newDevice();
  await start();
  const first = await game.state();
  expect(first).toMatchObject({ coins: 500, diamonds: 20, parkLevel: 0 });

  await game.click('park/gate');
  await game.click('TicketOpenDlg/openBtn');
  await game.shows('TicketOpenDlg', false);
  await game.pass(60);
  await collect('park/gate/ticketLobby/incomeProgress');
  await game.click('park/gate');
  await buy('TicketLobbyDlg/upgradeBtn');
  await leave('TicketLobbyDlg');
  await start();

  await travel(0, 'vorn1');
  await game.click('park/habitat/0');
  await buy('HabitatDlg/mergeCom/mergeBtn');
  await game.click('NewVornMergeDlg/newVornUI/btn');
  await game.click('MergeMessageDlg/sys_closeButton');
  await game.shows('MergeMessageDlg', false);

  await travel(0, 'vorn5');
  await game.click('park/habitat/4/box');
  await game.page.waitForFunction(() => window.hand.state()!.vorns.every(({ where }) => where !== 'Box'));
  await game.pass(300);
  await collect('park/habitat/4/board/incomeBtn');
  await travel(1, 'n12');
  await collect('park/store/0/store/incomeProgress');
  await game.click('park/store/0');
  await buy('StoreDlg/upgradeBtn');
  await leave('StoreDlg');
  await game.pass(200);

  const last = await game.state();
  expect(last.time - first.time).toBeGreaterThan(560);
  expect(last.buildings.map(({ level }) => level)).toEqual([2, 1, 1, 1, 1, 1, 2]);
  expect(await numberOn('MoneyTopDlg/money')).toBe(last.coins);
  const [saved] = game.server.savedRoles();
  expect(saved).toMatchObject({ _pr_itembag: { items: expect.arrayContaining([{ id: item.coin, num: last.coins }]) } });
  await books.check();
  await game.forgetProgress();
  await start();
  expect(game.complaints).toEqual([]);
});
