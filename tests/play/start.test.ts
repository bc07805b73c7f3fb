import type { Browser } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { type RunningServer, startServer } from '../../server/main';

let server: RunningServer;
let browser: Browser;

beforeAll(async () => {
  server = await startServer();
  browser = await launchBrowser();
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
});

test.each([
  { window: 'a phone', width: 390, height: 844, box: { x: 0, y: 0, width: 390, height: 844 } },
  { window: 'a desktop window', width: 1280, height: 800, box: { x: 415, y: 0, width: 450, height: 800 } },
])('the game starts in $window, without a complaint', async ({ width, height, box }) => {
  const page = await browser.newPage({ viewport: { width, height } });
  const complaints: string[] = [];
  page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
  page.on('pageerror', (error) => complaints.push(String(error)));
  await page.goto(server.address);
  await page.waitForFunction('window.ready');
  expect(complaints).toEqual([]);
  expect(await page.locator('canvas').boundingBox()).toEqual(box);
  // Sky above, soil below: the picture fills the box.
  const picture = sharp(await page.screenshot({ clip: box }));
  const { entropy } = await picture.stats();
  expect(entropy).toBeGreaterThan(4);
  await page.close();
});
