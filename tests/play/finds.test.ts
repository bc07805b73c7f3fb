import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/veteran');
});

afterAll(() => game?.close());

/** Turns the park to the next page. */
async function flick(): Promise<void> {
  await game.page.mouse.move(500, 1000);
  await game.page.mouse.down();
  await game.page.mouse.move(300, 1000, { steps: 2 });
  await game.page.mouse.up();
}

it('brings a lost child back to its mother, who is thankful', async () => {
  const { diamonds } = await game.state();
  await game.click('MainDlg/randomBtn');
  await game.reads('RandomEventRewardDlg/title', '走丢的小朋友');
  await game.click('RandomEventRewardDlg/knowButton');
  await game.shows('RandomEventRewardDlg', false);
  await flick();
  const place = await game.page.waitForFunction(() => {
    const child = window.hand.buttons().find(({ name }) => name.endsWith('/child'));
    const isStill = child && Reflect.get(window, 'childSeenAt') === child.x;
    Reflect.set(window, 'childSeenAt', child?.x);
    return isStill && child.x > 0 ? child : null;
  });
  const { x, y, width, height } = (await place.jsonValue())!;
  await game.page.mouse.click(x + width / 2, y + height / 2);
  await game.click('RandomEventRewardDlg/getBtn');
  await game.shows('GeneralRewardDlg');
  await game.pass(0.5);
  await game.page.mouse.click(360, 1000);
  await game.shows('GeneralRewardDlg', false);
  // A reload pays what still flies.
  await game.start();
  expect((await game.state()).diamonds).toBe(diamonds + 3);
  expect((await game.find('MainDlg/randomBtn'))?.visible).toBe(false);
  expect(game.complaints).toEqual([]);
});

it('lights a vorn in the book by a look at it', async () => {
  const { popularity } = await game.state();
  await game.click('MainDlg/bottomPanel/vornChooseBtn');
  await game.click('VornChooseDlg/rightToggle');
  await game.click('VornChooseDlg/illuCom/vornTypeList/0/pictureList/0');
  await game.click('VornParticularDlg/sys_closeButton');
  await game.reads('VornChooseDlg/illuCom/popularity', '5');
  expect((await game.state()).popularity).toBe(popularity + 5);
  await game.click('VornChooseDlg/sys_closeButton');
  await game.shows('VornChooseDlg', false);
  expect(game.complaints).toEqual([]);
});

it('puts an old thing on the shelf', async () => {
  await game.click('MainDlg/bottomPanel/moreListBtn');
  await game.click('MoreListDlg/moreListCom/moreList/collectionBtn');
  await game.click('CollectionDlg/list/0/upgradeBtn');
  await game.reads('CollectionDlg/list/0/lvTxt', 'LV.1');
  await game.click('CollectionDlg/sys_closeButton');
  await game.shows('CollectionDlg', false);
  expect((await game.state()).items[401]).toBe(2);
  expect(game.complaints).toEqual([]);
});
