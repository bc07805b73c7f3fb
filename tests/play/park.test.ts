import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('park.html');
});

/** Waits until the camera rests in the middle of that page. */
const arrived = (index: number) =>
  page.waitForFunction(`park.curBuildingIndex === ${index} && Math.abs(park.scene.camera.x - ${index * 720}) < 0.01`);

/** Pulls the park so far, in so many moves. */
async function pull(distance: number, moves: number): Promise<void> {
  await page.mouse.move(360 - distance / 2, 900);
  await page.mouse.down();
  await page.mouse.move(360 + distance / 2, 900, { steps: moves });
  await page.mouse.up();
}

it('goes from page to page by drags and flicks, and collects coins once, however often they are tapped', async () => {
  await pull(-400, 30);
  await arrived(1);
  // A slow frame in between would make a drag of a flick.
  await page.evaluate('Object.assign(TouchInput.Setting, { slideSensitiveDur: 10, slideSensitiveSpeed: 0 })');
  await pull(-160, 2);
  await arrived(2);
  await pull(400, 30);
  await arrived(1);
  await pull(160, 2);
  await arrived(0);
  await pull(400, 30);
  await arrived(0);

  await page.mouse.click(407, 405);
  await page.mouse.click(407, 405);
  await page.waitForFunction('coins() > 0');
  await page.waitForTimeout(2000);
  expect(await page.evaluate('collections')).toBe(1);
  expect(pages.errors).toEqual([]);
});
