import sharp from 'sharp';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
});

afterAll(() => game?.close());

it.each([
  { window: 'a phone', width: 390, height: 844, box: { x: 0, y: 0, width: 390, height: 844 } },
  { window: 'a desktop window', width: 1280, height: 800, box: { x: 415, y: 0, width: 450, height: 800 } },
])('starts in $window, without a complaint', async ({ width, height, box }) => {
  await game.newDevice({ width, height });
  await game.page.goto(game.server.address);
  await game.page.waitForFunction(() => window.hand?.open().includes('LoadDlg'));
  // Sky above, soil below: the picture fills the box.
  const picture = sharp(await game.page.screenshot({ clip: box }));
  expect((await picture.stats()).entropy).toBeGreaterThan(4);
  expect(await game.page.locator('canvas').boundingBox()).toEqual(box);
  await game.running();
  expect(await game.open()).not.toContain('LoadDlg');
  expect(game.complaints).toEqual([]);
});
