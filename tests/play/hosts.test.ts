import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
});

afterAll(() => game?.close());

/** Ends what waits at the panel that plays the host's part. */
const end = (matter: string, how: string) =>
  game.page.locator(`[data-matter=${matter}].waiting`).getByText(how, { exact: true }).click();

/** Starts something at the host, and answers how it ended in the eyes of the game. */
async function see(start: string, matter: string, how: string): Promise<unknown> {
  const outcome = game.page.evaluate(`import('/src/platform/Platform.js').then(({ Platform: { inst } }) => ${start})`);
  await end(matter, how);
  return outcome;
}

const watch = "new Promise((done) => void inst.createVideoAd(done).play('unit'))";
const share = "new Promise((done) => inst.sharer.do({ msg: '你好', imgUrl: '' }).then(done))";

it.each([
  ['wx', [3, 2, 1]],
  ['qq', [3, 2, 1]],
  ['tt', [3, 2, 1]],
  // The shell doesn't tell a video that was closed from one that broke.
  ['native', [3, 1, 1]],
])('plays in "%s": logs in, watches videos and shares', async (host, results) => {
  await game.newDevice({ width: 768, height: 1024 });
  await game.page.addInitScript(() => sessionStorage.setItem('standin', '{"login":""}'));
  await game.page.goto(`${game.server.address}?host=${host}`);
  if (host !== 'native') {
    await end('login', '失败');
    await end('login', '成功');
  }
  await game.running();
  expect(game.complaints).toEqual(host === 'native' ? [] : ['登录平台失败，未获取到code']);

  expect(await see(watch, 'video', '看完')).toBe(results[0]);
  expect(await see(watch, 'video', '中途关闭')).toBe(results[1]);
  expect(await see(watch, 'video', '没有视频')).toBe(results[2]);
  if (host !== 'native') expect(await see(share, 'share', '发给好友')).toBe(true);
  // On a tablet the shell shows the whole design, in its middle; mini-games take all of the screen.
  const shown = host === 'native' ? { x: 96, width: 576 } : { x: 0, width: 768 };
  expect(await game.page.locator('#stage').boundingBox()).toEqual({ ...shown, y: 0, height: 1024 });
});

it('lays the way out of a page below the menu that the host lays over the game', async () => {
  await game.newDevice();
  await game.start('play/veteran');
  await game.start('?host=wx');
  await game.click('MainDlg/bottomPanel/digBtn');
  const exit = await game.ready('LedgeChooseDlg/sys_closeButton');
  const menu = (await game.page.locator('.standin-panel').boundingBox())!;
  expect(exit.y).toBeGreaterThan(menu.y + menu.height);
});
