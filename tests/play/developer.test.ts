import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/developer');
});

afterAll(() => game?.close());

it('gives a developer what is typed into the panel, also after a reload', async () => {
  // The button lies above all screens.
  const button = await game.page.waitForFunction(() =>
    window.hand.buttons().find(({ name }) => name.endsWith('/gmBtn')),
  );
  const { x, y, width, height } = (await button.jsonValue())!;
  await game.page.mouse.click(x + width / 2, y + height / 2);
  await game.click('GMDlg/cmdInput');
  await game.page.keyboard.type('addItem 2 777');
  const { diamonds } = await game.state();
  await game.click('GMDlg/cmdBtn');
  await game.click('GMDlg/sys_closeButton');
  await game.shows('GMDlg', false);
  await game.start();
  expect((await game.state()).diamonds).toBe(diamonds + 777);
  expect(game.complaints).toEqual([]);
});
