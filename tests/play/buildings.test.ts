import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Place } from '../../src/hand/place';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

afterEach(() => expect(pages.errors).toEqual([]));

interface Books {
  coins: number;
  diamonds: number;
  levels: number[];
  vorns: [id: number, num: number][][];
}
const books = (): Promise<Books> => page.evaluate('books()');

async function open(screen: string): Promise<void> {
  page = await pages.open(`buildings.html#${screen}`);
}

/** Waits until no other screen lies over the park than the one of that name. */
const opens = (screen: string) =>
  page.waitForFunction(`open().filter((name) => !/MainDlg|TopDlg/.test(name)).join() === '${screen}'`);

/** Moves the mouse there as soon as the thing stands still. */
async function pointAt(path: string): Promise<void> {
  const still = `(() => {
    const place = find('${path}');
    const isStill = place?.visible && place.touchable && JSON.stringify(place) === window.before;
    window.before = JSON.stringify(place);
    return isStill ? place : null;
  })()`;
  const found = await page.waitForFunction(still);
  const { x, y, width, height } = (await found.jsonValue()) as Place;
  await page.mouse.move(x + width / 2, y + height / 2);
}

async function click(path: string): Promise<void> {
  await pointAt(path);
  await page.mouse.down();
  await page.mouse.up();
}

it('merges two vorns, from the sign of their habitat to the card of the new one', async () => {
  await open('/1');
  await click('park/habitat/0/board/board');
  await click('HabitatDlg/mergeCom/mergeBtn');
  await click('NewVornMergeDlg/newVornUI/btn');
  await click('MergeMessageDlg/sys_closeButton');
  await opens('');
  const { coins, vorns } = await books();
  expect([coins, vorns[1]]).toEqual([9_980, [[10012, 1]]]);
});

it('climbs while the button is held, asks once before the diamonds go, and takes them once', async () => {
  await open('habitat/4');
  await pointAt('HabitatDlg/upCom/upgradeBtn');
  await page.mouse.down();
  await page.waitForFunction(`open().includes('MessageBox')`);
  await page.mouse.up();
  await click('MessageBox/btn');
  await opens('HabitatDlg');
  const { coins, diamonds, levels } = await books();
  expect([coins, diamonds, levels[4]]).toEqual([10_000 - 36 - 56, 116, 5]);
});
