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

const addressOf = (screen: string) =>
  `${packages.find(({ components }) => components.some(({ name }) => name === screen))?.name}/${screen}`;

it.each([1280, 960, 1600])('on a screen %i high, every button of every screen can be reached', async (height) => {
  await page.setViewportSize({ width: 720, height });
  // Whoever follows the window's size hears of it in the next frames.
  await page.waitForTimeout(200);
  for (const screen of Object.keys(screenStates)) {
    const bar = { address: 'GameUI/MoneyTopDlg', layer: 4 };
    const screens = [{ address: addressOf(screen), dimmer: 0.7 }, ...(screen === 'MoneyTopDlg' ? [] : [bar])];
    await page.evaluate((scene) => Reflect.get(window, 'show')(scene), { screens });
    const covered = await page.evaluate((name) => Reflect.get(window, 'blocked')(name), screen);
    expect([screen, covered, complaints]).toEqual([screen, [], []]);
  }
});
