import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { beforeAll, expect, it } from 'vitest';
import { longestWait, Pages } from './Pages';

const pages = new Pages();
let page: Page;

/** A page half as wide as the stage: one of its pixels is two stage units. */
beforeAll(async () => {
  page = await pages.open('engine.html', { viewport: { width: 360, height: 640 }, hasTouch: true });
});

const see = () => page.evaluate(() => Reflect.get(window, 'see')() as { told: string; thing: number[] });

it('lets a thing follow the mouse until its own button is released, whatever the other one does', async () => {
  await page.mouse.move(250, 400);
  await page.mouse.down();
  await page.mouse.move(200, 550);
  expect((await see()).thing).toEqual([300, 1050]);
  await page.mouse.down({ button: 'right' });
  await page.mouse.up({ button: 'left' });
  await page.mouse.move(100, 100);
  await page.mouse.up({ button: 'right' });
  await page.waitForFunction(() => String(Reflect.get(window, 'see')().thing) === '460,780');
});

it('takes what the player types into a field after a tap', async () => {
  await page.touchscreen.tap(50, 495);
  await page.keyboard.type('Vorn 你好');
  expect((await see()).told).toBe('Vorn 你好');
  await page.keyboard.press('Enter');
  await page.keyboard.type('!');
  expect((await see()).told).toBe('Vorn 你好');
});

it('draws letters that come one after the other as those that come together', async () => {
  const clip = { x: 12, y: 480, width: 336, height: 30 };
  const picture = async () =>
    sharp(await page.screenshot({ clip }))
      .raw()
      .toBuffer();
  // After a loss, the card may round a colour in another way.
  const isLike = (one: Buffer, other: Buffer) => one.every((value, i) => Math.abs(value - other[i]) < 8);
  const looksLike = async (wanted: Buffer) => isLike(await picture(), wanted);
  const empty = await picture();
  await page.touchscreen.tap(50, 495);
  for (const letter of '恐龙Qx') {
    await page.keyboard.type(letter);
    await page.waitForFunction((last) => Reflect.get(window, 'see')().told.includes(last), letter);
  }
  await page.keyboard.press('Enter');
  // The letters pass from the browser's field to the canvas, which draws them in its next frame, and on a busy machine in several.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));
  let typed = Buffer.alloc(0);
  for (let now = await picture(); !isLike(now, typed); now = await picture()) typed = now;
  expect(isLike(typed, empty)).toBe(false);
  // A graphics card that has lost everything gets all letters at once.
  const card = await page.evaluateHandle(() => {
    const found = document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    found.loseContext();
    return found;
  });
  await expect.poll(() => looksLike(typed), { timeout: longestWait }).toBe(false);
  await card.evaluate((lost) => lost.restoreContext());
  await expect.poll(() => looksLike(typed), { timeout: longestWait }).toBe(true);
});
