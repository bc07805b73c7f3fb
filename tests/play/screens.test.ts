import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { packages } from '../../world/screens/index';
import { screenStates } from '../../world/screens/states';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('screens.html', { viewport: { width: 720, height: 1280 } });
});

/** The others are parts of screens. */
const screens = packages.flatMap(({ name: pack, components }) =>
  components
    .filter(({ name, width }) => width === 720 && name in screenStates)
    .map(({ name }) => ({ name, address: `${pack}/${name}` })),
);
/** The bar itself, and who hides it. */
const withoutBar = ['MoneyTopDlg', 'BattleDlg'];

it.each([1280, 960, 1600])('on a screen %i high, every button of every screen can be reached', async (height) => {
  await page.setViewportSize({ width: 720, height });
  // Whoever follows the window's size hears of it in the next frames.
  await page.waitForTimeout(200);
  const bar = { address: 'GameUI/MoneyTopDlg', layer: 4 };
  for (const { name, address } of screens) {
    const scene = { screens: [{ address, dimmer: 0.7 }, ...(withoutBar.includes(name) ? [] : [bar])] };
    await page.evaluate((wanted) => Reflect.get(window, 'show')(wanted), scene);
    const covered = await page.evaluate((screen) => Reflect.get(window, 'blocked')(screen), name);
    expect([name, covered, pages.lines.filter(({ text }) => text.startsWith('There is no "'))]).toEqual([name, [], []]);
  }
});
