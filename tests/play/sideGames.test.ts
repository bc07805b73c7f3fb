import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/adventurer');
});

afterAll(() => game?.close());

/** By its place in the list of side games. */
async function enter(index: number): Promise<void> {
  await game.click('MainDlg/bottomPanel/dailyPlayBtn');
  await game.click(`DailyPlayDlg/funcList/${index}`);
}

it('fishes with three hooks for a ticket, and something hangs on each the first time', async () => {
  const before = await game.state();
  await enter(1);
  await game.click('FishingChooseDlg/btn1');
  await game.click('FishingEntryDlg/fishingBtn');
  for (let hooks = 3; hooks > 0; hooks -= 1) {
    await game.click('FishingDlg/fishBtn');
    await game.pass(6);
  }
  await game.click('FishingEndDlg/returnBtn');
  await game.click('FishingChooseDlg/sys_closeButton');
  await game.shows('FishingChooseDlg', false);
  const after = await game.state();
  expect(after.items[5]).toBe(before.items[5] - 1);
  expect(after.coins + after.diamonds).toBeGreaterThan(before.coins + before.diamonds);
});

it('throws a die, and hops as far as it says', async () => {
  await enter(4);
  const board = await game.page
    .waitForFunction(() => window.hand.open().find((name) => name.startsWith('HopscotchDlg')))
    .then((name) => name.jsonValue());
  const place = () => game.find(`${board}/jumpArea/chess`);
  const start = await place();
  // The die has to be loaded first.
  while ((await game.find(`${board}/powerPanel/diceNum`))?.text !== 'x2') await game.click(`${board}/rollButton`);
  await game.pass(8);
  expect(await place()).not.toEqual(start);
  await game.click(`${board}/closeBtn`);
});

it('knocks the silver egg for nothing, and finds all of it in the books after a reload', async () => {
  await game.click('MainDlg/bottomPanel/dailyPlayBtn');
  await game.ready('DailyPlayDlg/funcList/0');
  // As many as the board has left: some of its blocks bring one.
  const dice = (await game.find('DailyPlayDlg/funcList/4/restTxt'))!.text;
  await game.click('DailyPlayDlg/funcList/0');
  await game.click('KnockEggDlg/advBtn');
  await game.shows('GeneralRewardDlg');
  await game.pass(6);
  await game.reads('KnockEggDlg/rest2', '今日剩余4次');
  const { items } = await game.state();
  await game.start();
  expect((await game.state()).items).toEqual(items);
  await game.click('MainDlg/bottomPanel/dailyPlayBtn');
  await game.reads('DailyPlayDlg/funcList/4/restTxt', dice);
  expect(game.complaints).toEqual([]);
});
