import { deflateSync } from 'node:zlib';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeConfig } from '../../world/tables';
import { Game } from './Game';
import { longestWait } from './Pages';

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
  await game.load();
  await game.page.waitForFunction(() => window.hand.open().includes('LoadDlg'));
  // Sky above, soil below: the picture fills the box.
  const entropy = async () => (await sharp(await game.page.screenshot({ clip: box })).stats()).entropy;
  await expect.poll(entropy, { timeout: longestWait }).toBeGreaterThan(4);
  expect(await game.page.locator('canvas').boundingBox()).toEqual(box);
  await game.running();
  expect(await game.open()).not.toContain('LoadDlg');
  expect(game.complaints).toEqual([]);
});

it('knows the player again when the browser has emptied the store of the page', async () => {
  await game.newDevice();
  await game.start();
  const device = game.page.context();
  const playerHere = () => game.page.evaluate(() => localStorage.getItem('_login_code'));
  const player = await playerHere();
  // The player empties the browser in the middle of the game.
  await game.page.evaluate(() => localStorage.clear());
  await device.clearCookies();
  await game.start();
  expect(await playerHere()).toBe(player);
  // A cookie of the page's own would last no longer than the store.
  const [{ expires }] = await device.cookies();
  expect(expires - Date.now() / 1000).toBeGreaterThan(366 * 24 * 3600);
  await game.leave();
  await game.page.evaluate(() => localStorage.clear());
  await game.start();
  expect(await playerHere()).toBe(player);
});

it('asks again for fonts that got lost on the way', async () => {
  await game.newDevice();
  await game.page.route(/\.woff2$/, (route) => route.abort());
  await game.start();
  await game.page.unroute(/\.woff2$/);
  await game.page.waitForFunction(() =>
    ['Noto Sans SC', 'ZCOOL KuaiLe', 'Baloo 2'].every((family) =>
      [...document.fonts].some((face) => face.family.includes(family) && face.status === 'loaded'),
    ),
  );
});

it('shows the park again when the graphics card has lost all that it had', async () => {
  await game.newDevice();
  // Effects in 3D have been drawn by then.
  await game.start();
  // All is still drawn, but nobody goes on: whatever looks different then has been lost.
  await game.page.evaluate(
    "import('/src/foundation/FrameClock.js').then(({ frameClock }) => (frameClock.step = () => {}))",
  );
  const picture = async () =>
    sharp(await game.page.screenshot())
      .resize(39, 84)
      .removeAlpha()
      .raw()
      .toBuffer();
  let whole = await picture();
  /** Mean difference of a colour, from 0 to 255. */
  const change = async () => {
    const now = await picture();
    return now.reduce((sum, value, i) => sum + Math.abs(value - whole[i]), 0) / now.length;
  };
  // Until then something was still on its way.
  while (await change()) whole = await picture();
  const card = await game.page.evaluateHandle(() => {
    const found = document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    found.loseContext();
    return found;
  });
  await expect.poll(change, { timeout: longestWait }).toBeGreaterThan(50);
  await card.evaluate((lost) => lost.restoreContext());
  await expect.poll(change, { timeout: longestWait }).toBeLessThan(1);
});

it('begins anew when the server comes back that has gone before the first picture', async () => {
  await game.newDevice();
  await game.page.route('**/local/Loader/**', (route) => route.abort());
  await game.load();
  await game.page.getByText('游戏没有加载成功').waitFor();
  await game.page.unroute('**/local/Loader/**');
  await game.running();
});

it('waits for a server that is away, and says so', async () => {
  await game.newDevice();
  await game.page.route('**/wx/**', (route) => route.abort());
  await game.load();
  await game.reads('MessageTip/msg', '访问服务器失败');
  expect(await game.open()).toEqual(['LoadDlg', 'MessageTip']);
  await game.reads('LoadDlg/title', '访问服务器失败');
  await game.click('LoadDlg/retryBtn');
  await game.reads('LoadDlg/title', '检测游戏版本..');
  await game.reads('LoadDlg/title', '访问服务器失败');
  await game.page.unroute('**/wx/**');
  // By itself.
  await game.running();
});

it('asks the player when the login is refused again and again', async () => {
  await game.newDevice();
  await game.page.routeWebSocket(/ws$/, (socket) => socket.close());
  await game.page.route('**/wx/code', (route) => route.fulfill({ json: { ErrCode: 'closed for today' } }));
  await game.load();
  await game.reads('LoadDlg/title', '登录游戏失败：closed for today');
  await game.reads('LoadDlg/title', '网络故障，登录失败');
  await game.page.unroute('**/wx/code');
  await game.click('LoadDlg/retryBtn');
  await game.running();
});

it.each([
  { what: 'is missing', reply: { status: 404 }, says: 'load config data failed.' },
  { what: 'has a hole', reply: { body: configWithoutGate() }, says: 'TicketLobbyUpdateCfg' },
])('says so when the configuration $what', async ({ reply, says }) => {
  await game.newDevice();
  await game.page.route('**/config.zip', (route) => route.fulfill(reply));
  await game.load();
  await game.reads('LoadDlg/title', says);
});

function configWithoutGate(): Buffer {
  const { TicketLobbyUpdateCfg: _, ...others } = makeConfig();
  return deflateSync(JSON.stringify(others));
}

it('tries a few times to learn the versions of its files, where they have some', async () => {
  await game.newDevice();
  const lists: string[] = [];
  await game.page.route(/[0-9a-f]{32}\.zip$/, (route) => {
    lists.push(route.request().url());
    return route.fulfill({ status: 404 });
  });
  await game.load('?host=wx');
  await game.reads('MessageTip/msg', '资源检查失败,请检查网络然后重试！');
  await game.pass(30);
  await game.reads('LoadDlg/title', '资源检查失败，请检查网络后重新打开游戏');
  expect(lists.length).toBe(5 * 6);
});
