import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/veteran');
});

afterAll(() => game?.close());

it('claims a target, opens what the new level brings, and leads on to the next', async () => {
  const before = await game.state();
  await game.click('MainDlg/missionBtn');
  await game.click('MissionDlg/ParkMissionCom/list/0');
  await game.shows('ParkLevelDlg');
  await game.shows('FuncOpenDlg');
  await game.reads('FuncOpenDlg/name', '探索队');
  await game.click('FuncOpenDlg/ok');
  await game.click('MissionDlg/rightToggle');
  await game.reads('MissionDlg/DailyMissionCom/progressBar', '0/6');
  await game.click('MissionDlg/leftToggle');
  await game.click('MissionDlg/ParkMissionCom/list/3');
  await game.shows('LedgeChooseDlg');
  await game.shows('MissionDlg', false);
  const { coins, parkLevel } = await game.state();
  expect([coins > before.coins, parkLevel]).toEqual([true, before.parkLevel + 1]);
  await game.start();
  expect(await game.state()).toMatchObject({ coins, parkLevel });
  expect(await game.open()).toEqual(['MainDlg', 'MoneyTopDlg', 'TopDlg']);
  expect(game.complaints).toEqual([]);
});
