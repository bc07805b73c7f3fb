import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { buildPackages } from '../../scripts/build/packages';
import { Trial } from '../../server/Trial';
import type { hand } from '../../src/hand/hand';
import type { StandinHost } from '../../src/platform/standins/StandinHost';
import { longestWait } from './Pages';

/** The worker's global object, with the game's own in it. */
declare const self: { game?: { hand: typeof hand; ready?: boolean }; host?: StandinHost };

const folder = mkdtempSync(join(tmpdir(), 'package-'));
let server: Trial;
let browser: Browser;

beforeAll(async () => {
  [server, browser] = await Promise.all([Trial.open(), launchBrowser()]);
  await buildPackages(folder, { input: 'tests/fixtures/packageWithHand.ts', address: server.address });
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
  rmSync(folder, { recursive: true, force: true });
});

const patience = { timeout: longestWait, interval: 400 };

it.each(['wx', 'qq', 'tt'])('starts in the strictest %s there could be, opens the park and digs', async (host) => {
  const complaints: string[] = [];
  const page = await browser.newPage({ viewport: { width: 360, height: 640 } });
  page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
  page.on('pageerror', (error) => complaints.push(error.stack || String(error)));
  await page.route(
    ({ pathname }) => pathname.startsWith('/package/'),
    (route) => route.fulfill({ path: join(folder, new URL(route.request().url()).pathname.slice('/package/'.length)) }),
  );
  const [worker] = await Promise.all([
    page.waitForEvent('worker'),
    page.goto(`${server.address}tests/pages/pageless.html?folder=/package&host=${host}`),
  ]);

  const ask = <Answer>(question: (path: string) => Answer, path = '') => worker.evaluate(question, path);
  const press = async (path: string) => {
    const { x, y, width, height } = (await ask((path) => self.game!.hand.find(path), path))!;
    await page.mouse.click(x + width / 2, y + height / 2);
  };
  /** Presses again what has moved away below the mouse. */
  const open = (dialog: string, path: string) =>
    vi.waitFor(async () => {
      if ((await ask(() => self.game!.hand.open())).includes(dialog)) return;
      await press(path);
      throw new Error(`${path} has not opened ${dialog}`);
    }, patience);

  await vi.waitFor(async () => expect(await ask(() => self.game?.ready)).toBe(true), patience);
  const { stamina } = (await ask(() => self.game!.hand.state()))!;
  await open('LedgeChooseDlg', 'MainDlg/bottomPanel/digBtn');
  await open('DigFragmentDlg', 'LedgeChooseDlg/area/Ledge1/digBtn');
  await press('DigFragmentDlg/digArea');
  expect(await ask(() => self.game!.hand.state()?.stamina)).toBe(stamina - 1);
  const music = () => ask(() => self.host!.audios.filter(({ loop, playing }) => loop && playing).map(({ src }) => src));
  await vi.waitFor(async () => expect(await music()).toEqual([expect.stringMatching(/^sound\/.*mp3$/)]), patience);
  expect(complaints).toEqual([]);
  await page.close();
});
