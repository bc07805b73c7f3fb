import type { Page } from 'playwright-core';
import { beforeAll, it } from 'vitest';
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
