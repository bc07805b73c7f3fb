import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  // It's played at noon tomorrow: with a midnight between its two starts, the second one would open the calendar.
  const noon = new Date().setHours(24 + 12, 0, 0, 0);
  await game.waitOutside((noon - Date.now()) / 1000);
  await game.newDevice();
  await game.start('play/adventurer');
});

afterAll(() => game?.close());

const teams = 'ExploreDlg/LedgeListCom/teamTxt';
const ledge = (level: number) => `ExploreDlg/LedgeListCom/ledgeList/${level - 1}`;

async function openExpeditions(): Promise<void> {
  await game.click('MainDlg/bottomPanel/dailyPlayBtn');
  await game.click('DailyPlayDlg/funcList/2');
  await game.shows('DailyPlayDlg', false);
}

it('hires an explorer, sends a team, and has what another one brings home in the books', async () => {
  await openExpeditions();
  await game.click('ExploreDlg/rightToggle');
  await game.click('ExploreDlg/ExplorerListCom/hireBtn');
  await game.click('ExplorerUpgradeDlg/noBtn');
  await game.click('ExploreDlg/leftToggle');
  await game.click(`${ledge(2)}/exploreBtn`);
  await game.click('DispatchDlg/oneKeyBtn');
  await game.reads('DispatchDlg/numTxt', '5/10');
  await game.click('DispatchDlg/dispatchBtn');
  await game.reads(teams, '2/3');

  const before = (await game.state()).coins;
  await game.pass(1800);
  await game.click(`${ledge(1)}/overBtn`);
  await game.click('GeneralRewardMuchDlg/btn');
  await game.reads(teams, '1/3');
  await game.pass(5);
  const { coins } = await game.state();
  expect(coins).toBeGreaterThan(before);

  await game.start();
  expect((await game.state()).coins).toBe(coins);
  await openExpeditions();
  await game.reads(teams, '1/3');
  expect(game.complaints).toEqual([]);
});
