import type { CDPSession, Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;
let touchscreen: CDPSession;

beforeAll(async () => {
  page = await pages.open('scene.html', { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });
  touchscreen = await page.context().newCDPSession(page);
});

beforeEach(async () => {
  await page.reload();
  await page.waitForFunction('window.ready');
});

interface Strip {
  page: number;
  /** How far the camera is from the middle of that page, in stage units. */
  off: number;
  gestures: string[];
}
const strip = (): Promise<Strip> => page.evaluate('window.strip()');

/** The browser hands moves on once a frame, some time after they were made. */
const framesLater = () =>
  page.evaluate(
    'new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(done, 50))))',
  );

/** What the strip comes to rest at. */
async function rest(): Promise<Strip> {
  await page.waitForFunction('window.atRest()');
  return strip();
}

type Finger = [id: number, x: number, y: number];

/** All fingers that lie on the glass now; one that is missing has been lifted. */
function touch(...fingers: Finger[]): Promise<unknown> {
  const touchPoints = fingers.map(([id, x, y]) => ({ id, x, y }));
  return touchscreen.send('Input.dispatchTouchEvent', { type: fingers.length ? 'touchMove' : 'touchEnd', touchPoints });
}
function press(...fingers: Finger[]): Promise<unknown> {
  const touchPoints = fingers.map(([id, x, y]) => ({ id, x, y }));
  return touchscreen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
}

// The road: no creature lives there.
const y = 700;

it('follows the mouse and comes to rest on a page', async () => {
  await page.mouse.move(300, y);
  await page.mouse.down();
  await page.mouse.move(260, y);
  await page.mouse.move(100, y, { steps: 8 });
  await framesLater();
  // The first page's camera gives way but little at its very end, so the first step may be lost.
  expect((await strip()).off).toBeGreaterThan(250);
  await page.mouse.up();
  expect(await rest()).toEqual({ page: 1, off: 0, gestures: ['end_drag'] });
  await page.mouse.down();
  await page.mouse.move(130, y, { steps: 3 });
  // A touch as short as a flick would be one.
  await page.waitForTimeout(150);
  await page.mouse.up();
  expect(await rest()).toEqual({ page: 1, off: 0, gestures: ['end_drag'] });
});

it('turns one page a flick, and none at its ends', async () => {
  // A slow frame in between would make a drag of it.
  await page.evaluate('Object.assign(TouchInput.Setting, { slideSensitiveDur: 10, slideSensitiveSpeed: 0 })');
  for (const [from, to, expected] of [
    [300, 200, 1],
    [300, 200, 2],
    [100, 220, 1],
    [100, 220, 0],
    [100, 220, 0],
  ]) {
    // All at once: a thumb doesn't wait for answers.
    await Promise.all([press([0, from, y]), touch([0, (from + to) / 2, y]), touch([0, to, y]), touch()]);
    const { page, off, gestures } = await rest();
    expect([page, off, gestures.length]).toEqual([expected, 0, 1]);
  }
});

it('follows the first of two fingers until that one is lifted', async () => {
  await press([0, 300, y]);
  await touch([0, 270, y]);
  await touch([0, 240, y]);
  await framesLater();
  const before = await strip();
  await press([0, 240, y], [1, 100, 600]);
  await touch([0, 240, y], [1, 380, 600]);
  await touch([0, 240, y]);
  await framesLater();
  expect(await strip()).toEqual(before);
  await touch([0, 100, y]);
  await touch();
  expect(await rest()).toEqual({ page: 1, off: 0, gestures: ['end_drag'] });
});

it('lets a creature keep the touch that hits it', async () => {
  const [x, top]: number[] = await page.evaluate('window.creature()');
  await page.touchscreen.tap(x, top);
  expect((await rest()).gestures).toEqual(['creature']);
});
