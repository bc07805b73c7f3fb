import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/veteran');
});

afterAll(() => game?.close());

const owned = async () => (await game.state()).vorns.filter(({ id }) => id === 10031).length;

it('puts a skeleton together, and its vorn moves in', async () => {
  const before = await owned();
  await game.click('MainDlg/bottomPanel/vornChooseBtn');
  await game.click('VornChooseDlg/list/2/clickBtn');
  await game.click('VornPuzzleDlg/fragmentList/0');
  await game.reads('VornPuzzleDlg/fragmentList/0/num', '1');
  await game.click('VornPuzzleDlg/lazyBtn');
  await game.shows('VornPuzzleDlg', false);
  await game.shows('VornChooseDlg', false);
  expect(await owned()).toBe(before + 1);
  expect(game.complaints).toEqual([]);
});

it('leads from a skeleton to the level with its fossils, and back home', async () => {
  await game.click('MainDlg/bottomPanel/vornChooseBtn');
  await game.click('VornChooseDlg/leftToggle');
  await game.click('VornChooseDlg/list/4/clickBtn');
  await game.click('VornPuzzleDlg/jumpBtn');
  await game.shows('VornChooseDlg', false);
  await game.click('LedgeChooseDlg/sys_closeButton');
  await game.shows('LedgeChooseDlg', false);
  expect(await game.open()).toContain('MainDlg');
  expect(game.complaints).toEqual([]);
});
