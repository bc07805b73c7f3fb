import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('dialogs.html');
});

/** Waits until exactly these dialogs are open, the lowest first, and all of them stand still. */
const settled = (names: string) => page.waitForFunction((wanted) => Reflect.get(window, 'settled')() === wanted, names);

/** Presses the middle of a dialog's child. */
async function press(dialog: string, child: string): Promise<void> {
  const [x, y] = await page.evaluate(([from, name]) => Reflect.get(window, 'middleOf')(from, name), [dialog, child]);
  await page.mouse.click(x, y);
}

it('draws the letters of a new screen over several frames, and shows it when all are there', async () => {
  await settled('TestMenu');
  await page.evaluate(async () => {
    // Fonts that have just come have all texts drawn anew.
    await document.fonts.ready;
    const letters: { frame: number; isSeen: boolean }[] = [];
    let frame = 0;
    const count = () => {
      frame += 1;
      requestAnimationFrame(count);
    };
    count();
    const { fillText } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillText = function (...how) {
      letters.push({ frame, isSeen: Reflect.get(window, 'isDrawn')('MessageBox') });
      // As long as a slow phone takes.
      for (const end = performance.now() + 3; performance.now() < end; );
      fillText.apply(this, how);
    };
    Object.assign(window, { letters });
  });
  await press('TestMenu', 'box');
  await settled('TestMenu MessageBox');
  const letters: { frame: number; isSeen: boolean }[] = await page.evaluate('letters');
  expect(new Set(letters.map(({ frame }) => frame)).size).toBeGreaterThan(1);
  expect(letters.filter(({ isSeen }) => isSeen)).toEqual([]);
  await press('MessageBox', 'btn2');
  await settled('TestMenu');
});

it('gives the mouse to the uppermost dialog only', async () => {
  await settled('TestMenu');
  await press('TestMenu', 'side');
  await settled('TestMenu TestSide');
  await page.mouse.click(360, 1200);
  await settled('TestMenu');

  await press('TestMenu', 'box');
  await settled('TestMenu MessageBox');
  await page.mouse.click(360, 1200);
  await press('MessageBox', 'btn');
  await settled('TestMenu MessageTip');
});
