import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { type RunningServer, startServer } from '../../server/main';
import { packages } from '../../world/screens/index';
import { screenStates } from '../../world/screens/states';

let server: RunningServer;
let browser: Browser;
let page: Page;
const complaints: string[] = [];

beforeAll(async () => {
  server = await startServer();
  browser = await launchBrowser();
  page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('console', (message) => {
    if (/^There is no "/.test(message.text())) complaints.push(message.text());
  });
  await page.goto(`${server.address}tests/pages/screens.html`);
  await page.waitForFunction('window.ready');
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
});

/** The others are parts of screens. */
const screens = packages.flatMap(({ name: pack, components }) =>
  components
    .filter(({ name, width }) => width === 720 && name in screenStates)
    .map(({ name }) => ({ name, address: `${pack}/${name}` })),
);
/** The bar itself, and who hides it. */
const withoutBar = ['MoneyTopDlg', 'BattleDlg'];

it.each([1280, 960, 1600])('on a screen %i high, every button of every screen can be reached', async (height) => {
  await page.setViewportSize({ width: 720, height });
  // Whoever follows the window's size hears of it in the next frames.
  await page.waitForTimeout(200);
  const bar = { address: 'GameUI/MoneyTopDlg', layer: 4 };
  for (const { name, address } of screens) {
    const scene = { screens: [{ address, dimmer: 0.7 }, ...(withoutBar.includes(name) ? [] : [bar])] };
    await page.evaluate((wanted) => Reflect.get(window, 'show')(wanted), scene);
    const covered = await page.evaluate((screen) => Reflect.get(window, 'blocked')(screen), name);
    expect([name, covered, complaints]).toEqual([name, [], []]);
  }
});
