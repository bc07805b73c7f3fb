import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/complete');
});

afterAll(() => game?.close());

const talentPoint = 14;
const purse = async () => {
  const { coins, items } = await game.state();
  return { coins, points: items[talentPoint] ?? 0 };
};

async function openLeagues(): Promise<void> {
  await game.click('MainDlg/bottomPanel/dailyPlayBtn');
  await game.click('DailyPlayDlg/funcList/3');
  await game.shows('ChapterChooseDlg');
}

it('wins the first fight of a league, and has the prize in the books after a reload', async () => {
  const before = await purse();
  await openLeagues();
  await game.click('ChapterChooseDlg/list/0');
  await game.click('BattleDlg/bottomPart/chooseBtn');
  await game.click('BattleDlg/bottomPart/startBtn');
  // The signs of the start, and the fight.
  while (!(await game.open()).includes('LevelEndDlg')) await game.pass(2);
  await game.click('LevelEndDlg/getBtn');
  await game.shows('LevelEndDlg', false);
  await game.pass(3);
  const after = await purse();
  expect(after.points).toBeGreaterThan(before.points);
  expect(after.coins).toBeGreaterThan(before.coins);
  await game.click('BattleDlg/bottomPart/backBtn');
  await game.shows('BattleDlg', false);

  await game.start();
  expect((await purse()).points).toBe(after.points);
  await openLeagues();
  await game.reads('ChapterChooseDlg/list/0/n3', '1/');
  expect(game.complaints).toEqual([]);
});
