import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start('play/veteran');
});

afterAll(() => game?.close());

async function openMore(entry: string): Promise<void> {
  await game.click('MainDlg/bottomPanel/moreListBtn');
  await game.click(`MoreListDlg/moreListCom/moreList/${entry}`);
}

it('brings letters with what lies in them, and a new day with its reward', async () => {
  const { diamonds } = await game.state();
  await openMore('mailBtn');
  await game.click('MailDlg/list/0');
  await game.click('MailDetailDlg/Button_Gain');
  await game.click('GeneralRewardMuchDlg/sys_closeButton');

  // The calendar opens by itself when a day is due.
  await game.waitOutside(86_400);
  await game.start();
  expect((await game.state()).diamonds).toBe(diamonds + 50);
  await game.click('SevenDayLoginDlg/rewardBtn');
  await game.shows('SevenDayLoginDlg', false);
  await game.click('GeneralRewardDlg/mask');
  await game.shows('GeneralRewardDlg', false);
  await game.pass(3);
  expect((await game.state()).diamonds).toBe(diamonds + 50 + 20);
  await openMore('mailBtn');
  await game.click('MailDlg/list/0');
  expect((await game.find('MailDetailDlg/Button_Gain'))?.visible).toBe(false);
  await game.click('MailDetailDlg/sys_closeButton');
  await game.click('MailDlg/sys_closeButton');
  expect(game.complaints).toEqual([]);
});

it('takes a gift code once, as a phone writes it, and sends what it holds', async () => {
  const { diamonds } = await game.state();
  await openMore('settingBtn');
  await game.click('SettingDlg/cdkInput');
  await game.page.keyboard.type('Vorn2026 ');
  await game.click('SettingDlg/cdkBtn');
  await game.click('SettingDlg/cdkBtn');
  await game.click('SettingDlg/sys_closeButton');
  await openMore('mailBtn');
  await game.reads('MailDlg/list/3/title', '礼包码奖励');
  expect(await game.find('MailDlg/list/4')).toBeNull();
  await game.click('MailDlg/list/3');
  await game.click('MailDetailDlg/Button_Gain');
  await game.click('GeneralRewardMuchDlg/sys_closeButton');
  expect((await game.state()).diamonds).toBe(diamonds + 100);
  expect(game.complaints).toEqual([]);
});
