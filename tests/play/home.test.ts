import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('home.html');
});

/** Presses something once it stands still and can be pressed. */
async function press(path: string): Promise<void> {
  const found = await page.waitForFunction(`(() => {
    const place = home.find('${path}');
    const before = window.seen;
    window.seen = JSON.stringify(place);
    return place?.touchable && window.seen === before && [place.x + place.width / 2, place.y + place.height / 2];
  })()`);
  const [x, y] = (await found.jsonValue()) as [number, number];
  await page.mouse.click(x, y);
}

const shows = (dialog: string, isOpen = true) =>
  page.waitForFunction(`home.open().includes('${dialog}') === ${isOpen}`);

/** Ends a screen by a tap beside it: right after it has come, that would count as the second one on its button. */
async function leave(dialog: string, x: number, y: number): Promise<void> {
  await shows(dialog);
  await page.evaluate('home.frameClock.step(500)');
  await page.mouse.click(x, y);
  await shows(dialog, false);
}

it('lets the park be dragged below all that frames it', async () => {
  // On the road: no creature walks there.
  await page.mouse.move(600, 1030);
  await page.mouse.down();
  await page.mouse.move(100, 1030, { steps: 10 });
  await page.mouse.up();
  await page.waitForFunction('park.curBuildingIndex === 2');
});

it('leads to its screens, and the list of functions goes when one is chosen', async () => {
  await press('MainDlg/bottomPanel/moreListBtn');
  await leave('MoreListDlg', 360, 500);
  await press('MainDlg/bottomPanel/moreListBtn');
  await press('MoreListDlg/moreListCom/moreList/mailBtn');
  await shows('MoreListDlg', false);
  await shows('MailDlg');
  await press('MailDlg/sys_closeButton');
  await shows('MailDlg', false);
  await press('MoneyTopDlg/showLevel');
  await shows('LevelRuleDlg');
  await press('LevelRuleDlg/sys_closeButton');
  await shows('LevelRuleDlg', false);
});

it('lets developers pull their button aside without pressing it', async () => {
  await page.mouse.move(52, 518);
  await page.mouse.down();
  await page.mouse.move(300, 700, { steps: 5 });
  await page.mouse.up();
  expect(await page.evaluate('home.open()')).not.toContain('GMDlg');
  await page.mouse.click(300, 700);
  await shows('GMDlg');
  await press('GMDlg/sys_closeButton');
  await shows('GMDlg', false);
});

it('pays a reward into the money bar, wherever it is tapped', async () => {
  const coins = () => page.evaluate(`Number(home.find('MoneyTopDlg/money').text)`) as Promise<number>;
  const before = await coins();
  await page.evaluate('home.reward()');
  await leave('GeneralRewardDlg', 40, 1240);
  await page.waitForFunction(`Number(home.find('MoneyTopDlg/money').text) === ${before + 12_500}`);
  expect(await coins()).toBe(before + 12_500);
});
