import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, Page, Worker } from 'playwright-core';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { buildPackage } from '../../scripts/build';
import { Trial } from '../../server/trial';
import type { hand } from '../../src/hand/hand';

/** The worker's global object, with the game's own in it. */
declare const self: { game?: { hand: typeof hand; ready?: boolean } };

const folder = mkdtempSync(join(tmpdir(), 'package-'));
let server: Trial;
let browser: Browser;

beforeAll(async () => {
  [server, browser] = await Promise.all([Trial.open(), launchBrowser()]);
  vi.stubEnv('VITE_GAME_SERVER', server.address);
  await buildPackage(folder, 'tests/fixtures/packageWithHand.ts');
});

afterAll(async () => {
  vi.unstubAllEnvs();
  await browser?.close();
  await server?.close();
  rmSync(folder, { recursive: true, force: true });
});

/** Asks the game in the worker until it has an answer. */
async function wait<T>(worker: Worker, question: () => T): Promise<NonNullable<T>> {
  return (await vi.waitFor(
    async () => {
      const answer = await worker.evaluate(question);
      if (!answer) throw new Error(`Not yet: ${question}`);
      return answer;
    },
    { timeout: 90_000, interval: 200 },
  )) as NonNullable<T>;
}

it('runs as a package in a host without a page, up to a press on a button', async () => {
  const complaints: string[] = [];
  const page: Page = await browser.newPage({ viewport: { width: 360, height: 640 } });
  page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
  page.on('pageerror', (error) => complaints.push(error.stack || String(error)));
  await page.route(
    ({ pathname }) => pathname.startsWith('/package/'),
    (route) => route.fulfill({ path: join(folder, new URL(route.request().url()).pathname.slice('/package/'.length)) }),
  );
  const [worker] = await Promise.all([
    page.waitForEvent('worker'),
    page.goto(`${server.address}tests/pages/pageless.html?folder=/package/`),
  ]);

  await wait(worker, () => self.game?.ready);
  expect(await worker.evaluate(() => self.game!.hand.open())).toContain('MainDlg');
  const { x, y, width, height } = await wait(worker, () => {
    const button = self.game!.hand.find('MainDlg/bottomPanel/digBtn');
    return button?.touchable ? button : null;
  });
  await page.mouse.click(x + width / 2, y + height / 2);
  await wait(worker, () => self.game!.hand.open().includes('LedgeChooseDlg'));
  expect(complaints).toEqual([]);
});
