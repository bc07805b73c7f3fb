import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { type RunningServer, startServer } from '../../server/main';
import { coarse } from './game';

let server: RunningServer;
let browser: Browser;
let page: Page;
const errors: string[] = [];

beforeAll(async () => {
  server = await startServer();
  browser = await launchBrowser();
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
});

interface Place {
  x: number;
  y: number;
}
interface View {
  vorns: (Place & { id: number })[];
  income: number;
  till: Place;
  box: Place | null;
}
const look = (): Promise<View> => page.evaluate('look()');

async function open(index: number): Promise<void> {
  page = await browser.newPage(coarse);
  page.on('pageerror', (error) => errors.push(String(error.stack)));
  await page.goto(`${server.address}tests/pages/habitat.html#${index}`);
  await page.waitForFunction('window.ready');
}

it('puts a vorn down where the finger lets go of it', async () => {
  await open(1);
  await page.waitForFunction('look().vorns.length === 6');
  // Nobody stands before the lowest one.
  const grab = async () => (await look()).vorns.sort((a, b) => b.y - a.y)[0];
  const { x, y, id } = await grab();
  await page.mouse.move(x, y - 30);
  await page.mouse.down();
  await page.mouse.move(x, y - 60, { steps: 4 });
  await page.mouse.move(360, 700, { steps: 10 });
  const near = `look().vorns.some((vorn) => vorn.id === ${id} && Math.hypot(vorn.x - 360, vorn.y - 730) < 40)`;
  await page.waitForFunction(near);
  await page.waitForTimeout(300);
  expect(await page.evaluate(near)).toBe(true);
  await page.mouse.up();
  expect(errors).toEqual([]);
});

it('empties the till, and opens the box of a new species', async () => {
  await open(1);
  const { income, till } = await look();
  expect(income).toBeGreaterThan(1000);
  await page.mouse.click(till.x, till.y);
  await page.waitForFunction('look().income < 100');

  await open(3);
  await page.waitForFunction('look().box');
  const { box, vorns } = await look();
  expect(vorns).toEqual([]);
  await page.mouse.click(box!.x, box!.y - 60);
  await page.waitForFunction('look().vorns.length > 2 && !look().box');
  expect(errors).toEqual([]);
});
