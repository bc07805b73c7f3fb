import { SevenDayLoginDlg } from '../../../src/progression/calendar/SevenDayLoginDlg';
import { SevenDayLoginMgr } from '../../../src/progression/calendar/SevenDayLoginMgr';
import type { Activity } from '../ParkPlayer';
import { accept, openScreen, press } from '../screens';

export const calendar: Activity = {
  name: 'calendar',
  play(player) {
    // As each start of the game does.
    SevenDayLoginMgr.me.checkNewDay();
    if (!SevenDayLoginMgr.me.refreshReminder()) return;
    const screen = openScreen(SevenDayLoginDlg);
    press(screen, 'rewardBtn');
    player.spend(2);
    accept();
    player.spend(2);
    screen.Close();
  },
};
